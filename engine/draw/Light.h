// Light: a sun, a lamp or a torch at its node, shining along the node's forward direction. The
// brightest directional light that has shadows casts those of the sun.
#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Colour.h"
#include "engine/scene/Behaviour.h"

namespace engine {

ENUM(LightKind, Spot, Directional, Point)
ENUM(LightShadows, None, Hard, Soft)

class Light final : public Behaviour {
    DESCRIBED(Light)

    LightKind kind = LightKind::Point;
    Colour colour;
    float intensity = 1;
    float range = 10;                          // of spots and points
    float innerAngle = 21.8f, outerAngle = 30; // of a spot's cone, from side to side
    int layers = -1;                           // it lights nodes on these; see Layers::Mask
    // A directional one that comes from whoever looks, and adds only what the others leave out of its
    // light: what turns to the eye is never dark.
    bool fills = false;

    LightShadows shadows = LightShadows::None;
    float shadowStrength = 1; // 0 to 1
    float shadowNear = 0.1f;  // what is closer to the light casts none

protected:
    void Enabled() override;
    void Disabled() override;
};

} // namespace engine
