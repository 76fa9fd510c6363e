#include "scene/Classes.h"

#include "scene/LoadController.h"

void RegisterSceneClasses() { engine::RegisterTypes<LoadController>(); }
