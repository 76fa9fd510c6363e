/*
 * Scales a grid's cells and gaps with a target rectangle. Enabled() notes the sizes to start from,
 * PerFrame() scales these and not the current ones, and Disabled() puts them back.
 */
#include "ui/lists/GridLayoutCellResize.h"

#include "engine/ui/GridLayout.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(GridLayoutCellResize, Behaviour, FIELDS(targetRect))

void GridLayoutCellResize::Created() { gridLayout = Get<engine::GridLayout>(); }

void GridLayoutCellResize::Enabled() {
    startCellSize = gridLayout->CellSize();
    startSpacing = gridLayout->Gap();
}

void GridLayoutCellResize::Disabled() {
    gridLayout->SetCellSize(startCellSize);
    gridLayout->SetGap(startSpacing);
}

void GridLayoutCellResize::PerFrame() {
    if (!targetRect)
        return;
    Vector2 size = targetRect->Rectangle().Size();
    // The first size seen is the measure for later ones.
    if (!startGridSize)
        startGridSize = size;
    Vector2 scale{size.x / startGridSize->x, size.y / startGridSize->y};
    // The smaller ratio keeps the cells' shape, while gaps follow each axis: a target 2 times as
    // wide and 1.5 times as high gives cells 1.5 times as large.
    gridLayout->SetCellSize(startCellSize * std::min(scale.x, scale.y));
    gridLayout->SetGap(startSpacing * scale);
}
