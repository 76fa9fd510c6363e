/*
 * Opens the cards' view on one message and closes it on another, or through the callback handed to
 * Unasked.
 */
#include "hub/jumps/HomeJumpController.h"

#include "commerce/offers/Unasked.h"
#include "hub/jumps/HomeJumpView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HomeJumpController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void HomeJumpController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_HOMEJUMP_VIEW, {this, &HomeJumpController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_HOMEJUMP_VIEW, {this, &HomeJumpController::OnCloseView});
    Unasked::GoWithHub({this, &HomeJumpController::Close});
}

void HomeJumpController::OnOpenView(const Any& cards) {
    UIManager::Open(mView, EnumUIView::HomeJumpView);
    // Needs the Open above, which is given mView to fill; before the first one there is no view to
    // call.
    mView->Open(cards.As<Json>());
}

void HomeJumpController::Close() { UIManager::Close(mView); }
