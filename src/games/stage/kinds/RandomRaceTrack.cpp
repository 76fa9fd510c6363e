/*
 * Settles which random parts of a piece stand, joins the piece to the one before, and tells the
 * stage when the user reaches it. Begin() has to come first, as it finds the two nodes from which
 * positions are read. The same starting number gives the same choices, provided the children come
 * in the same order.
 */
#include "games/stage/kinds/RandomRaceTrack.h"

#include "games/stage/kinds/DANGameStage_RandomRace.h"
#include "player/PlayerController.h"
#include "util/UtilTool.h"

namespace Mox_HL {

DESCRIBE(RandomRaceTrack, Behaviour)
DESCRIBE(RandomRaceDeadLine, Behaviour)

// The engine's own chance differs from client to client.
static unsigned Draw(unsigned& chance, int count) {
    // Unsigned numbers wrap round without harm here. The upper half is used because the low bits
    // of such a series repeat quickly. The count must not be 0, which DoRandom() sees to.
    chance = chance * 1664525u + 1013904223u;
    return (chance >> 16) % unsigned(count);
}

static bool IsRandom(const Node& node) {
    return engine::ToLower(node.Name()).starts_with("random_");
}

void RandomRaceTrack::DoRandom(Node& group, unsigned& chance) {
    if (group.ChildCount() == 0)
        return;
    auto chosen = group.Child(int(Draw(chance, group.ChildCount())));
    for (Node* other : group.Children())
        other->SetActive(other == chosen.Get());
    // Just the chosen branch is followed, so groups inside hidden ones use up no draws.
    if (IsRandom(*chosen))
        DoRandom(*chosen, chance);
}

void RandomRaceTrack::Begin(const Ref<DANGameStage_RandomRace>& stage, unsigned chance) {
    game = stage;
    startPoint = ThisNode().Find("track_start");
    endPoint = ThisNode().Find("track_end");
    if (!startPoint || !endPoint)
        throw Error("the piece " + ThisNode().Name() + " has no start or no end");
    if (auto mark = ThisNode().Find("bornpos"))
        mark->SetActive(false);
    for (Node* part : ThisNode().Children())
        if (IsRandom(*part))
            DoRandom(*part, chance);
}

void RandomRaceTrack::SetPosByStartPoint(Vector3 place) {
    // Moves the piece by what its start lacks: a piece at z 10 with its start at z 8, sent to z
    // 50, goes to z 52.
    ThisNode().SetPosition(ThisNode().Position() + place - StartPos());
}

Vector3 RandomRaceTrack::BornPos() const { return StartPos() + Vector3{0, 0.1f, 2.5f}; }

void RandomRaceTrack::SetPlayerToBornPos() const {
    PlayerController::GetInstance()->SetRolePosition(BornPos());
    PlayerController::GetInstance()->SetRoleEuler(startPoint->Angles());
}

// Courses lead along z.
void RandomRaceTrack::PerFrame() {
    if (!game || !DANGameStage::IsAlive())
        return;
    const float at = PlayerController::GetInstance()->GetRolePosition().z;
    // The exchange comes first and marks the arrival, so an ordinary piece reports once, even if
    // the user goes back and returns.
    if (at > StartPos().z && (!std::exchange(hasArrived, true) || game->IsGoal(*this)))
        game->UpdateCheckPoint(this); // at the goal again and again, until the server grants it
    // Unlike the arrival, this is told at each entry, so stepping back onto an earlier piece makes
    // it the current one again.
    const bool isHere = at > StartPos().z && at < EndPos().z;
    if (isHere && !isOnTrack)
        game->UpdateCurTrack(this);
    isOnTrack = isHere;
}

void RandomRaceDeadLine::PerFrame() {
    if (game && DANGameStage::IsAlive() &&
        PlayerController::GetInstance()->GetRolePosition().y < ThisNode().Position().y)
        game->Death();
}

} // namespace Mox_HL
