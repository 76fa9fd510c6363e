/*
 * Performs a saved show on a stage of its own and lets the user change it there. Loading has two
 * halves, the avatars, which end in LoadFinishFun, and the place, which ends in Arrive or
 * ShowBareStage; OpenCurtain waits for both. KeyMove then sets avatars and camera to one tick, in
 * each frame while the show plays and again after a change of moves or place. The state in
 * pTKTyple decides which panels show and what the buttons do. Whichever way the user leaves,
 * LeaveStage gives back camera, pages and scene once.
 */
#include "media/studio/PTKViewScene.h"

#include "animaker/UIAnMakerControl.h"
#include "animaker/stage/AniMakerTool.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "media/studio/StudioPlaces.h"
#include "media/studio/StudioSong.h"
#include "media/studio/StudioTake.h"
#include "media/studio/UIPTKCtr.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/LoadController.h"
#include "scene/light/SceneVolume.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "util/CameraWidth.h"

DESCRIBE(PTKViewScene, PTKView,
         FIELDS(top, Zoom, middle, Bottom, Play, Pause, AniChangeView, PlayerItem, PlayerAddItem,
                Places, song_, take_, Camerabar),
         METHODS(PlayFun, PauseFun, BackFun, TuiJianSceneFun, MySceneFun, AniChangeViewFun,
                 CameraScrollValueChange, IEEnterToAni))

using AniMgrTool::AniMakerTool;

static constexpr const char* Stage = "PTK";
constexpr float LeastField = 20, FieldRange = 100; // of the camera, in degrees

// -- In and out ----------------------------------------------------------------------------------------------------

void PTKViewScene::Created() {
    for (const auto& item : {PlayerItem, PlayerAddItem})
        item->SetActive(false);
    // Leaves the studio's own page open. LeaveStage brings the others back through the same
    // pages_.
    pages_.Hide({EnumUIView::UIPTKView});
    ptkScene = AniMakerTool::EnterScene(Stage);
    ptkScene->Persist(); // stays when rooms come and go
    objPar = ptkScene->Find("PlayerList");
    mainCamera = CameraController::GetInstance()->GetCamera();
    rig_ = CameraController::GetInstance()->GetPlayerCamera();
    camera_.Hold();
    rig_->CameraForPTKInit();
    KeepWidth(*mainCamera, 9.0f / 16); // three people stand beside each other
    // Turns the field of view back into the slider's value, the reverse of
    // CameraScrollValueChange: 60 degrees give (60 - 20) / 100 = 0.4. It is read after KeepWidth,
    // so that the slider starts from the field then in use.
    Camerabar->SetValueSilently((mainCamera->fieldOfView - LeastField) / FieldRange);
    Watcher::On(UIPTKCtr::PTKToHouse, {this, &PTKViewScene::EnterToHouse});
    ShowPanels(PTKTyple::None);
}

void PTKViewScene::Init(const Ref<UIPTKView>& view) {
    uIPTKView = view;
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
    // The way back works while the show still loads, so GoBack and LeaveStage must cope with a
    // stage on which avatars or place have not come yet.
    LoadController::GetInstance()->ShowWayBack({this, &PTKViewScene::GoBack});
}

void PTKViewScene::Destroyed() {
    LeaveStage();
    PTKView::Destroyed();
}

void PTKViewScene::LeaveStage() {
    // GoBack gets here twice, directly and through CloseView, and Destroyed comes once more. The
    // flag lets the first call do the work and turns the others into nothing.
    if (std::exchange(hasDestroyRes, true))
        return;
    // The avatars go before OutScene takes the scene in which they stand.
    ClearPlayers();
    rig_->CameraInit();
    rig_->SetField(60);
    camera_.GiveBack();
    pages_.Show();
    AniMakerTool::OutScene(Stage);
}

void PTKViewScene::CloseView() {
    LeaveStage();
    if (uIPTKView)
        uIPTKView->CloseView();
}

// The stage goes while this page still shows, so that the pages behind it stay.
void PTKViewScene::GoBack() {
    LeaveStage();
    backAction();
    CloseView();
}

// Without an unsaved take the call is made at once, before Ask returns; otherwise it is left to
// the question.
void PTKViewScene::Ask(const Callback<>& agreed) {
    take_->IsUnsaved() ? LeaveQuestion::Ask(agreed) : agreed();
}
// Unlike GoBack this skips backAction: the user is on the way to somewhere else, and the caller's
// own call goes on from here.
void PTKViewScene::Leave(const Callback<>& left) {
    CloseView();
    left();
}

Ref<PTKViewScene> PTKViewScene::Open() {
    auto page = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIPTKView);
    return page ? page.As<UIPTKView>()->PTKVIREWSCENE() : nullptr;
}

