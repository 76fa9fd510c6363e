/*
 * Decides which buttons stand over a room and what a tap on them does. Features that want buttons
 * away come in by message or call, and each has a RoomButtons member of its own to hold them with,
 * so that one doesn't undo another. A change of these holds brings ShowButtons, which sets the
 * buttons anew and ends in ShowLinks for the two that also depend on the room. Leave chooses
 * between another feature's way out, a question and going straight home.
 */
#include "player/hud/RefreshSceneSliderUi.h"

#include "chat/panel/CommonChatMono.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/PhoneKeys.h"
#include "config/tables/DataController.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "engine/ui/CanvasGroup.h"
#include "hub/HomeController.h"
#include "platform/PalluPlatformSDK.h"
#include "player/actions/AniController.h"
#include "player/hud/ExitPanel.h"
#include "player/hud/GuideHead.h"
#include "player/hud/PropBtnView.h"
#include "proto/records/RoomData.h"
#include "room/RoomService.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "scene/SScenesManager.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(RefreshSceneSliderUi, Behaviour,
         FIELDS(_movehandle, backBtn, guideBtn, yusheBtn, jumpBtn, recorabtn, AlotButton, xuanZhuan,
                channelBtn, btn_ActionWheel, UIBack, prop),
         METHODS(Leave, AlotButtonOnClick, OpenActions, OpenGuide, OpenChannel, Record, Turn))

static void Tell(const char* event, const Json& properties = Json::Object()) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event, properties);
}

// -- Its life ------------------------------------------------------------------------------------------

void RefreshSceneSliderUi::Created() {
    ShowButtons();
    SendMessage(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    prop->OpenForm();
    Listen(true);
    Watcher::Dispatch("BAG_ENTER_LAYER_SORT");
    // Last, so that whoever waits for this finds the page listening and its prop form open.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_viewloadok);
}
void RefreshSceneSliderUi::Destroyed() {
    // First, because HideForm below lets go of room buttons, and ShowButtons shouldn't answer to
    // that on a page that is ending.
    Listen(false);
    if (prop) // the avatar puts away what it holds
        prop->HideForm();
    if (UIBack) // open, it hangs on another page
        Destroy(&UIBack->ThisNode());
}

void RefreshSceneSliderUi::UpdateSceneTask() { Get<GuideHead>()->UpdateSceneTask(); }
// Hides nothing by itself: the stick lets go and a move of zero is sent, so the avatar stops.
void RefreshSceneSliderUi::HideUI() {
    if (_movehandle)
        _movehandle->Closes();
}

void RefreshSceneSliderUi::KeepWayOut(bool keeps) {
    // A group that ignores its parents stays visible when a group above it hides the rest. It is
    // added on first use.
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
    change(RoomButtons::Changed, &RefreshSceneSliderUi::ShowButtons);
}

// -- What shows ------------------------------------------------------------------------------------------

void RefreshSceneSliderUi::ShowButtons() {
    const std::pair<RoomButtons::Which, Node&> buttons[] = {
        {RoomButtons::Presets, *yusheBtn}, {RoomButtons::Wheel, *btn_ActionWheel},
        {RoomButtons::Jump, *jumpBtn},     {RoomButtons::Stick, _movehandle->ThisNode()},
        {RoomButtons::Record, *recorabtn}, {RoomButtons::Settings, *AlotButton},
        {RoomButtons::Turn, *xuanZhuan},   {RoomButtons::Out, *backBtn}};
    for (const auto& [which, button] : buttons)
        button.SetActive(RoomButtons::Shows(which));
    // The guide and channel buttons aren't in the table above, as they need more than a free
    // RoomButtons flag.
    ShowLinks();
}
void RefreshSceneSliderUi::ShowMoving(ShowGameViewBtnType type, bool show) {
    // More goes than the type says: the way out and the links leave together with stick and jump.
    if (type == ShowGameViewBtnType::moveAndjump)
        moving_.HoldIf(!show, RoomButtons::Stick | RoomButtons::Jump | RoomButtons::Out |
                                  RoomButtons::Links);
}
void RefreshSceneSliderUi::setPartItemShow(bool show) {
    all_.HoldIf(!show, RoomButtons::All);
    // What an earlier call hid comes back first, also when hiding again, so a second call to hide
    // doesn't lose the list. A part may have been destroyed since, so each is checked.
    for (const auto& part : std::exchange(hidden_, {}))
        if (part)
            part->SetActive(true);
    if (show)
        return;
    // Only parts that are on are remembered. With A on and B off, hiding stores A alone, and
    // showing later leaves B off.
    for (Node* part : ThisNode().Children())
        if (part->IsSwitchedOn())
            hidden_.emplace_back(part);
    for (const auto& part : hidden_)
        part->SetActive(false);
}

void RefreshSceneSliderUi::OnRoomJoined() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    // Without room data there is no guide to show.
    showguidebtn = room && UGCGuideVideoConfig::getconfig(room->scene_id);
    const bool isFirst = !std::exchange(isJoined_, true); // later calls follow lost links
    ShowLinks();
    // Needs ShowLinks before it: the guide opens by itself only if its button has just come on, so
    // not on an upright screen.
    if (isFirst && guideBtn->IsSwitchedOn())
        OpenGuide();
}
void RefreshSceneSliderUi::ShowLinks() {
    const bool shows = RoomButtons::Shows(RoomButtons::Links);
    // The guide's button shows only on a wide screen, which is why Turn calls this again. The
    // channel's waits for the first join and needs a link that isn't empty.
    guideBtn->SetActive(shows && showguidebtn && *LandScapeChange::isLandscape);
    channelBtn->SetActive(shows && isJoined_ && RoomSync::GetInstance()->NotSpecialGameScene() &&
                          !DataController::CustomArg->ulmora_channel_link.empty());
}

