/*
 * Moves a content node within a viewport by finger, wheel or code, and lets it glide or spring
 * back when nobody drags it. The offset is not stored but measured from both rectangles, and
 * SetOffset moves the content by the difference. OnBeginDrag settles whether this view or one
 * around it takes a drag, and the later drag events follow that choice. LateFrame turns the drag's
 * movement into speed, spends it after the drag and reports changes through moved.
 */
#include "engine/controls/ScrollView.h"

#include "engine/base/Type.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(ScrollView, Visual,
         FIELDS(viewport, content, horizontal, vertical, edge, inertia, slowing, elasticity,
                wheelStep))

void ScrollView::Created() { FindContent(); }

// What is already set stays. Without a node named Viewport the view's own node serves, and the
// viewport's first child becomes the content.
void ScrollView::FindContent() {
    if (!viewport)
        viewport = ThisNode().Find("Viewport");
    if (!viewport)
        viewport = Ref<Node>(&ThisNode());
    if (!content && viewport->ChildCount() > 0)
        content = viewport->Child(0);
}

// Its own drag ends only when it shows again (see LateFrame), since listeners wait for the end.
void ScrollView::Disabled() {
    Visual::Disabled();
    outer_ = nullptr;
    speed_ = {};
}

// -- Where it is ----------------------------------------------------------------------------------

Vector2 ScrollView::Room() const {
    if (!content || !viewport)
        return {};
    Vector2 room = content->Rectangle().AreaIn(*viewport).Size() - viewport->Rectangle().Size();
    return {std::max(0.0f, room.x), std::max(0.0f, room.y)};
}

// The offset at which scrolling begins. It is 0 unless the content is smaller than the viewport
// and anchored to a point: with 100 units to spare and an anchor at 0.5 it is -50, which leaves
// the content centred. Vertically the part counts from the top, hence 1 - low.y.
Vector2 ScrollView::Start() const {
    if (!content || !viewport)
        return {};
    const class Rectangle& inner = content->Rectangle();
    Vector2 spare = viewport->Rectangle().Size() - inner.AreaIn(*viewport).Size();
    Vector2 low = inner.AnchorMin(), high = inner.AnchorMax();
    auto start = [](float spare, float low, float high, float part) {
        return low == high && spare > 0 ? -spare * part : 0;
    };
    return {start(spare.x, low.x, high.x, low.x), start(spare.y, low.y, high.y, 1 - low.y)};
}

// Grows as the content moves left or up, so both axes count from the content's left and top edges.
Vector2 ScrollView::Offset() const {
    if (!content || !viewport)
        return {};
    Rect inner = content->Rectangle().AreaIn(*viewport), outer = viewport->Rectangle().Area();
    return {outer.x - inner.x, inner.Top() - outer.Top()};
}

// Between its ends, along the ways that it scrolls.
Vector2 ScrollView::Within(Vector2 offset) const {
    Vector2 start = Start(), end = start + Room();
    if (horizontal)
        offset.x = std::clamp(offset.x, start.x, end.x);
    if (vertical)
        offset.y = std::clamp(offset.y, start.y, end.y);
    return offset;
}

// Across its way the content stays, which may keep room there for frames and shadows.
void ScrollView::SetOffset(Vector2 offset) {
    if (!content)
        return;
    Vector2 by = offset - Offset();
    if (horizontal != vertical)
        (horizontal ? by.y : by.x) = 0;
    class Rectangle& inner = content->Rectangle();
    // The signs differ because a larger offset means content further left, but further up.
    inner.SetAnchoredPosition(inner.AnchoredPosition() + Vector2{-by.x, by.y});
}

// Moves the content without it counting as a scroll: the last offset moves along, so LateFrame
// sees no jump to turn into speed, and a drag under way goes on from the new place.
void ScrollView::Shift(Vector2 by) {
    SetOffset(Offset() + by);
    lastOffset_ += by;
    dragStart_ += by;
}

// Horizontally 0 is the left end, but vertically 1 is the top and 0 the bottom. An axis without
// room gives 0.
Vector2 ScrollView::Position() const {
    Vector2 offset = Offset(), room = Room();
    return {room.x > 0 ? offset.x / room.x : 0, room.y > 0 ? 1 - offset.y / room.y : 0};
}

void ScrollView::SetPosition(Vector2 position) {
    Vector2 room = Room(), start = Start();
    Vector2 offset = Offset();
    if (horizontal)
        offset.x = start.x + position.x * room.x;
    if (vertical)
        offset.y = start.y + (1 - position.y) * room.y;
    SetOffset(offset);
}

