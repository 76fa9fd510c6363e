#include "hub/HomeController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/util/DateTime.h"
#include "hub/HomeView.h"
#include "inventory/pets/SimplePetMgr.h"
#include "inventory/tools/BagToolCtr.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "room/NorController.h"
#include "room/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/CustomSceneInfo.h"
#include "scene/CustomScenesData.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneSpawn.h"
#include "server/WebController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HomeController, brask::uikit::BaseController)

using brask::events::GameCustomEvent;
using brask::uikit::EnumViewEvent;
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
}

// -- The tab bar -------------------------------------------------------------------------------------------------

void HomeController::OnOpenHomeView(const Any& tab) {
    if (homeView) {
        PushView(homeView);
    } else if (auto view = UIManager::Inst()->PushView(EnumUIView::HomeView)) {
        homeView = view.As<HomeView>();
        homeView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                    {this, &HomeController::OnViewDestroyed});
    }
    if (tab)
        SendMessage(GameCustomEvent::Home_Change_Tab, tab);
}

void HomeController::OnOpenHomeViewFirst(const Any& tab) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("Funnel_NewUser_EnterMainView");
    OnOpenHomeView(tab);
}

void HomeController::OnCloseView(const Any& isDestroy) {
    bool destroys = isDestroy && isDestroy.As<bool>();
    if (destroys)
        SendMessage(GameCustomEvent::CLOSE_NEW_MAIN, true);
    if (!homeView)
        return;
    if (!destroys)
        return homeView->Hide();
    UIManager::Inst()->CloseView(std::exchange(homeView, nullptr));
    for (auto page : {GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW,
                      GameCustomEvent::ON_HIDE_TASK})
        SendMessage(page, true);
}

void HomeController::HideBar() {
    if (homeView)
        homeView->ShowHomeView(false);
}
void HomeController::ShowBar() {
    if (homeView)
        homeView->ShowHomeView(true);
}
void HomeController::OnViewDestroyed() { homeView = nullptr; }

void HomeController::OpenUgc(HomeTab last) {
    lasttougc = last;
    SendMessage(GameCustomEvent::OPEN_GUCCREATE_VIEW);
    if (homeView)
        homeView->SetSiBling();
}

void HomeController::CloseUgcCallBack() {
    if (homeView)
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, lasttougc);
}

// -- Into a room ---------------------------------------------------------------------------------------------------

