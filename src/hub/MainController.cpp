/*
 * Fills the hub's home page part by part and keeps the lists between visits. Opening runs
 * ForgetOldData, then shows the kept view or pushes a new one, for which ShowPart takes each list
 * from memory or asks MainProxy for it. Refused parts are asked for again through again_. dataOf_
 * and dataSince_ tell whether the lists may still be used, so clearing dataOf_ makes the next
 * opening start over. GetListData extends the rooms of a tab, and the jump methods turn a tapped
 * card or banner into the page behind it.
 */
#include "hub/MainController.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/DataReportCtr.h"
#include "hub/HomeBannerData.h"
#include "hub/HomeController.h"
#include "hub/HomePageData.h"
#include "hub/MainProxy.h"
#include "hub/MainView.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "room/RoomDoors.h"
#include "scene/document/CustomScenesData.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/homepage/FriendsHomePageController.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/SceneLikes.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MainController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MainController::Init() {
    BaseController::Init();
    instance = this;
    homeProxy = GetProxy(EnumgGameProxy::MainProxy).As<MainProxy>();
    BindMsg(GameCustomEvent::OPEN_MAIN_VIEW, {this, &MainController::OnOpenMainView});
    BindMsg(GameCustomEvent::CLOSE_MAIN_VIEW, {this, &MainController::CloseMainUi});
    Watcher::On(SceneLikes::refresh_main_dianzan, {this, &MainController::OnLikes});
    Watcher::On(OwnScenes::changed, {this, &MainController::OnOwnRoomChanged});
    Watcher::On(OwnScenes::deleted, {this, &MainController::OnOwnRoomGone});
}

// -- The page -----------------------------------------------------------------------------------------------

void MainController::OnOpenMainView() {
    // Goes first because it may close the view; the test of mainView below then decides between
    // showing it again and building it.
    ForgetOldData();
    if (mainView) {
        PushView(mainView);
    } else if (auto view = UIManager::Inst()->PushView(EnumUIView::MainView)) {
        mainView = view.As<MainView>();
        // The count belongs to one view. Parts shown in an earlier one would otherwise bring
        // MianRequestCom too soon.
        request = 0;
        GetTabList();
        GetTopBanner();
        GetHomeTiTleDatas();
        SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    }
    if (!MainAccountData::Instance()->is_new)
        SendMessage(GameCustomEvent::FirstChargeHomePage, 0);
}

// The message must carry a bool: true closes the view, false hides it with its contents so that
// the next opening can push it again.
void MainController::CloseMainUi(const Any& isDestroy) {
    if (!mainView)
        return;
    if (isDestroy.As<bool>())
        UIManager::Close(mainView);
    else
        mainView->Hide();
}

// -- What it shows: each part is asked for until it has come ---------------------------------------------------

// Friends and their rooms are not the next user's, and after a while they are elsewhere.
void MainController::ForgetOldData() {
    constexpr double Fresh = 300;
    const std::string user = OwnId();
    double now = Clock::SinceStart();
    // For the same user, lists stamped at second 100 are used until second 400.
    if (dataOf_ == user && now < dataSince_ + Fresh)
        return;
    dataOf_ = user;
    dataSince_ = now;
    again_.End();
    // Closed and not just hidden, so that the opening which follows builds a new view and asks for
    // its parts again.
    CloseMainUi(true);
    // An unset list is what ShowPart and AskForMissing take as not yet come.
    homeTabList = {};
    homeBannerData = {};
    homeTitleData = {};
    newMainButtonDatas = {};
}

// Several blocks may have the room, each with a record of its own. Cells hear of it by themselves while they show.
void MainController::OnLikes(const std::string& scene_id, const int& likes) {
    for (const auto& tab : homeTabList)
        for (const auto& room : tab->room_list->room_list)
            if (room->scene_id == scene_id)
                room->zan_num = likes;
}

// The user's own rooms come, go and get other names while other tabs are open.
void MainController::OnOwnRoomChanged(const Shared<SceneListData>& change) {
    // Other changes leave the lists alone. Clearing dataOf_ does nothing to the open page; the
    // next OnOpenMainView no longer finds the user's id in it and drops the lists.
    if (change->scene_name.IsSet() || change->scene_status.IsSet())
        dataOf_.clear();
}
void MainController::OnOwnRoomGone(const Shared<SceneListData>&) { dataOf_.clear(); }

