/*
 * Runs a room's settings drawer, and the buttons and the question that other features put over the
 * room. Opening the drawer copies the current settings into its controls silently, so that no
 * handler runs, and then slides it in; afterwards the handlers write a choice into the shared
 * settings record, hand it to the system that applies it, or do both. A new room name is taken
 * over only once the server agrees. The question about a catch keeps its callbacks as members, and
 * their presence marks it as open.
 */
#include "chat/panel/CommonChatMono.h"

#include "animaker/TipBtn.h"
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/SlideIn.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/CLoadComponent.h"
#include "components/icons/MousePointInterMouseUI.h"
#include "components/music/MusicBinderComponent.h"
#include "components/screens/VideoBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "scene/light/LightShowControll.h"
#include "scene/quality/QualityManager.h"
#include "social/ShareManager.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/CustomUtils.h"

DESCRIBE(CommonChatMono, Behaviour,
         FIELDS(drawer, panel, owners, RoomInput, CloseMusic_tog, CloseMusicEffect_tog,
                ShowModel_toggle, ShowNick_toggle, volumeButton, m_lowQuality_but,
                m_mediumQuality_but, m_heightQuality_but, LightBoom, holdButton, videoIcon,
                m_propFishing_canvas, m_title_text, m_sure_button, m_cancel_button, m_rawimage_raw),
         METHODS(Close, SaveRoomName, OnMusic, OnFilms, OnPeople, OnNames, OnVolume, Invite, Share,
                 LightBoomClick, Drop, OpenVideo, OnSure, OnCancel))

using AnimatorEditor::MousePointInterMouseUI;

static void Tell(const char* event) { PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event); }

// -- Its life ---------------------------------------------------------------------------------------------------

void CommonChatMono::Created() {
    *Instance = this;
    // The first entry spells out std::pair so that the braces after it have a type. The lambdas
    // copy button and level, as the pairs end with the loop.
    for (const auto& [button, level] :
         {std::pair(m_lowQuality_but, 0), {m_mediumQuality_but, 1}, {m_heightQuality_but, 2}}) {
        button->changed.Add({this, [=, this](bool isOn) {
                                 // A change to off arrives here too, with false; acting on it
                                 // would set the level of the button just left.
                                 if (isOn)
                                     SetQuality(level);
                             }});
        // Sets the details again, which may have been changed by hand.
        button->tappedAgain.Add({this, [=, this] { SetQuality(level); }});
    }
    VideoBinderComponent::remoteControl->Add({this, &CommonChatMono::ShowVideoButton});
    Watcher::On(MessageTypes::ChangRayState, {this, &CommonChatMono::OnRayCheckChange});
    if (!LightShowControll::GetInstance()->LightShowData)
        return;
    ShowLightBoom();
    engine::CallLater(this, 0.3f, {this, &CommonChatMono::LightBoomClick});
}

// -- The drawer -------------------------------------------------------------------------------------------------

void CommonChatMono::OpenRoomInfo(bool open) {
    // The exchange gives the former state, so opening an open drawer or closing a closed one ends
    // here. The holds below thus hear of a change once, and Invite may close the drawer without
    // asking whether it is open.
    if (std::exchange(IsroomStatus, open) == open)
        return;
    if (open) {
        ShowSettings();
        CommonChatSystemController::GetInstance()->ComeToFront();
    }
    SlideIn(drawer, panel, open);
    covers_.HoldIf(open, RoomButtons::Talk);
    controls_.HideControlsIf(open);
}

void CommonChatMono::ShowSettings() {
    // The record holds what is switched off and the toggles what is on, hence the negations:
    // isCloseMusic false, the default, sets the music toggle on.
    const auto& settings = *roomSystemSetting;
    CloseMusic_tog->SetOnSilently(!settings.isCloseMusic);
    CloseMusicEffect_tog->SetOnSilently(!settings.isCloseMusicEffect);
    ShowModel_toggle->SetOnSilently(!settings.isShoRole);
    ShowNick_toggle->SetOnSilently(!settings.isShowNick);
    volumeButton->SetOnSilently(HasVolume());
    // 0 is low, 1 is medium, and whatever else is stored shows as high.
    int quality = CustomUtils::GetESetting(ESystemSetting::Quality);
    (quality == 0   ? m_lowQuality_but
     : quality == 1 ? m_mediumQuality_but
                    : m_heightQuality_but)
        ->SetOnSilently(true);
    auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView;
    // A draft that one only walks through keeps its name: a new one would be lost.
    const bool isTried =
        brask::uikit::Emvc::Inst()->ViewMgr()->CheckViewExist(EnumUIView::ScenePreView);
    // Needs the panel, since the user's role is read from its list of people. A Manager (2)
    // doesn't see this part, only an Owner (1).
    owners->SetActive(!isTried && chat &&
                      chat->people->RetRoomLevel() == CommonChatPushList::Owner);
    auto room = RoomSync::GetInstance()->GetRoomData();
    // Without a room record the invitation stays on offer; only a known room for one alone hides
    // it.
    panel->FindDeep("InviteFriends")->SetActive(!room || !RoomKind::Of(*room).isAlone);
    InputTextRoomNameInit();
}

void CommonChatMono::InputTextRoomNameInit() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    // The name goes into the hint and not into the text: the field stays empty, and SaveRoomName
    // refuses it until the user types. Without a name the hint stays as it was.
    if (room && !room->room_name.empty())
        RoomInput->ThisNode().FindDeep("Hint")->Get<engine::Label>()->SetText(
            engine::PeersText(room->room_name));
}

