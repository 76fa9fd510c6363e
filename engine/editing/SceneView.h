// SceneView: the surface behind an editor's buttons. One finger pulls at a handle, or turns the view; two move and zoom
// it; a tap chooses what is there.
#pragma once

#include "engine/base/Enum.h"
#include "engine/editing/Handles.h"
#include "engine/input/PointerEvent.h"
#include "engine/math/Ray.h"

namespace engine {

ENUM(ViewDrag, Orbit, Pan) // what one finger does

class SceneView final : public Behaviour, public PointerHandler {
    DESCRIBED(SceneView)

    Ref<Camera> camera;
    Ref<Handles> handles;
    Ref<Node> things; // what can be chosen: its children, by their renderers
    ViewDrag drag = ViewDrag::Orbit;
    Vector3 middle;                   // what the camera turns round
    float nearest = 1, farthest = 40; // how far it is from there
    float reach = 20;                 // how far that can move away from the origin

    // Moves the view as a finger would that goes from one pixel to the next.
    void BeginPan(Vector2 pixel) { panned_ = pixel; }
    void PanTo(Vector2 pixel);

    // Where new things stand: on the ground below `middle`, or on top of what is there; where that can't be seen, beside
    // it; and where nothing can, in `middle` itself.
    Vector3 PlacementPoint() const;

    // Asked before a tap chooses a thing; who answers true has taken it. Points and faces are chosen this way.
    std::function<bool(Vector2 pixel)> taken;
    Ref<Node> At(Vector2 pixel) const; // the thing there, or none

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent&) override {} // so that no scroll view takes it
    void OnDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void Disabled() override;

private:
    struct Finger {
        int pointer;
        Vector2 position;
    };
    void Orbit(Vector2 way);
    void Zoom(float times);
    std::pair<Ref<Node>, float> Hit(const Ray& ray) const; // the nearest thing, and how far it is
    float Unit() const;

    std::vector<Finger> fingers_;                // two at most
    std::optional<int> pulling_;                 // the finger at a handle
    bool wasAtHandle_ = false, wereTwo_ = false; // since the first one came
    Vector2 panned_;
};

} // namespace engine
