// ScreenPart: something on the screen over a room, which shares it with others. Once a frame all of them find their places,
// in the order of their ranks: who comes later keeps off those before, or is away until there is room.
//
//   /Card: {at: bottom-right, fill: card, ScreenPart: }
//   /Record: {hud-button: rest, icon: video, ScreenPart.rank: Button}
//
//   part->Over(bench->Position()); // in each frame, for what hangs over a place in the world
#pragma once

#include "engine/math/Rect.h"

#include <span>

// Cards and panels stay where they are. The list of people and buttons are away while something before them covers them.
// Signs of things, what people say, and names move aside, for faces too.
ENUM(ScreenRank, Card, People, Panel, Button, Sign, Speech, Name)

class ScreenPart final : public Behaviour {
    DESCRIBED(ScreenPart)

    ScreenRank rank = ScreenRank::Panel;

    // `higher` on the screen than a place in the world, as near as there is room. None: out of sight.
    void Over(const std::optional<Vector3>& place, float higher = 0);
    float Aside() const { return aside_; }    // how far it was moved to the right of that place
    static void SpareFace(Vector3 topOfHead); // in this frame

protected:
    void Enabled() override;
    void Disabled() override;

private:
    friend struct ScreenParts;
    static void PlaceAll();
    void Look();
    std::optional<engine::Rect> Settle(std::span<const engine::Rect> others);
    std::optional<engine::Rect> Hang(const engine::Rect& now, std::span<const engine::Rect> others);
    std::optional<Vector2> WayFor(const engine::Rect& at,
                                  std::span<const engine::Rect> others) const;

    // All that follows is in pixels but `higher_` and `aside_`.
    bool follows_ = false, isInView_ = false, isSeen_ = false;
    std::optional<Vector3> over_;
    float higher_ = 0, far_ = 0, aside_ = 0;
    Vector2 pixel_;      // where the camera sees that place
    Vector2 way_, gone_; // how far it makes room, and how far it has come
};
