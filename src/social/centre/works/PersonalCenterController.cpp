/*
 * Opens and closes the page with the user's avatar, and ties the life of its view to the form
 * within. Opening takes two steps: OnOpenPersonCenter notes the wish and turns the screen, then
 * ShowView opens the view if the wish still stands. The view starts the form anew when it becomes
 * active, brings it back as it was when uncovered, and closes it when it goes.
 */
#include "social/centre/works/PersonalCenterController.h"

#include "hub/HomeTab.h"
#include "social/centre/works/PersonCenterForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PersonalCenterView, brask::uikit::BaseView)
DESCRIBE(PersonalCenterController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The view ------------------------------------------------------------------------------------------------------

void PersonalCenterView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<PersonCenterForm>();
}
void PersonalCenterView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
    ListenToPhotos();
}
void PersonalCenterView::OnUncovered() {
    mview->ShowAgain();
    ListenToPhotos();
}
void PersonalCenterView::ListenToPhotos() {
    BindMsg(GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW, {mview, &PersonCenterForm::ClosePhoto});
}
void PersonalCenterView::OnDeactive() {
    BaseView::OnDeactive();
    // Without the form there is nothing to unbind or to close.
    if (!mview)
        return;
    // Names the same form and method as ListenToPhotos does, so that it is this binding that goes.
    UnBindMsg(GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW, {mview, &PersonCenterForm::ClosePhoto});
    mview->CloseForm();
}

// -- The controller ------------------------------------------------------------------------------------------------

// To the hub's bar it is one with the newer page of the user: what closes that closes this.
void PersonalCenterController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PERSONCENTER_VIEW,
            {this, &PersonalCenterController::OnOpenPersonCenter});
    BindMsg(GameCustomEvent::CLOSE_PERSONCENTER_VIEW,
            {this, &PersonalCenterController::OnClosePersonCenter});
    BindMsg(GameCustomEvent::CLOSE_MYCENTER_VIEW,
            {this, [this](const Any&) { OnClosePersonCenter(); }});
}

void PersonalCenterController::OnOpenPersonCenter() {
    // Has to come before isWanted_ is set: this controller hears the message too, and
    // OnClosePersonCenter clears the flag. The other way round, ShowView would find it false and
    // open nothing.
    SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    isWanted_ = true;
    LandScapeChange::ScreenOrientation(false, {this, &PersonalCenterController::ShowView});
}

void PersonalCenterController::ShowView() {
    if (!isWanted_) // closed again while the screen turned
        return;
    for (auto page :
         {GameCustomEvent::CLOSE_GUCCREATE_VIEW, GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW})
        SendMessage(page);
    UIManager::Open(mview, EnumUIView::PersonalCenterView);
    // The hub's bar may not be there; the messages below go out all the same.
    if (auto bar = GetView(EnumUIView::HomeView))
        bar->Show();
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::my);
    // Who came here because a task said so has arrived.
    SendMessage(GameCustomEvent::Task_Scene_Jump_Jupde, Callback<Any>([](const Any&) {}));
}

void PersonalCenterController::OnClosePersonCenter() {
    // Cleared even when no view is open, since that is how a closing during the turn of the screen
    // reaches ShowView. After open, close and the end of the turn, nothing appears.
    isWanted_ = false;
    // Null until the page is first opened, and OnOpenPersonCenter itself leads here before that.
    if (mview)
        mview->Hide();
}

// Static, so the caller needs no controller at hand. The page comes back as with any other
// opening, turn of the screen included.
void PersonalCenterController::ComeBack() {
    ::SendMessage(GameCustomEvent::OPEN_PERSONCENTER_VIEW);
}
void PersonalCenterController::MakeRoom() {
    ::SendMessage(GameCustomEvent::CLOSE_PERSONCENTER_VIEW);
}
