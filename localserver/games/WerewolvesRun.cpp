// How a game of wolves goes, from the first night to the last.
#include "localserver/games/Werewolves.h"
#include "localserver/games/wolves/WolfTimes.h"

using Protos::UserOperationPush;
using Wait = Course::Wait;

Course Werewolves::Run() {
    std::map<std::string, std::uint32_t> seats;
    for (const Player& player : players_)
        seats[player.id] = player.seat;
    // The exchange leaves wishes_ empty, so that a wish holds for one game.
    cards_.Deal(seats, std::exchange(wishes_, {}));
    minds_.Forget();
    story_.clear();
    offers_.clear();
    // Must come before the first Announce, because events are stamped with the round.
    round_ = 1;
    Announce(eLRSEvent::EventFull);
    co_await Wait{WolfTimes::afterFull};
    Announce(eLRSEvent::EventStart);
    TellCards();
    co_await Wait{WolfTimes::afterStart};
    constexpr unsigned rounds = 10;
    // The result is looked at after each step that can take somebody out, so a game decided at
    // dawn has no talk and no vote. Night needs no check: its victims stay in until Dawn.
    for (;; ++round_) {
        co_await Night();
        co_await Dawn();
        if (!cards_.Result())
            co_await Discuss();
        if (!cards_.Result())
            co_await SendAway();
        // Leaving before the increment keeps round_ at 10 for the events of the finish.
        if (cards_.Result() || round_ == rounds)
            break;
    }
    // Ten rounds without a result end in the same way as a game that is given up.
    Finish(cards_.Result().value_or(LRSGameResult::GameResultRoundExceeded));
}

void Werewolves::Finish(LRSGameResult result) {
    Announce(eLRSEvent::EventFinish);
    Protos::GameFinishPush push;
    push.Winner = unsigned(result);
    // The game is over, so whole cards are sent, in the order of the seats.
    for (const auto& [id, user] : cards_.All())
        push.Users.push_back(user);
    std::ranges::sort(push.Users, {}, &Protos::WUser::Sit);
    TellRoom(Opcode::WolfGameFinishPush, push);
}

// -- By night --------------------------------------------------------------------------------------------------------

Course Werewolves::Night() {
    // Hunt puts the wolves' prey in here, UsePowers saves or adds people, and Dawn takes out
    // whoever is left. The wolves have to come first, as the witch can save just somebody who is
    // already in it.
    victims_.clear();
    Announce(eLRSEvent::EventNight);
    co_await Wait{WolfTimes::afterNight};
    co_await Hunt();
    co_await UsePowers();
}

Course Werewolves::Hunt() {
    const Ids wolves = cards_.In(Card::Wolf);
    AnnounceSecretly(eLRSEvent::EventWolfStart, wolves);
    co_await Vote(
        {.topic = std::string(eLRSVote::VOTE_WOLF), .voters = wolves, .targets = cards_.In()},
        WolfTimes::wolves);
    // A tie gives more than one name, and then nobody dies: prey counts below when it is a single
    // one.
    const Ids prey = Ballot::Winners(Tickets());
    // Sent to the wolves one by one, because a push to the room would show who they are.
    for (const std::string& wolf : wolves)
        Tell(wolf, Opcode::WolfVoteResultPush, Result(prey));
    if (prey.size() == 1)
        victims_[prey.front()] = LRSKilled::ByWolves;
    // A witch who has used her healing potion isn't told any more whom the wolves chose.
    Ids insiders = wolves; // the witch sees whom she could save
    for (const std::string& witch : cards_.In(Card::Witch_nvwu))
        if (cards_.Of(witch).Revival.empty())
            insiders.push_back(witch);
    AnnounceSecretly(eLRSEvent::EventWolfDone, wolves, prey.size() == 1 ? prey : Ids(), insiders);
    co_await Wait{WolfTimes::afterWolves};
}

// An empty list of targets is fine: the action is still shown, but Operate refuses each target for
// it.
static Protos::Operation Possible(eLRSOpera what, const WolfCards::Ids& targets) {
    Protos::Operation operation;
    operation.Code = unsigned(what);
    operation.Targets = {targets.begin(), targets.end()};
    return operation;
}

static WolfCards::Ids Without(WolfCards::Ids ids, const std::string& one) {
    std::erase(ids, one);
    return ids;
}

