// SceneLight: gives a scene its sky, the light from around and its fog, from the moment it runs. In
// a scene's file:
//
//   /Light:
//     SceneLight: {sky: sky/noon, above: "#B7C1D7", hasFog: true, fogEnd: 80}
#pragma once

#include "engine/draw/Environment.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class SceneLight final : public Behaviour {
    DESCRIBED(SceneLight)

    Ref<Material> sky;
    AmbientSource ambient = AmbientSource::Colours;
    Colour above = Environment().above, aside = Environment().aside, below = Environment().below;
    float ambientIntensity = 1, reflectionIntensity = 1;

    bool hasFog = false;
    Colour fogColour = Fog().colour;
    float fogStart = 0, fogEnd = 300;

    std::vector<Ref<Texture>> lightMaps;
    Colour shadowColour = Environment().shadowColour; // with light maps, as theirs are coloured

protected:
    void Enabled() override;
};

} // namespace engine
