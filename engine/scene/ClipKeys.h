// ClipKeys: the keys of one curve in the order of their times. Numbers stand beside numbers, since
// a room full of people reads thousands of curves a frame.
#pragma once

#include "engine/base/Value.h"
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

struct ClipKey {
    float at = 0; // seconds from the start
    ClipValue value;
    Ease ease = Ease::Unset; // of the way to this key
    // In place of `ease`: the slopes with which the curve arrives at the key and leaves it, in units a second.
    ClipValue arrive, leave;
};

class ClipKeys {
public:
    ClipKeys() = default;
    ClipKeys(std::initializer_list<ClipKey> keys) {
        for (const ClipKey& key : keys)
            Add(key);
    }

    void Add(const ClipKey& key); // after those of its time
    int Count() const { return int(times_.size()); }
    ClipKey operator[](int index) const;
    float End() const { return times_.empty() ? 0 : times_.back(); }
    int Parts() const { return parts_; } // numbers a key

    ClipValue At(float time) const; // not given where there are no keys
    // Writes Parts() numbers. `near` is a guess of the key before `time` and becomes the right one:
    // the curves of a clip mostly share their times.
    void Sample(float time, int& near, float* numbers) const;

private:
    void Widen(int parts);

    int parts_ = 0;
    std::vector<float> times_, values_;
    std::vector<Ease> eases_; // none while all are linear
    // Those of arriving, then those of leaving; none while no key has any.
    std::vector<float> slopes_;
};
template <>
struct ValueTypeFor<ClipKeys> {
    static const ValueType& Instance();
};

} // namespace engine