Course Werewolves::UsePowers() {
    std::vector<UserOperationPush> offers;
    Ids users;
    for (const std::string& witch : cards_.In(Card::Witch_nvwu)) { // she may save herself
        const Protos::WUser& card = cards_.Of(witch);
        // The reference holds until the next emplace_back, so it must not be used beyond this turn
        // of the loop.
        UserOperationPush& offer = offers.emplace_back();
        offer.UserId = users.emplace_back(witch);
        // Both potions are listed even when they are used up, then without targets. Hunt leaves at
        // most one victim, so the first in victims_ is the one to save.
        offer.Oplist = {
            Possible(eLRSOpera::OperationPoison_nvduyao,
                     card.Poison.empty() ? Without(cards_.In(), witch) : Ids()),
            Possible(eLRSOpera::OperationRevival_nvjieyao, card.Revival.empty() && !victims_.empty()
                                                               ? Ids{victims_.begin()->first}
                                                               : Ids())};
    }
    for (const std::string& seer : cards_.In(Card::Prophet_yuyanjia)) {
        UserOperationPush& offer = offers.emplace_back();
        offer.UserId = users.emplace_back(seer);
        Ids unknown = Without(cards_.In(), seer);
        // Whoever the seer has looked at before is no longer on offer.
        std::erase_if(unknown, [&](const std::string& id) {
            return cards_.Of(seer).Verified.Get(id) != nullptr;
        });
        offer.Oplist = {Possible(eLRSOpera::OperationVerify_yuyanjia, unknown)};
    }
    AnnounceSecretly(eLRSEvent::EventGodStart, users);
    // The least time passes even if the witch and the seer are both out and offers is empty, so
    // that a short night doesn't tell the others about it.
    co_await Ask(offers, WolfTimes::powers, WolfTimes::quickestPowers);
    // Whoever declined or didn't answer still has OperationCancel and changes nothing. Poison
    // overwrites the wolves as the cause, which matters in Depart: a hunter who was hit by both
    // can't shoot.
    for (const auto& [id, offer] : offers_)
        if (offer.did == eLRSOpera::OperationRevival_nvjieyao)
            victims_.erase(offer.target);
        else if (offer.did == eLRSOpera::OperationPoison_nvduyao)
            victims_[offer.target] = LRSKilled::ByWitch;
    AnnounceSecretly(eLRSEvent::EventGodDone, users);
    co_await Wait{WolfTimes::afterPowers};
}

// Until all have answered or the time is over.
Course Werewolves::Ask(std::vector<UserOperationPush> offers, double seconds, double atLeast) {
    // The answers to the last question are gone after this, so callers must read offers_ before
    // they ask again.
    offers_.clear();
    for (UserOperationPush& push : offers) {
        // With a new number, a late answer to an earlier question no longer fits.
        push.GroupId = NewNumber();
        push.T = SecondsUntil(now_ + seconds);
        Offer& offer = offers_[push.UserId];
        offer.push = push;
        offer.until = now_ + seconds;
        Tell(push.UserId, Opcode::WolfUserOperationPush, push);
        if (!company_.Find(push.UserId))
            continue;
        // The server's own answer after 2 to 5 seconds, through the same request as people. push
        // is captured by value, since the loop and its list may be gone by then.
        After(Random(20, 50) / 10., [this, push] {
            const auto [code, target] = minds_.Operate(push);
            Protos::UserOperationRequest request;
            request.GroupId = push.GroupId;
            request.Operation = code;
            request.Target = target;
            Rooms::Get().Act(push.UserId, Opcode::WolfUserOperationRequest, request);
        });
    }
    // First the least time, which nothing cuts short, then the rest, which ends once everybody has
    // answered or isn't waited for. Without offers the condition holds at once, so just the least
    // time is spent.
    co_await Wait{atLeast};
    co_await Wait{seconds - atLeast, [this] {
                      return std::ranges::all_of(offers_, [this](const auto& offer) {
                          return offer.second.isOver || !IsWaitedFor(offer.first);
                      });
                  }};
    // Closes what wasn't answered: Operate refuses it from now on, and Fill no longer shows it.
    for (auto& [id, offer] : offers_)
        offer.isOver = true;
}

// -- By day ----------------------------------------------------------------------------------------------------------

// The first night's victims are told after the sheriff has been chosen.
Course Werewolves::Dawn() {
    Ids out;
    for (const auto& [id, how] : victims_)
        out.push_back(id);
    std::ranges::sort(out, {}, [&](const std::string& id) { return cards_.Of(id).Sit; });
    // Victims stay in until this is called. In the first round it comes after the election, so
    // they can still vote there and even become sheriff; Depart then lets them pass the badge on.
    auto takeOut = [this] {
        for (const auto& [id, how] : victims_)
            cards_.TakeOut(id, how);
    };
    if (round_ == 1) {
        // No targets yet: the names follow in EventDayFirst, once the sheriff is known.
        Announce(eLRSEvent::EventDayLight);
        // The usual pause after dawn is split around the election, so both parts together last as
        // long as on other days. afterDawn must therefore not be shorter than afterFirstVictims.
        co_await Wait{WolfTimes::afterDawn - WolfTimes::afterFirstVictims};
        co_await ElectSheriff();
        takeOut();
        Announce(eLRSEvent::EventDayFirst, {}, out);
        co_await Wait{WolfTimes::afterFirstVictims};
    } else {
        takeOut();
        Announce(eLRSEvent::EventDayLight, {}, out);
        co_await Wait{WolfTimes::afterDawn};
    }
    co_await Depart(out);
}

