// The tour through both kinds of parkour: the avatar runs and jumps as people do.
#include "games/parkour/ParkourEndlessGame.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourTrack.h"
#include "games/parkour/ParkourUserStagesData.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/games/CourseRunner.h"

// Plays the level game and the endless one with the same means: RunUntil lets a CourseRunner steer
// in short steps until a condition holds, and StepAside makes the avatar fall. The level tour
// falls once, reaches the goal and goes on to level 2. The endless tour runs some way, falls, and
// starts again from the ranking. Both look up the running game anew in their conditions.
static bool IsShown(const char* node) {
    auto found = Node::FindInWorld(node);
    return found && found->IsActive();
}

// With pictures on the way.
static void RunUntil(Tour& tour, const std::function<bool()>& done, const char* what) {
    constexpr double patience = 150;
    CourseRunner runner;
    const double begun = Clock::Now();
    for (int step = 0; !done(); ++step) {
        // The condition is looked at before the time, so what is done at the last moment still
        // counts.
        if (Clock::Now() > begun + patience)
            throw Error(what);
        runner.Step();
        tour.Wait(0.05);
        // At 0.05 seconds a step, the first picture comes after about 2 seconds and the others
        // about 4 seconds apart: steps 40, 120, 200.
        if (step % 80 == 40)
            tour.Snap("runs");
    }
}

static void StepAside() { StandAt(Place() + Vector3{12, 0.5f, 0}, 0); } // past the edge

// A fall costs a star. Beyond the goal the next level opens, also when the server refuses to keep the result.
void TourParkour(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "parkour");
    tour.Arrive("SelectLevel", 60);
    tour.Wait(1.5);
    tour.Snap("levels");
    tour.Tap("Close");
    tour.Wait(0.5);
    tour.Snap("start");
    const float high = Place().y;
    StepAside();
    // Both waits are needed, in this order. With a start at height 10, the avatar must first be
    // below 7 and then above 8; the second alone would be true at once, before the fall.
    tour.Until([&] { return Place().y < high - 3; }, "nothing but ground");
    tour.Until([&] { return Place().y > high - 2; }, "who falls isn't back");
    tour.Wait(0.5);

    // Set only now, so that it meets the result of the run that follows.
    MakeTrouble("room/roomPaokuStageRecord", "refuse=7&times=1");
    RunUntil(tour, [] { return IsShown("PassResult"); }, "nobody gets through the first level");
    tour.Wait(1.5);
    tour.Snap("through");
    const auto& levels = ParkourLevelGame::Running()->stagesData->stage_list;
    tour.Expect(levels[0]->star < 3, "the fall costs no star");
    tour.Expect(levels.size() == 2, "the next level isn't open");
    tour.Tap("mNext");
    auto isNext = [] {
        auto game = ParkourLevelGame::Running();
        // The number alone isn't enough: the level must also have started.
        return game && game->curStage == 2 && game->isStart;
    };
    tour.Until(isNext, "the next level doesn't come", 60);
    tour.Wait(2);
    tour.Snap("next");
    LeaveRoom(tour);
}

// Some pieces, a fall, the ranking, and once again.
void TourEndless(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "endless-evening");
    auto game = [] { return ParkourEndlessGame::Running(); };
    tour.Until([=] { return game() && game()->isStart; }, "no parkour", 60);
    tour.Wait(2);
    tour.Snap("start");
    constexpr int far = 8;
    // A fall on the way ends the run as well, and then there is no use in waiting for piece 8.
    auto isFar = [=] { return game()->CurLevel() >= far || !game()->isStart; };
    RunUntil(tour, isFar, "nobody gets any farther");
    // If the runner has already fallen, the run is over and the ranking comes without another
    // fall.
    if (game()->isStart)
        StepAside();
    tour.Arrive("RankingList");
    tour.Wait(2);
    tour.Snap("ranking");
    tour.Tap("Again");
    tour.Until([=] { return game()->isStart && game()->CurLevel() == 1; }, "no second run");
    tour.Wait(1);
    tour.Snap("again");
    LeaveRoom(tour);
}
