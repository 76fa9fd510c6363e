#include "localserver/Accounts.h"

#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "localserver/Answers.h"

#include <random>

DESCRIBE(Account, Record, FIELDS(key, token, user_base, user_mould, kept))

static std::string file;
static std::vector<Shared<Account>> accounts;

static int Money(const Json& userBase, const char* kind) { return userBase[kind].AsInt(); }

void Account::Give(Json& reply, int coins, int diamonds) {
    user_base.Set("jb", Money(user_base, "jb") + coins);
    user_base.Set("zs", Money(user_base, "zs") + diamonds);
    if (coins)
        reply.Set(coins > 0 ? "ajb" : "cjb", std::abs(coins));
    if (diamonds)
        reply.Set(diamonds > 0 ? "azs" : "czs", std::abs(diamonds));
}

bool Account::Take(Json& reply, int coins, int diamonds) {
    if (Money(user_base, "jb") < coins)
        reply = Json::Object({{"code", "888886"}, {"message", "Not enough coins"}});
    else if (Money(user_base, "zs") < diamonds)
        reply = Json::Object({{"code", "888888"}, {"message", "Not enough diamonds"}});
    else
        return Give(reply, -coins, -diamonds), true;
    return false;
}

void Accounts::KeepIn(const std::string& path) {
    file = path;
    auto text = engine::Files::Read(path);
    if (!text)
        return;
    auto kept = Json::Parse(*text);
    if (!kept)
        throw Error(path + ": " + kept.error());
    for (const Json& account : kept->Items())
        accounts.push_back(engine::FromJson<Account>(account));
}

void Accounts::Save() {
    if (file.empty())
        return;
    Json all = Json::Array();
    for (const auto& account : accounts)
        all.Append(engine::ToJson(account));
    if (auto written = engine::Files::Write(file, all.Write(Json::Style::Pretty)); !written)
        throw Error(written.error());
}

template <class F>
static Shared<Account> Find(F isRight) {
    auto found = std::ranges::find_if(accounts, isRight);
    return found == accounts.end() ? nullptr : *found;
}

Shared<Account> Accounts::ByToken(const std::string& token) {
    return Find([&](const auto& account) { return !token.empty() && account->token == token; });
}
Shared<Account> Accounts::ById(const std::string& userId) {
    return Find([&](const auto& account) { return account->Id() == userId; });
}

Shared<Account> Accounts::SignIn(const std::string& key) {
    if (auto known = Find([&](const auto& account) { return account->key == key; }))
        return known;
    auto account = Create<Account>();
    std::random_device random;
    account->key = key;
    account->token = engine::ToHex(engine::Md5(key + ToText(random()) + ToText(random())));
    Json reply = Answers::Read("user/login").value();
    account->user_base = reply["user_base"];
    account->user_base.Set("user_id", ToText(1001 + accounts.size()));
    account->user_mould = reply["user_mould"];
    accounts.push_back(account);
    return account;
}
