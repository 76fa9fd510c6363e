/*
 * Runs one table of the spy game as a coroutine. Run deals the cards and then repeats Round, in
 * which the speakers talk in turn, those still in vote, and TellResult takes out a single winner
 * of the vote. roles_ holds the cards and who is still in (Status 0), and winners_ carries the
 * outcome from TellResult back to Run, where two or more names mean a tie. Tell keeps its events
 * in events_, from which Fill rebuilds the story for a snapshot. The server's own players act
 * through the same request handlers as people do.
 */
#include "localserver/games/Undercover.h"

#include "localserver/World.h"
#include "localserver/games/StageScene.h"

#include <algorithm>

// In seconds. A round takes two minutes.
static constexpr int players = 8, spies = 2, votes = 12;
// Fill also sends these to the clients, as milliseconds divided by Rate(): talking becomes 15000
// at a rate of 1 and 7500 at a rate of 2.
static constexpr int afterFull = 4, talking = 15, voting = 20, afterResult = 5;

Undercover::Undercover(const std::string& roomId) : TableGame(roomId, players) {
    // The handlers return the reason for a refusal, and an empty string means that the request was
    // accepted.
    Answer<Protos::UPrepareRequest, Protos::UPrepareResponse>(
        Opcode::UPrepareRequest, [this](const std::string& userId, const auto& request, auto&) {
            return request.Ready ? TakeSeat(userId, request.Sit) : GetReady(userId, false);
        });
    Answer<Protos::UVoteRequest, Protos::UVoteResponse>(
        Opcode::UVoteRequest, [this](const std::string& userId, const auto& request, auto&) {
            return Vote(userId, request);
        });
    Note<Protos::UTalkNotify>(
        Opcode::UTalkNotify,
        [this](const std::string& userId, const auto& end) { EndTurn(userId, end.TalkId); });
}

// -- How it goes -----------------------------------------------------------------------------------------------------

Course Undercover::Run() {
    roles_.clear();
    events_.clear();
    status_ = Full;
    // Must be set before the first Tell, which stamps round_ into its event.
    round_ = 1;
    Tell(FullTopic, {});
    co_await Course::Wait{1};
    Deal();
    co_await Course::Wait{afterFull};
    // Left over from an earlier game, two or more names here would make the first vote look like a
    // repeat after a tie.
    winners_.clear();
    // Repeats after a tie count towards the limit too, so a game with many ties has fewer than
    // twelve rounds.
    for (int vote = 0; vote < votes && !WhoHasWon(); ++vote) {
        // Those who have as many votes talk again, until one has to go.
        const bool isTie = winners_.size() > 1;
        People targets = isTie ? winners_ : Alive(), speakers = targets;
        // Seats shift by one a round: with six speakers left, round 3 begins with the third of
        // them. The loop's condition leaves at least one spy and two others in roles_, or the game
        // would be over.
        if (!isTie) // each round begins with another player
            std::ranges::rotate(speakers, speakers.begin() + (round_ - 1) % speakers.size());
        co_await Round(speakers, targets);
        // A tie leaves the number as it is, so the repeated vote belongs to the same round. One
        // winner or none moves it on.
        round_ += winners_.size() < 2;
    }
    // Still undecided after the last vote means a draw. The winner is worked out before the call,
    // because Finish empties roles_.
    Finish(WhoHasWon().value_or(Draw));
}

// Both lists are taken by value, so that the coroutine has its own copies through all its waits.
Course Undercover::Round(People speakers, People targets) {
    for (const std::string& speaker : speakers) {
        status_ = Talking;
        co_await Talk("", speaker, talking);
        Tell(TalkDone, {speaker});
    }
    status_ = Voting;
    // The base class has to be named, since this class's own Vote hides it. After a tie the
    // targets are just those who tied, yet everybody still in may vote.
    co_await TableGame::Vote({.topic = "", .voters = Alive(), .targets = targets}, voting);
    co_await Course::Wait{0.5}; // so that all voters get their answers first
    TellResult();
    co_await Course::Wait{afterResult};
}

