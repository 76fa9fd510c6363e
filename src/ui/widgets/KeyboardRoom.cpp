/*
 * Measures in each late frame how much of the parent the keyboard covers, and wishes for that
 * height in the layout.
 */
#include "ui/widgets/KeyboardRoom.h"

#include "engine/layout/Layout.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(KeyboardRoom, Behaviour)

float KeyboardRoom::Over(const Node& page) {
    const float top = engine::Canvas::ToLocal(page, {0, engine::AboveKeyboard::TopFor(page)}).y;
    // With the keyboard's top at -300 and the page's foot at -700 this is 400; a keyboard below
    // the foot gives 0.
    return std::max(0.0f, top - page.Rectangle().Area().Low().y);
}

engine::SizeWish KeyboardRoom::Wish(engine::Axis axis) const {
    if (axis == engine::Axis::Horizontal)
        return {};
    return {height_, height_, 0};
}

void KeyboardRoom::LateFrame() {
    const float height = Over(*ThisNode().Parent());
    // Marks the layout just when the height has changed, not in each frame.
    if (std::exchange(height_, height) != height)
        engine::MarkLayout(ThisNode());
}
