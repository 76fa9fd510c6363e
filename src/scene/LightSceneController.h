// LightSceneController: the way into rooms whose scene comes as a bundle, and out of them again.
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"

class CustomSceneInfo;
class CustomScenesData;
class RoomData;
struct RoomKind;

class LightSceneController final : public Singleton<LightSceneController> {
    DESCRIBED(LightSceneController)

    static void Register();
    // The two records are fetched when they are none.
    void ComeNewScene(const Shared<RoomData>& roomData, bool IsReconnect,
                      const Shared<CustomSceneInfo>& curCustomScenesInfo = {},
                      const Shared<CustomScenesData>& customScenesData = {});
    // The scene is built: the user comes in near `born`, or in the middle, and what is played there begins.
    void SetRole(const Ref<Node>& born, const Ref<Node>& things);
    void OpenPage(); // the room's, with its chat and its voices; nothing in rooms without a bundle
    // Leaves. `action` runs in the main scene. No loading view covers the way to the next scene.
    enum class WayOut { ToHub, ToNextScene };
    void GoBackGameScene(const Callback<>& action, WayOut way);
    void Forget();                                       // drops what still loads, too
    bool IsLightScene() const { return bool(roomData); } // from the way in to the way out
    Ref<Node> GetBornPosition() const; // none before the scene is built, or without one

    Shared<RoomData> roomData;
    bool IsReconnect = false; // the entry brings the user back into a game

private:
    void GetRoomData(const Callback<>& then);
    void LoadBundle();
    void OpenScene();
    void SceneLoadOk();
    void Join(const RoomKind& kind, const Ref<Node>& things);
    void Fail(const std::string& why);

    Latest entry_{this};
    Shared<CustomSceneInfo> curCustomScenesInfo;
    Shared<CustomScenesData> customScenesData;
};
