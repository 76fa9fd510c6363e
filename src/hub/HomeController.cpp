#include "hub/HomeController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "chat/panel/CommonChatSystemController.h"
#include "components/music/AudioPatCommonMono.h"
#include "config/AppSettings.h"
#include "config/GameDefine.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/scripted/HotfixGameProcedure.h"
#include "games/web/MiniGameForm.h"
#include "home/HomeLandController.h"
#include "hub/HomeView.h"
#include "hub/doors/JumpInSceneCtr.h"
#include "inventory/events/HotEventCtr.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/tools/BagToolCtr.h"
#include "npc/timeline/TimeLineManager.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/NorController.h"
#include "room/RoomDoors.h"
#include "room/RoomGames.h"
#include "room/RoomService.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshListData.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "server/WebController.h"
#include "social/ShareManager.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HomeController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void HomeController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_HOME_VIEW, {this, &HomeController::OnOpenHomeView});
    BindMsg(GameCustomEvent::OPEN_HOME_VIEW_FIRST, {this, &HomeController::OnOpenHomeViewFirst});
    BindMsg(GameCustomEvent::CLOSE_HOME_VIEW, {this, &HomeController::OnCloseView});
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
    SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW); // the link may have broken while one looked
    if (homeView) {
        PushView(homeView);
    } else if (auto view = UIManager::Inst()->PushView(EnumUIView::HomeView)) {
        homeView = view.As<HomeView>();
    }
    if (tab)
        SendMessage(GameCustomEvent::Home_Change_Tab, tab);
    ShareManager::GetInstance()->CheckDeepLinkArgs();
}

void HomeController::OnOpenHomeViewFirst(const Any& tab) {
    OpenHomeViewFirstIs = true;
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "Funnel_NewUser_EnterMainView",
        Json::Object({{"newDevice", GameDefine::IsNewDevice ? "True" : "False"}}));
    OnOpenHomeView(tab);
    SetWorldGuide();
}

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
    ResourceManager::GetInstance()->CleraTexture(); // whoever comes back asks for them again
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
    if (auto hub = UgcCreateForm::instanceview)
        hub->SetCloseCallBack({this, &HomeController::CloseUgcCallBack});
    if (homeView)
        homeView->SetSiBling();
}

void HomeController::CloseUgcCallBack() {
    if (homeView)
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, lasttougc);
}

// -- The guide through the small world -----------------------------------------------------------------------------

static bool IsDue(GuideType guide) {
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->mDataModel && guides->mDataModel->CheckIsGuide(guide);
}

void HomeController::WorldGuide(const Ref<Node>& button) {
    if (!StartSwitches::Now().IsOpenGuide)
        return;
    mWolrdGuideObj = button;
    SetWorldGuide();
}

void HomeController::WorldGuideNew(const Ref<Node>& button) {
    if (StartSwitches::Now().IsOpenGuide)
        mWorldGuideNew = button;
}

void HomeController::WorldGuideNewUser() {
    if (StartSwitches::Now().IsOpenGuide && mWorldGuideNew && IsDue(GuideType::NewbieGuide))
        PointAt(GuideType::NewbieGuide, std::exchange(mWorldGuideNew, nullptr));
}

void HomeController::SetWorldGuide() {
    if (!StartSwitches::Now().IsUseNewGuide || !mWolrdGuideObj)
        return;
    if (!std::exchange(mNewbieGuideIsUser, true) && IsDue(GuideType::NewbieGuide))
        return PointAt(GuideType::NewbieGuide, std::exchange(mWolrdGuideObj, nullptr));
    if (!std::exchange(OpenHomeViewFirstIs, false))
        return;
    SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, "WorldGuide");
    if (IsDue(GuideType::WorldGuide))
        PointAt(GuideType::WorldGuide, std::exchange(mWolrdGuideObj, nullptr));
}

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
    const Entry entry{room,        JumpSceneIndex,   Compelem,
                      isReconnect, customScenesData, customSceneInfo};
    Callback<> enter{this, [=, this] { Enter(entry); }};
    isReconnect ? enter() : LeaveFirst(enter, this);
}

