/*
 * Runs what other areas have registered for the end of a visit, moment by moment, then sets each
 * PerVisit value back to its default. A count of the ends with nothing below lets later callbacks
 * find out whether their visit still goes on.
 */
#include "core/world/Visit.h"

#include "engine/scene/Frame.h"

#include <algorithm>

struct Ending {
    Visit::Moment when;
    Visit::Step step;
    bool operator==(const Ending&) const = default;
};
// Built on the first call, so that static objects in other files can register before this file's
// own statics are ready.
static std::vector<Ending>& Endings() {
    static std::vector<Ending> endings;
    return endings;
}
static std::vector<std::function<void()>>& Values() {
    static std::vector<std::function<void()>> values;
    return values;
}

struct Ends {
    bool isUnderWay = false;
    int count = 0; // of those with nothing below
    Visit::Below below{};
};
static PerWorld<Ends> now;

void Visit::Ends(Moment when, Step step) {
    if (std::ranges::find(Endings(), Ending{when, step}) == Endings().end())
        Endings().push_back({when, step});
}

void Visit::Forgets(const std::function<void()>& forget) { Values().push_back(forget); }

void Visit::Take(Moment when) {
    for (const auto& [moment, step] : Endings())
        if (moment == when)
            engine::Guarded("the end of a visit", step);
}

void Visit::End(Below below) {
    // A step that calls End again comes back here at once; otherwise the steps would run inside
    // themselves.
    if (std::exchange(now->isUnderWay, true))
        return;
    now->below = below;
    Take(Doing);
    // An end over pages leaves the count alone, so callbacks from Then made earlier still run
    // after it.
    if (below == Below::Nothing) {
        ++now->count;
        Take(Goodbye);
    }
    Take(Scene);
    for (const auto& forget : Values())
        forget();
    now->isUnderWay = false;
}

bool Visit::IsBackdrop() { return now->below == Below::Pages; }

std::function<bool()> Visit::Still() {
    return [count = now->count] { return count == now->count; };
}
Callback<> Visit::Then(const Callback<>& then) {
    return [then, isStill = Still()] {
        if (isStill())
            then();
    };
}

void Visit::Empty() {
    if (!IsBackdrop())
        Take(Kept);
}
