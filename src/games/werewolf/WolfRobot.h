// WolfRobot: one that plays werewolves, badly: it votes for nobody, does nothing at night and has nothing to say.
#pragma once

#include "games/framework/robots/RobotSocketService.h"
#include "ui/stack/UILoading.h"

namespace Protos {
struct PrepareResponse;
}

class WolfRobot : public RobotSocketService {
    DESCRIBED(WolfRobot)

    void Come(); // the busy sign stays until it has a seat, or gets none
    void PrepareRequest(int seat, bool ready); // false gives up the one it has
    void Rest();                               // until the next round

    int sit = 0; // 0: none
    bool ready = false;

protected:
    MSceneType RoomType() const override { return MSceneType::LRS12; }
    void ReadSocketMsg(const Network::MessageInfo& info) override;
    void Joined() override;
    void Failed() override;

private:
    void PrepareResponse(const Protos::PrepareResponse& response);

    Awaited isAwaited_; // until it has a seat
};
