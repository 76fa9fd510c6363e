// The tour through the light of rooms: a sunset with mist and a glow, which the next room knows nothing of and which is
// the same when the user comes back; what graphics levels do to it and save; and the developers' panel.
#include "app/Tour.h"
#include "app/TourSignIn.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/Volume.h"
#include "engine/gfx/Graphics.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "scene/light/DayAndNightLightManager.h"
#include "scene/quality/PerformmanceTest.h"
#include "util/CustomUtils.h"

#include <chrono>

// All that a document or a row can set, in words.
static std::string Light() {
    // The result is compared as a whole, so two visits are equal only if each number and word is.
    const auto& around = engine::Environment::Now();
    std::string text =
        Format("sky {0}, {1} from around, fog {2} to {3}", around.sky ? "there" : "none",
               EnumName(around.ambient), around.fog.on, around.fog.end);
    // Lights that don't run are left out, as they don't change what is seen.
    for (const auto& light : Node::FindBehaviours<engine::Light>())
        if (light->IsRunning())
            text += Format(", light {0} {1}", light->intensity, ToText(light->ThisNode().Angles()));
    // TourLight looks for this very word in the text; whoever changes it here has to change it
    // there.
    for (const auto& volume : Node::FindBehaviours<engine::Volume>())
        text += volume->effects.bloom ? ", bloom" : "";
    return text;
}

// Milliseconds for a picture as large as a phone's screen.
static double Cost() {
    auto camera = CameraController::GetInstance()->GetCamera();
    auto screen = Create<engine::RenderTexture>(2400, 1080);
    auto before = engine::Graphics::Target();
    engine::Graphics::SetTarget(screen);
    auto draw = [&] {
        camera->Render();
        return screen->Read().size(); // waits for it
    };
    // This picture isn't timed, so that what is done only once for a new target doesn't count.
    draw();
    auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < 5; ++i)
        draw();
    std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
    // Set back before the texture is destroyed, so that no later frame draws into it.
    engine::Graphics::SetTarget(before);
    Destroy(screen);
    return taken.count() / 5;
}

// Leaves the user in the room, so the caller can go on there and has to call LeaveRoom before the
// next visit.
static std::string Visit(Tour& tour, const char* room) {
    EnterRoom(tour, room);
    // The same spot and direction in each room, which makes the pictures comparable.
    StandAt({0, 0, 4.2f}, 180);
    tour.Wait(2); // the sky comes by itself
    tour.Picture(room);
    return Light();
}

static void CompareLevels(Tour& tour) {
    double cost[3];
    for (int level : {0, 1, 2}) {
        // The last turn leaves level 2 set for the panel and the rooms that follow.
        CustomUtils::SetESetting(ESystemSetting::Quality, level);
        tour.Wait(0.2);
        tour.Picture(Format("level-{0}", level));
        cost[level] = Cost();
    }
    Log::Info(Format("a picture takes {0}, {1} and {2} ms", cost[0], cost[1], cost[2]));
    // Only the lowest and the highest level are compared; the middle one is just logged, so 4, 9
    // and 8 ms would pass.
    tour.Expect(cost[0] < cost[2], "low graphics save nothing");
}

static void OpenPanel(Tour& tour) {
    PerformmanceTest::Open();
    tour.Wait(0.2);
    tour.Picture("panel");
    tour.Tap("scenes");
    tour.Tap("bloom");
    tour.Wait(0.5);
    tour.Picture("without-things");
    tour.Tap("scenes");
    tour.Tap("closeBBB");
    tour.Expect(!Node::FindInWorld("xingnengTest"), "the panel stays");
}

static void WatchTheDay(Tour& tour) {
    Visit(tour, "round-the-clock");
    auto day = Node::FindBehaviour<DayAndNightLightManager>();
    for (int hours = 0; hours < 4; ++hours) {
        // Read before the clock is sped up, as the wait below ends when the phase differs from
        // this one. Four turns thus see four changes.
        auto phase = day->Phase();
        engine::Clock::SetScale(10);
        tour.Until([&] { return day->Phase() != phase; }, "the time stands still", 30);
        // Back to normal speed before the picture, and before the next room.
        engine::Clock::SetScale(1);
        tour.Picture(EnumName(phase));
    }
    LeaveRoom(tour);
}

void TourLight(Tour& tour) {
    SignInAsJuno(tour);
    std::string sunset = Visit(tour, "long-evening");
    // Turned only after the light was put into words, and for the picture alone.
    PlayerController::GetInstance()->SetRoleEuler({0, 15, 0});
    tour.Wait(0.5);
    tour.Picture("face");
    LeaveRoom(tour);
    std::string noon = Visit(tour, "quiet-water");
    // The sunset has a glow and this room has none, so the word could only come from the room
    // before.
    tour.Expect(!noon.contains("bloom"), "the glow goes along: " + noon);
    LeaveRoom(tour);
    std::string again = Visit(tour, "long-evening");
    // The message holds both texts, so the value that differs can be read from it.
    tour.Expect(again == sunset, Format("{0}, but before it was {1}", again, sunset));
    // This and the panel use the room of the third visit, which is why it is left only after both.
    CompareLevels(tour);
    OpenPanel(tour);
    LeaveRoom(tour);
    Visit(tour, "night-pier");
    LeaveRoom(tour);
    WatchTheDay(tour);
}
