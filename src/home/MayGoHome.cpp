#include "home/MayGoHome.h"

#include "config/account/MainAccountData.h"
#include "config/tables/DataController.h"
#include "net/http/SharedCall.h"

// The user may follow more people than at the login, so the server is asked.
void MayGoHome(const Callback<bool>& callback, const Callback<Json>& refused) {
    auto isEnough = [user = MainAccountData::Instance()->userBase] {
        return user->follow_num >= DataController::CustomArg->EnterHomeNumber;
    };
    if (isEnough())
        return callback(true);
    auto take = [=, user = MainAccountData::Instance()->userBase](const Json& reply) {
        user->follow_num = reply["user_info"]["follow_num"].AsInt();
        callback(isEnough());
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", OwnId()}}, Callback<Json>(take), refused);
}
