/*
 * Deals the cards, keeps who is out and why, and works out from that who may act, what a reader
 * may see and whether a side has won. Deal has to come first, since Of throws for an id that got
 * no card. Everything else is derived from Identity, Status and Killed in users_, together with
 * the sheriff, which is set from outside.
 */
#include "localserver/games/wolves/WolfCards.h"

#include "localserver/games/Company.h"

#include <algorithm>

using Card = WolfCards::Card;

static bool IsUnmasked(const Protos::WUser& user) { // an idiot, who goes on without a vote
    return user.Identity == unsigned(Card::Idiot_baici) &&
           user.Killed == unsigned(LRSKilled::ByVote);
}

void WolfCards::Deal(const std::map<std::string, std::uint32_t>& players,
                     const std::map<std::string, std::uint32_t>& wishes) {
    // Twelve cards, so at most twelve players can be dealt to. With fewer, some cards stay in the
    // deck and the mix varies.
    std::vector<Card> deck = {Card::Witch_nvwu, Card::Prophet_yuyanjia, Card::Hunter,
                              Card::Idiot_baici};
    deck.insert(deck.end(), 4, Card::Wolf);
    deck.insert(deck.end(), 4, Card::Civilian_pinmin);
    users_.clear();
    sheriff.clear();
    // Writing through users_[id] creates the entry by which the loop below sees that somebody
    // already has a card.
    auto give = [&](const std::string& id, std::vector<Card>::iterator card) {
        users_[id].Identity = unsigned(*card);
        deck.erase(card);
    };
    // Wishes are met in the order of ids: if two wish for the only witch, the lesser id gets it
    // and the other draws at random below.
    for (const auto& [id, wish] : wishes)
        if (auto card = std::ranges::find(deck, Card(wish));
            players.contains(id) && card != deck.end())
            give(id, card);
    for (const auto& [id, seat] : players) {
        if (!users_.contains(id))
            give(id, deck.begin() + Random(0, int(deck.size()) - 1));
        users_[id].UserId = id;
        users_[id].Sit = seat;
    }
}

// An unknown id gives false here, where Of would throw.
bool WolfCards::Is(const std::string& userId, Card card) const {
    auto user = users_.find(userId);
    return user != users_.end() && user->second.Identity == unsigned(card);
}

// The reason matters as much as the status: an idiot taken out ByVote still counts in IsIn, but a
// later call with another reason overwrites Killed and ends that.
void WolfCards::TakeOut(const std::string& userId, LRSKilled how) {
    Protos::WUser& user = Of(userId);
    user.Status = 1;
    user.Killed = unsigned(how);
}

bool WolfCards::IsIn(const std::string& userId) const {
    auto user = users_.find(userId);
    return user != users_.end() && (user->second.Status == 0 || IsUnmasked(user->second));
}

// -- Some of them ----------------------------------------------------------------------------------------------------

static WolfCards::Ids Some(const std::map<std::string, Protos::WUser>& users, auto isOne) {
    // Keyed by seat to turn the order of ids into that of seats: "b" on seat 1 comes before "a" on
    // seat 2. Seats must differ, or one player would replace another.
    std::map<std::uint32_t, std::string> found;
    for (const auto& [id, user] : users)
        if (isOne(user))
            found[user.Sit] = id;
    WolfCards::Ids ids;
    for (const auto& [seat, id] : found)
        ids.push_back(id);
    return ids;
}

WolfCards::Ids WolfCards::In() const {
    return Some(users_, [&](const auto& user) { return IsIn(user.UserId); });
}
WolfCards::Ids WolfCards::In(Card card) const {
    return Some(users_,
                [&](const auto& user) { return IsIn(user.UserId) && Is(user.UserId, card); });
}
// Goes by Status alone, so an unmasked idiot is missing here though In has them.
WolfCards::Ids WolfCards::Voters() const {
    return Some(users_, [](const auto& user) { return user.Status == 0; });
}

std::uint32_t WolfCards::WeightOf(const std::string& voter) const {
    return voter == sheriff ? 3 : 2;
}

// -- Who knows what --------------------------------------------------------------------------------------------------

Protos::WUser WolfCards::About(const std::string& userId, const std::string& reader) const {
    const Protos::WUser& user = Of(userId);
    Protos::WUser told;
    // Readers get their own record whole; about others just the fields set below are filled.
    if (userId == reader)
        told = user;
    told.UserId = userId;
    told.Sit = user.Sit;
    told.Status = user.Status;
    // Nobody says who died of what by night.
    bool isSeen =
        user.Killed == unsigned(LRSKilled::ByVote) || user.Killed == unsigned(LRSKilled::ByHunter);
    // This also overwrites the reader's own copy, so even the dead are not told here what killed
    // them by night.
    told.Killed = isSeen ? user.Killed : 0;
    bool isUnmasked = IsUnmasked(user);
    if (userId == reader || isUnmasked || (Is(userId, Card::Wolf) && Is(reader, Card::Wolf)))
        told.Identity = user.Identity;
    // Added to the copy alone: Is compares the whole Identity, so this bit in users_ would make it
    // fail.
    if (userId == sheriff)
        told.Identity |= unsigned(Card::Police);
    return told;
}

std::optional<LRSGameResult> WolfCards::Result() const {
    // Gods are whoever is in and neither wolf nor civilian, an unmasked idiot included.
    const std::size_t wolves = In(Card::Wolf).size(), plain = In(Card::Civilian_pinmin).size(),
                      gods = In().size() - wolves - plain;
    if (wolves == 0)
        return gods == 0    ? LRSGameResult::GameResultWolfAndGodGone
               : plain == 0 ? LRSGameResult::GameResultWolfAndCiviliangGone
                            : LRSGameResult::GameResultWolfGone;
    if (gods == 0)
        return LRSGameResult::GameResultGodGone;
    if (plain == 0)
        return LRSGameResult::GameResultCiviliangGone;
    // Two wolves, one of them sheriff, weigh 3 + 2 = 5 against 4 for two others and win; without
    // the office it is 4 to 4 and goes on.
    std::uint32_t theirs = 0, others = 0;
    for (const std::string& voter : Voters())
        (Is(voter, Card::Wolf) ? theirs : others) += WeightOf(voter);
    return theirs > others ? std::optional(LRSGameResult::GameResultWolfTicketsEnough)
                           : std::nullopt;
}
