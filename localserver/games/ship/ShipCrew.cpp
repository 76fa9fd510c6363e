/*
 * Deals out the roles of a round and keeps one record per user, from which it tells who is awake,
 * what one user may learn of another and whether a side has won. Board has to come first: Of and
 * About throw for an id it hasn't seated, while IsWolf and IsAwake just say no. TakeOut changes a
 * record later, and Result counts those still awake.
 */
#include "localserver/games/ship/ShipCrew.h"

#include "localserver/games/Company.h"
#include "localserver/games/ship/ShipTimes.h"

#include <algorithm>

void ShipCrew::Board(const std::map<std::string, std::uint32_t>& players,
                     const std::map<std::string, eSKIdentity>& wishes) {
    std::vector<eSKIdentity> roles(ShipTimes::wolves, eSKIdentity::Bader);
    // Ten players make two wolves and eight others; a single player would leave just one wolf's
    // role.
    roles.resize(players.size(), eSKIdentity::Gooder);
    users_.clear();
    auto give = [&](const std::string& id, std::vector<eSKIdentity>::iterator role) {
        users_[id].Identity = unsigned(*role);
        roles.erase(role);
    };
    // Wishes go before the draw, or chance could give a wished role away. If three wish to be
    // wolves, the first two by id are, and the third draws.
    for (const auto& [id, wish] : wishes)
        if (auto role = std::ranges::find(roles, wish); players.contains(id) && role != roles.end())
            give(id, role);
    for (const auto& [id, seat] : players) {
        if (!users_.contains(id))
            give(id, roles.begin() + Random(0, int(roles.size()) - 1));
        users_[id].UserId = id;
        users_[id].Sit = seat;
    }
}

bool ShipCrew::IsWolf(const std::string& userId) const {
    auto user = users_.find(userId);
    return user != users_.end() && user->second.Identity == unsigned(eSKIdentity::Bader);
}

bool ShipCrew::IsAwake(const std::string& userId) const {
    auto user = users_.find(userId);
    return user != users_.end() && user->second.Status == 0;
}

void ShipCrew::TakeOut(const std::string& userId, Fate fate, std::uint32_t round) {
    Protos::SUser& user = Of(userId);
    user.Status = 1;
    user.Killed = unsigned(fate);
    user.DeadRound = round;
    user.Task.clear();
}

// -- Some of them ----------------------------------------------------------------------------------------------------

static ShipCrew::Ids Some(const std::map<std::string, Protos::SUser>& users, auto isOne) {
    // Keyed by seat to sort by it. Seats must differ, or the later id replaces the earlier one.
    std::map<std::uint32_t, std::string> found;
    for (const auto& [id, user] : users)
        if (isOne(user))
            found[user.Sit] = id;
    ShipCrew::Ids ids;
    for (const auto& [seat, id] : found)
        ids.push_back(id);
    return ids;
}

ShipCrew::Ids ShipCrew::Awake() const {
    return Some(users_, [](const auto& user) { return user.Status == 0; });
}
ShipCrew::Ids ShipCrew::Awake(eSKIdentity role) const {
    return Some(users_, [&](const auto& user) {
        return user.Status == 0 && user.Identity == unsigned(role);
    });
}
ShipCrew::Ids ShipCrew::MatesOf(const std::string& userId) const {
    return Some(users_, [&](const auto& user) {
        return IsWolf(userId) && IsWolf(user.UserId) && user.UserId != userId;
    });
}

// -- Who knows what --------------------------------------------------------------------------------------------------

Protos::SUser ShipCrew::About(const std::string& userId, const std::string& reader) const {
    const Protos::SUser& user = Of(userId);
    if (userId == reader)
        return user;
    Protos::SUser told;
    told.UserId = userId;
    told.Sit = user.Sit;
    told.Status = user.Status;
    told.Killed = user.Killed;
    told.DeadRound = user.DeadRound;
    const bool isUnmasked = user.Killed == unsigned(Fate::SentAway); // all saw it
    // A bitten wolf stays unknown to the others: Identity keeps its default then. Task is told to
    // nobody but the user.
    if (isUnmasked || (IsWolf(userId) && IsWolf(reader)))
        told.Identity = user.Identity;
    return told;
}

std::optional<SKGameResult> ShipCrew::Result() const {
    const std::size_t wolves = Awake(eSKIdentity::Bader).size();
    // Tested first, as with nobody awake the next test would hold as well (0 <= 0). Two wolves
    // against three others play on; against two they have won.
    if (wolves == 0)
        return SKGameResult::GameResultBaderGone;
    if (Awake(eSKIdentity::Gooder).size() <= wolves)
        return SKGameResult::GameResultGooderEqBader;
    return std::nullopt;
}
