// The tour runs the obstacle race: over three courses with robots, to the result, and once more.
#include "components/rules/TagComponent.h"
#include "core/events/MessageTypes.h"
#include "games//race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "player/PlayerController.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Words.h"

static Ref<SugarGame> Race() { return SugarGame::Running(); }
static Vector3 Place() { return PlayerController::GetInstance()->GetRolePosition(); }
static void Go(float x, float y) { Watcher::Dispatch(MessageTypes::movehandle, x, y); }

static bool HasBegun(unsigned stage) {
    auto race = Race();
    return race && race->GameInfo && race->GameInfo->Round == stage && !race->loadingScene &&
           race->GameMap && !Node::FindInWorld("StartObstacle");
}
static bool IsThrough(unsigned stage) {
    auto self = Race()->GameInfo->GetSelf();
    return self && self->HasCrossed(stage);
}

static void RunStage(Tour& tour, unsigned stage) {
    tour.Until([=] { return HasBegun(stage); }, "the stage doesn't begin", 60);
    tour.Picture("go");
    const Vector3 start = Place();
    Go(0, 1);
    tour.Wait(1.5);
    Watcher::Dispatch(MessageTypes::jumphandle);
    tour.Wait(0.3);
    Watcher::Dispatch(MessageTypes::jumphandle); // head first
    tour.Wait(0.15);
    tour.Picture("dives");
    tour.Wait(1.2);
    tour.Picture("runs");
    tour.Expect(Vector3::Distance(start, Place()) > 5, "the racer doesn't get on");
    Go(0, 0);
    StandAt(Race()->GameMap->StartPoint->ThisNode().Position() + Vector3{30, -2, 10}, 0);
    const float low = Place().y;
    tour.Until([=] { return Place().y > low + 1; }, "who falls isn't back");
    tour.Wait(0.4);
    tour.Picture("back");
    StandAt(Race()->GameMap->EndPoint->ThisNode().Position() + Vector3{0, 0.2f, -4.5f}, 0);
    Go(0, 1);
    tour.Until([=] { return IsThrough(stage); }, "nobody gets through the finish");
    Go(0, 0);
    tour.Wait(0.6);
    tour.Picture("through");
}

void TourRace(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=3"); // about as fast as a walk's own clock
    GoTo(tour, "obstacle-race");
    tour.Arrive("UISugarLoad");
    tour.Wait(1);
    tour.Picture("loads");
    tour.Until([] { return bool(SugarGame::Racer()); }, "nobody has a racer", 60);
    tour.Arrive("ReadyPerson", 30);
    tour.Wait(1);
    tour.Picture("ready");
    for (unsigned stage = 1; stage <= 3; ++stage) {
        RunStage(tour, stage);
        tour.Arrive("UISugerjiesuan2", 60);
        tour.Wait(7);
        tour.Picture("stage-result");
    }
    tour.Arrive("UISugarJiesuan", 60);
    tour.Wait(2);
    tour.Picture("result");
    Race()->NextGame();
    tour.Until([] { return HasBegun(1); }, "nobody runs again", 120);
    tour.Wait(1);
    tour.Picture("again");
    MakeTrouble("room/roomData", "refuse=500&times=1&message=The track is wet");
    Race()->NextGame();
    auto isSaid = [] { return Words::OfToast() == "The track is wet"; };
    tour.Until(isSaid, "nobody says why there is no other race", 30);
    tour.Arrive("UIHome11", 30);
    tour.Wait(0.5);
    tour.Picture("no-more");
    MakeTrouble("games", "");
}
