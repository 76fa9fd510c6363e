// Measured: tells layouts how large something wants to be. Texts, pictures, layouts and LayoutSize
// implement it; of several on one node the highest priority counts, then the largest wish.
#pragma once

namespace engine {

enum class Axis { Horizontal, Vertical };

// A negative value is no wish.
struct SizeWish {
    float least = -1;     // it never gets less
    float preferred = -1; // gets it when there is room
    float flexible = -1;  // its share of what is left over
};

class Measured {
public:
    virtual ~Measured() = default;

    // Widths are asked first. When heights are asked, the rectangle has its new width.
    virtual SizeWish Wish(Axis axis) const = 0;
    virtual int WishPriority() const { return 0; }
};

} // namespace engine
