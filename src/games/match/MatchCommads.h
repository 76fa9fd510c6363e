// Commands for what the server says of a match. The start area that the user came to last hears it.
#pragma once

#include "games/match/UniversalMatchComponent.h"
#include "net/socket/ICommads.h"

// Binds a message type to the component's method that hears it, so a command needs no body of its
// own. The method must take exactly M, or the command doesn't compile.
template <class M, void (UniversalMatchComponent::*Hear)(const M&)>
class MatchCommad : public MessageCommad<M> {
public:
    void Handle(const M& message) final {
        // Without a current area the message is dropped.
        if (auto area = UniversalMatchComponent::matchComponentInstance)
            (area.Get()->*Hear)(message);
    }
};

// Answers a request of this user, possibly for an area they have since left; the component sorts
// that out.
class PaokuPrepareResponseCommand final
    : public MatchCommad<Protos::PaokuPrepareResponse,
                         &UniversalMatchComponent::PaokuPrepareResponse> {
    DESCRIBED(PaokuPrepareResponseCommand)
};
class PaokuPreparePushCommand final
    : public MatchCommad<Protos::PaokuPreparePush, &UniversalMatchComponent::PaokuPreparePush> {
    DESCRIBED(PaokuPreparePushCommand)
};
class PaokuLeavePushCommand final
    : public MatchCommad<Protos::PaokuLeavePush, &UniversalMatchComponent::PaokuLeavePush> {
    DESCRIBED(PaokuLeavePushCommand)
};
class PaokuGameStartPushCommand final
    : public MatchCommad<Protos::PaokuGameStartPush, &UniversalMatchComponent::PaokuGameStartPush> {
    DESCRIBED(PaokuGameStartPushCommand)
};
class PaokuPassPushCommand final
    : public MatchCommad<Protos::PaokuPassPush, &UniversalMatchComponent::PaokuPassPush> {
    DESCRIBED(PaokuPassPushCommand)
};
// Not a MatchCommad, whose Handle is final and reaches one area: this message concerns the others
// too.
class PaokuGameFinishPushCommand final : public MessageCommad<Protos::PaokuGameFinishPush> {
    DESCRIBED(PaokuGameFinishPushCommand)
    void Handle(const Protos::PaokuGameFinishPush& push) override;
};
