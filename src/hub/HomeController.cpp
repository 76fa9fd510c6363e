/*
 * Opens, hides and closes the hub's tab bar on messages, points the newcomers' guide at buttons,
 * and brings users out of rooms. Most ways out end the visit and then call TurnHome, which covers
 * the screen, returns the scene and opens the hub. BackHome leaves a room, BackHomeFromLoading one
 * that is still being entered, and ToHub chooses between them. roomData names the room in
 * question; through IsPage it decides whether the end of a page leads anywhere.
 */
#include "hub/HomeController.h"

#include "assets/cache/ResourceManager.h"
#include "config/AppSettings.h"
#include "config/GameDefine.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "hub/HomeView.h"
#include "hub/doors/JumpInSceneCtr.h"
#include "hub/team/PlayMateManager.h"
#include "inventory/events/HotEventCtr.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomService.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshListData.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/SScenesManager.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "social/ShareManager.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HomeController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void HomeController::Init() {
    BaseController::Init();
    // Until this line GetInstance() returns null.
    instance = this;
    BindMsg(GameCustomEvent::OPEN_HOME_VIEW, {this, &HomeController::OnOpenHomeView});
    BindMsg(GameCustomEvent::OPEN_HOME_VIEW_FIRST, {this, &HomeController::OnOpenHomeViewFirst});
    BindMsg(GameCustomEvent::CLOSE_HOME_VIEW, {this, &HomeController::OnCloseView});
    Watcher::On(RoomDoors::Shut, {this, &HomeController::ComeBack});
    BindMsg(GameCustomEvent::CLOSE_MINIGAME_VIEW, {this, &HomeController::OnPageOver});
    // No count is kept of what is open: the latest of these messages decides whether the bar
    // shows.
    for (auto opened : {GameCustomEvent::OPEN_Decoration_VIEW, GameCustomEvent::OPEN_SCENEHOME_VIEW,
                        GameCustomEvent::ENTER_REFRESHSCENE_VIEW})
        BindMsg(opened, {this, &HomeController::HideBar});
    for (auto closed :
         {GameCustomEvent::CLOSE_Decoration_VIEW, GameCustomEvent::CLOSE_SCENEHOME_VIEW,
          GameCustomEvent::EXIT_REFRESHSCENE_VIEW})
        BindMsg(closed, {this, &HomeController::ShowBar});
    Watcher::On(MessageTypes::WorldGuide, {this, &HomeController::WorldGuide});
    Watcher::On(MessageTypes::WorldGuideNew, {this, &HomeController::WorldGuideNew});
    Watcher::On(MessageTypes::WorldGuideNewUser, {this, &HomeController::WorldGuideNewUser});
}

// -- The tab bar -------------------------------------------------------------------------------------------------

void HomeController::OnOpenHomeView(const Any& tab) {
    SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW); // still open if the link broke there
    // The first opening makes the view, later ones push the same one again. If making it fails,
    // homeView stays null, so the other methods test it before use.
    if (homeView) {
        PushView(homeView);
    } else if (auto view = UIManager::Inst()->PushView(EnumUIView::HomeView)) {
        homeView = view.As<HomeView>();
    }
    // Without a tab the view is left on the one it has. The message follows the push, since a view
    // that isn't made yet couldn't take it.
    if (tab)
        SendMessage(GameCustomEvent::Home_Change_Tab, tab);
    ShareManager::GetInstance()->CheckDeepLinkArgs();
}

void HomeController::OnOpenHomeViewFirst(const Any& tab) {
    // Must be set before SetWorldGuide below, which uses it up.
    OpenHomeViewFirstIs = true;
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "Funnel_NewUser_EnterMainView",
        Json::Object({{"newDevice", GameDefine::IsNewDevice ? "True" : "False"}}));
    OnOpenHomeView(tab);
    SetWorldGuide();
}

