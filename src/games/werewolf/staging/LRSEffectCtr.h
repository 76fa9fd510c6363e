// LRSEffectCtr: the light of the fire, and the blurred world of who sleeps.
// Not in use yet: Updatelight.
#pragma once

#include "core/Singleton.h"
#include "engine/scene/Tween.h"

class FireLight;
namespace engine {
class Volume;
}

class LRSEffectCtr final : public CSingletion<LRSEffectCtr> {
    DESCRIBED(LRSEffectCtr)
    LRSEffectCtr();

    void SetFireLight();
    void SetShowVolume(bool isshow);
    void Updatelight(bool isopen); // whether the fire flickers
    void Reset(bool isdestory);

private:
    bool FindVolume();
    void SetActive(bool on);
    void Wake(float part);

    Ref<engine::Volume> filterVolume;
    bool isShown_ = false;
    engine::Tween waking_;
    Ref<FireLight> fireLight;
};
