/*
 * Clears a player's isInAir when they enter the surface, and switches Swing off when the pool is
 * destroyed.
 */
#include "components/motion/SwPool.h"

#include "player/PlayerController.h"

DESCRIBE(SwPool, Behaviour)

void SwPool::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (auto player = other->Get<Player>())
        player->isInAir = false;
}

void SwPool::Destroyed() { PlayerController::GetInstance()->Swing(false, OldClip::GoesOn); }
