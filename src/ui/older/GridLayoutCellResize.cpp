/*
 * Scales a grid's cells and gaps with a target node. The grid's values at enabling are the base,
 * and each frame sets base times current scale, so nothing accumulates; disabling puts the base
 * back.
 */
#include "ui/older/GridLayoutCellResize.h"

#include "engine/layout/GridLayout.h"
#include "engine/layout/Layout.h"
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
    if (!startGridSize)
        engine::LayOutMarked(); // the target may have no size of its own yet
    Vector2 size = targetRect->Rectangle().Size();
    if (size.x <= 0 || size.y <= 0)
        return;
    if (!startGridSize)
        startGridSize = size;
    Vector2 scale{size.x / startGridSize->x, size.y / startGridSize->y};
    // A target grown from 100 by 100 to 200 by 150 scales cells by 1.5 both ways, which keeps
    // their shape, but gaps by 2 and 1.5.
    gridLayout->SetCellSize(startCellSize * std::min(scale.x, scale.y));
    gridLayout->SetGap(startSpacing * scale);
}
