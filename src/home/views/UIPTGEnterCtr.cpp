/*
 * Opens a page on one message; on another it only passes word on through the Watcher, and leaves
 * it to the listener there to end the page.
 */
#include "home/views/UIPTGEnterCtr.h"

#include "core/events/Watcher.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIPTGEnterCtr, brask::uikit::BaseController)

void UIPTGEnterCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PTK_ENTER, {this, &UIPTGEnterCtr::OnOpenView});
    BindMsg(GameCustomEvent::OPEN_PTK_ENTERCLOSE, {this, &UIPTGEnterCtr::CloseFun});
}

void UIPTGEnterCtr::OnOpenView() {
    brask::uikit::UIManager::Open(uiPKGEnterView, EnumUIView::UIPKGEnterView);
}

// The page goes when its effect has ended.
void UIPTGEnterCtr::CloseFun() { Watcher::Dispatch("UIPTKENTERClOSE"); }
