// Commands for what the game server tells of a game of werewolves. Each hands its message to who deals with it.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/result.pb.h"
#include "proto/werewolf.pb.h"
#include "room/RoomSync.h"

// Some of it comes when the user has just left, and would open pages elsewhere.
template <class M>
class WolfCommad : public MessageCommad<M> {
    virtual void Hear(const M& message) = 0;
    void Handle(const M& message) final {
        if (RoomSync::GetInstance()->GetSceneType() == MSceneType::LRS12)
            Hear(message);
    }
};

class WolfPrepareResponseCommad final : public MessageCommad<Protos::PrepareResponse> {
    DESCRIBED(WolfPrepareResponseCommad)
    void Handle(const Protos::PrepareResponse& message) override;
};

#define WOLF_COMMAD(Name_, Message_)                                                               \
    class Name_ final : public WolfCommad<Protos::Message_> {                                      \
        DESCRIBED(Name_)                                                                           \
        void Hear(const Protos::Message_& message) override;                                       \
    };
WOLF_COMMAD(WolfPreparePushCommad, PreparePush)
WOLF_COMMAD(WolfGameStartPushCommad, GameStartPush)
WOLF_COMMAD(WolfStartVotePushCommad, VoteStartPush)
WOLF_COMMAD(WolfVoteResponseCommad, VoteResponse)
WOLF_COMMAD(WolfVotePushCommad, VotePush)
WOLF_COMMAD(WolfVoteResultPushCommad, VoteResultPush)
WOLF_COMMAD(WolfUserOperationPushCommad, UserOperationPush)
WOLF_COMMAD(WolfUserOperationResponseCommad, UserOperationResponse)
WOLF_COMMAD(WolfUserOperationResultPushCommad, UserOperationResultPush)
WOLF_COMMAD(WolfTalkPushCommad, TalkPush)
WOLF_COMMAD(WolfEventPushCommad, WEventPush)
WOLF_COMMAD(WolfGameFinishPushCommad, GameFinishPush)
#undef WOLF_COMMAD
