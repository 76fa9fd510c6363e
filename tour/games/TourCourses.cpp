// The tour runs the three courses of the obstacle race from start to finish, and gets over whatever happens to it there.
#include "components/courses/TrapComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/Physics.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGameMap.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/games/RaceStage.h"

#include <algorithm>

using engine::Physics;
using Way = std::vector<Vector2>; // x and z of its corners

// The last corner must lie beyond any place a racer gets to: RunAlong takes the next corner
// without asking whether there is one.
static const Way Clouds{{0, 20}, {2.5f, 25.7f}, {1.55f, 32}, {1.55f, 42}, {0, 58}, {0, 100}};
static const Way Splash{{0, 42}, {1.7f, 44.5f}, {1.7f, 57}, {0, 100}};
static const Way Works{{0, 43}, {-1.2f, 47.2f}, {1.8f, 52.4f}, {-1, 57.6f}, {0, 100}};

// Finds ground from 0.5 above the place to 1 below it; other racers don't count.
static bool HasGround(Vector3 place) {
    return Physics::CastRay(place + Vector3::Up * 0.5f, Vector3::Down, 1.5f,
                            Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer"}),
                            engine::Triggers::Skip)
        .has_value();
}
// Leaves x out, so a trap is jumped over even when it stands to the side.
static bool IsTrapAt(Vector3 place) {
    return std::ranges::any_of(Node::FindBehaviours<TrapComponent>(), [&](const auto& trap) {
        Vector3 way = trap->ThisNode().Position() - place;
        return std::abs(way.y) < 1 && std::abs(way.z) < 1.8f;
    });
}
// On the last course a lift comes and goes.
static bool WaitsForLift(Vector3 place) {
    constexpr float Lift = 75.4f, Below = 3.2f;
    // Stands still on the lift, from z 75 on, until it has carried them to 3.2, and in front of
    // it, from 71.4 to 74, while there is no ground at 75.4. Between 74 and 75 they walk on, so as
    // not to stop halfway onto it.
    return place.z > Lift - 4 && place.z < Lift + 1.6f && place.y < Below && place.y > -0.5f &&
           (place.z > Lift - 0.4f || (place.z < Lift - 1.4f && !HasGround({0, 0, Lift})));
}

static void RunAlong(const Way& way) {
    auto racer = SugarGame::Racer();
    const Vector3 at = racer->ThisNode().Position();
    // A corner counts as reached half a unit early: at z 25.3 on Clouds the one at 25.7 is done
    // and 32 is next.
    auto next = std::ranges::find_if(way, [&](Vector2 corner) { return corner.y > at.z + 0.5f; });
    const Vector3 ahead = Vector3(next->x - at.x, 0, next->y - at.z).Normalised();
    if (&way == &Works && WaitsForLift(at))
        return Go(0, 0);
    GoTowards(ahead);
    if (!racer->IsJump() && !racer->inHuati && (!HasGround(at + ahead * 0.5f) || IsTrapAt(at)))
        Watcher::Dispatch(MessageTypes::jumphandle);
}

void TourCourses(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=3");
    GoTo(tour, "obstacle-race");
    unsigned stage = 0;
    for (const Way* way : {&Clouds, &Splash, &Works}) {
        tour.Until([=] { return HasBegun(stage + 1); }, "the stage doesn't begin", 90);
        // Only after the stage has begun, as the wait for it needs the game's time to pass.
        MakeTrouble("games", "break=1"); // time stands still, however slow this machine is
        ++stage;
        const double latest = Clock::Now() + 100;
        // Steers as well as asks, so each look of Until below is also a step of the run.
        auto isThrough = [&] {
            RunAlong(*way);
            return SugarGame::Running()->GameInfo->GetSelf()->HasCrossed(stage);
        };
        while (!isThrough()) {
            tour.Expect(Clock::Now() < latest, "nobody gets over the course");
            // Runs in slices of 8 seconds, with a picture and a look at the time limit after each.
            tour.Until(
                [&, until = Clock::Now() + 8] { return isThrough() || Clock::Now() > until; },
                "the clock stands still");
            tour.Snap("runs");
        }
        Go(0, 0);
        // Time has to go on again, or the page with the results wouldn't come.
        MakeTrouble("games", "rate=3");
        tour.Arrive("UISugerjiesuan2", 90);
        tour.Wait(5);
    }
    tour.Arrive("UISugarJiesuan", 60); // with the reward
    SugarGame::Running()->LeaveGame();
    tour.Arrive("UIHome11", 30);
}