// Shows a part at once if its list is set, else asks the proxy and shows it on arrival. The member
// pointers let one body serve tabs, banners, titles and buttons.
template <class R>
void MainController::ShowPart(List<Shared<R>> MainController::* part, AskFor<R> ask,
                              void (MainView::*show)(const List<Shared<R>>&)) {
    // A list that comes after the page was closed is still stored, and shown when the part is next
    // wanted.
    auto showIt = [=, this] {
        if (!mainView)
            return;
        ((*mainView).*show)(this->*part);
        RequestCom();
    };
    if ((this->*part).IsSet())
        return showIt();
    // `since` marks the load that a request belongs to. If it went out under stamp 100 and
    // ForgetOldData has set 500 meanwhile, the reply is dropped, as it may be another user's.
    auto take = [=, this, since = dataSince_](const List<Shared<R>>& list) {
        if (since != dataSince_ || (this->*part).IsSet()) // it may have been asked for twice
            return;
        this->*part = list;
        showIt();
    };
    ((*homeProxy).*ask)({this, take}, {this, &MainController::OnPartFailed});
}

void MainController::OnPartFailed(const Json& refusal) {
    if (!mainView)
        return;
    // Failure is shown as long as the tabs are missing, whichever part was refused. With the tabs
    // there, a missing banner or title doesn't hide them.
    if (!homeTabList.IsSet())
        mainView->ShowFailure();
    // Null: the user was asked whether to try again, and won't.
    const bool hasGivenUp = refusal.IsNull();
    // One retry serves several refused parts, since AskForMissing looks at each of the three.
    if (!hasGivenUp)
        again_.LaterOnce({this, &MainController::AskForMissing});
}

void MainController::GetTabList() {
    ShowPart(&MainController::homeTabList, &MainProxy::GetHomeTabDatas, &MainView::ShowTabList);
}
void MainController::GetTopBanner() {
    ShowPart(&MainController::homeBannerData, &MainProxy::GetHomeBannerDatas,
             &MainView::ShowTopBanner);
}
void MainController::GetHomeTiTleDatas() {
    ShowPart(&MainController::homeTitleData, &MainProxy::GetHomeTiTleDatas,
             &MainView::ShowTopTitle);
}
void MainController::GetHomeGridData() {
    ShowPart(&MainController::newMainButtonDatas, &MainProxy::GetHomeGridData,
             &MainView::ShowHomeGrid);
}

// This may repeat a request that is still under way; ShowPart keeps the list that comes first.
void MainController::AskForMissing() {
    if (!homeTabList.IsSet())
        GetTabList();
    if (!homeBannerData.IsSet())
        GetTopBanner();
    if (!homeTitleData.IsSet())
        GetHomeTiTleDatas();
}

// Counts the times a part is shown. The third and later ones schedule the message, 0.2 seconds on.
void MainController::RequestCom() {
    constexpr int parts = 3;
    if (++request >= parts)
        engine::CallLater(this, 0.2f,
                          {this, [] { Watcher::Dispatch(MessageTypes::MianRequestCom); }});
}

// -- The rooms of a tab -----------------------------------------------------------------------------------------

bool MainController::IsGetAllData(const Shared<HomeTabList>& tab) const {
    // A tab from lists that were dropped isn't found and counts as unfinished.
    if (!homeTabList.Contains(tab)) {
        Log::Error("not exist data");
        return false;
    }
    // `begin` is where the next request starts: with a total of 30, 25 leaves more to ask for and
    // 31 doesn't.
    return tab->room_list->begin > tab->room_list->total;
}

