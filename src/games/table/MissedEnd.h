// MissedEnd: a game has ended while the link was lost, and some servers tell its result only after the snapshot of the
// next one. It is about the people of the last game, so these are kept for it.
#pragma once

#include "config/account/MainAccountData.h"

#include <algorithm>
#include <optional>

template <class People> // such as LRSDataCtr
class MissedEnd {
public:
    void Keep() { users_ = People::Instance()->userDic; }
    void Forget() { users_.reset(); }
    bool IsAwaited() const { return users_.has_value(); }
    // Before a result is dealt with. The next game may have begun, without the user: its own result won't name them.
    void PutBack(const auto& result, bool hasBegun) {
        auto people = People::Instance();
        auto isOwn = [](const auto& user) { return user.UserId == OwnId(); };
        auto last = std::exchange(users_, std::nullopt);
        if (last && (!hasBegun || (!people->selfUser && std::ranges::any_of(result.Users, isOwn))))
            people->userDic = *last;
    }

private:
    std::optional<decltype(People::userDic)> users_;
};
