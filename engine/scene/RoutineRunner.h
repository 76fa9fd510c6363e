// RoutineRunner: the routines that run, for Behaviour and the frame.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class RoutineRunner {
public:
    // The first step runs now. `name` is another one by which it can be stopped.
    static void Start(const Routine& routine, const Behaviour& owner, std::string_view name = {});
    static void Stop(const Behaviour& owner);       // all of its routines
    static bool StopHidden(const Behaviour& owner); // whether some rest instead
    static void Stop(const Behaviour& owner, std::string_view name);
    static void Stop(const Routine& routine);
    static void LetRest(const Routine& routine); // see Resting.h
    static bool MayRest(const Routine& routine);

    // Goes on with those whose wait has ended.
    static void AfterFixedStep();
    static void AfterPerFrame();
    static void AtEndOfFrame();

private:
    using State = std::shared_ptr<RoutineState>;
    static std::vector<State>& Running(); // in the order of their starts, with some that have ended
    static void Run(bool (*isDue)(const RoutineState&));
    static void Advance(State routine);
    static void Wake(RoutineState& ended); // those that await it
    static void Stop(RoutineState& part);
    static void Clear(RoutineState& routine);
};

} // namespace engine
