#include "hub/reward/OnlineRewardProxy.h"

#include "server/calls/SharedCall.h"

void OnlineRewardProxy::UserOnlineReward(const Callback<bool, Json>& callback) {
    SharedCall::Ask(userOnlineReward, {},
                    Callback<Json>([callback](const Json& reply) { callback(true, reply); }),
                    [callback](const Json&) { callback(false, Json()); });
}
