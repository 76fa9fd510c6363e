/*
 * Makes the choices of the server's own players from what each may know, mixed with chance.
 * MayBeFoe narrows the candidates by the player's own knowledge and Spare takes out those to be
 * left alone. Suspect stores its answer in suspects_, where later calls for other players may pick
 * it up and Vote looks for the voter's own; Operate neither reads nor changes that memory.
 */
#include "localserver/games/wolves/WolfMinds.h"

#include "localserver/games/Company.h"

using Card = WolfCards::Card;

// If everybody in the list is spared it stays as it is, so this never empties a list.
void WolfMinds::Spare(std::vector<std::string>& ids) const {
    if (!std::ranges::all_of(ids, spares))
        std::erase_if(ids, spares);
}

static std::string Any(const std::vector<std::string>& ids) {
    return ids.empty() ? "" : ids[Random(0, int(ids.size()) - 1)];
}

// Wolves know theirs, and the seer knows some.
bool WolfMinds::MayBeFoe(const std::string& own, const std::string& other) const {
    if (own == other || !cards_.IsIn(other))
        return false;
    if (cards_.Is(own, Card::Wolf))
        return !cards_.Is(other, Card::Wolf);
    // Null means that own has not verified them, and they stay possible foes; only a good result
    // rules them out.
    const bool* isGood = cards_.Of(own).Verified.Get(other);
    return !isGood || !*isGood;
}

std::string WolfMinds::Suspect(const std::string& own) {
    std::vector<std::string> foes;
    for (const std::string& other : cards_.In())
        if (MayBeFoe(own, other))
            foes.push_back(other);
    Spare(foes);
    std::string suspect = Any(foes);
    // Each stored name among the foes has an even chance to replace the choice so far, so later
    // entries of the map tend to win.
    for (const auto& [by, named] : suspects_) // they may believe the others
        if (Random(0, 1) && std::ranges::count(foes, named))
            suspect = named;
    // Certain knowledge comes last and overrides the rest, even for somebody whom Spare took out.
    for (const auto& [other, isGood] : cards_.Of(own).Verified)
        if (!isGood && cards_.IsIn(other))
            suspect = other;
    return suspects_[own] = suspect;
}

std::string WolfMinds::Vote(const std::string& own, const Ballot& ballot) {
    // The seer always applies, anybody else about one time in five.
    if (ballot.topic == eLRSVote::VOTE_POLICE_APPLY)
        return cards_.Is(own, Card::Prophet_yuyanjia) || Random(0, 4) == 0 ? own : "";
    std::vector<std::string> possible, chosen;
    // For the office everybody on the ballot is possible, friends and oneself too.
    const bool isForOffice = ballot.topic == eLRSVote::VOTE_POLICE;
    for (const std::string& target : ballot.targets)
        if (isForOffice || MayBeFoe(own, target))
            possible.push_back(target);
    if (!isForOffice)
        Spare(possible);
    // A target is added once per vote, so with votes for A, A and B, Any picks A two times in
    // three.
    for (const auto& [voter, target] : ballot.choices)
        if (std::ranges::count(possible, target))
            chosen.push_back(target);
    const bool isHunting = ballot.topic == eLRSVote::VOTE_WOLF;
    // Wolves take the first possible choice already made; in other votes people follow the others
    // about two times in three.
    if (!chosen.empty() && (isHunting || Random(0, 2) > 0)) // wolves must agree
        return isHunting ? chosen.front() : Any(chosen);
    auto named = suspects_.find(own);
    return named != suspects_.end() && std::ranges::count(possible, named->second) ? named->second
                                                                                   : Any(possible);
}

std::pair<std::uint32_t, std::string> WolfMinds::Operate(
    const Protos::UserOperationPush& offer) const {
    // Offers are tried in their order: one without a target, or a potion that is kept, leads on to
    // the next, and cancelling is what remains.
    for (const Protos::Operation& operation : offer.Oplist) {
        std::vector<std::string> possible;
        const bool helps = operation.Code == unsigned(eLRSOpera::OperationRevival_nvjieyao) ||
                           operation.Code == unsigned(eLRSOpera::OperationPoliceTransfer);
        // Whoever is already verified is passed over whatever the result, so no check is spent on
        // them twice.
        for (const std::string& target : operation.Targets)
            if (helps ||
                (MayBeFoe(offer.UserId, target) && !cards_.Of(offer.UserId).Verified.Get(target)))
                possible.push_back(target);
        if (!helps)
            Spare(possible);
        // Potions are kept now and then.
        const bool isPotion = operation.Code == unsigned(eLRSOpera::OperationPoison_nvduyao) ||
                              operation.Code == unsigned(eLRSOpera::OperationRevival_nvjieyao);
        if (!possible.empty() && (!isPotion || Random(0, 2) == 0))
            return {operation.Code, Any(possible)};
    }
    return {unsigned(eLRSOpera::OperationCancel), ""};
}
