/*
 * Leads the user through the stage as a row of steps. SetSceneRoleType records a step, starts it
 * through its Enter method and then tells the pages. From RoleTShow the avatar goes on by itself
 * through WalkIn and Walk to SelectCloth; the steps after that are set from outside. Much of the
 * work ends later, in tweens, routines and callbacks, so a step that is entered or left early has
 * to stop these, or they have to compare the step when they come back.
 */
#include "avatar/create/stage/SceneRoleSceneCont.h"

#include "assets/download/DownLoadController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/stage/SceneRoleBuildMat.h"
#include "avatar/create/stage/SceneRoleCamera.h"
#include "avatar/create/stage/SceneRoleRoleMat.h"
#include "avatar/create/stage/SceneRoleSelect.h"
#include "avatar/create/stage/SceneRoleTweenGroup.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Volume.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/sound/SoundSource.h"
#include "player/CameraController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(SceneRoleSceneCont, Behaviour,
         FIELDS(mCameraCur, mCameraPoint, mRoleLight, mGenderPaiZi, mRolePaiZi, mRoleInitPoint,
                mRoleShowPoint, mBuild, woman, man, mPlayable, mPlayableMove, mPlayableShow,
                mPlayableShowBody, mGenderTweenGroup, mRoleTweenGroup, mSceneRoleSelect,
                mGlobalVolme, mSceneRoleRoleMat, mSceneRoleBuildMat, mSound_Select, mSound_start,
                mSound_button, mSound_showBody))

using VantaClient::ElementModule, VantaClient::UserMouldImageData, VantaClient::WebRequestUtility;

constexpr float Fade = 0.5f; // of scenery and boards

// -- Beginning -------------------------------------------------------------------------------------------------

void SceneRoleSceneCont::Created() { *_instance = this; }

void SceneRoleSceneCont::FirstRun() {
    for (const auto& film : {mPlayableMove, mPlayableShow, mPlayableShowBody})
        film->ThisNode().SetActive(false);
    // The group of gender boards is on while InitGenderPaiZi gives them their pictures, and goes
    // off again below until the opening film has ended.
    SetPaiZi(true);
    InitGenderPaiZi();
    mCam = mCameraCur->ThisNode().GetOrAdd<SceneRoleCamera>();
    mCam->SetCamera(mCameraCur);
    *SceneRolePaiZi::mIsCanSelect = false;
    mGenderPaiZi->SetActive(false);
    mSceneRoleRoleMat->ThisNode().SetActive(false);
    mRoleLight->SetActive(false);
    CameraController::GetInstance()->Init();
    // The player's camera rests while the stage has its own; Destroyed turns it on again.
    CameraController::GetInstance()->GetCamera()->SetEnabled(false);
    LoadTextureFun();
    StartRoutine(PlayLater(mSound_start, 1.1f));
    // Added before the film starts, so that its end cannot be missed.
    mPlayable->finished.Add({this, [this](const std::string&) { EnterGender(); }});
    Ride(mPlayable);
    SetSceneRoleType(Type::InitPoint); // tells the open pages to make room
    SendMessage(GameCustomEvent::OPEN_SceneRoleSchedule_VIEW);
}

void SceneRoleSceneCont::Destroyed() {
    // Another stage may have put itself there already; its entry has to stay.
    if (*_instance == this)
        *_instance = nullptr;
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->SetEnabled(true);
}

void SceneRoleSceneCont::InitGenderPaiZi() {
    for (const auto& [gender, board, icon] :
         {std::tuple{Gender::Woman, woman, "woman1"}, {Gender::Man, man, "man1"}}) {
        auto look = Create<UserMouldImageData>();
        // The number travels as text, and GenderPaiZiCallBack turns it back with ToInt.
        look->mould_gender = ToText(int(gender));
        look->mould_icon = icon;
        board->InitCont(Type::SelectGender, look, {this, &SceneRoleSceneCont::GenderPaiZiCallBack});
        mGenderDic[gender] = board;
    }
}

