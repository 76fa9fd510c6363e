#include "scene/Classes.h"

#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapDeserial.h"

void RegisterSceneClasses() {
    engine::RegisterTypes<LoadController, RefreshSceneController, RoomSceneController,
                          SceneLightingMapData>();
}
