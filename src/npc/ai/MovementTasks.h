// MovementTasks: steps by which trees of content/behaviours let somebody stroll about. They go together by variables:
// CanMove, MoveTime (seconds since the last stop), isRotating and so on.
#pragma once

#include "engine/behaviour/Task.h"

namespace engine {
class Animator;
}

class WalkForwardAction final : public engine::Task {
    DESCRIBED(WalkForwardAction)
    Status OnUpdate() override;

    engine::Variable<bool> CanMove;
    engine::Variable<float> MoveTime;
    float Speed = 0;
};

class MoveTowardsAction final : public engine::Task {
    DESCRIBED(MoveTowardsAction)
    void OnStart() override;
    Status OnUpdate() override;

    float speed = 3;
    engine::Variable<Ref<Node>> target; // none: straight on
};

class RotateAction final : public engine::Task {
    DESCRIBED(RotateAction)
    void OnStart() override;
    Status OnUpdate() override;
    void OnEnd() override;

    int eular = 0;    // degrees
    float speed = 20; // degrees a second
    engine::Variable<bool> canRun, isRotating;

private:
    Ref<engine::Animator> ani;
    std::optional<float> left_; // degrees, while this is the one that turns
};

class RestartMove final : public engine::Task {
    DESCRIBED(RestartMove)
    void OnStart() override;

    engine::Variable<bool> CanMove;
    engine::Variable<float> MoveTime;
};

class StopMove final : public engine::Task {
    DESCRIBED(StopMove)
    void OnStart() override;

    engine::Variable<bool> CanMove;
    engine::Variable<float> MoveTime;
};

// Stops them when they have walked for so long.
class IsTriggerMovementEvent final : public engine::Task {
    DESCRIBED(IsTriggerMovementEvent)
    Status OnUpdate() override;

    engine::Variable<float> MoveTime;
    engine::Variable<bool> CanMove;
    float TriggerTimeInterval = 0; // seconds
};

// -- What is there ---------------------------------------------------------------------------------------------------

class CheckGround final : public engine::Task {
    DESCRIBED(CheckGround)
    Status OnUpdate() override;

    float CheckDistance = 0.1f;
    engine::Variable<bool> OnGround;
};

// Something that people placed, and low enough to jump onto.
class CheckHeight final : public engine::Task {
    DESCRIBED(CheckHeight)
    void OnStart() override;
    Status OnUpdate() override;

    engine::Variable<Ref<Node>> Target;
    float maxHeight = 0, curObjectHeight = 0;
    bool canJump = false;
};

class CanSeeObject final : public engine::Task {
    DESCRIBED(CanSeeObject)
    Status OnUpdate() override;

    float CheckDistance = 1;
    Text CheckObjectName; // what stands there
    engine::Variable<Ref<Node>> SeeObject;
    engine::Variable<bool> CanRun;
};
