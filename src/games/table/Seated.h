// Seated: who has a seat at a table, and what this client knows of them. What there is to know says the game's own class:
//
//   class SKUserCtr final : public CSingletion<SKUserCtr>, public Seated<SKUser> {
//       void SetKilled(const std::string& userid, int killed) { Set(userid, &SKUser::Killed, killed); }
//   };
#pragma once

#include "util/GameTool.h"

template <class User>
class Seated {
public:
    Map<std::string, Shared<User>> userDic; // by their ids
    Shared<User> selfUser;                  // none for who only watches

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
    void Add(const std::string& userid, const Shared<User>& user) {
        userDic[userid] = user;
        if (user->isself)
            selfUser = user;
    }
    Shared<User> Take(const std::string& userid) { // their seat: gives back who had it
        auto user = GetData(userid);
        if (user && user == selfUser)
            selfUser = nullptr;
        userDic.erase(userid);
        return user;
    }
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
