/*
 * Asks for the scene "preload" on its first run.
 */
#include "devtools/Launch.h"

#include "scene/SScenesManager.h"

DESCRIBE(Launch, Behaviour)

void Launch::FirstRun() { SScenesManager::GetInstance()->LoadScene("preload"); }
