// SpaceWolfRobotMain: a robot that stands in a test scene from the start, and plays werewolves once a control of that scene
// calls SpaceWolfSocketService::ConnectAndLogin.
#pragma once

#include "games/werewolf/WolfRobot.h"

class SpaceWolfSocketService final : public WolfRobot {
    DESCRIBED(SpaceWolfSocketService)

    void Init(const std::string& id) { robotid = id; }
    void ConnectAndLogin() { Come(); } // as scenes know it
};

class SpaceWolfRobotMain final : public Behaviour {
    DESCRIBED(SpaceWolfRobotMain)

    std::string robotid;
    Ref<SpaceWolfSocketService> socketservice; // of the scene

protected:
    void FirstRun() override;
};
