// HeldCamera: the camera of rooms, for as long as a page, a plot, a game or a seat moves it in place of its rig. Whoever took
// it last has it. When they give it back, it is where it was: with who had it before, or following the user.
//
//   HeldCamera camera_; // a member: its end gives the camera back
//   camera_.Hold();
#pragma once

class HeldCamera final {
public:
    HeldCamera() = default;
    HeldCamera(const HeldCamera&) = delete;
    HeldCamera& operator=(const HeldCamera&) = delete;
    ~HeldCamera() { GiveBack(); }

    // Whoever has zoomed in would see half a face where a page or a plot shows one.
    enum class Zoom { Users, Usual };
    void Hold(Zoom zoom = Zoom::Users);
    void HoldIf(bool holds) { holds ? Hold() : GiveBack(); }
    void GiveBack();

    bool IsOn() const;
    bool HasIt() const;      // nobody has taken it since
    bool WillFollow() const; // the user, once this one gives it back
    static bool IsHeld();    // by anybody
};
