/*
 * Ties the two messages for this page to UIManager calls on mView, and hands the button's action
 * on to the view.
 */
#include "scene/loading/LoadScenePagController.h"

#include "scene/loading/LoadScenePagView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(LoadScenePagController, brask::uikit::BaseController, METHODS(OnOpenView, OnCloseView))

using brask::uikit::UIManager;

void LoadScenePagController::Init() {
    BaseController::Init();
    // GetInstance has nothing to give until Init has run.
    instance = this;
    BindMsg(GameCustomEvent::OPEN_LoadScenePag_VIEW, {this, &LoadScenePagController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_LoadScenePag_VIEW, {this, &LoadScenePagController::OnCloseView});
}

void LoadScenePagController::OnOpenView() { UIManager::Open(mView, EnumUIView::LoadScenePagView); }

void LoadScenePagController::OnCloseView() { UIManager::Close(mView); }

void LoadScenePagController::LoadScenePagStart(const Callback<>& action) {
    // Without a view the action is dropped, not kept for the next opening.
    if (mView)
        mView->LoadScenePagStart(action);
}
