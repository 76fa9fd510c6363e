/*
 * Turns the open and close messages of the page into UIManager calls, both on the same mView.
 */
#include "scene/loading/OpenPagController.h"

#include "scene/loading/OpenPagView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(OpenPagController, brask::uikit::BaseController, METHODS(OnOpenView, OnCloseView))

using brask::uikit::UIManager;

void OpenPagController::Init() {
    BaseController::Init();
    // GetInstance has nothing to give until this has run, so Init comes before any use of it.
    instance = this;
    BindMsg(GameCustomEvent::OPEN_OpenPag_VIEW, {this, &OpenPagController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_OpenPag_VIEW, {this, &OpenPagController::OnCloseView});
}

void OpenPagController::OnOpenView() { UIManager::Open(mView, EnumUIView::OpenPagView); }

void OpenPagController::OnCloseView() { UIManager::Close(mView); }
