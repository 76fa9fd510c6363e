// RideMoveHandle: moves a thing that people ride on. The rider sits on the node "seat" of its model; the joystick
// turns and drives it as a body with weight, which bumps into things and falls. Somebody else's goes where they say.
#pragma once

#include "components/rides/TakeRideSaveData.h"
#include "core/util/Latest.h"
#include "engine/physics/ContactHandler.h"

class Ai;
class RoleBase;
namespace engine {
class Animator;
class RigidBody;
class SoundSource;
struct Clip;
} // namespace engine
namespace Protos {
struct TakeRideSync;
}

class RideMoveHandle final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(RideMoveHandle)
    using Data = ObjComponentConfig::TakeRideSaveData;
    using Segment = ObjComponentConfig::TakeRideAnimatorSegment;
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };

    bool Enter(const Shared<Data>& record); // false: its model has no seat
    void EnableControl(bool enable);        // the user gets on or off
    void EnableControl(bool enable, const Ref<Ai>& ai);
    void ForgetRider(); // their avatar is gone

    // -- The user ------------------------------------------------------------------------------------------------
    void SetInput(float x, float y);
    void Jump();

    // -- The others ----------------------------------------------------------------------------------------------
    // None if it makes no sense.
    static std::optional<Pose> ReadPose(const Protos::TakeRideSync& message);
    void PlaceAt(const Pose& pose);
    void ExcuteNetSync(float speed, const Pose& pose, const Ref<Ai>& ai);
    void JumpEnd() { isJump = false; }

    // Of the user or somebody else:
    void JumpStart(const Ref<RoleBase>& rider);
    bool isInput = false; // the rider steers
    bool isJump = false;
    float currentSpeed() const { return currentSpeed_; }
    void OnTriggerEnter(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void FixedStep() override;
    void AppPaused(bool isPaused) override;
    void Destroyed() override;

private:
    void GetHeavy();
    void Seat(RoleBase& role);
    void Unseat(RoleBase& role);
    void Release();
    void StandOnGround();
    void Drive(float time);
    void Follow(float time);
    void Land();
    void StayInWorld();
    void Tell(float speed, bool leaps) const;
    void HandleAnimations(float speed, const Ref<RoleBase>& role);
    void SwitchAnimator(const Shared<Segment>& segment, const Ref<RoleBase>& role);
    void PlaySound(const Shared<Segment>& segment);
    void DownLoadAction(const std::string& name,
                        std::function<void(const Shared<engine::Clip>&)> then);
    void OpenBarriers();

    Shared<Data> takeRideSaveData;
    Ref<Node> seat_;
    Ref<engine::Animator> m_animator;
    Ref<engine::RigidBody> _rideRigibody;
    Ref<engine::SoundSource> _playSound;
    bool m_isEnableControll = false; // the user rides
    float currentSpeed_ = -1;
    Vector2 stick_;
    float timeer = 0; // until the others hear of it again
    Vector3 stood_;   // the last place with something below
    Ref<Ai> ai_;
    Pose target_;
    double heard_ = 0; // when they last told of it
    Shared<Segment> shown_;
    Latest clip_{this};
    std::vector<Ref<engine::Collider>> TriggerCollider; // barriers that are closed for it
};
