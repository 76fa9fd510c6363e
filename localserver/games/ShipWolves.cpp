/*
 * Answers what players and robots ask for in a game of wolves and crew, and tells them how it
 * stands. Each request is checked against the crew's state and refused with a sentence, or it
 * changes that state and returns an empty string. No request moves the game on by itself: Run's
 * waits look at alarm_, tasks_ and the crew, and go on when these have changed. Bite and Count put
 * off their pushes with After(0), so the one who asked gets the answer first. Announce keeps every
 * event in log_, from which Fill gives the game back to a player who returns.
 */
#include "localserver/games/ShipWolves.h"

#include "localserver/Accounts.h"
#include "localserver/Crowd.h"
#include "localserver/World.h"
#include "localserver/games/ship/ShipTasks.h"
#include "localserver/games/ship/ShipTimes.h"

ShipWolves::ShipWolves(const std::string& roomId) : TableGame(roomId, ShipTimes::players, {}) {
    using namespace Protos;
    Answer<SPrepareRequest, SPrepareResponse>(Opcode::SPrepareRequest,
                                              [this](const std::string& userId, const auto& request,
                                                     auto&) { return Sit(userId, request); });
    Answer<SKillRequest, SKillResponse>(Opcode::SKillRequest,
                                        [this](const std::string& userId, const auto& request,
                                               auto&) { return Bite(userId, request.UserId); });
    Answer<SAlarmRequest, SAlarmResponse>(
        Opcode::SAlarmRequest, [this](const std::string& userId, const auto& request, auto&) {
            return Call(userId, SKAlarmType(std::uint32_t(request.Type)));
        });
    Answer<SVoteRequest, SVoteResponse>(
        Opcode::SVoteRequest, [this](const std::string& userId, const auto& request, auto&) {
            return Cast(userId, request.VoteId, request.Target);
        });
    Answer<STaskCompleteRequest, STaskCompleteResponse>(
        Opcode::STaskCompleteRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            return Advance(userId, request, response);
        });
    Answer<STaskCommitRequest, STaskCommitResponse>(
        Opcode::STaskCommitRequest, [this](const std::string& userId, const auto& request, auto&) {
            return HandIn(userId, request.TaskId);
        });
    Answer<STaskFlushRequest, STaskFlushResponse>(
        Opcode::STaskFlushRequest, [this](const std::string& userId, const auto&, auto& response) {
            return GiveTask(userId, response);
        });
    Note<STalkNotify>(Opcode::STalkNotify, [this](const std::string& userId, const auto& end) {
        EndTurn(userId, end.TalkId);
    });
    Note<SStageNotify>(Opcode::SStageNotify, [this](const std::string& userId, const auto& end) {
        // A note counts only for the story that is running: story_ is empty once it is over, and
        // the id keeps out notes for another one. TellStory's wait ends early when everyone it
        // waits for is in watched.
        if (story_ && story_->id == end.StageId)
            story_->watched.insert(userId);
    });
}

// -- Seats -----------------------------------------------------------------------------------------------------------

// Clients need a seat for nearly everything, so nobody watches.
std::string ShipWolves::WhyNotIn(const std::string& userId) const { return Game::WhyNotIn(userId); }

bool ShipWolves::IsOwn(const std::string& userId) { return userId.contains(':'); } // robots' ids

std::string ShipWolves::Sit(const std::string& userId, const Protos::SPrepareRequest& request) {
    if (!request.Ready)
        return GetReady(userId, false);
    std::string why = TakeSeat(userId, request.Sit);
    if (!why.empty() && IsOwn(userId)) // the seat was taken meanwhile: any other one will do
        why = TakeSeat(userId);
    // The wish counts only with a seat, and a later one replaces it until Board hands them all to
    // the crew. Dismiss waits for After(0), so the robot isn't removed while its own request is
    // still being handled.
    if (why.empty())
        wishes_[userId] = eSKIdentity(std::uint32_t(request.Identity));
    else if (IsOwn(userId)) // a robot without a seat would only take room
        After(0, [userId] { Rooms::Get().Dismiss(userId); });
    return why;
}

