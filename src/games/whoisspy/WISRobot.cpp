/*
 * Plays one seat of the table over the robot's own connection. Once it is in the room it picks a
 * free seat and asks the server for it, then answers what is pushed: its own turn to talk with the
 * end of that talk, a vote with a random target other than itself. seatid is set before the
 * request goes out, so the other robots see the seat as taken while the answer is awaited. A
 * refusal, a failure or the end of the game sets it back to 0.
 */
#include "games/whoisspy/WISRobot.h"

#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/WISRobotManager.h"
#include "games/whoisspy/WISRoom.h"
#include "net/socket/MessageInfo.h"
#include "proto/result.pb.h"
#include "util/GameTool.h"

#include <algorithm>

namespace WhoIsSpy {

DESCRIBE(WISRobot, RobotSocketService)

using Network::Opcode;

void WISRobot::Created() { robotid = Format("wis{0}{1}", GameTool::GetTimeStamp(), GetUnip()); }

void WISRobot::Come() {
    isAwaited_.Set(true);
    ConnectAndLogin();
}
void WISRobot::Failed() {
    isAwaited_.Set(false);
    seatid = 0;
}

// -- Its seat --------------------------------------------------------------------------------------------------------

void WISRobot::SitDown(float delay) {
    // A second call replaces the wait of the first, so two routines never ask for seats side by
    // side.
    StopRoutine(sitting_);
    sitting_ = StartRoutine(IESitDown(delay));
}

Routine WISRobot::IESitDown(float delay) {
    co_await RealSeconds(delay);
    while (!isIn)
        co_await NextFrame();
    // Looked up only after both waits, since the game may have ended or a seat been chosen in the
    // meantime.
    auto game = WISGame::Running();
    if (seatid != 0 || !game || !game->GameInfo())
        co_return;
    // From seat 8 down to 1: with 8 occupied and 7 asked for by another robot, it takes 6. With
    // none free seatid stays 0 and nothing is sent.
    for (std::uint32_t sit = WISRoom::MAXSEAT; sit > 0 && seatid == 0; --sit)
        if (!game->GameInfo()->GetUser(sit) && !WISRobotManager::Instance()->HasAskedFor(sit))
            seatid = sit;
    if (seatid == 0)
        co_return;
    Protos::UPrepareRequest request;
    request.Sit = seatid;
    request.Ready = true;
    SendMsg({Opcode::UPrepareRequest, request});
}

// -- The game --------------------------------------------------------------------------------------------------------

void WISRobot::ReadSocketMsg(const Network::MessageInfo& info) {
    RobotSocketService::ReadSocketMsg(info);
    switch (Opcode(info.Opcode)) {
    case Opcode::UPrepareResponse: {
        auto result = Read<Protos::UPrepareResponse>(info).Result;
        // An answer without a result counts as a yes, and the seat is kept.
        if (!result || result->Code == 0)
            return;
        Log::Warning(Format("准备Response:{0} {1}", result->Code, result->Msg));
        seatid = 0;
        return;
    }
    case Opcode::UVoteStartPush: return Vote(Read<Protos::UVoteStartPush>(info));
    case Opcode::UTalkPush: {
        auto push = Read<Protos::UTalkPush>(info);
        if (push.UserId != robotid)
            return;
        Protos::UTalkNotify end;
        end.TalkId = push.TalkId;
        return RobotRequest({Opcode::UTalkNotify, end}, 2);
    }
    case Opcode::UGameFinishPush: seatid = 0; return;
    default: return;
    }
}

void WISRobot::Vote(const Protos::UVoteStartPush& push) {
    auto others = push.Targets;
    std::erase(others, robotid);
    // Only a listed voter votes, and only if somebody else can be chosen: a target list with
    // nobody but the robot itself is empty by now.
    if (others.empty() || std::ranges::find(push.Voters, robotid) == push.Voters.end())
        return;
    Protos::UVoteRequest vote;
    vote.VoteId = push.VoteId;
    vote.Target = others[std::size_t(GameTool::Random(0, int(others.size())))];
    RobotRequest({Opcode::UVoteRequest, vote}, float(GameTool::Random(1, 10)));
}

} // namespace WhoIsSpy
