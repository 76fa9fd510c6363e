/*
 * Turns trigger contacts into enter, stay and exit calls that platforms override; colliders
 * without a Player are ignored. Enter and exit also keep the player's JumpComponent, so an
 * override should call the base, as BletPlatformComponent does on exit.
 */
#include "components/motion/InterActiveComponent.h"

#include "core/events/MessageTypes.h"
#include "player/Player.h"

DESCRIBE(InterActiveComponent, Behaviour)

void InterActiveComponent::FirstRun() {
    // The message isn't bound to one platform, so an override has to check whether the player's
    // JumpComponent is itself.
    Watcher::On(MessageTypes::jumponplatform,
                {this, &InterActiveComponent::OnPlayerJumpOnPlatform});
}

void InterActiveComponent::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (auto player = other->Get<Player>())
        OnPlayerEnterPlatform(player);
}
void InterActiveComponent::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (auto player = other->Get<Player>())
        OnPlayerStayPlatform(player);
}
void InterActiveComponent::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (auto player = other->Get<Player>())
        OnPlayerExitPlatform(player);
}

void InterActiveComponent::OnPlayerEnterPlatform(const Ref<Player>& player) {
    player->JumpComponent = this;
}
void InterActiveComponent::OnPlayerExitPlatform(const Ref<Player>& player) {
    if (player->JumpComponent == this) // the player may be on the next platform already
        player->JumpComponent = nullptr;
}
