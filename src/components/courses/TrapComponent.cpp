/*
 * Tells the user's player that a trap has them, each time it is called for somebody inside. For an
 * intermittent trap it first works out from the course time whether the trap is dangerous just
 * now, and passes that on in the settings.
 */
#include "components/courses/TrapComponent.h"

#include "components/courses/CourseTime.h"
#include "player/Player.h"
#include "player/PlayerController.h"

DESCRIBE(TrapComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(TrapComponentData, ComponentData,
         FIELDS(trapintermittent, usefultime, uselesstime, traptype, curtrigger))
}

void TrapComponent::OnInit() {
    if (mdata()->collidertrigger != 1) // with 1 it has a box of its own
        TakeColliders();
}

void TrapComponent::InSideLoopTrigger(const Ref<Node>&, const Ref<Collider>&) {
    auto settings = mdata<ObjComponentConfig::TrapComponentData>();
    if (settings->trapintermittent) {
        double on = std::max(settings->usefultime, 0.f),
               round = on + std::max(settings->uselesstime, 0.f);
        // With 1 second on and 2 off, a round lasts 3: at 6.5 the remainder is 0.5, so it is
        // dangerous; at 8 it is 2, so it isn't. Negative times count as 0, and a round of 0 means
        // dangerous throughout, which also avoids a remainder by zero.
        settings->curtrigger = round <= 0 || std::fmod(CourseTime::Now(), round) < on;
    }
    if (auto player = OwnPlayer())
        player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerTrap, settings);
}
