// GridLayout: places children in cells of one size, row by row from the top left.
#pragma once

#include "engine/layout/LayoutGroup.h"

namespace engine {

class GridLayout final : public LayoutGroup {
    DESCRIBED(GridLayout)

    // Of a width of 0, `columns` cells share the grid's width.
    Vector2 CellSize() const { return cellSize_; }
    void SetCellSize(Vector2 size) { Change(cellSize_, size); }
    Vector2 Gap() const { return gap_; }
    void SetGap(Vector2 gap) { Change(gap_, gap); }

    // 0: as many as fit into the width.
    int Columns() const { return columns_; }
    void SetColumns(int columns) { Change(columns_, columns); }
    // Above 0: fills column by column with this many rows, and `columns` doesn't count.
    int Rows() const { return rows_; }
    void SetRows(int rows) { Change(rows_, rows); }

    void Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    struct Cells {
        int columns, rows;
    };
    Cells CellsFor(int count, float width) const;
    float CellAlong(Axis axis) const;

    Vector2 cellSize_{100, 100}, gap_;
    int columns_ = 0, rows_ = 0;
};

} // namespace engine
