/*
 * Casts rays at the surroundings to tell what is under a place, and uses that to judge steps, to
 * end leaps and to rescue a falling avatar. In each frame PerFrame may add the current place to a
 * short list of places where the avatar stood. Once it is far below the newest of them with
 * nothing beneath it, it returns to the newest that still has something below, or else to where it
 * was born.
 */
#include "player/Footing.h"

#include "avatar/body/CustomRoleController.h"
#include "engine/physics/Physics.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"

DESCRIBE(Footing, Behaviour)

using engine::Physics;

// Starts one metre higher, so that a floor right at the feet is still hit. Triggers count here,
// unlike in GroundBelow.
bool Footing::IsNothingBelow(Vector3 place, const engine::RigidBody* passing) {
    return !Physics::CastRay(place + Vector3::Up, Vector3::Down, Physics::Endless, Surroundings(),
                             engine::Triggers::Hit, passing);
}

// For a place at height 10 the ray runs from 11 down to 8. Without a hit the answer is 7, lower
// than any hit, so that an edge looks like a deep step.
static float GroundBelow(Vector3 place) {
    auto ground = Physics::CastRay(place + Vector3::Up, Vector3::Down, 3, Surroundings(),
                                   engine::Triggers::Skip);
    return ground ? ground->point.y : place.y - 3;
}
bool Footing::CanStepTo(Vector3 place, Vector3 from) {
    constexpr float Step = 0.2f;
    // Ground at 1.0 and 1.15 passes, at 1.0 and 1.25 it doesn't. The capsule begins above the
    // floor, which would otherwise be in the way itself.
    return std::abs(GroundBelow(place) - GroundBelow(from)) < Step &&
           Physics::FindInCapsule(place + Vector3::Up * 0.5f, place + Vector3::Up * 1.4f, 0.25f,
                                  Surroundings(), engine::Triggers::Skip)
               .empty();
}

void Footing::Land(const Node& avatar, Protos::SyncUserPosition& record) {
    constexpr float waist = 0.5f, highest = 5;
    const Vector3 feet = avatar.Position(), from = feet + Vector3::Up * waist;
    auto below =
        Physics::CastRay(from, Vector3::Down, highest, Surroundings(), engine::Triggers::Skip);
    auto water = Physics::CastRay(from, Vector3::Down, highest, engine::Layers::Mask({"Water"}));
    auto body = avatar.GetBelow<VantaClient::CustomRoleController>();
    const float shoulder = body ? body->GetShoulderY() - feet.y : 1;
    // With shoulders at 1, water at 2 and ground at 0.5 the depth is 1.5: it floats, its feet at
    // 1. With ground at 1.2 it stands there.
    const bool floats = water && (!below || water->point.y - below->point.y > shoulder);
    record.Ani = floats ? "swidle" : "idle";
    const float height = floats ? water->point.y - shoulder : below ? below->point.y : feet.y;
    record.Y += height - feet.y;
    record.LY += height - feet.y; // the height within a ride
}

void Footing::PerFrame() {
    constexpr float Deep = 20, Apart = 0.5f; // metres, and seconds
    constexpr std::size_t Kept = 4;
    const auto& player = OwnPlayer();
    if (!player || &player->ThisNode() != &ThisNode() || !player->HasBody() ||
        // Something else moves it, or it comes up by itself.
        !player->IsEnabled() || player->isInWater)
        return;
    const Vector3 place = ThisNode().Position();
    sinceNoted_ += Clock::FrameTime();
    // The time runs on during a jump, so the first ground after a long one is noted at once.
    if (sinceNoted_ > Apart && player->isOnGround && !player->IsJump()) {
        sinceNoted_ = 0;
        stood_.push_back(place);
        if (stood_.size() > Kept)
            stood_.pop_front();
    }
    auto born = RoomSync::GetInstance()->GetAiBornPosition();
    // After standing at height 3, nothing happens above -17. Only below that is the ray cast.
    const float ground = !stood_.empty() ? stood_.back().y : born ? born->Position().y : 0;
    if (place.y > ground - Deep || !IsNothingBelow(place))
        return;
    while (!stood_.empty() && IsNothingBelow(stood_.back())) // what it stood on has moved away
        stood_.pop_back();
    if (stood_.empty() && !born)
        return;
    // Ends the fall before the move, or its speed would last at the new place. ActionCom must come
    // later, as steering picks no clip during a jump.
    player->EndJump();
    player->ActionCom(); // shows that the jump is over
    auto controller = PlayerController::GetInstance();
    stood_.empty() ? controller->SetRolePosition(born) : controller->SetRolePosition(stood_.back());
}
