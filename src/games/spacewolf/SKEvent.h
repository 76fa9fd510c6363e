// SKEvent: a step of the game, as the server told it.
#pragma once

#include "games/spacewolf/SKTypes.h"
#include "games/table/TableEvent.h"

namespace Protos {
struct SEvent;
struct SVoteResultPush;
} // namespace Protos

class SKEvent final : public TableEvent<eSKEvent, Protos::SVoteResultPush> {
    DESCRIBED(SKEvent)
    SKEvent() = default;
    explicit SKEvent(const Protos::SEvent& event);
};
