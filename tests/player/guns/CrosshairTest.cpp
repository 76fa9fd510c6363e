// The cross of a toy gun comes, spreads and goes in steps.
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "player/guns/Crosshair.h"
#include "tests/World.h"

using FPSEngine::Crosshair;

// A toy gun's cross is stepped by hand, and the opacity of its lines and its dot is read after
// each step. Both start at 0, and each step begins from what the last one left, so the order of
// the calls matters.
class CrosshairTest : public World {};

TEST_F(CrosshairTest, ComesAndGoesInSteps) {
    auto node = Create<Node>("cross");
    node->AddRectangle();
    auto cross = node->Add<Crosshair>();
    cross->holder = node;
    cross->lines = Create<Node>("lines", node)->Add<engine::CanvasGroup>();
    cross->dot = Create<Node>("dot", node)->Add<engine::CanvasGroup>();
    cross->lines->SetAlpha(0);
    cross->dot->SetAlpha(0);
    auto expect = [&](void (Crosshair::*step)(), float lines, float dot) {
        // One frame of 0.05 seconds passes before each step, which makes the amounts predictable:
        // Show adds 0.5, and HideLines takes 0.25 from the lines alone.
        Run(0.05, 0.05);
        ((*cross).*step)();
        EXPECT_NEAR(cross->lines->Alpha(), lines, 0.001f);
        EXPECT_NEAR(cross->dot->Alpha(), dot, 0.001f);
    };
    expect(&Crosshair::Show, 0.5f, 0.5f);
    expect(&Crosshair::HideLines, 0.25f, 0.5f);
    cross->UpdateSize(40);
    expect(&Crosshair::HideAll, 0, 0);
    // The width is read after UpdateSize, another frame and HideAll, not right after the 40 was
    // asked for.
    EXPECT_NEAR(node->Rectangle().Size().x, 35, 0.01f);
}
