#include "games/framework/robots/GameRobotServiceMain.h"

#include "net/socket/MessageInfo.h"
#include "proto/dmm.pb.h"
#include "proto/zodevadi.pb.h"

namespace Mox_HL {

DESCRIBE(GameRobotServiceMain, RobotSocketService)

using Network::Opcode;

void GameRobotServiceMain::Init(MSceneType sceneType) {
    mSceneType = sceneType;
    ConnectAndLogin();
}

void GameRobotServiceMain::Joined() {
    if (mSceneType == MSceneType::DAN) {
        Protos::EPrepareRequest request;
        request.Ready = true;
        RobotRequest({Opcode::EPrepareRequest, request});
    } else if (mSceneType == MSceneType::DMM) {
        Protos::DMMPrepareRequest request;
        request.Ready = true;
        RobotRequest({Opcode::DMMPrepareRequest, request});
    }
}

void GameRobotServiceMain::ReadSocketMsg(const Network::MessageInfo& info) {
    RobotSocketService::ReadSocketMsg(info);
    if (Opcode(info.Opcode) == Opcode::ERoomLoadPush)
        RobotRequest(Network::MessageInfo(Opcode::ERoomLoadCompleteNotify), 0.25f);
    else if (Opcode(info.Opcode) == Opcode::DMMGameFinishPush)
        Joined(); // all get ready anew
}

} // namespace Mox_HL
