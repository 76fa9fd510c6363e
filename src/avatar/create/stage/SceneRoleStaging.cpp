// What the stage's steps are made of: boards that are tapped, the avatar that comes, cameras, light and sounds.
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/stage/SceneRoleBuildMat.h"
#include "avatar/create/stage/SceneRoleCamera.h"
#include "avatar/create/stage/SceneRoleRoleMat.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/create/stage/SceneRoleSelect.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Volume.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/sound/SoundSource.h"
#include "player/AnimatorEditorEvent.h"
#include "player/actions/AniController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

using VantaClient::CustomRoleController, VantaClient::ElementModule, VantaClient::WebRequestUtility;

// -- Boards ----------------------------------------------------------------------------------------------------

void SceneRoleSceneCont::SetPaiZi(bool isGender) {
    mGenderPaiZi->SetActive(isGender);
    mRolePaiZi->SetActive(!isGender);
}

void SceneRoleSceneCont::GenderPaiZiCallBack(const SceneRolePaiZi::Look& userMould) {
    *SceneRolePaiZi::mIsCanSelect = false;
    const int chosen = ToInt(userMould->mould_gender);
    RoleCreateDataModel::Instance()->gender = chosen;
    // Only the other boards change: they get the dark picture, with the highlight that HideSon
    // puts out after a second.
    for (const auto& [gender, board] : mGenderDic)
        if (gender != chosen)
            board->SetTexture("BlackBG", true);
    // The gender is stored before this, because InitRolePaiZi reads it from the model and not from
    // the tap.
    SetSceneRoleType(Type::InitData);
}

// Goes on to the ring of looks if the list for the chosen gender is there. Otherwise it asks for
// the list and runs again on the reply; a refusal or an empty list only shows a message, and the
// step stays as it is.
void SceneRoleSceneCont::InitRolePaiZi() {
    const int gender = RoleCreateDataModel::Instance()->gender;
    const auto* looks = ElementModule::Instance()->SystemMouldImageList.Get(gender);
    if (!looks) // they were refused at the beginning, or are still on their way
        return WebRequestUtility::UserMouldSystem(
            gender,
            {this,
             [this] {
                 // A late reply must not carry along a user who has gone to another step.
                 if (mSceneRoleSelectType == Type::InitData)
                     InitRolePaiZi();
             }},
            [](const Json&) { Toast("网络不太好，请再试一次"); });
    if (looks->empty())
        return Toast("网络不太好，请再试一次");
    SetPaiZi(false); // first, since boards that were never on take no pictures
    mSceneRoleSelect->InitSelect(*looks, {this, &SceneRoleSceneCont::RolePaiZiCallBack});
    // The tap on a gender shut the boards. They answer again when the camera has arrived, or
    // earlier if the boards' own tween group ends first.
    SetSceneRoleType(Type::SelectRole, {&SceneRolePaiZi::LetSelect});
}

void SceneRoleSceneCont::RolePaiZiCallBack(const SceneRolePaiZi::Look& userMould) {
    *SceneRolePaiZi::mIsCanSelect = false;
    auto chosen = Create<SceneRoleStruct>();
    chosen->mGender = userMould->mould_gender;
    chosen->mould_id = userMould->mould_id;
    chosen->mPoint = mRoleInitPoint;
    mSceneRoleSelect->SetAllColorA(1, 0, 0.5f);
    mBuild->SetActive(true);
    // Carries the chosen look here. EnterSelectRole sends the same message with an empty record
    // when the user comes back to the ring.
    SendMessage(GameCustomEvent::Open_RoleCreate, chosen);
}

// -- The avatar ------------------------------------------------------------------------------------------------

void SceneRoleSceneCont::SetCustomPos(const Ref<Node>& renderScene) {
    mRenderScene = renderScene;
    mIsMatTween = false;
    StandAt(mRoleInitPoint);
    for (const auto& part : renderScene->Children()) // its own scenery and light
        part->SetActive(part->Name() == "modelPos");
    mRoleLight->SetActive(true);
}

