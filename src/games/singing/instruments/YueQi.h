// YueQi: a key or button of an instrument. The user's avatar plays its sound as soon as a finger is on it, and the room hears
// that.
#pragma once

#include "engine/input/PointerEvent.h"

struct CFG_Vantor_YueQiAddressData;
namespace engine {
class Picture;
}

class YueQi final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(YueQi)

    void SetData(const Shared<CFG_Vantor_YueQiAddressData>& sound);
    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override;

private:
    void PickOn();
    void Move();

    Shared<CFG_Vantor_YueQiAddressData> sound_;

    // From the template.
    Ref<Node> Pressed;                  // shows while a finger is there
    Ref<engine::Picture> rawImage_icon; // keys have none
};
