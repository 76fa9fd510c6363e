#include "hub/MainScrollRect.h"

#include "engine/ui/Rectangle.h"

DESCRIBE(MainScrollRect, Behaviour)
DESCRIBE(MainScrollRectHorizontal, MainScrollRect)

void MainScrollRect::Created() {
    scrollRect = Get<engine::ScrollView>();
    scrollRect->dragged.Add({this, &MainScrollRect::OnDrag});
}

float MainScrollRect::GetListH() const { return ThisNode().Rectangle().Height(); }
float MainScrollRect::GetH() const { return GetListH() + scrollRect->Room().y; }

void MainScrollRectHorizontal::ResetGrid() { ScrollRect()->SetOffset({0, GetY()}); }

float MainScrollRectHorizontal::Part() const {
    float room = ScrollRect()->Room().x;
    return room > 0 ? ScrollRect()->Offset().x / room : 0;
}
