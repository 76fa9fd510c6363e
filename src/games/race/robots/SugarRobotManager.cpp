/*
 * Keeps the list of robots hosted here. Host makes a node with a SugarRobotSocketService for each,
 * which then logs in by itself; removing a robot takes it off the list and destroys its node.
 */
#include "games/race/robots/SugarRobotManager.h"

#include "games/race/robots/SugarRobotSocketService.h"

#include <algorithm>

DESCRIBE(SugarRobotManager, Object)

Ref<SugarRobotSocketService> SugarRobotManager::Host() {
    // The index isn't set back when robots go, so node names don't repeat.
    mRobotList.push_back(
        Create<Node>(Format("robot{0}", createIndex++))->Add<SugarRobotSocketService>());
    return mRobotList.back();
}

void SugarRobotManager::CreatePlayRobot(const Protos::MRobotCreatePush& robotData) {
    // A robot beyond the seventh, or one whose id is already here, is ignored.
    if (int(mRobotList.size()) >= MaxCount || GetRobot(robotData.RobotId))
        return;
    auto robot = Host();
    // The id has to be set before the login, which goes out under it.
    robot->InitAI(robotData);
    robot->ConnectAndLogin();
}
void SugarRobotManager::CreateRobot() { Host()->ConnectAndLogin(); }

Ref<SugarRobotSocketService> SugarRobotManager::GetRobot(const std::string& userId) const {
    auto isIt = [&](const auto& robot) { return robot && robot->robotid == userId; };
    auto found = std::ranges::find_if(mRobotList, isIt);
    return found == mRobotList.end() ? nullptr : *found;
}

static void SendAway(const Ref<SugarRobotSocketService>& robot) {
    if (robot)
        Destroy(&robot->ThisNode());
}

void SugarRobotManager::RemoveRobot(const std::string& robotid) {
    if (auto robot = GetRobot(robotid)) {
        // Off the list first, so that GetRobot no longer finds a robot whose node is being
        // destroyed.
        mRobotList.Remove(robot);
        SendAway(robot);
    }
}
void SugarRobotManager::RemoveOneRobot() {
    if (!mRobotList.empty())
        RemoveRobot(mRobotList.front()->robotid);
}
void SugarRobotManager::RemoveAllRobot() {
    for (const auto& robot : std::exchange(mRobotList, {}))
        SendAway(robot);
    robotPathDic.clear();
    taotai.clear();
}
