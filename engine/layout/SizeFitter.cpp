/*
 * Sets the node's own width or height from the combined wish of its behaviours. Layout.cpp calls
 * Apply after the node's layout has measured its children, so that fresh wish is what the fitter
 * sees.
 */
#include "engine/layout/SizeFitter.h"

#include "engine/base/Type.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(SizeFitter, Behaviour, FIELDS(width_, height_))

SizeFitter::SizeFitter() { ThisNode().AddRectangle(); }

void SizeFitter::Enabled() {
    // Comes before the mark, because MarkLayout passes over a node that has neither layout nor
    // fitter.
    ThisNode().Rectangle().parts.fitter = this;
    MarkLayout(ThisNode());
}

void SizeFitter::Disabled() { ThisNode().Rectangle().parts.fitter = nullptr; }

void SizeFitter::Mark() {
    if (IsRunning())
        MarkLayout(ThisNode());
}

void SizeFitter::SetWidth(Fit fit) {
    width_ = fit;
    Mark();
}

void SizeFitter::SetHeight(Fit fit) {
    height_ = fit;
    Mark();
}

void SizeFitter::Apply(Axis axis) {
    Fit fit = axis == Axis::Horizontal ? width_ : height_;
    SizeWish wish = SizeWishOf(ThisNode(), axis);
    // Preferred never goes below the least size; with 40 at least and no preferred wish it gives
    // 40. Without either wish the size stays negative and the rectangle is left alone.
    float size = fit == Fit::Preferred ? std::max(wish.least, wish.preferred) : wish.least;
    if (fit == Fit::Free || size < 0)
        return;
    if (axis == Axis::Horizontal)
        ThisNode().Rectangle().SetWidth(size);
    else
        ThisNode().Rectangle().SetHeight(size);
}

} // namespace engine
