// GameSceneConfig: the step that a room's scene document passes before it is built.
#pragma once

class CustomScenesData;

class GameSceneConfig {
public:
    // The document is used as it came.
    static void CheckSceneDataByCustomData(const std::string&, const Shared<CustomScenesData>&,
                                           const Callback<>& cb) {
        cb();
    }
};
