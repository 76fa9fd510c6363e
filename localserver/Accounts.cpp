#include "localserver/Accounts.h"

#include "engine/data/Encode.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/Crowd.h"
#include "localserver/Neighbours.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

#include <random>

DESCRIBE(Account, Record,
         FIELDS(key, token, user_base, user_mould, follows, blocks, likers, notices, rows, kept))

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

template <class F>
static Shared<Account> Find(F isRight) {
    const auto& people = World::Get().people;
    auto found = std::ranges::find_if(people, isRight);
    return found == people.end() ? nullptr : *found;
}

Shared<Account> Accounts::ByToken(const std::string& token) {
    return Find([&](const auto& account) { return !token.empty() && account->token == token; });
}
Shared<Account> Accounts::ById(const std::string& userId) {
    auto found = Find([&](const auto& account) { return account->Id() == userId; });
    return found ? found : Crowd::ById(userId);
}
Shared<Account> Accounts::ByName(const std::string& nickname) {
    return Find([&](const auto& account) { return account->user_base["nickname"] == nickname; });
}

Shared<Account> Accounts::SignIn(const std::string& key) {
    if (auto known = Find([&](const auto& account) { return account->key == key; }))
        return known;
    World& world = World::Get();
    auto account = Create<Account>();
    std::random_device random;
    account->key = key;
    account->token = engine::ToHex(engine::Md5(key + ToText(random()) + ToText(random())));
    Json reply = Answers::Read("user/login").value();
    account->user_base = reply["user_base"];
    account->user_base.Set("user_id", world.NewId());
    account->user_mould = reply["user_mould"];
    for (int i = 0; i < 3; ++i) // the first fans
        world.people[i]->follows.push_back(account->Id());
    world.people.push_back(account);
    GiveHome(world, *account);
    Neighbours::Welcome(*account);
    return account;
}

Json Accounts::About(const Account& person, const Shared<Account>& reader) {
    enum { Follows = 1, IsFollowed = 2 };
    int follow = 0;
    if (reader && reader->follows.Contains(person.Id()))
        follow |= Follows;
    if (reader && person.follows.Contains(reader->Id()))
        follow |= IsFollowed;
    int isOnline = Rooms::Get().IsOnline(person.Id());
    Json about = Json::Object({{"follow", follow},
                               {"type", follow},
                               {"is_online", isOnline},
                               {"online", isOnline},
                               {"last_time", isOnline ? Now() : person.kept["last_time"].AsInt()},
                               {"remark", ""}});
    for (const char* field : {"user_id", "nickname", "cnickname", "avatar", "gender", "city", "gps",
                              "vip_level", "vip_etime"})
        about.Set(field, person.user_base[field]);
    about.Set("age", person.user_base["age"].AsInt()); // 0: they haven't told
    if (reader && person.blocks.Contains(reader->Id()))
        about.Set("gps", "");
    std::string head = person.user_base["avatar"].AsText(); // clients want an address
    if (!head.empty() && !head.contains("://"))
        about.Set("avatar", Answers::web + "/content/icon/" + head);
    return about;
}
