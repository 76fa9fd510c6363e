/*
 * Holds the maker's page together: it finds the panels, wires the buttons to them and passes calls
 * between the stage and the panels. OnActive does the wiring once; SetAnimationControl has to come
 * before InitStart, which sets up the remaining panels and opens the editor. KeyMove sets a time
 * for the marker and then the stage, while SetNowTime takes in the current tick and tells the
 * clips and the music. The style and the choice of body or camera keys decide which rows and tools
 * are shown, and changing either returns to tick 0.
 */
#include "animaker/view/UIAnimationMaker.h"

#include "animaker/UIAnMakerControl.h"
#include "animaker/stage/AniMakerTool.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/view/MakerCast.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MakerLists.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/MakerPlay.h"
#include "animaker/view/MakerPoses.h"
#include "animaker/view/MakerScenes.h"
#include "animaker/view/MakerTimeline.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Progress.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "media/shows/UIDDTCtr.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(UIAnimationMaker, brask::uikit::BaseView)

using engine::Button, engine::Toggle;

// -- The page ------------------------------------------------------------------------------------------------------

void UIAnimationMaker::OnTap(const char* path, void (UIAnimationMaker::*action)()) {
    Part(path)->Get<Button>()->clicked.Add({this, action});
}

void UIAnimationMaker::OnActive() {
    BaseView::OnActive();
    // The page may become active many times. A timeline that was found means the buttons are
    // wired, and wiring them again would make one tap act twice.
    if (timeline)
        return;
    // The type of the member says which panel to look for, so each kind is expected once below the
    // frame. Hidden ones are found too.
    auto find = [this](auto& panel) {
        panel = mFrameObj->GetBelow<std::remove_reference_t<decltype(*panel)>>(Inactive::Include);
    };
    find(timeline), find(clips), find(music), find(poses), find(cast), find(scenes), find(play);
    find(library), find(musicList);
    // These four are set up with the page itself; the timeline, clips, music, poses and cast wait
    // for InitStart.
    scenes->Init(this);
    library->Init(this);
    musicList->Init(this);
    play->Init(this);

    OnTap("Panels/Top/BackBtn", &UIAnimationMaker::ReturnFun_N);
    OnTap("Panels/Top/SaveBtn", &UIAnimationMaker::SaveAll);
    OnTap("Panels/Top/SceneBtn", &UIAnimationMaker::SceneDressFun);
    const std::string film = "Panels/Editor/Film/Bar/";
    // The actions reach the stage and the panels through `this` when they are tapped, so the stage
    // may be set after the wiring.
    auto tap = [&](const char* button, const std::function<void()>& action) {
        Part(film + button)->Get<Button>()->clicked.Add({this, action});
    };
    tap("Keys/LeftStartBtn", [this] { StartKBtnFun(); });
    tap("Keys/LeftKeyBtn", [this] { animationControl->LeftKey(); });
    tap("Keys/RightKeyBtn", [this] { animationControl->RightKey(); });
    tap("Keys/RightEndBtn", [this] { EndKBtnFun(); });
    tap("Keys/PlayBtn", [this] { play->PlayBtnFun_New(); });
    tap("Edit/CopyBtn", [this] { CopyBtnFun(); });
    tap("Edit/PauseBtn", [this] { PauseBtnFun(); });
    tap("Edit/DelectBtn", [this] { DelectBtnFun(); });
    tap("Edit/Slower", [this] { clips->ChangeAniClipBiLi(true); });
    tap("Edit/Faster", [this] { clips->ChangeAniClipBiLi(false); });
    // Both toggles report going off as well as on. Only the one that went on counts, and only if
    // its style isn't the present one, since a change throws away what is chosen and goes back to
    // the start.
    for (const auto& [button, style] :
         {std::pair("Way/SimpleBtn", EUIAnimationMakerStyple::Simple),
          std::pair("Way/SeniorBtn", EUIAnimationMakerStyple::Senior)})
        Part(film + button)->Get<Toggle>()->changed.Add({this, [this, style](bool isOn) {
                                                             if (isOn && style != Style())
                                                                 ChangeEUIAnimationMakerStyple(
                                                                     style);
                                                         }});
    Part(film + "Keys/InputKey")
        ->Get<engine::InputField>()
        ->ended.Add({this, &UIAnimationMaker::InputTextKeyFun});

    const std::string tools = "Panels/Editor/Tools/ChooseView/";
    auto choose = [&](const std::string& path, EUIAniKeyChoose keys) {
        Part(path)->Get<Button>()->clicked.Add({this, [this, keys] { ChooseKeys(keys); }});
    };
    choose(tools + "CharToCamera", EUIAniKeyChoose::Camera);
    choose(tools + "CameraToChar", EUIAniKeyChoose::Body);
    Part(tools + "ReadClip")
        ->Get<Button>()
        ->clicked.Add({this, &UIAnimationMaker::OpenClipLibrary});

    auto question = Part("SaveAndRelease");
    // The question is hidden before the action runs, so saving or leaving doesn't find it still
    // open. With no action, the button just closes it.
    auto answer = [&](const char* button, void (UIAnimationMaker::*action)()) {
        question->Find(button)->Get<Button>()->clicked.Add({this, [=, this] {
                                                                question->SetActive(false);
                                                                if (action)
                                                                    (this->*action)();
                                                            }});
    };
    answer("Box/Buttons/Save", &UIAnimationMaker::SaveAll);
    answer("Box/Buttons/Close", nullptr);
    answer("Box/Buttons/Leave", &UIAnimationMaker::ReturnFun);
    answer("Behind", nullptr);
    Part("SaveProgress/Box/Stop")
        ->Get<Button>()
        ->clicked.Add({this, [this] { animationControl->Get<ShowSaving>()->CallOff(); }});
    for (const char* list : {"SceneList", "Clip", "Music"})
        Part("Panels/" + std::string(list))
            ->Find("Head/CloseBtn")
            ->Get<Button>()
            ->clicked.Add({this, &UIAnimationMaker::CloseLists});

    Watcher::On(UIAnMakerControl::SetAniMakerMusic, {music.Get(), &MakerMusic::MusicChange});
}

