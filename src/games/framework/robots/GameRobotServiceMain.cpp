/*
 * Takes a robot through joining a match: Init stores the kind of room and logs in, Joined sends
 * the ready request that fits that kind, and ReadSocketMsg gives up without a seat or confirms a
 * stage load. The kind has to be stored before the login, since Joined and RoomType read it.
 */
#include "games/framework/robots/GameRobotServiceMain.h"

#include "net/socket/MessageInfo.h"
#include "proto/dmm.pb.h"
#include "proto/result.pb.h"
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

// Two phones may call one for the same seat.
template <class M>
static bool HasNoSeat(const Network::MessageInfo& info) {
    const auto response = M::Parse(info.Message).value_or(M());
    // It takes both an error code and seat 0: with code 5 and seat 2 the robot stays. An answer
    // without a Result doesn't send it away either.
    return response.Result && response.Result->Code != 0 && response.Sit == 0;
}

void GameRobotServiceMain::ReadSocketMsg(const Network::MessageInfo& info) {
    RobotSocketService::ReadSocketMsg(info);
    const auto id = Opcode(info.Opcode);
    if ((id == Opcode::DMMPrepareResponse && HasNoSeat<Protos::DMMPrepareResponse>(info)) ||
        (id == Opcode::EPrepareResponse && HasNoSeat<Protos::EPrepareResponse>(info)))
        return Clear();
    // The notice that loading is complete goes out with a delay of 0.25, as the robot has no stage
    // to load.
    if (id == Opcode::ERoomLoadPush)
        RobotRequest(Network::MessageInfo(Opcode::ERoomLoadCompleteNotify), 0.25f);
}

} // namespace Mox_HL
