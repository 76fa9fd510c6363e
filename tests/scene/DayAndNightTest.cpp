// Places where a day goes round.
#include "config/account/MainAccountData.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "scene/light/D2NController.h"
#include "scene/light/DayAndNightLightManager.h"
#include "tests/TemplateText.h"
#include "tests/World.h"

using engine::Environment;

namespace {

class DayAndNightTest : public World {};

} // namespace

TEST_F(DayAndNightTest, EachPartOfTheDayFadesIntoTheNext) {
    // Kept to compare with later: the manager has to change a sky of its own and leave this
    // material as it is.
    auto shared = Environment::Now().sky = Create<engine::Material>("sky");
    shared->SetFloat("_StarLayer1Density", 0.5f);
    // The intensities 1 to 4 follow the order of the phases, so a phase's light is its number plus
    // 1. The sun begins with 9, outside that range, so a sun that nobody sets would be noticed.
    auto place = BuildText(R"(
DayAndNightLightManager:
  fadeTime: 10
  DayAndNightDataObj:
    enableLightIntensity: true
    morningLightIntensity: 1
    noonLightIntensity: 2
    duskLightIntensity: 3
    nightLightIntensity: 4
    enableFog: true
    nightFogEndDistance: 80
    enableMoonSize: true
    morningMoonSize: 0.1
    noonMoonSize: 0.1
    duskMoonSize: 0.1
    nightMoonSize: 0.1
/Sun: {Light: {kind: Directional, intensity: 9}}
)");
    auto day = place->Get<DayAndNightLightManager>();
    auto sun = place->Find("Sun")->Get<engine::Light>();
    Run(0.02);
    EXPECT_LE(sun->intensity, 4.01f) << "it begins with the hour that it is";
    EXPECT_TRUE(Environment::Now().fog.on);
    auto phase = day->Phase();
    for (int i = 0; i < 4; ++i) { // to the start of the next one, and then each to its end
        while (day->Phase() == phase)
            Run(0.02);
        // The new phase has just begun, so the light still has the full value of the one that
        // ended; phase holds that one until the line after next.
        EXPECT_NEAR(sun->intensity, int(phase) + 1, 0.01f) << EnumName(phase);
        float before = sun->intensity;
        phase = day->Phase();
        Run(5);
        // Five seconds are half of the fade. From noon to dusk, for instance, the light is then at
        // (2 + 3) / 2 = 2.5.
        EXPECT_NEAR(sun->intensity, (before + float(int(phase) + 1)) / 2, 0.15f) << "half way";
    }
    // The moon has the same size in all four phases, so it doesn't matter in which one the loop
    // ends.
    EXPECT_FLOAT_EQ(Environment::Now().sky->GetFloat("_MoonRadius"), 0.1f);
    EXPECT_FLOAT_EQ(Environment::Now().sky->GetFloat("_StarLayer1Density"), 0.5f) << "not enabled";
    EXPECT_FALSE(shared->Has("_MoonRadius") && shared->GetFloat("_MoonRadius") == 0.1f)
        << "other places have this sky";
}

TEST_F(DayAndNightTest, WhoComesLaterOrSleptSeesTheSameSky) {
    MainAccountData::Instance() = Create<MainAccountData>();
    const std::string text = R"(
DayAndNightLightManager:
  fadeTime: 1000
  DayAndNightDataObj:
    enableLightIntensity: true
    morningLightIntensity: 10
    noonLightIntensity: 20
    duskLightIntensity: 30
    nightLightIntensity: 40
/Sun: {Light: {kind: Directional}}
)";
    auto first = BuildText(text);
    Run(1);
    // One single frame of 1300 seconds. Game time makes up for just a fraction of a second of such
    // a hold-up, so a manager that added up frame times would fall behind the one built next.
    Run(1300, 1300); // the phone sleeps
    auto second = BuildText(text);
    Run(1);
    EXPECT_EQ(first->Get<DayAndNightLightManager>()->Phase(),
              second->Get<DayAndNightLightManager>()->Phase());
    // A step of 10 in 1000 seconds is 0.01 a second, so 0.2 allows for about 20 seconds of fade
    // between the two.
    EXPECT_NEAR(first->Find("Sun")->Get<engine::Light>()->intensity,
                second->Find("Sun")->Get<engine::Light>()->intensity, 0.2f);
}

TEST_F(DayAndNightTest, TheHoursOfTheDay) {
    using enum DayAndNightType;
    // A phase begins with its first minute: 359 is still night and 360 is morning. Dusk lasts to
    // the end of the day, and night begins at minute 0.
    for (auto [minute, phase] : {std::pair(0, night),
                                 {359, night},
                                 {360, morning},
                                 {720, noon},
                                 {1080, dusk},
                                 {1439, dusk}})
        EXPECT_EQ(DayAndNightLightManager::PhaseAt(minute), phase) << minute;
}

TEST_F(DayAndNightTest, ASunGoesRoundInTenMinutes) {
    auto place = BuildText("{Light: {kind: Directional}, D2NController: }");
    auto sun = place->Get<D2NController>();
    // The seconds are spans that add up to 112, 227, 367, 492, 602 and 714. The last lies about
    // one round of 600 after the first and has the same daylight.
    const std::pair<double, float> times[] = {{112, 0.5f}, {115, 0}, {140, 0},
                                              {125, 0.5f}, {110, 1}, {112, 0.5f}};
    for (auto [seconds, daylight] : times) {
        // Steps of 0.1 are short enough to count in full as game time.
        Run(seconds, 0.1);
        EXPECT_NEAR(sun->Getcolorc(), daylight, 0.03f);
        EXPECT_NEAR(place->Get<engine::Light>()->colour.r, daylight * 190 / 255, 0.03f);
    }
}
