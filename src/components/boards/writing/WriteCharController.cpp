/*
 * Connects the open and close messages with the page for writing. OpenView fills the input with
 * the text, the size and the callback from the message, then fits the page to the screen;
 * CloseView lets go of it.
 */
#include "components/boards/writing/WriteCharController.h"

#include "components/boards/writing/WriteCharMono.h"
#include "components/boards/writing/WriteCharView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(WriteCharController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void WriteCharController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::WriteCharView_Open, {this, &WriteCharController::OpenView});
    BindMsg(GameCustomEvent::WriteCharView_Close, {this, &WriteCharController::CloseView});
}

void WriteCharController::OpenView(const Any& args) {
    const auto page = args.As<Opening>();
    UIManager::Open(wcFuncView, EnumUIView::WriteCharView);
    // Opening can leave no view or no input, and then there is nothing to fill.
    if (!wcFuncView || !wcFuncView->drawmono)
        return;
    wcFuncView->drawmono->SetData(page.text, page.size, page.written);
    wcFuncView->Aspate(ConstantUtils::AdaptiveScale(2400, 1080));
}

void WriteCharController::CloseView() {
    // The reference is cleared before Close runs, so a second close message finds nothing to do.
    if (auto view = std::exchange(wcFuncView, nullptr))
        view->Close();
}
