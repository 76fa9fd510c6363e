/*
 * Remembers rewards without a final answer by their id, until a new list settles them or their
 * refusal has been told.
 */
#include "tasks/MissedRewards.h"

#include "net/http/SharedCall.h"

void MissedRewards::Keep(const std::string& id, const Json& refusal) {
    Missed& missed = missed_[id];
    missed.unsaid = refusal;
    missed.wasLost |= refusal.IsNull(); // which may be why it is refused now
}

bool MissedRewards::Settle(const std::string& id, bool isTaken) {
    // Taken out before anything is told, so a second call for the same id returns false.
    const auto missed = missed_.extract(id);
    if (!missed)
        return false;
    if (!isTaken)
        SharedCall::SayRefused(missed.mapped().unsaid);
    return isTaken && missed.mapped().wasLost;
}

void MissedRewards::ListRefused() {
    for (auto& [id, missed] : missed_)
        SharedCall::SayRefused(std::exchange(missed.unsaid, {}));
    // Lost ones stay, as Settle must still report them.
    std::erase_if(missed_, [](const auto& each) { return !each.second.wasLost; });
}
