/*
 * Runs the buttons for photos and films and keeps what each has changed, so that closing can put
 * it back. A film goes through three states: No, Runs while the manager records, and Ends from the
 * second press until film and cover are there or the film is lost. SetRecording is where the state
 * and the panels change together. Photos and finished films both leave through Show, which opens
 * the page where they can be kept. The open form is held in open_, so that others can ask through
 * Touched whether leaving would lose something.
 */
#include "media/recording/RecordVideoForm.h"

#include "chat/heads/VoiceUISet.h"
#include "chat/panel/CommonChatMono.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Volume.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "media/RecordSaveVideoView.h"
#include "media/YoutuBeController.h"
#include "media/photo/PagePhoto.h"
#include "media/recording/RecordVideoMainForm.h"
#include "media/recording/RecordVideoManager.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/RoomButtons.h"
#include "ui/widgets/BackKey.h"
#include "util/UtilTool.h"
#include "vehicles/VehicleManager.h"

#include <cmath>

DESCRIBE(RecordVideoForm, StudioForm,
         FIELDS(maskpan, recordpan, animationpan, moveHandleobj, recordtimetext, recordtimepan,
                takebtn, recordbtn, stopbtn, zipaibtn, hidepersonbtn, hidepersonhintbtn),
         METHODS(TakePhoto, OnClickRecord, CloseRecording, SelfViewPhoto, PersonsHide,
                 PersonHintStatu, ShowAnimation, TryClose))

// -- Its life ----------------------------------------------------------------------------------------------------------

static void LetGo() {
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
    Watcher::Dispatch(MessageTypes::movehandleholdup); // as if the thumb let go of the stick
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
}

void RecordVideoForm::OpenForm() {
    StudioForm::OpenForm();
    *open_ = this;
    Watcher::Dispatch(MessageTypes::OnClickExitProp);
    RecordVideoManager::Instance();
    LetGo();
    silence_.Hold(RoomSilence::Music);
    ShowSelf(false);
    // Takes over the room's setting and shows it, without sending anything: others are already
    // hidden or shown that way. HideForm compares with the same settings later.
    SetPressed(hidepersonbtn, ignoreroles = CommonChatMono::roomSystemSetting->isShoRole);
    SetPressed(hidepersonhintbtn, hintstatu = CommonChatMono::roomSystemSetting->isShowNick);
    SetRecording(Recording::No);
    AddPoseTabs();
    AddTabs(PersonViewConfig::photoeffectdic);
    ShowFirstTab();
}

void RecordVideoForm::HideForm() {
    StudioForm::HideForm();
    // Has to come before open_ is emptied, since Touched reads it. A question about a film or
    // stickers makes no sense once the form is gone.
    if (Touched() == this)
        LeaveQuestion::Close();
    *open_ = nullptr;
    // Instance() would create a manager just to clear it, so this asks first whether there is one.
    if (RecordVideoManager::HasInstance())
        RecordVideoManager::Instance()->Clear();
    ClearEffect(Part::Pose);
    ClearEffect(Part::Sticker);
    if (filter_)
        Destroy(&filter_->ThisNode());
    const auto& settings = *CommonChatMono::roomSystemSetting;
    silence_.Free();
    YoutuBeController::GetInstance()->GiveBack(); // the songs for films have used the player
    // These methods flip the flag and tell the room, so one call undoes a change and none is
    // needed without one. With the setting false and the flag true, the call makes the flag false
    // and shows the names again.
    if (hintstatu != settings.isShowNick)
        PersonHintStatu();
    if (ignoreroles != settings.isShoRole)
        PersonsHide();
}

void RecordVideoForm::Listen(bool on) {
    StudioForm::Listen(on);
    Hearing change(this, on);
    change(MoxEventType::ReleasPhotoClose, &RecordVideoForm::OnReleasPhotoClose);
    change(RoomButtons::Changed, &RecordVideoForm::ShowStick);
}

void RecordVideoForm::OnClickCloseForm() { SendMessage(GameCustomEvent::CLOSE_RECORDVIDEO_VIEW); }
void RecordVideoForm::OnReleasPhotoClose(const bool&) { OnClickCloseForm(); }

