// WISRobotManager: the robots that play "who is the spy?" with the user:
//
//   WhoIsSpy::WISRobotManager::Instance()->CreateRobot();
//   WhoIsSpy::WISRobotManager::Instance()->RobotReady(); // they sit down one after the other
#pragma once

#include "core/Singleton.h"

namespace WhoIsSpy {

class WISRobot;

class WISRobotManager final : public CSingletion<WISRobotManager> {
    DESCRIBED(WISRobotManager)
    static constexpr int MaxCount = 7;

    void CreateRobot(const Callback<Ref<WISRobot>>& callback = {}); // nothing when there are enough
    void RemoveOneRobot();                                          // the first that came
    void RemoveAllRobot(); // called when the user leaves, too
    void RobotReady();
    bool HasAskedFor(std::uint32_t seat) const; // the server's answer may still be on its way

private:
    List<Ref<WISRobot>> mRobotList; // in the order in which they came
    int createIndex = 0;
};

} // namespace WhoIsSpy
