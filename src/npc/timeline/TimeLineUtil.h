// TimeLineUtil: chance and sizes, for timelines.
#pragma once

#include "engine/math/Box.h"

class TimeLineUtil {
public:
    // The places of `count` of them; heavy ones come more often.
    static std::vector<int> WeightRandom(const std::vector<float>& weights, int count);
    static engine::Box GetBounds(const Ref<Node>& thing); // of all that shows; empty for nothing
};
