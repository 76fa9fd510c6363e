/*
 * Adds to the usual page set-up that the page closes once a scene has finished loading.
 */
#include "media/publish/RelasePhotoController.h"

#include "scene/RefreshSceneController.h"

DESCRIBE(RelasePhotoController, PageController)
DESCRIBE(RelasePhotoView, FormView)

void RelasePhotoController::Init() {
    PageController::Init();
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &RelasePhotoController::Close});
}
