// MovePhotoCamera: the area of a page whose touches turn, move and scale the avatar on the stage for photos and
// profiles: one finger turns it, two move and scale it. A page may do something else with each.
#pragma once

#include "engine/base/Callback.h"
#include "engine/input/PointerEvent.h"

class ShowModelScene;

namespace VantaClient {

class MovePhotoCamera final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(MovePhotoCamera)

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

    // In place of what happens otherwise.
    Callback<float> rotateAction;   // pixels to the right
    Callback<float> scaleAction;    // how many times as far apart the fingers are
    Callback<Vector2> moveAction;   // pixels
    engine::Listeners<> pointevent; // each time a finger comes

protected:
    void Disabled() override;

private:
    struct Finger {
        int id;
        Vector2 position;
    };
    Vector2 Middle() const { return (fingers_[0].position + fingers_[1].position) / 2; }
    float Apart() const { return (fingers_[0].position - fingers_[1].position).Length(); }
    void RoleRotate(Vector2 offset);
    void CameraMove(Vector2 from, Vector2 to);
    void CameraViewPortScale(float output);
    Vector3 PlaceUnder(Vector2 pixel) const;
    void Lift(int id);

    std::vector<Finger> fingers_; // two at most
    float distance = 0;           // of the two, when it was last scaled
};

} // namespace VantaClient
