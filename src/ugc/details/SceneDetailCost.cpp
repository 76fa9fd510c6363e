#include "ugc/details/SceneDetailCost.h"

#include "config/tables/DataController.h"
#include "engine/ui/Label.h"
#include "server/WebController.h"
#include "social/friends/UserTL.h"

DESCRIBE(SceneDetailCost, Behaviour, FIELDS(text_tLNum, text_tLCost))

void SceneDetailCost::Show(int num) {
    StopAllRoutines();
    _tlNum = Unknown;
    text_tLNum->SetText("");
    costNum = DataController::CustomArg->tl_open ? std::max(num, 0) : 0;
    ThisNode().SetActive(costNum > 0);
    if (costNum == 0)
        return;
    text_tLCost->SetText(Format("-{0}", costNum));
    WebController::Instance()->GetTiLI({this, &SceneDetailCost::OnStamina});
}

void SceneDetailCost::OnStamina(const Shared<UserTL>& stamina) {
    _tlNum = stamina->tl;
    _tlNextNum = stamina->tl_left_time;
    text_tLNum->SetText(ToText(_tlNum));
    StopAllRoutines();
    StartRoutine(IETLShow());
}

Routine SceneDetailCost::IETLShow() {
    const auto& rules = *DataController::CustomArg;
    for (;;) {
        co_await RealSeconds(1);
        if (--_tlNextNum > 0)
            continue;
        _tlNextNum = rules.tl_recovery_each_time;
        if (_tlNum < rules.tl_max) {
            _tlNum = std::min(_tlNum + rules.tl_recovery_each_num, rules.tl_max);
            text_tLNum->SetText(ToText(_tlNum));
        }
    }
}
