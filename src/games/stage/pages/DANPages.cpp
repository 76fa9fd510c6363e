/*
 * Registers the views and controllers of DANPages.h, each of which consists of its constructor's
 * settings alone.
 */
#include "games/stage/pages/DANPages.h"

DESCRIBE(DANMatchView, FormView)
DESCRIBE(DANLoadSceneView, FormView)
DESCRIBE(DANGameView, FormView)
DESCRIBE(DANOverView, FormView)
DESCRIBE(DANMatchController, PageController)
DESCRIBE(DANLoadSceneController, PageController)
DESCRIBE(DANGameController, PageController)
DESCRIBE(DANOverController, PageController)
