/*
 * Ties the life of a page to its MoxForm: OnCreate finds the form on the frame, OnActive shows it
 * and, for a page with a room type, sends Game_Entry, and OnDestroy closes it. PageController
 * opens and closes such pages on two messages.
 */
#include "ui/mvc/FormPages.h"

#include "core/module/MoxForm.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FormView, brask::uikit::BaseView)
DESCRIBE(PageController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void FormView::OnCreate() {
    BaseView::OnCreate();
    mview = Frame()->Get<MoxForm>();
}
void FormView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
    if (room_ != MSceneType::DEF)
        SendMessage(GameCustomEvent::Game_Entry, int(room_));
}
void FormView::OnDestroy() {
    BaseView::OnDestroy();
    // Empty if the page goes before OnCreate has found a form.
    if (mview)
        mview->CloseForm();
}

void PageController::Init() {
    BaseController::Init();
    BindMsg(page_.open, {this, &PageController::Open});
    BindMsg(page_.close, {this, &PageController::Close});
}
void PageController::Open() { UIManager::Open(view_, page_.view); }
void PageController::Close() {
    if (page_.closing == Ends)
        UIManager::Close(view_);
    else if (view_)
        view_->Hide();
}
