/*
 * Turns the physics engine's contacts with the user's avatar into a single call to SKKillCtr on
 * arriving and one on leaving.
 */
#include "games/spacewolf/SKChair.h"

#include "games/spacewolf/SKKillCtr.h"
#include "player/PlayerController.h"

DESCRIBE(SKChair, Behaviour)

static bool IsUser(const Ref<engine::Collider>& other) {
    auto avatar = OwnPlayer();
    return avatar && &other->ThisNode() == &avatar->ThisNode();
}

void SKChair::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        SetIn(true);
}
void SKChair::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        SetIn(false);
}

void SKChair::SetIn(bool now) {
    // OnTriggerStay repeats while the user stands there; only a change is passed on.
    if (std::exchange(isin, now) != now)
        SKKillCtr::Instance()->BaoGaoNorResult(now);
}
