/*
 * Shows the reward of one task and takes it when the player agrees. OnShow has to come first, as
 * it stores the kind, the id and the callback that the later steps use. Btn_OK sends the claim,
 * and a good answer leads to Btn_OkBack, which runs the callback and hides the popup.
 */
#include "tasks/older/UITaskList_ChengJiupPop.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "tasks/older/TaskProxy.h"

DESCRIBE(UITaskList_ChengJiupPop, Behaviour,
         FIELDS(mJinBi, mZuanShi, mJinBiText, mZuanShiText), METHODS(Btn_OK, Btn_Close))

void UITaskList_ChengJiupPop::OnShow(int type, const std::string& task_id, int zs, int jb,
                                     const Callback<>& action) {
    mTaskType = type;
    mtask_id = task_id;
    mMoney_zs = zs;
    mMoney_jb = jb;
    mAction = action;
    mJinBi->SetActive(jb > 0);
    mJinBiText->SetText(MainAccountData::MoneyNumShow(jb));
    mZuanShi->SetActive(zs > 0);
    mZuanShiText->SetText(MainAccountData::MoneyNumShow(zs));
    ThisNode().SetActive(true);
}

void UITaskList_ChengJiupPop::Btn_OK() {
    const Map<int, void (*)(const std::string&, const Callback<Json>&, const Callback<Json>&)>
        claims = {{Daily, &TaskProxy::TaskReceiveRiChange},
                  {Achievement, &TaskProxy::TaskReceiveChengJiu},
                  {OfNewcomers, &TaskProxy::TaskBeginReceive}};
    // A kind that isn't in the map sends nothing and leaves the popup open.
    auto claim = claims.Get(mTaskType);
    if (!claim)
        return;
    // The id is kept from the tap. If OnShow was called for another task before the answer, the
    // ids differ and the popup stays open for the newer one.
    auto taken = [this, id = mtask_id](const Json&) {
        Watcher::Dispatch(MessageTypes::Money_Update, int(mMoney_zs), int(mMoney_jb), 0, 0);
        if (id == mtask_id)
            Btn_OkBack();
    };
    (*claim)(mtask_id, {this, taken}, &SharedCall::SayRefused);
}

void UITaskList_ChengJiupPop::Btn_OkBack() {
    std::exchange(mAction, {})();
    Btn_Close();
}
