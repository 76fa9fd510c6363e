// LightSceneController: the way into rooms whose scene comes as a bundle, and out of them again. Each
// room has a new one.
#pragma once

#include "core/Singleton.h"

class CustomSceneInfo;
class CustomScenesData;
class RoomData;

class LightSceneController final : public Singleton<LightSceneController> {
    DESCRIBED(LightSceneController)

    // The two records are fetched when they are none.
    void ComeNewScene(const Shared<RoomData>& roomData, bool IsReconnect,
                      const Shared<CustomSceneInfo>& curCustomScenesInfo = {},
                      const Shared<CustomScenesData>& customScenesData = {});
    // The scene is built: puts the user's avatar there, and joins the room when `issync`.
    void SetRole(const Ref<Node>& bornpos, const Callback<>& action, bool issync);
    void GoBackGameScene(const Callback<>& action, bool GoToHome, bool scenetoscene);
    void BackHomeFromLoading();
    bool IsLightScene() const { return isLightingscene; }

    Shared<RoomData> roomData;
    bool IsReconnect = false; // the entry brings the user back into a game

private:
    bool isLightingscene = false;
};
