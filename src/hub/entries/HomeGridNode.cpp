/*
 * Hands the server's buttons to the template's cells in order.
 */
#include "hub/entries/HomeGridNode.h"

#include "hub/HomePageData.h"
#include "hub/entries/NewMainItem.h"

DESCRIBE(HomeGridNode, Behaviour)

void HomeGridNode::Created() {
    newMainItems = ThisNode().GetAllBelow<NewMainItem>(Inactive::Include);
}

void HomeGridNode::SetData(const List<Shared<NewMainButtonData>>& buttons) {
    // Of six buttons for four cells the last two are left out; cells beyond the list show only if
    // they hold data already.
    for (std::size_t i = 0; i < newMainItems.size(); ++i) {
        if (i < buttons.size())
            newMainItems[i]->InitData(buttons[i]);
        newMainItems[i]->ThisNode().SetActive(newMainItems[i]->HasData());
    }
}
