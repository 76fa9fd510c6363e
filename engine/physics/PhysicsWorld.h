// PhysicsWorld: everything that the physics of one world consists of. It works in the fixed step, after
// the behaviours.
#pragma once

#include "engine/physics/Contacts.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/TriggerPairs.h"

namespace engine {

class PhysicsWorld {
public:
    static PhysicsWorld& Get(); // begins with the first collider, body or question
    PhysicsWorld();

    void Leave(const Collider& gone); // ends its contacts

    ColliderTable colliders;
    Simulation simulation{colliders};

private:
    void BeginFrame();
    void Step();

    TriggerPairs triggers_;
    Contacts contacts_;
    int stepsLeft_ = 0; // of this frame
    long stepsDone_ = 0;
};

} // namespace engine
