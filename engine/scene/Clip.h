// Clip: values that change over time: the moves of people and things, faces, toasts, buttons that
// answer. Models bring theirs; a template writes small ones with its ClipPlayer:
//
//   ClipPlayer:
//     clips:
//       - name: like
//         curves:
//           - {node: Heart, field: scale, keys: [{at: 0, value: 1}, {at: 0.2, value: 1.3}]}
//           - {node: Heart, field: Icon.colour, keys: [{value: ink}, {at: 0.1, value: accent}]}
//         events: [{at: 0.2, call: OnLiked}]
#pragma once

#include "engine/base/Type.h"
#include "engine/scene/ClipKeys.h"

namespace engine {

struct ClipCurve : Record {
    DESCRIBED(ClipCurve)
    std::string node; // its path from the player's node; "" is that node
    // Of the node: position, angles, rotation, scale, active, anchoredPosition or size. Else a
    // described field of one of its behaviours, "colour" or "Icon.colour", or one of its mesh's blend
    // shapes: "blendShape.smile".
    std::string field;
    ClipKeys keys;
};

// Calls a described method of the behaviours on the player's node.
struct ClipEvent : Record {
    DESCRIBED(ClipEvent)
    float at = 0;
    std::string call;
    Text argument;
    Any value; // given instead by code, such as an object
};

ENUM(ClipLoop, Once, Loop, BackAndForth)

struct Clip : Record {
    DESCRIBED(Clip)
    std::string name;
    float length = 0; // 0: up to its last key or event
    ClipLoop loop = ClipLoop::Once;
    List<Shared<ClipCurve>> curves;
    List<Shared<ClipEvent>> events; // may be added while it plays

    float Length() const;
    // The moment that shows after `time` seconds of playing, in rounds if it loops.
    float Moment(double time) const;
    // Calls the events after `from` up to `to`, those at the very start too. Each round has them again.
    // Stops when `goesOn` says so, since an event may have started something else.
    void CallEvents(Node& node, double from, double to, const std::function<bool()>& goesOn) const;
};

} // namespace engine