void SceneRoleSceneCont::SetCusetomRole(const Ref<Node>& avatar) {
    if (mSceneRoleSelectType != Type::SelectRole)
        return; // the user has gone back
    GameTool::SetLayer(avatar->Layer(), avatar);
    // The figure takes the avatar's place and direction, so that one can be exchanged for the
    // other on the spot.
    mSceneRoleRoleMat->ThisNode().SetPosition(avatar->Position());
    mSceneRoleRoleMat->ThisNode().SetRotation(avatar->Rotation());
    mRenderRole = avatar;
    mRenderRoleAni = avatar->GetBelow<engine::Animator>(Inactive::Include);
    mRenderRoleAni->ThisNode().GetOrAdd<AnimatorEditorEvent>()->isPlayer = false;
    // Hidden until MatTweenCall turns it on, when the figure has finished or a later step cuts it
    // short.
    avatar->SetActive(false);
    mBuild->SetActive(true);
    mSceneRoleBuildMat->SetMatTween(0, 1, 0.5f);
    SetCameraMove("SelectRoleShow",
                  {this,
                   [=, this] {
                       // The camera needs a second. Meanwhile the user may have gone back, which
                       // empties mRenderRole, or another avatar may have come.
                       if (mRenderRole != avatar)
                           return;
                       PlayMusic();
                       mSceneRoleRoleMat->ThisNode().SetActive(true);
                       mSceneRoleRoleMat->SetMatTween({this, [this] { MatTweenCall(true); }});
                   }},
                  1);
}

// The avatar appears, once. With `goesOn` it then shows itself.
void SceneRoleSceneCont::MatTweenCall(bool goesOn) {
    // The first caller wins. If the user moves on early, the call with false makes the avatar
    // appear, and a later one with true can no longer start RoleTShow.
    if (std::exchange(mIsMatTween, true))
        return;
    mSceneRoleRoleMat->CloseTween();
    mSceneRoleRoleMat->ThisNode().SetActive(false);
    if (mRenderRole)
        mRenderRole->SetActive(true);
    if (goesOn)
        SetSceneRoleType(Type::RoleTShow);
}

void SceneRoleSceneCont::SetRenderRoleAnim(const std::string& clip,
                                           const Callback<float>& completion) {
    // Without an avatar the completion is not called at all, so nothing that depends on it goes
    // on.
    if (!mRenderRole)
        return;
    AniController::GetInstance()->GetAinRes(
        clip, {this, [=, avatar = mRenderRole](const Shared<engine::Clip>& found) {
                   // The avatar may have gone while the clip was loading.
                   if (!avatar)
                       return;
                   if (found)
                       ConstantUtils::AnimatorOvrrideClip(
                           avatar->GetBelow<engine::Animator>(Inactive::Include), found);
                   // Called even when no clip was found, with length 0, so that the caller is not
                   // left waiting.
                   completion(found ? found->Length() : 0);
               }});
}

void SceneRoleSceneCont::CrossFade(const char* state, float seconds) {
    if (mRenderRoleAni)
        mRenderRoleAni->CrossFadeFor(seconds, state);
}

// Moves the carrier and not the avatar, then sets the avatar straight within it. Before
// SetCustomPos there is no carrier, and nothing happens.
void SceneRoleSceneCont::StandAt(const Ref<Node>& place) {
    if (!mRenderScene)
        return;
    mRenderScene->SetPosition(place->Position());
    mRenderScene->SetRotation(place->Rotation());
    TurnBack();
}

// A finger may have turned it.
void SceneRoleSceneCont::TurnBack() {
    if (mRenderRole)
        mRenderRole->SetLocalAngles({0, 180, 0});
}

void SceneRoleSceneCont::LookAhead() {
    TurnBack();
    if (mRenderRoleAni)
        mRenderRoleAni->Play("idle");
}

// Ends the walk, the zoom and the stage's routines, among them sounds still waiting in PlayLater.
// A camera move belongs to mCam and is not ended here. Call it before starting anything new in t1,
// t4 or a routine.
void SceneRoleSceneCont::ClearTween() {
    for (auto* tween : {&t1, &t4})
        std::exchange(*tween, {}).Kill();
    StopAllRoutines();
}

// -- What is seen and heard ------------------------------------------------------------------------------------

void SceneRoleSceneCont::SetCameraMove(const std::string& pose, const Callback<>& action,
                                       float time) {
    auto place = mCameraPoint->Find(pose);
    // A path of one place, with a field of view of 60, that starts from where the camera is. The
    // pose has to be a child of mCameraPoint, as the result of Find is used unchecked.
    mCam->SetMovePositionTween({{place->Position(), place->Angles(), 60, time}}, action);
}

void SceneRoleSceneCont::SetCameraPoint(const std::string& pose) {
    auto place = mCameraPoint->Find(pose);
    mCam->SetStartPosition({place->Position(), place->Angles(), 60});
}

