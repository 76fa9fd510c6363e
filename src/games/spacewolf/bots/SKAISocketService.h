// SKAISocketService: what a player of SKAICtr's says to the server. It comes with the name and the look that the server gave
// it, does one task after the other, and gets ready again after each game.
#pragma once

#include "games/spacewolf/bots/SKRobot.h"

class SKAi;
namespace Protos {
struct SRobotCreatePush;
}

class SKAISocketService final : public SKRobot {
    DESCRIBED(SKAISocketService)

    void Init(const std::string& userid, const Protos::SRobotCreatePush& push);
    void STaskCommitRequest(); // at the end of its way

protected:
    void Joined() override;
    void Failed() override;
    void PrepareResponse(const Protos::Result& result) override;
    void ReadSocketMsg(const Network::MessageInfo& info) override;
    void EventPush(const SKEvent& event) override;
    void GameFinish() override;

private:
    void STaskFlushRequest(); // any
    void GoOn();

    std::uint32_t taskId = 0; // 0: none
    bool isMeeting_ = false;
    StepTimer rest_;
};
