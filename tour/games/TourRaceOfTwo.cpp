// Juno and Milo race. Milo's link breaks for a while, and he runs on; Juno goes back while a course loads, and walks on elsewhere.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/Physics.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"

static void Go(float x, float y) { Watcher::Dispatch(MessageTypes::movehandle, x, y); }
static Vector3 Place() { return PlayerController::GetInstance()->GetRolePosition(); }
static bool Runs(unsigned stage) {
    auto race = SugarGame::Running();
    return race && race->GameInfo && race->GameInfo->Round == stage && race->GameMap &&
           !race->loadingScene && !Node::FindInWorld("StartObstacle");
}

static void Cross(Two& two, unsigned stage) {
    auto race = SugarGame::Running();
    StandAt(race->GameMap->EndPoint->ThisNode().Position() +
                Vector3{two.isFirst ? 1.f : -1.f, 0.2f, -4.5f},
            0);
    Go(0, 1);
    two.Expect("the finish counts",
               [=] { return SugarGame::Running()->GameInfo->GetSelf()->HasCrossed(stage); });
    Go(0, 0);
}

void TourRaceOfTwo(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    BeforeOthers(two, "come", "", [&] { GoTo(tour, "obstacle-race"); });
    two.Expect("the race begins", [] { return Runs(1); }, 90);
    tour.Expect(bool(two.Other()), "the other one isn't seen");
    Go(0, 1);
    two.Live(2);
    tour.Picture("side-by-side");
    Go(0, 0);
    if (!two.isFirst)
        BreakLink();
    two.Live(10);
    two.Meet("the link was broken");
    Cross(two, 1);
    tour.Picture("through");
    two.Expect("the next course loads", [] { return SugarGame::Running()->loadingScene; }, 60);
    if (!two.isFirst) {
        two.Expect("the second stage begins", [] { return Runs(2); }, 60);
        tour.Picture("alone");
        SugarGame::Running()->LeaveGame();
    } else {
        SugarGame::Running()->LeaveGame();
        two.Expect("she is home", [] { return bool(Node::FindInWorld("UIHome11")); });
        EnterRoom(tour, "greenhouse");
        tour.Expect(std::abs(engine::Physics::Gravity().y + 9.81f) < 0.01f, "she falls too fast");
        const Vector3 before = Place();
        Go(0, 1);
        two.Live(1);
        Go(0, 0);
        tour.Expect(Vector3::Distance(Place(), before) > 1, "she can't walk any more");
        tour.Picture("elsewhere");
        LeaveRoom(tour);
    }
    two.Meet("the end");
    two.Live(2);
}
