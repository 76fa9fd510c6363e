// RobotTriggerEvent: on the avatar of a robot that this client brought into the obstacle race: feels what it runs through.
#pragma once

#include "engine/physics/ContactHandler.h"

class SugarRobotSocketService;

class RobotTriggerEvent final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(RobotTriggerEvent)

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void TrigerRobotEvent(const std::string& key, const std::string& val);
    Ref<SugarRobotSocketService> socketservice;
};
