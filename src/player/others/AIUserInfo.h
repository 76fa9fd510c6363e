// AIUserInfo: who somebody in the room is, also while their avatar is still on its way.
#pragma once

#include "core/events/EventBus.h"

namespace Protos {
struct UserDataBase;
}

class AIUserInfo final : public Record {
    DESCRIBED(AIUserInfo)
    AIUserInfo() = default;
    AIUserInfo(std::string id, const Shared<Protos::UserDataBase>& profile)
        : userid(std::move(id)), userDataBase(profile) {}

    int MouldGerden() const { return mouldGerden; }
    std::string GetName() const;   // "" when it isn't known
    std::string GetAvatar() const; // the address of a picture in any case
    Shared<AIUserInfo> Clone() const;

    // Somebody's name, picture or VIP time has changed; with their id.
    static constexpr Event<std::string> Changed{"AIUserInfoChanged"};

    std::string userid;
    int mouldGerden = 1;
    Shared<Protos::UserDataBase> userDataBase;
};
