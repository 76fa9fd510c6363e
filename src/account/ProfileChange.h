// ProfileChange: the user changes one thing about themselves. It shows at once; when the server refuses it, what the
// server knows shows again, unless the user has changed it once more by then.
//
//   ProfileChange::Make("city", &MainAccountData::UserBase::city, "Lille", {}, [](const Json&) { ... });
#pragma once

#include "config/account/MainAccountData.h"

class ProfileChange {
public:
    using User = MainAccountData::UserBase;
    // `key` is the server's name for the value.
    static void Make(const std::string& key, Text User::* value, const std::string& to,
                     const Callback<Json>& kept, const Callback<Json>& refused);
    // To be edited: what there is, or once what was refused, which needs a change and not all the letters again.
    static std::string Draft(const std::string& key, Text User::* value);
};
