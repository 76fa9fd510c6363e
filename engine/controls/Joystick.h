// Joystick: the stick that one walks with. Its node is the area that answers a thumb: the ring comes to
// where the thumb lands, the knob follows it, and the ring trails behind once the thumb is far out, so
// that turning back is never a long way.
//
//   stick->moved.Add({this, &MoveHandle::OnStick});
#pragma once

#include "engine/base/Callback.h"
#include "engine/controls/Control.h"

#include <optional>

namespace engine {

ENUM(JoystickWay, All, Across, UpDown)

class Joystick final : public Control {
    DESCRIBED(Joystick)

    // How far the thumb is from the ring's middle, to the right and up: 1 is the ring's edge, and
    // beyond it goes on to FarthestOut. A thumb that only rests gives (0, 0).
    Vector2 Value() const { return value_; }
    static constexpr float FarthestOut = 1.5f;

    // With every move; and always with (0, 0) at the end, whatever ends it: the thumb, Release(), the
    // app that loses its pointers, a page that closes.
    Listeners<Vector2> moved;

    // Lets go, also when the thumb is still there; it has to come down anew.
    void Release() { Hold(false); }

    // Where ring and knob are while nobody holds them, from their anchors.
    void SetRestPosition(Vector2 position);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void Created() override;
    void HeldChanged(bool held) override;

private:
    void Follow(const PointerEvent& event);
    void Put(Vector2 ring, Vector2 knob);
    void ShowArrow();

    Ref<Node> ring_, knob_;
    Ref<Node> arrow_; // shows while it is moved; its upper side turns to the thumb
    JoystickWay way_ = JoystickWay::All;
    bool comes_ = true; // the ring comes to the thumb; else it stays
    bool stays_ = true; // ring and knob show while nobody holds them too

    Vector2 rest_, value_;
    std::optional<int> finger_;
};

} // namespace engine
