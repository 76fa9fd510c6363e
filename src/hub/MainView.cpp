/*
 * Shows the parts of the page as they are handed in, and opens a block's own page above them by
 * message. At most one of the waiting, failed and empty nodes is on, and the first two also tell
 * that the rooms aren't there yet. A jump asked for in that state is kept in wanted_, which
 * ShowTabList runs and ShowFailure drops.
 */
#include "hub/MainView.h"

#include "engine/controls/Button.h"
#include "hub/HomePageData.h"
#include "hub/HomeView.h"
#include "hub/MainController.h"
#include "hub/MainMoreInfo.h"
#include "hub/MainScrollRect.h"
#include "hub/banners/TopBannerNode.h"
#include "hub/entries/HomeGridNode.h"
#include "hub/entries/HomeTiTleNode.h"
#include "hub/rooms/RoomTabNode.h"
#include "room/RoomDoors.h"
#include "ui/lists/EndInSight.h"
#include "ui/widgets/BackKey.h"

DESCRIBE(MainView, brask::uikit::BaseView)

void MainView::OnCreate() {
    BaseView::OnCreate();
    roomTabNode = Frame()->FindDeep("RoomNode")->Get<RoomTabNode>();
    topBannerNode = Frame()->FindDeep("topbanner")->Get<TopBannerNodeonlyMain>();
    moreInfo = Frame()->FindDeep("AllNode")->Get<MainMoreInfo>();
    homeTiTleNode = Frame()->FindDeep("homeTitle")->Get<HomeTiTleNode>();
    if (auto grid = Frame()->FindDeep("homegridNode"))
        homeGridNode = grid->Get<HomeGridNode>();
    scrollRect = Frame()->FindDeep("ScrollRectNode")->Get<MainScrollRect>();
    waiting = Frame()->FindDeep("Waiting");
    failed = Frame()->FindDeep("Failed");
    empty = Frame()->FindDeep("Empty");
    // The button lies under a node that may be switched off, so the search has to include inactive
    // ones.
    failed->GetBelow<engine::Button>(Inactive::Include)->clicked.Add({this, &MainView::Retry});
}

void MainView::OnInit() {
    BindMsg(GameCustomEvent::ShowMainMoreInfo, {this, &MainView::ShowMoreInfo});
    BindMsg(GameCustomEvent::ShowMainMoreInfoByGame, {this, &MainView::ShowMoreInfoByTab});
    BindMsg(GameCustomEvent::MainBannerUgcJump, {this, &MainView::ShowUserMade});
    Watcher::On(HomeView::ToFront, {this, &MainView::CoverTabs});
}

void MainView::OnActive() {
    EndInSight::Watch(scrollRect->ScrollRect(), {this, &MainView::LoadNearEnd});
}

bool MainView::IsCovered() const { return !Frame()->IsActive() || BackKey::Button(); }

// -- Its parts ----------------------------------------------------------------------------------------------

void MainView::ShowState(const Ref<Node>& state) {
    // A null state equals none of the three, so it switches all of them off.
    for (const auto& each : {waiting, failed, empty})
        each->SetActive(each == state);
}

void MainView::ShowTabList(const List<Shared<HomeTabList>>& tabs) {
    // Has to come before the wanted action runs: ShowMoreInfoByTab goes through AwaitRooms again,
    // and with the waiting sign still on it would only be put away once more.
    ShowState(tabs.empty() ? empty : Ref<Node>());
    roomTabNode->ShowHomeTab(tabs);
    // Emptied before it is called, so that it can't run twice. Under a covered page the wish is
    // dropped, not kept for later.
    auto wanted = std::exchange(wanted_, {});
    if (!IsCovered())
        wanted();
}

void MainView::ShowFailure() {
    ShowState(failed);
    wanted_ = {};
    topBannerNode->ThisNode().SetActive(!topBannerNode->IsEmpty());
}

void MainView::Retry() {
    ShowState(waiting);
    topBannerNode->ThisNode().SetActive(true);
    MainController::GetInstance()->AskForMissing();
}

void MainView::ShowTopBanner(const List<Shared<HomeBannerData>>& banners) {
    topBannerNode->ShowBanner(banners);
}
void MainView::ShowTopTitle(const List<Shared<HomeTitleData>>& titles) {
    homeTiTleNode->ShowHomeTab(titles);
}
void MainView::ShowHomeGrid(const List<Shared<NewMainButtonData>>& buttons) {
    if (homeGridNode)
        homeGridNode->SetData(buttons);
}

// -- All rooms of a block, which cover the tab bar too -----------------------------------------------------------

void MainView::ShowMoreInfo(const Any& tab) {
    // A message without a block closes the page: the list comes back and the holder goes behind
    // its siblings. With a block, the list is hidden and the holder comes to the front.
    auto shown = tab.As<Shared<HomeTabList>>();
    scrollRect->SetActive(!shown);
    if (!shown)
        return ParentHolder()->SetFirstSibling();
    ParentHolder()->SetLastSibling();
    moreInfo->SetData(shown);
}

void MainView::CoverTabs() {
    if (moreInfo && moreInfo->ThisNode().IsActive())
        ParentHolder()->SetLastSibling();
}

// Entries and banners may show before the rooms to which they lead: `then` waits for those.
bool MainView::AwaitRooms(const Callback<>& then) {
    const bool hasFailed = failed->IsSwitchedOn();
    if (!hasFailed && !waiting->IsSwitchedOn())
        return false;
    if (hasFailed)
        Retry();
    // There is room for one wish, so a later one replaces an earlier one.
    wanted_ = RoomDoors::IfStill(then);
    return true;
}

void MainView::ShowMoreInfoByTab(const Any& type) {
    if (!AwaitRooms({this, [=, this] { ShowMoreInfoByTab(type); }}))
        roomTabNode->JundgeIsGame(type.As<int>());
}

// The block with users' own rooms hears this message, too.
void MainView::ShowUserMade() {
    // The message sent from here reaches this method again. The waiting and failed signs are off
    // by then, so AwaitRooms returns false and nothing is sent a third time.
    AwaitRooms({this, [this] { SendMessage(GameCustomEvent::MainBannerUgcJump); }});
}

// -- More rooms, near its end --------------------------------------------------------------------------------------

void MainView::LoadNearEnd() {
    // The flag takes the answer of AllItemNeedRefresh, so it stays false when no block has more to
    // load. Once true, it holds off further calls until the callback clears it.
    if (!isRefreshing && (isRefreshing = roomTabNode->AllItemNeedRefresh()))
        roomTabNode->SetAllItemCallback({this, [this] { isRefreshing = false; }});
}
