// RoleBase: the base of every avatar in a room, the user's own and everybody else's: its animation, and
// what the others are told of it.
// Not in use yet: JumpStateisFollow2.
#pragma once

#include "core/util/Latest.h"
#include "player/AnimatorState.h"
#include "room/SyncPositionBase.h"

class BasketBallBinderComponent;
class SkierController;
namespace DANGame {
class DANTPSPlayerController;
class DANTpsPlayer;
class TPSWeaponData;
} // namespace DANGame
namespace FPSGame {
class FpsPlayerController;
}
namespace engine {
class Animator;
class AnimatorGraph;
class Renderer;
class SoundSource;
struct Clip;
} // namespace engine

// Where something hangs on a body: "Head|0,0.1,0|0,90,0|1,1,1" is a bone, and the place, angles and size there.
struct HoldPlace {
    std::string node;
    Vector3 position, angles, scale = Vector3::One;

    static std::optional<HoldPlace> Read(const std::string& text);
    std::string Write() const;
};

class RoleBase : public SyncPositionBase {
    DESCRIBED(RoleBase)
    // The extra layer of movements that two people make together.
    ENUM_INSIDE(RoleAnimatorStateFiveLayer, none, idle, walk, run, jump)

    Protos::SyncUserPosition GetSyncUserPosition() override;
    virtual void ActionCom() {} // a single clip has ended
    virtual Ref<engine::SoundSource> GetAudioScource();
    virtual void PlayYueQiMusic(int musicId);
    virtual void RegistState() {}

    // -- Animation -------------------------------------------------------------------------------------
    static constexpr float Softly = 0.1f;
    enum class SameClip { GoesOn, Restarts };
    // With a blend from what it did before: a share of the new clip, or 0.
    void SwitchState(animatorStateId id, float blend = 0);
    void SwitchState(const std::string& clip, float blend = 0, SameClip same = SameClip::GoesOn);
    void ChangeRideParameters(float value);
    void ChangeFloatParameters(const std::string& name, float value);
    void ChangeBoolParameters(const std::string& name, bool value);
    // `value` is a share of the clip's length.
    void AddAnimationClipEvent(const std::string& clipName, const std::string& functionName,
                               const std::string& arg, float value);
    float GetAnimationClipLength(const std::string& clipName) const;
    bool RestsInLastPose() const;        // of a clip that nothing else has followed, as in games
    void SetMeshRendererEnable(bool on); // the body and its clothes, not what it holds

    // -- Its place ------------------------------------------------------------------------------------------
    // Without it nothing pushes, throws or drops the avatar: for whatever holds or moves it.
    virtual void SetEnableCharacterController(bool on);
    virtual Vector3 NewestPosition() const; // others are shown a moment later
    float size = 1; // from what it has eaten; whoever lets go of it gives it back

    // -- Two people who move as one --------------------------------------------------------------------
    void OpenWalkLayer(int layer, float weight);
    void OpenWalkLayer2(int layer, float weight);
    void WalkState(RoleAnimatorStateFiveLayer state);
    void WalkState2(RoleAnimatorStateFiveLayer state);
    void WalkStateisFollow();
    void JumpStateisFollow(bool fiveLayer);
    void JumpStateisFollow2(float weight);
    void PlayerFollow();
    void ResetFollow(bool isfollow) { isSyncFollow = isfollow; }
    enum class Together { Ends, Follows, Leads }; // who leads says which clips both play
    void OpenDoubleAction(Together part) { together_ = part; }

