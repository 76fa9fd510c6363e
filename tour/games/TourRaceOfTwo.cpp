// Juno and Milo race. Milo's link breaks for a while, and he runs on; Juno goes back while a course loads, and walks on elsewhere.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/physics/Physics.h"
#include "games/race/SugerPlayer.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"
#include "tour/games/RaceStage.h"

// Two clients run the same race and keep in step through Meet. Both cross the first finish with
// Cross; then their ways part, as one leaves while the second course loads and the other stays
// until that stage begins. Both branches end before the last Meet, which needs the two of them.
static void Cross(Two& two, unsigned stage) {
    const Vector3 finish = SugarGame::Running()->GameMap->EndPoint->ThisNode().Position();
    // Again and again, as others and what moves there push them away.
    auto runs = [&] {
        // The two start 2 apart, so they don't stand in each other.
        StandAt(finish + Vector3{two.isFirst ? 1.f : -1.f, 0.2f, -4.5f}, 0);
        Go(0, 1);
        // A try takes 3 seconds at most, so about twenty fit into the 60.
        return two.Live(3, [=] { return IsThrough(stage); });
    };
    two.Expect("the finish counts", runs, 60);
    Go(0, 0);
}

void TourRaceOfTwo(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    BeforeOthers(two, "come", "", [&] { GoTo(tour, "obstacle-race"); });
    two.Expect("the race begins", [] { return HasBegun(1); }, 90);
    tour.Expect(bool(two.Other()), "the other one isn't seen");
    Go(0, 1);
    two.Live(2);
    tour.Snap("side-by-side");
    Go(0, 0);
    if (!two.isFirst)
        two.LoseLink();
    two.Meet("the link was broken");
    Cross(two, 1);
    tour.Snap("through");
    // Loading may be over before anybody looks, so a stage that has already begun counts too.
    two.Expect(
        "the next course loads", [] { return SugarGame::Running()->loadingScene || HasBegun(2); },
        60);
    if (!two.isFirst) {
        two.Expect("the second stage begins", [] { return HasBegun(2); }, 60);
        tour.Snap("alone");
        SugarGame::Running()->LeaveGame();
    } else {
        SugarGame::Running()->LeaveGame();
        two.Expect("she is home", Arrives("UIHome11"));
        EnterRoom(tour, "greenhouse");
        // Gravity has to be the usual one after leaving in the middle of loading: -9.805 passes,
        // -12 doesn't.
        tour.Expect(std::abs(engine::Physics::Gravity().y + 9.81f) < 0.01f, "she falls too fast");
        WalkElsewhere(tour, [&](double seconds) { two.Live(seconds); });
        LeaveRoom(tour);
    }
    two.Meet("the end");
    two.Live(2);
}
