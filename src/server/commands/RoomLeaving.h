// RoomLeaving: under way from the user's farewell to the server's answer. Until then, whoever asks for the people in
// rooms may find the user among them. The answer is awaited for a moment only.
#pragma once

#include "core/events/Watcher.h"
#include "engine/base/PerWorld.h"

class RoomLeaving {
public:
    static constexpr Event<> Left{"RoomLeaving.Left"}; // maybe much later: the link was lost

    static void Begin() { *until_ = Clock::SinceStart() + Patience; }
    static void End() {
        *until_ = 0;
        Watcher::Dispatch(Left);
    }
    static bool IsUnderWay() { return Clock::SinceStart() < *until_; }

private:
    static constexpr double Patience = 2;
    static inline PerWorld<double> until_;
};
