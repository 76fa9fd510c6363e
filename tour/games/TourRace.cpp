// The tour runs the obstacle race: over three courses with robots, to the result, and once more.
#include "components/rules/TagComponent.h"
#include "core/events/MessageTypes.h"
#include "games//race/SugerPlayer.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Words.h"
#include "tour/games/RaceStage.h"

// Takes the user through a whole race. RunStage does the same in each of three stages: run, jump,
// fall, come back and cross the finish, where the avatar is put shortly before the line to save
// the way. TourRace waits for the results between the stages, then asks for another race twice:
// the first request leads to a new start, the second is refused and must end at home with a
// message.
static Ref<SugarGame> Race() { return SugarGame::Running(); }

static void RunStage(Tour& tour, unsigned stage) {
    tour.Until([=] { return HasBegun(stage); }, "the stage doesn't begin", 60);
    tour.Snap("go");
    const Vector3 start = Place();
    Go(0, 1);
    tour.Wait(1.5);
    Watcher::Dispatch(MessageTypes::jumphandle);
    tour.Wait(0.3);
    // The second jump comes 0.3 seconds after the first, while the racer is still in the air.
    Watcher::Dispatch(MessageTypes::jumphandle); // head first
    tour.Wait(0.15);
    tour.Snap("dives");
    tour.Wait(1.2);
    tour.Snap("runs");
    // Measured after about 3 seconds of running, dive included.
    tour.Expect(Vector3::Distance(start, Place()) > 5, "the racer doesn't get on");
    // The racer must stand still from here, so that only the game can lift it again.
    Go(0, 0);
    StandAt(Race()->GameMap->StartPoint->ThisNode().Position() + Vector3{30, -2, 10}, 0);
    const float low = Place().y;
    tour.Until([=] { return Place().y > low + 1; }, "who falls isn't back");
    tour.Wait(0.4);
    tour.Snap("back");
    // The racer is put 4.5 in front of the finish and runs the rest, so the line is really
    // crossed.
    StandAt(Race()->GameMap->EndPoint->ThisNode().Position() + Vector3{0, 0.2f, -4.5f}, 0);
    Go(0, 1);
    tour.Until([=] { return IsThrough(stage); }, "nobody gets through the finish");
    Go(0, 0);
    tour.Wait(0.6);
    tour.Snap("through");
}

void TourRace(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=3"); // about as fast as a walk's own clock
    GoTo(tour, "obstacle-race");
    tour.Arrive("UISugarLoad");
    tour.Wait(1);
    tour.Snap("loads");
    tour.Until([] { return bool(SugarGame::Racer()); }, "nobody has a racer", 60);
    tour.Arrive("ReadyPerson", 30);
    tour.Wait(1);
    tour.Snap("ready");
    for (unsigned stage = 1; stage <= 3; ++stage) {
        RunStage(tour, stage);
        tour.Arrive("UISugerjiesuan2", 60);
        tour.Wait(7);
        tour.Snap("stage-result");
    }
    tour.Arrive("UISugarJiesuan", 60);
    tour.Wait(2);
    tour.Snap("result");
    Race()->NextGame();
    tour.Until([] { return HasBegun(1); }, "nobody runs again", 120);
    tour.Wait(1);
    tour.Snap("again");
    // Must come before NextGame, which asks for the room data; the refusal holds for one request.
    MakeTrouble("room/roomData", "refuse=500&times=1&message=The track is wet");
    Race()->NextGame();
    auto isSaid = [] { return Words::OfToast() == "The track is wet"; };
    tour.Until(isSaid, "nobody says why there is no other race", 30);
    tour.Arrive("UIHome11", 30);
    tour.Wait(0.5);
    tour.Snap("no-more");
}
