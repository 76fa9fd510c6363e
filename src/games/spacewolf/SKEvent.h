// SKEvent: a step of the game, as the server told it.
#pragma once

#include "games/spacewolf/SKTypes.h"

namespace Protos {
struct SEvent;
struct SVoteResultPush;
} // namespace Protos

class SKEvent final : public Record {
    DESCRIBED(SKEvent)
    SKEvent() = default;
    explicit SKEvent(const Protos::SEvent& event);

    eSKEvent topic{};
    List<std::string> users;   // who acts: reports, votes
    List<std::string> targets; // whom it hits
    std::int64_t createtime = 0;
    int round = 0;
    Shared<Protos::SVoteResultPush> voteResultPush; // of a vote

    std::string FirstUser() const { return users.empty() ? "" : users.front(); }
    std::string FirstTarget() const { return targets.empty() ? "" : targets.front(); }
};
