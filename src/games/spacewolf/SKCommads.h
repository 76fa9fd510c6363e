// The commands of the game on the starship: each hands a message to whoever deals with it.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/spacewolf.pb.h"
#include "room/RoomSync.h"

// Some of it comes when the user has just left, or isn't back yet, and would open pages elsewhere.
template <class M>
class ShipCommad : public MessageCommad<M> {
    virtual void Hear(const M& message) = 0;
    void Handle(const M& message) final {
        if (RoomSync::GetInstance()->GetSceneType() == MSceneType::TAIKONGSHA)
            Hear(message);
    }
};

#define SHIP_COMMAD(Name_, Message_)                                                               \
    class Name_ final : public ShipCommad<Protos::Message_> {                                      \
        DESCRIBED(Name_)                                                                           \
        void Hear(const Protos::Message_& message) override;                                       \
    };
SHIP_COMMAD(SKPrepareResponseCommad, SPrepareResponse)
SHIP_COMMAD(SKPreparePushCommad, SPreparePush)
SHIP_COMMAD(SKGameStartPushCommad, SGameStartPush)
SHIP_COMMAD(SKKillResponseCommad, SKillResponse)
SHIP_COMMAD(SKAlarmResponseCommad, SAlarmResponse)
SHIP_COMMAD(SKVoteStartPushCommad, SVoteStartPush)
SHIP_COMMAD(SKVoteResponseCommad, SVoteResponse)
SHIP_COMMAD(SKTalkPushCommad, STalkPush)
SHIP_COMMAD(SKEventPushCommad, SEventPush)
SHIP_COMMAD(SKTaskCompleteResponseCommad, STaskCompleteResponse)
SHIP_COMMAD(SKTaskFlushPushCommad, STaskFlushPush)
SHIP_COMMAD(SKTaskFlushResponseCommad, STaskFlushResponse)
SHIP_COMMAD(SKTaskCommitResponseCommad, STaskCommitResponse)
SHIP_COMMAD(SKTaskCompleteNumPushCommad, STaskCompletePush)
SHIP_COMMAD(SKStagePushCommad, SStageStartPush)
SHIP_COMMAD(SKStageFinishPushCommad, SStageFinishPush)
SHIP_COMMAD(SKRobotCreatePushCommad, SRobotCreatePush)
SHIP_COMMAD(SKGameFinishPushCommad, SGameFinishPush)
#undef SHIP_COMMAD
