// NPCChecks: what people of a scene find out in the trees of content/behaviours.
#pragma once

#include "engine/behaviour/Task.h"

// Something stands before them.
class NPCTriggerCheck final : public engine::Task {
    DESCRIBED(NPCTriggerCheck)
    Status OnUpdate() override;

    float CheckDistance = 1, Height = 1;
};

// Somebody has come near: twice for each time that they do.
class NPCDisCheck final : public engine::Task {
    DESCRIBED(NPCDisCheck)
    Status OnUpdate() override;

    float dis = 0;
    engine::Variable<Ref<Node>> target; // the user, unless it is tied to somebody else

private:
    bool wasAway_ = true;
    int count = -1;
};

class NPCAutoMoveCheck final : public engine::Task {
    DESCRIBED(NPCAutoMoveCheck)
    Status OnUpdate() override;
};
class NPCPathCheck final : public engine::Task {
    DESCRIBED(NPCPathCheck)
    Status OnUpdate() override;
};

class RobotTypeConditional final : public engine::Task {
    DESCRIBED(RobotTypeConditional)
    Status OnUpdate() override { return RobotType == 1 ? Status::Failure : Status::Success; }

    engine::Variable<int> RobotType;
};

// -- Whether a variable is so ----------------------------------------------------------------------------------------

class IsMasterControl final : public engine::Task {
    DESCRIBED(IsMasterControl)
    Status OnUpdate() override { return BoolValue ? Status::Success : Status::Failure; }
    engine::Variable<bool> BoolValue;
};
class IsFollow final : public engine::Task {
    DESCRIBED(IsFollow)
    Status OnUpdate() override { return InFollowing ? Status::Success : Status::Failure; }
    engine::Variable<bool> InFollowing;
};
class IsMoving final : public engine::Task {
    DESCRIBED(IsMoving)
    Status OnUpdate() override { return CanMove ? Status::Success : Status::Failure; }
    engine::Variable<bool> CanMove;
};
class IsGround final : public engine::Task {
    DESCRIBED(IsGround)
    Status OnUpdate() override { return OnGround ? Status::Success : Status::Failure; }
    engine::Variable<bool> OnGround;
};

// These three succeed while it isn't so.
class IsJumping final : public engine::Task {
    DESCRIBED(IsJumping)
    Status OnUpdate() override { return InJump ? Status::Failure : Status::Success; }
    engine::Variable<bool> InJump;
};
class IsRotating final : public engine::Task {
    DESCRIBED(IsRotating)
    Status OnUpdate() override { return InRotating ? Status::Failure : Status::Success; }
    engine::Variable<bool> InRotating;
};
class CheckDoThing final : public engine::Task {
    DESCRIBED(CheckDoThing)
    Status OnUpdate() override { return InDoing ? Status::Failure : Status::Success; }
    engine::Variable<bool> InDoing;
};
