/*
 * Carries a behaviour through its life. Follow compares what the node and the switch ask for with
 * what is so now, and sends Created, Enabled or Disabled for the difference; SetEnabled and
 * TellDestroyed only change a flag and leave the rest to it. Routines are handed to RoutineRunner,
 * with hasRoutines_ sparing the calls when there are none.
 */
#include "engine/scene/Behaviour.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneTree.h"
#include "engine/scene/Schedule.h"

namespace engine {

DESCRIBE(Behaviour, Object)

Behaviour::Behaviour() : node_(std::exchange(nextNode_, nullptr)) {
    // The constructor takes nextNode_ and clears it, so each setting serves one behaviour.
    if (!node_)
        throw Error("behaviours are made by Node::Add");
}

void Behaviour::SetEnabled(bool enabled) {
    enabled_ = enabled;
    Follow();
}

void Behaviour::Follow() {
    Ref<Behaviour> self(this);
    if (!created_ && !destroyed_ && node_->active_) {
        // Set before the call, so that a Follow from within Created doesn't send it again.
        created_ = true;
        Schedule::Notify(*this, "Created", &Behaviour::Created);
    }
    // Created may have ended this behaviour; after that no member may be touched.
    if (!self)
        return;
    bool running = enabled_ && created_ && !destroyed_ && node_->active_;
    // Stands before the early return, since a behaviour that was switched off can still have
    // routines to stop when its node turns inactive.
    if (hasRoutines_ && !node_->active_)
        hasRoutines_ = RoutineRunner::StopHidden(*this);
    if (running == running_)
        return;
    running_ = running;
    if (running) {
        Schedule::Add(*this);
        Schedule::Notify(*this, "Enabled", &Behaviour::Enabled);
    } else {
        Schedule::Remove(*this);
        Schedule::Notify(*this, "Disabled", &Behaviour::Disabled);
    }
}

void Behaviour::TellDestroyed() {
    if (std::exchange(destroyed_, true))
        return;
    // destroyed_ is set by now, so a running behaviour hears Disabled before Destroyed.
    Follow();
    if (created_)
        Schedule::Notify(*this, "Destroyed", &Behaviour::Destroyed);
}

void Behaviour::Ending() {
    TellDestroyed();
    StopAllRoutines();
    std::erase(node_->behaviours_, this);
    ++SceneTree::changes_;
}

Routine Behaviour::StartRoutine(Routine routine) { return StartNamed(std::move(routine), {}); }

Routine Behaviour::StartNamed(Routine routine, std::string_view name) {
    // An inactive node still accepts a routine that may rest; a destroyed behaviour accepts none.
    if ((!node_->active_ && !RoutineRunner::MayRest(routine)) || destroyed_) {
        Log::Error(std::string(GetType().Name()) + " can't start a routine: its node " +
                   node_->name_ + " is switched off");
        return {};
    }
    hasRoutines_ = true;
    RoutineRunner::Start(routine, *this, name);
    return routine;
}

Routine Behaviour::StartRoutine(std::string_view method, const Any& argument) {
    auto routine = CallMethod(*this, method, argument);
    if (!routine)
        throw Error(routine.error());
    return StartNamed(routine->As<Routine>(), method);
}

void Behaviour::StopRoutine(const Routine& routine) { engine::StopRoutine(routine); }

void Behaviour::StopRoutine(std::string_view method) { RoutineRunner::Stop(*this, method); }

void Behaviour::StopAllRoutines() {
    if (std::exchange(hasRoutines_, false))
        RoutineRunner::Stop(*this);
}

} // namespace engine
