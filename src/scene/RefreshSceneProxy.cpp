#include "scene/RefreshSceneProxy.h"

#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "server/WebController.h"

DESCRIBE(RefreshSceneProxy, brask::uikit::BaseProxy)

void RefreshSceneProxy::GetRoomSceneData(
    const std::string& scene_id,
    const Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>& action) {
    WebController::Instance()->GetRoomSceneData(scene_id, action, {}, {});
}
