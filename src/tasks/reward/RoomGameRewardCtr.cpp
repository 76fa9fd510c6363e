/*
 * Asks the server what a won game has brought and shows it on the common reward page. A pushed
 * message carries a reward string, the answer to it gives the two amounts, and OnOpenView wraps
 * them in a RewardData. RewardView and RewardItem form a separate page that makes a cell for each
 * amount by copying a template.
 */
#include "tasks/reward/RoomGameRewardCtr.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "tasks/reward/CommonGetController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RoomGameRewardCtr, brask::uikit::BaseController)
DESCRIBE(RewardView, brask::uikit::BaseView)
DESCRIBE(RewardItem, Behaviour, FIELDS(coin, diamond, num))

void RoomGameRewardCtr::Init() {
    BaseController::Init();
    instance = this;
    Watcher::On(MessageTypes::Open_Reward, {this, &RoomGameRewardCtr::RewardPush});
}

void RoomGameRewardCtr::RewardPush(const std::string& reward) {
    auto show = [this](const Json& reply) {
        OnOpenView(int(reply["ajb"].AsInt()), int(reply["azs"].AsInt()));
    };
    // A failed question is ignored without a word, and then no page opens.
    SharedCall::Ask(PROTOCOLS::getRoomGameRewsrd, {{"reward", reward}}, Callback<Json>(this, show),
                    &SharedCall::Ignore, Asking::Quiet); // the next round may have begun
}

void RoomGameRewardCtr::OnOpenView(int ajb, int azs) {
    // A game may bring nothing, and then no empty page should come up. One amount is enough: 50
    // and 0 open the page with coins alone.
    if (ajb == 0 && azs == 0)
        return;
    auto reward = Create<RewardData>();
    reward->reward_jb = ajb;
    reward->reward_zs = azs;
    CommonGetController::GetInstance()->Open_Reward(reward, {});
}

// Closes the older page only; the one that OnOpenView brings up is closed by CommonGetController.
void RoomGameRewardCtr::OnCloseView() { brask::uikit::UIManager::Close(rewardView); }

// -- The older page ------------------------------------------------------------------------------------------------

void RewardView::OnCreate() {
    BaseView::OnCreate();
    // This item is only the template for the copies in SetData, so it stays hidden itself.
    Frame()->FindDeep("rewarditem")->SetActive(false);
    // The tap is bound to the controller's instance, so its Init must have run before this page is
    // created.
    Frame()
        ->FindDeep("surelevelBtn")
        ->Get<engine::Button>()
        ->clicked.Add({RoomGameRewardCtr::GetInstance(), &RoomGameRewardCtr::OnCloseView});
}

void RewardView::SetData(int ajs, int azs) {
    auto item = Frame()->FindDeep("rewarditem");
    // Type 1 goes with the coins and 2 with the diamonds, as SetReward expects. The amounts 50 and
    // 0 give one cell, of type 1.
    for (auto [type, amount] : {std::pair(1, ajs), std::pair(2, azs)}) {
        if (amount == 0)
            continue;
        auto cell = item->Copy(item->Parent());
        // The template is switched off, and its copy has to be switched on to be seen.
        cell->SetActive(true);
        cell->Get<RewardItem>()->SetReward(type, amount);
    }
}

void RewardItem::SetReward(int type, int amount) {
    // Any other type leaves the cell as it was.
    if (type != 1 && type != 2)
        return;
    coin->SetActive(type == 1);
    diamond->SetActive(type == 2);
    num->SetText(MainAccountData::MoneyNumShow(amount));
}
