/*
 * Drives PaintFingerController with simulated touches and checks which of its actions are called.
 * The fixture puts the controller on the upper area of a page and records what it reports: names
 * in `heard`, the sum of movements in `moved`, and the scales one by one. Both can run on after
 * the fingers lift, so the tests run further frames before they compare.
 */
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"
#include "ui/widgets/PaintFingerController.h"

using engine::Touch;

namespace {

class PaintFingerTest : public Screen {
protected:
    PaintFingerTest() {
        auto page =
            BuildText("/Area: {Picture: }\n/Tab: {Picture: , at: bottom, size: [fill, 200]}", top);
        Run(0.02);
        area = page->Find("Area")->Add<PaintFingerController>();
        area->SingleFingerClickDownAction = [this](Vector2) { heard += "down "; };
        area->SingleFingerClickAction = [this](Vector2) { heard += "tap "; };
        area->SingleFingerMoveEndAction = [this](Vector2) { heard += "end "; };
        area->SingleFingerMoveAction = [this](Vector2 way) { moved = moved + way; };
        area->DoubleFingerScaleAction = [this](float scale) { scales.push_back(scale); };
    }

    Ref<PaintFingerController> area;
    std::string heard;
    Vector2 moved;
    std::vector<float> scales;
};

} // namespace

TEST_F(PaintFingerTest, OneFingerTapsDragsAndThrows) {
    Touch::Down({400, 800});
    Touch::Up();
    EXPECT_EQ(heard, "down tap ");
    heard.clear();
    Touch::Down({400, 800});
    engine::Pointers::ReleaseAll(); // the phone falls asleep
    // These fingers start afresh after the release. The second joins the gesture of the first: it
    // gives no "down" of its own, and lifting both gives no tap.
    Touch::Down({400, 800}, 1);
    Touch::Down({500, 800}, 2);
    Touch::Up(1);
    Touch::Up(2);
    EXPECT_EQ(heard, "down down ") << "no taps";

    heard.clear();
    Touch::Down({400, 800});
    Touch::Move({360, 800});
    Touch::Move({300, 800});
    Run(2); // the finger rests
    Vector2 way = moved;
    Touch::Up();
    Run(0.5);
    EXPECT_EQ(heard, "down end ");
    EXPECT_EQ(moved, way) << "what rested isn't thrown";

    Touch::Down({400, 800});
    Touch::Move({360, 800});
    Touch::Move({300, 800});
    // Taken before the finger lifts, so what is added after it is the throw alone.
    way = moved;
    Touch::Up();
    Run(0.5);
    EXPECT_LT(moved.x, way.x - 100) << "to the left too";
}

TEST_F(PaintFingerTest, TwoFingersScaleGently) {
    Touch::Down({400, 800}, 1);
    Touch::Down({500, 800}, 2);
    Run(0.02);
    Touch::Move({600, 800}, 2);
    Run(0.04);
    ASSERT_EQ(scales.size(), 3);
    // The distance between the fingers doubles from 100 to 200, yet the scale goes just to 1.1 and
    // sinks back towards 1 while they rest.
    EXPECT_FLOAT_EQ(scales[0], 1);
    EXPECT_FLOAT_EQ(scales[1], 1.1f);
    EXPECT_NEAR(scales[2], 1.0818f, 0.0001f);
    EXPECT_EQ(moved, Vector2()) << "neither finger drags";
    Touch::Up(1);
    Touch::Up(2);
    scales.clear();
    Run(0.05);
    EXPECT_FALSE(scales.empty()) << "it runs on";
    // This point lies on the tab, 200 high at the bottom, so a touch outside the area ends the
    // scaling too.
    Touch::Down({400, 100});
    scales.clear();
    Run(0.05);
    Touch::Up();
    Run(0.05);
    EXPECT_TRUE(scales.empty()) << "a tap elsewhere shows something else";
}
