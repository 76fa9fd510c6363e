// Seated: who has a seat at a table, and what this client knows of them. What there is to know says the game's own class:
//
//   class SKUserCtr final : public CSingletion<SKUserCtr>, public Seated<SKUser> {
//       void SetKilled(const std::string& userid, int killed) { Set(userid, &SKUser::Killed, killed); }
//       void OnSeat(const SKUser& user, bool isTaken) override; // their chair, say
//   };
//
// Not in use yet: GetRandomData.
#pragma once

#include "config/account/MainAccountData.h"
#include "util/GameTool.h"

template <class User>
class Seated {
public:
    Map<std::string, Shared<User>> userDic; // by their ids
    Shared<User> selfUser;                  // none for who only watches

    // Who has a seat already keeps it.
    Shared<User> SetData(const std::string& userid, int sitindex) {
        if (auto known = GetData(userid))
            return known;
        auto user = userDic[userid] = Create<User>(userid, sitindex);
        user->isself = userid == OwnId();
        if (user->isself)
            selfUser = user;
        OnSeat(*user, true);
        return user;
    }
    Shared<User> ClearData(const std::string& userid) { // gives back what is no longer there
        auto user = GetData(userid);
        if (!user)
            return nullptr;
        if (user == selfUser)
            selfUser = nullptr;
        userDic.erase(userid);
        OnSeat(*user, false);
        return user;
    }

    Shared<User> GetData(const std::string& userid) const { // none without a seat
        const auto* user = userDic.Get(userid);
        return user ? *user : nullptr;
    }
    int GetRoleCount() const { return int(userDic.size()); }
    Shared<User> GetRandomData() const { // none without players
        if (userDic.empty())
            return nullptr;
        return std::next(userDic.begin(), GameTool::GetRandomInt(1, GetRoleCount()) - 1)->second;
    }

protected:
    ~Seated() = default;
    virtual void OnSeat(const User& user, bool isTaken) = 0;

    // Nothing, and none, for who has no seat.
    template <class Value>
    Shared<User> Set(const std::string& userid, Value User::* what, const auto& value) {
        auto user = GetData(userid);
        if (user)
            (*user).*what = Value(value);
        return user;
    }
    void Clear() {
        userDic.clear();
        selfUser = nullptr;
    }
};
