// DJDisk: the record of a DJ booth. It shows how far the song is, and a finger turns it to another place.
#pragma once

#include "engine/input/PointerEvent.h"

namespace engine {
class TimeRing;
}

class DJDisk final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(DJDisk)

    void UpdataPrograss(float progress);                          // 0 to 1
    bool IsHeld() const { return finger_ || resetTimeFloat > 0; } // the music doesn't lead

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

    Listeners<float> turned;
    Listeners<> released; // the music goes on

protected:
    void PerFrame() override;
    void Disabled() override;

private:
    void End();

    float currentPrograss = 0;
    std::optional<int> finger_; // the one that turns it
    float resetTimeFloat = 0;   // the music still tells where it was before
    Vector2 last_;
    bool hasMoved_ = false;
    std::optional<bool> isForward_; // as it sounds

    // From the template.
    Ref<engine::TimeRing> Ring;
    Ref<Node> PrograssRect, RotationAlbum;
};