static void ShowSceneCreateFun(const std::string& album_id,
                               const Callback<Shared<RoomData>>& callback) {
    SharedCall::Form form;
    // An empty album is left out of the form rather than sent as an empty text.
    if (!album_id.empty())
        form["album_id"] = album_id;
    SharedCall::Ask(PROTOCOLS::showSceneCreate, form, SharedCall::Read("room_data", callback),
                    &SharedCall::Ignore);
}
void PTKViewScene::EnterToHouse(const std::string& showAlbum) {
    auto enter = [](const Shared<RoomData>& house) { RoomDoors::Enter(house); };
    ShowSceneCreateFun(showAlbum, RoomDoors::IfStill(Callback<Shared<RoomData>>(this, enter)));
}

// -- The show ------------------------------------------------------------------------------------------------------

void PTKViewScene::OnLost(const std::string& why) {
    PTKView::OnLost(why);
    LoadController::GetInstance()->CloseView();
    Toast("作品加载失败");
    GoBack();
}

void PTKViewScene::LoadSceneFromStr(const std::string& roomId) {
    // Set before EnterScene is called: should the place arrive within that call, Arrive clears the
    // flag, and setting it afterwards would keep the curtain closed.
    isPlaceComing_ = !roomId.empty();
    if (isPlaceComing_)
        Places->EnterScene(roomId);
    else
        SceneVolume::GetInstance()->CreateVolume(10);
}
void PTKViewScene::LoadMusicFromStr(const std::string& songId) { song_->SetSong(songId); }

void PTKViewScene::CreatePlayer(const std::string& look, AniCharacter place,
                                const Callback<bool>& done) {
    // The exchange yields false for the first avatar, which goes on below and leaves its look in
    // saveData for AddPlayer. The later ones take the way of PTKView.
    if (std::exchange(isfirst, true))
        return PTKView::CreatePlayer(look, place, done);
    saveData = look;
    auto came = [done](bool isThere) {
        if (!isThere)
            Toast("形象加载失败"); // the others perform all the same
        done(isThere);
    };
    CreatePlayer_Now(place, Callback<bool>(this, came));
}

void PTKViewScene::LoadFinishFun() {
    // Keeps what the show itself says for each avatar, before the user tries other moves. GiveOwn
    // restores from here. Places count from 1, and empty ones get no entry.
    for (int place = 1; place <= ShowTexts::Places; ++place)
        if (auto avatar = InPlace(AniCharacter(place)))
            initAction[AniCharacter(place)] = {avatar->aniPicMgr->MItemDataList(), avatar->faces};
    GetMaxTime(true);
    song_->SetPieces(extras.pieces);
    KeyMove(0);
    CreatePic();
    isCastThere_ = true;
    OpenCurtain();
}

// Avatars and place may finish in either order. Both ends call this, and the later one closes the
// loading view.
void PTKViewScene::OpenCurtain() {
    if (isCastThere_ && !isPlaceComing_)
        LoadController::GetInstance()->CloseView();
}

Ref<AniCtr> PTKViewScene::First() const {
    for (int place = 1; place <= ShowTexts::Places; ++place)
        if (auto avatar = InPlace(AniCharacter(place)))
            return avatar;
    return {};
}

// The length is the last key of the longest avatar, and of the camera if it counts. With a dance
// to tick 180 and camera keys to 600 it is 600 with the camera and 180 without; playing then
// starts both anew after 180.
void PTKViewScene::GetMaxTime(bool withCamera) {
    MaxTime = withCamera ? cameraKeys.LastTime() : 0;
    for (const auto& avatar : aniCtrs)
        MaxTime = std::max(MaxTime, avatar->maxkey);
}

// Leaves initAction alone, so that GiveOwn can bring the show's own moves back.
void PTKViewScene::GiveAll(const AniClips& clips) {
    for (const auto& avatar : aniCtrs)
        avatar->SetData(clips);
    GetMaxTime(false); // false: a short dance repeats while the camera still moves
    KeyMove(0);
}

void PTKViewScene::GiveOwn() {
    for (const auto& [place, doing] : initAction)
        if (auto avatar = InPlace(place))
            avatar->SetData(doing.clips, doing.faces);
    GetMaxTime(true);
    KeyMove(0);
}

// -- Who performs it -----------------------------------------------------------------------------------------------

void PTKViewScene::CreatePic() {
    for (int place = 1; place <= ShowTexts::Places; ++place) {
        if (InPlace(AniCharacter(place))) {
            // Adds to the list whoever is there. The first empty place gets the add button, and
            // being switched on it is passed over for the rest: with avatars in 1 and 3 it adds to
            // place 2. Without a saved look there is nothing to create from, and the button stays
            // hidden.
            ShowPlayer(AniCharacter(place));
        } else if (!saveData.empty() && !PlayerAddItem->IsSwitchedOn()) {
            PlayerAddItem->SetActive(true);
            PlayerAddItem->Get<engine::Button>()->clicked.Add(
                {this, [this, place] { AddPlayer(AniCharacter(place)); }});
        }
    }
    PlayerAddItem->SetLastSibling();
}

