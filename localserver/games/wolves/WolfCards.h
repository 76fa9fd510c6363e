// WolfCards: who is what at the fire, who is out, and what each may know of the others.
#pragma once

#include "games/werewolf/LRSTypes.h"
#include "proto/werewolf.pb.h"

#include <map>
#include <string>
#include <vector>

class WolfCards {
public:
    using Ids = std::vector<std::string>;
    using Card = eLRSIdentity;

    // Whoever wishes for a card gets it while there is one. Players come with their seats.
    void Deal(const std::map<std::string, std::uint32_t>& players,
              const std::map<std::string, std::uint32_t>& wishes);

    Protos::WUser& Of(const std::string& userId) { return users_.at(userId); }
    const Protos::WUser& Of(const std::string& userId) const { return users_.at(userId); }
    bool Is(const std::string& userId, Card card) const;
    void TakeOut(const std::string& userId, LRSKilled how); // an idiot only loses the vote, once
    bool IsIn(const std::string& userId) const;

    Ids In() const; // by their seats
    Ids In(Card card) const;
    Ids Voters() const;
    std::uint32_t WeightOf(const std::string& voter) const; // in halves: the sheriff has three

    // What `reader` may know of somebody while it goes on; all is told at the end.
    Protos::WUser About(const std::string& userId, const std::string& reader) const;
    const std::map<std::string, Protos::WUser>& All() const { return users_; }

    // Nothing as long as it goes on.
    std::optional<LRSGameResult> Result() const;

    std::string sheriff; // "" for none

private:
    std::map<std::string, Protos::WUser> users_;
};
