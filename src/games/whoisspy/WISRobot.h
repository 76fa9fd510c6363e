// WISRobot: one that plays "who is the spy?" without being a person: it has little to say and votes for anybody.
#pragma once

#include "games/framework/robots/RobotSocketService.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "ui/stack/UILoading.h"

namespace WhoIsSpy {

class WISRobot final : public RobotSocketService {
    DESCRIBED(WISRobot)

    void Come();               // the busy sign stays until it is in the room, or can't come
    void SitDown(float delay); // on the last free seat, unless it has one

    std::uint32_t seatid = 0; // asked for, or its own; 0: none

protected:
    MSceneType RoomType() const override { return MSceneType::WHOISSPY; }
    void ReadSocketMsg(const Network::MessageInfo& info) override;
    void Joined() override { isAwaited_.Set(false); }
    void Failed() override;
    void Created() override;

private:
    Routine IESitDown(float delay);
    void Vote(const Protos::UVoteStartPush& push);

    Awaited isAwaited_;
    Routine sitting_;
};

} // namespace WhoIsSpy
