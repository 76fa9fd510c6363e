/*
 * Sends the user's requests to the server and applies its answers and pushes to the users, the
 * phase and the pages. Preparing, killing and reporting start a wait in answer_, which the
 * response or a reset ends. The seat and the direction of the last prepare request are kept in sit
 * and ready, as the response handler is given only a result. The user's own answers and the pushes
 * about others both go through Seat and Leave, so both kinds of change are shown and counted the
 * same way.
 */
#include "games/spacewolf/SKSync.h"

#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "net/http/ErrorCallback.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"
#include "server/NetworkController.h"
#include "server/commands/Sharing.h"

DESCRIBE(SKSync, CSingletion<SKSync>)

using M = SKmessages;
using Sharing::Opcode;

SKSync::SKSync() { Watcher::On(M::SKRESETDATA, {this, &SKSync::Reset}); }

void SKSync::Reset(bool isLeaving) {
    StopWaiting();
    // The seat is kept unless the user leaves; at 0, PrepareResponse drops an answer that still
    // comes in.
    if (isLeaving)
        sit = 0;
}

// -- What the user asks for -------------------------------------------------------------------------------------------

void SKSync::Want(eSKIdentity identity) { Instance()->wanted_ = identity; }

void SKSync::PrepareRequest(int seat, bool isReady) {
    // One prepare request at a time: a second would overwrite sit and ready before the first
    // answer is matched with them.
    if (answer_.IsAwaited())
        return;
    answer_.Await();
    Log::Info(isReady ? "准备请求" : "准备取消请求");
    sit = seat;
    ready = isReady;
    Protos::SPrepareRequest request;
    request.Sit = std::uint32_t(seat);
    request.Ready = isReady;
    request.Identity = std::uint32_t(wanted_);
    Sharing::Send(Opcode::SPrepareRequest, request);
}

void SKSync::KillRequest(const std::string& userid) {
    answer_.Await();
    Protos::SKillRequest request;
    request.UserId = userid;
    Sharing::Send(Opcode::SKillRequest, request);
}

void SKSync::BaoGaoRequest(SKAlarmType type) {
    answer_.Await();
    Protos::SAlarmRequest request;
    request.Type = std::uint32_t(type);
    Sharing::Send(Opcode::SAlarmRequest, request);
}

// A notice rather than a request: no answer is awaited.
void SKSync::OverTalk(std::uint32_t talkid) {
    Protos::STalkNotify notify;
    notify.TalkId = talkid;
    Sharing::Send(Opcode::STalkNotify, notify);
}

void SKSync::SVoteRequest(std::uint32_t voteid, const std::string& targetid) {
    Protos::SVoteRequest request;
    request.VoteId = voteid;
    request.Target = targetid;
    Sharing::Send(Opcode::SVoteRequest, request);
}

void SKSync::STaskCompleteRequest(int taskid, const std::string& value) {
    Protos::STaskCompleteRequest request;
    request.TaskId = std::uint32_t(taskid);
    request.EndPointValue = value;
    Sharing::Send(Opcode::STaskCompleteRequest, request);
}

void SKSync::STaskCommitRequest(int taskid) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TKStask(ToText(taskid), false);
    Protos::STaskCommitRequest request;
    request.TaskId = std::uint32_t(taskid);
    Sharing::Send(Opcode::STaskCommitRequest, request);
}

void SKSync::STaskFlushRequest(std::uint32_t taskid) {
    Protos::STaskFlushRequest request;
    request.TaskId = taskid;
    Sharing::Send(Opcode::STaskFlushRequest, request);
}

void SKSync::OverSStage(std::uint32_t stageid) {
    Log::Info("请求结束剧情");
    Protos::SStageNotify notify;
    notify.StageId = stageid;
    Sharing::Send(Opcode::SStageNotify, notify);
}

void SKSync::SyncTalkAni(const std::string& aniname) {
    NetworkController::GetInstance()->SyncAni(aniname);
}

// -- What becomes of it -----------------------------------------------------------------------------------------------

bool SKSync::IsGranted(const Protos::Result& result, float seconds) {
    answer_.End();
    ErrorCallback::Error(result, seconds);
    return result.Code == 0;
}

