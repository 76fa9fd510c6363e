// SugerPlayer: the user's avatar in the obstacle race: a body with weight that runs, jumps, dives and slides, is thrown about by
// what stands on the course, and gets up again. SugarGame puts it in the place of the ordinary Player.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "engine/scene/Tween.h"
#include "player/Player.h"

class SugarEffectCtr;
class SugarHuashuiPath;
class SugarInputModule;
class SugarPlayerRecordModule;
class SugarRBModule;
namespace ObjComponentConfig {
class BuffTriggerComponentData;
class FlyPathComponentData;
class TriggerEventComponentData;
} // namespace ObjComponentConfig
namespace engine {
class CapsuleCollider;
class RigidBody;
} // namespace engine

class SugerPlayer final : public Player, public engine::ContactHandler {
    DESCRIBED(SugerPlayer)

    void Normal(); // stands still, upright and under control, whatever it was at
    void SetEnableCharacterController(bool on) override;
    bool HasBody() const override { return !isHeld_; }

    // In the air it is remembered for the landing, or, once a while after a jump, a dive.
    void Jump() override;
    void StartHuati();                      // slides, along the course's slide if it has one
    void EndHuati(const std::string& push); // "1" throws it on
    bool CheckControl() const { return state_ == State::Free; }

    // -- What happens to it ----------------------------------------------------------------------------------------------------
    void Death();
    void BeHit(const Callback<>& done);
    void BeBigHit(Vector3 point, Vector3 impulse); // knocked flying
    void AddForce(Vector3 speed) override;
    void JumpByForce(Vector3 push) override;
    void TriggerGameComponent(Trigger trigger,
                              const Shared<ObjComponentConfig::ComponentData>& data) override;

    // -- Recording a run, for robots: see SugarPlayerRecordModule ----------------------------------------------------------
    void StartRecordAction();
    void EndRecordAction();
    void PlayRecordAction();
    Protos::SyncUserPosition GetSyncUserPosition() override;

    bool inHuati = false; // slides
    Ref<engine::RigidBody> Rigid;
    Ref<SugarInputModule> inputModule;
    Ref<SugarRBModule> rbModule;
    Shared<SugarEffectCtr> effectCtr;
    Shared<SugarPlayerRecordModule> recordModule;
    Shared<SugarHuashuiPath> huashui; // of the course where it last slid
    Callback<> BeHitGroundAction;     // at the next touch of the ground, while it lies

    // -- The ordinary ways to move and to show it -----------------------------------------------------------------------------
    void StopMove() override { StopMoveNoAciton(); }
    void ToMoveAni(bool) override {}

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

protected:
    void Created() override;
    void FirstRun() override;
    void Destroyed() override;
    void FixedStep() override;
    void PerFrame() override;
    void LateFrame() override;

private:
    enum class State {
        Free,
        Pushed, // by a spring
        Flies,  // along a path
        Hit,    // staggers
        Dies,
        Knocked, // limp; for a while no ground ends that
        Falls,   // until it touches the ground
        Lies
    };
    void Enter(State state, double seconds);
    void NextState();
    bool CanBeThrown() const {
        return !isHeld_ && (state_ == State::Free || state_ == State::Pushed);
    }
    void LieDown();
    void GetUp();

    // -- Its body, in SugerPlayerMovement.cpp -------------------------------------------------------------------------------------
    bool CanSteer() const;
    bool IsLimp() const { return state_ >= State::Knocked; }
    void WatchLimp();
    void FeelGround();
    void Land();
    void LeaveGround();
    void Run(Vector3 steered);
    void Slide(Vector3 steered);
    void Accelerate();
    void Move();
    void Turn(Vector3 ahead, float pace);
    void Fall();
    void ShowMove();

    // -- The course, in SugerPlayerHazards.cpp --------------------------------------------------------------------------------------
    void OnCourseEvent(const Shared<ObjComponentConfig::TriggerEventComponentData>& event);
    void StartFly(const Shared<ObjComponentConfig::FlyPathComponentData>& path);
    void EndFly(Vector3 ahead);

    State state_ = State::Free;
    bool isHeld_ = false; // by a ladder or a bench, say
    double until_ = 0;    // when a state that ends by itself does
    Ref<engine::CapsuleCollider> baseCollider;
    Callback<> afterHit_;
    Shared<ObjComponentConfig::FlyPathComponentData> path_; // along which it flies
    engine::Tween flight_, turn_;

    struct Ground {
        Vector3 normal = Vector3::Up;
        float gap = 0; // below its feet
        float friction = 0.6f;
        Ref<Node> carrier; // takes along who stands on it when it moves
        Vector3 place, at; // where it stands there, and in the world
    };
    std::optional<Ground> ground_;
    double lastGround_ = 0;
    Vector3 place_; // after the last step
    Vector3 way_;   // a second, by its own legs
    float jumpTime_ = 0;

    // Times from which, or until which, something may be.
    double steersFrom_ = 0, leavesUntil_ = 0, jumpsUntil_ = 0, divesFrom_ = Never;
    static constexpr double Never = 1e12;

    float huatiSpeed = 15;
    Vector3 slideWay_;

    Shared<ObjComponentConfig::BuffTriggerComponentData> buff_; // the one that makes it faster now
    float buffLeft_ = 0;                                        // seconds
};
