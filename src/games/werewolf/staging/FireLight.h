// FireLight: lets the light at its node flicker like a fire.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class Light;
}

class FireLight final : public Behaviour {
    DESCRIBED(FireLight)

    void StartUpdate(); // from the first step
    void StopUpdata();

protected:
    void FirstRun() override;
    void Destroyed() override;

private:
    void SetArg();

    Ref<engine::Light> _light;
    Colour full_;  // its colour at full brightness
    float _cv = 1; // how bright it is
    std::size_t index = 0;
    engine::Tween tween;
};
