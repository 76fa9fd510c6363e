/*
 * Goes off once, by touch or by a timer, tells the user's player if it hit them, and then removes
 * its node. Both ways end in Boom, which the boom flag lets through a single time.
 */
#include "components/rules/BombComponent.h"

#include "engine/scene/Tween.h"
#include "player/Player.h"
#include "player/PlayerController.h"

DESCRIBE(BombComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(BombComponentData, ComponentData, FIELDS(boomrange, boompower, triggertype, delay))
}

using ObjComponentConfig::BombComponentData;
enum { WhenTouched, AfterDelay };

void BombComponent::OnInit() {
    auto settings = mdata<BombComponentData>();
    auto burst = [=, this] {
        // The distance is measured when the delay is over, so a user who has run away by then
        // isn't hit, nor is one at exactly boomrange.
        auto player = OwnPlayer();
        Boom(player && (player->ThisNode().Position() - ThisNode().Position()).Length() <
                           settings->boomrange);
    };
    if (settings->triggertype == AfterDelay && settings->delay > 0)
        engine::CallLater(this, settings->delay, {this, burst});
}

void BombComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    if (mdata<BombComponentData>()->triggertype == WhenTouched)
        Boom(true);
}

void BombComponent::Boom(bool hits) {
    if (std::exchange(boom, true))
        return;
    auto settings = mdata<BombComponentData>();
    if (auto player = OwnPlayer(); hits && player)
        player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerBomb, settings);
    // With iseditor set the node stays, but boom still keeps it from going off again.
    if (!settings->iseditor)
        Destroy(&ThisNode());
}
