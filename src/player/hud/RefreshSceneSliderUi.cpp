#include "player/hud/RefreshSceneSliderUi.h"

#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/HomeController.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/hud/ActionWheel.h"
#include "player/hud/ExitPanel.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "scene/light/SceneVolume.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/widgets/EventTriggerListener.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(RefreshSceneSliderUi, Behaviour,
         FIELDS(_movehandle, backBtn, guideBtn, yusheBtn, jumpBtn, recorabtn, AlotButton, xuanZhuan,
                channelBtn, btn_ActionWheel, UIBack),
         METHODS(Leave, AlotButtonOnClick, OpenActions, OpenGuide, OpenChannel, Record, Turn))

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

static void Send(GameCustomEvent id) { Emvc::Inst()->EventBus()->Broadcast(id); }
static void Send(GameCustomEvent id, const Any& data) {
    Emvc::Inst()->EventBus()->Broadcast(id, data);
}
static void Tell(const char* event, const Json& properties = Json::Object()) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event, properties);
}

// -- Its life ------------------------------------------------------------------------------------------

void RefreshSceneSliderUi::Created() {
    auto jump = EventTriggerListener::Get(jumpBtn);
    jump->onDown = {this, &RefreshSceneSliderUi::JumpEnterHandle};
    jump->onUp = {this, &RefreshSceneSliderUi::JumpExitHandle};
    Send(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    Listen(true);
    Watcher::Dispatch("BAG_ENTER_LAYER_SORT");
    Watcher::Dispatch(RefreshSceneController::Refreshscene_viewloadok);
}
void RefreshSceneSliderUi::Destroyed() { Listen(false); }

void RefreshSceneSliderUi::HideUI() {
    if (_movehandle)
        _movehandle->Closes();
}

void RefreshSceneSliderUi::Listen(bool on) {
    auto change = [&](const auto& event, auto method) {
        if (on)
            Watcher::On(event, {this, method});
        else
            Watcher::Off(event, {this, method});
    };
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

void RefreshSceneSliderUi::ShowActions(bool show) {
    Show(yusheBtn, show);
    Show(btn_ActionWheel, show);
}
void RefreshSceneSliderUi::SaveActions(bool show) {
    if (show)
        return ShowActions(yusheorigstate);
    yusheorigstate = yusheBtn->ThisNode().IsSwitchedOn();
    ShowActions(false);
}
void RefreshSceneSliderUi::ShowMoving(ShowGameViewBtnType type, bool show) {
    if (type != ShowGameViewBtnType::moveAndjump)
        return;
    Show(_movehandle, show);
    for (const Button& button : {jumpBtn, backBtn, guideBtn, channelBtn})
        Show(button, show);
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
    Show(channelBtn, RoomSync::GetInstance()->NotSpecialGameScene() &&
                         !DataController::CustomArg->ulmora_channel_link.empty());
    showguidebtn = room && UGCGuideVideoConfig::getconfig(room->scene_id);
    ShowGuideButton();
    if (guideBtn->ThisNode().IsSwitchedOn())
        OpenGuide();
}
void RefreshSceneSliderUi::ShowGuideButton() {
    Show(guideBtn, showguidebtn && *LandScapeChange::isLandscape);
}

void RefreshSceneSliderUi::ShowGameEntry(int roomType) {
    auto type = MSceneType(roomType);
    bool isSpy = type == MSceneType::WHOISSPY, isSugar = type == MSceneType::SugarRun;
    bool isShooter = type == MSceneType::FPS;
    if (!isSpy && !isSugar && !isShooter && type != MSceneType::DAN && type != MSceneType::DMM)
        return;
    Show(AlotButton, false);
    Show(recorabtn, false);
    ShowActions(isSpy);
    Show(backBtn, !isSpy);
    if (!isSpy)
        Show(xuanZhuan, false);
    if (isSpy || isSugar || isShooter)
        Show(jumpBtn, isSugar);
    if (isSpy || isSugar)
        MoveYaoGan();
    CustomUtils::UIBagShow(false);
}

void RefreshSceneSliderUi::ShowLrs(bool isShown) {
    if (isShown)
        return Show(_movehandle, true);
    MoveYaoGan();
    for (const Button& button : {AlotButton, yusheBtn, recorabtn, jumpBtn, backBtn})
        Show(button, false);
}
void RefreshSceneSliderUi::ShowLrsStartGame(bool walks) {
    if (!walks)
        _movehandle->Closes();
    Show(_movehandle, walks);
}
void RefreshSceneSliderUi::SetHandleState(bool takesTouches) {
    _movehandle->ThisNode().GetOrAdd<engine::CanvasGroup>()->SetBlocksPointers(takesTouches);
}

// -- What is tapped ----------------------------------------------------------------------------------------

bool RefreshSceneSliderUi::IsGuided() const {
    auto guides = NewbieGuideController::GetInstance();
    if (!guides || !guides->NewGuideIsUse(GuideType::NewbieGuide))
        return false;
    CustomUtils::BobAlter("请完成当前引导");
    return true;
}

void RefreshSceneSliderUi::JumpEnterHandle(const Ref<Node>&) {
    Watcher::Dispatch(MessageTypes::jumphandle);
    Tell("inscene_click_jump");
    Watcher::Dispatch(MessageTypes::jumphandleEnter);
}
void RefreshSceneSliderUi::JumpExitHandle(const Ref<Node>&) {
    Watcher::Dispatch(MessageTypes::jumphandleExit);
}

void RefreshSceneSliderUi::OpenActions() {
    if (IsGuided())
        return;
    Send(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::def);
    Tell("inscene_click_yushe");
}

void RefreshSceneSliderUi::OpenGuide() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (room && UGCGuideVideoConfig::getconfig(room->scene_id))
        Send(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, std::string(room->scene_id));
}

void RefreshSceneSliderUi::OpenChannel() {
    if (!IsGuided())
        CustomUtils::OpenUrlAlert(DataController::CustomArg->ulmora_channel_link, "玩家频道");
}

void RefreshSceneSliderUi::Record() {
    auto guides = NewbieGuideController::GetInstance();
    bool isAsked = guides && guides->NewGuideJumpScene("Npcpaizhao");
    if (!isAsked && IsGuided())
        return;
    Send(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, false); // it comes back with the next one's end
    Send(GameCustomEvent::OPEN_RECORDVIDEO_VIEW);
}

void RefreshSceneSliderUi::Turn() {
    auto turned = [this] {
        bool isWide = *LandScapeChange::isLandscape;
        Tell("inscene_click_xuanzhuan", Json::Object({{"screen_type", isWide ? 1 : 2}}));
        GameTool::SetInt("isVertical", isWide ? 0 : 1);
        ShowGuideButton();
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
        auto guides = NewbieGuideController::GetInstance();
        if (guides && guides->NewGuideIsUse(GuideType::NewbieGuide))
            guides->UserGuideCompleteAll(GuideType::NewbieGuide);
        BackHome({});
    };
    UIBack->Open({this, leave});
}

void RefreshSceneSliderUi::BackHome(const Callback<>& action) {
    if (Emvc::Inst()->ViewMgr()->CheckViewExist(EnumUIView::DriftBottleView))
        Send(GameCustomEvent::CLOSE_DriftBottle_VIEW);
    Send(GameCustomEvent::CLOSE_MyMessNewsFeed_VIEW);
    PersonalChatVoice::Instance()->LeaveChannel(false);
    auto home = HomeController::GetInstance();
    if (home->roomData && !home->roomData->room_id.empty())
        Send(GameCustomEvent::NewbieGuide_ClearTriggerGuide, GuideType::TriggeredGuide);
    auto done = [action] {
        action();
        Send(GameCustomEvent::CLOSE_NewbieGuide_VIEW);
    };
    if (action)
        return home->BackHome(Callback<>(done));
    Send(GameCustomEvent::CLOSE_NewbieGuide_VIEW);
    home->BackHome();
}

void RefreshSceneSliderUi::BtnShow(bool records, const Callback<>& action) {
    mBtnShowAction = action;
    isTakenOver_ = true;
    Show(recorabtn, records);
    Show(yusheBtn, false);
    Show(jumpBtn, false);
}

// What it ends takes this page with it.
void RefreshSceneSliderUi::BackBtnFun() {
    auto action = std::exchange(mBtnShowAction, {});
    if (auto scenes = LightSceneController::GetInstance(); scenes->IsLightScene())
        return scenes->GoBackGameScene(action, true, false);
    RoomSync::GetInstance()->RoomLevel();
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    Watcher::Dispatch(MessageTypes::camerastophandle, true);
    auto player = PlayerController::GetInstance();
    player->SetRolePosition({-1000, -100, -100});
    player->EnableCharacterController(false);
    player->Stand();
    SceneVolume::GetInstance()->HideVolume();
    SceneVolume::GetInstance()->SetDefSkyBox();
    RefreshSceneController::GetInstance()->ClearRefresh();
    action();
}
