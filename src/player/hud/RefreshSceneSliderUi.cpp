#include "player/hud/RefreshSceneSliderUi.h"

#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/tables/DataController.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/HomeController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/tools/BagToolCtr.h"
#include "npc/timeline/TimeLineManager.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/hud/ExitPanel.h"
#include "player/hud/GuideHead.h"
#include "player/hud/PropBtnView.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "scene/light/SceneVolume.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(RefreshSceneSliderUi, Behaviour,
         FIELDS(_movehandle, backBtn, guideBtn, yusheBtn, jumpBtn, recorabtn, AlotButton, xuanZhuan,
                channelBtn, btn_ActionWheel, UIBack, prop),
         METHODS(Leave, AlotButtonOnClick, OpenActions, OpenGuide, OpenChannel, Record, Turn))

using brask::uikit::Emvc;

static void Tell(const char* event, const Json& properties = Json::Object()) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event, properties);
}

// -- Its life ------------------------------------------------------------------------------------------

void RefreshSceneSliderUi::Created() {
    SendMessage(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    prop->OpenForm();
    prop->SetExitCallBack({this, [this](bool isFree) { btn_ActionWheel->SetActive(isFree); }});
    Listen(true);
    Watcher::Dispatch("BAG_ENTER_LAYER_SORT");
    Watcher::Dispatch(RefreshSceneController::Refreshscene_viewloadok);
}
void RefreshSceneSliderUi::Destroyed() {
    Listen(false);
    if (prop) // what the avatar holds goes with the room
        prop->HideForm();
    if (UIBack) // which may be open, and elsewhere
        Destroy(&UIBack->ThisNode());
}

void RefreshSceneSliderUi::UpdateSceneTask() { Get<GuideHead>()->UpdateSceneTask(); }
void RefreshSceneSliderUi::HideUI() {
    if (_movehandle)
        _movehandle->Closes();
}

void RefreshSceneSliderUi::KeepWayOut(bool keeps) {
    backBtn->GetOrAdd<engine::CanvasGroup>()->SetIgnoresParents(keeps);
}

void RefreshSceneSliderUi::Listen(bool on) {
    Hearing change(this, on);
    using M = MessageTypes;
    change(M::Showyushebtn, &RefreshSceneSliderUi::ShowActions);
    change(M::ShowyushebtnCheckState, &RefreshSceneSliderUi::SaveActions);
    change(M::Showbackbtn, &RefreshSceneSliderUi::ShowBack);
    change(M::ShowgameviewSomeBtn, &RefreshSceneSliderUi::ShowMoving);
    change(M::RoomJoinOK, &RefreshSceneSliderUi::OnRoomJoined);
    change(M::RefreshScene_Back, &RefreshSceneSliderUi::BackHome);
    change(RefreshSceneBtnShow, &RefreshSceneSliderUi::BtnShow);
    change(AlotButtonShow, &RefreshSceneSliderUi::ShowSettings);
}

// -- What shows ------------------------------------------------------------------------------------------

// Whoever shows them again doesn't know what the avatar still holds.
void RefreshSceneSliderUi::ShowActions(bool show) {
    areActionsWanted_ = show;
    show = show && !areActionsTaken_ && BagToolCtr::GetInstance()->GetBagId().empty();
    yusheBtn->SetActive(show);
    btn_ActionWheel->SetActive(show);
}
void RefreshSceneSliderUi::SaveActions(bool show) {
    areActionsTaken_ = !show;
    ShowActions(areActionsWanted_);
}
void RefreshSceneSliderUi::ShowMoving(ShowGameViewBtnType type, bool show) {
    if (type != ShowGameViewBtnType::moveAndjump)
        return;
    _movehandle->ThisNode().SetActive(show);
    for (const auto& button : {jumpBtn, backBtn, guideBtn, channelBtn})
        button->SetActive(show);
    if (show) // but for what this room doesn't have
        ShowLinks();
}
void RefreshSceneSliderUi::setPartItemShow(bool show) {
    for (const auto& part : std::exchange(hidden_, {}))
        if (part)
            part->SetActive(true);
    if (show)
        return;
    for (Node* part : ThisNode().Children())
        if (part->IsSwitchedOn())
            hidden_.emplace_back(part);
    for (const auto& part : hidden_)
        part->SetActive(false);
}

void RefreshSceneSliderUi::OnRoomJoined() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    showguidebtn = room && UGCGuideVideoConfig::getconfig(room->scene_id);
    ShowLinks();
    if (!std::exchange(isJoined_, true) && guideBtn->IsSwitchedOn()) // not after each lost link
        OpenGuide();
}
void RefreshSceneSliderUi::ShowLinks() {
    guideBtn->SetActive(showguidebtn && *LandScapeChange::isLandscape);
    channelBtn->SetActive(RoomSync::GetInstance()->NotSpecialGameScene() &&
                          !DataController::CustomArg->ulmora_channel_link.empty());
}

void RefreshSceneSliderUi::ShowGameEntry(int roomType) {
    auto type = MSceneType(roomType);
    bool isSpy = type == MSceneType::WHOISSPY, isSugar = type == MSceneType::SugarRun;
    bool isShooter = type == MSceneType::FPS;
    if (!isSpy && !isSugar && !isShooter && type != MSceneType::DAN && type != MSceneType::DMM)
        return;
    AlotButton->SetActive(false);
    recorabtn->SetActive(false);
    ShowActions(isSpy);
    backBtn->SetActive(!isSpy);
    if (!isSpy)
        xuanZhuan->SetActive(false);
    if (isSpy || isSugar || isShooter)
        jumpBtn->SetActive(isSugar);
    if (isSpy || isSugar)
        MoveYaoGan();
    CustomUtils::UIBagShow(false);
}