// The camera goes with the film's own; the walk's goes along with the avatar.
void SceneRoleSceneCont::Ride(const Ref<engine::ClipPlayer>& film) {
    // A move still running would pull the camera away from the film.
    mCam->Stop();
    film->ThisNode().SetActive(true);
    if (film == mPlayableMove && mRenderScene)
        film->ThisNode().SetParent(mRenderScene, Keep::LocalPlace);
    Node& camera = mCameraCur->ThisNode();
    camera.SetParent(film->ThisNode().Find("Camera"), Keep::LocalPlace);
    // With no offset of its own the camera sits exactly on the film's "Camera" node and follows
    // whatever the film does to it.
    camera.SetLocalPosition({});
    camera.SetLocalAngles({});
    film->Play();
}

void SceneRoleSceneCont::LeaveFilms() {
    // Comes before the films are turned off, since the camera would go off with the node above it.
    // Keeping its place in the world lets the next move start from the view that the film left.
    mCameraCur->ThisNode().SetParent(nullptr, Keep::WorldPlace);
    // Takes the walk's film off the avatar's carrier, where Ride hung it, so that it does not
    // depend on that carrier any longer.
    mPlayableMove->ThisNode().SetParent(&ThisNode(), Keep::LocalPlace);
    for (const auto& film : {mPlayable, mPlayableMove, mPlayableShow, mPlayableShowBody}) {
        film->Stop();
        film->ThisNode().SetActive(false);
    }
}

// Aims the camera at the head of this avatar, whatever its height. Without an avatar or either
// bone, the camera is left as it was.
void SceneRoleSceneCont::SetFace() {
    auto role = mRenderRole ? mRenderRole->GetBelow<CustomRoleController>(Inactive::Include)
                            : Ref<CustomRoleController>();
    auto head = role ? role->GetBonePos("Head") : Ref<Node>();
    auto top = role ? role->GetBonePos("Bip001 HeadNub") : Ref<Node>();
    if (!head || !top)
        return;
    mCam->Stop();
    constexpr float Below = 0.54f; // a sheet covers the lower half
    // The point lies 85 percent of the way from the top of the head down to the head bone. With
    // the top at 1.7 and the bone at 1.5 it is 1.53, and the camera stands at 0.99.
    const float height = engine::Mix(top->Position().y, head->Position().y, 0.85f) - Below;
    auto place = mCameraPoint->Find("SelectFace");
    // The place is shifted by as much as the head is off mRoleShowPoint: a head 0.1 further along
    // x moves the camera by 0.1 too.
    mCameraCur->ThisNode().SetPosition(
        {place->Position().x + head->Position().x - mRoleShowPoint->Position().x, height,
         place->Position().z + head->Position().z - mRoleShowPoint->Position().z});
    mCameraCur->ThisNode().SetAngles(place->Angles());
    mCam->SetOrthographic_Face();
    // The camera is there at once, so there is no arrival to wait for before fingers may turn the
    // avatar.
    mSceneRoleSelectTypeCont = Type::SelectFaceMove;
}

void SceneRoleSceneCont::SetRenderVolume() {
    constexpr float Glow = 5;
    auto& bloom = engine::UseEffect(mGlobalVolme->effects.bloom);
    // Kept from the first call only. A later flash may begin while the glow is still raised, and
    // would take that for the usual value.
    if (!usualGlow_)
        usualGlow_ = bloom.intensity.value;
    auto change = [volume = mGlobalVolme](float from, float to, float seconds) {
        return engine::StartTween(volume, seconds, [=](float t) {
            volume->effects.bloom->intensity.Set(engine::Mix(from, to, t));
        });
    };
    // The tweens belong to the volume, so this finds both the rise and the fall of an earlier
    // flash.
    engine::KillTweens(mGlobalVolme);
    // Rises to 5 in the same 0.4 seconds in which BlackToWhite brightens the figure, then falls
    // back in 0.3.
    change(*usualGlow_, Glow, 0.4f)
        .SetEase(engine::Ease::InCirc)
        .OnComplete(
            {this, [=, this] { change(Glow, *usualGlow_, 0.3f).SetEase(engine::Ease::Linear); }});
}

void SceneRoleSceneCont::PlayButtton() {
    // Lets the sound begin again when taps follow quickly.
    mSound_button->Stop();
    mSound_button->Play();
}

void SceneRoleSceneCont::PlayMusic() {
    // Several steps ask for the music; one that finds it playing does not start it over.
    if (!mSound_Select->IsPlaying())
        mSound_Select->Play();
}

// Stopping the routines during the wait means that the sound never starts; once it plays, it has
// to be stopped by itself.
Routine SceneRoleSceneCont::PlayLater(Ref<engine::SoundSource> sound, float seconds) {
    co_await Seconds(seconds);
    sound->Play();
}
