/*
 * Turns the open and close messages into calls on the view. Opening creates the page, then
 * prepares it with what the message holds, then fits it to the screen.
 */
#include "components/boards/drawing/DrawPaintController.h"

#include "components/boards/drawing/DrawPaintMono.h"
#include "components/boards/drawing/DrawPaintView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(DrawPaintController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void DrawPaintController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::DrawPaintView_Open, {this, &DrawPaintController::OpenView});
    BindMsg(GameCustomEvent::DrawPaintView_Close, {this, &DrawPaintController::CloseView});
}

void DrawPaintController::OpenView(const Any& args) {
    const auto page = args.As<Opening>();
    UIManager::Open(drFuncView, EnumUIView::DrawPaintView);
    // Without the view or its page there is nothing to prepare, and `drawn` is never passed on.
    if (!drFuncView || !drFuncView->drawmono)
        return;
    drFuncView->drawmono->SetSpriteSize(page.size, page.picture, page.drawn);
    drFuncView->Aspate(ConstantUtils::AdaptiveScale(2400, 1080));
}

void DrawPaintController::CloseView() {
    // The field is emptied before the view closes, so a second close message finds nothing to do.
    if (auto view = std::exchange(drFuncView, nullptr))
        view->Close();
}
