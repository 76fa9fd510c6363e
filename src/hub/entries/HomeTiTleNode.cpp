/*
 * Builds the row by copying one template node for each title and letting the copy's item fill
 * itself.
 */
#include "hub/entries/HomeTiTleNode.h"

#include "hub/HomePageData.h"
#include "hub/entries/HomeTiTleItem.h"

DESCRIBE(HomeTiTleNode, Behaviour, FIELDS(titleGrid, titleitemobj))

void HomeTiTleNode::ShowHomeTab(const List<Shared<HomeTitleData>>& titles) {
    // Once entries exist, later lists are ignored. An empty list hides the row but creates
    // nothing, so a later call can still fill and show it.
    if (!homeTiTleItems.empty())
        return;
    ThisNode().SetActive(!titles.empty());
    for (const auto& title : titles) {
        auto item = titleitemobj->Copy(titleGrid);
        item->SetActive(true);
        homeTiTleItems.push_back(item->Get<HomeTiTleItem>());
        homeTiTleItems.back()->SetData(title);
    }
}
