/*
 * Holds sizes set by hand and hands them out as a wish for one axis at a time. Each setter stores
 * its value and marks the layout, which reads the wish again when it is next worked out.
 */
#include "engine/layout/LayoutSize.h"

#include "engine/base/Type.h"
#include "engine/layout/Layout.h"

namespace engine {

DESCRIBE(LayoutSize, Behaviour, FIELDS(least_, preferred_, flexible_, margin_, ignored_))

LayoutSize::LayoutSize() { ThisNode().AddRectangle(); }
void LayoutSize::Enabled() { Mark(); }
void LayoutSize::Disabled() { Mark(); }

void LayoutSize::Mark() { MarkLayout(ThisNode()); }

void LayoutSize::SetLeast(Vector2 size) {
    least_ = size;
    Mark();
}

void LayoutSize::SetPreferred(Vector2 size) {
    preferred_ = size;
    Mark();
}

void LayoutSize::SetFlexible(Vector2 shares) {
    flexible_ = shares;
    Mark();
}

void LayoutSize::SetMargin(Vector4 margin) {
    margin_ = margin;
    Mark();
}

void LayoutSize::SetIgnored(bool ignored) {
    ignored_ = ignored;
    Mark();
}

// Negative values pass through unchanged, so SizeWishOf skips them and lets other behaviours of
// the node decide that part.
SizeWish LayoutSize::Wish(Axis axis) const {
    if (axis == Axis::Horizontal)
        return {least_.x, preferred_.x, flexible_.x};
    return {least_.y, preferred_.y, flexible_.y};
}

} // namespace engine
