// SkierController: the board that carries an avatar down a slope: it glides where the joystick leads, follows the
// ground, leans into turns and jumps. Those of the others follow what they tell. Its parts are in its template.
#pragma once

class RoleBase;
namespace engine {
class RigidBody;
struct PhysicsHit;
} // namespace engine

class SkierController final : public Behaviour {
    DESCRIBED(SkierController)
    ENUM_INSIDE(SkierClipEnum, none, start, idle, walk, jump)

    static Ref<SkierController> Make(const RoleBase& role); // where it stands

    // Off it, the board goes.
    void EnableControl(bool enable, const Ref<RoleBase>& role = {});
    bool IsJumping() const { return CurrentBallEnum == SkierClipEnum::jump; }
    void ChangeClip(SkierClipEnum clip);

    // -- The user ------------------------------------------------------------------------------------------------
    void InputMove(float x, float y);
    void JumpFunc();
    void SceneQuit();
    void SkierStartClip(); // a moment of the first clip: the foot is on the board

    // -- The others ----------------------------------------------------------------------------------------------
    void Follow(SkierClipEnum clip); // once they stand on it
    void SkierStartClipAI();
    void AiPushTransform(Vector3 position, Quaternion rotation, Quaternion offset);

protected:
    void Created() override;
    void FixedStep() override;
    void AppPaused(bool isPaused) override;
    void Destroyed() override;

private:
    void Listen();
    void TakeControls(bool take);
    void GetOff();
    std::optional<engine::PhysicsHit> Ground(float reach = 0.25f) const;
    void Glide(float time);
    void Rise(float time);
    void EndJump();
    void Lean(float time);
    void TellPose(float time);

    float motorSpeedFactor = 5; // units a second
    float jumpTime = 0.6f, SpeedJump = 8;
    float slantAngleFactor = 4, aiFollowFactor = 10;
    Ref<Node> modelRoles, modelSki, rolePoint, FxModel;

    Ref<engine::RigidBody> rig;
    Ref<RoleBase> roles;
    bool m_isai = false;
    bool ismoveing = false;
    bool isVinReady = false; // the foot is on it
    Vector2 stick_;          // counts again after a jump
    Vector3 rotateAngle;
    float jumpTimeFlag = 0, jumpValue = 0; // seconds of rising; height in this step
    float slantAngle = 0, lerp = 0;        // how far it is to lean, and does

    struct Pose {
        Vector3 position;
        Quaternion rotation, offset;
        bool operator==(const Pose&) const = default;
    };
    Pose told_;                  // the pose that the others know
    std::optional<Pose> target_; // the pose that they have told, of somebody else
    float timer = 0;
    SkierClipEnum CurrentBallEnum = SkierClipEnum::none, skierdata = SkierClipEnum::none;
};
