// Commands for what the server says in "who is the spy?". The game that runs in the room hears it.
#pragma once

#include "proto/undercover.pb.h"
#include "room/GameCommad.h"

// Each command names a message type and the GameBase method that takes it. This one answers the
// user's own request, so WISGame pairs it with the seat it has asked for.
class UPrepareResponseCommand final
    : public GameCommad<Protos::UPrepareResponse, &GameBase::ReadyResponse> {
    DESCRIBED(UPrepareResponseCommand)
};
class UPreparePushCommand final : public GameCommad<Protos::UPreparePush, &GameBase::ReadyPush> {
    DESCRIBED(UPreparePushCommand)
};
// Brings the user's word and identity. Those who only watch learn of the start from an event
// instead.
class UGameStartPushCommand final
    : public GameCommad<Protos::UGameStartPush, &GameBase::StartPush> {
    DESCRIBED(UGameStartPushCommand)
};
class UVoteStartPushCommand final
    : public GameCommad<Protos::UVoteStartPush, &GameBase::VoteStartPush> {
    DESCRIBED(UVoteStartPushCommand)
};
// The method is spelled VoteReponse in WISGame too, so the names have to change together.
class UVoteResponseCommand final
    : public GameCommad<Protos::UVoteResponse, &GameBase::VoteReponse> {
    DESCRIBED(UVoteResponseCommand)
};
class UVotePushCommand final : public GameCommad<Protos::UVotePush, &GameBase::VotePush> {
    DESCRIBED(UVotePushCommand)
};
// May repeat the result that a vote event has brought; the page shows it once.
class UVoteResultPushCommand final
    : public GameCommad<Protos::UVoteResultPush, &GameBase::VoteResultPush> {
    DESCRIBED(UVoteResultPushCommand)
};
class UTalkPushCommand final : public GameCommad<Protos::UTalkPush, &GameBase::TalkPush> {
    DESCRIBED(UTalkPushCommand)
};
class UEventPushCommand final : public GameCommad<Protos::UEventPush, &GameBase::EventPush> {
    DESCRIBED(UEventPushCommand)
};
class UGameFinishPushCommand final
    : public GameCommad<Protos::UGameFinishPush, &GameBase::FinishPush> {
    DESCRIBED(UGameFinishPushCommand)
};
