// LightMapSceneSpawn: places the saved things in a scene that came as a bundle, with its own light.
#pragma once

#include "scene/RefreshSceneSpawn.h"

class LightMapSceneSpawn final : public RefreshSceneSpawn {
    DESCRIBED(LightMapSceneSpawn)

    // With `haslightmap` everything comes before people walk there.
    void Inti(const Shared<CustomScenesData>& data, const Callback<>& action, bool haslightmap,
              bool iseditor) {
        Build(data, action, iseditor, !haslightmap);
    }
};
