/*
 * Plays one robot's part over its own connection: it logs in, gets a seat through RobotController
 * and answers the server's pushes. Come starts it, Joined or Failed follows, and PrepareResponse
 * settles the seat. ready and sit change as soon as a request is made, before the server agrees,
 * so RobotController can read them as claims.
 */
#include "games/werewolf/WolfRobot.h"

#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/RobotController.h"
#include "net/socket/MessageInfo.h"
#include "player/others/Ai.h"
#include "proto/result.pb.h"
#include "proto/werewolf.pb.h"

DESCRIBE(WolfRobot, RobotSocketService)

using Network::Opcode;

static constexpr float Thinks = 3; // seconds

void WolfRobot::Come() {
    // Set before connecting, so that Joined or Failed can only clear it afterwards, however soon
    // they come.
    isAwaited_.Set(true);
    ConnectAndLogin();
}

// -- Its seat ----------------------------------------------------------------------------------------------

void WolfRobot::Joined() {
    // Ready picks the first robot in line, which need not be this one. If it is, PrepareRequest
    // has already set ready when the call returns, and the sign stays until PrepareResponse.
    RobotController::GetInstance()->Ready();
    if (!ready) // the table is full, or another one was first
        isAwaited_.Set(false);
}

void WolfRobot::Failed() {
    ready = false;
    sit = 0;
    isAwaited_.Set(false);
}

void WolfRobot::PrepareRequest(int seat, bool isReady) {
    // When giving up, the seat argument is ignored and the old sit is sent: from seat 5, a call
    // with 0 and false sends Sit 5, Ready false. PrepareResponse forgets the seat later.
    if (isReady)
        sit = seat;
    ready = isReady;
    Protos::PrepareRequest request;
    request.Sit = sit;
    request.Ready = ready;
    SendMsg({Opcode::WolfPrepareRequest, request});
}

void WolfRobot::PrepareResponse(const Protos::PrepareResponse& response) {
    isAwaited_.Set(false);
    // A missing Result counts as success, like code 0. After a refusal the seat is no longer
    // claimed, so another robot may ask for it.
    if (response.Result && response.Result->Code != 0) {
        Log::Warning(Format("准备Response:{0} {1}", response.Result->Code, response.Result->Msg));
        sit = 0;
        // ready still holds what was asked for, and so tells whether this answers sitting down or
        // getting up.
        ready = false;
    } else if (ready) {
        if (auto chair = LRSChairCtr::Instance()->GetChairById(sit))
            Sit(chair->SitPos, "wolf_sit");
    } else {
        sit = 0;
        Stand();
        if (auto avatar = Avatar())
            avatar->ThisNode().SetPosition({});
        PushPosAndPosi("idle");
    }
}

// Nothing is sent to the server. sit keeps its value, but with ready false it no longer counts as
// a claim.
void WolfRobot::Rest() {
    ready = false;
    Stand();
}

// -- The game ----------------------------------------------------------------------------------------------

void WolfRobot::ReadSocketMsg(const Network::MessageInfo& info) {
    RobotSocketService::ReadSocketMsg(info);
    switch (Opcode(info.Opcode)) {
    case Opcode::WolfPrepareResponse: return PrepareResponse(Read<Protos::PrepareResponse>(info));
    case Opcode::WolfStartVotePush: {
        // Only the id is filled in, to tie the answer to this vote; leaving the target unset makes
        // it a vote for nobody.
        Protos::VoteRequest vote;
        vote.VoteId = Read<Protos::VoteStartPush>(info).VoteId;
        return RobotRequest({Opcode::WolfVoteRequest, vote}, Thinks);
    }
    case Opcode::WolfUserOperationPush: {
        Protos::UserOperationRequest nothing;
        nothing.GroupId = Read<Protos::UserOperationPush>(info).GroupId;
        return RobotRequest({Opcode::WolfUserOperationRequest, nothing}, Thinks);
    }
    case Opcode::WolfTalkPush: {
        auto push = Read<Protos::TalkPush>(info);
        // The push names the speaker. Without this check a robot would also end the turns of
        // others.
        if (push.UserId != robotid)
            return;
        Log::Info("机器人发言");
        Protos::TalkNotify end;
        end.TalkId = push.TalkId;
        return RobotRequest({Opcode::WolfTalkNotify, end}, Thinks);
    }
    default: return;
    }
}
