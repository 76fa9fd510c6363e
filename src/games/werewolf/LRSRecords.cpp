#include "games/werewolf/LRSEvent.h"
#include "games/werewolf/LRSUser.h"
#include "proto/werewolf.pb.h"

#include <algorithm>

DESCRIBE(LRSUser, Record)
DESCRIBE(LRSEvent, Record)

LRSEvent::LRSEvent(const Protos::WEvent& event)
    : topic(eLRSEvent(event.Topic)), users(event.Users.begin(), event.Users.end()),
      targets(event.Targets.begin(), event.Targets.end()), createtime(event.CreateTime),
      round(int(event.Round)) {
    if (event.VoteResult)
        voteResultPush = Create<Protos::VoteResultPush>(*event.VoteResult);
}

bool LRSEvent::Concerns(const std::string& userId) const {
    return std::ranges::find(users, userId) != users.end();
}