void HomeController::Enter(const Entry& entry) {
    const auto& [room, JumpSceneIndex, Compelem, isReconnect, customScenesData, customSceneInfo] =
        entry;
    if (auto shown = RoomSceneController::GetInstance()) { // maybe an editor that still loads
        if (shown->IsMainSceneAway())
            return shown->_BackOnlyScene({this, [=, this] { Enter(entry); }}, true);
        shown->Forget();
    }
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene()) { // another room, whose scene has to go first
        auto left = [=, this] {
            if (roomData == room) // no other was chosen meanwhile
                Enter(entry);
        };
        scenes->GoBackGameScene({this, left}, LightSceneController::WayOut::ToNextScene);
        roomData = room;
        return;
    }
    TimeLineManager::GetInstance()->StartLoad(room->scene_id, false, room);
    auto page = SceneDetailsController::GetInstance();
    PalluSDK::PalluPlatformSDK::GetInstance()->ComeInRoom(room, true, page ? page->FromType : 1);
    roomData = room;
    IsReconnect = isReconnect;
    mJumpSceneIndex = JumpSceneIndex;
    Watcher::Dispatch(MessageTypes::camerastartpos);
    if (HotfixRoomsInfo::IsHotfixRoom(room->room_type))
        return HotfixGameProcedure::GetInstance()->Init(*room, scenes->IsReconnect);
    if (auto door = RoomDoors::Find(MSceneType(room->room_type)))
        return door(room, scenes->IsReconnect);
    if (!room->scene_hp.empty()) {
        ResourceManager::GetInstance()->CleraTexture();
        return scenes->ComeNewScene(room, false, customSceneInfo, customScenesData);
    }
    if (OpenWebGame(room) || OpenContest(*room))
        return;
    if (customScenesData)
        return EnterScene(customScenesData, customSceneInfo, Compelem);
    auto refused = [=, this](const Json& reply) {
        RoomDoors::SayShut(reply);
        if (roomData == room)
            StayOut();
    };
    WebController::Instance()->GetRoomSceneData(
        room->room_id,
        Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(
            this,
            [=, this](const auto& scene, const auto& info) {
                if (roomData == room) // no other was chosen meanwhile
                    EnterScene(scene, info, Compelem);
            }),
        {}, Callback<Json>(this, refused));
}

// Some rooms are only a game, which is a web page.
bool HomeController::OpenWebGame(const Shared<RoomData>& room) {
    constexpr int first = 50, last = 99;
    if (room->room_type < first || room->room_type > last)
        return false;
    SendMessage(GameCustomEvent::OPEN_MINIGAME_VIEW);
    if (auto game = MiniGameForm::Instance()) {
        BindMsg(GameCustomEvent::CLOSE_MINIGAME_VIEW, {this, &HomeController::OnWebGameOver});
        game->LoadMiniGame(room);
    }
    return true;
}

void HomeController::OnWebGameOver() {
    UnBindMsg(GameCustomEvent::CLOSE_MINIGAME_VIEW, {this, &HomeController::OnWebGameOver});
    StayOut();
}

// Some rooms are only a vote, on looks or on films.
bool HomeController::OpenContest(const RoomData& room) {
    auto type = MSceneType(room.room_type);
    if (type != MSceneType::XXAING_PK && type != MSceneType::VIDEO_PK)
        return false;
    SendMessage(GameCustomEvent::CommonPK_VIEW, type == MSceneType::VIDEO_PK ? "2+true" : "1+true");
    return true;
}

void HomeController::PKIntoLoadModel(const Shared<RoomData>& data) {
    if (!refreshListData || !data)
        return;
    const auto& rooms = refreshListData->room_list;
    auto isIt = [&](const auto& room) { return room->room_id == data->room_id; };
    auto found = std::ranges::find_if(rooms, isIt);
    if (found != rooms.end() && ++found == rooms.end())
        return;
    RefreshSceneController::GetInstance()->ClearRefresh();
    JumpToRefreshScene(found == rooms.end() ? data : *found);
}

// Who came through the door of another room, which is gone, is in no place at all.
void HomeController::StayOut() {
    roomData = RoomSync::GetInstance()->room_Data();
    if (!homeView && !roomData && !RefreshSceneController::GetInstance()->IsPainted())
        BackHomeFromLoading();
}

long long HomeController::BannedFor(const CustomSceneInfo& info) {
    auto account = MainAccountData::Instance();
    for (const auto& black : info.black)
        if (black && black->user_id == account->userBase->user_id) {
            constexpr long long latest = 99'999'999'999; // more are milliseconds
            long long end = black->end_time > latest ? black->end_time / 1000 : black->end_time;
            return std::max(end - account->ServerTime(), 0LL);
        }
    return 0;
}