// An empty argument counts as false: the bar is hidden and homeView kept for the next opening.
// With true the view is closed and the pages of its tabs are told to go too. CLOSE_NEW_MAIN is
// sent even when there is no homeView.
void HomeController::OnCloseView(const Any& isDestroy) {
    bool destroys = isDestroy && isDestroy.As<bool>();
    if (destroys)
        SendMessage(GameCustomEvent::CLOSE_NEW_MAIN, true);
    if (!homeView)
        return;
    if (!destroys)
        return homeView->Hide();
    UIManager::Close(homeView);
    for (auto page : {GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW,
                      GameCustomEvent::ON_HIDE_TASK})
        SendMessage(page, true);
    ResourceManager::GetInstance()->CleraTexture(); // pages ask for their pictures again
}

void HomeController::HideBar() {
    if (homeView)
        homeView->ShowHomeView(false);
}
void HomeController::ShowBar() {
    if (homeView)
        homeView->ShowHomeView(true);
}

void HomeController::OpenUgc(HomeTab last) {
    lasttougc = last;
    SendMessage(GameCustomEvent::OPEN_GUCCREATE_VIEW);
    // The callback can only be set on a form that exists, so the message above must have opened it
    // by now.
    if (auto hub = UgcCreateForm::instanceview)
        hub->SetCloseCallBack({this, &HomeController::CloseUgcCallBack});
    if (homeView)
        homeView->SetSiBling();
}

// Closing the form over HomeTab::my goes through UIMyCenterCtr; over another tab, OPEN_HOME_VIEW
// carries lasttougc back to OnOpenHomeView, which switches to it.
void HomeController::CloseUgcCallBack() {
    if (homeView && lasttougc == HomeTab::my)
        UIMyCenterCtr::ComeBackToHub();
    else if (homeView)
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, lasttougc);
}

// -- The guide through the small world -----------------------------------------------------------------------------

static bool IsDue(GuideType guide) {
    // While the controller or its model is absent, no guide is due.
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->mDataModel && guides->mDataModel->CheckIsGuide(guide);
}

void HomeController::WorldGuide(const Ref<Node>& button) {
    if (!StartSwitches::Now().IsOpenGuide)
        return;
    mWolrdGuideObj = button;
    SetWorldGuide();
}

// Only keeps the button, unlike WorldGuide, which tries to start at once. A later button replaces
// an earlier one.
void HomeController::WorldGuideNew(const Ref<Node>& button) {
    if (StartSwitches::Now().IsOpenGuide)
        mWorldGuideNew = button;
}

void HomeController::WorldGuideNewUser() {
    // The button is given up only if the guide is due; otherwise it waits for another call.
    if (StartSwitches::Now().IsOpenGuide && mWorldGuideNew && IsDue(GuideType::NewbieGuide))
        PointAt(GuideType::NewbieGuide, std::exchange(mWorldGuideNew, nullptr));
}

// Called from two sides, the hub's first opening and the arrival of a button; the later of them
// does the work. If the hub opens first, there is no button and this returns before it touches a
// flag. WorldGuide then brings the button and finds OpenHomeViewFirstIs still true.
void HomeController::SetWorldGuide() {
    if (!StartSwitches::Now().IsUseNewGuide || !mWolrdGuideObj)
        return;
    // The exchange marks the newbie guide as asked for even if it isn't due, so it gets one try.
    // If it is due, it takes the button, and OpenHomeViewFirstIs stays set for the next one.
    if (!std::exchange(mNewbieGuideIsUser, true) && IsDue(GuideType::NewbieGuide))
        return PointAt(GuideType::NewbieGuide, std::exchange(mWolrdGuideObj, nullptr));
    if (!std::exchange(OpenHomeViewFirstIs, false))
        return;
    // Goes out before IsDue is asked about the WorldGuide; keep this order.
    SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, "WorldGuide");
    if (IsDue(GuideType::WorldGuide))
        PointAt(GuideType::WorldGuide, std::exchange(mWolrdGuideObj, nullptr));
}

