// What pets do by themselves at home, for content/behaviours/pet.yaml: short tasks and conditions. The longer ones are in
// PetFollow.h, PetJumps.h and PetShows.h.
#pragma once

#include "engine/behaviour/Task.h"

namespace engine {
class Animator;
}

ENUM(PetState, Freedom, Follow, Idle) // Idle: the user is busy with it

class PetTask : public engine::Task {
    DESCRIBED(PetTask)
    void OnAwake() override;

protected:
    Ref<engine::Animator> ani;
};

class PetIdle final : public PetTask { // stands
    DESCRIBED(PetIdle)
    void OnStart() override;
};

class PetStateCheck final : public engine::Task {
    DESCRIBED(PetStateCheck)
    Status OnUpdate() override;
    engine::Variable<int> curState;
    PetState CheckPetState = PetState::Freedom;
};

class PetMasterDis final : public engine::Task { // fails when the user is further away
    DESCRIBED(PetMasterDis)
    Status OnUpdate() override;
    engine::Variable<Ref<Node>> Master;
    float CheckDis = 3;
};

// Vanishes, and comes out beside the user.
class PetPortal final : public engine::Task {
    DESCRIBED(PetPortal)
    void OnStart() override;
    Status OnUpdate() override;
    engine::Variable<Ref<Node>> Master;
    float PortalTime = 3;

private:
    float left_ = 0;
};
