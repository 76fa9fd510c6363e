/*
 * Routes the server's messages for this game to the singletons that act on them. ShipCommad checks
 * the scene type first, so a Hear below runs only while the user is in the ship's room. Most
 * bodies just unpack and forward: answers that matter only for their outcome are reduced to a
 * Result, and pushes that start a timed step are first adjusted by AsOfNow. No state is kept here.
 */
#include "games/spacewolf/SKCommads.h"

#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/bots/SKAICtr.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/spacewolf/meeting/SKVoteCtr.h"
#include "games/spacewolf/panels/SKResultCtr.h"
#include "games/spacewolf/tasks/SKDialogCtr.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "net/Begun.h"
#include "proto/result.pb.h"

// The result is optional in the message. If it is absent, a default Protos::Result goes on, so the
// receivers need no null check.
static Protos::Result ResultOf(const auto& response) {
    return response.Result ? *response.Result : Protos::Result();
}

DESCRIBE(SKPrepareResponseCommad, ICommads)
DESCRIBE(SKPreparePushCommad, ICommads)
DESCRIBE(SKGameStartPushCommad, ICommads)
DESCRIBE(SKKillResponseCommad, ICommads)
DESCRIBE(SKAlarmResponseCommad, ICommads)
DESCRIBE(SKVoteStartPushCommad, ICommads)
DESCRIBE(SKVoteResponseCommad, ICommads)
DESCRIBE(SKTalkPushCommad, ICommads)
DESCRIBE(SKEventPushCommad, ICommads)
DESCRIBE(SKTaskCompleteResponseCommad, ICommads)
DESCRIBE(SKTaskFlushPushCommad, ICommads)
DESCRIBE(SKTaskFlushResponseCommad, ICommads)
DESCRIBE(SKTaskCommitResponseCommad, ICommads)
DESCRIBE(SKTaskCompleteNumPushCommad, ICommads)
DESCRIBE(SKStagePushCommad, ICommads)
DESCRIBE(SKStageFinishPushCommad, ICommads)
DESCRIBE(SKRobotCreatePushCommad, ICommads)
DESCRIBE(SKGameFinishPushCommad, ICommads)

template <class Push>
static Push AsOfNow(const Push& push) {
    // Works on a copy, measured against the creation time of the current event, or 0 if there is
    // none. It therefore depends on what SKEventCtr holds when the push arrives.
    auto event = SKEventCtr::Instance()->curskevent;
    return Begun::AsOfNow(push, event ? event->createtime : 0);
}

void SKPrepareResponseCommad::Hear(const Protos::SPrepareResponse& message) {
    SKSync::Instance()->PrepareResponse(ResultOf(message));
}
void SKPreparePushCommad::Hear(const Protos::SPreparePush& message) {
    SKSync::Instance()->PreparePush(message);
}
void SKGameStartPushCommad::Hear(const Protos::SGameStartPush& message) {
    SKSync::Instance()->GameStart(message);
}
void SKKillResponseCommad::Hear(const Protos::SKillResponse& message) {
    SKSync::Instance()->KillResponse(ResultOf(message));
}
void SKAlarmResponseCommad::Hear(const Protos::SAlarmResponse& message) {
    // An alarm's answer goes to the method for reports, BaoGaoResponse.
    SKSync::Instance()->BaoGaoResponse(ResultOf(message));
}
void SKVoteStartPushCommad::Hear(const Protos::SVoteStartPush& message) {
    SKVoteCtr::Instance()->SVoteStartPush(AsOfNow(message));
}
void SKVoteResponseCommad::Hear(const Protos::SVoteResponse& message) {
    SKVoteCtr::Instance()->SVoteResponse(message);
}
void SKTalkPushCommad::Hear(const Protos::STalkPush& message) {
    SKTalkCtr::Instance()->StartTalk(AsOfNow(message));
}
void SKEventPushCommad::Hear(const Protos::SEventPush& message) {
    // A push without an event is dropped, so EventPush can take a reference.
    if (message.E)
        SKEventCtr::Instance()->EventPush(*message.E);
}
void SKTaskCompleteResponseCommad::Hear(const Protos::STaskCompleteResponse& message) {
    SKTaskCtr::Instance()->STaskCompleteResponse(message);
}
void SKTaskFlushPushCommad::Hear(const Protos::STaskFlushPush& message) {
    // Only the task part is handed on, while the answer to a flush goes on whole.
    SKTaskCtr::Instance()->SKSTaskFlushPush(message.Task);
}
void SKTaskFlushResponseCommad::Hear(const Protos::STaskFlushResponse& message) {
    SKTaskCtr::Instance()->STaskFlushResponse(message);
}
void SKTaskCommitResponseCommad::Hear(const Protos::STaskCommitResponse& message) {
    // Only the outcome counts here, unlike the answer to a completed task, which is passed whole.
    SKTaskCtr::Instance()->STaskCommitResponse(ResultOf(message));
}
void SKTaskCompleteNumPushCommad::Hear(const Protos::STaskCompletePush& message) {
    // The ids and counts are narrowed to int, which the task code works with.
    SKTaskCtr::Instance()->STaskCompletePush(message.UserId, int(message.TaskId),
                                             int(message.TaskFinishNum));
}
void SKStagePushCommad::Hear(const Protos::SStageStartPush& message) {
    SKDialogCtr::Instance()->SStagePush(message);
}
void SKStageFinishPushCommad::Hear(const Protos::SStageFinishPush&) {
    // Nothing in the message is used; its arrival alone ends the stage.
    SKDialogCtr::Instance()->SStageFinishPush();
}
void SKRobotCreatePushCommad::Hear(const Protos::SRobotCreatePush& message) {
    SKAICtr::Instance()->CreateAiConnect(message);
}
void SKGameFinishPushCommad::Hear(const Protos::SGameFinishPush& message) {
    SKResultCtr::Instance()->GameResultPush(message);
}
