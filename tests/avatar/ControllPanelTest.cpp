// The pad of the avatar editors, which sets two values at once.
#include "avatar/editor/ControllPanel.h"
#include "engine/device/Device.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

// Taps and drags on a pad built from text show that values stay within -1 and 1, and that each
// touch ends with one call of letGo.
class ControllPanelTest : public UiRoots {};

TEST_F(ControllPanelTest, ItGoesFromMinusOneToOneOnEveryScreen) {
    auto node = BuildText(R"(
size: 500
at: centre
Picture:
ControllPanel.center: Knob
/Knob: {picture: , size: 100, at: centre}
)",
                          At("UGUI/UGUIRoot"));
    auto pad = node->Get<ControllPanel>();
    Vector2 told{9, 9};
    int times = 0, ends = 0;
    pad->valueChangeAction = [&](const Vector2& value) {
        told = value;
        ++times;
    };
    pad->letGo = [&] { ++ends; };
    // Sets the start without telling anybody.
    pad->Init(1, -1);
    EXPECT_EQ(times, 0);
    Run(0.02);
    Tap(node);
    EXPECT_NEAR(told.Length(), 0, 0.01);
    EXPECT_EQ(ends, 1);
    // Far beyond the pad's 500 units, so both values stop at their limits.
    ASSERT_TRUE(engine::Touch::Drag(node, Vector2{4000, -4000}));
    EXPECT_EQ(told, Vector2(1, -1));
    EXPECT_EQ(ends, 2);

    engine::Touch::Down(engine::Device::ScreenSize() / 2);
    Run(0.02);
    // Hiding the pad ends the touch, so lifting the finger later mustn't end it again.
    node->SetActive(false);
    EXPECT_EQ(ends, 3) << "another finger leaves the page, and the change is never kept";
    engine::Touch::Up();
    Run(0.02);
    EXPECT_EQ(ends, 3);
}