void ShipWolves::TellSeat(const Player& player, bool isReady) {
    Protos::SPreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    TellRoom(Opcode::SPreparePush, push, player.id);
}

// A client runs them all, each on a link of its own. They take a moment to come; if one doesn't, another client is asked.
void ShipWolves::InviteOne() {
    constexpr double patience = 15;
    Ids hosts;
    for (const Player& one : players_)
        if (!IsOwn(one.id) && IsHere(one.id))
            hosts.push_back(one.id);
    std::uint32_t seat = 1;
    // A seat is also taken while a robot is on its way to it. now_ runs Rate() times as fast as
    // the clients' clocks, so patience is multiplied: at a rate of 2, 15 seconds of theirs are 30
    // of the game's.
    auto isTaken = [&] {
        auto asked = asked_.find(seat);
        return std::ranges::count(players_, seat, &Player::seat) > 0 ||
               (asked != asked_.end() && now_ < asked->second + patience * Rate());
    };
    while (seat <= seats_ && isTaken())
        ++seat;
    if (hosts.empty() || seat > seats_)
        return;
    // A free seat with an old entry in asked_ means that its robot didn't come or didn't stay.
    // missed_ then grows by one and moves the choice below to the next host: with two hosts, 0
    // picks the first and 1 the second.
    missed_ += asked_.contains(seat);
    asked_[seat] = now_;
    constexpr int known = 1000; // of the crowd
    auto person = Crowd::ById(Crowd::FanNumber(Random(0, known)));
    Protos::SRobotCreatePush push;
    push.Nickname = person->user_base["nickname"].AsText();
    push.Avatar = person->user_base["avatar"].AsText();
    push.Gender = ToText(person->user_mould["mould_gender"].AsInt());
    push.MouldData = person->user_mould.Write();
    push.Sit = seat;
    Tell(hosts[missed_ % hosts.size()], Opcode::SRobotCreatePush, push);
    // This ends because asked_ now holds the seat: each call takes the next free one, until seat
    // is beyond seats_.
    if (Manners::AreStrange()) // all of them at once
        InviteOne();
}

// People may come back until the end. Robots don't.
void ShipWolves::Leave(const std::string& userId) {
    TableGame::Leave(userId);
    if (isPlaying_ && IsOwn(userId) && crew_.IsAwake(userId))
        crew_.TakeOut(userId, ShipCrew::Fate::Gone, round_);
}

// -- What wolves do, and who finds it --------------------------------------------------------------------------------

std::string ShipWolves::Bite(const std::string& wolf, const std::string& victim) {
    // mayWalk_ stays true until KeepGoing resumes after a call, so alarm_ is asked as well: nobody
    // is bitten once a meeting has been called.
    if (!mayWalk_ || alarm_ || !crew_.IsAwake(wolf) || !crew_.IsWolf(wolf))
        return "You can't do that now";
    constexpr double tolerance = 1; // clients count for themselves
    // The second is one of the client's, hence Rate(). At a rate of 1 and a rest until 100, a bite
    // at 99 is accepted and one at 98.9 isn't.
    if (now_ + tolerance * Rate() < rested_[wolf])
        return "You need a rest first";
    if (!crew_.IsAwake(victim) || crew_.IsWolf(victim))
        return "You can't do that to them";
    // The victim must be out before WitnessAsRobots goes through those awake, or a bitten robot
    // would count as a witness of its own fall.
    crew_.TakeOut(victim, ShipCrew::Fate::Bitten, round_);
    ++crew_.Of(wolf).KillCount;
    rested_[wolf] = now_ + ShipTimes::hunt;
    bodies_[victim] = now_;
    WitnessAsRobots(wolf, victim);
    // The event names only the victim, so clients don't learn from it who bit. The lambda keeps a
    // copy of the id, as the reference may be gone when it runs.
    After(0, [this, victim] {
        Announce(eSKEvent::EventKill, {}, {victim});
    }); // once the wolf has its answer
    return "";
}

