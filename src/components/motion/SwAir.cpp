/*
 * Puts each pocket that holds enough of the user's body on a list that all pockets share. Leaving
 * a pocket clears isInAir only when that list is empty, so going from one overlapping pocket to
 * the next doesn't drop it.
 */
#include "components/motion/SwAir.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/physics/Collider.h"
#include "player/PlayerController.h"

DESCRIBE(SwAir, Behaviour)

void SwAir::Created() {
    if (auto shown = Get<engine::MeshRenderer>())
        Destroy(shown);
}
// A hidden box doesn't feel the user leave.
void SwAir::Disabled() { Leave(OwnPlayer()); }

// Feet alone don't breathe: most of the body must be in it.
void SwAir::OnTriggerStay(const Ref<engine::Collider>& other) {
    auto player = other->Get<Player>();
    auto air = Get<engine::Collider>();
    if (!player || !air)
        return;
    engine::Box pocket = air->Bounds(), body = other->Bounds();
    // Tests the points halfway from the centre to two opposite corners: for heights 0 to 2 these
    // are at 1.5 and 0.5.
    if (!pocket.Contains((body.high + body.Centre()) / 2) ||
        !pocket.Contains((body.low + body.Centre()) / 2))
        return;
    if (!touchAirList->Contains(this))
        touchAirList->push_back(this);
    player->isInAir = true;
}

void SwAir::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (auto player = other->Get<Player>())
        Leave(player);
}

void SwAir::Leave(const Ref<Player>& player) {
    touchAirList->Remove(this);
    if (player && touchAirList->empty())
        player->isInAir = false;
}
