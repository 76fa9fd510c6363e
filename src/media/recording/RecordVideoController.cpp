/*
 * Ties the page for photos and films to its opening and closing: the view finds the form in its
 * template, shows it when it becomes active and closes it when destroyed, and the camera's photo
 * field is on in between.
 */
#include "media/recording/RecordVideoController.h"

#include "core/events/MessageTypes.h"
#include "media/recording/RecordVideoMainForm.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

DESCRIBE(RecordVideoController, PageController)
DESCRIBE(RecordVideoView, brask::uikit::BaseView)

void RecordVideoController::Init() {
    PageController::Init();
    // The page is of this scene, so it closes when the scene quits.
    Watcher::On(MessageTypes::SceneQuit, {this, &RecordVideoController::Close});
}

void RecordVideoView::OnCreate() {
    BaseView::OnCreate();
    mform = mFrameObj->Get<RecordVideoMainForm>();
}

static void LetZoomFar(bool isPhoto) {
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->SetPhotoCameraField(isPhoto);
}

void RecordVideoView::OnActive() {
    BaseView::OnActive();
    mform->ShowForm();
    LetZoomFar(true);
}

void RecordVideoView::OnDestroy() {
    BaseView::OnDestroy();
    if (mform)
        mform->CloseForm();
    LetZoomFar(false);
}
