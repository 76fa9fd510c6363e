#include "components/motion/BletPlatformComponent.h"

#include "player/Player.h"

DESCRIBE(BletPlatformComponent, InterActiveComponent, FIELDS(Speed))

void BletPlatformComponent::OnPlayerStayPlatform(const Ref<Player>& player) {
    player->SetContinueForce(ThisNode().Right() * Speed);
}
void BletPlatformComponent::OnPlayerExitPlatform(const Ref<Player>& player) {
    InterActiveComponent::OnPlayerExitPlatform(player);
    player->SetContinueForce({});
}
