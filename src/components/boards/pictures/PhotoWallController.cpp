/*
 * Describes the view and the controller; their settings stand in the header.
 */
#include "components/boards/pictures/PhotoWallController.h"

DESCRIBE(PhotoWallView, FormView)
DESCRIBE(PhotoWallController, PageController)
