/*
 * Brings work from other threads to the main thread, at once or after a delay, and starts work on
 * threads of its own. QueueOnMainThread() posts to the main thread, where Add() runs the action or
 * keeps it for PerFrame().
 */
#include "core/util/Loom.h"

#include "engine/base/MainThread.h"
#include "engine/scene/Frame.h"

#include <thread>

DESCRIBE(Loom, Behaviour)

void Loom::QueueOnMainThread(const Action& action, float time, const std::string& name) {
    // Copies what it needs, as the caller may have moved on by then. Current() and the list of
    // delayed actions are reached over there, so they need no lock here.
    engine::MainThread::Post([=] { Current()->Add(action, time, name); });
}

void Loom::RunAsync(const Action& a) {
    std::thread([a] {
        try {
            a();
        } catch (const std::exception& error) { // one that leaves a thread ends the program
            engine::MainThread::Post(
                [text = std::string(error.what())] { Log::Error("RunAsync: " + text); });
        }
    }).detach();
}

Ref<Loom> Loom::Current() {
    // Relies on Created() setting _current while the component is added.
    if (!_current)
        Create<Node>("Loom")->Add<Loom>();
    return _current;
}

void Loom::Created() {
    if (_current)
        Destroy(&ThisNode());
    else
        _current = this;
}

void Loom::Add(const Action& action, float time, const std::string& name) {
    // A named action is dropped while one of the same name waits; those without a name are all
    // taken.
    if (!name.empty() && std::ranges::count(_delayed, name, &DelayedQueueItem::name) > 0)
        return;
    if (time == 0)
        engine::Guarded("Queued Exception: ", action);
    else
        _delayed.push_back({Clock::Now() + time, action, name});
}

void Loom::PerFrame() {
    // Due actions leave the list before they run, since they may add to it. Their names are free
    // by then, so an action can queue itself again.
    std::vector<DelayedQueueItem> due;
    std::erase_if(_delayed, [&](const DelayedQueueItem& item) {
        if (item.time > Clock::Now())
            return false;
        due.push_back(item);
        return true;
    });
    for (const DelayedQueueItem& item : due)
        engine::Guarded("Delayed Exception:", item.action);
}