void UIAnimationMaker::SetAnimationControl(const Ref<AnimationControl>& stage) {
    animationControl = stage;
}

// Needs the stage: the editor and the style set below both use animationControl. The panels are
// set up first, because changing the style already calls the timeline, clips and poses.
void UIAnimationMaker::InitStart() {
    timeline->Init(this);
    clips->Init(this);
    music->Init(this);
    poses->Init(this);
    cast->Init(this);
    music->EnterVoiceSDK();
    // It sees their faces, from straight ahead, whatever it looked at before.
    CameraController::GetInstance()->GetPlayerCamera()->SetCameraRotate(180, 0);
    ShowEditor(true);
    ChangeEUIAnimationMakerStyple(EUIAnimationMakerStyple::Senior);
    SetText(0);
}

Ref<Node> UIAnimationMaker::MovePic() const { return Part("Panels/Editor/MovePic"); }
Ref<Node> UIAnimationMaker::BonePicView() const { return Part("Panels/Bones/BonePicView"); }
Ref<Node> UIAnimationMaker::GetFingerTouchView() const {
    return Part("Panels/Editor/Film/KeyView");
}
Ref<Node> UIAnimationMaker::LookArea() const { return Part("Panels/Look"); }
Ref<AniManager> UIAnimationMaker::Avatar() const {
    return animationControl ? animationControl->aniManager : nullptr;
}

// Not a plain question: without an avatar it also tells the user whether one is still loading or
// has to be added first.
bool UIAnimationMaker::HasAvatar() const {
    if (!Avatar())
        Toast(animationControl->IsSomebodyComing() ? "形象还在加载，请稍后再试" : "请先添加角色");
    return bool(Avatar());
}
// In use means that something of the avatar is chosen or being edited: a picture, a clip, a key,
// the open library or the face view. PutDown lets go of these.
bool UIAnimationMaker::IsAvatarInUse() const {
    auto avatar = Avatar();
    return avatar && (!avatar->chooseImage.empty() || clips->Chosen() || hasChooseAniBtn ||
                      library->ThisNode().IsActive() || Part("Panels/Editor/FaceView")->IsActive());
}
void UIAnimationMaker::PutDown() {
    poses->FaceViewOpen(false);
    CloseLists();
    SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
    clips->Forget();
    ForgetChosenKeys();
}

