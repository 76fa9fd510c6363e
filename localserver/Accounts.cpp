/*
 * Finds users by walking the world's list of people, creates them at their first sign-in, moves
 * coins and diamonds in and out of their purses, and builds what others see of somebody. The
 * pointers handed out share the world's own accounts, so a change made through one changes the
 * world. An id that isn't in that list is still tried in the crowd.
 */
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

static void Change(Json& purse, const char* kind, long long by, Json& reply) {
    constexpr long long most = 2'000'000'000; // clients count in 32 bits
    // Clamping `by` first keeps the sum from overflowing. With 1,999,999,990 in the purse, a gift
    // of 50 leaves 2,000,000,000, and a loss bigger than the purse leaves 0.
    long long had = purse[kind].AsInt(),
              has = std::clamp(had + std::clamp(by, -most, most), 0ll, most);
    purse.Set(kind, has);
    // Tells the difference that really took place, in that example "ajb": 10 and not 50. Losses
    // stand under "c", as in "czs".
    if (has != had)
        reply.Set((has > had ? "a" : "c") + std::string(kind), std::abs(has - had));
}

void Account::Give(Json& reply, long long coins, long long diamonds) {
    Change(user_base, "jb", coins, reply);
    Change(user_base, "zs", diamonds, reply);
}

// Both amounts are checked before either is taken, so a refusal leaves the purse as it was; it
// replaces the whole reply. A negative price must be refused because, negated for Give, it would
// add money.
bool Account::Take(Json& reply, long long coins, long long diamonds) {
    if (coins < 0 || diamonds < 0)
        reply = Refuse("400", "That isn't a price");
    else if (user_base["jb"].AsInt() < coins)
        reply = Refuse("888886", "Not enough coins");
    else if (user_base["zs"].AsInt() < diamonds)
        reply = Refuse("888888", "Not enough diamonds");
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
    // People who live here have an empty token, so without the first test an empty one would find
    // one of them.
    return Find([&](const auto& account) { return !token.empty() && account->token == token; });
}
Shared<Account> Accounts::ById(const std::string& userId) {
    if (userId == "JQV000000000001") // by that id clients know who leads new users around
        return ByName("Pepper");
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
    // Has to come before the follows and the home below, which are made from Id().
    account->user_base.Set("user_id", world.NewId());
    account->user_mould = reply["user_mould"];
    if (leadsNewcomers)
        account->kept.Set("guided", 1);
    for (const char* fan : {"Mia", "Theo", "Pepper"})
        if (account->HasPast() || std::string(fan) == "Pepper") // who shows newcomers around
            ByName(fan)->follows.push_back(account->Id());
    world.people.push_back(account);
    GiveHome(world, *account);
    Neighbours::Welcome(*account);
    return account;
}

Json Accounts::About(const Account& person, const Shared<Account>& reader) {
    enum { Follows = 1, IsFollowed = 2 };
    // Two bits: 1 when the reader follows this person, 2 for the other way round, so 3 means both.
    // Without a reader it stays 0.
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
    // Whoever is blocked doesn't learn the place. This must come after the loop, which would put
    // it back.
    if (reader && person.blocks.Contains(reader->Id()))
        about.Set("gps", "");
    std::string head = person.user_base["avatar"].AsText(); // clients want an address
    if (!head.empty() && !head.contains("://"))
        about.Set("avatar", Answers::web + "/content/icon/" + head);
    return about;
}
