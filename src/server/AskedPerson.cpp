/*
 * Fetches the record of one user by id and passes the reply's "user_info" to the stored callback.
 */
#include "server/AskedPerson.h"

#include "proto/records/JsonUserInfoData.h"

void AskedPerson::Ask(const std::string& userId) {
    person_.Ask(PROTOCOLS::user_userInfo, {{"uid", userId}}, SharedCall::Read("user_info", show_));
}