void UIAnimationMaker::ShowEditor(bool shows) {
    Part("Panels/Editor")->SetActive(shows);
    Part("Panels/Edges")->SetActive(!Part("Panels/ChooseChar")->IsSwitchedOn());
    CloseLists();
    // The camera learns which share of the page the rows cover: 600 of 1500 pixels give 0.4. A
    // hidden editor covers nothing, and a page that has no height yet gives 0 instead of a
    // division by zero.
    const float page = mFrameObj->Rectangle().Height();
    const float rows = Part("Panels/Editor/Film")->Rectangle().Height();
    animationControl->camera->SetCovered(shows && page > 0 ? rows / page : 0);
}
void UIAnimationMaker::ShowTop(bool shows) {
    for (const char* part : {"PlayerChange", "SceneBtn", "SaveBtn"})
        Part("Panels/Top")->Find(part)->SetActive(shows);
}

void UIAnimationMaker::CloseLists() {
    scenes->SceneListOpen(false);
    library->ShowClipView(false);
    musicList->CloseFun();
}
// A list is opened after closing the others, so one is open at a time. Clips need an avatar to go
// to; the music and the scenes don't.
void UIAnimationMaker::OpenClipLibrary() {
    if (!HasAvatar())
        return;
    CloseLists();
    library->ShowClipView(true);
}
void UIAnimationMaker::OpenMusicList() {
    CloseLists();
    musicList->OnOpen();
}
void UIAnimationMaker::SceneDressFun() {
    CloseLists();
    scenes->SceneListOpen(true);
}

// -- Leaving and saving --------------------------------------------------------------------------------------------

void UIAnimationMaker::SetReturnBtnFun(const Callback<>& back) { backAct = back; }

// An action set by SetReturnBtnFun goes first and is used once. It is taken out before it runs, so
// it may set another for the next tap. Without one, a saved show is left at once and an unsaved
// one asks.
void UIAnimationMaker::ReturnFun_N() {
    if (backAct)
        return std::exchange(backAct, {})();
    if (animationControl->Get<ShowSaving>()->IsSaved())
        return ReturnFun();
    Part("SaveAndRelease")->SetActive(true);
}

void UIAnimationMaker::ReturnFun() {
    // The way out is taken before the page closes and followed after it has closed. If nobody set
    // one, the person center is opened.
    auto leave = UIAnMakerControl::Instance()->TakeOutAction(
        Callback<>([] { ::SendMessage(GameCustomEvent::OPEN_PERSONCENTER_VIEW); }));
    CloseFun();
    leave();
}

// The stage is left before the page closes.
void UIAnimationMaker::CloseFun() {
    animationControl->OutScene();
    AniMgrTool::AniMakerTool::OutScene();
    Close();
    if (auto hall = UIDDTCtr::Instance()) // the user may have come from there
        hall->ShowPages();
}

void UIAnimationMaker::SaveAll() {
    // MaxPlayNum also counts camera keys and, where nothing moves, the music, so a show with just
    // music can be saved.
    if (MaxPlayNum() < 1)
        return Toast("请先添加动作");
    // From here the back button no longer runs an action left over from before the saving.
    backAct = {};
    CloseLists();
    SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
    animationControl->SaveKey();
}

void UIAnimationMaker::SaveBtnFun() { animationControl->StartScreenShoot(); }

// `part` runs from 0 to 1: 0.456 shows as 46% while the bar gets the exact value.
void UIAnimationMaker::SaveProgressText(float part) {
    auto progress = Part("SaveProgress/Box");
    progress->Find("Text")->Get<engine::Label>()->SetText(
        Translated("努力保存中...") + ToText(int(std::nearbyint(part * 100))) + "%");
    progress->Find("Bar")->Get<engine::Progress>()->SetValueAtOnce(part);
}

void UIAnimationMaker::MFrameObjActive(bool panels, bool progress) {
    Part("Panels")->SetActive(panels);
    Part("SaveProgress")->SetActive(progress);
}

void UIAnimationMaker::MayCallOff(bool may) { Part("SaveProgress/Box/Stop")->SetActive(may); }

// Brings the panels back in place of the progress, so the user can go on editing and try again.
void UIAnimationMaker::SaveFailed(const std::string& why) {
    MFrameObjActive(true, false);
    Toast(why);
}

// -- Time ----------------------------------------------------------------------------------------------------------

void UIAnimationMaker::SetText(int tick) {
    timeline->SetText(tick);
    Part("Panels/Editor/Film/Bar/Keys/InputKey")
        ->Get<engine::InputField>()
        ->SetTextSilently(ToText(tick + 1));
    poses->FaceValueChange();
}

