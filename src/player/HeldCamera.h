// HeldCamera: the camera of rooms, for as long as a page or a plot moves it. Then whoever moved it before goes on: it follows the
// user, or belongs to the seat that they sit on.
#pragma once

class HeldCamera final {
public:
    // Whoever has zoomed in would see half a face where a page or a plot shows one.
    enum class Zoom { Usual, Users };
    void Hold(Zoom zoom = Zoom::Usual);
    void GiveBack();
    bool WillFollow() const; // the user, once it is given back
    static bool IsHeld();    // by anybody: seats wait
    // Whether it is held. Then it follows the user again, or not, once it is given back.
    static bool Postpones(bool stop);

private:
    struct Before;
    // How the camera was; shared by all who hold it, the last of whom puts it back.
    std::shared_ptr<Before> before_;
};
