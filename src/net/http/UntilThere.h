// UntilThere: asks for what a page or a place needs though nobody taps for it, a street's buses, say. After a refusal it asks
// again, less and less often, until it is there, something else is asked for, or its owner is gone. The user isn't bothered.
//
//   UntilThere buses_{this};
//   buses_.Ask(PROTOCOLS::room_roomVehicle, {{"room_id", id}}, {this, &TrafficSystemManager::OnBuses});
#pragma once

#include "core/timers/Retry.h"
#include "net/http/SharedCall.h"

class UntilThere {
public:
    explicit UntilThere(Object* owner) : owner_(owner), again_(owner, 1) {}

    void Ask(const std::string& path, const SharedCall::Form& form, const Callback<Json>& done);
    // What lacks in the answer counts as refused.
    void Ask(const std::string& path, const SharedCall::Form& form,
             const SharedCall::Reading& done);
    void End(); // nobody waits for it any more

private:
    void AskNow(const std::string& path, const SharedCall::Form& form,
                const SharedCall::Reading& done);

    Object* owner_;
    Retry again_;
    int asked_ = 0; // counts what was asked for
};