void PTKViewScene::ShowPlayer(AniCharacter place) {
    auto item = PlayerItem->CopyAs(EnumName(place), PlayerItem->Parent());
    item->SetSiblingIndex(int(place)); // behind the template, which is the first one
    item->Find("Name")->Get<engine::Label>()->SetText(EnumName(place));
    item->SetActive(true);
}

// The new avatar looks like the show's first one, and does the same.
void PTKViewScene::AddPlayer(AniCharacter place) {
    PlayerAddItem->SetActive(false);
    // The model is picked before the new avatar exists. With avatars in 2 and 3 and a new one in
    // 1, First would afterwards return the new one, which would then copy itself.
    auto came = [this, place, model = First()](bool isThere) {
        if (!isThere)
            return PlayerAddItem->SetActive(true);
        ShowPlayer(place);
        auto avatar = InPlace(place);
        if (model)
            avatar->TakeOver(*model);
        else if (!poses.empty()) // no avatar of the show is there to copy
            avatar->SetData(poses.begin()->second);
        // The right side is evaluated first, so empty() does not yet see the entry that the left
        // side adds. The new avatar needs an entry, or GiveOwn would pass it over.
        initAction[place] = initAction.empty() ? Doing{avatar->aniPicMgr->MItemDataList(), {}}
                                               : Doing(initAction.begin()->second);
        // Only ever grows here, which keeps the choice between a length with the camera and one
        // without.
        MaxTime = std::max(MaxTime, avatar->maxkey);
        KeyMove(keyMoveTime);
    };
    PTKView::CreatePlayer(saveData, place, {this, came});
}

// -- Time ----------------------------------------------------------------------------------------------------------

void PTKViewScene::ShowPanels(PTKTyple state) {
    // The state and its panels change together here, and the song can be changed in None alone.
    pTKTyple = state;
    top->SetActive(state != PTKTyple::Recording);
    middle->SetActive(state == PTKTyple::None);
    Zoom->SetActive(state == PTKTyple::None);
    Bottom->SetActive(state != PTKTyple::Recording);
    Play->SetActive(state == PTKTyple::None);
    Pause->SetActive(state == PTKTyple::Playing);
    song_->SetCanChange(state == PTKTyple::None);
}

void PTKViewScene::PlayFun() {
    if (pTKTyple != PTKTyple::None)
        return;
    ran_ = 0;
    KeyMove(0);
    ShowPanels(PTKTyple::Playing);
    song_->Play(MaxTime);
}

void PTKViewScene::PauseFun() {
    if (pTKTyple == PTKTyple::Playing) {
        KeyMove(0);
        ShowPanels(PTKTyple::None);
    }
    song_->Stop();
}

void PTKViewScene::BackFun() {
    if (pTKTyple == PTKTyple::Recording)
        return;
    if (pTKTyple == PTKTyple::Playing) {
        // Playing ends where it is, without the return to tick 0 that PauseFun makes. A second
        // press then leaves.
        ShowPanels(PTKTyple::None);
        return song_->Stop();
    }
    GoBack();
}

void PTKViewScene::PerFrame() {
    constexpr double PerSecond = 60;
    if (pTKTyple != PTKTyple::Playing)
        return;
    // Parts of a tick add up in ran_: at 144 frames a second each adds about 0.42, which as a
    // whole number would be 0 and the show would stand still.
    ran_ += Clock::FrameTime() * PerSecond; // stands still while the phone sleeps, as the song does
    // The last tick belongs to the show, hence the + 1 in TickAfter: with MaxTime 120, tick 120 is
    // shown and 121 becomes 0. With MaxTime 0 it stays at 0 and nothing is divided by zero.
    KeyMove(TickAfter(0, int(ran_)));
}

void PTKViewScene::KeyMove(int tick) {
    keyMoveTime = tick;
    for (const auto& avatar : aniCtrs)
        avatar->KeyMoveAll(tick);
    constexpr Vector3 Eye{0, 1, 4.6f}, Back{0, 180, 0};
    // Without a camera key the eye stands in front of the avatars and is turned round to face
    // them. Positions are relative to the rig: avatars at (10, 0, 5) and a rig at (2, 0, 1) give
    // (8, 1, 8.6).
    const auto pose = cameraKeys.GetBoneRo(tick).value_or(AniRoPos(
        objPar->Position() - rig_->ThisNode().Position() + Eye, Quaternion::FromAngles(Back)));
    Node& eye = mainCamera->ThisNode();
    eye.SetLocalPosition(pose.pos);
    eye.SetLocalRotation(pose.ro);
}

