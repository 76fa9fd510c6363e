// Volume: effects on the picture of all cameras while it runs. Where several set the same thing,
// the one with the highest priority has the last word, as far as its weight goes. Effects of the lens
// can stand in a template:
//
//   Volume: {lensDistortion: {active: false, intensity: -0.6}}
#pragma once

#include "engine/draw/Effects.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class Volume final : public Behaviour {
    DESCRIBED(Volume)

    float weight = 1; // 0: none of it is seen, 1: all
    float priority = 0;
    Effects effects;

protected:
    void Enabled() override;
    void Disabled() override;
};

} // namespace engine
