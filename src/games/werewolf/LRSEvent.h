// LRSEvent: a step of the game, as the server told it.
#pragma once

#include "games/table/TableEvent.h"
#include "games/werewolf/LRSTypes.h"

namespace Protos {
struct VoteResultPush;
struct WEvent;
} // namespace Protos

class LRSEvent final : public TableEvent<eLRSEvent, Protos::VoteResultPush> {
    DESCRIBED(LRSEvent)
    LRSEvent() = default;
    explicit LRSEvent(const Protos::WEvent& event);
};
