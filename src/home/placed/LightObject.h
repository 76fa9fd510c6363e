// LightObject: a placed lamp. It shines as the user set it; one fresh from the catalogue as its model does.
#pragma once

#include "home/placed/EffectObject.h"

class LightData;
namespace engine {
class Light;
}

class LightObject final : public EffectObject { // it has the same marker
    DESCRIBED(LightObject)

    void OnAwake() override;
    void OnInit() override;
    void UseLightData(const LightData& data);

    Ref<engine::Light> mlight;
};
