#include "games/race/robots/RobotTriggerEvent.h"

#include "games/race/robots/SugarRobotSocketService.h"

DESCRIBE(RobotTriggerEvent, Behaviour)

void RobotTriggerEvent::TrigerRobotEvent(const std::string& key, const std::string&) {
    if (key == "Zhongdian" && socketservice)
        socketservice->StageCrossRequest();
}
