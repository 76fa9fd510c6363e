/*
 * Sets up the controller of photo mode, which also closes the page when RefreshSceneController
 * reports a loaded scene.
 */
#include "media/photo/PhotoGraphController.h"

#include "scene/RefreshSceneController.h"

DESCRIBE(PhotoGraphController, PageController)
DESCRIBE(PhotoGraphView, FormView)

void PhotoGraphController::Init() {
    PageController::Init();
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &PhotoGraphController::Close});
}
