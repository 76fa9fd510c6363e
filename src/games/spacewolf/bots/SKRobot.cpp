/*
 * Plays the part of a robot in a game by answering what the server pushes. PrepareRequest books a
 * seat locally and asks for it; the answer either leads to GoToSeat or undoes the booking.
 * ReadSocketMsg passes later pushes on to talk, stage, vote, event and finish handling. isOut_
 * links these: once it is set, the robot neither votes nor returns to its seat until GameFinish
 * clears it.
 */
#include "games/spacewolf/bots/SKRobot.h"

#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "net/socket/MessageInfo.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKRobot, RobotSocketService)

using Network::Opcode;

// -- Its seat ---------------------------------------------------------------------------------------------------------

void SKRobot::PrepareRequest(int seat) {
    Log::Info(Format("机器人开始准备:{0} {1}", robotid, seat));
    sit = seat;
    // Set before the answer comes, so that SKRobotController passes over this robot while its
    // request is under way.
    ready = true;
    if (seat != 0)
        // At once, so that no other robot asks for it.
        SKReadyGameCtr::Instance()->SetChairs(robotid, seat);
    Protos::SPrepareRequest request;
    request.Sit = std::uint32_t(seat);
    request.Ready = true;
    SendMsg({Opcode::SPrepareRequest, request});
}

void SKRobot::PrepareResponse(const Protos::Result& result) {
    if (result.Code == 0)
        return GoToSeat();
    Log::Warning(Format("准备Response:{0} {1} {2}", robotid, result.Code, result.Msg));
    // Named with its class, so that an override of Failed does not run here: a refused seat undoes
    // only the booking.
    SKRobot::Failed();
}

void SKRobot::Failed() {
    // Seat 0 takes back what PrepareRequest entered for this robot.
    SKReadyGameCtr::Instance()->SetChairs(robotid, 0);
    sit = 0;
    ready = false;
}

// The server may have given it another seat than it asked for, and tells that only the others.
void SKRobot::GoToSeat() {
    // Without data for this user, the seat that was asked for stands.
    if (auto user = SKUserCtr::Instance()->GetData(robotid))
        sit = user->Sit;
    if (auto seat = SKReadyGameCtr::Instance()->GetChairs(sit))
        Walk(seat->Position(), seat->Angles().y, "idle");
}

void SKRobot::Walk(Vector3 place, float yaw, const std::string& clip) {
    // Kept because LieDown and GameFinish share the same place and direction again with another
    // clip.
    place_ = place;
    yaw_ = yaw;
    Share(place, yaw, clip);
}

// -- The game ---------------------------------------------------------------------------------------------------------

void SKRobot::ReadSocketMsg(const Network::MessageInfo& info) {
    // The base class reads each message first; the cases below come on top of that.
    RobotSocketService::ReadSocketMsg(info);
    switch (Opcode(info.Opcode)) {
    case Opcode::SPrepareResponse: {
        auto response = Read<Protos::SPrepareResponse>(info);
        return PrepareResponse(response.Result.Make());
    }
    case Opcode::SVoteStartPush: return Vote(Read<Protos::SVoteStartPush>(info));
    case Opcode::STalkPush: {
        auto push = Read<Protos::STalkPush>(info);
        // Only its own turn is answered, and the answer ends the talk without a word.
        if (push.UserId != robotid)
            return;
        Log::Info("机器人发言");
        Protos::STalkNotify end;
        end.TalkId = push.TalkId;
        return RobotRequest({Opcode::STalkNotify, end}, 1);
    }
    case Opcode::SStagePush: {
        Protos::SStageNotify seen;
        seen.StageId = Read<Protos::SStageStartPush>(info).StageId;
        // Watches lets a subclass hold back this notice; here it is 0.
        return RobotRequest({Opcode::SStageNotify, seen}, Watches());
    }
    case Opcode::SEventPush:
        if (auto push = Read<Protos::SEventPush>(info); push.E)
            EventPush(SKEvent(*push.E));
        return;
    case Opcode::SGameFinishPush: return GameFinish();
    default: return;
    }
}

// Votes for nobody: whom such players suspect is left to the server.
void SKRobot::Vote(const Protos::SVoteStartPush& push) {
    if (isOut_)
        return;
    Protos::SVoteRequest vote;
    vote.VoteId = push.VoteId;
    RobotRequest({Opcode::SVoteRequest, vote}, 4);
}

void SKRobot::EventPush(const SKEvent& event) {
    bool isHit = event.targets.Contains(robotid);
    switch (event.topic) {
        using enum eSKEvent;
    case EventFull:
    case EventAlarm:
        // Those who are out stay where they lie while the others gather.
        if (!isOut_)
            GoToSeat();
        return;
    case EventKill:
        if (isHit)
            LieDown();
        return;
    case EventExileKilled:
        if (!isHit)
            return;
        // Set now and not in LieDown alone, so that the robot neither votes nor goes to its seat
        // during the 3 seconds before it falls.
        isOut_ = true;
        return fall_.Start(3, {this, &SKRobot::LieDown}); // once all have read the result
    default: return;
    }
}

void SKRobot::LieDown() {
    isOut_ = true;
    Walk(place_, yaw_, "spacewolf_down");
}

void SKRobot::GameFinish() {
    // A fall still pending would otherwise lay the robot down after the game has ended.
    fall_.Close();
    ready = false;
    // Only one that was out has to get up; the others keep their pose.
    if (std::exchange(isOut_, false))
        Walk(place_, yaw_, "idle");
}
