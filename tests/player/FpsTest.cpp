// The developers' overlay: nothing is measured before it is there.
#include "player/FPS.h"
#include "config/AppSettings.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "tests/net/Api.h"

namespace {
// Checks against the test server that the overlay starts to measure when it is switched on, and
// that its text stays out of the way of touches.
class FpsTest : public Api {};
} // namespace

TEST_F(FpsTest, MeasuresOnceItShows) {
    AppSettings::Set("ping_server", engine::Split(*PROTOCOLS::URL, "/")[2]);
    auto overlay = FPS::GetInstance();
    Run(2);
    EXPECT_EQ(overlay->getPing(), 0);
    overlay->SetActive();
    overlay->SetActive();
    Await([&] { return overlay->getPing() > 0; });
    EXPECT_LT(overlay->getPing(), 100);
    EXPECT_TRUE(TextAt("fpstext").contains("userid:7"));
    const Vector2 place = engine::Canvas::ToPixel(*At("fpstext"), {});
    EXPECT_FALSE(engine::Pointers::At(place)) << "it lets touches through";
}