// The marker goes first. ChangeAniKeyChange doesn't move the stage itself, so both calls are
// needed.
void UIAnimationMaker::KeyMove(int tick) {
    timeline->ChangeAniKeyChange(tick);
    animationControl->KeyMove(tick);
}

void UIAnimationMaker::SetNowTime(int tick) {
    // Stores the tick and compares it with the one before in one step, so the clips and the music
    // hear of real changes only.
    if (std::exchange(nowTime, tick) == tick)
        return;
    clips->MarkerMoved();
    music->SetNext(tick);
}

// The longest of all avatars counts; without a stage or avatars it is 0.
int UIAnimationMaker::MaxKeyNum() const {
    int last = 0;
    if (animationControl)
        for (const auto& avatar : animationControl->aniManagerList)
            last = std::max(last, avatar->GetAllTime());
    return last;
}
int UIAnimationMaker::MaxPlayNum() const {
    // Music counts only where nothing moves: with keys up to tick 120 and music up to 600, the
    // show ends at 120, and without keys at 600.
    const int moves = std::max(
        MaxKeyNum(), animationControl ? animationControl->camera->cameraKeys.LastTime() : 0);
    return moves > 0 ? moves : music->LastTick();
}

void UIAnimationMaker::EndKBtnFun() {
    // The end is that of the keys being edited: the camera's last key, or the end of the longest
    // avatar.
    KeyMove(eUIAniKeyChoose == EUIAniKeyChoose::Camera
                ? animationControl->camera->cameraKeys.LastTime()
                : MaxKeyNum());
}

// The user counts from 1: "10" leads to tick 9, "0" and "-3" to tick 0. Anything but digits behind
// an optional minus sets the field to "0" and leaves the time alone. The limit is a day of 60
// ticks a second, 5,184,000, and is applied before the number becomes an int.
void UIAnimationMaker::InputTextKeyFun(const std::string& text) {
    constexpr long long Longest = 24 * 3600 * 60;
    const std::string digits = text.substr(text.starts_with('-') ? 1 : 0);
    if (digits.empty() || digits.find_first_not_of("0123456789") != std::string::npos)
        return Part("Panels/Editor/Film/Bar/Keys/InputKey")
            ->Get<engine::InputField>()
            ->SetTextSilently("0");
    KeyMove(int(std::clamp(engine::ToLong(text) - 1, 0ll, Longest)));
}

// -- Ways of working -----------------------------------------------------------------------------------------------

void UIAnimationMaker::ChangeEUIAnimationMakerStyple(EUIAnimationMakerStyple style) {
    eUIAnimationMakerStyple = style;
    const bool isSimple = style == EUIAnimationMakerStyple::Simple;
    Part("Panels/Editor/Film/Bar/Way")
        ->Find(isSimple ? "SimpleBtn" : "SeniorBtn")
        ->Get<Toggle>()
        ->SetOnSilently(true);
    // What is chosen belongs to the old style, so it is put down before the rows and tools change.
    // A new style always begins with body keys.
    PutDown();
    if (eUIAniKeyChoose == EUIAniKeyChoose::Camera)
        ChooseKeys(EUIAniKeyChoose::Body);
    for (const auto& avatar : animationControl->aniManagerList)
        avatar->ChangeAniClipByCustom(!isSimple);
    Part("Panels/Bones")->SetActive(!isSimple);
    timeline->ShowRows();
    constexpr int Seconds = 10,
                  Frames = 1; // ticks in a cell: moves take seconds, poses are single frames
    // The scale comes before KeyMove, which places the marker by it. 10 and 1 are both levels that
    // the timeline can step from.
    timeline->SetBodyBiLi(isSimple ? Seconds : Frames);
    poses->ShowTools();
    ShowAgain();
    KeyMove(0);
    if (animationControl->aniManager)
        animationControl->InitCameraToAniMgr();
}

void UIAnimationMaker::ChooseKeys(EUIAniKeyChoose keys) {
    // Choosing the same keys again changes nothing and keeps the current time.
    if (keys == eUIAniKeyChoose)
        return;
    // The tool in hand is put away while the old choice still holds; the rows, tools and keys
    // shown below already go by the new one.
    SetEIKPickOnButtonStyple(EIKPickOnButtonStyple::None);
    eUIAniKeyChoose = keys;
    const bool isCamera = keys == EUIAniKeyChoose::Camera;
    animationControl->camera->CameraViewChange(!isCamera);
    isCamera ? animationControl->camera->CameraTyple() : animationControl->camera->EndCameraTyple();
    ForgetChosenKeys();
    timeline->ShowRows();
    poses->ShowTools();
    ShowAgain();
    // Time starts over for the new kind of keys, and the music is taken back to tick 0 with it.
    KeyMove(0);
    music->PlayMusicStep(0);
}

