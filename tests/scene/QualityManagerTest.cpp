// What the graphics settings do to the pictures, and when.
#include "scene/quality/QualityManager.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Quality.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Clock.h"
#include "player/CameraController.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "util/CustomUtils.h"

using engine::Quality, engine::Clock;

namespace {

// Start() plays a start of the program on a device with the given memory, StartAgain() a restart
// that keeps the preferences and nothing else. The tests read the outcome from the engine's
// quality, the clock and the camera.
class QualityManagerTest : protected OwnData, public World {
protected:
    static void Start(int memory = 8000) {
        // Has to be set before Init(), which chooses by it at the first start. The camera is made
        // after that, so the settings must also reach a camera that didn't exist when they were
        // read.
        engine::Device::Pretend().memory = memory;
        QualityManager::Instance()->Init();
        CameraController::GetInstance()->Init(); // as late as the first room
    }
    static void StartAgain() {
        // Saved before everything is destroyed, so that the next start finds what the user chose.
        engine::Preferences::Default().Save();
        engine::DestroyEverything();
        Start();
    }
    static engine::Camera& Camera() { return *CameraController::GetInstance()->GetCamera(); }
};

} // namespace

TEST_F(QualityManagerTest, TheFirstStartLooksAtTheDevice) {
    struct {
        int memory, level, longest, rate;
        bool hasShadows;
        float detail;
    } cases[] = {{3700, 0, 1280, 30, false, 0.7f},
                 {5600, 1, 1600, 60, true, 0.85f},
                 {15800, 2, 1600, 60, true, 1}};
    for (const auto& c : cases) {
        // Clears what the row before left behind, the world as well as the preferences. Otherwise
        // the choice made for 3700 would also hold at 5600.
        engine::DestroyEverything();
        engine::Preferences::Default().DeleteAll();
        Start(c.memory);
        EXPECT_EQ(Quality::Now().level, c.level) << c.memory;
        EXPECT_EQ(Quality::Now().longest, c.longest) << c.memory;
        EXPECT_EQ(Clock::TargetRate(), c.rate) << c.memory;
        EXPECT_EQ(Camera().hasShadows, c.hasShadows) << c.memory;
        EXPECT_FLOAT_EQ(Quality::Now().detail, c.detail) << c.memory;
        EXPECT_TRUE(Camera().hasEffects) << c.memory;
    }
}

TEST_F(QualityManagerTest, WhatTheUserChoseHoldsAtTheNextStart) {
    Start();
    using enum ESystemSetting;
    // A first start switches the effects on at each memory size tried above, so finding them off
    // can only come from what is set here.
    for (auto [setting, level] : {std::pair(ESystemSetting::Quality, 0),
                                  {Shadow, 0},
                                  {Reprocess, 0},
                                  {ZhenLink, 2},
                                  {ViewLink, 0}})
        CustomUtils::SetESetting(setting, level);
    // The first round looks at the running program, the second at the one started by StartAgain()
    // at the end of the first.
    for (const char* start : {"this", "the next"}) {
        EXPECT_EQ(Quality::Now().level, 0) << start;
        EXPECT_FLOAT_EQ(Quality::Now().detail, 0.7f) << start;
        // Setting 2 gives no frame rate to aim at, which shows as 0 or less.
        EXPECT_LE(Clock::TargetRate(), 0) << start;
        EXPECT_FALSE(Camera().hasShadows) << start;
        EXPECT_FALSE(Camera().hasEffects) << start;
        StartAgain();
    }
    CustomUtils::SetESetting(Shadow, 1);
    // An unknown value leaves the frame rate as the earlier 2 made it.
    CustomUtils::SetESetting(ZhenLink, 3); // unknown
    EXPECT_TRUE(Camera().hasShadows);
    EXPECT_LE(Clock::TargetRate(), 0);
}

TEST_F(QualityManagerTest, PresetsAreThoseOfTheTable) {
    Start();
    for (int id : {0, 1, 2, 3, 4, 5, 6}) {
        QualityManager::Instance()->SetQuality(id);
        // The ids go up, so an id of 6 finds level 5 from the round before, and has to leave it.
        EXPECT_EQ(Quality::Now().level, std::min(id, 5)) << "there is no sixth";
    }
}
