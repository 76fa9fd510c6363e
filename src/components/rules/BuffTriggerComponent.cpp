/*
 * Turns a touch into a buff, built anew from the pad's texts each time, sends it out through the
 * Watcher and then tells the player about the touch with the same settings.
 */
#include "components/rules/BuffTriggerComponent.h"

#include "components/rules/BuffMain.h"
#include "core/events/Watcher.h"
#include "player/PlayerController.h"

DESCRIBE(BuffTriggerComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(BuffTriggerComponentData, ComponentData,
         FIELDS(buffvalue, buffpower, buffspeed, bufftime, buffdir))
}

using ObjComponentConfig::BuffTriggerComponentData;

void BuffTriggerComponent::OnInit() {
    // Overwrites the saved direction with the one the thing has now, before a touch hands the
    // settings on.
    mdata<BuffTriggerComponentData>()->buffdir = -ThisNode().Right();
}

void BuffTriggerComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    auto settings = mdata<BuffTriggerComponentData>();
    auto buff = Create<MoxBuff::bufferdata>();
    // Pads share this id, so in BuffMain a second pad only renews the time of the running buff.
    buff->id = 1001;
    buff->duration = 1000; // it falls off by itself long before
    gameattr& attr = *buff->mattr;
    attr.attrtype = gameattrtype::acceleration;
    attr.attrvalue = engine::ToFloat(settings->buffvalue);
    attr.attrprevalue = 1;
    attr.accelerationvalue = engine::ToFloat(settings->buffpower);
    attr.accelerationtime = engine::ToFloat(settings->bufftime);
    attr.limitvalue = engine::ToFloat(settings->buffspeed);
    // A start of 3 with a limit of 0 or 2 gets a limit of 30; a limit of 5 stays.
    if (attr.limitvalue == 0 || attr.limitvalue < attr.attrvalue)
        attr.limitvalue = 10 * attr.attrvalue;
    Watcher::Dispatch(MoxEventType::AddComponentBuff, buff);
    if (auto player = OwnPlayer())
        player->TriggerGameComponent(MoxEventType::GameComponentTrigger::BuffTrigger, settings);
}
