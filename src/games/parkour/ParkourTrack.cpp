/*
 * Lets the pieces of a course report how far the user is, and the dead line report a fall. Begin
 * finds both end points and has to come before StartPos and EndPos, which use them unchecked. From
 * then on PerFrame compares the user's place with these points: it reports a check point once
 * until Reset or SayAgain, and the current track at every entry. What stands at the random places
 * follows from the number given to Begin.
 */
#include "games/parkour/ParkourTrack.h"

#include "components/motion/TweenComponent.h"
#include "games/parkour/ParkourGameEvent.h"
#include "player/PlayerController.h"
#include "player/others/FreePlace.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(ParkourTrack, Behaviour)
DESCRIBE(ParkourDeadLine, Behaviour)

// The engine's own chance differs from client to client.
int ParkourTrack::Draw(int count) {
    // Unsigned arithmetic wraps the same way on all clients. The upper half is used because the
    // low bits of such a sequence repeat soon. From 0 the first step gives 1013904223, whose upper
    // half is 15470, so out of 4 children it draws number 2. `count` must not be 0.
    chance_ = chance_ * 1664525u + 1013904223u;
    return int((chance_ >> 16) % unsigned(count));
}

static bool IsRandom(const Node& node) {
    return engine::ToLower(node.Name()).starts_with("random_");
}

void ParkourTrack::DoRandom(Node& group) {
    if (group.ChildCount() == 0)
        return;
    auto chosen = group.Child(Draw(group.ChildCount()));
    // The chosen one is switched on as well, since an earlier draw may have hidden it.
    for (Node* other : group.Children())
        other->SetActive(other == chosen.Get());
    // Groups within groups are drawn only along the chosen branch; hidden ones use up no draw.
    if (IsRandom(*chosen))
        DoRandom(*chosen);
}
void ParkourTrack::DoRandom() {
    for (Node* part : ThisNode().Children())
        if (IsRandom(*part))
            DoRandom(*part);
}

void ParkourTrack::Begin(unsigned chance) {
    chance_ = chance;
    startPoint = ThisNode().Find("track_start");
    endPoint = ThisNode().Find("track_end");
    if (!startPoint || !endPoint)
        throw Error("the piece " + ThisNode().Name() + " has no start or no end");
    if (auto mark = ThisNode().Find("bornpos"))
        mark->SetActive(false);
    DoRandom();
}

void ParkourTrack::Reset() {
    hasArrived = isOnTrack = false;
    isShownAnew_ = true;
}

void ParkourTrack::SetPosByStartPoint(Vector3 place) {
    // Shifts the piece by the gap between its start and `place`. With the node at z 10, its start
    // at 12 and a place at 50, the node goes to 48.
    ThisNode().SetPosition(ThisNode().Position() + place - StartPos());
}

Vector3 ParkourTrack::BornPos() const { return StartPos() + Vector3{0, 0.1f, 2.5f}; }

// People begin at slightly different spots, where nobody stands, and away from the edge.
void ParkourTrack::SetPlayerToBornPos() const {
    // BornPos lies 2.5 past the start, so the spot asked for is between 1 and 4 past it, never
    // before the piece.
    constexpr float Around = 1.5f;
    auto aside = [] { return GameTool::Random(-Around, Around); };
    auto player = PlayerController::GetInstance();
    player->SetRolePosition(FreePlace::At(BornPos() + Vector3{aside(), 0, aside()}));
    player->SetRoleEuler(startPoint->Angles());
}

// Things that move once begin again, as they have moved while this piece lay elsewhere. Those that go round and round
// keep the time that all clients share.
void ParkourTrack::MoveAnew() {
    for (const auto& thing : ThisNode().GetAllBelow<TweenComponent>())
        if (thing->data->triggerType == TriggerType::AtOnce) {
            thing->SwitchKind(false);
            thing->SwitchKind(true);
        }
}

void ParkourTrack::PerFrame() {
    if (std::exchange(isShownAnew_, false))
        MoveAnew();
    if (!startPoint || !OwnPlayer())
        return;
    constexpr float Below = 0.5f; // whoever falls past it doesn't get there
    const Vector3 place = PlayerController::GetInstance()->GetRolePosition();
    const float at = place.z;
    // The exchange stands last, so that hasArrived is set only when the rest holds. With the start
    // at y 10, somebody at 9.4 is already falling past and doesn't count.
    if (at > StartPos().z && place.y > StartPos().y - Below && !std::exchange(hasArrived, true))
        Watcher::Dispatch(ParkourGameEvent::UpdateCheckPoint, this);
    const bool wasHere = std::exchange(isOnTrack, at > StartPos().z && at < EndPos().z);
    if (isOnTrack && !wasHere)
        Watcher::Dispatch(ParkourGameEvent::UpdateCurTrack, this);
}

void ParkourDeadLine::PutBelow(const ParkourTrack& track) {
    constexpr float Below = 8;
    // Measured from the lower end: 10 and 6 give -2. x and z don't matter, as only heights are
    // compared.
    ThisNode().SetPosition({0, std::min(track.StartPos().y, track.EndPos().y) - Below, 0});
}

void ParkourDeadLine::PerFrame() {
    // Repeats in every frame until the user is above the line again.
    if (OwnPlayer() &&
        PlayerController::GetInstance()->GetRolePosition().y < ThisNode().Position().y)
        Watcher::Dispatch(ParkourGameEvent::Death);
}
