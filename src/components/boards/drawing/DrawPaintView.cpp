/*
 * Gives the page's frame its DrawPaintMono on creation, for the controller to prepare and to
 * scale.
 */
#include "components/boards/drawing/DrawPaintView.h"

#include "components/boards/drawing/DrawPaintMono.h"

DESCRIBE(DrawPaintView, brask::uikit::BaseView)

void DrawPaintView::OnCreate() {
    BaseView::OnCreate();
    drawmono = mFrameObj->GetOrAdd<DrawPaintMono>();
}

void DrawPaintView::Aspate(float scale) { drawmono->Fit(scale); }
