// NoBakeSceneCtr: rooms in the scene of a bundle without light maps, with the things that were saved with the room. People
// come in while some of these are still on their way.
#pragma once

#include "core/Singleton.h"

class CustomScenesData;
class LightMapSceneSpawn;

class NoBakeSceneCtr final : public Singleton<NoBakeSceneCtr> {
    DESCRIBED(NoBakeSceneCtr)

    // The bundle's scene is shown.
    void InitScene(const Shared<CustomScenesData>& customScenesData);
    // The scene's own "bornpos" where a game brings people in, or else the thing that marks the place; none without either.
    Ref<Node> GetBornPosition() const;
    void Clear();

private:
    void ObjsLoadOk();

    Ref<LightMapSceneSpawn> sceneSpawn;
};
