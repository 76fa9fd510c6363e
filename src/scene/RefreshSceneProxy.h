// RefreshSceneProxy: asks for what a scene is built from.
#pragma once

#include "ui/mvc/BaseProxy.h"

class CustomSceneInfo;
class CustomScenesData;
class SceneDetailInfo;
enum class Asking;

namespace MoxSaveMaterial {
class ReadBuildMaterial;
}

class RefreshSceneProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(RefreshSceneProxy)

    // The saved scene of a room with the room's settings; before that, what its page shows. Whoever
    // waits for it hears in `failed` that it won't come. A page that shows by itself that it loads asks
    // quietly, or the busy sign would cover its way out.
    static void GetRoomSceneData(
        const std::string& scene_id,
        const Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>& action,
        const Callback<Shared<SceneDetailInfo>>& detailAction = {},
        const Callback<Json>& failed = {}, Asking how = {});

    // None when the scene has none.
    static void InitBuildMap(const std::string& sceneid,
                             const Callback<Shared<MoxSaveMaterial::ReadBuildMaterial>>& callback,
                             const Callback<Json>& refused = {});

    // A request whose reply is kept on the device, so that it isn't sent again for this version of
    // the scene. Without a version it is always sent.
    static void GetCustomScenesData(const std::string& scene_id, const std::string& versions,
                                    const std::string& protocols,
                                    const Map<std::string, std::string>& dic,
                                    const Callback<Json>& completecb,
                                    const Callback<Json>& errorcb);
    static void persistentDataGet(const std::string& scene_id, const std::string& versions,
                                  const Callback<Json>& completecb); // null when it isn't there
    static void persistentDataWrite(const std::string& scene_id, const std::string& versions,
                                    const Json& jsonData);
};