// A refusal may come just before the meeting that explains it: then nothing else is said.
bool SKSync::IsGrantedInRound(const Protos::Result& result) {
    constexpr float Soon = 0.5f;
    answer_.End();
    // IsMeeting is asked when this runs, half a second after the refusal, not when it arrives. The
    // result is copied, as the reference may be gone by then.
    auto say = [result] {
        if (!SKEventCtr::Instance()->IsMeeting())
            ErrorCallback::Error(result);
    };
    if (result.Code != 0)
        engine::CallLater(this, Soon, {this, say});
    return result.Code == 0;
}

void SKSync::TellSeats() {
    Watcher::Dispatch(M::SKReadyCount, SKUserCtr::Instance()->SeatsTaken());
}

void SKSync::Seat(const std::string& userid, int seat) {
    auto user = SKUserCtr::Instance()->SetData(userid, seat);
    Watcher::Dispatch(M::SKuserinfo, user, true);
    Watcher::Dispatch(M::SKshowreadyinfo, true, user);
    TellSeats();
}

void SKSync::Leave(const std::string& userid) {
    // An unknown user gives null and changes no page, but the count is still told.
    if (auto user = SKUserCtr::Instance()->ClearData(userid)) {
        Watcher::Dispatch(M::SKuserinfo, user, false);
        Watcher::Dispatch(M::SKshowreadyinfo, false, user);
    }
    TellSeats();
}

void SKSync::PrepareResponse(const Protos::Result& result) {
    Log::Info(Format("准备Response:{0} {1}", result.Code, result.Msg));
    if (sit == 0)
        return;
    // Only a refused wish for a seat looks further; a refused withdrawal gives 0 here.
    const int other = ready && result.Code != 0 ? SKReadyGameCtr::Instance()->SeatToAskFor() : 0;
    // Asked for 3 and refused, with 4 now the first free: asks for 4. If 3 still comes out, asking
    // again could go on without end, so the refusal is reported instead.
    if (other != 0 && other != sit) { // somebody was quicker: asks for the next free seat
        // Without this, PrepareRequest would return at once, still waiting for the old answer.
        answer_.End();
        return PrepareRequest(other, true);
    }
    if (IsGranted(result, 5))
        ready ? Seat(OwnId(), sit) : Leave(OwnId());
    else
        ready = true; // refused to leave, the user keeps the seat
}

void SKSync::PreparePush(const Protos::SPreparePush& push) {
    push.Ready ? Seat(push.UserId, int(push.Sit)) : Leave(push.UserId);
}

void SKSync::GameStart(const Protos::SGameStartPush& push) {
    auto identity = eSKIdentity(push.Identity);
    PalluSDK::PalluPlatformSDK::GetInstance()->start_tks_game(identity);
    List<Shared<SKUser>> side;
    auto know = [&](const std::string& userid) {
        // Somebody without a record is left out of the list.
        if (auto user = SKUserCtr::Instance()->SetIdentity(userid, int(push.Identity))) {
            Watcher::Dispatch(M::SKsetIdentity, user);
            side.push_back(user);
        }
    };
    // The user goes first, since SKStatusIdentity takes the side's identity from the front of the
    // list.
    know(OwnId());
    for (const std::string& mate : push.Teamates)
        know(mate);
    SKStatusCtr::Instance()->SetStatus(eSKGameStatus::GameStatusIdentity, {.users = side});
    Watcher::Dispatch(M::SKshowuserplane, false);
    if (!push.Task.empty())
        SKTaskCtr::Instance()->SKSTaskFlushPush(push.Task);
    SKBaderCtr::Instance()->InitBader();
    SKKillCtr::Instance()->InitBaoGaoChair();
    SKElementMag::GetInstance()->OpenSkDoor(false);
}

// A refusal is passed on at once as false, while its message follows later or is left out.
void SKSync::KillResponse(const Protos::Result& result) {
    SKKillCtr::Instance()->KillResult(IsGrantedInRound(result));
}
void SKSync::BaoGaoResponse(const Protos::Result& result) {
    SKKillCtr::Instance()->BaoGoaResult(IsGrantedInRound(result));
}