std::string ShipWolves::Call(const std::string& userId, SKAlarmType type) {
    if (!mayWalk_ || alarm_ || !crew_.IsAwake(userId))
        return "You can't call the others now";
    if (type == SKAlarmType::Body && bodies_.empty())
        return "Everybody is awake";
    if (type == SKAlarmType::Emergency) {
        if (crew_.Of(userId).AlarmCount >= unsigned(ShipTimes::alarms))
            return "You have called all together before";
        ++crew_.Of(userId).AlarmCount;
    }
    // The call only leaves a note here. KeepGoing's wait sees it and Run goes on to Meet; until
    // Meet resets it, further calls are refused, so the first caller wins.
    alarm_ = {type, userId};
    return "";
}

// -- Tasks -----------------------------------------------------------------------------------------------------------

std::string ShipWolves::GiveTask(const std::string& userId, Protos::STaskFlushResponse& response) {
    if (!isPlaying_ || !crew_.IsAwake(userId))
        return "There is nothing for you to do";
    Protos::SUser& user = crew_.Of(userId);
    // Asking again gives the same task until HandIn has emptied the list. The next one follows
    // from the seat and from how many are done.
    if (user.Task.empty())
        user.Task.push_back(ShipTasks::Next(user.Sit, user.TaskCount));
    response.Task = user.Task;
    return "";
}

// The pointer leads into user.Task and dies when that list changes, which is why HandIn clears it
// last. It is null if the user doesn't hold that task.
static Protos::STask* TaskOf(Protos::SUser& user, std::uint32_t taskId) {
    auto task = std::ranges::find_if(user.Task, [&](const auto& t) { return t.TaskId == taskId; });
    return task == user.Task.end() ? nullptr : &*task;
}

std::string ShipWolves::Advance(const std::string& userId,
                                const Protos::STaskCompleteRequest& request,
                                Protos::STaskCompleteResponse& response) {
    auto* task = crew_.IsAwake(userId) ? TaskOf(crew_.Of(userId), request.TaskId) : nullptr;
    if (!task || !mayWalk_)
        return "You can't do that now";
    std::string why = ShipTasks::Advance(*task, request.EndPointValue);
    response.Finish = task->Finish;
    if (why.empty() && task->Finish)
        Count(userId, request.TaskId);
    return why;
}

// Robots only say when they have been everywhere.
std::string ShipWolves::HandIn(const std::string& userId, std::uint32_t taskId) {
    auto* task = crew_.IsAwake(userId) ? TaskOf(crew_.Of(userId), taskId) : nullptr;
    if (!isPlaying_ || !task || !(task->Finish || IsOwn(userId)))
        return "This isn't done yet";
    // A person's finished task was counted in Advance; counting it here again would give the crew
    // two for one. Clearing the list afterwards makes a second HandIn fail, as TaskOf finds
    // nothing.
    if (!task->Finish)
        Count(userId, taskId);
    crew_.Of(userId).Task.clear();
    return "";
}

// Wolves only pretend.
void ShipWolves::Count(const std::string& userId, std::uint32_t taskId) {
    // Also for wolves, since GiveTask picks the next task by this number; only tasks_, which can
    // win the game for the crew, leaves them out.
    ++crew_.Of(userId).TaskCount;
    if (crew_.IsWolf(userId))
        return;
    ++tasks_;
    Protos::STaskCompletePush push;
    push.UserId = userId;
    push.TaskId = taskId;
    push.TaskFinishNum = tasks_;
    After(0, [this, push] { TellPlayers(Opcode::STaskCompleteNumPush, push); });
}

// -- Messages --------------------------------------------------------------------------------------------------------

