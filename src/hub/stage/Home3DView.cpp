/*
 * Shows a form over the 3D world and keeps its loading bar current. The view finds the form on its
 * frame in OnCreate, which must come before OnActive, and then shows or closes it. While the form
 * listens, progress reaches SetProgressValue from two sources.
 */
#include "hub/stage/Home3DView.h"

#include "core/events/Hearing.h"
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
    // Null until OnCreate has found the form.
    if (mview)
        mview->CloseForm();
}

// -- The page ---------------------------------------------------------------------------------------------------

void Home3DForm::Listen(bool on) {
    Hearing change(this, on);
    change(MessageTypes::loadprogressvalue, &Home3DForm::SetProgressValue);
    const Callback<float> progress(this, &Home3DForm::SetProgressValue);
    on ? LoadWatcher::On(LoadWatcher::LoadProgressValue, progress)
       : LoadWatcher::Off(LoadWatcher::LoadProgressValue, progress);
}

void Home3DForm::SetProgressValue(const float& value) {
    loadsceneprogress->SetValue(value);
    // Exactly 1 hides the bar; 0.99, or the 0 of a next load, shows it again.
    loadsceneprogress->ThisNode().SetActive(value != 1);
}

void Home3DForm::OnClickHome() { Home3DMainManager::GetInstance()->OpenUserHome(); }
void Home3DForm::OnClickBack() { SendMessage(GameCustomEvent::CLOSE_HOME3D_VIEW); }
