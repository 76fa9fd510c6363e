// SugarRobotSocketService: a robot in the obstacle race. The server has said who it is; it takes a seat, and says when its avatar
// reaches the finish.
#pragma once

#include "games/framework/robots/RobotSocketService.h"
#include "proto/sugarman.pb.h"

class SugarRobotSocketService final : public RobotSocketService {
    DESCRIBED(SugarRobotSocketService)

    void InitAI(const Protos::MRobotCreatePush& aiData); // before it connects
    void StageCrossRequest();

    Protos::MRobotCreatePush AIData;
    Ref<Ai> RobotAI; // once the room shows it

protected:
    MSceneType RoomType() const override { return MSceneType::SugarRun; }
    void Created() override;
    void Joined() override;
    void Failed() override { Leave(); }
    void ReadSocketMsg(const Network::MessageInfo& info) override;

private:
    void OnAiCreate(const Ref<Ai>& avatar);
    void InitAISit();
    void Leave();
};