bool HomeController::KeepsOut(const Shared<CustomSceneInfo>& info) {
    long long seconds = info ? BannedFor(*info) : 0;
    if (seconds > 0)
        RoomBlackList::RoomBlackSet("你已被逐出房间", seconds, {}, "加入黑名单");
    return seconds > 0;
}

void HomeController::EnterScene(const Shared<CustomScenesData>& scene,
                                const Shared<CustomSceneInfo>& info, const Callback<>& Compelem) {
    if (KeepsOut(info))
        return StayOut();
    AniController::GetInstance()->SetInHome(info);
    auto enter = [=, this, room = roomData] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        SendMessage(GameCustomEvent::SHOW_LOAD_VIEW_BG, std::string(room->scene_bg));
        if (mJumpSceneIndex == 0) {
            SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true);
            SendMessage(GameCustomEvent::CLOSE_MAIN_VIEW, true);
        }
        Compelem();
        RefreshSceneController::GetInstance()->ComeFormUiEntrance(room, scene, info,
                                                                  mJumpSceneIndex);
        SendMessage(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    };
    LandScapeChange::ScreenOrientation(true, {this, enter});
}

// Some rooms are only there for a game.
static void BeginGame(const Shared<RoomData>& room, const Ref<Node>& scene) {
    auto type = MSceneType(room->room_type);
    if (type == MSceneType::CDR)
        SendMessage(GameCustomEvent::OPEN_CDRGameMain, room);
    if (type != MSceneType::FPS && type != MSceneType::DMM)
        return;
    SendMessage(GameCustomEvent::OlnyShowTalk);
    RoomGames::Begin(room, scene);
}

void HomeController::InToScene(const Shared<RoomData>& room, const Ref<RefreshSceneSpawn>& spawn) {
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(room);
    auto stands = [=] {
        if (!spawn) // the user went back meanwhile
            return;
        LoadController::GetInstance()->PreLoadOk(false);
        if (MSceneType(room->room_type) == MSceneType::GONGBUILD)
            return RoomGames::Begin(room, &spawn->ThisNode());
        NorController::GetInstance()->GoIn(room, spawn);
        BeginGame(room, &spawn->ThisNode());
        Watcher::Dispatch(MessageTypes::SceneCreateOk);
        if (MSceneType(room->room_type) != MSceneType::DMM) // that game does it
            RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type),
                                              true);
        CommonChatSystemController::JoinVoice();
        AudioPatCommonMono::GetInstance()->AddBinder();
        const auto& user = *MainAccountData::Instance()->userBase;
        if (!user.pets_id.empty())
            SimplePetMgr::GetInstance()->UseFun(user.user_id, user.pets_id);
    };
    PlayerController::GetInstance()->CreateRole({this, stands});
}

bool HomeController::IsSoulRoom() {
    auto room = instance ? instance->roomData : nullptr;
    return room && !room->room_id.empty() && room->room_type == int(MSceneType::SoulMatch);
}

// -- And out of it ---------------------------------------------------------------------------------------------------

// Through a door.
static void EndJump() {
    if (auto doors = JumpInSceneCtr::GetInstance())
        doors->ResetJump();
}

void HomeController::ClearRoom() {
    Watcher::Dispatch(MessageTypes::camerastophandle, true);
    PlayerController::GetInstance()->HidePlayer();
    SimplePetMgr::GetInstance()->ClearAll();
    BagToolCtr::GetInstance()->CleatList();
    SendMessage(GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
    SendMessage(GameCustomEvent::ON_HIDE_TASK, true);
    SendMessage(GameCustomEvent::ON_HIDE_TASK_ENTER, true);
    SendMessage(GameCustomEvent::OnlineRewardView_Close);
    HomeLandController::GetInstance()->CloseFilter();
    TimeLineManager::GetInstance()->Clear();
    DownLoadController::GetInstance()->RemoveAllABHandle();
    DownLoadController::GetInstance()->TexTureRemoveAllDown();
}

void HomeController::LeaveCustomScene() {
    RoomSync::GetInstance()->RoomLevel();
    PetManager::GetInstance()->ClearPet();
    DestroyView(EnumUIView::PetView);
    RefreshSceneController::GetInstance()->ClearRefresh();
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    auto player = PlayerController::GetInstance();
    player->EnableCharacterController(false);
    player->SetRolePosition({-1000, -100, -100});
    player->HidePlayer();
    ResourceManager::GetInstance()->ClearResource();
    roomData = nullptr;
}

static void LeaveGuide() {
    if (auto guides = NewbieGuideController::GetInstance())
        guides->LeaveItsRoom();
}

void HomeController::TurnHome(const Callback<>& atHome, HomeTab tab) {
    LeaveGuide();
    auto open = [=, this] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
        OnOpenHomeView(tab);
        atHome();
        LoadController::GetInstance()->PreLoadOk(false);
    };
    LandScapeChange::ScreenOrientation(false, {this, open});
}

