// Clip: values that change over time, for toasts, fades and buttons that answer. A template writes
// it with its ClipPlayer:
//
//   ClipPlayer:
//     clips:
//       - name: like
//         curves:
//           - {node: Heart, field: scale, keys: [{at: 0, value: 1}, {at: 0.2, value: 1.3}]}
//           - {node: Heart, field: Icon.colour, keys: [{at: 0, value: ink}, {at: 0.1, value: "#F00"}]}
//         events: [{at: 0.2, call: OnLiked}]
#pragma once

#include "engine/base/Type.h"
#include "engine/scene/Tween.h"

namespace engine {

// One to four numbers: a number, yes or no, a vector or a colour. One alone stands for all parts of
// a vector, and for the turn of something flat.
struct ClipValue {
    float numbers[4] = {};
    int count = 0; // 0: not given
};
template <>
struct ValueTypeFor<ClipValue> {
    static const ValueType& Instance();
};

struct ClipKey : Record {
    DESCRIBED(ClipKey)
    float at = 0; // seconds from the start
    ClipValue value;
    Ease ease = Ease::Unset; // of the way to this key
    // Or the slopes with which the curve arrives at it and leaves it, in units a second.
    ClipValue arrive, leave;
};

struct ClipCurve : Record {
    DESCRIBED(ClipCurve)
    std::string node; // its path from the player's node; "" is that node
    // Of the node: position, angles, scale, active, anchoredPosition or size. Else a described field
    // of one of its behaviours: "colour" or "Icon.colour".
    std::string field;
    List<Shared<ClipKey>> keys; // in the order of their times

    ClipValue At(float time) const;
};

// Calls a described method of the behaviours on the player's node.
struct ClipEvent : Record {
    DESCRIBED(ClipEvent)
    float at = 0;
    std::string call;
    Text argument;
};

ENUM(ClipLoop, Once, Loop, BackAndForth)

struct Clip : Record {
    DESCRIBED(Clip)
    std::string name;
    float length = 0; // 0: up to its last key or event
    ClipLoop loop = ClipLoop::Once;
    List<Shared<ClipCurve>> curves;
    List<Shared<ClipEvent>> events;

    float Length() const;
};

} // namespace engine
