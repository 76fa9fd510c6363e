// OtherNBController: ordinary rooms in the scene of a bundle: brings the things that were saved with the room,
// and then the user.
#pragma once

#include "core/Singleton.h"

class CustomScenesData;
class LightMapSceneSpawn;

class OtherNBController final : public Singleton<OtherNBController> {
    DESCRIBED(OtherNBController)

    void InitScene(const Shared<CustomScenesData>& customScenesData);
    Ref<Node> GetBornPosition() const; // none without one

private:
    void ObjsLoadOk();
    void ClearSceneInfo();

    Ref<LightMapSceneSpawn> sceneSpawn;
};
