/*
 * Turns the server's messages about a werewolf game into calls on the controllers: LRSSync for
 * seats and the start, LRSVoteCtr for votes, LRSOperationCtr for cards, LRSTalkCtr for speaking,
 * LRSEventCtr for events and LRSResultCtr for the end. The Hear methods run only while the scene
 * is LRS12, because WolfCommad::Handle checks that first; the answer about a seat overrides Handle
 * itself and skips that check. Nothing is stored here. Pushes that start a vote, a move or a talk
 * first go through AsOfNow.
 */
#include "games/werewolf/WolfCommads.h"

#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSOperationCtr.h"
#include "games/werewolf/LRSResultCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSTalkCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "net/Begun.h"
#include "net/http/ErrorCallback.h"

DESCRIBE(WolfPrepareResponseCommad, ICommads)
DESCRIBE(WolfPreparePushCommad, ICommads)
DESCRIBE(WolfGameStartPushCommad, ICommads)
DESCRIBE(WolfStartVotePushCommad, ICommads)
DESCRIBE(WolfVoteResponseCommad, ICommads)
DESCRIBE(WolfVotePushCommad, ICommads)
DESCRIBE(WolfVoteResultPushCommad, ICommads)
DESCRIBE(WolfUserOperationPushCommad, ICommads)
DESCRIBE(WolfUserOperationResponseCommad, ICommads)
DESCRIBE(WolfUserOperationResultPushCommad, ICommads)
DESCRIBE(WolfTalkPushCommad, ICommads)
DESCRIBE(WolfEventPushCommad, ICommads)
DESCRIBE(WolfGameFinishPushCommad, ICommads)

void WolfPrepareResponseCommad::Handle(const Protos::PrepareResponse& message) {
    // Result is optional in the message. A default one takes its place, so both calls below have
    // an object to read.
    Protos::Result result = message.Result ? *message.Result : Protos::Result();
    ErrorCallback::Error(result);
    // LRSSync hears of a refusal too, not only of success: the error call above does not end the
    // method.
    LRSSync::Instance()->PrepareResponse(result);
}

void WolfPreparePushCommad::Hear(const Protos::PreparePush& message) {
    Log::Info(Format("准备推送...{0}...{1}...{2}", message.UserId, message.Sit, message.Ready));
    LRSSync::Instance()->PreparePush(message);
}

void WolfGameStartPushCommad::Hear(const Protos::GameStartPush& message) {
    LRSSync::Instance()->GameStart(message);
}

// -- Votes -----------------------------------------------------------------------------------------------------------

template <class Push>
static Push AsOfNow(const Push& push) {
    // curLrsEvent may be null, and then 0 is passed as the time. The message is const and stays as
    // it came; the controllers get the Push that Begun returns.
    auto event = LRSEventCtr::Instance()->curLrsEvent;
    return Begun::AsOfNow(push, event ? event->createtime : 0);
}

void WolfStartVotePushCommad::Hear(const Protos::VoteStartPush& message) {
    LRSVoteCtr::Instance()->StartVote(AsOfNow(message));
}

void WolfVoteResponseCommad::Hear(const Protos::VoteResponse& message) {
    // Result may be missing here as well: the log then shows an empty text, and the message is
    // still handed on unchanged.
    Log::Info(Format("投票结果...{0}  VoteID:{1}", message.Result ? message.Result->Msg : "",
                     message.VoteId));
    LRSVoteCtr::Instance()->VoteResponse(message);
}

void WolfVotePushCommad::Hear(const Protos::VotePush& message) {
    LRSVoteCtr::Instance()->VotePush(message);
}

void WolfVoteResultPushCommad::Hear(const Protos::VoteResultPush& message) {
    Log::Info("用户投票结果推送...");
    LRSVoteCtr::Instance()->WolfVoteRequestPush(message);
}

// -- Cards -----------------------------------------------------------------------------------------------------------

void WolfUserOperationPushCommad::Hear(const Protos::UserOperationPush& message) {
    // The start of a move is adjusted like the start of a vote, while the response to it below is
    // passed on as received.
    LRSOperationCtr::Instance()->UserOperationPush(AsOfNow(message));
}

void WolfUserOperationResponseCommad::Hear(const Protos::UserOperationResponse& message) {
    LRSOperationCtr::Instance()->UserOperationResponse(message);
}

// Only logged: the game's events tell what came of it.
void WolfUserOperationResultPushCommad::Hear(const Protos::UserOperationResultPush&) {
    Log::Info("用户操作结果...");
}

// -- The course of the game --------------------------------------------------------------------------------------------

void WolfTalkPushCommad::Hear(const Protos::TalkPush& message) {
    LRSTalkCtr::Instance()->StartTalkPush(AsOfNow(message));
}

void WolfEventPushCommad::Hear(const Protos::WEventPush& message) {
    // Passed on without AsOfNow, which itself takes its time from the event that LRSEventCtr
    // holds.
    LRSEventCtr::Instance()->EventPush(message);
}

void WolfGameFinishPushCommad::Hear(const Protos::GameFinishPush& message) {
    Log::Info("游戏结束推送...");
    LRSResultCtr::Instance()->GameResultPush(message);
}
