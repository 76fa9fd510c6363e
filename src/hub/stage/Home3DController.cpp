/*
 * Describes the controller's type; the header's constructor names page and messages.
 */
#include "hub/stage/Home3DController.h"

DESCRIBE(Home3DController, PageController)
