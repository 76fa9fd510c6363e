#include "server/AskedPerson.h"

#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"

void AskedPerson::Ask(const std::string& userId) {
    End();
    userId_ = userId;
    AskNow();
}

void AskedPerson::End() {
    again_.End();
    userId_.clear();
}

void AskedPerson::AskNow() {
    auto came = [this, asked = userId_](const Shared<JsonUserInfoData>& person) {
        if (asked == userId_)
            show_(person);
    };
    auto refused = [this, asked = userId_](const Json&) {
        if (asked == userId_)
            again_.Later({owner_, [this] { AskNow(); }});
    };
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", userId_}},
                    SharedCall::Read("user_info", Show(owner_, came)), {owner_, refused},
                    Asking::Quiet | Asking::Regular);
}