void SceneRoleSceneCont::LoadTextureFun() {
    auto fetch = [](int gender) { // the pictures, for the boards to have at once
        for (const auto& look : ElementModule::Instance()->SystemMouldImageList[gender])
            DownLoadController::GetInstance()->TextureDown(look->mould_icon + ".png", {},
                                                           DownType::Texture);
    };
    // The pictures are fetched from the reply, since the list of looks is read only then. Should a
    // list not be there later, InitRolePaiZi asks for it again.
    for (int gender : {Gender::Man, Gender::Woman})
        WebRequestUtility::UserMouldSystem(gender, [=] { fetch(gender); });
}

void SceneRoleSceneCont::EnterGender() {
    mSound_start->Stop();
    mGenderPaiZi->SetActive(true);
    mGenderTweenGroup->Play("1", {});
    mGenderTweenGroup->Play("2", {this, [this] {
                                      LeaveFilms();
                                      SceneRolePaiZi::LetSelect();
                                  }});
    SetSceneRoleType(Type::SelectGender);
    mSceneRoleBuildMat->SetMatTween(1, 0, Fade);
}

// -- Steps -----------------------------------------------------------------------------------------------------

void SceneRoleSceneCont::SetSceneRoleType(Type type, const Callback<>& action) {
    using enum SceneRoleSelectType;
    // Recorded before the Enter method runs: the callback in EnterRoleTShow compares the step, and
    // would give up if it still found the old one.
    mSceneRoleSelectType = mSceneRoleSelectTypeCont = type; // clips that are there come at once
    switch (type) {
    case SelectGender: EnterSelectGender(action); break;
    case InitData:
        action();
        SendMessage(GameCustomEvent::Hide_RoleCreate);
        break;
    case SelectRole: EnterSelectRole(action); break;
    case RoleTShow: EnterRoleTShow(); break;
    case SelectCloth: EnterSelectCloth(action); break;
    case SelectBody: EnterSelectBody(); break;
    case SelectFace: EnterSelectFace(); break;
    case ShowBody: EnterShowBody(); break;
    default: break;
    }
    SendMessage(GameCustomEvent::BackBtn_RoleCreate, type);
}

void SceneRoleSceneCont::EnterSelectGender(const Callback<>& action) {
    LeaveFilms();
    SetCameraMove("SelectGender", action, 1);
    // The board that was not chosen shows "BlackBG" since the tap. An empty name brings back its
    // look's own picture, and false puts out the highlight.
    for (const auto& [gender, board] : mGenderDic)
        board->SetTexture({}, false);
    SetPaiZi(true);
    SceneRolePaiZi::LetSelect();
}

void SceneRoleSceneCont::EnterSelectRole(const Callback<>& action) {
    mRoleLight->SetActive(false);
    ClearTween();
    // Has to come while mRenderRole is still set, as it turns off the growing figure. With false
    // it does not lead on to RoleTShow.
    MatTweenCall(false); // ends an avatar that is just appearing
    // From 1 to 1 in no time: this ends the fade that a chosen look began, and the ring is there
    // at once.
    mSceneRoleSelect->SetAllColorA(1, 1, 0);
    LeaveFilms();
    SetCameraMove("SelectRole", action, 1);
    mSceneRoleBuildMat->SetMatTween(1, 0, Fade);
    SetPaiZi(false);
    mRoleTweenGroup->Play("1", {});
    mRoleTweenGroup->Play("2", {&SceneRolePaiZi::LetSelect});
    // Callbacks still on their way compare mRenderRole with their avatar and stop, and StandAt
    // does nothing without mRenderScene.
    mRenderRole = mRenderScene = nullptr;
    SendMessage(GameCustomEvent::Open_RoleCreate,
                Shared<SceneRoleStruct>()); // the page of these steps comes back
}

void SceneRoleSceneCont::EnterRoleTShow() {
    ClearTween();
    // The clip may take a while to load, so the step is compared again. The film runs for the
    // length of the clip, and then WalkIn follows; a clip that was not found has length 0, so the
    // walk comes without that wait.
    SetRenderRoleAnim("dz_yibanban1", {this, [this](float length) {
                                           if (mSceneRoleSelectType != Type::RoleTShow)
                                               return;
                                           Ride(mPlayableShow);
                                           t1 = engine::CallLater(
                                               this, length, {this, &SceneRoleSceneCont::WalkIn});
                                       }});
}

