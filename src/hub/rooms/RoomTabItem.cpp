/*
 * Fills a fixed set of cards from a tab's rooms, and opens the page with all of them when the row
 * is pulled past its end. OnDrag switches scrolling off once the pull is long enough, and LetGo,
 * which RoomTabBlock calls before the page opens, resets the grid and switches it on again. The
 * friends' block shows either such a row or, when the tab has no rooms, people to follow.
 */
#include "hub/rooms/RoomTabItem.h"

#include "hub/HomePageData.h"
#include "hub/MainScrollRect.h"
#include "hub/rooms/RoomTabListFriendItem.h"
#include "hub/rooms/RoomTabListItem.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(RoomTabItem, RoomTabBlock)
DESCRIBE(RoomTabPartyItem, RoomTabItem)
DESCRIBE(RoomTabFriendItem, RoomTabPartyItem, FIELDS(people, rooms))

using brask::uikit::Emvc;

void RoomTabItem::Created() {
    mainScrollRectHorizontal = ThisNode().GetBelow<MainScrollRectHorizontal>(Inactive::Include);
    mainScrollRectHorizontal->SetDrag({this, &RoomTabItem::OnDrag});
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::MainBannerUgcJump,
                                          {this, &RoomTabItem::MainBannerJumpUgc});
}

void RoomTabItem::Enabled() {
    // A pull may have left scrolling off if the block was hidden before LetGo ran.
    if (auto scroll = mainScrollRectHorizontal->ScrollRect()) // null before the first rooms came
        scroll->SetEnabled(true);
}

// The rooms may come while another page covers the hub, before anything here has been created.
void RoomTabItem::SetData(const Shared<HomeTabList>& tab) {
    RoomTabBlock::SetData(tab);
    const auto& rooms = tab->room_list->room_list;
    const auto cards = ThisNode().GetAllBelow<RoomTabListItem>(Inactive::Include);
    // Runs over the cards, not the rooms: with 6 cards and 4 rooms the last two get null and hide,
    // and with 8 rooms the last two rooms are left out.
    for (std::size_t i = 0; i < cards.size(); ++i)
        cards[i]->InitData(i < rooms.size() ? rooms[i] : nullptr);
    ThisNode().GetBelow<MainScrollRectHorizontal>(Inactive::Include)->SetActive(!rooms.empty());
}

void RoomTabItem::LetGo() {
    if (!mainScrollRectHorizontal->ScrollRect())
        return; // there were no rooms to show yet
    mainScrollRectHorizontal->ResetGrid();
    mainScrollRectHorizontal->ScrollRect()->SetEnabled(true);
}

void RoomTabItem::OnDrag() {
    // Part is measured against the way to the end, so 1.3 means a pull of 30% beyond it; parties
    // need only 10%.
    if (!homeTabList1 || mainScrollRectHorizontal->Part() < FarEnough())
        return;
    mainScrollRectHorizontal->ScrollRect()->SetEnabled(false); // one pull opens the page once
    OnClick();
}

void RoomTabItem::MainBannerJumpUgc() {
    if (homeTabList1 && homeTabList1->room_type == "43")
        OnClick();
}

// -- Friends ----------------------------------------------------------------------------------------------------

void RoomTabFriendItem::SetData(const Shared<HomeTabList>& tab) {
    const bool areNowhere = tab->room_list->room_list.empty();
    for (const auto& node : rooms)
        node->SetActive(!areNowhere);
    people->SetActive(areNowhere);
    if (!areNowhere)
        return RoomTabPartyItem::SetData(tab);
    // Sets the title but not homeTabList1, so in a block that has had no tab yet, taps and pulls
    // do nothing.
    ShowTitle(*tab);
    users_.Ask(PROTOCOLS::userRecommendList, {{"count", 4}},
               SharedCall::Read("user_list", Callback<List<Shared<UserRecommendList>>>(
                                                 this, &RoomTabFriendItem::ShowFriends)));
}

void RoomTabFriendItem::ShowFriends(const List<Shared<UserRecommendList>>& users) {
    // With nobody to recommend, the whole block disappears, title included.
    ThisNode().SetActive(!users.empty());
    const auto cards = ThisNode().GetAllBelow<RoomTabListFriendItem>(Inactive::Include);
    for (std::size_t i = 0; i < cards.size(); ++i) {
        cards[i]->SetActive(i < users.size());
        if (i < users.size())
            cards[i]->InitData(users[i]);
    }
}
