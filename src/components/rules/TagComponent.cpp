/*
 * Two small components: one copies its saved tag and args into fields of its own, the other passes
 * a touch with its settings to the user's player, if there is one.
 */
#include "components/rules/TagComponent.h"

#include "player/Player.h"
#include "player/PlayerController.h"

DESCRIBE(TagComponent, GameObjComponent)
DESCRIBE(StartEndComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(TagComponentData, ComponentData, FIELDS(tag, args))
DESCRIBE(StartEndComponentData, ComponentData, FIELDS(triggertype))
} // namespace ObjComponentConfig

void TagComponent::OnInit() {
    auto settings = mdata<ObjComponentConfig::TagComponentData>();
    Tag = settings->tag;
    Value = settings->args;
}

void StartEndComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    if (auto player = OwnPlayer())
        player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerStartEnd, mdata());
}