void RefreshSceneSliderUi::ShowLrs(bool isShown) {
    if (isShown)
        return _movehandle->ThisNode().SetActive(true);
    MoveYaoGan();
    Get<GuideHead>()->ShowSceneTask(false);
    ShowActions(false);
    for (const auto& button : {AlotButton, recorabtn, jumpBtn, backBtn})
        button->SetActive(false);
}
void RefreshSceneSliderUi::ShowLrsStartGame(bool walks) {
    if (!walks)
        _movehandle->Closes();
    _movehandle->ThisNode().SetActive(walks);
}
void RefreshSceneSliderUi::SetHandleState(bool takesTouches) {
    _movehandle->ThisNode().GetOrAdd<engine::CanvasGroup>()->SetBlocksPointers(takesTouches);
}

// -- What is tapped ----------------------------------------------------------------------------------------

void RefreshSceneSliderUi::OpenActions() {
    if (GuideHead::Refuses())
        return;
    SendMessage(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::def);
    Tell("inscene_click_yushe");
}

void RefreshSceneSliderUi::OpenGuide() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (room && UGCGuideVideoConfig::getconfig(room->scene_id))
        SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, std::string(room->scene_id));
}

void RefreshSceneSliderUi::OpenChannel() {
    if (!GuideHead::Refuses())
        CustomUtils::OpenUrlAlert(DataController::CustomArg->ulmora_channel_link, "玩家频道");
}

void RefreshSceneSliderUi::Record() {
    if (GuideHead::Refuses("Npcpaizhao"))
        return;
    // Without that page nothing would bring the buttons back.
    if (!FeatureDoor::IsOpen(GameCustomEvent::OPEN_RECORDVIDEO_VIEW))
        return FeatureDoor::SayNotOpen();
    SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW,
                false); // it comes back with the next one's end
    SendMessage(GameCustomEvent::OPEN_RECORDVIDEO_VIEW);
}

void RefreshSceneSliderUi::Turn() {
    auto turned = [this] {
        bool isWide = *LandScapeChange::isLandscape;
        Tell("inscene_click_xuanzhuan", Json::Object({{"screen_type", isWide ? 1 : 2}}));
        GameTool::SetInt("isVertical", isWide ? 0 : 1);
        ShowLinks();
    };
    LandScapeChange::ScreenOrientation(!*LandScapeChange::isLandscape, {this, turned});
}

void RefreshSceneSliderUi::AlotButtonOnClick() {
    Tell("inscene_click_set");
    auto settings = Node::FindBehaviour<CommonChatMono>();
    if (!settings) // nothing would bring the chat back
        return;
    if (auto chat = CommonChatSystemController::GetInstance())
        chat->SetBottomState(false);
    settings->OpenRoomInfo(true);
}

// -- Leaving -------------------------------------------------------------------------------------------------

void RefreshSceneSliderUi::Leave() {
    if (isTakenOver_)
        return BackBtnFun();
    if (!RoomSync::GetInstance()->IsInRoom())
        return BackHome({}); // nobody to say goodbye to
    auto leave = [this] {
        if (GuideHead::IsGuided())
            NewbieGuideController::GetInstance()->UserGuideCompleteAll(GuideType::NewbieGuide);
        BackHome({});
    };
    UIBack->Open({this, leave});
}

void RefreshSceneSliderUi::BackHome(const Callback<>& action) {
    SendMessage(GameCustomEvent::CLOSE_DriftBottle_VIEW);
    SendMessage(GameCustomEvent::CLOSE_MyMessNewsFeed_VIEW);
    PersonalChatVoice::Instance()->LeaveChannel(false);
    auto home = HomeController::GetInstance();
    if (home->roomData && !home->roomData->room_id.empty())
        SendMessage(GameCustomEvent::NewbieGuide_ClearTriggerGuide, GuideType::TriggeredGuide);
    auto done = [action] {
        action();
        SendMessage(GameCustomEvent::CLOSE_NewbieGuide_VIEW);
    };
    if (action)
        return home->BackHome(Callback<>(done));
    SendMessage(GameCustomEvent::CLOSE_NewbieGuide_VIEW);
    home->BackHome();
}

void RefreshSceneSliderUi::BtnShow(bool records, const Callback<>& action) {
    mBtnShowAction = action;
    isTakenOver_ = true;
    recorabtn->SetActive(records);
    areActionsWanted_ = false;
    yusheBtn->SetActive(false);
    jumpBtn->SetActive(false);
}

// What it ends takes this page with it.
void RefreshSceneSliderUi::BackBtnFun() {
    auto action = std::exchange(mBtnShowAction, {});
    if (auto scenes = LightSceneController::GetInstance(); scenes->IsLightScene())
        return scenes->GoBackGameScene(action, LightSceneController::WayOut::ToHub);
    prop->HideForm();
    RoomSync::GetInstance()->RoomLevel();
    PetManager::GetInstance()->ClearPet();
    if (auto pet = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::PetView))
        brask::uikit::UIManager::Inst()->CloseView(pet);
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    Watcher::Dispatch(MessageTypes::camerastophandle, true);
    auto player = PlayerController::GetInstance();
    player->SetRolePosition({-1000, -100, -100});
    player->EnableCharacterController(false);
    player->Stand();
    SceneVolume::GetInstance()->HideVolume();
    SceneVolume::GetInstance()->SetDefSkyBox();
    RefreshSceneController::GetInstance()->ClearRefresh();
    TimeLineManager::GetInstance()->Clear();
    action();
}
