// LightMapSceneSpawn: places the saved things in a scene that came as a bundle, with its own light.
#pragma once

#include "scene/RefreshSceneSpawn.h"

class LightMapSceneSpawn final : public RefreshSceneSpawn {
    DESCRIBED(LightMapSceneSpawn)

    // In a bundle with baked light everything comes before people walk there.
    void Inti(const Shared<CustomScenesData>& data, const Callback<>& action,
              LightMapSceneType bundle, bool iseditor = false);

protected:
    void AddMaterials(SharedCall::Form&) override {} // the bundle has its own
};
