/*
 * Places children one after another along one axis and each by itself across it. Measure adds up
 * the children's wishes along the line, takes the largest across it, and stores the result with
 * padding and gaps in wishes_. Arrange then compares the node's real size with that stored wish,
 * so Measure must have run for the same axis before. Both get a child's wish from WishOf, which
 * already contains its margin.
 */
#include "engine/layout/RowLayout.h"

#include "engine/base/Type.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(LineLayout, LayoutGroup,
         FIELDS(gap_, controlsWidth_, controlsHeight_, expandsWidth_, expandsHeight_, reversed_))
DESCRIBE(RowLayout, LineLayout)
DESCRIBE(ColumnLayout, LineLayout)

namespace {

struct Margin {
    float before = 0, after = 0;
    float Both() const { return before + after; }
};
// `before` is the left or top side and `after` the right or bottom one, in the direction in which
// children are placed.
Margin MarginOf(const class Rectangle& child, Axis axis) {
    auto size = child.ThisNode().Get<LayoutSize>();
    if (!size)
        return {};
    Vector4 sides = size->Margin();
    return axis == Axis::Horizontal ? Margin{sides.x, sides.z} : Margin{sides.w, sides.y};
}

} // namespace

// What a child takes at least, best and of what is left over, with its margin.
SizeWish LineLayout::WishOf(const class Rectangle& child, Axis axis) const {
    float size = child.SizeAlong(axis);
    SizeWish wish{size, size, 0};
    if (Controls(axis)) {
        SizeWish own = SizeWishOf(child.ThisNode(), axis);
        bool wishes = own.least >= 0 || own.preferred >= 0 || own.flexible >= 0;
        // A child without any wish keeps its size here, unless the line expands: then it starts
        // from 0 and gets its room from its share alone.
        if (wishes || Expands(axis)) // others keep their size
            wish = {std::max(0.0f, own.least), std::max({0.0f, own.least, own.preferred}),
                    std::max(0.0f, own.flexible)};
    }
    if (Expands(axis))
        wish.flexible = std::max(1.0f, wish.flexible);
    float margin = MarginOf(child, axis).Both();
    wish.least += margin;
    wish.preferred += margin;
    return wish;
}

void LineLayout::Measure(Axis axis) {
    SizeWish all{0, 0, 0};
    auto children = Children();
    for (const class Rectangle* child : children) {
        SizeWish wish = WishOf(*child, axis);
        if (axis == Along()) {
            all.least += wish.least;
            all.preferred += wish.preferred;
            all.flexible += wish.flexible;
        } else {
            all.least = std::max(all.least, wish.least);
            all.preferred = std::max(all.preferred, wish.preferred);
            all.flexible = std::max(all.flexible, wish.flexible);
        }
    }
    float extra = PaddingAlong(axis);
    // Gaps lie between children only, so three children add two, and an empty line must not
    // subtract one.
    if (axis == Along() && !children.empty())
        extra += gap_ * float(children.size() - 1);
    wishes_[int(axis)] = {all.least + extra, all.preferred + extra, all.flexible};
}

void LineLayout::Arrange(Axis axis) {
    auto children = Children();
    float size = ThisNode().Rectangle().SizeAlong(axis), align = AlignAlong(axis);
    // Within its part of the line, or of the width of a column.
    auto put = [&](class Rectangle& child, float start, float room) {
        Margin margin = MarginOf(child, axis);
        start += margin.before;
        room -= margin.Both();
        if (Controls(axis))
            child.PutFromTopLeft(axis, start, room);
        else
            child.PutFromTopLeft(axis, start + (room - child.SizeAlong(axis)) * align,
                                 child.SizeAlong(axis));
    };

    if (axis != Along()) {
        float inner = size - PaddingAlong(axis);
        for (class Rectangle* child : children) {
            SizeWish wish = WishOf(*child, axis);
            // A flexible child fills the line's inner size, others stop at what they prefer. The
            // least size wins even if it sticks out.
            float most = wish.flexible > 0 ? inner : wish.preferred;
            float room = std::max(wish.least, std::min(inner, most));
            put(*child, PaddingBefore(axis) + (inner - room) * align, room);
        }
        return;
    }

    const SizeWish& all = wishes_[int(axis)];
    float left = std::max(0.0f, size - all.preferred);
    // What doesn't fit runs out on the sides that are free: in the middle on both.
    float free = left > 0 ? left : std::min(0.0f, size - all.least);
    float start = PaddingBefore(axis) + (all.flexible > 0 && left > 0 ? 0 : free * align);
    // With 300 for children that prefer 100 and 50 and have shares 1 and 3, 150 is left and a
    // share is 37.5, so they get 137.5 and 162.5.
    float share = all.flexible > 0 ? left / all.flexible : 0;
    // With too little room, all give way alike between what they want and what they need.
    float grown = all.preferred > all.least
                      ? std::clamp((size - all.least) / (all.preferred - all.least), 0.0f, 1.0f)
                      : 1;
    if (reversed_)
        std::reverse(children.begin(), children.end());
    // A child with 40 at least and 80 preferred gets 60 when `grown` is 0.5. `room` includes the
    // margin, which `put` takes off again.
    for (class Rectangle* child : children) {
        SizeWish wish = WishOf(*child, axis);
        float room = std::lerp(wish.least, wish.preferred, grown) + wish.flexible * share;
        put(*child, start, room);
        start += room + gap_;
    }
}

} // namespace engine
