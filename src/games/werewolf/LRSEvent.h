// LRSEvent: a step of the game, as the server told it.
#pragma once

#include "games/werewolf/LRSTypes.h"

namespace Protos {
struct VoteResultPush;
struct WEvent;
} // namespace Protos

class LRSEvent final : public Record {
    DESCRIBED(LRSEvent)
    LRSEvent() = default;
    explicit LRSEvent(const Protos::WEvent& event);

    eLRSEvent topic = eLRSEvent::def;
    List<std::string> users;   // who acts: votes, talks
    List<std::string> targets; // whom it hits
    std::int64_t createtime = 0;
    int round = 0;
    Shared<Protos::VoteResultPush> voteResultPush; // of a vote

    bool Concerns(const std::string& userId) const; // is among `users`
    std::string FirstUser() const { return users.empty() ? "" : users.front(); }
    std::string FirstTarget() const { return targets.empty() ? "" : targets.front(); }
};