Course Werewolves::ElectSheriff() {
    const Ids all = cards_.Voters();
    Announce(eLRSEvent::EventPoliceApplyStart, all);
    co_await Vote(
        {.topic = std::string(eLRSVote::VOTE_POLICE_APPLY), .voters = all, .targets = all},
        WolfTimes::apply);
    // Whoever chose themselves wants the badge. A lone applicant gets it without a vote, and with
    // none the loop below is skipped.
    Ids applicants;
    for (const std::string& voter : all)
        if (ballot_.choices[voter] == voter)
            applicants.push_back(voter);
    auto result = Result(applicants);
    if (applicants.size() == 1)
        cards_.sheriff = applicants.front();
    Announce(eLRSEvent::EventVote, all, {}, &result);
    Announce(eLRSEvent::EventPoliceApplyDone, all, applicants, &result);
    co_await Wait{WolfTimes::afterElection};
    // Worked out once, from the first list: whoever applied has no vote in either round, even
    // after dropping out of the tie.
    Ids others = all;
    std::erase_if(others, [&](const auto& id) { return std::ranges::count(applicants, id) > 0; });
    for (int i = 0; i < 2 && applicants.size() > 1; ++i) { // once more after a tie
        for (const std::string& applicant : applicants)
            co_await Speech(eLRSTalk::TalkTopicPoliceApply, applicant, WolfTimes::applicant);
        Announce(eLRSEvent::EventPoliceVoteStart, others);
        co_await Vote(
            {.topic = std::string(eLRSVote::VOTE_POLICE), .voters = others, .targets = applicants},
            WolfTimes::election);
        // Narrowed to those who tied, who are the speakers and targets of the second vote. With
        // one name or none the loop ends.
        applicants = Ballot::Winners(Tickets());
        result = Result(applicants);
        if (applicants.size() == 1)
            cards_.sheriff = applicants.front();
        Announce(eLRSEvent::EventVote, others, {}, &result);
        // After a second tie the event names nobody and the badge isn't given. The result still
        // shows how people voted.
        const bool isTie = applicants.size() > 1 && i == 0; // after a second one nobody gets it
        Announce(eLRSEvent::EventPoliceVoteEnd, others, isTie ? applicants : Ids(), &result);
        co_await Wait{WolfTimes::afterElection};
    }
}

// speaker is a copy because it is needed again after the talk, when the caller's list might have
// changed.
Course Werewolves::Speech(std::string_view topic, std::string speaker, double seconds) {
    co_await Talk(std::string(topic), speaker, seconds);
    Announce(eLRSEvent::EventTalkDone, {speaker});
    co_await Wait{WolfTimes::afterTalk};
}

// Round the fire, and the sheriff has the last word.
Course Werewolves::Discuss() {
    // What the server's own players suspected yesterday doesn't carry over into today's talk.
    minds_.Forget();
    Ids speakers = cards_.In();
    // Round 1 begins with the second seat still in, round 2 with the third, and so on round the
    // table.
    std::ranges::rotate(speakers, speakers.begin() + round_ % speakers.size());
    // Done after the rotation, or the sheriff would be moved away from the end again. If there is
    // no sheriff, or they are out, nothing is erased and nobody is added.
    if (std::erase(speakers, cards_.sheriff) > 0)
        speakers.push_back(cards_.sheriff);
    for (const std::string& speaker : speakers)
        co_await Speech(eLRSTalk::TalkTopicDaylight, speaker,
                        speaker == cards_.sheriff ? WolfTimes::sheriff : WolfTimes::talk);
}

