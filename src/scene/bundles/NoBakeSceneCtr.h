// NoBakeSceneCtr: rooms in the scene of a bundle without light maps, where a game begins by itself; OtherNBController has the
// rest.
#pragma once

#include "core/Singleton.h"

class CustomScenesData;
class LightMapSceneSpawn;
struct RoomKind;

class NoBakeSceneCtr final : public Singleton<NoBakeSceneCtr> {
    DESCRIBED(NoBakeSceneCtr)

    // The bundle's scene is shown.
    void InitScene(const RoomKind& kind, const Shared<CustomScenesData>& customScenesData);
    Ref<Node> GetBornPosition() const; // none without one
    void Clear();

private:
    void ObjsLoadOk();

    Ref<Node> bornTran;
    Ref<LightMapSceneSpawn> sceneSpawn;
};
