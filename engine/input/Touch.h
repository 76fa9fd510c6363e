// Touch: a finger for tests and picture tours. It goes the way of a real one, so whatever lies in
// front, is masked, faded out or switched off gets in its way; the failure says what.
//
//   ASSERT_TRUE(Touch::Tap(buyButton)); // runs some frames, as a finger rests on the screen for a while
//   Touch::Drag(row, Vector2{0, 600}); // pulls the list up, in pixels; runs some frames
#pragma once

#include "engine/base/Errors.h"
#include "engine/scene/Node.h"

namespace engine {

class Touch {
public:
    static Result<void> Tap(const Ref<Node>& node);
    static Result<void> Tap(std::string_view path); // see Node::FindInWorld
    // Within a frame, for tests of single widgets.
    static Result<void> TapAtOnce(const Ref<Node>& node);
    static Result<void> LongPress(const Ref<Node>& node); // runs frames until it is long enough
    static Result<void> Drag(const Ref<Node>& from, const Ref<Node>& to);
    // In `steps` frames, so that what is let go in motion keeps some speed.
    static Result<void> Drag(const Ref<Node>& from, Vector2 pixels, int steps = 8);
    static Result<void> Type(std::string_view text); // into what has the focus

    // As Tap takes it, if no other node has the same one.
    static std::string PathOf(const Node& node);
    // Why a tap on the node's middle wouldn't reach it, or nothing.
    static Result<void> CanReach(const Ref<Node>& node);

    static constexpr float TapTime = 5 / 60.f; // of Tap, in seconds

    // Single steps, for several fingers at once.
    static void Down(Vector2 pixel, int finger = 1);
    static void Move(Vector2 pixel, int finger = 1);
    static void Up(int finger = 1);
};

} // namespace engine
