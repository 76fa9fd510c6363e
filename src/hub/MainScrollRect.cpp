/*
 * Hands each drag of a scroll view on to one callback; the sideways kind also tells how far along
 * it stands, 0.25 at 150 of 600, or 0 without room.
 */
#include "hub/MainScrollRect.h"

DESCRIBE(MainScrollRect, Behaviour)
DESCRIBE(MainScrollRectHorizontal, MainScrollRect)

void MainScrollRect::Created() {
    scrollRect = Get<engine::ScrollView>();
    scrollRect->dragged.Add({this, &MainScrollRect::OnDrag});
}

void MainScrollRectHorizontal::ResetGrid() { ScrollRect()->SetOffset({0, GetY()}); }

float MainScrollRectHorizontal::Part() const {
    float room = ScrollRect()->Room().x;
    return room > 0 ? ScrollRect()->Offset().x / room : 0;
}