// Counts a film in Runs and in Ends, as one that is still being written can be lost as well.
// Returns none if no form is open or nothing is at stake.
Ref<RecordVideoForm> RecordVideoForm::Touched() {
    auto form = *open_;
    return form && (form->record != Recording::No || form->WouldLoseStickers()) ? form : nullptr;
}
void RecordVideoForm::TryClose() {
    const Callback<> close(this, &RecordVideoForm::OnClickCloseForm);
    // While the back key is yielding the form closes without a question.
    BackKey::IsYielding() ? close() : Ask(close);
}
void RecordVideoForm::Ask(const Callback<>& agreed) {
    record == Recording::No ? AskAboutStickers(agreed) : LeaveQuestion::AskAboutFilm(agreed);
}
void RecordVideoForm::Leave(const Callback<>& left) {
    OnClickCloseForm();
    left();
}

// -- Photos ------------------------------------------------------------------------------------------------------------

void RecordVideoForm::TakePhoto() {
    Unselect();
    auto photo = PagePhoto::Take(*photorect, {}, VoiceUISet::Layer()); // unless names are hidden
    auto file = photo.ToJpeg();
    if (!file) {
        Log::Error(file.error());
        return Toast("没拍成，再试一次吧");
    }
    // The lambda may hold file and photo by reference, because Show calls it before it returns.
    Show([&] {
        RecordSaveVideoView::Instance()->ShowRelase(*file, float(photo.Width()),
                                                    float(photo.Height()));
    });
}

void RecordVideoForm::Show(const Callback<>& taken) {
    LetGo();
    maskpan->SetActive(false);
    // The page is opened before taken runs, since taken fills that page's instance.
    SendMessage(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW);
    taken();
    auto page = RecordSaveVideoView::Instance();
    page->SetCloseBack({this, [=, this] {
                            maskpan->SetActive(true);
                            // Once a photo has been kept this stays true, even if a later one is
                            // thrown away.
                            areKept_ |= page->HasKeptPhoto();
                        }});
}

// -- Films -------------------------------------------------------------------------------------------------------------

void RecordVideoForm::SetRecording(Recording now) {
    record = now;
    recordtime = 0;
    recordtimetext->SetText(UtilTool::GetTimeTex(0));
    recordtimepan->SetValue(0);
    maskpan->SetActive(now == Recording::No);
    animationpan->SetActive(now == Recording::No);
    takebtn->ThisNode().SetActive(now == Recording::No);
    recordbtn->ThisNode().SetActive(now == Recording::No);
    recordpan->SetActive(now != Recording::No);
    tagpan->SetActive(now == Recording::No); // stickers are for photos
    stopbtn->SetBusy(now == Recording::Ends);
}

void RecordVideoForm::OnClickRecord() {
    auto manager = RecordVideoManager::Instance();
    if (record == Recording::Ends)
        return;
    if (record == Recording::Runs) {
        // Must come before StopRecording, which calls OnLost at once if there is no recorder. The
        // other way round, Ends would overwrite the No set there, and the record button would do
        // nothing from then on.
        SetRecording(Recording::Ends);
        return manager->StopRecording({this, &RecordVideoForm::OnFilm},
                                      {this, &RecordVideoForm::OnLost});
    }
    constexpr float PicturesPerSecond = 30;
    const Vector2 size = engine::Device::ScreenSize();
    SetRecording(Recording::Runs);
    manager->StartRecording(CameraController::GetInstance()->GetCamera(), int(size.x), int(size.y),
                            PicturesPerSecond);
}

void RecordVideoForm::CloseRecording() {
    // In Ends the manager has already handed its recorder over to the writing, so there is nothing
    // left here to throw away.
    if (record != Recording::Runs)
        return;
    RecordVideoManager::Instance()->CloseRecording();
    SetRecording(Recording::No);
}

void RecordVideoForm::OnUpdate() {
    constexpr float Round = 60; // seconds
    if (auto player = OwnPlayer(); player && !pose_.empty() && player->curClipname != pose_) {
        // Emptied before the call, so that the end of a pose is told once and not again with each
        // frame.
        pose_.clear(); // the avatar stands again, or has walked off
        PoseIsOver(posed_);
    }
    if (record != Recording::Runs)
        return;
    recordtime += engine::Clock::FrameTime();
    recordtimetext->SetText(UtilTool::GetTimeTex(int(recordtime)));
    // The ring starts anew each minute: after 75 seconds it shows 15 / 60, a quarter.
    recordtimepan->SetValue(std::fmod(recordtime, Round) / Round);
}

