/*
 * Turns the open and close messages into opening and closing the recipe page. It hands the page's
 * CookingView2, which OnCreate looked up, the callback and the place that came with the message.
 */
#include "games/cooking/UICiookingCtr.h"

#include "core/events/MessageTypes.h"
#include "games/cooking/CookingView2.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UICookingView, brask::uikit::BaseView)
DESCRIBE(UICiookingCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UICookingView::OnCreate() {
    BaseView::OnCreate();
    cookView = Frame()->Get<Cooking::CookingView2>();
}

void UICiookingCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_COOKING_VIEW, {this, &UICiookingCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_COOKING_VIEW, {this, &UICiookingCtr::OnCloseView});
    // Leaving the scene closes the page just as the close message does.
    Watcher::On(MessageTypes::SceneQuit, {this, &UICiookingCtr::OnCloseView});
}

void UICiookingCtr::OnOpenView(const Any& obj) {
    const auto page = obj.As<Opening>();
    UIManager::Open(uICookingView, EnumUIView::UICookingView);
    // Without the page or its CookingView2 nobody would be left to call closed, so whoever opened
    // it would wait on.
    if (!uICookingView || !uICookingView->cookView)
        return page.closed(); // the cooker can be tried again
    uICookingView->cookView->EndAct(page.closed);
    uICookingView->cookView->SetEffectPos(page.steam);
}

void UICiookingCtr::OnCloseView() { UIManager::Close(uICookingView); }
