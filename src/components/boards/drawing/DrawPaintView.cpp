#include "components/boards/drawing/DrawPaintView.h"

#include "components/boards/drawing/DrawPaintMono.h"

DESCRIBE(DrawPaintView, brask::uikit::BaseView)

void DrawPaintView::OnCreate() {
    BaseView::OnCreate();
    drawmono = mFrameObj->GetOrAdd<DrawPaintMono>();
}

void DrawPaintView::Aspate(float scale) {
    Log::Info("适配:" + ToText(scale));
    if (auto page = mFrameObj->Find("bg"))
        page->SetLocalScale(Vector3::One * scale);
}
