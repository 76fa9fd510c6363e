/*
 * Shows the price in stamina, asks the server how much the user has, and from then on counts the
 * recovery itself, once a second up to the maximum.
 */
#include "ugc/details/SceneDetailCost.h"

#include "config/tables/DataController.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "social/friends/UserTL.h"

DESCRIBE(SceneDetailCost, Behaviour, FIELDS(text_tLNum, text_tLCost))

static void GetTiLI(UntilThere& stamina, const Callback<Shared<UserTL>>& callback) {
    stamina.Ask(PROTOCOLS::userTL, {}, SharedCall::Read("user_tl", callback));
}

void SceneDetailCost::Show(int num) {
    // The old count and request end first, or they could still write into the new display.
    StopAllRoutines();
    stamina_.End();
    // Far above a usual price, so CanEnter holds nobody up while the answer is missing.
    _tlNum = Unknown;
    text_tLNum->SetText("");
    costNum = DataController::CustomArg->tl_open ? std::max(num, 0) : 0;
    ThisNode().SetActive(costNum > 0);
    if (costNum == 0)
        return;
    text_tLCost->SetText(Format("-{0}", costNum));
    GetTiLI(stamina_, {this, &SceneDetailCost::OnStamina});
}

void SceneDetailCost::OnStamina(const Shared<UserTL>& stamina) {
    _tlNum = stamina->tl;
    next_ = Clock::SinceStart() + stamina->tl_left_time;
    text_tLNum->SetText(ToText(_tlNum));
    StopAllRoutines();
    StartRoutine(engine::Resting(IETLShow())); // somebody's page may lie over this one
}

// By the clock: it also grows while the phone sleeps.
Routine SceneDetailCost::IETLShow() {
    const auto& rules = *DataController::CustomArg;
    while (_tlNum < rules.tl_max) {
        co_await RealSeconds(1);
        // Catches up on each step that is due: at 300 seconds a step, waking 650 after next_ adds
        // three. The minimum of 1 keeps an interval of 0 from looping endlessly.
        for (; next_ <= Clock::SinceStart(); next_ += std::max(1, rules.tl_recovery_each_time))
            _tlNum = std::min(_tlNum + rules.tl_recovery_each_num, rules.tl_max);
        text_tLNum->SetText(ToText(_tlNum));
    }
}
