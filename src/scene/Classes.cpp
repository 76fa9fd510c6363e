#include "scene/Classes.h"

#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"

void RegisterSceneClasses() { engine::RegisterTypes<LoadController, RefreshSceneController>(); }
