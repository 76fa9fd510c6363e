// Prints what frames of the obstacle race take, with as many racers as it gets: while it waits, as a stage begins, while all
// run, and as it ends.
#include "components/rules/TagComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/gfx/Graphics.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "tour/FrameTimes.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

#include <cstdio>

// Measures a race phase by phase over two stages. The helper until waits for the end of a phase
// and prints the frame times gathered since the last Take, so the order of its calls decides what
// a printed line covers. The finish is reached by moving the racer close to it, and after the
// second stage the race is left.
void TourRaceFrames(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=3");
    GoTo(tour, "obstacle-race");
    auto race = SugarGame::Running();
    auto times = Create<FrameTimes>();
    auto until = [&](const char* what, const std::function<bool()>& done) {
        // If the race is gone, the wait ends before done is called, as most conditions reach into
        // race.
        tour.Until([&] { return !race || done(); }, what, 90);
        std::printf("%-12s %s\n", what, times->Take().c_str());
        // Flushed at once, so the lines so far are there even if a later wait fails.
        std::fflush(stdout);
    };
    until("loads", [] { return bool(SugarGame::Racer()); });
    for (unsigned stage = 1; stage <= 2; ++stage) {
        until("waits", [=] { return race->GameInfo->Round == stage; });
        until("begins", [] { return !Node::FindInWorld("StartObstacle"); });
        tour.Wait(1);
        // Doesn't wait: it closes the measure over the second that has just passed.
        until("all run", [] { return true; });
        tour.Picture("all-run");
        auto drawn = engine::Graphics::FrameCounts();
        std::printf("a picture of them: %d calls, %d triangles\n", drawn.calls, drawn.triangles);
        times->Take(); // that picture isn't part of the race
        StandAt(race->GameMap->EndPoint->ThisNode().Position() + Vector3{0, 0.2f, -4.5f}, 0);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        until("crosses", [=] { return race->GameInfo->GetSelf()->HasCrossed(stage); });
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        until("stands", [] { return bool(Node::FindInWorld("UISugerjiesuan2")); });
        // Loading must be seen to begin before its end is awaited, or the next wait would be over
        // at once.
        until("ends", [=] { return race->loadingScene; });
        until("loads", [=] { return !race->loadingScene; });
    }
    Destroy(times);
    race->LeaveGame();
    tour.Arrive("UIHome11", 30);
    MakeTrouble("games", "");
}
