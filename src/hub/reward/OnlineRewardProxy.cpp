/*
 * Joins the two outcomes of a claim in one callback: true with the reply, or false with the
 * refusal.
 */
#include "hub/reward/OnlineRewardProxy.h"

#include "net/http/SharedCall.h"

void OnlineRewardProxy::UserOnlineReward(const Callback<bool, Json>& callback) {
    SharedCall::Ask(userOnlineReward, {},
                    Callback<Json>([callback](const Json& reply) { callback(true, reply); }),
                    [callback](const Json& refusal) { callback(false, refusal); });
}
