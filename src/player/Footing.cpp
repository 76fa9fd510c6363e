#include "player/Footing.h"

#include "engine/physics/Physics.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"

DESCRIBE(Footing, Behaviour)

using engine::Physics;

bool Footing::IsNothingBelow(Vector3 place, const engine::RigidBody* passing) {
    static const int others = ~engine::Layers::Mask({"player", "AIPlayer"});
    return !Physics::CastRay(place + Vector3::Up, Vector3::Down, Physics::Endless, others,
                             engine::Triggers::Hit, passing);
}

void Footing::PerFrame() {
    constexpr float Deep = 20, Apart = 0.5f; // metres, and seconds
    constexpr std::size_t Kept = 4;
    const auto& player = OwnPlayer();
    if (!player || &player->ThisNode() != &ThisNode() || !player->HasBody() ||
        !player->IsEnabled() || player->isInWater) // a plot places it, or it comes up by itself
        return;
    const Vector3 place = ThisNode().Position();
    sinceNoted_ += Clock::FrameTime();
    if (sinceNoted_ > Apart && player->isOnGround && !player->IsJump()) {
        sinceNoted_ = 0;
        stood_.push_back(place);
        if (stood_.size() > Kept)
            stood_.pop_front();
    }
    auto born = RoomSync::GetInstance()->GetAiBornPosition();
    const float ground = !stood_.empty() ? stood_.back().y : born ? born->Position().y : 0;
    if (place.y > ground - Deep || !IsNothingBelow(place))
        return;
    while (!stood_.empty() && IsNothingBelow(stood_.back())) // it stood on something that moves
        stood_.pop_back();
    if (stood_.empty() && !born)
        return;
    player->EndJump();
    player->ActionCom(); // it no longer jumps
    auto controller = PlayerController::GetInstance();
    stood_.empty() ? controller->SetRolePosition(born) : controller->SetRolePosition(stood_.back());
}
