/*
 * Works out which moment of a clip shows after some time of playing, and calls the events that
 * playing has passed. Both rest on Length, so a loop's round is as long as the given length or,
 * without one, lasts to the latest key or event.
 */
#include "engine/scene/Clip.h"

#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace engine {

DESCRIBE(ClipCurve, Record, FIELDS(node, field, keys))
DESCRIBE(ClipEvent, Record, FIELDS(at, call, argument))
DESCRIBE(Clip, Record, FIELDS(name, length, loop, curves, events))

float Clip::Length() const {
    float end = length;
    if (end > 0)
        return end;
    for (const auto& curve : curves)
        end = std::max(end, curve->keys.End());
    for (const auto& event : events)
        end = std::max(end, event->at);
    return end;
}

float Clip::Moment(double time) const {
    double end = Length();
    if (loop == ClipLoop::Once || end <= 0)
        return float(std::clamp(time, 0.0, end));
    // Going back and forth over 2 seconds, a time of 2.5 is round 1 and moment 0.5; odd rounds run
    // backwards, so it shows 1.5.
    double round = std::floor(time / end), moment = time - round * end;
    bool isBack = loop == ClipLoop::BackAndForth && std::fmod(std::abs(round), 2) == 1;
    return float(isBack ? end - moment : moment);
}

void Clip::CallEvents(Node& node, double from, double to,
                      const std::function<bool()>& goesOn) const {
    if (from == to)
        return;                    // the clip is held
    constexpr double slack = 1e-5; // sums of frame times fall a little short
    // Both ends move by the same slack, so neighbouring spans neither miss an event nor call it
    // twice. A start at 0 moves back instead, to take in events at 0.
    from = from == 0 ? -slack : from + slack;
    to += slack;
    double end = Length();
    std::vector<Shared<ClipEvent>> due; // the events may change what the clip has
    for (const auto& event : events) {
        double at = event->at;
        // Moves the event to its first round from here on: at 0.5 in a clip of 2 seconds, with
        // `from` at 3, it becomes 4.5.
        if (loop != ClipLoop::Once && end > 0)
            at += std::max(0.0, std::ceil((from - at) / end)) * end;
        if (at > from && at <= to)
            due.push_back(event);
    }
    for (const auto& event : due) {
        // Asked before each event, since the one before may have ended the playing.
        if (!goesOn())
            return;
        Any argument = event->value ? event->value : Any(event->argument);
        if (!node.Send(event->call, argument))
            Log::Error(Format("the clip {0} calls {1}, which nothing on the node {2} has", name,
                              event->call, node.Name()));
    }
}

} // namespace engine