// The node's name travels along as mguide_trigge_pos, so renaming a button in its prefab changes
// what the guide receives. The button must not be null.
void HomeController::PointAt(GuideType guide, const Ref<Node>& button) {
    auto config = Create<NewbieGuideConfig>();
    config->mGuideType = guide;
    config->mguide_trigge_pos = button->Name();
    config->mView = button;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
}

// -- Into a room ---------------------------------------------------------------------------------------------------

void HomeController::JumpToRefreshScene(const Shared<RoomData>& room, int JumpSceneIndex,
                                        const Callback<>& Compelem, bool isReconnect,
                                        const Shared<CustomScenesData>& customScenesData,
                                        const Shared<CustomSceneInfo>& customSceneInfo) {
    // Two parameters change their names here: isReconnect becomes isBack, and Compelem becomes
    // covered.
    RoomDoors::Enter(room, {.index = JumpSceneIndex,
                            .isBack = isReconnect,
                            .covered = Compelem,
                            .scene = customScenesData,
                            .info = customSceneInfo});
}

void HomeController::InToScene(const Shared<RoomData>& room, const Ref<RefreshSceneSpawn>& spawn) {
    RefreshSceneController::GetInstance()->InToScene(room, spawn);
}

// Rooms are compared by room_id, so `data` may be another object than the one in the list. With
// rooms 7, 8 and 9, `data` 8 leads to 9, while 9 or an unlisted id leads nowhere.
void HomeController::PKIntoLoadModel(const Shared<RoomData>& data) {
    if (!refreshListData || !data)
        return;
    const auto& rooms = refreshListData->room_list;
    auto isIt = [&](const auto& room) { return room->room_id == data->room_id; };
    auto found = std::ranges::find_if(rooms, isIt);
    // The order of the tests matters: end() must not be incremented.
    if (found != rooms.end() && ++found != rooms.end()) // the last one has no next
        RoomDoors::Enter(*found);
}

bool HomeController::IsPage() const {
    return roomData && RoomDoors::Find(*roomData).kind == RoomDoors::Kind::Page;
}

// A page that is a room has ended. Nothing happens if it lay over a room, or if the user has gone on already.
void HomeController::OnPageOver() {
    if (IsPage())
        StayOut();
}

// roomData falls back to the room RoomSync holds, or to none, so that it no longer names the page
// that was left.
void HomeController::StayOut() {
    roomData = RoomSync::GetInstance()->room_Data();
    ComeBack();
}

// Leads to the hub who came through the door of a room that is gone: they are in no place at all. All others stay, or
// go on to where they were going.
void HomeController::ComeBack() {
    // A homeView that is merely hidden counts as well: then nothing happens.
    if (!homeView && !Whereabouts::Current() && !RefreshSceneController::GetInstance()->IsPainted())
        BackHomeFromLoading();
}

// -- And out of it ---------------------------------------------------------------------------------------------------

// Through a door.
static void EndJump() {
    if (auto doors = JumpInSceneCtr::GetInstance())
        doors->ResetJump();
}

static void LeaveGuide() {
    if (auto guides = NewbieGuideController::GetInstance())
        guides->LeaveItsRoom();
}

// The hub opens behind the loading page, unless somebody takes the user along to a room meanwhile.
void HomeController::TurnHome(const Callback<>& atHome, HomeTab tab) {
    // The steps below run from the bottom up: the screen turns, then `cover` opens the loading
    // page and returns the scene, then `open` shows the hub. Each one starts in the callback of
    // the one before.
    LeaveGuide();
    auto open = [=, this] {
        OnOpenHomeView(tab);
        atHome();
        LoadController::GetInstance()->PreLoadOk(false);
    };
    // `back` is made right now, when the lambda is created, and not when `cover` runs. Callers
    // that end a visit do so before TurnHome for this reason.
    auto cover = [this, back = Visit::Then({this, open})] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
        LoadController::GetInstance()->PreStart({});
        SScenesManager::GetInstance()->Return(back);
    };
    LandScapeChange::ScreenOrientation(false, Visit::Then({this, cover}));
}