// The two ways aren't opposites: true frees the stick that ShowLrsStartGame held, false hides the
// scene task and leaves that hold alone.
void RefreshSceneSliderUi::ShowLrs(bool isShown) {
    isShown ? seated_.Free() : Get<GuideHead>()->ShowSceneTask(false);
}
void RefreshSceneSliderUi::ShowLrsStartGame(bool walks) {
    // Hiding the stick stops the avatar only if a thumb is on it; this sends the zero move in any
    // case.
    if (!walks)
        _movehandle->Closes();
    seated_.HoldIf(!walks, RoomButtons::Stick);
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
    // Looked up anew, since `showguidebtn` only tells how it was at the last join.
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
    SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW,
                false); // it opens again when the recording page closes
    SendMessage(GameCustomEvent::OPEN_RECORDVIDEO_VIEW);
}

void RefreshSceneSliderUi::Turn() {
    auto turned = [this] {
        // Read inside the callback, so it is the new orientation: after a turn from upright to
        // wide it is true, `screen_type` is 1 and IsVertical is stored as 0.
        bool isWide = *LandScapeChange::isLandscape;
        Tell("inscene_click_xuanzhuan", Json::Object({{"screen_type", isWide ? 1 : 2}}));
        GameTool::SetInt(PhoneKeys::IsVertical, isWide ? 0 : 1);
        ShowLinks();
    };
    LandScapeChange::ScreenOrientation(!*LandScapeChange::isLandscape, {this, turned});
}

void RefreshSceneSliderUi::AlotButtonOnClick() {
    Tell("inscene_click_set");
    // Without such a behaviour in the scene the tap is counted, but nothing opens.
    if (auto settings = Node::FindBehaviour<CommonChatMono>())
        settings->OpenRoomInfo(true);
}

// -- Leaving -------------------------------------------------------------------------------------------------

void RefreshSceneSliderUi::Leave() {
    // Asks whether the optional is set, not whether its callback is: a feature that gave an empty
    // action has taken the button over, too. No question is asked on this way.
    if (mBtnShowAction)
        return BackBtnFun();
    // Used by both questions below, so it runs only once the user has agreed. A guided user's
    // newbie guide is completed before the way home begins.
    auto leave = [this] {
        if (GuideHead::IsGuided())
            NewbieGuideController::GetInstance()->UserGuideCompleteAll(GuideType::NewbieGuide);
        BackHome({});
    };
    if (RoomService::IsAnyUnderWay())
        // Before the next check, as a lost link may be entering the room anew.
        return LeaveQuestion::AskInGame({this, leave});
    if (!RoomSync::GetInstance()->IsInRoom())
        return BackHome({}); // alone, there is nobody to say goodbye to
    UIBack->Open({this, leave});
}

void RefreshSceneSliderUi::BackHome(const Callback<>& action) {
    SendMessage(GameCustomEvent::CLOSE_DriftBottle_VIEW);
    SendMessage(GameCustomEvent::CLOSE_MyMessNewsFeed_VIEW);
    PersonalChatVoice::Instance()->LeaveChannel();
    auto home = HomeController::GetInstance();
    // Triggered guides are cleared only if the hub still has a room with an id.
    if (home->roomData && !home->roomData->room_id.empty())
        SendMessage(GameCustomEvent::NewbieGuide_ClearTriggerGuide, GuideType::TriggeredGuide);
    // With an action, the guide view closes after that has run; without one, it closes before the
    // way home starts. The action is copied, as the caller's may be gone when `done` is called.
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
    // From now on Leave goes to BackBtnFun. The buttons named below stay away as long as `other_`
    // holds them, and Record joins them when `records` is false.
    mBtnShowAction = action;
    other_.Hold(RoomButtons::Presets | RoomButtons::Jump | (records ? 0 : RoomButtons::Record));
}

// The button's other use may end this page.
void RefreshSceneSliderUi::BackBtnFun() {
    // Moved into a local first, so it outlives this page. The optional stays set with an empty
    // callback, so a second tap comes here again and not to the question, and the action isn't
    // passed on twice.
    auto action = std::exchange(*mBtnShowAction, {});
    if (LightSceneController::GetInstance()->IsLightScene())
        return HomeController::GetInstance()->BackHome(action);
    // Outside a light scene the visit ends first, and the way leads back through the scene
    // manager, not to the hub.
    Visit::End();
    SScenesManager::GetInstance()->Return(action);
}
