/*
 * Sets the player's continuous force anew on each call while they are in touch, and takes it back
 * through Push({}) when they leave or the belt is destroyed.
 */
#include "components/motion/TransportComponent.h"

#include "player/Player.h"
#include "player/PlayerGameComponentManager.h"

#include <algorithm>

DESCRIBE(TransportComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(TransportComponentData, ComponentData,
         FIELDS(transforportpower, gettransportdir, transportdir))
}

void TransportComponent::LoopTriggerGObj(const Ref<Node>&, const Ref<Collider>&, Vector3) {
    auto settings = mdata<ObjComponentConfig::TransportComponentData>();
    Vector3 way = ThisNode().Forward();
    // transportdir turns with the object, and its length doesn't count: "0,0,5" carries no faster
    // than "0,0,1".
    if (settings->gettransportdir == 1)
        way = (Quaternion::FromAngles(ThisNode().LocalAngles()) *
               Vector3::Parse(settings->transportdir).value_or(Vector3()))
                  .Normalised();
    constexpr float fastest = 50; // who made the room may have written anything
    Push(way * std::clamp(engine::ToFloat(settings->transforportpower), -fastest, fastest));
}

void TransportComponent::OutTriggerGObj(const Ref<Node>&, const Ref<Collider>&) { Push({}); }

void TransportComponent::Push(Vector3 force) {
    // One zero passes after a push, to end it; later ones are dropped, as they could clear the
    // force of another component.
    bool wasPushing = std::exchange(isPushing_, force != Vector3::Zero);
    auto manager = PlayerGameComponentManager::Instance();
    if (manager && manager->mplayer && (wasPushing || isPushing_))
        manager->mplayer->SetContinueForce(force);
}
