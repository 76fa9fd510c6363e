// RobotTriggerEvent: on the avatar of a robot that this client brought into the obstacle race: feels what it runs through.
#pragma once

class SugarRobotSocketService;

class RobotTriggerEvent final : public Behaviour {
    DESCRIBED(RobotTriggerEvent)

    void TrigerRobotEvent(const std::string& key, const std::string& val);
    Ref<SugarRobotSocketService> socketservice;
};
