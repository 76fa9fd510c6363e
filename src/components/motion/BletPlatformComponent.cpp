/*
 * Pushes the player who stays on it along the node's right axis, and takes the push away on exit
 * or when the belt is disabled.
 */
#include "components/motion/BletPlatformComponent.h"

#include "player/Player.h"

DESCRIBE(BletPlatformComponent, InterActiveComponent, FIELDS(Speed))

void BletPlatformComponent::OnPlayerStayPlatform(const Ref<Player>& player) {
    carries_ = player;
    player->SetContinueForce(ThisNode().Right() * Speed);
}
void BletPlatformComponent::OnPlayerExitPlatform(const Ref<Player>& player) {
    InterActiveComponent::OnPlayerExitPlatform(player);
    carries_ = nullptr;
    player->SetContinueForce({});
}
void BletPlatformComponent::Disabled() {
    // A copy, because the exit handler clears carries_ and still needs the player afterwards.
    if (auto player = carries_)
        OnPlayerExitPlatform(player);
}