void Undercover::Deal() {
    status_ = Started;
    const auto& pairs = GamesFile()["spy-words"].Items();
    const auto& pair = pairs.at(Random(0, int(pairs.size()) - 1));
    // Decides which word of the pair goes to the spies, so that its place in the file gives
    // nothing away.
    const bool isSwapped = Random(0, 1) == 1;
    hints_.clear();
    for (const auto& line : pair["says"].Items())
        hints_.push_back(line.AsText());
    std::ranges::rotate(hints_, hints_.begin() + Random(0, int(hints_.size()) - 1));
    said_.clear();
    for (const Player& player : players_) {
        Protos::UUser& user = roles_[player.id];
        user.UserId = player.id;
        user.Sit = player.seat;
        user.Identity = Common;
    }
    // Drawing the same player twice changes nothing, as Count sees one spy still, so this goes on
    // until two different players are spies. It relies on fresh cards having Status 0, which is
    // what Count looks for.
    while (Count(Spy) < spies)
        roles_[players_.at(Random(0, int(players_.size()) - 1)).id].Identity = Spy;
    for (auto& [id, user] : roles_) {
        // The comparison gives the index 0 or 1. Unswapped, a common player gets word 0 and a spy
        // word 1; swapped, it is the other way round.
        user.Word = pair["words"].Items().at((user.Identity == Spy) != isSwapped).AsText();
        Protos::UGameStartPush push;
        push.Word = user.Word;
        push.Identity = user.Identity;
        Game::Tell(id, Opcode::UGameStartPush, push);
    }
    Tell(StartTopic, {});
}

// Spies win as soon as they are no fewer than the others: 2 against 3 goes on, 2 against 2 is
// over. No spies has to be checked first, or 0 against 0 would count as theirs.
std::optional<Undercover::Winner> Undercover::WhoHasWon() const {
    if (Count(Spy) == 0)
        return Commons;
    return Count(Spy) >= Count(Common) ? std::optional(Spies) : std::nullopt;
}

void Undercover::Finish(Winner winner) {
    Protos::UGameFinishPush push;
    push.Winner = winner;
    // Everybody's word and identity are shown now, so the cards must be copied before roles_ is
    // emptied below.
    for (const auto& [id, user] : roles_)
        push.Users.push_back(user);
    TellRoom(Opcode::UGameFinishPush, push);
    status_ = Preparing;
    round_ = 0;
    roles_.clear();
    events_.clear();
}

Undercover::People Undercover::Alive() const {
    // Players without a card are left out, so before the deal this is empty.
    People alive;
    for (const Player& player : players_)
        if (auto role = roles_.find(player.id); role != roles_.end() && role->second.Status == 0)
            alive.push_back(player.id);
    std::ranges::sort(alive, {}, [&](const std::string& id) { return roles_.at(id).Sit; });
    return alive;
}

int Undercover::Count(Identity identity) const {
    return int(std::ranges::count_if(roles_, [&](const auto& role) {
        return role.second.Status == 0 && role.second.Identity == std::uint32_t(identity);
    }));
}

// -- Votes -----------------------------------------------------------------------------------------------------------

std::string Undercover::Vote(const std::string& userId, const Protos::UVoteRequest& request) {
    // Looks at the current ballot alone; a request with another VoteId is left for Cast to judge.
    if (ballot_.id == request.VoteId && ballot_.choices.contains(userId))
        return "You have voted already";
    if (request.Target == userId)
        return "Please choose somebody else";
    std::string why = Cast(userId, request.VoteId, request.Target);
    // An empty target is an abstention: if Cast accepts it, the voter gets a success, but the room
    // hears nothing.
    if (!why.empty() || request.Target.empty())
        return why;
    Protos::UVotePush push;
    push.VoteId = request.VoteId;
    push.Target = request.Target;
    push.Voter = userId;
    TellRoom(Opcode::UVotePush, push, userId);
    return "";
}

void Undercover::TellResult() {
    Protos::UVoteResultPush result;
    result.VoteId = ballot_.id;
    for (const auto& [voter, target] : ballot_.choices)
        result.Voted[voter] = target;
    const auto tickets = ballot_.Tickets();
    for (const auto& [target, count] : tickets)
        result.Tickets[target] = count;
    // Run reads this after Round to see whether there was a tie.
    winners_ = Ballot::Winners(tickets);
    result.Winner = {winners_.begin(), winners_.end()};
    // With a tie or no winner nobody goes, and no identity is shown. Status 1 takes the player out
    // of Alive and Count, and lets Fill show their identity to the others.
    if (winners_.size() == 1) {
        Protos::UUser& out = roles_[winners_.front()];
        out.Status = 1;
        result.Identity[winners_.front()] = out.Identity;
    }
    TellRoom(Opcode::UVoteResultPush, result);
    Tell(VoteTopic, winners_, &result);
}

