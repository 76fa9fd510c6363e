/*
 * Shows the reward from the reply or, if it has none, the known one; an empty reward opens
 * nothing.
 */
#include "tasks/reward/ShowReward.h"

#include "commerce/payment/Purse.h"
#include "core/events/MessageTypes.h"
#include "proto/records/RewardData.h"

void ShowReward(const Json& reply, const Shared<RewardData>& known) {
    const auto told = engine::FromJson<RewardData>(reply["reward"]);
    const auto& reward = told ? told : known;
    // Any code but "0" passes the known money on to the purse.
    if (reply["code"].AsText() != "0" && known) // not every server tells what there is
        Purse::Receive({known->reward_jb, known->reward_zs});
    if (reward && reward->IsNotEmpty())
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
}