void ScrollView::ScrollTo(const Node& item, Bring where) {
    if (!content || !viewport)
        return;
    Rect area = item.Rectangle().AreaIn(*viewport), view = viewport->Rectangle().Area();
    // How far the item's start and end lie within the viewport, along one axis.
    auto way = [where](float start, float end, float size) {
        if (where == Bring::ToStart)
            return start;
        if (where == Bring::ToCentre)
            return (start + end - size) / 2;
        // Moves no further than needed: in a view of 300, an item from 250 to 350 gives 50, and
        // one wholly in sight gives 0. An item larger than the view shows its start.
        return start < 0 || end - start > size ? start : std::max(0.0f, end - size);
    };
    Vector2 offset = Offset();
    if (horizontal)
        offset.x += way(area.x - view.x, area.Right() - view.x, view.width);
    if (vertical)
        offset.y += way(view.Top() - area.Top(), view.Top() - area.y, view.height);
    Stop();
    SetOffset(Within(offset));
}

void ScrollView::BringToCentre(const Node& item) {
    item.GetAbove<ScrollView>()->ScrollTo(item, Bring::ToCentre);
}

// -- Drags ----------------------------------------------------------------------------------------

bool ScrollView::Scrolls(Axis axis) const {
    return axis == Axis::Horizontal ? horizontal : vertical;
}

// The nearest running view above that scrolls this way. It may pass a drag on in turn, since its
// own OnBeginDrag asks the same question.
Ref<ScrollView> ScrollView::Outer(Axis axis) const {
    for (Ref<Node> up = ThisNode().Parent(); up; up = up->Parent())
        if (auto view = up->Get<ScrollView>(); view && view->IsRunning() && view->Scrolls(axis))
            return view;
    return {};
}

bool ScrollView::IsGliding() const {
    constexpr float Fast = 300;      // units a second
    const Vector2 offset = Offset(); // beyond its ends it springs back, also where nobody threw it
    return !dragging_ && speed_.Length() > Fast && offset == Within(offset);
}

void ScrollView::OnMayDrag(const PointerEvent&) {
    if (content && IsGliding())
        Pointers::Forget(*content); // the finger stops it and taps nothing that it shows
    Stop();
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (!viewport || dragging_ || outer_)
        return; // the first finger leads
    lastDrag_ = event;
    // Set before the drag is handed on, as OnDrag and OnEndDrag drop events of other pointers even
    // when they only forward them.
    finger_ = event.pointer;
    Vector2 way = event.position - event.pressPosition;
    Axis axis = std::abs(way.x) > std::abs(way.y) ? Axis::Horizontal : Axis::Vertical;
    // Drags that don't move it: the other way, or where all is in sight, unless its owner wants them.
    float room = axis == Axis::Horizontal ? Room().x : Room().y;
    // When no view around it scrolls this way, Outer gives none and this view takes the drag after
    // all.
    outer_ = Scrolls(axis) && (room > 0 || keepsDrags) ? Ref<ScrollView>() : Outer(axis);
    if (outer_)
        return outer_->OnBeginDrag(event);

    dragging_ = true;
    dragStart_ = Offset();
    pointerStart_ = event.PositionIn(*viewport);
    Stop();
    dragBegan(event);
}

namespace {

// The further past the end, the harder it is to pull.
float Stretched(float offset, float start, float room, float size) {
    float over = offset < start ? offset - start : std::max(0.0f, offset - start - room);
    if (over == 0 || size <= 0)
        return offset;
    // Approaches the viewport's size but never reaches it: in a view of 400, a pull of 100 past
    // the end shows as about 48.
    float shown = (1 - 1 / (std::abs(over) * 0.55f / size + 1)) * size;
    return offset - over + std::copysign(shown, over);
}

} // namespace

void ScrollView::OnDrag(const PointerEvent& event) {
    if (event.pointer != finger_)
        return;
    lastDrag_ = event;
    if (outer_)
        return outer_->OnDrag(event);
    if (!dragging_ || !viewport)
        return;
    Vector2 way = event.PositionIn(*viewport) - pointerStart_;
    Vector2 offset = Offset(), start = Start(), room = Room(), size = viewport->Rectangle().Size();
    // Reckoned from where the drag began, not from the last event; otherwise the stretch past an
    // end would be applied to an offset already stretched.
    if (horizontal)
        offset.x = dragStart_.x - way.x;
    if (vertical)
        offset.y = dragStart_.y + way.y;
    if (edge == ScrollEdge::Clamped) {
        offset = Within(offset);
    } else if (edge == ScrollEdge::Elastic) {
        if (horizontal)
            offset.x = Stretched(offset.x, start.x, room.x, size.x);
        if (vertical)
            offset.y = Stretched(offset.y, start.y, room.y, size.y);
    }
    SetOffset(offset);
    dragged(event);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.pointer != finger_)
        return;
    if (auto outer = std::exchange(outer_, {}))
        return outer->OnEndDrag(event);
    // Cleared before listeners hear of it, so they find the drag over, and a second end is not
    // reported.
    if (std::exchange(dragging_, false))
        dragEnded(event);
}