// Takes the camera off the film and to the start of the walk in half a second. The user may have
// left the step in that time, so it is compared before the avatar is moved.
void SceneRoleSceneCont::WalkIn() {
    LeaveFilms();
    SetCameraMove("SelectRoleShow1",
                  {this,
                   [this] {
                       if (mSceneRoleSelectType != Type::RoleTShow)
                           return;
                       SendMessage(GameCustomEvent::BackBtn_RoleCreate, Type::RoleTShowStart);
                       StandAt(mRoleInitPoint);
                       // This film is hung on mRenderScene, so the camera on it goes along while
                       // Walk moves the avatar.
                       Ride(mPlayableMove);
                       CrossFade("walk", 0.05f);
                       StartRoutine(Walk());
                   }},
                  0.5f);
}

Routine SceneRoleSceneCont::Walk() {
    constexpr float Pause = 0.05f, Way = 8;
    co_await Seconds(Pause);
    // The carrier may have gone during the pause.
    if (!mRenderScene)
        co_return;
    // Linear, for an even pace under the walking clip. ClearTween kills this tween when another
    // step takes over, and SelectCloth is then not set from here.
    t1 = engine::MoveTo(mRenderScene, mRoleShowPoint->Position(), Way, engine::Ease::Linear);
    t1.OnComplete({this, [this] { SetSceneRoleType(Type::SelectCloth); }});
}

void SceneRoleSceneCont::EnterSelectCloth(const Callback<>& action) {
    PlayMusic();
    // SetFace leaves the camera without perspective, so coming back from the face needs this.
    mCam->SetPerspective(60);
    // If the user is here before the figure has finished, the avatar appears at once. Passing true
    // would send the stage back to RoleTShow.
    MatTweenCall(false);
    ClearTween();
    StandAt(mRoleShowPoint);
    LeaveFilms();
    SetCameraMove("SelectCloth",
                  {this,
                   [=, this] {
                       action();
                       // The step may have changed while the camera travelled, and its state must
                       // not be overwritten. From SelectClothMove on, fingers may turn the avatar.
                       if (mSceneRoleSelectType == Type::SelectCloth)
                           mSceneRoleSelectTypeCont = Type::SelectClothMove;
                   }},
                  1);
    CrossFade("daiji1", 0.2f);
    // The pages hear RoleTShowStart first and SelectCloth right after it, which SetSceneRoleType
    // sends when this returns.
    SendMessage(GameCustomEvent::BackBtn_RoleCreate, Type::RoleTShowStart);
}

void SceneRoleSceneCont::EnterSelectBody() {
    StandAt(mRoleShowPoint);
    LeaveFilms();
    SetCameraMove("SelectBody", {}, 1);
    CrossFade("daiji1", 0.2f);
}

void SceneRoleSceneCont::EnterSelectFace() {
    StopAllRoutines();
    ClearTween();
    // A PlayLater that was still waiting has ended with the routines, but a sound that has begun
    // must be stopped itself.
    mSound_showBody->Stop();
    StandAt(mRoleShowPoint);
    LeaveFilms();
    SetRenderRoleAnim("yql66_126", {});
    SetFace();
    // The clip has moved the head by then.
    t1 = engine::CallLater(this, 0.05f, {this, &SceneRoleSceneCont::SetFace});
}

void SceneRoleSceneCont::EnterShowBody() {
    mSound_Select->Stop();
    // Comes before the zoom and the delayed sound are started, since it would end both.
    ClearTween();
    mCam->SetPerspective(7.5f);
    StandAt(mRoleShowPoint);
    CrossFade("daiji1", 0.2f);
    Ride(mPlayableShowBody);
    // Begins at the 7.5 degrees set above, so the view does not jump, and opens to 60 within a
    // second; halfway it is 33.75.
    t4 = engine::StartTween(mCameraCur, 1, [camera = mCameraCur](float t) {
        camera->fieldOfView = engine::Mix(7.5f, 60.f, t);
    });
    StartRoutine(PlayLater(mSound_showBody, 1));
}