Course Werewolves::SendAway() {
    Ids voters = cards_.Voters(), targets = voters; // a fool who was exiled once stays
    // One vote and at most one more after a tie. If everybody with a vote has tied, no voters are
    // left and the second vote falls away.
    for (int i = 0; i < 2 && !voters.empty(); ++i) {
        Announce(eLRSEvent::EventExileStart, voters);
        co_await Vote(
            {.topic = std::string(eLRSVote::VOTE_EXILE), .voters = voters, .targets = targets},
            WolfTimes::exile);
        targets = Ballot::Winners(Tickets());
        auto result = Result(targets);
        const bool isDecided = targets.size() == 1;
        // Just a fool's card is shown with the result. The card is dealt with before anything is
        // announced, but a fool may still be in afterwards, which is why Depart asks again.
        if (isDecided) {
            if (cards_.Is(targets.front(), Card::Idiot_baici))
                result.Identity[targets.front()] = cards_.Of(targets.front()).Identity;
            cards_.TakeOut(targets.front(), LRSKilled::ByVote);
        }
        Announce(eLRSEvent::EventVote, voters, {}, &result);
        co_await Wait{WolfTimes::afterVote};
        Announce(eLRSEvent::EventExileKilled, voters, targets, &result);
        co_await Wait{WolfTimes::afterExile};
        if (isDecided)
            co_return co_await Depart(targets);
        // Nobody was chosen, so there is no tie to settle and the day ends without an exile.
        if (targets.empty())
            co_return;
        // Those who tied defend themselves but don't vote the second time. After a second tie
        // nobody speaks again and nobody goes.
        std::erase_if(voters, [&](const auto& id) { return std::ranges::count(targets, id) > 0; });
        for (const std::string& speaker : targets)
            if (i == 0)
                co_await Speech(eLRSTalk::TalkTopicDaylight, speaker, WolfTimes::talk);
    }
}

// -- Who is out ------------------------------------------------------------------------------------------------------

Course Werewolves::Depart(Ids out) {
    // Goes through a copy, because push_back on out would invalidate the loop's iterators. Whoever
    // is shot joins out for the last words and the badge below, but isn't asked to shoot in turn.
    for (const std::string& id : Ids(out)) // whom the witch poisons can't shoot
        if (cards_.Is(id, Card::Hunter) && cards_.Of(id).Killed != unsigned(LRSKilled::ByWitch)) {
            co_await Shoot(id);
            if (!cards_.Of(id).Hunted.empty())
                out.push_back(cards_.Of(id).Hunted);
        }
    // A shot can decide the game, and then there are no last words and no badge to pass on.
    if (cards_.Result())
        co_return;
    for (const std::string& id : out) {
        const auto how = LRSKilled(std::uint32_t(cards_.Of(id).Killed));
        // Last words are for those who were voted out or shot, not for the night's victims. A fool
        // who survives the vote has the same cause on the card, so IsIn must be checked as well.
        if (!cards_.IsIn(id) && (how == LRSKilled::ByVote || how == LRSKilled::ByHunter))
            co_await Speech(how == LRSKilled::ByVote ? eLRSTalk::TalkTopicExiled
                                                     : eLRSTalk::TalkTopicHunted,
                            id, WolfTimes::lastWords);
    }
    // This looks at out and not at who is still in, so a fool who was voted out but stays has to
    // pass the badge on too.
    if (std::ranges::count(out, cards_.sheriff) > 0)
        co_await HandOver();
}

Course Werewolves::Shoot(std::string hunter) {
    // Secret, as the others shouldn't learn yet that a hunter is choosing.
    AnnounceSecretly(eLRSEvent::EventHuntStart, {hunter});
    UserOperationPush offer;
    offer.UserId = hunter;
    offer.Oplist = {Possible(eLRSOpera::OperationHunt, cards_.In())};
    co_await Ask({offer}, WolfTimes::shot);
    // Operate wrote the choice on the hunter's card. It is empty if they declined or the time ran
    // out, and then the end is kept secret as well; a shot is announced with both names.
    const std::string target = cards_.Of(hunter).Hunted;
    if (target.empty()) {
        AnnounceSecretly(eLRSEvent::EventHuntDone, {hunter});
    } else {
        cards_.TakeOut(target, LRSKilled::ByHunter);
        Announce(eLRSEvent::EventHuntDone, {hunter}, {target});
    }
    co_await Wait{WolfTimes::afterShot};
}

Course Werewolves::HandOver() {
    // A copy, since sheriff is overwritten below while the giver is still needed for the event.
    const std::string giver = cards_.sheriff;
    Announce(eLRSEvent::EventPoliceTransferStart, {giver});
    UserOperationPush offer;
    offer.UserId = giver;
    offer.Oplist = {Possible(eLRSOpera::OperationPoliceTransfer, Without(cards_.Voters(), giver))};
    co_await Ask({offer}, WolfTimes::handOver);
    // Without an answer, or when the giver chose nobody, the target is empty. Nobody is sheriff
    // from then on, and Discuss has no last speaker to move.
    cards_.sheriff = offers_[giver].target;
    Announce(eLRSEvent::EventPoliceTransferDone, {giver},
             cards_.sheriff.empty() ? Ids() : Ids{cards_.sheriff});
    co_await Wait{WolfTimes::afterHandOver};
}
