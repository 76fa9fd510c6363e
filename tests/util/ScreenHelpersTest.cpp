/*
 * Checks pointer tests, fades, delayed actions, scaling and counting labels on a pretended screen.
 * Fades, delays and counts advance only while Run lets time pass, so each check depends on the sum
 * of the times run before it. A newer fade or count for the same target must replace the one under
 * way.
 */
#include "engine/base/Type.h"
#include "engine/device/Device.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "player/CameraInputTouch.h"
#include "tests/ui/Screen.h"
#include "util/ConstantUtils.h"
#include "util/UIConstant.h"

using AnimatorEditor::UIConstant;
using engine::CanvasGroup;
using engine::Label;
using engine::Touch;

namespace {

class ScreenHelpersTest : public Screen {
protected:
    Ref<Node> MakeNode(const char* name, Rect area) {
        return &Make<Box>(name, top, area)->ThisNode();
    }
};

} // namespace

TEST_F(ScreenHelpersTest, TellsWhatLiesUnderThePointer) {
    auto panel = MakeNode("panel", {0, 0, 500, 500});
    auto button = MakeNode("button", {100, 100, 100, 100});
    MakeNode("drag area", {0, 1000, 500, 500})->Add<CameraInputTouch>();
    // A function that asks about one node looks through all that lies under the finger, not just
    // the topmost. At 150, 150 the button makes besidesPanel true, and the panel behind it is
    // still found. The drag area carries CameraInputTouch and so counts as UI, but not besides the
    // camera.
    struct {
        Vector2 pixel;
        bool onUi, besidesCamera, besidesPanel, onPanel;
    } cases[] = {
        {{150, 150}, true, true, true, true}, // the panel lies behind the button
        {{300, 300}, true, true, false, true},
        {{300, 1200}, true, false, true, false},
        {{800, 800}, false, false, false, false},
    };
    for (const auto& c : cases) {
        Touch::Down(c.pixel);
        std::string place = ToText(c.pixel.x) + ", " + ToText(c.pixel.y);
        EXPECT_EQ(ConstantUtils::IsPitchOnUI(), c.onUi) << place;
        EXPECT_EQ(CameraInputTouch::IsPitchOnUIBesideCameraInput(), c.besidesCamera) << place;
        EXPECT_EQ(ConstantUtils::IsPitchOnUIBesides(panel), c.besidesPanel) << place;
        EXPECT_EQ(ConstantUtils::IsUIPitchOn(panel), c.onPanel) << place;
        // Lifted again, so that the next case begins with a single finger.
        Touch::Up();
    }
    // The last argument of IsUIPitchOn is a position among the fingers, from 0, and not the number
    // given to Down. Position 1 is the finger with number 2, on the button. Position 2 doesn't
    // exist and gives false.
    Touch::Down({800, 800}, 1);
    Touch::Down({150, 150}, 2);
    EXPECT_FALSE(ConstantUtils::IsUIPitchOn(button, 0));
    EXPECT_TRUE(ConstantUtils::IsUIPitchOn(button, 1));
    EXPECT_FALSE(ConstantUtils::IsUIPitchOn(button, 2));
}

TEST_F(ScreenHelpersTest, TheLastFadeWins) {
    auto panel = MakeNode("panel", {0, 0, 500, 500});
    ConstantUtils::SetCanvasGroup(nullptr, true, 1, 0.2f);
    // Alpha stays as it is: only the pointers change.
    ConstantUtils::SetCanvasGroup(panel, false, 1, 0.2f);
    // MakeNode adds no group, so the call before must have done it.
    auto group = panel->Get<CanvasGroup>();
    EXPECT_FALSE(group->BlocksPointers());

    // The alpha is still 1 when the second call asks for 1. It must end the waiting fade all the
    // same, or the panel would be gone after 0.3 seconds.
    ConstantUtils::SetCanvasGroup(panel, false, 0, 0.2f);
    ConstantUtils::SetCanvasGroup(panel, true, 1, 0.2f); // before the first step of the fade
    Run(0.3);
    EXPECT_EQ(group->Alpha(), 1);

    // Some callers ask in every frame.
    for (int frame = 0; frame < 12; ++frame) {
        // Twelve frames of 0.02 make 0.24 seconds, just over the 0.2 of the fade. If each call
        // started it afresh, the alpha would never arrive at 0.
        ConstantUtils::SetCanvasGroup(panel, false, 0, 0.2f);
        Run(0.02);
    }
    EXPECT_EQ(group->Alpha(), 0);
    // With a duration of 0 the value is set at once, without a frame.
    ConstantUtils::SetCanvasGroup(panel, true, 1, 0);
    EXPECT_EQ(group->Alpha(), 1);
}

