// The logo that a guide shows over a room.
#include "engine/ui/CanvasGroup.h"
#include "tasks/guide/UIShowLogo.h"
#include "tests/ui/UiRoots.h"

class LogoTest : public UiRoots {};

TEST_F(LogoTest, ItComesStaysAndGoes) {
    auto logo = UIShowLogo::GetInstance();
    auto shown = logo->ThisNode().Find("Logo")->Get<engine::CanvasGroup>();
    // Waits 1 second, fades in for 0.5, stays for 2 and fades out for 0.5. The checks below fall
    // at 0.9, 1.25, 1.6, 3.4, 3.75 and 4.1 seconds: before, amid and after each fade.
    logo->UpdateColor(1, 0.5f, 2, 0.5f);
    logo->UpdateColor(0, 0, 0, 0); // ignored: one at a time
    for (auto [seconds, alpha] :
         {std::pair{0.9, 0.f}, {0.35, 0.5f}, {0.35, 1.f}, {1.8, 1.f}, {0.35, 0.5f}, {0.35, 0.f}}) {
        Run(seconds);
        EXPECT_NEAR(shown->Alpha(), alpha, 0.35f);
    }
    logo->UpdateColor(0, 0.1f, 2, 0.5f);
    Run(1);
    EXPECT_EQ(shown->Alpha(), 1);
    // Cuts the stay short, and the next call is then accepted.
    logo->ClearTween();
    Run(0.1);
    EXPECT_EQ(shown->Alpha(), 0);
    logo->UpdateColor(0, 0.1f, 2, 0.5f);
    Run(0.2);
    EXPECT_EQ(shown->Alpha(), 1);
}