// -- What people are told --------------------------------------------------------------------------------------------

void Undercover::Tell(Topic topic, const People& users, const Protos::UVoteResultPush* result) {
    Protos::UEventPush push;
    Protos::UEvent& event = push.E.Make();
    event.Topic = topic;
    event.Users = {users.begin(), users.end()};
    event.CreateTime = Now();
    event.Round = round_;
    if (result)
        event.VoteResult = *result;
    // Kept as well as sent, so that Fill can give the whole story to somebody who comes back.
    events_.push_back(event);
    TellRoom(Opcode::UEventPush, push);
}

void Undercover::TellSeat(const Player& player, bool isReady) {
    Protos::UPreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    TellRoom(Opcode::UPreparePush, push, player.id);
}

void Undercover::TellTurn(const Turn& turn) {
    Tell(TalkStart, {turn.userId});
    TellRoom(Opcode::UTalkPush, AsPush<Protos::UTalkPush>(turn));
}

// Fill needs the choices made so far, because a vote may be half over when the snapshot is taken.
static Protos::UVoteStartPush WithChoices(Protos::UVoteStartPush push, const Ballot& ballot) {
    for (const auto& [voter, target] : ballot.choices)
        push.Voted[voter] = target;
    return push;
}

void Undercover::TellVote(const Ballot& ballot) {
    Tell(VoteStart, ballot.voters);
    TellRoom(Opcode::UVoteStartPush, WithChoices(AsPush<Protos::UVoteStartPush>(ballot), ballot));
}

// Everybody knows their own word, and the cards of those who are out.
void Undercover::Fill(Protos::RoomInfo& snapshot, const std::string& reader) const {
    Protos::UnderCoverInfo& game = snapshot.UnderCover.Make();
    game.Status = status_;
    game.Round = round_;
    game.Events = {events_.begin(), events_.end()};
    for (const Player& player : players_) {
        auto role = roles_.find(player.id);
        // Before the deal there are no cards, so a blank one gets the id, the seat and whether the
        // player is online.
        Protos::UUser user = role == roles_.end() ? Protos::UUser() : role->second;
        user.UserId = player.id;
        user.Sit = player.seat;
        user.Offline = !Rooms::Get().IsOnline(player.id);
        // The word is blanked for other readers even when its owner is out; the identity becomes 0
        // unless they are out.
        if (player.id != reader) {
            user.Word = "";
            user.Identity = user.Status == 1 ? std::uint32_t(user.Identity) : 0;
        }
        game.Users.push_back(user);
    }
    if (turn_.isOpen)
        game.Talk = AsPush<Protos::UTalkPush>(turn_);
    if (ballot_.isOpen)
        game.Vote = WithChoices(AsPush<Protos::UVoteStartPush>(ballot_), ballot_);
    game.Setting["Player"] = players;
    // The first entry names std::pair so that the type of the list can be deduced; the others
    // follow it.
    for (const auto& [key, seconds] : {std::pair("WaitAfterFull", afterFull),
                                       {"WaitAfterVoteResult", afterResult},
                                       {"DurationTalk", talking},
                                       {"DurationVote", voting},
                                       {"WaitAfterVote", 0}})
        game.Setting[key] = std::uint32_t(seconds * 1000 / Rate());
}

// -- The server's own ------------------------------------------------------------------------------------------------

void Undercover::Prepare(const std::string& companion) {
    Protos::UPrepareRequest request;
    request.Ready = true;
    Rooms::Get().Act(companion, Opcode::UPrepareRequest, request);
}

void Undercover::SendVote(const std::string& own, const std::string& target) {
    Protos::UVoteRequest request;
    request.VoteId = ballot_.id;
    request.Target = target;
    Rooms::Get().Act(own, Opcode::UVoteRequest, request);
}

std::string Undercover::Choose(const std::string& own, const Ballot& ballot) {
    People others = ballot.targets;
    // Vote refuses a vote for oneself. In a tie between two, one of them can therefore choose just
    // the other, and if nobody is left the empty answer is an abstention.
    std::erase(others, own);
    return others.empty() ? "" : others.at(Random(0, int(others.size()) - 1));
}

// Each goes on to the next line, so that in a round no two say the same.
std::string Undercover::Line(const std::string& own) {
    return hints_[(roles_[own].Sit + said_[own]++) % hints_.size()];
}
