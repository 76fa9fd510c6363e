/*
 * Opens and closes one popup page by its two messages, and closes it on SceneQuit too.
 */
#include "media/SaveScenePhotoController.h"

#include "core/events/MessageTypes.h"

DESCRIBE(SaveScenePhotoController, PageController)
DESCRIBE(SaveScenePhotoView, FormView)

void SaveScenePhotoController::Init() {
    PageController::Init();
    Watcher::On(MessageTypes::SceneQuit, {this, &SaveScenePhotoController::Close});
}
