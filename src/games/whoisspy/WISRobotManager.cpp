/*
 * Keeps the robots in the order they came, creates them up to a limit and sends them to their
 * seats one after the other. The list also shows which seats are spoken for before the server has
 * confirmed them.
 */
#include "games/whoisspy/WISRobotManager.h"

#include "games/whoisspy/WISRobot.h"

#include <algorithm>

namespace WhoIsSpy {

DESCRIBE(WISRobotManager, CSingletion<WISRobotManager>)

void WISRobotManager::CreateRobot(const Callback<Ref<WISRobot>>& callback) {
    if (mRobotList.size() >= MaxCount)
        return;
    auto robot = Create<Node>("robot" + ToText(createIndex++))->Add<WISRobot>();
    mRobotList.push_back(robot);
    robot->Come();
    callback(robot);
}

void WISRobotManager::RemoveOneRobot() {
    if (mRobotList.empty())
        return;
    if (auto robot = mRobotList.front())
        Destroy(&robot->ThisNode());
    // The entry goes even if its robot is already gone, or RemoveAllRobot would never end.
    mRobotList.erase(mRobotList.begin());
}
void WISRobotManager::RemoveAllRobot() {
    while (!mRobotList.empty())
        RemoveOneRobot();
}

void WISRobotManager::RobotReady() {
    Log::Info("所有机器人准备!");
    float delay = 0.1f;
    // Three robots without a seat wait 0.6, 1.1 and 1.6 seconds; seated ones add no delay.
    for (const auto& robot : mRobotList)
        if (robot && robot->seatid == 0)
            robot->SitDown(delay += 0.5f);
}

bool WISRobotManager::HasAskedFor(std::uint32_t seat) const {
    return std::ranges::any_of(mRobotList,
                               [&](const auto& robot) { return robot && robot->seatid == seat; });
}

} // namespace WhoIsSpy
