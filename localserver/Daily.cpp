/*
 * Stores each count with the number of its day, so a count from an earlier day reads as 0 and
 * nothing has to be cleared at midnight.
 */
#include "localserver/Daily.h"

#include "localserver/Accounts.h"
#include "localserver/World.h"

constexpr int day = 24 * 3600;

int Daily::Count(const Account& user, const std::string& what) {
    const Json& last = user.kept["daily"][what];
    return last["day"].AsInt() == Now() / day ? last["count"].AsInt() : 0;
}

void Daily::Note(Account& user, const std::string& what) {
    Json all = user.kept["daily"];
    int count = Count(user, what) + 1;
    all.Set(what, Json::Object({{"day", Now() / day}, {"count", count}}));
    user.kept.Set("daily", all);
}

int Daily::SecondsLeft() { return day - Now() % day; }
