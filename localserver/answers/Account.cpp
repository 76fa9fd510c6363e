// Signing in.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Packs.h"

// Answers two requests: one hands out the built-in tables, the other signs somebody in by
// "login_type". Each way of signing in ends in Greet once it has an account, and is refused with
// its own code otherwise.
constexpr const char* phoneCode = "1234"; // which no phone gets

// The stored reply is the base and the account's own data is laid over it, so a field that isn't
// set here keeps its stored value.
static Json Greet(const Shared<Account>& account) {
    Json reply = Answers::Read("user/login").value();
    Json user = account->user_base;
    TellOfSigning(*account, user);
    reply.Set("token", account->token);
    reply.Set("user", user);
    reply.Set("user_base", user);
    reply.Set("first_pay", HasPaid(*account) ? "1" : "0");
    reply.Set("google_star", account->kept["google_star"].AsText("0"));
    // Without a kept list of lessons, what the stored reply says stands.
    if (account->kept["lessons"].IsArray())
        reply.Set("user_guide_newer", account->kept["lessons"]);
    reply.Set("user_guide", GuideOf(*account));
    reply.Set("user_pets", PetBeside(*account));
    reply.Set("user_mould", account->user_mould);
    reply.Set("black", engine::ToJson(*account)["blocks"]);
    return reply;
}

static Json Login(const Question& question) {
    enum Kind { Token = 1, Phone = 2, Platform = 5, Device = 6 };
    switch (engine::ToInt(question["login_type"])) {
    case Token:
        // A token only finds an account, while the other ways go through SignIn with a name.
        if (auto account = Accounts::ByToken(question["token"]))
            return Greet(account);
        return Refuse("999998", "Please sign in again");
    case Phone:
        if (question["mobile_code"] != phoneCode)
            return Refuse("999995", "This is not the code");
        // The word in front keeps the two kinds of names apart: "mobile 555" and "device 555" are
        // different.
        return Greet(Accounts::SignIn("mobile " + question["mobile"]));
    case Platform:
    case Device:
        if (question["token"].empty())
            return Refuse("999997", "The token is missing");
        return Greet(Accounts::SignIn("device " + question["token"]));
    }
    return Refuse("999994", "No such way to sign in");
}

static Json Tables(const Question&) { return Json::Object({{"configs", BuiltInTables().value()}}); }

const Answers::List accountAnswers = {
    {"config/table", &Tables},
    {"user/login", &Login},
};
