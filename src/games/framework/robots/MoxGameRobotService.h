// MoxGameRobotService: players that fill empty seats of a match, unless the setting "match_robots" is off:
//
//   MoxGameRobotService::GetInstance()->AddRobot(MSceneType::DAN);
//   MoxGameRobotService::GetInstance()->Clear(); // when the match ends
#pragma once

#include "core/Singleton.h"
#include "proto/records/MSceneType.h"

namespace Network {
struct MessageInfo;
}

namespace Mox_HL {

class GameRobotServiceMain;

class MoxGameRobotService final : public Singleton<MoxGameRobotService> {
    DESCRIBED(MoxGameRobotService)

    Ref<GameRobotServiceMain> AddRobot(MSceneType sceneType); // none unless they may come
    void RobotRequest(const Network::MessageInfo& info);      // from all, one after the other
    void Clear();
};

} // namespace Mox_HL
