#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/SKUser.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKUser, Record)
DESCRIBE(SKEvent, Record)

SKUser::~SKUser() = default;

SKEvent::SKEvent(const Protos::SEvent& event)
    : topic(eSKEvent(event.Topic)), users(event.Users.begin(), event.Users.end()),
      targets(event.Targets.begin(), event.Targets.end()), createtime(event.CreateTime),
      round(int(event.Round)) {
    if (event.VoteResult)
        voteResultPush = Create<Protos::SVoteResultPush>(*event.VoteResult);
}
