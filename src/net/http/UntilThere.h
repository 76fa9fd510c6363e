// UntilThere: asks for what a page or a place shows though nobody taps for it, a street's buses, say. After a refusal it asks
// again, less and less often, until it is there, something else is asked for, or its owner is gone. The user isn't bothered.
// Asked for the same while that is on its way, it asks once more after the answer, which may not know of what has changed.
//
//   UntilThere buses_{this};
//   buses_.Ask(PROTOCOLS::room_roomVehicle, {{"room_id", id}}, {this, &TrafficSystemManager::OnBuses});
#pragma once

#include "core/timers/Retry.h"
#include "core/util/Latest.h"
#include "net/http/Pages.h"

#include <optional>

class UntilThere {
public:
    explicit UntilThere(Object* owner) : owner_(owner), again_(owner, 1), question_(owner) {}

    void Ask(const std::string& path, const SharedCall::Form& form, const Callback<Json>& done);
    // What lacks in the answer counts as refused.
    void Ask(const std::string& path, const SharedCall::Form& form,
             const SharedCall::Reading& done);
    void Ask(const Pages::List& list, const Callback<Json>& rows); // all of them
    void End();                                                    // nobody waits for it any more

private:
    void AskFor(const Pages::List& what, const SharedCall::Reading& done);
    void AskNow();
    void OnAnswer(const Json& reply);
    void OnRefused();

    Object* owner_;
    Retry again_;
    Pages::List what_; // without a name for its rows it is no list
    std::optional<SharedCall::Reading> done_;
    Latest question_;
    bool isOnItsWay_ = false, isOutdated_ = false;
};
