#include "scene/Classes.h"

#include "scene/LoadController.h"
#include "scene/RefreshGI.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapDeserial.h"
#include "scene/light/D2NController.h"
#include "scene/light/DayAndNightLightManager.h"
#include "scene/quality/LodExtendSet.h"
#include "scene/quality/LodGroupBatchProcess.h"
#include "scene/quality/PerformmanceTest.h"
#include "scene/quality/QualityView.h"
#include "scene/transitions/SceneChangeShader.h"

void RegisterSceneClasses() {
    engine::RegisterTypes<D2NController, DayAndNightLightManager, LoadController, LodExtendSet,
                          LodGroupBatchProcess, PerformmanceTest, QualityView, RefreshGI,
                          RefreshSceneController, RefreshSceneProxy, RoomSceneController,
                          SceneChangeShader, SceneLightingMapData>();
}
