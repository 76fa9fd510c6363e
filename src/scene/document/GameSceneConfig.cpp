/*
 * Drops the empty entries of a scene's element list in place, then calls back before it returns.
 */
#include "scene/document/GameSceneConfig.h"

#include "scene/document/CustomScenesData.h"

void GameSceneConfig::CheckSceneDataByCustomData(const std::string&,
                                                 const Shared<CustomScenesData>& scene,
                                                 const Callback<>& cb) {
    std::erase(scene->element_data, nullptr);
    cb();
}
