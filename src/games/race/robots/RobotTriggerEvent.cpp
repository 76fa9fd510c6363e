/*
 * Hands on the events of a trigger that the robot enters; "Zhongdian" makes its socketservice
 * report the stage as crossed, and other keys do nothing.
 */
#include "games/race/robots/RobotTriggerEvent.h"

#include "components/rules/TriggerEventComponent.h"
#include "games/race/robots/SugarRobotSocketService.h"

DESCRIBE(RobotTriggerEvent, Behaviour)

void RobotTriggerEvent::OnTriggerEnter(const Ref<engine::Collider>& other) {
    for (const auto& event : TriggerEventComponent::Felt(*other))
        TrigerRobotEvent(event->eventkey, event->eventargs);
}

void RobotTriggerEvent::TrigerRobotEvent(const std::string& key, const std::string&) {
    if (key == "Zhongdian" && socketservice)
        socketservice->StageCrossRequest();
}
