// RobotController: players that aren't people, and copies of avatars for those who measure what a crowd costs.
#pragma once

#include "core/Singleton.h"

class RobotController final : public Singleton<RobotController> {
    DESCRIBED(RobotController)

    void AddModle();  // one more, beside the user
    void JianModel(); // the last one goes
    void DelAll();
};
