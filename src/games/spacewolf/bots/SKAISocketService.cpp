/*
 * Runs the link of one bot: it logs in, takes its seat and keeps the bot supplied with tasks. The
 * answer to a flush brings a task, GoOn lets the SKAi on the same node start, and the answer to a
 * commit asks for the next task. A taskId of 0 means that there is none, and then neither GoOn nor
 * a commit does anything.
 */
#include "games/spacewolf/bots/SKAISocketService.h"

#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/bots/SKAICtr.h"
#include "games/spacewolf/bots/SKAi.h"
#include "net/socket/MessageInfo.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKAISocketService, SKRobot)

using Network::Opcode;

// -- Who it is --------------------------------------------------------------------------------------------------------

void SKAISocketService::Init(const std::string& userid, const Protos::SRobotCreatePush& push) {
    // The id and seat are set before connecting, because Joined and Failed use them.
    robotid = userid;
    sit = int(push.Sit);
    Introduce(push.Nickname, push.Avatar, push.MouldData, push.Gender);
    ConnectAndLogin();
}

void SKAISocketService::Joined() { PrepareRequest(sit); }

// Ends this one: the server asks for another when it misses a player.
void SKAISocketService::Failed() {
    // DuanXian comes last, since it destroys the node on which this service sits beside its SKAi.
    SKRobot::Failed();
    SKAICtr::Instance()->DuanXian(robotid);
}

// Without a seat it leaves.
void SKAISocketService::PrepareResponse(const Protos::Result& result) {
    SKRobot::PrepareResponse(result);
    if (result.Code != 0)
        SKAICtr::Instance()->DuanXian(robotid);
}

// -- Its tasks --------------------------------------------------------------------------------------------------------

void SKAISocketService::STaskFlushRequest() {
    // Cleared before asking, so the old task cannot be committed again while the answer is on its
    // way.
    taskId = 0;
    SendMsg({Opcode::STaskFlushRequest, Protos::STaskFlushRequest()});
}

void SKAISocketService::STaskCommitRequest() {
    if (taskId == 0)
        return;
    Protos::STaskCommitRequest request;
    request.TaskId = taskId;
    SendMsg({Opcode::STaskCommitRequest, request});
}

void SKAISocketService::GoOn() {
    // A task that arrives during a meeting is only kept; the next round start calls this again and
    // the walk begins.
    if (taskId != 0 && !isMeeting_ && !IsOut())
        ThisNode().Get<SKAi>()->StartGame();
}

void SKAISocketService::ReadSocketMsg(const Network::MessageInfo& info) {
    SKRobot::ReadSocketMsg(info);
    switch (Opcode(info.Opcode)) {
    case Opcode::SStageFinishPush:
    case Opcode::STaskCommitResponse: return STaskFlushRequest();
    case Opcode::STaskFlushResponse: {
        auto response = Read<Protos::STaskFlushResponse>(info);
        // On failure taskId stays 0 and GoOn does nothing, until a later round start asks again.
        if (response.Result.Make().Code == 0 && !response.Task.empty())
            taskId = response.Task.front().TaskId;
        else
            Log::Warning("SKAISocketService随机任务分配失败:" + response.Result->Msg);
        return GoOn();
    }
    default: return;
    }
}

void SKAISocketService::EventPush(const SKEvent& event) {
    SKRobot::EventPush(event);
    auto way = ThisNode().Get<SKAi>();
    // Other events leave the flag alone, so a meeting lasts through its talks and votes until the
    // next round starts.
    if (event.topic == eSKEvent::EventAlarm || event.topic == eSKEvent::EventRoundStart)
        isMeeting_ = event.topic == eSKEvent::EventAlarm;
    // In round 1 a missing task is not asked for here: GoOn simply does nothing. From round 2 on,
    // a taskId of 0 sends a new request.
    if (isMeeting_ || IsOut())
        way->StopTimeLoop();
    else if (event.topic == eSKEvent::EventRoundStart && !way->IsOnWay())
        // The answer to the last request may be lost.
        taskId == 0 && event.round > 1 ? STaskFlushRequest() : GoOn();
}

void SKAISocketService::GameFinish() {
    SKRobot::GameFinish();
    ThisNode().Get<SKAi>()->StopTimeLoop();
    // The next game must not begin with a task or a meeting of this one.
    taskId = 0;
    isMeeting_ = false;
    // Asks for the same seat again after 3 seconds.
    rest_.Start(3, {this, [this] { PrepareRequest(sit); }}); // people read the result, too
}
