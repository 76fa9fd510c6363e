// RefreshSceneProxy: asks for the scene of a room, for whoever looks for it among the proxies.
#pragma once

#include "ui/mvc/BaseProxy.h"

class CustomSceneInfo;
class CustomScenesData;

class RefreshSceneProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(RefreshSceneProxy)

    static void GetRoomSceneData(
        const std::string& scene_id,
        const Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>& action);
};
