#include "hub/stage/Home3DView.h"

#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Progress.h"
#include "hub/stage/Home3DMainManager.h"
#include "scene/LoadController.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(Home3DForm, MoxForm, FIELDS(loadsceneprogress), METHODS(OnClickHome, OnClickBack))
DESCRIBE(Home3DView, brask::uikit::BaseView)

void Home3DView::OnCreate() {
    BaseView::OnCreate();
    mview = Frame()->Get<Home3DForm>();
}
void Home3DView::OnActive() { mview->ShowForm(); }
void Home3DView::OnDeactive() {
    if (mview)
        mview->CloseForm();
}

// -- The page ---------------------------------------------------------------------------------------------------

void Home3DForm::OnRegEvent() {
    LoadWatcher::On(LoadWatcher::LoadProgressValue, {this, &Home3DForm::SetProgressValue});
    Watcher::On(MessageTypes::loadprogressvalue, {this, &Home3DForm::SetProgressValue});
}
void Home3DForm::OnDisRegEvent() {
    LoadWatcher::Off(LoadWatcher::LoadProgressValue, {this, &Home3DForm::SetProgressValue});
    Watcher::Off(MessageTypes::loadprogressvalue, {this, &Home3DForm::SetProgressValue});
}

void Home3DForm::SetProgressValue(const float& value) {
    loadsceneprogress->SetValue(value);
    loadsceneprogress->ThisNode().SetActive(value != 1);
}

void Home3DForm::OnClickHome() { Home3DMainManager::GetInstance()->OpenUserHome(); }
void Home3DForm::OnClickBack() { SendMessage(GameCustomEvent::CLOSE_HOME3D_VIEW); }
