/*
 * Asks the layout for a height equal to that of the scroll view's content, up to a share of the
 * root canvas. LateFrame() measures and stores it, and Wish() hands out the stored value.
 */
#include "ui/lists/RowsHeight.h"

#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(RowsHeight, Behaviour, FIELDS(most))

engine::SizeWish RowsHeight::Wish(engine::Axis axis) const {
    if (axis == engine::Axis::Horizontal)
        return {};
    return {0, height_, 0}; // may be less where a keyboard takes the room
}

void RowsHeight::LateFrame() {
    const auto& screen = engine::Canvas::Of(ThisNode())->Root().ThisNode().Rectangle();
    const auto& rows = Get<engine::ScrollView>()->content->Rectangle();
    // With `most` 0.5 and a screen 1000 high, rows of 300 give 300 and rows of 800 give 500.
    const float height = std::min(rows.Height(), most * screen.Height());
    // Only a changed height asks for a new layout, not every frame.
    if (std::exchange(height_, height) != height)
        engine::MarkLayout(ThisNode());
}
