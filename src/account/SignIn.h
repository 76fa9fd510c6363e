// SignIn: finds out where the servers are, and asks the API to let a user in. When it does, the account is made from its
// reply, and the tables are awaited, which everything else needs.
#pragma once

#include "core/Singleton.h"

struct LoginInData;

class SignIn final : public Singleton<SignIn> {
    DESCRIBED(SignIn)

    // `action` runs once it is known where the servers are, `erracton` after each failed attempt.
    void MainLogin(const Callback<>& action, const Callback<std::string>& erracton);
    // `action` runs once all is there, `refused` when the server says no. Without an answer of its own the user is asked
    // whether to try again.
    void Login(const Callback<>& action, const Shared<LoginInData>& data,
               const Callback<Json>& refused);
    void Forget(); // nobody hears of it any more

private:
    void OnGateway(const Json& gateway, const Callback<>& action);
    void LoginCallback(const Json& reply);
    void OnTables(const Json& guide);

    Callback<> mlogincomplete;
    Routine login_; // the request
};
