/*
 * Collects a course's lasers by the event key of their trigger, and stops their motion for the own
 * player. Init rebuilds the list from the map it is given, then stops what it has found.
 */
#include "games/race/flow/SugarLaserController.h"

#include "components/motion/TweenComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "games/race/flow/SugarGameMap.h"
#include "player/PlayerController.h"
#include "scene/RefreshSceneSpawn.h"

DESCRIBE(SugarLaserController, Object)

void SugarLaserController::Init(const SugarGameMap& map) {
    mLasers.clear();
    for (Node* thing : map.Root()->LiveObjects()->Children())
        if (auto event = thing->Get<TriggerEventComponent>();
            event && event->EventData()->eventkey == "Jiguang")
            mLasers.push_back(thing);
    inActive = !mLasers.empty();
    StopAllLaser();
}

void SugarLaserController::StopAllLaser() {
    // An entry that is empty or has no tween is passed over.
    for (const auto& laser : mLasers)
        if (auto way = laser ? laser->Get<TweenComponent>() : nullptr)
            way->StopData(OwnPlayer());
}
