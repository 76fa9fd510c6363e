// InputManger: the area behind the controls of both editors that fingers use to look around and to choose things: one
// finger turns the camera, two bring it closer, and a tap chooses what is there. The thumb on the stick isn't one of them.
#pragma once

#include "engine/input/PointerEvent.h"

class HGObject;
namespace engine {
class Collider;
}

class InputManger final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(InputManger)

    class Allowed { // from the start
    public:
        Allowed& operator=(bool is) {
            is_ = is;
            return *this;
        }
        operator bool() const { return is_; }

    private:
        bool is_ = true;
    };
    static inline PerWorld<Allowed> caninputdown; // fingers do anything
    static inline PerWorld<Allowed> canrot;       // one finger turns the camera

    Listeners<> clickevent;       // a finger came down
    Listeners<Vector3> dragevent; // one finger: where it is, in pixels; and nothing when it ends

    bool RayClick(Vector2 pixel); // whether a placed thing is there

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;

protected:
    void PerFrame() override;
    void Disabled() override;

private:
    struct Finger {
        int id;
        Vector2 position;
    };
    float Apart() const { return (fingers_[0].position - fingers_[1].position).Length(); }
    void EndDrag();

    std::vector<Finger> fingers_; // two at most
    float distance_ = 0;          // between the two
    bool wereTwo_ = false;        // since the first one came
    bool canDrag_ = false;        // one finger is turning
    Vector2 way_;                 // that it went in this frame
};
