// Environment: what surrounds the things of the running world: the sky, the light that comes from
// everywhere, reflections, fog, and the light maps of the scene.
//
//   Environment::Now().fog = {.on = true, .colour = mist, .end = 80};
#pragma once

#include "engine/base/Enum.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Texture.h"
#include "engine/math/Colour.h"

#include <vector>

namespace engine {

ENUM(AmbientSource, Sky, Colours, Flat)
ENUM(ReflectionSource, Sky, Picture)
ENUM(FogMode, Linear, Exponential)

struct Fog {
    bool on = false;
    Colour colour{0.86f, 0.9f, 1, 1};
    FogMode mode = FogMode::Linear;
    float start = 0, end = 300; // distances, for Linear
    float density = 0.01f;      // for Exponential
};

class Environment {
public:
    Environment();
    static Environment& Now();

    Ref<Material> sky; // none: cameras clear with their colour instead

    // Light from everywhere: that of the sky, three colours from above, from the sides and from
    // below, or one.
    AmbientSource ambient = AmbientSource::Colours;
    float ambientIntensity = 1; // of the sky's
    Colour above, aside, below;
    Colour flat{0.5f, 0.5f, 0.5f, 1};

    // What glossy things mirror: the sky, or a picture of all directions, twice as wide as high.
    ReflectionSource reflections = ReflectionSource::Sky;
    Ref<Texture> reflectedPicture;
    float reflectionIntensity = 1;
    int reflectionSize = 128; // the height of the sky's picture

    Fog fog;

    // By the numbers that renderers have. Shadows on what they light get no darker than this colour.
    std::vector<Ref<Texture>> lightMaps;
    Colour shadowColour{0.42f, 0.48f, 0.63f, 1};

    // Looks at the sky again: call it after a change that its light should follow.
    void Refresh() { isFresh_ = false; }

    // -- For the drawing -------------------------------------------------------------------------
    // Notes colours and pictures in the table that shaders share.
    void Share(ValueTable& values);

private:
    void LookAtSky();

    bool isFresh_ = false;
    Ref<Material> seenSky_;
    Vector4 skyLight_[3]; // from above, aside and below
};

} // namespace engine