void ScrollView::OnScroll(const PointerEvent& event) {
    Axis axis =
        std::abs(event.scroll.x) > std::abs(event.scroll.y) ? Axis::Horizontal : Axis::Vertical;
    // The wheel also moves a strip that lies in no other view.
    bool turned = axis == Axis::Vertical && !vertical && !Outer(axis);
    if (!Scrolls(axis) && !turned) {
        if (auto outer = Outer(axis))
            outer->OnScroll(event);
        return;
    }
    Vector2 offset = Offset();
    // A wheel turned down has a negative scroll.y, which moves the content onward: down, or to the
    // right when the turn is used sideways.
    if (turned || axis == Axis::Horizontal)
        offset.x += (turned ? -event.scroll.y : event.scroll.x) * wheelStep;
    else
        offset.y -= event.scroll.y * wheelStep;
    Stop();
    SetOffset(Within(offset));
}

bool ScrollView::IsHeld() const {
    return std::ranges::any_of(Pointers::Down(), [this](const Pointers::Finger& finger) {
        return finger.pointer == finger_;
    });
}

// -- By itself -------------------------------------------------------------------------------------

// One axis of a view that nobody holds.
void ScrollView::Glide(float& offset, float& speed, float start, float room, float seconds) const {
    float end = std::clamp(offset, start, start + room);
    if (edge == ScrollEdge::Elastic && offset != end) {
        // A spring that is damped just enough not to swing; the exact way, good for long frames.
        float pull = 2 / std::max(1e-3f, elasticity);
        // With elasticity 0.1 the pull is 20: from 100 units over and no speed, about 41 are left
        // after 0.1 seconds.
        float over = offset - end, together = speed + pull * over, rest = std::exp(-pull * seconds);
        offset = end + (over + together * seconds) * rest;
        speed = (speed - pull * together * seconds) * rest;
        // The decay alone would never quite arrive, so the last bit is cut off.
        if (std::abs(offset - end) < 0.5f && std::abs(speed) < 10) {
            offset = end;
            speed = 0;
        }
        return;
    }
    // The share of speed kept per second, raised to the frame's length, so the slowing doesn't
    // depend on the frame rate: 0.25 leaves half after half a second.
    speed = inertia ? speed * std::pow(slowing, seconds) : 0;
    if (std::abs(speed) < 1)
        speed = 0;
    offset += speed * seconds;
    end = std::clamp(offset, start, start + room);
    // With an elastic edge the offset may run past the end here; the spring above takes over in
    // the next frame.
    if (edge == ScrollEdge::Clamped && offset != end) {
        offset = end;
        speed = 0;
    }
}

void ScrollView::LateFrame() {
    // The cap keeps a long frame from throwing the content far, and keeps the blend factor seconds
    // * 10 below at 1 or less.
    float seconds = std::min(Clock::RealFrameTime(), 0.1f);
    if (!content || !viewport || seconds <= 0)
        return;
    // No end came: what passed the drag on was switched off.
    if ((dragging_ || outer_) && !IsHeld()) {
        OnEndDrag(lastDrag_);
    }
    Vector2 offset = Offset(), room = Room();
    if (dragging_) {
        // Blends in a sixth of the newest speed at 60 frames a second, so one uneven frame matters
        // little, and a finger that rests before it lifts lets the speed die away.
        if (inertia)
            speed_ = Vector2::Lerp(speed_, (offset - lastOffset_) / seconds, seconds * 10);
    } else {
        Vector2 next = offset, start = Start();
        if (horizontal)
            Glide(next.x, speed_.x, start.x, room.x, seconds);
        if (vertical)
            Glide(next.y, speed_.y, start.y, room.y, seconds);
        if (next != offset)
            SetOffset(offset = next);
    }
    // Room counts too: when the content grows or shrinks, Position can change though the offset
    // stays. Both are stored before the call, so a listener that calls Shift adjusts current
    // values.
    if (offset != lastOffset_ || room != lastRoom_) {
        lastOffset_ = offset;
        lastRoom_ = room;
        moved(Position());
    }
}

} // namespace engine
