#include "engine/physics/PhysicsWorld.h"

#include "engine/base/PerWorld.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

namespace engine {

static long StepsDue() { return long((Clock::Now() + 1e-6) / Clock::FixedStep); }

// How far the next step is on its way.
static float PartOfStep() { return float(Clock::Now() / Clock::FixedStep - double(StepsDue())); }

PhysicsWorld& PhysicsWorld::Get() {
    static PerWorld<PhysicsWorld> world;
    return *world;
}

PhysicsWorld::PhysicsWorld() : stepsDone_(StepsDue()) {
    OnStage(Stage::Input, {[this] { BeginFrame(); }});
    OnStage(Stage::FixedStep, {[this] { Step(); }});
}

// What is shown between two steps stands exactly in its place while steps run.
void PhysicsWorld::BeginFrame() {
    stepsLeft_ = int(StepsDue() - std::exchange(stepsDone_, StepsDue()));
    simulation.ShowBetween(stepsLeft_ > 0 ? 1 : PartOfStep());
}

void PhysicsWorld::Leave(const Collider& gone) {
    triggers_.Leave(gone);
    contacts_.Leave(gone);
}

void PhysicsWorld::Step() {
    simulation.Step();
    triggers_.Find(simulation);
    contacts_.Find(simulation.World());
    colliders.StepDone();
    triggers_.Tell();
    contacts_.Tell();
    if (--stepsLeft_ <= 0)
        simulation.ShowBetween(PartOfStep());
}

} // namespace engine
