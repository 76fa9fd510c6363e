/*
 * Takes the signed-in account's server time, or the device's when there is no account or no login
 * time.
 */
#include "config/account/ServerNow.h"

#include "config/account/MainAccountData.h"
#include "core/util/DateTime.h"

long long ServerNow() {
    const auto& account = MainAccountData::Instance();
    return account && account->servertime > 0 ? account->ServerTime() : UnixSeconds(LocalNow());
}
