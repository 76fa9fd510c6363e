/*
 * Registers the controller and the view of the publishing page.
 */
#include "editor/publish/ReleaseSceneController.h"

DESCRIBE(ReleaseSceneController, PageController)
DESCRIBE(ReleaseSceneView, FormView)
