/*
 * Runs timed events and calls repeated by frame, both driven by Loop. Each pass works on a copy of
 * its list, so callbacks may change the lists meanwhile.
 */
#include "games/stage/LoopMain.h"

namespace Mox_HL {

DESCRIBE(TimeEvent, Record)
DESCRIBE(LoopMain, Object)

void TimeEvent::Fire() {
    // Emptied before the call, so it fires once at most, even if the callback fires it again.
    if (auto complete = std::exchange(completehandle, nullptr))
        complete();
}

Shared<TimeEvent> LoopMain::AddTimeEvent(float seconds, const Callback<>& complete) {
    auto event = Create<TimeEvent>();
    event->duration = seconds;
    event->completehandle = complete;
    // Without a delay it fires before this returns, unless the clock stands still; then it waits
    // in the list.
    if (seconds <= 0 && Clock::FrameTime() > 0)
        event->Fire();
    else
        timeevents.insert(std::ranges::upper_bound(timeevents, event->duration, {},
                                                   [](auto& other) { return other->duration; }),
                          event);
    return event;
}

void LoopMain::ClearEvents() {
    for (auto& event : std::exchange(timeevents, {}))
        event->Clear();
}

// One call for each caller: a new one replaces the old. With `leaveOut` 2 it is called, skipped
// twice, then called again.
void LoopMain::RegTimerLoop(const Ref<Object>& caller, const Callback<>& call, int leaveOut) {
    RemoveTimerLoop(caller);
    auto data = Create<LoopData>();
    data->caller = caller;
    data->handle = call;
    data->refreshcount = leaveOut;
    loopdic.push_back(data);
}

void LoopMain::RemoveTimerLoop(const Ref<Object>& caller) {
    std::erase_if(loopdic, [&](auto& data) {
        if (data->caller != caller)
            return false;
        data->handle = nullptr; // it may be about to be called
        return true;
    });
}

void LoopMain::ClearTimerLoop() {
    for (auto& data : std::exchange(loopdic, {}))
        data->handle = nullptr;
}

void LoopMain::Clear() {
    ClearTimerLoop();
    ClearEvents();
}

// Whoever is called may add, remove and clear, and end the whole.
void LoopMain::Loop() {
    Ref<LoopMain> self = this;
    Repeat(loopdic);
    if (!self)
        return;
    std::erase_if(timeevents, [](auto& event) { return !event->IsPending(); });
    MoveOn(timeevents);
}

void LoopMain::Repeat(List<Shared<LoopData>> calls) {
    for (auto& data : calls) {
        if (data->refreshtime > 0) {
            --data->refreshtime;
            continue;
        }
        data->refreshtime = data->refreshcount;
        data->handle();
    }
}

void LoopMain::MoveOn(List<Shared<TimeEvent>> events) {
    // All are shortened before any fires: a callback may add an event, and its place is found by
    // search, which needs the list in order.
    for (auto& event : events)
        event->duration -= Clock::FrameTime();
    for (auto& event : events)
        if (event->duration < 0)
            event->Fire();
}

} // namespace Mox_HL
