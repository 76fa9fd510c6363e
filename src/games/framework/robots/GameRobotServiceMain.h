// GameRobotServiceMain: one that fills a seat in a match of stages or in hide and seek. It is ready at once and says
// when it has loaded a stage; it doesn't play.
#pragma once

#include "games/framework/robots/RobotSocketService.h"

namespace Mox_HL {

class GameRobotServiceMain final : public RobotSocketService {
    DESCRIBED(GameRobotServiceMain)

    void Init(MSceneType sceneType); // DAN or DMM
    void Clear() { Destroy(&ThisNode()); }

protected:
    MSceneType RoomType() const override { return mSceneType; }
    float Heartbeat() const override { return 1; }
    void Joined() override; // ready
    void ReadSocketMsg(const Network::MessageInfo& info) override;

private:
    MSceneType mSceneType{};
};

} // namespace Mox_HL