// -- What its parts do for the stage -----------------------------------------------------------------------------------

EIKPickOnButtonStyple UIAnimationMaker::GetEIKPickOnButtonStyple() const {
    // From here on the page mostly passes calls on, so those who know only the page needn't know
    // which panel does the work.
    return poses->GetEIKPickOnButtonStyple();
}
void UIAnimationMaker::SetEIKPickOnButtonStyple(EIKPickOnButtonStyple style) {
    poses->SetEIKPickOnButtonStyple(style);
}
void UIAnimationMaker::SetEIKPickOnButtonNone() { poses->SetEIKPickOnButtonNone(); }
void UIAnimationMaker::RotateX(float degrees) { poses->RotateX(degrees); }
void UIAnimationMaker::RotateY(float degrees) { poses->RotateY(degrees); }
void UIAnimationMaker::CameraRotateX(float angle) {
    animationControl->camera->CameraRotateX(angle);
}
void UIAnimationMaker::CameraRotateY(float angle) {
    animationControl->camera->CameraRotateY(angle);
}
void UIAnimationMaker::CameraRotateZ(float angle) {
    animationControl->camera->CameraRotateZ(angle);
}

void UIAnimationMaker::SetAniPicMgr(const Shared<AniPicMgr>& shown) { clips->SetAniPicMgr(shown); }
void UIAnimationMaker::ShowAniClip() { clips->ShowAniClip(); }
void UIAnimationMaker::ChangeAniClipByCustomForAni(const Ref<AniManager>& avatar, bool change) {
    avatar->ChangeAniClipByCustom(change);
}

// While moves are edited, keys by hand are a clip: also those of a new avatar.
void UIAnimationMaker::PlayerListRefesh() {
    // The list may have grown since the style was chosen, and ChangeEUIAnimationMakerStyple
    // reached just the avatars of that time. In the other style nothing is set here.
    if (eUIAnimationMakerStyple == EUIAnimationMakerStyple::Simple)
        for (const auto& avatar : animationControl->aniManagerList)
            avatar->ChangeAniClipByCustom(false);
    clips->ShowAniClip();
    cast->PlayerListRefesh();
}
void UIAnimationMaker::ChooseCharViewAppear(bool appears) { cast->ChooseCharViewAppear(appears); }

void UIAnimationMaker::EnterScene(const std::string& roomId) { scenes->EnterScene(roomId); }
void UIAnimationMaker::EnterScene_Second(const Shared<CustomScenesData>& scene) {
    scenes->EnterScene_Second(scene);
}
// Gives a reference to the panel's own text, so it changes when another place is entered; copy it
// to keep the old one.
const std::string& UIAnimationMaker::SceneDataN() const { return scenes->SceneDataN(); }

const std::string& UIAnimationMaker::NowShowMusic() const { return music->NowShowMusic(); }
void UIAnimationMaker::SetNowShowMusic(const std::string& songId) {
    music->SetNowShowMusic(songId);
}
const List<Shared<KeyAudioClip>>& UIAnimationMaker::KeyAudioClips() const {
    return music->KeyAudioClips();
}
void UIAnimationMaker::SetKeyAudioClips(const List<Shared<KeyAudioClip>>& pieces) {
    music->SetKeyAudioClips(pieces);
}
void UIAnimationMaker::InsertMusic(const Shared<KeyAudioClip>& piece, int tick) {
    music->InsertMusic(piece, tick);
}
void UIAnimationMaker::MusicPlay(int tick) { music->MusicPlay(tick); }
void UIAnimationMaker::StopIEMusic() { music->StopIEMusic(); }
void UIAnimationMaker::MusicPlayStop() { music->MusicPlayStop(); }
// Counts in frames, unlike MusicPlay and InsertMusic, which take ticks.
std::vector<float> UIAnimationMaker::ReadMusic(long frame, int frames) {
    return music->ReadMusic(frame, frames);
}

void UIAnimationMaker::PlayOrStopFun(bool isPlay) { play->PlayOrStopFun(isPlay); }
void UIAnimationMaker::ProgressViewChange(float part) { play->ProgressViewChange(part); }