void CommonChatMono::SaveRoomName() {
    const std::string name = RoomInput->Text();
    if (name.empty())
        return Toast("填入信息为空");
    // Holds the room's record from the moment of asking, so that a late answer renames that room
    // and not the one the user is in by then.
    auto saved = [=, this, room = RoomSync::GetInstance()->GetRoomData()] {
        Toast("房间名称修改成功");
        if (room)
            room->room_name = name;
        if (room != RoomSync::GetInstance()->GetRoomData()) // the user may have gone elsewhere
            return;
        if (RoomInput->Text() == name) // unless they write the next one already
            RoomInput->SetText("");
        if (auto page = RefreshSceneController::GetInstance()->refreshSceneView)
            page->ShowPlace();
        InputTextRoomNameInit();
    };
    // If the server refuses, saved never runs: the proxy says why, and the typed name stays in the
    // field for another try.
    CommonChatSystemProxy::Get()->SetRoomNameChange(name, {this, saved});
}

void CommonChatMono::OnMusic(bool on) {
    // The record and the call both take the opposite of the toggle: on = false stores true and
    // passes true. OnFilms does the same.
    roomSystemSetting->isCloseMusic = !on;
    MusicBinderComponent::BackGroundMusci(!on);
}
void CommonChatMono::OnFilms(bool on) {
    roomSystemSetting->isCloseMusicEffect = !on;
    VideoBinderComponent::VideoSourceState(!on);
}
void CommonChatMono::OnPeople(bool on) {
    roomSystemSetting->isShoRole = !on;
    SendMessage(GameCustomEvent::PhotoHideOther, !on);
}
void CommonChatMono::OnNames(bool on) {
    roomSystemSetting->isShowNick = !on;
    VoiceUISet::HintNameText(on);
}
void CommonChatMono::SetQuality(int level) { QualityManager::Choose(level); }

void CommonChatMono::Invite() {
    OpenRoomInfo(false);
    SendMessage(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
}
void CommonChatMono::Share() {
    Tell("inscene_click_fb_share");
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!room)
        return CustomUtils::BobAlter("暂未开放");
    ShareManager::GetInstance()->ShareRoom(room->room_id);
}

// -- Hearing the others ---------------------------------------------------------------------------------------------

bool CommonChatMono::HasVolume() const { return PersonalChatVoice::Instance()->HearsOthers(); }
void CommonChatMono::OnVolume(bool on) {
    PersonalChatVoice::Instance()->MuteAllOtherUserStream(!on);
    volumeButton->SetOnSilently(on);
    if (!on)
        Tell("inscene_close_voice");
}
void CommonChatMono::VolumeButtonState(bool show) {
    volumeButton->ThisNode().Parent()->SetActive(show);
}

// -- Buttons that are there at times ----------------------------------------------------------------------------------

void CommonChatMono::ShowLightBoom() {
    LightBoom->ThisNode().SetActive(true);
    // The button shows even without a player set; only the stick in the hand is skipped then.
    if (auto hands = OwnPlayerSet())
        hands->AddHnadLight(true);
}
void CommonChatMono::LightBoomClick() {
    if (CLoadComponent::GetInstance()->HasAvatar()) // waving would make them stand up from a chair
        return Toast("当前状态无法进行交互");
    if (auto player = OwnPlayer())
        player->SwitchState(animatorStateId::flyhand);
}

void CommonChatMono::Drop() {
    if (auto hands = OwnPlayerSet())
        hands->ClearHold();
    holdButton->ThisNode().SetActive(false);
}

void CommonChatMono::ShowVideoButton(bool show) { videoIcon->ThisNode().SetActive(show); }
void CommonChatMono::OpenVideo() {
    if (auto& screen = *VideoBinderComponent::currenClickVideo)
        screen->OpenClickUI(true);
}

void CommonChatMono::ShowFishing(const std::string& tittle, const std::string& texturl,
                                 const Callback<>& surecallback, const Callback<>& cancelcallback,
                                 const std::string& sureText, const std::string& cancelText,
                                 const std::string& desc) {
    // Paired with the true in HideFishing. Asking again while a question is open replaces it, and
    // the former callbacks are dropped unanswered. At least one callback must be set, or
    // HideFishing takes the question for closed and leaves it on the screen.
    MousePointInterMouseUI::StateTransform(false);
    m_surecallback = surecallback;
    m_cancelcallback = cancelcallback;
    m_title_text->SetText(Translated(tittle));
    m_sure_button->SetText(Translated(sureText));
    m_cancel_button->SetText(Translated(cancelText));
    PictureLoader::Show(m_rawimage_raw, texturl, DownType::Texture);
    TipBtn::TipBtnAdd(m_rawimage_raw, tittle, texturl, desc);
    m_propFishing_canvas->SetActive(true);
}
void CommonChatMono::OnSure() { CloseFishing(m_surecallback); }
void CommonChatMono::OnCancel() { CloseFishing(m_cancelcallback); }
// The answer comes by value because HideFishing empties both members; a reference would find
// nothing left to call. Hiding comes first so that an answer may open the next question with
// ShowFishing, which would otherwise be closed at once.
void CommonChatMono::CloseFishing(Callback<> answer) {
    HideFishing();
    answer();
}
void CommonChatMono::HideFishing() {
    // No callbacks means that no question is open, so there is no StateTransform(false) to take
    // back.
    if (!m_surecallback && !m_cancelcallback)
        return;
    m_surecallback = m_cancelcallback = {};
    m_propFishing_canvas->SetActive(false);
    MousePointInterMouseUI::StateTransform(true);
}
