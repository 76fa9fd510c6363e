/*
 * Opens and closes the view for interests on messages and hands it the opener's callback, or a
 * null one if none came. The view calls it with the chosen ids once the server has accepted them.
 */
#include "account/panels/UIInterestController.h"

#include "account/panels/UIInterestView.h"
#include "platform/Funnel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIInterestController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIInterestController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_INTEREST_VIEW, {this, &UIInterestController::OnOpenView});
    BindMsg(GameCustomEvent::OPEN_INTEREST_VIEW_NOBACK,
            {this, &UIInterestController::OnOpenViewNoBack});
    BindMsg(GameCustomEvent::CLOSE_INTEREST_VIEW, {this, &UIInterestController::Close});
}

void UIInterestController::OnOpenView(const Any& call) {
    UIManager::Open(mView, EnumUIView::UIInterestView);
    mView->Open(call.TryAs<Callback<std::string>>().value_or(nullptr));
}

void UIInterestController::OnOpenViewNoBack(const Any& call) {
    // Comes first because it fills mView. The rest is only for new users: no way back, and a step
    // reported to the funnel.
    OnOpenView(call);
    mView->HideBack();
    Funnel("Funnel_NewUser_Interest_Enter");
}

void UIInterestController::Close() { UIManager::Close(mView); }
