// FpsPersonIKController: gives an avatar the moves of somebody with a toy gun for as long as it is there, and bends it so
// that the gun points where its user looks, up or down. It sits on the animator's node. Others look straight ahead.
#pragma once

namespace engine {
class Animator;
class AnimatorGraph;
} // namespace engine

namespace FpsController {

class FpsPersonIKController final : public Behaviour {
    DESCRIBED(FpsPersonIKController)

    static Ref<FpsPersonIKController> Begin(const Ref<engine::Animator>& animator); // none without
    void End();

    void SetMianPlayer(bool player) { isplayer = player; }         // the user's own
    void SetArms(bool hold);                                       // the gun
    void HoldBefore(const Ref<Node>& camera) { camera_ = camera; } // who sees through its eyes
    void MoveFollow(Vector3 aimTarget);                            // in each frame

protected:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    void Exchange(const Ref<engine::AnimatorGraph>& graph);

    Ref<engine::Animator> getAnimator;
    Ref<engine::AnimatorGraph> before_; // its own, for afterwards
    Ref<Node> camera_;
    std::optional<Vector3> handAt_; // where it belongs: no clip moves it back
    std::optional<Vector3> aimTarget;
    bool isplayer = false, hold_ = false;
};

} // namespace FpsController
