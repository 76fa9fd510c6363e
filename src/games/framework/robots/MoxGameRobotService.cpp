/*
 * Creates robots as nodes below the singleton and finds them again by searching there, so no
 * separate list has to be kept in step when one destroys itself.
 */
#include "games/framework/robots/MoxGameRobotService.h"

#include "config/AppSettings.h"
#include "games/framework/robots/GameRobotServiceMain.h"

namespace Mox_HL {

DESCRIBE(MoxGameRobotService, Singleton<MoxGameRobotService>)

Ref<GameRobotServiceMain> MoxGameRobotService::AddRobot(MSceneType sceneType) {
    // Only the exact value "on" lets them come; otherwise callers get an empty reference.
    if (AppSettings::Get("match_robots") != "on")
        return {};
    auto node = Create<Node>("robot");
    node->SetParent(&ThisNode()); // stages change scenes
    auto robot = node->Add<GameRobotServiceMain>();
    robot->Init(sceneType);
    return robot;
}

void MoxGameRobotService::RobotRequest(const Network::MessageInfo& info) {
    // Three robots send with delays of 0, 0.3 and 0.6.
    float delay = 0;
    for (const auto& robot : ThisNode().GetAllBelow<GameRobotServiceMain>()) {
        robot->RobotRequest(info, delay);
        delay += 0.3f;
    }
}

void MoxGameRobotService::Clear() {
    for (const auto& robot : ThisNode().GetAllBelow<GameRobotServiceMain>())
        robot->Clear();
}

} // namespace Mox_HL
