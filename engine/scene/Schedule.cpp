/*
 * Calls the behaviours for the three stages of a frame from one list per stage. The type's
 * notifications decide which lists Add puts a behaviour in, and Remove leaves a gap instead of
 * moving others. Run first makes the outstanding first runs, then walks its list, and closes the
 * gaps at the end.
 */
#include "engine/scene/Schedule.h"

#include "engine/base/Type.h"

namespace engine {

Schedule::List Schedule::lists_[3];
std::vector<Ref<Behaviour>> Schedule::firstRuns_;

// The index is shared: the same number stands for a stage here, in lists_ and in a behaviour's
// listedAt_.
static constexpr unsigned Heard[3] = {Behaviour::HearsFixedStep, Behaviour::HearsPerFrame,
                                      Behaviour::HearsLateFrame};

void Schedule::Add(Behaviour& behaviour) {
    unsigned heard = behaviour.GetType().Notifications();
    for (int number = 0; number < 3; ++number)
        if (heard & Heard[number]) {
            auto& items = lists_[number].items;
            behaviour.listedAt_[number] = int(items.size());
            items.push_back(&behaviour);
        }
    if (heard & Behaviour::HearsFirstRun && !behaviour.firstRun_)
        firstRuns_.emplace_back(&behaviour);
}

void Schedule::Remove(Behaviour& behaviour) {
    for (int number = 0; number < 3; ++number)
        if (int& place = behaviour.listedAt_[number]; place >= 0) {
            // Erasing here would shift items under a Run in progress and make the other
            // behaviours' places wrong. The place -1 means not listed.
            lists_[number].items[place] = nullptr;
            lists_[number].hasGaps = true;
            place = -1;
        }
}

void Schedule::FirstRuns() {
    // The size is read anew each time, as a FirstRun may add behaviours, which then get theirs in
    // this loop too.
    for (std::size_t i = 0; i < firstRuns_.size(); ++i) {
        Behaviour* behaviour = firstRuns_[i].Get();
        if (!behaviour || !behaviour->running_ || behaviour->firstRun_)
            continue;
        // Set before the call, so that Add doesn't queue it again meanwhile.
        behaviour->firstRun_ = true;
        Notify(*behaviour, "FirstRun", &Behaviour::FirstRun);
    }
    firstRuns_.clear();
}

template <auto Notification>
void Schedule::Run(int number, std::string_view name) {
    FirstRuns();
    List& list = lists_[number];
    std::size_t count = list.items.size(); // those that join from here on wait for the next time
    for (std::size_t i = 0; i < count; ++i) {
        Behaviour* behaviour = nullptr;
        try {
            // The inner loop shares the index, so one try covers many calls. If item 2 throws, it
            // is logged and the outer loop goes on with item 3.
            for (; i < count; ++i)
                if ((behaviour = list.items[i]))
                    (behaviour->*Notification)();
        } catch (...) {
            LogCaught(NameOf(*behaviour, name));
        }
    }
    if (!std::exchange(list.hasGaps, false))
        return;
    std::erase(list.items, nullptr);
    // Closing the gaps moved the items, so each has to learn its new place for Remove.
    for (std::size_t i = 0; i < list.items.size(); ++i)
        list.items[i]->listedAt_[number] = int(i);
}

void Schedule::FixedStep() { Run<&Behaviour::FixedStep>(0, "FixedStep"); }
void Schedule::PerFrame() { Run<&Behaviour::PerFrame>(1, "PerFrame"); }
void Schedule::LateFrame() { Run<&Behaviour::LateFrame>(2, "LateFrame"); }

std::string Schedule::NameOf(const Behaviour& behaviour, std::string_view notification) {
    return std::string(behaviour.GetType().Name()) + "." + std::string(notification);
}

} // namespace engine
