// PetJumps: half a step ahead and onto something, or down from it.
#pragma once

#include "engine/physics/Physics.h"
#include "inventory/pets/PetTasks.h"

class PetJump : public PetTask {
    DESCRIBED(PetJump)
    void OnStart() override;
    Status OnUpdate() override;
    void OnEnd() override;
    engine::Variable<bool> isJumping;

    // What a pet would stand on there: the seat of a chair, not its back.
    static std::optional<engine::PhysicsHit> GroundAt(Vector3 place);

protected:
    virtual std::optional<float> Height(Vector3 place) const = 0; // none: it doesn't jump

private:
    Vector3 start_, end_;
    float time_ = 0;
    bool isMine_ = false; // the jump under way is this one
};

class PetJumpUp final : public PetJump {
    DESCRIBED(PetJumpUp)
    void OnEnd() override;
    engine::Variable<Ref<Node>> Trigger; // onto that
    engine::Variable<bool> canRun;

protected:
    std::optional<float> Height(Vector3 place) const override;
};

class PetJumpDown final : public PetJump {
    DESCRIBED(PetJumpDown)

protected:
    std::optional<float> Height(Vector3 place) const override;
};
