// Stamp: a picture to put onto something, which may be much smaller there than it is.
#pragma once

#include "engine/image/Image.h"
#include "engine/math/Vector.h"

#include <array>

namespace engine {

class Stamp {
public:
    Stamp() = default;
    explicit Stamp(Image picture);

    bool IsEmpty() const { return levels_.empty(); }
    float Aspect() const;    // its width for a height of 1
    int LongerSide() const { // in pixels
        return IsEmpty() ? 0 : std::max(levels_[0].Width(), levels_[0].Height());
    }

    // (0, 0) is its lower left corner, (1, 1) the upper right one. `pixels` are as many of the picture's as one of the
    // surface covers. Red, green, blue and how much it covers, from 0 to 1; nothing beyond its edges.
    std::array<float, 4> At(Vector2 place, float pixels) const;

private:
    std::vector<Image> levels_; // each half as large as the one before
};

} // namespace engine
