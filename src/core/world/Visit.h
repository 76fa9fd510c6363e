// Visit: one stay in a place: a room, a home, an editor, the hall of shows, a scene of the shop. However the user goes, it
// ends once, in Visit::End. What ends with it says so in its own area's Classes.cpp:
//
//   Visit::Ends(Visit::Doing, [] { BagToolCtr::GetInstance()->CleatList(); });
//   static PerVisit<Map<std::string, List<Film>>> seen; // by the screens' guids
#pragma once

#include "engine/base/PerWorld.h"

class Visit {
public:
    enum Moment {
        Doing,   // the others still see it end: what the user holds, spells, pets, open boards
        Goodbye, // to the room's server
        Scene,   // the scenes, their light, the avatar's place, what is being fetched for them
        Kept     // the main scene stands: bundles and caches
    };
    // Harmless when there is nothing to end: nobody says when a visit begins.
    using Step = void (*)();
    // Steps of one moment don't need each other's order: what does is one step. One that fails stops no other.
    static void Ends(Moment when, Step step);

    enum class Below {
        Nothing,
        Pages // the backdrop of pages that go on: the user may stand in a room below, and what is kept is shown there
    };
    // All but Kept, at once, then the values. A step that leads here again does nothing.
    static void End(Below below = Below::Nothing);
    static bool IsBackdrop(); // what ends, for steps that would reach below
    // For what follows an end: nothing, once the user has gone on to somewhere else.
    static Callback<> Then(const Callback<>& then);
    static std::function<bool()> Still(); // the same for a question: whether they are still there
    static void Empty(); // what is Kept, unless pages lie below; the main scene stands

private:
    template <class T>
    friend class PerVisit;
    static void Forgets(const std::function<void()>& forget);
    static void Take(Moment when);
};

// Used like PerWorld, with a shorter life.
template <class T>
class PerVisit {
public:
    PerVisit() {
        Visit::Forgets([this] { *value_ = T(); });
    }
    T& operator*() { return *value_; }
    T* operator->() { return &*value_; }

private:
    PerWorld<T> value_;
};
