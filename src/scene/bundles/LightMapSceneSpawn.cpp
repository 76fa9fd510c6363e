#include "scene/bundles/LightMapSceneSpawn.h"

DESCRIBE(LightMapSceneSpawn, RefreshSceneSpawn)
