/*
 * Reads name and picture from the profile, with fallbacks while that is null.
 */
#include "player/others/AIUserInfo.h"

#include "config/account/MainAccountData.h"
#include "proto/clients.pb.h"

DESCRIBE(AIUserInfo, Record)

std::string AIUserInfo::GetName() const {
    return userDataBase ? std::string(userDataBase->UserName) : "";
}

std::string AIUserInfo::GetAvatar() const {
    return userDataBase ? std::string(userDataBase->AvartImage)
                        : MainAccountData::Instance()->cdn_url + "/avatar/default/avatar_2.png";
}

// The copy's look is the default one, whatever this one's is.
Shared<AIUserInfo> AIUserInfo::Clone() const {
    // The profile is cloned first, since the constructor by itself would share it between both
    // records.
    return Create<AIUserInfo>(userid, Protos::Clone(userDataBase));
}