TEST_F(ScreenHelpersTest, ActionsWaitInGameOrRealTime) {
    auto box = Make<Box>("box", top, {});
    int game = 0, real = 0, stopped = 0;
    // At half speed, 1.1 seconds are 0.55 in the game. The real wait of 1 second is over after the
    // first run, the game's only after the second, at 1.1.
    Clock::SetScale(0.5f);
    box->StartRoutine(ConstantUtils::ActIEnumerator([&] { ++game; }, 1));
    box->StartRoutine(ConstantUtils::ActRealTimeIEnumerator([&] { ++real; }, 1));
    auto routine = box->StartRoutine(ConstantUtils::ActIEnumerator([&] { ++stopped; }, 1));
    // An empty action must be accepted and simply do nothing.
    box->StartRoutine(ConstantUtils::ActIEnumerator(nullptr, 0));
    Run(1.1);
    EXPECT_EQ(real, 1);
    EXPECT_EQ(game, 0);
    // Stopped halfway through its wait, so its action must never run.
    box->StopRoutine(routine);
    Run(1.1);
    EXPECT_EQ(game, 1);
    EXPECT_EQ(stopped, 0);
}

TEST_F(ScreenHelpersTest, DesignsAreScaledToTheScreen) {
    Vector2 screen = engine::Device::ScreenSize();
    EXPECT_FLOAT_EQ(ConstantUtils::AdaptiveScale(screen.x, screen.y), 1);
    // The smaller of the two ratios of screen to design counts, so that the whole design fits:
    // twice as wide gives 0.5, even though the height would allow 1.
    EXPECT_FLOAT_EQ(ConstantUtils::AdaptiveScale(screen.x * 2, screen.y), 0.5f);
    EXPECT_FLOAT_EQ(ConstantUtils::AdaptiveScale(screen.x, screen.y * 2), 0.5f);
}

TEST_F(ScreenHelpersTest, LabelsCount) {
    auto label = Make<Label>("coins", top, {0, 0, 300, 60});
    UIConstant::TextValueScroll(nullptr, 0, 1, 1);
    UIConstant::TextValueScroll(label, 0, 100, 1);
    Run(0.5);
    // The text is read back as a number, as the exact value halfway depends on the steps.
    int half = engine::ToInt(label->Text());
    EXPECT_GT(half, 0);
    EXPECT_LT(half, 100);
    UIConstant::TextValueScroll(label, 100, 1500, 0.1f); // the first change doesn't count any more
    Run(0.2);
    EXPECT_EQ(label->Text(), "1.5K");
    // The first count would have ended 1 second after its start. By now 1.2 have passed, so if it
    // were still alive it would have written 100 over the result.
    Run(0.5);
    EXPECT_EQ(label->Text(), "1.5K");
    // The float overload shows one decimal. No step on the way may be longer than "50.9", so raw
    // fractions must not show.
    UIConstant::TextValueScroll(label, 0.0f, 50.9f, 1);
    for (int frame = 0; frame < 60; ++frame) {
        Run(0.02);
        EXPECT_LE(label->Text().size(), 4u) << label->Text();
    }
    EXPECT_EQ(label->Text(), "50.9");
}
