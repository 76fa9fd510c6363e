// RobSongRobotService: a player without a person where people sing in turns. It takes a seat, and neither grabs nor sings.
#pragma once

#include "games/framework/robots/RobotSocketService.h"

class RobSongRobotService final : public RobotSocketService {
    DESCRIBED(RobSongRobotService)

protected:
    MSceneType RoomType() const override { return MSceneType::RobSong; }
    void Created() override;
    void Joined() override;
    void ReadSocketMsg(const Network::MessageInfo& info) override;
};