void ShipWolves::Announce(eSKEvent topic, const Ids& users, const Ids& targets,
                          Protos::SEvent event) {
    event.Topic = unsigned(topic);
    event.Users = users;
    event.Targets = targets;
    event.CreateTime = Now();
    event.Round = round_;
    log_.push_back(event);
    Protos::SEventPush push;
    push.E = event;
    TellPlayers(Opcode::SEventPush, push);
}

void ShipWolves::TellRoles() {
    for (const Player& player : players_) {
        const Protos::SUser& user = crew_.Of(player.id);
        Protos::SGameStartPush push;
        push.Identity = user.Identity;
        push.Teamates = crew_.MatesOf(player.id);
        push.Task = user.Task;
        Tell(player.id, Opcode::SGameStartPush, push);
    }
}

void ShipWolves::TellTurn(const Turn& turn) {
    Announce(eSKEvent::EventTalkStart, {turn.userId});
    TellPlayers(Opcode::STalkPush, AsPush<Protos::STalkPush>(turn));
}

void ShipWolves::TellVote(const Ballot& ballot) {
    TellPlayers(Opcode::SVoteStartPush, AsPush<Protos::SVoteStartPush>(ballot));
}

Protos::SVoteResultPush ShipWolves::ResultOfVote(const Ids& out) const {
    Protos::SVoteResultPush push;
    push.VoteId = ballot_.id;
    push.Topic = ballot_.topic;
    push.Winner = out;
    for (const auto& [target, count] : ballot_.Tickets())
        push.Tickets[target] = count;
    // Only who is sent away has their role shown. If nobody goes, out is empty and no role is
    // told.
    for (const std::string& id : out)
        push.Identity[id] = crew_.Of(id).Identity;
    for (const std::string& voter : ballot_.voters) { // also who said nothing
        auto choice = ballot_.choices.find(voter);
        push.Voted[voter] = choice == ballot_.choices.end() ? "" : choice->second;
    }
    // SendAway takes the loser out before it asks for this, so the number is that of the wolves
    // who remain.
    push.BaderCount = std::uint32_t(crew_.Awake(eSKIdentity::Bader).size());
    return push;
}

// -- Who comes, and who comes back -----------------------------------------------------------------------------------

void ShipWolves::Fill(Protos::RoomInfo& snapshot, const std::string& reader) const {
    Protos::SpaceWolfInfo& game = snapshot.SpaceWolf.Make();
    // From game seconds to milliseconds of the clients' clocks: 30 seconds at a rate of 2 become
    // 15000.
    for (const auto& [key, seconds] : ShipTimes::settings)
        game.Setting[key] = std::uint32_t(seconds * 1000 / Rate());
    for (const auto& [key, number] : ShipTimes::numbers)
        game.Setting[key] = std::uint32_t(number);
    // Who only stood there when it began waits for the next one.
    if (!isPlaying_ || !Find(reader)) {
        for (const Player& player : players_) {
            Protos::SUser& user = game.Users.emplace_back();
            user.UserId = player.id;
            user.Sit = player.seat;
        }
        return;
    }
    constexpr unsigned full = 1, running = 2;
    game.Status = hasBegun_ ? running : full;
    game.Round = round_;
    game.TaskFinishNum = tasks_;
    for (const Player& player : players_) {
        Protos::SUser& user = game.Users.emplace_back(crew_.About(player.id, reader));
        user.Offline = !IsHere(player.id);
        // Only wolves have an entry in rested_, so it goes to its owner alone; shown to others, it
        // would give the wolf away.
        if (auto rested = rested_.find(player.id); player.id == reader && rested != rested_.end())
            user.TimeDown = SecondsUntil(rested->second);
    }
    game.Events = log_;
    if (story_) {
        game.Stage.Make().StageId = story_->id;
        game.Stage->TriggerId = opening;
        game.Stage->T = SecondsUntil(story_->until);
    }
    if (turn_.isOpen)
        game.Talk = AsPush<Protos::STalkPush>(turn_);
    if (ballot_.IsFor(reader)) // they may choose again
        game.Vote = AsPush<Protos::SVoteStartPush>(ballot_);
}
