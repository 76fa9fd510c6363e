// BakeSceneCtr: rooms in the scene of a bundle that brings light maps, also for the things that were saved with
// the room. These all stand before people come in.
#pragma once

#include "core/Singleton.h"

class CustomScenesData;
class LightMapDeserial;
class LightMapSceneSpawn;

class BakeSceneCtr final : public Singleton<BakeSceneCtr> {
    DESCRIBED(BakeSceneCtr)

    // The bundle's scene is shown.
    void InitScene(const Shared<CustomScenesData>& customScenesData);
    Ref<Node> GetBornPosition() const; // none without one
    void Clear();

private:
    void ObjsLoadOk();

    Ref<LightMapDeserial> mapDeserial;
    Ref<LightMapSceneSpawn> sceneSpawn;
};
