// What people say in a room can be read: it makes way for who is nearer and for the room's panels.
#include "chat/heads/SpeechPlace.h"

#include <gtest/gtest.h>

using engine::Rect;

TEST(SpeechPlaceTest, MovesUpBesideOrGoes) {
    const Rect bubble{400, 300, 200, 100}, panel{700, 0, 300, 500}, buttons{0, 440, 250, 60};
    const struct {
        Rect overHead;
        std::vector<Rect> nearer;
        std::optional<Vector2> way;
        const char* what;
    } cases[] = {
        {bubble, {}, Vector2(), "alone"},
        {bubble, {{620, 300, 60, 100}}, Vector2(), "beside somebody"},
        {bubble, {{500, 280, 200, 100}}, Vector2(0, 80), "above who is nearer"},
        {bubble,
         {{500, 280, 200, 100}, {350, 400, 200, 90}},
         Vector2(-100, 0),
         "a second row is taken"},
        {bubble,
         {{300, 280, 200, 100}, {350, 400, 300, 90}},
         Vector2(100, 0),
         "on the side where they stand"},
        {{650, 300, 200, 100}, {}, Vector2(-150, 0), "left of the panel"},
        {{300, 390, 200, 100},
         {{250, 380, 200, 110}, {450, 380, 250, 110}},
         Vector2(-250, -50),
         "beside who is nearer, and below the buttons"},
        {{100, 390, 200, 100}, {}, Vector2(0, -50), "below the buttons"},
        {{-50, 300, 200, 100}, {}, Vector2(50, 0), "whole at the edge"},
        {bubble, {{0, 200, 1000, 300}}, std::nullopt, "no room"},
    };
    for (const auto& c : cases) {
        SpeechPlace place{
            .screen = {0, 0, 1000, 500}, .parts = {panel, buttons}, .nearer = c.nearer};
        EXPECT_EQ(place.WayFor(c.overHead), c.way) << c.what;
    }
}

// Beside the buttons of a room's left edge, a stick below them, and the way out above.
TEST(SpeechPlaceTest, FindsAWayBetweenManyButtons) {
    const SpeechPlace place{.screen = {0, 0, 1000, 500},
                            .parts = {{0, 0, 200, 200}, {0, 400, 300, 100}, {0, 210, 120, 180}}};
    EXPECT_EQ(place.WayFor({10, 250, 180, 100}), Vector2(110, 0));
    EXPECT_EQ(place.WayFor({10, 150, 180, 70}), Vector2(190, 0)) << "not into the stick";
}
