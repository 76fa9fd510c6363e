// GameSceneConfig: the step that a room's scene document passes before it is built.
#pragma once

class CustomScenesData;

class GameSceneConfig {
public:
    // It is used as it came, but for elements that are none.
    static void CheckSceneDataByCustomData(const std::string&,
                                           const Shared<CustomScenesData>& scene,
                                           const Callback<>& cb);
};
