// SceneRoleSceneCont: the stage on which a new user makes their character, in the scene RoleStage. Two boards ask for the
// gender, a ring of boards for a look; then the avatar grows out of the ground, walks up, is dressed, looked at closely
// and shown. The pages over it follow BackBtn_RoleCreate, and lead it on and back.
//
//   if (auto stage = SceneRoleSceneCont::GetInstance())
//       stage->SetSceneRoleType(SceneRoleSelectType::SelectFace);
//
// Not in use yet: PreloadedDress, SetCameraPoint.
#pragma once

#include "avatar/create/stage/SceneRolePaiZi.h"
#include "engine/scene/Tween.h"

namespace engine {
class Animator;
class Camera;
class ClipPlayer;
class SoundSource;
class Volume;
} // namespace engine
class SceneRoleBuildMat;
class SceneRoleCamera;
class SceneRoleRoleMat;
class SceneRoleSelect;
class SceneRoleTweenGroup;

// What Open_RoleCreate brings when a look was tapped.
struct SceneRoleStruct final : Record {
    std::string mGender, mould_id;
    Ref<Node> mPoint; // where the avatar is to appear
};

class SceneRoleSceneCont final : public Behaviour {
    DESCRIBED(SceneRoleSceneCont)
    using Type = SceneRoleSelectType;

    static Ref<SceneRoleSceneCont> GetInstance() { return *_instance; } // none elsewhere

    Type MSceneRoleSelectType() const { return mSceneRoleSelectType; }
    // The same, or how far the camera is with it: fingers turn the avatar only once it has arrived.
    Type MSceneRoleSelectTypeCont() const { return mSceneRoleSelectTypeCont; }
    void SetMSceneRoleSelectTypeCont(Type type) { mSceneRoleSelectTypeCont = type; }

    // `action` is called when the camera has arrived; not at every step.
    void SetSceneRoleType(Type type, const Callback<>& action = {});
    void InitRolePaiZi(); // on to the looks, once the user has said who they are
    void PlayButtton();   // the sound of a tap

    // The avatar that was chosen: what it stands in, and then itself.
    void SetCustomPos(const Ref<Node>& renderScene);
    void SetCusetomRole(const Ref<Node>& avatar);
    static void PreloadedDress(const std::string&) {}
    void LookAhead(); // the avatar, into the camera

    void SetCameraMove(const std::string& pose, const Callback<>& action, float time);
    void SetCameraPoint(const std::string& pose);
    void SetRenderVolume(); // everything glows for a moment

    Ref<Node> mRenderRole; // the avatar; none before one is chosen
    Ref<SceneRoleCamera> mCam;

protected:
    void Created() override;
    void FirstRun() override;
    void Destroyed() override;

private:
    void InitGenderPaiZi();
    void LoadTextureFun();
    void EnterGender();
    void SetPaiZi(bool isGender);
    void GenderPaiZiCallBack(const SceneRolePaiZi::Look& userMould);
    void RolePaiZiCallBack(const SceneRolePaiZi::Look& userMould);

    void EnterSelectGender(const Callback<>& action);
    void EnterSelectRole(const Callback<>& action);
    void EnterRoleTShow();
    void EnterSelectCloth(const Callback<>& action);
    void EnterSelectBody();
    void EnterSelectFace();
    void EnterShowBody();
    void WalkIn();
    Routine Walk();
    void SetFace();

    void MatTweenCall(bool goesOn);
    void SetRenderRoleAnim(const std::string& clip, const Callback<float>& completion);
    void CrossFade(const char* state, float seconds);
    void ClearTween();
    void Ride(const Ref<engine::ClipPlayer>& film);
    void LeaveFilms();
    void StandAt(const Ref<Node>& place);
    void TurnBack();
    void PlayMusic();
    Routine PlayLater(Ref<engine::SoundSource> sound, float seconds);

    static inline PerWorld<Ref<SceneRoleSceneCont>> _instance;

    // From the scene.
    Ref<engine::Camera> mCameraCur;
    Ref<Node> mCameraPoint; // its children are places to look from
    Ref<Node> mRoleLight, mGenderPaiZi, mRolePaiZi, mRoleInitPoint, mRoleShowPoint, mBuild;
    Ref<SceneRolePaiZi> woman, man;
    Ref<engine::ClipPlayer> mPlayable, mPlayableMove, mPlayableShow, mPlayableShowBody; // films
    Ref<SceneRoleTweenGroup> mGenderTweenGroup, mRoleTweenGroup;
    Ref<SceneRoleSelect> mSceneRoleSelect;
    Ref<engine::Volume> mGlobalVolme;
    Ref<SceneRoleRoleMat> mSceneRoleRoleMat;
    Ref<SceneRoleBuildMat> mSceneRoleBuildMat;
    Ref<engine::SoundSource> mSound_Select, mSound_start, mSound_button, mSound_showBody;

    Map<int, Ref<SceneRolePaiZi>> mGenderDic;
    Ref<Node> mRenderScene; // carries the avatar
    Ref<engine::Animator> mRenderRoleAni;
    bool mIsMatTween = false; // the avatar has appeared
    Type mSceneRoleSelectType = Type::InitPoint, mSceneRoleSelectTypeCont = Type::InitPoint;
    engine::Tween t1, t4; // the walk, and the zoom at the end
    std::optional<float> usualGlow_;
};
