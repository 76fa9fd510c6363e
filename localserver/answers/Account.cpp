// Signing in, and what users tell of themselves.
#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"

constexpr const char* phoneCode = "1234"; // which no phone gets

static Json Greet(const Shared<Account>& account) {
    Json reply = Answers::Read("user/login").value();
    reply.Set("token", account->token);
    reply.Set("user", account->user_base);
    reply.Set("user_base", account->user_base);
    reply.Set("user_mould", account->user_mould);
    reply.Set("black", engine::ToJson(*account)["blocks"]);
    return reply;
}

static Json Login(const Question& question) {
    enum Kind { Token = 1, Phone = 2, Platform = 5, Device = 6 };
    switch (engine::ToInt(question["login_type"])) {
    case Token:
        if (auto account = Accounts::ByToken(question["token"]))
            return Greet(account);
        return Refuse("999998", "Please sign in again");
    case Phone:
        if (question["mobile_code"] != phoneCode)
            return Refuse("999995", "This is not the code");
        return Greet(Accounts::SignIn("mobile " + question["mobile"]));
    case Platform:
    case Device:
        if (question["token"].empty())
            return Refuse("999997", "The token is missing");
        return Greet(Accounts::SignIn("device " + question["token"]));
    }
    return Refuse("999994", "No such way to sign in");
}

// None when the name will do.
static std::string WhatIsWrongWithName(const Question& question) {
    constexpr std::size_t MostLetters = 20;
    std::string name(engine::Trim(question["nickname"]));
    if (name.empty())
        return "Please enter a name";
    if (engine::ToUtf32(name).size() > MostLetters)
        return Format("A name has {0} letters at most", MostLetters);
    auto owner = Accounts::ByName(name);
    return owner && owner != question.account ? "Somebody else has this name" : "";
}

static Json SetUserInfo(const Question& question) {
    if (question.form.contains("nickname"))
        if (std::string wrong = WhatIsWrongWithName(question); !wrong.empty())
            return Refuse("400", wrong);
    Json& user = question.account->user_base;
    if (Json look = BroughtLook(question["mould_id"]); !look.IsNull()) {
        question.account->user_mould = look;
        user.Set("mould_id", question.account->Id());
    }
    for (const char* field : {"nickname", "avatar", "gender", "birth", "age", "country", "province",
                              "city", "interest", "voice", "language"})
        if (question.form.contains(field))
            user.Set(field, question[field]);
    if (std::string head = user["avatar"].AsText(); head.starts_with('/')) // a ready one
        user.Set("avatar", head.substr(1));
    if (question.form.contains("nickname"))
        NameHome(*question.account);
    return Json::Object({{"user_info", user}});
}

static Json Tables(const Question&) { return Json::Object({{"configs", BuiltInTables().value()}}); }

const Answers::List accountAnswers = {
    {"config/table", &Tables},
    {"user/login", &Login},
    {"user/userInfoSet", &SetUserInfo},
    {"user/userLanguageSet", &SetUserInfo},
};
