/*
 * Draws a centred row of dots whose widths and colours follow a fractional page, and tells the
 * layout how much room they want. The setters skip unchanged values; a new count changes the
 * wished width and so dirties the layout too, while a new page only needs a redraw.
 */
#include "engine/controls/PageDots.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(PageDots, Visual, FIELDS(count_, page_, rest_), METHODS(SetCount, SetPage))

PageDots::PageDots()
    : size_(Theme::Current().lengths["page_dot.0"]), long_(Theme::Current().lengths["page_dot.1"]),
      gap_(Theme::Current().lengths["tight"]), rest_(Theme::Current().colours["rest"]) {
    SetTakesPointer(false);
}

void PageDots::SetCount(int count) {
    if (count == count_)
        return;
    count_ = count;
    SetDirty();
    SetLayoutDirty();
}

void PageDots::SetPage(float page) {
    if (page == page_)
        return;
    page_ = page;
    SetDirty();
}

SizeWish PageDots::Wish(Axis axis) const {
    float across = count_ > 0 ? (count_ - 1) * (size_ + gap_) + long_ : 0;
    float size = axis == Axis::Horizontal ? across : size_;
    return {.least = size, .preferred = size};
}

void PageDots::Draw(Paint& paint) {
    if (count_ < 2)
        return;
    Vector2 at = Area().Centre() - Vector2{Wish(Axis::Horizontal).preferred, size_} / 2;
    for (int i = 0; i < count_; ++i) {
        // At page 1.25 dot 1 gets 0.75 and dot 2 gets 0.25. Between two pages the shares add up to
        // 1, so the row keeps the width from Wish.
        float current = std::max(0.0f, 1 - std::abs(float(i) - page_));
        Rect dot{at.x, at.y, Lerp(size_, long_, current), size_};
        paint.Add({.area = dot,
                   .colour = engine::Colour::Lerp(rest_, Colour(), current),
                   .radii = size_ / 2});
        at.x += dot.width + gap_;
    }
}

} // namespace engine
