/*
 * Messages open and close the home page, and the page hands its work on to two forms. The main
 * form is found once, at creation; the task form is looked up anew each time the page becomes
 * active, since both are shown then. A scene jump closes the page and also clears the home's
 * manager.
 */
#include "home/page/SceneHomeView.h"

#include "core/events/MessageTypes.h"
#include "home/manager/SceneHomeManager.h"
#include "home/page/SceneHomeForm.h"
#include "home/page/SceneHomeTaskView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SceneHomeView, brask::uikit::BaseView)
DESCRIBE(SceneHomeController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void SceneHomeView::OnCreate() {
    BaseView::OnCreate();
    mview = Frame()->Get<SceneHomeForm>();
}
void SceneHomeView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
    mtasks = Frame()->GetBelow<SceneHomeTaskView>(Inactive::Include);
    mtasks->ShowForm();
    mtasks->OpenForm();
}
void SceneHomeView::OnDestroy() {
    BaseView::OnDestroy();
    // Either form can still be null here: mtasks is set only once the page has been active.
    if (mtasks)
        mtasks->CloseForm();
    if (mview)
        mview->CloseForm();
}

void SceneHomeController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_SCENEHOME_VIEW, {this, &SceneHomeController::OnOpenSceneHome});
    BindMsg(GameCustomEvent::CLOSE_SCENEHOME_VIEW, {this, &SceneHomeController::OnCloseSceneHome});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &SceneHomeController::OnSceneJump});
}

void SceneHomeController::OnOpenSceneHome() { UIManager::Open(mview, EnumUIView::SceneHomeView); }

// Closes the home when the user goes to a room: it would stand in there, and never open again.
void SceneHomeController::OnSceneJump() {
    OnCloseSceneHome();
    // The second message and the clearing are left out when there is no home manager.
    if (auto home = SceneHomeManager::Instance()) {
        SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
        home->Clear();
    }
}

void SceneHomeController::OnCloseSceneHome() { UIManager::Close(mview); }