void MainController::GetListData(const Shared<HomeTabList>& tab, int page,
                                 const Callback<Rooms>& action, int count, int begin, bool isload,
                                 const Callback<>& failed) {
    const Rooms& there = tab->room_list->room_list;
    // `begin` counts from 1, `first` from 0. With 30 rooms here, begin 25 and count 24 give first
    // 24, 6 rooms at hand and 18 missing. With begin 1, missing is -6 and the answer comes from
    // memory.
    const int first = std::clamp(begin - 1, 0, int(there.size()));
    int missing = count - (int(there.size()) - first);
    if (missing <= 0)
        return action(Rooms(there.begin() + first, there.begin() + first + count));
    // Reads the list when called, so after TakeRooms it includes the new rooms. It may return more
    // than `count` if another request has added some.
    auto rest = [tab, first] {
        const Rooms& rooms = tab->room_list->room_list;
        return Rooms(rooms.begin() + std::min<std::size_t>(first, rooms.size()), rooms.end());
    };
    // Nothing more can come, so the caller gets what is left, or an unset list if that is nothing.
    if (IsGetAllData(tab))
        return action(first == int(there.size()) ? Rooms() : rest());
    auto take = [=, this](const Shared<RefreshListData>& reply) {
        TakeRooms(*tab, *reply);
        action(rest());
    };
    // Asks for the missing rooms only, from the tab's own cursor and not from the caller's
    // `begin`.
    MainProxy::GetRoomListData(page, {this, take}, tab->room_type, engine::ToInt(tab->room_tab),
                               missing, tab->room_list->begin, isload,
                               {this, [failed](const Json&) { failed(); }});
}

// Two requests may have asked for the same rooms.
void MainController::TakeRooms(const HomeTabList& tab, const RefreshListData& reply) {
    // Reported before known rooms are sorted out, so a room that comes in two replies is reported
    // twice.
    if (!reply.room_list.empty())
        DataReportCtr::Instance()->Report(reply.room_list);
    // This is the tab's own record, so everyone who holds the tab sees the new cursor and rooms.
    RefreshListData& cursor = *tab.room_list;
    cursor.begin = reply.begin;
    cursor.page = reply.page;
    cursor.pageSize = reply.pageSize;
    cursor.total = reply.total;
    cursor.pageMax = reply.pageMax;
    // With rooms 10 and 11 here and 11 and 12 in the reply, only 12 is added, at the end.
    for (const auto& room : reply.room_list)
        if (std::ranges::none_of(cursor.room_list, [&](const auto& known) {
                return known->room_id == room->room_id;
            }))
            cursor.room_list.push_back(room);
}

// -- Where taps lead ---------------------------------------------------------------------------------------------

static void ClickDot(const std::string& what) {
    PalluPlatformSDK::GetInstance()->MainClickDot("banner点击:" + what);
}

void MainController::JumpToScene(const Shared<RoomData>& roomData) {
    constexpr int fromCard = 1;
    auto& list = HomeController::GetInstance()->refreshListData; // in which a vote on films goes on
    // Cleared first, or a room that is in no tab would keep the list of an earlier tap. If several
    // tabs have the room, the last one's list is used.
    list = nullptr;
    for (const auto& tab : homeTabList)
        if (tab->room_list->room_list.Contains(roomData))
            list = tab->room_list;
    SceneDetailsController::GetInstance()->JumpToRefreshScene(roomData, fromCard);
}

void MainController::JumpTabToScene(const Shared<JumpTabData>& jumpTabData) {
    // Without data the type is 0, which ends in the default case and its log entry.
    int jump_type = jumpTabData ? jumpTabData->jump_type : 0;
    switch (jump_type) {
    case 1: return JumpToRoom(jumpTabData->id);
    case 2: ClickDot("用户家"); return SceneHomeManager::GetfamilyData();
    case 43: ClickDot("UGC"); return SendMessage(GameCustomEvent::MainBannerUgcJump);
    case 44:
        ClickDot("商城");
        if (auto shop = GetView(EnumUIView::ShopView))
            return shop->Show();
        return SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    default: ClickDot("错误"); Log::Error("A banner leads nowhere: " + ToText(jump_type));
    }
}

// The banner gives only an id, so the room's data is fetched first. The click is reported when it
// arrives, because the report needs the room's name.
void MainController::JumpToRoom(const std::string& roomId) {
    Callback<Shared<RoomData>> open = [](const auto& room) {
        constexpr int fromBanner = 2;
        ClickDot(room->room_name);
        SceneDetailsController::GetInstance()->JumpToRefreshScene(room, fromBanner);
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", roomId}}, SharedCall::Read("room_data", open));
}

void MainController::ToUserInfo(const std::string& user_id) {
    if (user_id != OwnId())
        FriendsHomePageController::GetInstance()->OpenPageUI(user_id, {}, false);
}