static void ShowFriends() {
    constexpr int friends = 2;
    SendMessage(GameCustomEvent::OPEN_MyMessHaoYou_VIEW, friends);
    SendMessage(GameCustomEvent::ENTER_Message_View);
    SendMessage(GameCustomEvent::CLOSE_DriftBottle_VIEW);
}

void HomeController::CloseOverHub(Pages pages) {
    using enum EnumUIView;
    // A view missing from this list is closed on the way home, so a new tab or system page has to
    // be added here. Views that aren't a BaseView are left alone.
    constexpr EnumUIView stay[] = {
        HomeView,       NewMainView,        MainView,         ShopView,          MyMessageView,
        UgcCreateView,  UIMyCenterView,     BeginnerTaskView, TaskFunEenterView, PlayMateIconView,
        GuideHandView,  NewbieGuideView,    MaskGuideView,    CommonGetView,     LoadView,
        LoadMaskView,   LoadJumpView,       ReconnetView,     PromptView,        UINoticeView,
        UIGiftSendView, MyMessNewsFeedView, PlayMateView, // which closes with PlayMateType::PM_CLOSE
        PlayMatePopView};
    for (const auto& view : pages) { // a copy: closing changes the list of those that show
        auto page = view.As<brask::uikit::BaseView>();
        if (!page || std::ranges::count(stay, EnumUIView(page->IntViewId())) > 0)
            continue;
        // One view id serves two uses, and the layer tells them apart: on UILayer::Default it
        // stays, on UILayer::Popup it closes.
        bool isFeed = page->IntViewId() == int(DongTainewView) && // on another layer it is a post
                      page->ViewCfgData().mRootNodeLayer == UILayer::Default;
        if (!isFeed)
            brask::uikit::Emvc::Inst()->ViewMgr()->CloseView(page);
    }
}

void HomeController::ShowTab(HomeTab tab) {
    ::SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
    FriendsHomePageController::GetInstance()->CloseAll();
    CloseOverHub(brask::uikit::Emvc::Inst()->ViewMgr()->Shown());
    // CloseOverHub spares ShopView, so the shop has to be closed separately for the other tabs.
    if (tab != HomeTab::shangcheng) // the shop may lie over any tab
        ::SendMessage(GameCustomEvent::CLOSE_SHOP_VIEW, false);
    ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW, tab); // a link may have led past the hub
}

void HomeController::BackHome(const Callback<>& action, int) {
    RoomDoors::SetOut(); // a room that still loads doesn't pull the user in
    // What is needed later is read while the visit still lasts; the lambda given to TurnHome
    // carries copies past Visit::End.
    const bool isBundle = LightSceneController::GetInstance()->IsLightScene();
    const bool isFromFriends = RoomDoors::Now().index == 3 && !isBundle;
    auto left = RoomSync::GetInstance()->GetRoomData();
    PalluSDK::PalluPlatformSDK::GetInstance()->ComeInRoom(left, false);
    EndJump();
    // Who is sent out may have any page open. What they are making stays open if it outlives the visit.
    const Pages over = brask::uikit::Emvc::Inst()->ViewMgr()->Shown();
    Visit::End();
    // `over` was taken before Visit::End, so a page that opens during the end isn't in it. If no
    // room was left, the pages stay as they are.
    if (left && IsOnly(*this)) {
        HintBillboard::TakeBack();
        CloseOverHub(over);
    }
    // Runs once the hub is open. The friends' list comes before `action`, so what `action` opens
    // comes after it.
    TurnHome({this, [=, this] {
                  if (isFromFriends)
                      ShowFriends();
                  action();
                  if (isBundle)
                      SendMessage(GameCustomEvent::ON_VALENTINE_OPEN);
                  TellNews(left);
                  // Has to follow TellNews, whose PM_TeamBackRequest would undo it.
                  if (action)
                      PlayMateManager::GetInstance()->StayAside();
              }});
}