void RecordVideoForm::OnFilm(const std::string& film, const std::string& path) {
    const Vector2 size = engine::Device::ScreenSize();
    // Runs later, when the cover has been read, so film and path are copied. Until then the state
    // stays Ends and a press on record is ignored. The cover is empty if it couldn't be made, and
    // the film is shown all the same.
    auto show = [=, this](const std::string& cover) {
        SetRecording(Recording::No);
        Show([&] {
            RecordSaveVideoView::Instance()->ShowVideoRelase(cover, film, path, size.x, size.y);
        });
    };
    // The cover is what the camera sees now, after the end, and not a picture out of the film.
    RecordVideoManager::Instance()->StartScreenShoot(CameraController::GetInstance()->GetCamera(),
                                                     {this, show});
}

void RecordVideoForm::OnLost() {
    SetRecording(Recording::No);
    Toast("没录成，手机空间够吗？");
}

// -- What is seen ------------------------------------------------------------------------------------------------------

void RecordVideoForm::SetPressed(const Ref<engine::Button>& button, bool on) {
    button->Get<engine::Picture>()->SetFill(on ? "second gradient" : "hud");
}

void RecordVideoForm::SelfViewPhoto() {
    LetGo();
    // The share of the form's height that the photo's area leaves over. With an area of 600 in a
    // form of 800 it is 0.25, and the manager moves the face up by that.
    const float covered = 1 - photorect->Rectangle().Height() / ThisNode().Rectangle().Height();
    // Returns the state that holds afterwards. While the camera is on its way the press changes
    // nothing, and the buttons follow what is really so.
    const bool on = RecordVideoManager::Instance()->ChangeNegative(covered);
    ShowSelf(on);
    if (!on)
        EndPose();
}

void RecordVideoForm::ShowSelf(bool on) {
    looksAtUser_ = on;
    SetPressed(zipaibtn, on);
    ShowStick();
    // The main form switches the touches between camera and avatar. There may be none, as this
    // also runs while pages open.
    if (auto page = RecordVideoMainForm::Instance())
        page->SetLooksAtUser(on);
}

// Hides the stick while the camera looks at the user, whatever the room's buttons say. It is
// called again when either of the two changes. Only some templates have a stick.
void RecordVideoForm::ShowStick() {
    if (moveHandleobj)
        moveHandleobj->SetActive(!looksAtUser_ && RoomButtons::Shows(RoomButtons::Stick));
}

void RecordVideoForm::PersonsHide() {
    ignoreroles = !ignoreroles;
    SetPressed(hidepersonbtn, ignoreroles);
    SendMessage(GameCustomEvent::PhotoHideOther, ignoreroles);
}

void RecordVideoForm::PersonHintStatu() {
    hintstatu = !hintstatu;
    SetPressed(hidepersonhintbtn, hintstatu);
    VoiceUISet::ShowNames(!hintstatu);
}

void RecordVideoForm::ShowAnimation() { animationpan->SetActive(!animationpan->IsActive()); }

// -- Who poses ---------------------------------------------------------------------------------------------------------

Shared<engine::ColourLookup> RecordVideoForm::Filter() {
    // Made when a filter is first needed and then used again. HideForm destroys its node, and with
    // it the colours over the room.
    if (!filter_) {
        filter_ = Create<Node>("Filter")->Add<engine::Volume>();
        filter_->priority = 100;
        filter_->effects.colourLookup = Create<engine::ColourLookup>();
    }
    return filter_->effects.colourLookup;
}

bool RecordVideoForm::ShowPose(const Shared<engine::Clip>& clip, bool stays) {
    auto controller = PlayerController::GetInstance();
    // On snow the avatar would be back on skis at once.
    const bool isOnSkis = OwnPlayer() && OwnPlayer()->skierController;
    if (isOnSkis || Vehicle::VehicleManager::GetInstance()->PlayerIsEnterVehicle()) {
        // Takes back the choice already made in the list and draws the list again, so that no pose
        // looks chosen that isn't played.
        ClearEffect(Part::Pose);
        ShowChosen();
        Toast("现在不能使用");
        return false;
    }
    controller->EndUse(); // the avatar may sit
    // Clip and id are kept together: OnUpdate compares the clip with what the avatar plays, and
    // hands the id to PoseIsOver when they differ.
    pose_ = clip->name;
    posed_ = Chosen(Part::Pose);
    controller->PlayerReserved(clip, stays ? ClipEnd::Stays : ClipEnd::Stands);
    return true;
}
void RecordVideoForm::EndPose() {
    auto player = OwnPlayer();
    if (player && player->curClipname == pose_) // otherwise it does something else by now
        player->Stand();
}
void RecordVideoForm::ShowFace(const std::string& face) {
    AniController::GetInstance()->PlayEmoji(face);
}
void RecordVideoForm::ShowOwnFace() { AniController::GetInstance()->EmojiReload(); }