    // -- What it turns into, holds and has around it ----------------------------------------------------
    void HideModel(bool hide); // what it has turned into stays in sight
    bool gethide() const { return modelhide; }
    // Dissolves while that is close to it, or while it stands between that and whom it watches.
    void HideFrom(Vector3 camera, std::optional<Vector3> watched = {});
    float Shown() const { return shown_; } // how much that leaves of it, from 0 to 1
    void LeaveOut(bool isOut);             // of the picture, where too many are in it
    bool IsLeftOut() const { return isLeftOut_; }
    Ref<Node> CopyModel() const; // the figure alone, which shows also while this one doesn't
    // Into a bundle's thing, or with "" into the nearest one that people can hide as.
    void ShapeShift(const std::string& key);
    void ResumeShape();
    bool CurShapeShift() const { return shapeshift; }
    // Beside the avatar, for some seconds; 0 is as long as it may be. A later one ends the wait for an
    // earlier.
    void PlayEffect(const std::string& key, float duration, Vector3 offset,
                    const Callback<Ref<Node>>& callback = {});
    virtual void ClearNodeGobj(const std::string& key);
    void ClearAllNodeGobj();

    // Has a toy gun in its hand: over whose shoulder one looks, or through whose eyes.
    bool CurGetTPS() const { return gettps; }
    bool CurGetFPS() const { return getfps; }
    const Ref<DANGame::DANTPSPlayerController>& Shooter() const { return tpsplayercontroller; }

    Ref<RoleBase> Child;                                      // who follows this one
    Ref<BasketBallBinderComponent> basketBallBinderComponent; // where it plays
    Ref<SkierController> skierController;                     // what it stands on
    bool isSyncFollow = false;
    bool isNoSync = false;
    bool isUnderground = false; // the others are told of a place where they don't see it

    Ref<engine::Animator> animator;
    Ref<engine::AnimatorGraph> curruntimeAnimatorController; // its own, whatever plays now
    std::string curClipname = "idle";                        // the others play it too
    bool MRoleUseVehicle = false;
    std::string mTrafficSystemId = "0"; // what it rides on; "0": nothing

protected:
    void Created() override;
    void Destroyed() override;
    void Regist(animatorStateId id, bool iscanbreak = false, float speed = 1);
    animatorStateId CurState() const { return animatorStateId(animatorstate.GetCurStateID()); }
    Ref<AnimatorState> State(animatorStateId id) const;
    // Plays the clip in place of the one of that name, in the state of that name.
    void PlayInstead(const std::string& slot, const Shared<engine::Clip>& clip);

    // Puts the thing of a loaded bundle there. None when the bundle isn't there.
    Ref<Node> Hang(const std::string& key, const Ref<Node>& bone, const HoldPlace& place);

    void TakeGun(const Ref<DANGame::DANTpsPlayer>& shooter, const Ref<Node>& model,
                 const Shared<DANGame::TPSWeaponData>& data);
    void DropGuns();

    Together together_ = Together::Ends;
    GameStateMachine animatorstate;
    bool shapeshift = false;
    Map<std::string, Ref<Node>> nodegobjdic; // what hangs on it, by their bundles
    Ref<DANGame::DANTPSPlayerController> tpsplayercontroller;
    Ref<FPSGame::FpsPlayerController> fpsplayercontroller;
    bool gettps = false, getfps = false;

private:
    void ShowParts();
    const std::vector<Ref<engine::Renderer>>& Parts(); // all that draw the avatar
    void FindParts(const Node& node, std::vector<Ref<engine::Renderer>>& found) const;
    Ref<Node> NearBuildObj() const;
    void TurnInto(const Ref<Node>& thing);

    std::vector<Ref<AnimatorState>> states_; // the machine doesn't own them
    int layer = -1;                          // of the extra movements
    float weight = 0;
    RoleAnimatorStateFiveLayer fiveLayerState_ = RoleAnimatorStateFiveLayer::none;

    bool modelhide = false, isAroundCamera_ = false, isLeftOut_ = false;
    std::vector<Ref<engine::Renderer>> hidden_; // by these, and by nothing else
    std::vector<Ref<engine::Renderer>> parts_;  // as they were at that change of the nodes
    unsigned partsAt_ = 0;
    float shown_ = 1;
    Ref<Node> showshape;
    Latest shape_{this}, effect_{this};
};
