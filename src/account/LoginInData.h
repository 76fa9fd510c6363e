// LoginInData: one attempt to sign in.
#pragma once

struct LoginInData final : Record {
    enum Type {
        StoredAccount = 1,
        PhoneAndCode = 2,
        PhoneAndPassword = 3,
        Platform = 5,
        Device = 6
    };

    int loginType = 0;
    // How the platform knows the user: 1 Google, 2 Facebook, 3 guest, 4 e-mail.
    int loginSubType = 3;
    std::string token;
    std::string mobile, mobile_code, password;
    std::string extend; // JSON of some types
};
