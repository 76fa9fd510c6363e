/*
 * Puts children into cells of one size, row by row, or column by column if the number of rows is
 * fixed. Measure states the wished sizes and Arrange places the children, one axis at a time, and
 * both get the grid from CellsFor. That depends on the width if neither number is fixed, so the
 * width must be settled before the vertical axis is handled.
 */
#include "engine/layout/GridLayout.h"

#include "engine/base/Type.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(GridLayout, LayoutGroup, FIELDS(cellSize_, gap_, columns_, rows_))

GridLayout::Cells GridLayout::CellsFor(int count, float width) const {
    // Rounds up: 7 children in lines of 3 need (7 + 2) / 3 = 3 lines.
    auto over = [count](int line) { return (count + line - 1) / line; };
    if (rows_ > 0)
        return {over(rows_), rows_};
    int columns = columns_;
    if (columns <= 0) {
        // One gap is added because n cells have only n - 1 gaps: with 300 of room, cells of 90 and
        // gaps of 15, 315 / 105 gives 3 columns. The 0.001 keeps an exact fit from being rounded
        // down.
        float room = width - PaddingAlong(Axis::Horizontal) + gap_.x;
        columns = std::max(1, int((room + 0.001f) / std::max(1e-3f, cellSize_.x + gap_.x)));
    }
    return {columns, over(columns)};
}

float GridLayout::CellAlong(Axis axis) const {
    if (axis == Axis::Vertical)
        return cellSize_.y;
    if (cellSize_.x > 0 || columns_ <= 0)
        return cellSize_.x;
    // Without a cell width, fixed columns share the room: (300 + 15) / 3 - 15 = 90.
    const float room = ThisNode().Rectangle().Width() - PaddingAlong(axis);
    return std::max(0.0f, (room + gap_.x) / float(columns_) - gap_.x);
}

void GridLayout::Measure(Axis axis) {
    int count = int(Children().size());
    Cells cells = CellsFor(count, ThisNode().Rectangle().Width());
    bool across = axis == Axis::Horizontal;
    float cell = across ? cellSize_.x : cellSize_.y, gap = across ? gap_.x : gap_.y;
    auto size = [&](int lines) {
        return PaddingAlong(axis) + float(lines) * cell + float(std::max(0, lines - 1)) * gap;
    };
    // The square of 7 children is 3 columns wide, the root rounded up; the smallest width is a
    // single column.
    if (across && columns_ <= 0 && rows_ <= 0) // takes any width, best one that makes a square
        wishes_[0] = {size(std::min(1, count)), size(int(std::ceil(std::sqrt(float(count))))), -1};
    else
        wishes_[int(axis)] = {size(across ? std::min(cells.columns, count) : cells.rows),
                              size(across ? std::min(cells.columns, count) : cells.rows), -1};
}

void GridLayout::Arrange(Axis axis) {
    auto children = Children();
    int count = int(children.size());
    if (count == 0)
        return;
    const class Rectangle& own = ThisNode().Rectangle();
    Cells cells = CellsFor(count, own.Width());
    bool across = axis == Axis::Horizontal;
    float cell = CellAlong(axis), gap = across ? gap_.x : gap_.y;
    // Counts only lines in use, so 2 children in 5 columns are aligned as a pair.
    int lines = across ? std::min(cells.columns, count) : std::min(cells.rows, count);
    float room = own.SizeAlong(axis) - PaddingAlong(axis);
    float used = float(lines) * cell + float(lines - 1) * gap;
    float start = PaddingBefore(axis) + (room - used) * AlignAlong(axis);
    for (int i = 0; i < count; ++i) {
        // With 3 fixed rows, child 5 goes to column 1, row 2; with 3 columns, to column 2, row 1.
        int column = rows_ > 0 ? i / cells.rows : i % cells.columns;
        int row = rows_ > 0 ? i % cells.rows : i / cells.columns;
        children[i]->PutFromTopLeft(axis, start + float(across ? column : row) * (cell + gap),
                                    cell);
    }
}

} // namespace engine
