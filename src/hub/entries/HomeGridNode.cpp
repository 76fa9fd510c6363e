#include "hub/entries/HomeGridNode.h"

#include "hub/HomePageData.h"
#include "hub/entries/NewMainItem.h"

DESCRIBE(HomeGridNode, Behaviour)

void HomeGridNode::Created() {
    newMainItems = ThisNode().GetAllBelow<NewMainItem>(Inactive::Include);
}

void HomeGridNode::SetData(const List<Shared<NewMainButtonData>>& buttons) {
    for (std::size_t i = 0; i < std::min(newMainItems.size(), buttons.size()); ++i)
        newMainItems[i]->InitData(buttons[i]);
}