void PTKViewScene::CameraScrollValueChange(const float& zoom) {
    mainCamera->fieldOfView = LeastField + zoom * FieldRange;
}

// -- The panel -----------------------------------------------------------------------------------------------------

void PTKViewScene::TuiJianSceneFun(const bool& isOn) {
    if (isOn)
        Places->ShowList(EAniSceneStyple::Recommend);
}
void PTKViewScene::MySceneFun(const bool& isOn) {
    if (isOn)
        Places->ShowList(EAniSceneStyple::Mine);
}
void PTKViewScene::AniChangeViewFun(const bool& isOn) {
    AniChangeView->SetActive(isOn);
    Places->ThisNode().SetActive(!isOn);
}

// The camera's keys are for the place where the show was made. Elsewhere it keeps its distance to the avatars.
void PTKViewScene::Arrive(const Ref<Node>& birthPoint) {
    // The bare stage's own set and light would otherwise stand within the place. ShowBareStage
    // switches them on again.
    for (const char* own : {"Set", "Light"})
        ptkScene->Find(own)->SetActive(false);
    if (birthPoint) {
        objPar->SetPosition(birthPoint->Position());
        // Remembers the spot on the first arrival, and just when that is the show's own place. The
        // camera's shift is measured from it: from (5, 0, 2) to a place at (12, 0, 2) it is (7, 0,
        // 0), and in the own place zero.
        if (!hasPlace_ && Places->SceneDataN() == room)
            DisPos = birthPoint->Position();
        Watcher::Dispatch(MessageTypes::cameraPTKMove, birthPoint->Position() - DisPos);
    }
    hasPlace_ = true;
    // Puts avatars and camera back to the tick they were at, now with the new position, even while
    // nothing plays.
    KeyMove(keyMoveTime);
    isPlaceComing_ = false;
    OpenCurtain();
}

void PTKViewScene::ShowBareStage() {
    for (const char* own : {"Set", "Light"})
        ptkScene->Find(own)->SetActive(true);
    SceneVolume::GetInstance()->CreateVolume(10);
    objPar->SetLocalPosition({});
    if (!hasPlace_ && !room.empty())
        cameraKeys = {}; // they were for a place that is missing
    Watcher::Dispatch(MessageTypes::cameraPTKMove, -DisPos);
    KeyMove(keyMoveTime);
    isPlaceComing_ = false;
    OpenCurtain();
}

// -- The show as it is now -----------------------------------------------------------------------------------------

Map<int, AniClips> PTKViewScene::Poses() const {
    // The keys count from 0 while AniCharacter counts from 1, so the avatar in place 3 is found
    // under 2. Empty places have no key.
    Map<int, AniClips> now;
    for (int place = 0; place < ShowTexts::Places; ++place)
        if (auto avatar = InPlace(AniCharacter(place + 1)))
            now[place] = avatar->aniPicMgr->MItemDataList();
    return now;
}

AniClips PTKViewScene::FirstClips() const {
    auto first = First();
    return first ? first->aniPicMgr->MItemDataList() : AniClips();
}

SharedCall::Form PTKViewScene::Texts() const {
    Map<int, std::string> looks;
    ShowTexts::Extras others;
    others.pieces = song_->OwnPieces();
    for (int place = 0; place < ShowTexts::Places; ++place)
        if (auto avatar = InPlace(AniCharacter(place + 1))) {
            looks[place] = avatar->GetMouldData();
            others.faces[place] = avatar->faces;
        }
    // Works on a copy, as the live keys must stay relative to the rig for KeyMove. Adding the
    // rig's position makes the saved ones independent of where it stands.
    std::vector<AniKey> camera(cameraKeys.begin(), cameraKeys.end());
    for (AniKey& key : camera)
        key.pose.pos += rig_->ThisNode().Position();
    return {{"mould", ShowTexts::Moulds(looks)},
            {"camera", ShowTexts::Camera(AniKeys(camera))},
            {"music", ShowTexts::Music(song_->SongId())},
            {"scene", ShowTexts::Scene(Places->SceneDataN())},
            {"extend", ShowTexts::Extend(others)}};
}

void PTKViewScene::IEEnterToAni() {
    // Everything is gathered before CloseView, which clears the avatars from which moves and looks
    // are read. The locals also spare any use of the page's members after it has closed.
    const auto texts = Texts();
    const std::string moves = ShowTexts::Poses(Poses());
    const auto out = outAction;
    const std::string show = album;
    CloseView();
    UIAnMakerControl::LoadChange(out, {}, show, texts.at("music"), texts.at("scene"),
                                 texts.at("mould"), moves, texts.at("camera"), texts.at("extend"));
}
