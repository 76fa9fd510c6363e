// RobotController: the robots that play werewolves with the user. They sit down one after the other:
//
//   RobotController::GetInstance()->AddBot();
//   Watcher::Dispatch(LRSmessages::LRSRESETDATA, false); // the round is over: they stand up
#pragma once

#include "core/Singleton.h"

class RobotController final : public Singleton<RobotController> {
    DESCRIBED(RobotController)

    void AddBot();                            // once the table is full, it only seats the next one
    void Ready();                             // the first that has no seat takes the last free one
    void CancelReady();                       // the first that has one gives it up
    void DuanXian(const std::string& userId); // they have left
    void Destoryrobot();                      // all
    void Reset(const bool& isdestory);

    static std::string LogTimes(std::uint64_t time); // "4分7", for the game's events

protected:
    void Created() override;
};
