// SKRobotController: robots that a developer brings onto the ship. They take their seats one after the other, after each game
// anew:
//
//   SKRobotController::GetInstance()->AddBot();
#pragma once

#include "core/Singleton.h"

class SKRobotController final : public Singleton<SKRobotController> {
    DESCRIBED(SKRobotController)

    void AddBot();                            // once enough are here, it only seats the next one
    void Ready();                             // the first that has no seat takes the first free one
    void DuanXian(const std::string& userid); // they have left
    void Reset(const bool& isdestory);

protected:
    void Created() override;
};
