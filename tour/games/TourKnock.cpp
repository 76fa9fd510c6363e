// Juno is knocked away at the start of the race: Milo sees her fly, lie and get up where she does.
#include "engine/animation/Animator.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "player/others/Ai.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"

// Strikes one racer and follows her body on both clients until she is on her feet again. The race
// counts as begun only in round 1, with the scene loaded and the barrier gone, so neither is moved
// before that. Both then run the same checks on the same person, each through the figure their own
// client shows.
static bool HasBegun() {
    auto race = SugarGame::Running();
    return race && race->GameInfo && race->GameInfo->Round == 1 && !race->loadingScene &&
           !Node::FindInWorld("StartObstacle");
}

void TourKnock(Tour& tour) {
    Two two(tour, "playground");
    LeaveRoom(tour);
    BeforeOthers(two, "come", "", [&] { GoTo(tour, "obstacle-race"); });
    two.Expect("the race begins", [] { return HasBegun(); }, 90);
    two.isFirst ? StandAt({-2.5f, 0.1f, 1}, 0) : StandAt({0.5f, 0.1f, -2.5f}, 0);
    two.Live(1);
    two.Meet("both stand");
    // Only her own client deals the blow; the friend's client has to learn of it through the game.
    if (two.isFirst)
        SugarGame::Racer()->BeBigHit({-3, 1, 1}, Vector3::Right);
    const Node& juno = two.isFirst ? SugarGame::Racer()->ThisNode() : two.Other()->ThisNode();
    // Twelve looks, 0.3 seconds apart, cover at least 3.6 seconds of flight, fall and rising.
    for (int i = 0; i < 12; ++i) {
        two.Live(0.3);
        Vector3 hips = juno.FindDeep("Pelvis")->Position();
        two.Say(Format("{0}: {1} {2} {3}", i, hips.x, hips.y, hips.z));
        tour.Picture("knocked");
    }
    auto animator = juno.GetBelow<engine::Animator>();
    tour.Expect(juno.FindDeep("Head")->Position().y > 0.8f, "she doesn't stand again");
    // Standing upright isn't enough: the animator must run again and have left the hit behind.
    tour.Expect(animator->IsEnabled() && !animator->GetBool("inHit"), "she hangs limp for ever");
    two.Meet("she stands");
    SugarGame::Running()->LeaveGame();
    two.Live(2);
}