void HomeController::BackHome(const Callback<>& action, int) {
    DestroyView(EnumUIView::ImageCard2View); // of somebody in the room
    auto left = RoomSync::GetInstance()->GetRoomData();
    PalluSDK::PalluPlatformSDK::GetInstance()->ComeInRoom(left, false);
    ClearRoom();
    EndJump();
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene())
        return scenes->GoBackGameScene(action, LightSceneController::WayOut::ToHub);
    LeaveCustomScene();
    bool isFromFriends = mJumpSceneIndex == 3;
    TurnHome({this, [=, this] {
                  if (isFromFriends) {
                      constexpr int friends = 2;
                      SendMessage(GameCustomEvent::OPEN_MyMessHaoYou_VIEW, friends);
                      SendMessage(GameCustomEvent::ENTER_Message_View);
                      SendMessage(GameCustomEvent::CLOSE_DriftBottle_VIEW);
                  }
                  action();
                  TellNews(left);
              }});
}

void HomeController::TellNews(const Shared<RoomData>& left) {
    if (auto events = HotEventCtr::GetInstance()) {
        events->lastRoomData = left;
        events->returnRoomNumAdd();
    }
    if (!MainAccountData::Instance()->is_new)
        SendMessage(GameCustomEvent::Open_HotEventView, 2);
    else if (left && !left->scene_id.empty() && left->scene_id == AppSettings::Get("landing_scene"))
        SendMessage(GameCustomEvent::FirstChargeHomePage, 0);
    if (left && left->room_type == int(MSceneType::SoulMatch))
        SendMessage(GameCustomEvent::OPEN_SOULMATCH_SETTLEMENT_VIEW);
    Watcher::Dispatch("PM_TeamBackRequest");
}

void HomeController::BackHome1(const Callback<>& com) {
    ClearRoom();
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene())
        return scenes->GoBackGameScene(com, LightSceneController::WayOut::ToNextScene);
    LeaveCustomScene();
    com();
}

void HomeController::BackHomeFromLoading(const Callback<>& atHome) {
    // Some tabs open late, and would lie over what is wanted there.
    const HomeTab tab = atHome || mLastHOmeTab == HomeTab::def ? HomeTab::home : mLastHOmeTab;
    EndJump();
    SendMessage(GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
    RoomDoors::SetOut(); // or what is still on its way pulls the user in
    if (auto page = SceneDetailsController::GetInstance())
        page->ClickCloseScene();
    DownLoadController::GetInstance()->RemoveAllABHandle();
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene())
        return scenes->BackHomeFromLoading(atHome, tab);
    if (RoomSync::GetInstance()->GetRoomData()) { // it is asked for already
        LeaveCustomScene();
    } else {
        RefreshSceneController::GetInstance()->ClearRefresh();
        roomData = nullptr;
    }
    TurnHome(atHome, tab);
}

// -- From anywhere -------------------------------------------------------------------------------------------------

void HomeController::Ask(const Callback<>& agreed) {
    RoomService::IsAnyUnderWay() ? LeaveQuestion::AskInGame(agreed) : agreed();
}

void HomeController::Leave(const Callback<>& left) {
    brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true);
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    LeaveGuide();
    BackHome1(left);
}

void HomeController::ToHub(const Callback<>& then) {
    if (!Current())
        return then();
    auto go = [=, this] {
        brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true); // or they lie over the hub
        auto rooms = RoomSync::GetInstance();
        if (rooms->room_Data())
            return BackHome(then);
        if (rooms->GetRoomData()) // on the way there
            return BackHomeFromLoading(then);
        TurnHome(then);
    };
    LeaveFirst({this, go}, this);
}