void HomeController::JumpToRefreshScene(const Shared<RoomData>& room, int JumpSceneIndex,
                                        const Callback<>& Compelem, bool isReconnect,
                                        const Shared<CustomScenesData>& customScenesData,
                                        const Shared<CustomSceneInfo>& customSceneInfo) {
    PalluSDK::PalluPlatformSDK::GetInstance()->ComeInRoom(room, true);
    roomData = room;
    IsReconnect = isReconnect;
    mJumpSceneIndex = JumpSceneIndex;
    Watcher::Dispatch(MessageTypes::camerastartpos);
    auto scenes = LightSceneController::GetInstance();
    if (auto door = RoomDoors::Find(MSceneType(room->room_type)))
        return door(room, scenes->IsReconnect);
    if (!room->scene_hp.empty()) {
        ResourceManager::GetInstance()->CleraTexture();
        return scenes->ComeNewScene(room, false, customSceneInfo, customScenesData);
    }
    if (customScenesData)
        return EnterScene(customScenesData, customSceneInfo, Compelem);
    auto refused = [=, this](const Json& reply) {
        if (roomData == room)
            roomData = nullptr;
        std::string why = reply["message"].AsText();
        UniversalHnit::Show(2, why.empty() ? "房间错误" : why);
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

bool HomeController::IsBanned(const CustomSceneInfo& info) const {
    const std::string own = MainAccountData::Instance()->userBase->user_id;
    for (const auto& black : info.black)
        if (black && std::string(black->user_id) == own &&
            black->end_time > UnixSeconds(LocalNow()))
            return true;
    return false;
}

void HomeController::EnterScene(const Shared<CustomScenesData>& scene,
                                const Shared<CustomSceneInfo>& info, const Callback<>& Compelem) {
    if (info && IsBanned(*info)) {
        roomData = nullptr;
        return UniversalHnit::Show(3, "你已被逐出房间");
    }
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

void HomeController::InToScene(const Shared<RoomData>& room, const Ref<RefreshSceneSpawn>& spawn) {
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(room);
    auto stands = [=] {
        if (!spawn) // the user went back meanwhile
            return;
        LoadController::GetInstance()->CloseView();
        NorController::GetInstance()->GoIn(room, spawn);
        Watcher::Dispatch(MessageTypes::SceneCreateOk);
        RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type), true);
        const auto& user = *MainAccountData::Instance()->userBase;
        if (!user.pets_id.empty())
            SimplePetMgr::GetInstance()->UseFun(user.user_id, user.pets_id);
    };
    PlayerController::GetInstance()->CreateRole({this, stands});
}

// -- And out of it ---------------------------------------------------------------------------------------------------

void HomeController::ClearRoom() {
    Watcher::Dispatch(MessageTypes::camerastophandle, true);
    PlayerController::GetInstance()->HidePlayer();
    BagToolCtr::GetInstance()->CleatList();
    SendMessage(GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
    SendMessage(GameCustomEvent::ON_HIDE_TASK, true);
    SendMessage(GameCustomEvent::ON_HIDE_TASK_ENTER, true);
    DownLoadController::GetInstance()->RemoveAllABHandle();
    DownLoadController::GetInstance()->TexTureRemoveAllDown();
}

void HomeController::LeaveCustomScene() {
    RoomSync::GetInstance()->RoomLevel();
    RefreshSceneController::GetInstance()->ClearRefresh();
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    auto player = PlayerController::GetInstance();
    player->EnableCharacterController(false);
    player->SetRolePosition({-1000, -100, -100});
    player->HidePlayer();
    ResourceManager::GetInstance()->ClearResource();
    roomData = nullptr;
}

void HomeController::TurnHome(const Callback<>& atHome) {
    auto open = [=, this] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
        auto load = LoadController::GetInstance();
        load->PreStart({this, [=, this] {
                            OnOpenHomeView(HomeTab::home);
                            atHome();
                        }});
        load->PreLoadOk(false);
    };
    LandScapeChange::ScreenOrientation(false, {this, open});
}

void HomeController::BackHome(const Callback<>& action, int) {
    PalluSDK::PalluPlatformSDK::GetInstance()->ComeInRoom(RoomSync::GetInstance()->GetRoomData(),
                                                          false);
    ClearRoom();
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene())
        return scenes->GoBackGameScene(action, true, false);
    LeaveCustomScene();
    bool isFromFriends = mJumpSceneIndex == 3;
    TurnHome({this, [=, this] {
                  if (isFromFriends)
                      SendMessage(GameCustomEvent::ENTER_Message_View);
                  action();
                  if (!MainAccountData::Instance()->is_new)
                      SendMessage(GameCustomEvent::Open_HotEventView, 2);
                  Watcher::Dispatch("PM_TeamBackRequest");
              }});
}

void HomeController::BackHome1(const Callback<>& com) {
    ClearRoom();
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene())
        return scenes->GoBackGameScene(com, true, true);
    LeaveCustomScene();
    com();
}

void HomeController::BackHomeFromLoading() {
    DownLoadController::GetInstance()->RemoveAllABHandle();
    auto scenes = LightSceneController::GetInstance();
    if (scenes->IsLightScene())
        return scenes->BackHomeFromLoading();
    if (RoomSync::GetInstance()->GetRoomData()) { // it is asked for already
        LeaveCustomScene();
    } else {
        RefreshSceneController::GetInstance()->ClearRefresh();
        roomData = nullptr;
    }
    TurnHome({});
}
