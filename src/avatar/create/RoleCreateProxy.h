// RoleCreateProxy: tells the API of a new character.
#pragma once

#include "ui/mvc/BaseProxy.h"

// The user as the API knows them now.
struct UserInfoSetData final : Record {
    DESCRIBED(UserInfoSetData)
    Text nickname, cnickname, avatar, gender, birth, age, country, province, city, interest,
        mould_id;
};

// The user's own copy of a look that the client brings along.
struct MouldSystemCopyData final : Record {
    DESCRIBED(MouldSystemCopyData)
    Text mould_id, mould_gender, mould_icon, mould_status;
};

class RoleCreateDataModel;

class RoleCreateProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(RoleCreateProxy)
    using Error = Callback<Json>; // gets the reply

    static void UserInfoSet(const RoleCreateDataModel& chosen,
                            const Callback<Shared<UserInfoSetData>>& cb, const Error& errorcb = {});
    static void MouldSystemCopy(const std::string& mould_id,
                                const Callback<Shared<MouldSystemCopyData>>& cb,
                                const Error& errorcb = {});
    // The callback gets the name and where the picture is from now on.
    static void UploadAvatar(const std::string& name, const std::string& imageData,
                             const Callback<std::string, std::string>& completeCb,
                             const Error& errorcb = {});
};
