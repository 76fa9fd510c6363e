/*
 * Joins the create hub's form to the messages that open, close and raise it. The controller
 * answers the messages and acts on mview; the view finds the form when it is created, shows it
 * when it becomes active and closes it when it is destroyed. A tab is chosen only after opening,
 * because that call goes straight to the form. ComeBack is the way in from the user's home and
 * restores the place where the user was.
 */
#include "ugc/create/UgcCreateController.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "hub/HomeTab.h"
#include "scene/RefreshSceneController.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UgcCreateView, brask::uikit::BaseView)
DESCRIBE(UgcCreateController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The view ------------------------------------------------------------------------------------------------------

void UgcCreateView::OnCreate() {
    BaseView::OnCreate();
    mform = mFrameObj->Get<UgcCreateForm>();
}

// Tells tasks that the user has arrived, since one of them may have led here.
void UgcCreateView::OnActive() {
    BaseView::OnActive();
    mform->ShowForm();
    // This message carries a callback for an answer; nothing here depends on it, so it does
    // nothing.
    SendMessage(GameCustomEvent::Task_Scene_Jump_Jupde, Callback<Any>([](const Any&) {}));
}

// In OnDestroy, not when another page covers this one: the user finds it as it was.
void UgcCreateView::OnDestroy() {
    BaseView::OnDestroy();
    // The form may be gone already, or never have been found.
    if (mform)
        mform->CloseForm();
}

// Needs the form that OnCreate finds, so the view has to have been opened before.
void UgcCreateView::OnClickIndex(int index) { mform->InitIndex(index); }

// -- The controller ------------------------------------------------------------------------------------------------

void UgcCreateController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_GUCCREATE_VIEW,
            {this, &UgcCreateController::OnOPEN_GUCCREATE_VIEW});
    BindMsg(GameCustomEvent::CLOSE_GUCCREATE_VIEW,
            {this, &UgcCreateController::OnCLOSE_GUCCREATE_VIEW});
    Watcher::On(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS,
                {this, &UgcCreateController::OnOPEN_GUCCREATE_VIEW_ARGS});
    Watcher::On(MoxEventType::OpenPhotoGraph,
                {this, &UgcCreateController::OnOPEN_PHOTOGRAPH_VIEWW});
    // A scene that has finished loading closes the hub through the same handler as the close
    // message.
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &UgcCreateController::OnCLOSE_GUCCREATE_VIEW});
}

void UgcCreateController::ComeBack() {
    const auto open = UgcCreateForm::instanceview; // it stays open below the user's home
    // Read before the home view is opened, which may change where the hub stands. With no hub
    // open, the place kept in UgcCreateForm::left is used.
    const auto place = open ? open->Where() : *UgcCreateForm::left;
    ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::buildcenter);
    // Looked up again instead of reusing open: the hub may have come into being, or been replaced,
    // through the message above.
    if (auto hub = UgcCreateForm::instanceview)
        hub->GoTo(place);
}

void UgcCreateController::Open(int tab) {
    // First, because OnClickIndex relies on the form, which the view gets in OnCreate.
    UIManager::Open(mview, EnumUIView::UgcCreateView);
    mview->OnClickIndex(tab);
}

void UgcCreateController::OnOPEN_GUCCREATE_VIEW() { Open(int(UgcTab::Hot)); }

void UgcCreateController::OnOPEN_GUCCREATE_VIEW_ARGS(const int& showindex) {
    Open(showindex);
    SendMessage(GameCustomEvent::Home_Show_Last);
}

void UgcCreateController::OnCLOSE_GUCCREATE_VIEW() { UIManager::Close(mview); }

void UgcCreateController::OnOPEN_PHOTOGRAPH_VIEWW() {
    // Only moves a hub that is showing to the last place among its siblings; it never opens one.
    if (mview && mview->IsShow())
        mview->ParentHolder()->SetLastSibling();
}