void HomeController::TellNews(const Shared<RoomData>& left) {
    if (auto events = HotEventCtr::GetInstance()) {
        events->lastRoomData = left;
        events->returnRoomNumAdd();
    }
    // Users who aren't new get the hot events. A new one gets FirstChargeHomePage, and only after
    // the landing scene. The test for an empty scene_id keeps a room without a scene from matching
    // an empty setting.
    if (!MainAccountData::Instance()->is_new)
        SendMessage(GameCustomEvent::Open_HotEventView, 2);
    else if (left && !left->scene_id.empty() && left->scene_id == AppSettings::Get("landing_scene"))
        SendMessage(GameCustomEvent::FirstChargeHomePage, 0);
    Watcher::Dispatch("PM_TeamBackRequest"); // comes first, since it forgets an earlier StayAside
    if (left && left->room_type == int(MSceneType::SoulMatch))
        SendMessage(GameCustomEvent::OPEN_SOULMATCH_SETTLEMENT_VIEW);
}

// Opens no hub and tells no news: the visit ends, the scene is returned, and `com` goes on from
// there.
void HomeController::BackHome1(const Callback<>& com) {
    Visit::End();
    SScenesManager::GetInstance()->Return(Visit::Then(com));
}

// Three cases for the tab: with mLastHOmeTab at `my` and no atHome the user returns to `my`; with
// atHome it is `home`; and `def` also becomes `home`.
void HomeController::BackHomeFromLoading(const Callback<>& atHome) {
    // What is wanted at the hub gets the home tab: some others open late, and would lie over it.
    const HomeTab tab = atHome || mLastHOmeTab == HomeTab::def ? HomeTab::home : mLastHOmeTab;
    EndJump();
    RoomDoors::SetOut(); // a room that still loads doesn't pull the user in
    if (auto page = SceneDetailsController::GetInstance())
        page->ClickCloseScene();
    // Stays empty unless a page is being left, and CloseOverHub then closes nothing. As in
    // BackHome, the list is taken before Visit::End.
    Pages over;
    if (IsPage()) // a game that lies over the hub, in which the link was lost
        over = brask::uikit::Emvc::Inst()->ViewMgr()->Shown();
    Visit::End();
    CloseOverHub(over);
    TurnHome(atHome, tab);
}

// -- From anywhere -------------------------------------------------------------------------------------------------

void HomeController::Ask(const Callback<>& agreed) {
    // With no room under way there is nothing to ask, and `agreed` runs at once.
    RoomService::IsAnyUnderWay() ? LeaveQuestion::AskInGame(agreed, agreed) : agreed();
}

void HomeController::Leave(const Callback<>& left) {
    // Must come before PopAllView: closing the page can lead to OnPageOver, which acts only while
    // IsPage holds.
    if (IsPage()) // the page's end mustn't lead to the hub
        roomData = RoomSync::GetInstance()->room_Data();
    brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true);
    // Opened after the pop, so that it isn't among the views popped.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    LeaveGuide();
    BackHome1(left);
}

void HomeController::ToHub(const Callback<>& then) {
    // Whoever is in no place has nothing to leave, so `then` runs right away without TurnHome.
    if (!Current())
        return then();
    auto go = [=, this] {
        brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true); // they would lie over the hub
        auto rooms = RoomSync::GetInstance();
        // Tested before GetRoomData(), which may be set inside a room as well and would send the
        // user out as if still loading.
        if (rooms->room_Data())
            return BackHome(then);
        if (rooms->GetRoomData()) // on the way into a room
            return BackHomeFromLoading(then);
        // A place that isn't a room: there is no visit to end, only the hub to open.
        TurnHome(then);
    };
    LeaveFirst({this, go}, this);
}
