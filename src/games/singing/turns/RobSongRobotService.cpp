/*
 * Lets a robot make up an id, ask for a seat once it has joined, and leave when the game is
 * finished. It finds its seat on the page that is open in this same client.
 */
#include "games/singing/turns/RobSongRobotService.h"

#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongView.h"
#include "net/socket/MessageInfo.h"
#include "util/GameTool.h"

DESCRIBE(RobSongRobotService, RobotSocketService)

using Network::Opcode;

void RobSongRobotService::Created() {
    robotid = Format("uid:{0}{1}", GameTool::GetTimeStamp(), GetUnip());
}

// Two that come at the same moment may want the same seat; the server gives it to one.
void RobSongRobotService::Joined() {
    auto view = RobSongController::Instance->robSongView;
    const int sit = view ? view->Page()->ReturnSit() : 0;
    // Without a page or a free seat the robot stays in the room unseated.
    if (sit == 0)
        return;
    Protos::GPrepareRequest request;
    request.Sit = std::uint32_t(sit);
    request.Ready = true;
    SendMsg({Opcode::GPrepareRequest, request});
}

void RobSongRobotService::ReadSocketMsg(const Network::MessageInfo& info) {
    // The base class handles the message first, so leaving comes after its own work on it.
    RobotSocketService::ReadSocketMsg(info);
    if (Opcode(info.Opcode) == Opcode::GGameFinishPush)
        LevelRoom();
}
