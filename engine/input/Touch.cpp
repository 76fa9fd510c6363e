/*
 * Plays a finger by building input events and passing them to Pointers::Handle, the same way in
 * that the window's events take. The gestures first ask CanReach, which lays out what is marked,
 * finds the node's middle and checks what a pointer would meet there, so a covered button fails
 * with a reason instead of being pressed. Then they send down, moves and up, running frames in
 * between where time has to pass. Down, Move and Up are the bare steps and check nothing about
 * reach.
 */
#include "engine/input/Touch.h"

#include "engine/draw/Camera.h"
#include "engine/gfx/Graphics.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "engine/layout/Layout.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Rectangle.h"

namespace engine {

namespace {

constexpr float FrameTime = 1.0f / 60;
constexpr float Trembling = 30; // pixels a second, of a finger that means to rest

// Of a node with a rectangle, or of a thing in the world that a camera shows.
Vector2 MiddleOf(const Node& node) {
    if (node.HasRectangle())
        return Canvas::ToPixel(node, node.Rectangle().Area().Centre());
    // Without a rectangle, the last camera on the screen decides where the collider's middle is
    // seen; a z of 0 or less means it isn't in front of that camera.
    auto cameras = Camera::OnScreen();
    auto collider = node.GetBelow<Collider>();
    if (cameras.empty() || !collider)
        return Canvas::Nowhere;
    Vector3 seen = cameras.back()->WorldToScreen(collider->Bounds().Centre());
    return seen.z > 0 ? Vector2(seen) : Canvas::Nowhere;
}

// Why nothing at all meets a pointer on the node's middle.
std::string WhyOpen(const Node& node, Vector2 pixel) {
    // Goes through the reasons for which Pointers passes over a node, and gives the first that
    // holds.
    if (!Canvas::Of(node))
        return node.HasRectangle() ? "is in no canvas"
                                   : "handles no pointers, or something solid is in front of it";
    if (!CanvasGroup::At(node).blocksPointers)
        return "is in a canvas group that lets pointers through";
    // Follows the same rule as the search in Pointers: the node's own mask doesn't cut it, and
    // masks above a node that leaves them don't count.
    for (const Node* up = &node; !Canvas::LeavesMasks(*up) && (up = up->Parent().Get());)
        if (auto mask = up->Get<Mask>();
            mask && mask->IsRunning() && !mask->Covers(Canvas::ToLocal(*up, pixel)))
            return "is cut off by the mask " + Touch::PathOf(*up);
    return "has nothing that takes pointers";
}

} // namespace

std::string Touch::PathOf(const Node& node) {
    std::string path = node.Name();
    // Grows from the node upwards, so Buy in List in Shop becomes Shop/List/Buy.
    for (Ref<Node> up = node.Parent(); up; up = up->Parent())
        path = up->Name() + "/" + path;
    return path;
}

Result<void> Touch::CanReach(const Ref<Node>& node) {
    if (!node)
        return Failure("there is no such node");
    std::string name = PathOf(*node) + " ";
    if (!node->IsActive())
        return Failure(name + "is switched off");
    if (!node->HasRectangle() && !node->GetBelow<Collider>())
        return Failure(name + "has neither a rectangle nor a collider");
    // Has to come before MiddleOf, or a node changed since the last frame would be tapped at its
    // old place.
    LayOutMarked();
    Vector2 pixel = MiddleOf(*node);
    if (!Rect{0, 0, float(Graphics::Width()), float(Graphics::Height())}.Contains(pixel))
        return Failure(name + "lies outside the screen");
    Ref<Node> hit = Pointers::AtWithWorld(pixel);
    if (!hit)
        return Failure(name + WhyOpen(*node, pixel));
    // A hit below the node is fine: on a button it is often the label. If a node above was hit
    // instead, this one let the pointer through and WhyOpen tells why; anything else lies in
    // front.
    if (!hit->IsUnder(*node))
        return Failure(name +
                       (node->IsUnder(*hit) ? WhyOpen(*node, pixel) : "is behind " + PathOf(*hit)));
    return {};
}

Result<void> Touch::Tap(const Ref<Node>& node) {
    if (auto reach = CanReach(node); !reach)
        return reach;
    const Vector2 middle = MiddleOf(*node);
    Down(middle);
    // Starting half a frame in gives 5 frames for a TapTime of 5/60 and keeps rounding from adding
    // a sixth. The finger ends 0.075 * 30 = 2.25 pixels off each way, too little for a drag on a
    // screen of 1080.
    for (float held = FrameTime / 2; held < TapTime; held += FrameTime) {
        RunFrame(FrameTime, [] { return false; }); // no picture is needed
        Move(middle + Vector2{held, -held} * Trembling);
    }
    Up();
    return {};
}

Result<void> Touch::TapAtOnce(const Ref<Node>& node) {
    if (auto reach = CanReach(node); !reach)
        return reach;
    // No frame runs between the two, so no long press can come in.
    Down(MiddleOf(*node));
    Up();
    return {};
}

Result<void> Touch::Tap(std::string_view path) {
    Ref<Node> node = Node::FindInWorld(path);
    return node ? Tap(node) : Failure("there is no active node " + std::string(path));
}

Result<void> Touch::LongPress(const Ref<Node>& node) {
    if (auto reach = CanReach(node); !reach)
        return reach;
    Down(MiddleOf(*node));
    // About 31 frames; the one beyond LongPressTime makes sure that a frame sees the time as
    // passed. A handler that asks for a longer time isn't waited for.
    for (float held = 0; held < Pointers::LongPressTime + FrameTime; held += FrameTime)
        RunFrame(FrameTime);
    Up();
    return {};
}

Result<void> Touch::Drag(const Ref<Node>& from, const Ref<Node>& to) {
    if (!to)
        return Failure("there is nowhere to drag to");
    if (auto reach = CanReach(from); !reach)
        return reach;
    // Only the start must be reachable. Both middles are taken before any frame runs, so a target
    // that moves during the drag isn't followed.
    return Drag(from, MiddleOf(*to) - MiddleOf(*from));
}

Result<void> Touch::Drag(const Ref<Node>& from, Vector2 pixels, int steps) {
    if (auto reach = CanReach(from); !reach)
        return reach;
    Vector2 start = MiddleOf(*from);
    Down(start);
    for (int step = 1; step <= steps; ++step) {
        // Reckoned from the start, so rounding doesn't add up and the last step lands exactly on
        // the end: 600 pixels in 8 steps are 75 a frame. With no steps it is a tap in place.
        Move(start + pixels * (float(step) / float(steps)));
        RunFrame(FrameTime);
    }
    Up();
    return {};
}

Result<void> Touch::Type(std::string_view text) {
    if (!Focus::Current())
        return Failure("nothing has the focus");
    Pointers::Handle({.kind = InputEvent::Kind::Text, .text = std::string(text)});
    return {};
}

void Touch::Down(Vector2 pixel, int finger) {
    Pointers::Handle({.kind = InputEvent::Kind::PointerDown, .pointer = finger, .position = pixel});
}

void Touch::Move(Vector2 pixel, int finger) {
    Pointers::Handle({.kind = InputEvent::Kind::PointerMove, .pointer = finger, .position = pixel});
}

void Touch::Up(int finger) {
    // Lifts the finger where it last was, so the lift adds no movement. One that isn't down is
    // left alone.
    for (const Pointers::Finger& down : Pointers::Down())
        if (down.pointer == finger)
            return Pointers::Handle({.kind = InputEvent::Kind::PointerUp,
                                     .pointer = finger,
                                     .position = down.position});
}

} // namespace engine
