// ScrollView: moves its content under a viewport by drags, with inertia and elastic edges. Drags
// across its direction go to the scroll view around it.
//
//   ScrollView
//     Viewport    // with a Mask
//       Content   // as large as it likes; often with a ColumnLayout and a SizeFitter
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Enum.h"
#include "engine/input/PointerEvent.h"
#include "engine/layout/Measured.h"
#include "engine/ui/Visual.h"

namespace engine {

// What happens past the ends: Elastic springs back, Clamped stops, Free goes on.
ENUM(ScrollEdge, Elastic, Clamped, Free)

class ScrollView final : public Visual, public PointerHandler {
    DESCRIBED(ScrollView)

    Ref<Node> viewport; // unless set, the child "Viewport", else the own node
    Ref<Node> content;  // unless set, the first child of the viewport

    void FindContent(); // done when the node is first active

    bool horizontal = false, vertical = true;
    ScrollEdge edge = ScrollEdge::Elastic;
    bool inertia = true;
    float slowing = 0.135f;  // the part of the speed that is left after a second
    float elasticity = 0.1f; // about the seconds that springing back takes
    float wheelStep = 120;   // units a notch

    Listeners<PointerEvent> dragBegan, dragged, dragEnded;
    // Whether it keeps drags where all is in sight, which else go to the scroll view around it: for
    // owners who refresh or load more when it is pulled.
    bool keepsDrags = false;
    Listeners<Vector2> moved; // with Position(), once a frame, whoever moved it

    // How far it is scrolled: from (0, 0), the lower left end, to (1, 1). 0 where all is in sight.
    Vector2 Position() const;
    void SetPosition(Vector2 position);
    void SetHorizontalPosition(float x) { SetPosition({x, Position().y}); }
    void SetVerticalPosition(float y) { SetPosition({Position().x, y}); }

    // The units scrolled to the right and down from the top left; below 0 or above Room() while it
    // is pulled over its end.
    Vector2 Offset() const;
    void SetOffset(Vector2 offset);
    Vector2 Room() const; // by how much the content is larger than the viewport
    // The offset at its start: (0, 0), or for content that is smaller than the viewport, where it
    // is held: a short chat stands at the bottom.
    Vector2 Start() const;

    Vector2 Speed() const { return speed_; } // of the offset, units a second
    void SetSpeed(Vector2 speed) { speed_ = speed; }
    void Stop() { speed_ = {}; }
    bool IsDragged() const { return dragging_; }
    bool IsGliding() const; // fast enough that a finger means to stop it, and nothing that it shows

    enum class Bring { IntoSight, ToStart, ToCentre }; // as near as it gets
    void ScrollTo(const Node& item, Bring where = Bring::IntoSight);
    static void BringToCentre(const Node& item); // of the view around it

    // Moves the content and whatever goes on along with it, so that nothing seems to have happened
    // when something before the part in sight changed its size.
    void Shift(Vector2 by);

    void OnMayDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void Draw(Paint&) override {} // it is a Visual to be dragged where it is empty
    void Created() override;
    void Disabled() override;
    void LateFrame() override;

private:
    bool Scrolls(Axis axis) const;
    bool IsHeld() const;
    Ref<ScrollView> Outer(Axis axis) const; // the nearest around it that scrolls this way
    Vector2 Within(Vector2 offset) const;
    void Glide(float& offset, float& speed, float start, float room, float seconds) const;

    Vector2 speed_, lastOffset_, lastRoom_;
    Vector2 dragStart_, pointerStart_; // the offset and the pointer when the drag began
    bool dragging_ = false;
    int finger_ = 0;
    PointerEvent lastDrag_; // of it
    Ref<ScrollView> outer_; // gets the drag that goes on
};

} // namespace engine
