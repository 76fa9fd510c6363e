/*
 * Sends the user's wishes to the server and turns the answers into seats, chairs and buttons.
 * PrepareRequest notes the wish in `sit` and `ready`, and PrepareResponse reads it back from
 * there, since it takes only a code and a message from the answer. The answer and a push about the
 * user both end in SitSelf, while a push about somebody else changes just that person's seat.
 * LRSDataCtr holds who sits where; the views hear of it by messages, with the count of seats last.
 */
#include "games/werewolf/LRSSync.h"

#include "core/events/MessageTypes.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/result.pb.h"
#include "proto/werewolf.pb.h"
#include "server/commands/Sharing.h"

DESCRIBE(LRSSync, CSingletion<LRSSync>)

using M = LRSmessages;
using Sharing::Opcode;

LRSSync::LRSSync() { Watcher::On(M::LRSpalytalkani, {this, &LRSSync::SyncTalkAni}); }

// -- What the user asks for ------------------------------------------------------------------------------------------

void LRSSync::Want(eLRSIdentity identity) { Instance()->eLRSIdentity_ = identity; }

// While an answer is awaited, a further request is dropped. Otherwise `sit` and `ready` would be
// overwritten, and the first answer would be applied to the wrong seat.
void LRSSync::PrepareRequest(int seat, bool isReady) {
    if (answer_.IsAwaited())
        return;
    answer_.Await();
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Log::Info(isReady ? "准备请求" : "准备取消请求");
    sit = seat;
    ready = isReady;
    Protos::PrepareRequest request;
    request.Sit = std::uint32_t(seat);
    request.Ready = isReady;
    // Random leaves the field at its default. Sending doesn't use the wish up: it goes along with
    // the next request too, unless Want changes it.
    if (eLRSIdentity_ != eLRSIdentity::Random) {
        request.Identity = std::uint32_t(eLRSIdentity_);
        Log::Info("准备身份:" + std::string(EnumName(eLRSIdentity_)));
    }
    Sharing::Send(Opcode::WolfPrepareRequest, request);
}

void LRSSync::VoteRequest(int voteid, const std::string& targetid) {
    Protos::VoteRequest request;
    request.VoteId = std::uint32_t(voteid);
    request.Target = targetid;
    Sharing::Send(Opcode::WolfVoteRequest, request);
}

void LRSSync::OperationRequest(int groupid, eLRSOpera operation, const std::string& targets) {
    Log::Info(Format("{0}  {1}  {2}", groupid, EnumName(operation), targets));
    Protos::UserOperationRequest request;
    request.GroupId = std::uint32_t(groupid);
    request.Operation = std::uint32_t(operation);
    request.Target = targets;
    Sharing::Send(Opcode::WolfUserOperationRequest, request);
}

void LRSSync::OverTalk(int talkid) {
    Protos::TalkNotify notify;
    notify.TalkId = std::uint32_t(talkid);
    Sharing::Send(Opcode::WolfTalkNotify, notify);
}

void LRSSync::SyncTalkAni(const std::string& name) {
    NetworkController::GetInstance()->SyncAni(name);
}

// -- What becomes of it ----------------------------------------------------------------------------------------------

void LRSSync::TellSeats() {
    Watcher::Dispatch(M::LRSreadycount, LRSDataCtr::Instance()->SeatsTaken());
}

void LRSSync::Leave(const std::string& userid) {
    if (auto user = LRSDataCtr::Instance()->ClearData(userid))
        Watcher::Dispatch(M::LRSreadyok, user, false);
}

void LRSSync::PrepareResponse(const Protos::Result& result) {
    // Comes before the early returns, so that a refusal or a closed table doesn't block the next
    // request.
    StopWaiting();
    Log::Info(Format("准备Response:{0} {1}", result.Code, result.Msg));
    if (!IsPlaying(MSceneType::LRS12)) // the user has just left
        return;
    if (result.Code == 0)
        return SitSelf(sit, ready);
    // Refused must see the wish as it was, so `ready` is set afterwards. Gather reads `ready`
    // later, to decide whether a lost seat is asked for again.
    LRSChairCtr::Instance()->Refused(ready);
    ready = true; // refused to get up, the user keeps the seat
}

// Called by the answer and, on some servers, by a push to everybody.
void LRSSync::SitSelf(int seat, bool isReady) {
    auto seats = LRSDataCtr::Instance();
    auto chairs = LRSChairCtr::Instance();
    if (!isReady && !seats->selfUser) // told twice: the user may stand at the next chair by now
        return;
    if (isReady) {
        chairs->ReadyOk(seat); // even if the user has walked on
        Watcher::Dispatch(M::LRSreadyok, seats->SetData(OwnId(), seat), true);
        Watcher::Dispatch(M::LRSshowuireadybtn, false, -1, false);
    } else {
        chairs->LevelOk();
        Leave(OwnId());
        Watcher::Dispatch(M::LRSshowuireadybtn, true, -1, true);
        // First all buttons are shown, then those of taken seats are hidden again; the other order
        // would uncover them. With others on 3 and 7, these two end up hidden.
        for (const auto& [id, user] : seats->userDic)
            Watcher::Dispatch(M::LRSshowuireadybtn, false, user->sit, true);
    }
    TellSeats();
}

void LRSSync::PreparePush(const Protos::PreparePush& push) {
    auto seats = LRSDataCtr::Instance();
    int seat = int(push.Sit);
    if (push.UserId == OwnId())
        return SitSelf(seat, push.Ready);
    if (push.Ready) {
        Watcher::Dispatch(M::LRSreadyok, seats->SetData(push.UserId, seat), true);
        Watcher::Dispatch(M::LRSshowuireadybtn, false, seat, true);
        LRSChairCtr::Instance()->OtherSited(seat);
    } else {
        Leave(push.UserId);
        // Somebody else's free seat is of use only to a user who has none, so a seated user gets
        // no button for it.
        if (!seats->selfUser)
            Watcher::Dispatch(M::LRSshowuireadybtn, true, seat, true);
    }
    TellSeats();
}

void LRSSync::GameStart(const Protos::GameStartPush& push) {
    auto identity = eLRSIdentity(push.Identity);
    PalluSDK::PalluPlatformSDK::GetInstance()->start_lrs_game(identity);
    Log::Info("狼人杀游戏开始推送:" + std::string(EnumName(identity)));
    if (identity == eLRSIdentity::Observer)
        return;
    auto seats = LRSDataCtr::Instance();
    auto know = [&](const std::string& userid) {
        if (auto user = seats->SetIdentity(userid, push.Identity))
            Watcher::Dispatch(M::LRSsetIdentity, user);
    };
    know("");
    // The push carries a single identity, the user's own, and the mates get the same one: they
    // share the card.
    for (const std::string& mate : push.Teamates)
        know(mate);
    LRSController::GetInstance()->GameStart();
}
