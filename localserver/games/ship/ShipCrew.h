// ShipCrew: who is a wolf on the ship, who is asleep, and what each may know of the others.
#pragma once

#include "games/spacewolf/SKTypes.h"
#include "proto/spacewolf.pb.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class ShipCrew {
public:
    using Ids = std::vector<std::string>;
    enum class Fate { None, Bitten, SentAway, Gone }; // as clients are told it: `Killed`

    // Whoever wishes for a role gets it while there is one. Players come with their seats.
    void Board(const std::map<std::string, std::uint32_t>& players,
               const std::map<std::string, eSKIdentity>& wishes);

    Protos::SUser& Of(const std::string& userId) { return users_.at(userId); }
    const Protos::SUser& Of(const std::string& userId) const { return users_.at(userId); }
    bool IsWolf(const std::string& userId) const;
    bool IsAwake(const std::string& userId) const;
    void TakeOut(const std::string& userId, Fate fate, std::uint32_t round);

    Ids Awake() const;                            // by their seats
    Ids Awake(eSKIdentity role) const;            // wolves, or the others
    Ids MatesOf(const std::string& userId) const; // a wolf's; nobody else knows any

    Protos::SUser About(const std::string& userId, const std::string& reader) const;
    const std::map<std::string, Protos::SUser>& All() const { return users_; }

    // Nothing as long as both sides have a chance.
    std::optional<SKGameResult> Result() const;

private:
    std::map<std::string, Protos::SUser> users_;
};
