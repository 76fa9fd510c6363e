/*
 * Shows the UIRunBallView page when Open_RunBall is sent; once created, the page leaves a pointer
 * to itself with the RunBallMgr on its frame, so that the manager can reach it.
 */
#include "games/runner/pages/UIRunBailCtr.h"

#include "games/runner/RunBallMgr.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIRunBallView, brask::uikit::BaseView)
DESCRIBE(UIRunBailCtr, brask::uikit::BaseController)

void UIRunBallView::OnCreate() {
    BaseView::OnCreate();
    Frame()->Get<GMEditor::RunBallMgr>()->uIRunBallView = this;
}

void UIRunBailCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::Open_RunBall, {this, &UIRunBailCtr::OpenView});
}
void UIRunBailCtr::OpenView(const Any&) {
    brask::uikit::UIManager::Open(uIRunBallView, EnumUIView::UIRunBallView);
}
