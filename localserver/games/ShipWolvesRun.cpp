// How a game on the ship goes, from the countdown to the result.
#include "localserver/games/ShipWolves.h"
#include "localserver/games/ship/ShipTasks.h"
#include "localserver/games/ship/ShipTimes.h"

using Wait = Course::Wait;

Course ShipWolves::Run() {
    Board();
    Announce(eSKEvent::EventFull);
    co_await Wait{ShipTimes::afterFull};
    Announce(eSKEvent::EventStart);
    TellRoles();
    co_await Wait{ShipTimes::afterStart};
    co_await TellStory();
    while (!Result()) {
        ++round_;
        co_await KeepGoing();
        // A result goes before a call, so no meeting is held once the game is decided. Without a
        // result KeepGoing has ended by a call, so alarm_ is set, as Meet needs.
        if (!Result())
            co_await Meet();
    }
    Finish(*Result());
}

void ShipWolves::Board() {
    std::map<std::string, std::uint32_t> seats;
    for (const Player& player : players_)
        seats[player.id] = player.seat;
    // exchange empties wishes_, so that they count for one game only. The crew must be on board
    // before Of can be asked for the tasks below.
    crew_.Board(seats, std::exchange(wishes_, {}));
    for (const auto& [id, seat] : seats)
        crew_.Of(id).Task = {ShipTasks::Next(seat, 0)};
    log_.clear();
    asked_.clear();
    bodies_.clear();
    rested_.clear();
    seen_.clear();
    story_.reset();
    alarm_.reset();
    round_ = tasks_ = 0;
    left_ = ShipTimes::game;
    hasBegun_ = mayWalk_ = false;
}

Course ShipWolves::TellStory() {
    hasBegun_ = true;
    story_ = {NewNumber(), now_ + ShipTimes::story, {}};
    Protos::SStageStartPush push;
    push.StageId = story_->id;
    push.TriggerId = opening;
    push.T = SecondsUntil(story_->until);
    TellPlayers(Opcode::SStagePush, push);
    // Ends early once each player has watched it or isn't waited for. The condition reads story_,
    // which is therefore reset only afterwards.
    co_await Wait{ShipTimes::story, [this] {
                      return std::ranges::all_of(players_, [this](const Player& player) {
                          return story_->watched.contains(player.id) || !IsWaitedFor(player.id);
                      });
                  }};
    story_.reset();
    TellPlayers(Opcode::SStageFinishPush, Protos::SStageFinishPush());
    co_await Wait{ShipTimes::afterStory};
}

// -- On the ship -----------------------------------------------------------------------------------------------------

std::optional<SKGameResult> ShipWolves::Result() const {
    if (tasks_ >= unsigned(ShipTimes::tasks))
        return SKGameResult::GameResultTaskComplete;
    if (auto result = crew_.Result())
        return result;
    // A wait for all of left_ can end with a tiny rest. Without this margin there would be no
    // result, and Run would go into Meet with no alarm.
    constexpr double moment = 0.1;
    return left_ < moment ? std::optional(SKGameResult::GameResultTaskExceeded) : std::nullopt;
}

Course ShipWolves::KeepGoing() {
    const double began = now_;
    // Each round starts the rest anew for every wolf awake, whatever was left of the last one.
    for (const std::string& wolf : crew_.Awake(eSKIdentity::Bader))
        rested_[wolf] = now_ + (round_ == 1 ? ShipTimes::firstHunt : ShipTimes::hunt);
    mayWalk_ = true;
    Announce(eSKEvent::EventRoundStart);
    LiveAsRobots();
    co_await Wait{left_, [this] { return alarm_ || Result(); }};
    mayWalk_ = false;
    // Only walking uses up the game's time: with 600 left and a call after 60, 540 remain, however
    // long the meeting takes.
    left_ -= now_ - began;
}

// -- In a meeting ----------------------------------------------------------------------------------------------------

Course ShipWolves::Meet() {
    const Alarm alarm = *alarm_;
    Ids found;
    if (alarm.type == SKAlarmType::Body)
        for (const auto& [id, since] : bodies_)
            found.push_back(id);
    Protos::SEvent event;
    event.AlarmType = unsigned(alarm.type);
    Announce(eSKEvent::EventAlarm, {alarm.caller}, found, event);
    // Also after an emergency, which doesn't name them: nobody can call a meeting for these bodies
    // later.
    bodies_.clear();
    co_await Wait{ShipTimes::afterAlarm};
    Ids speakers = crew_.Awake();
    // The caller speaks first and the others follow in turn: a, b, c, d with c as the caller
    // becomes c, d, a, b.
    if (auto caller = std::ranges::find(speakers, alarm.caller); caller != speakers.end())
        std::ranges::rotate(speakers, caller);
    for (const std::string& speaker : speakers) {
        if (!IsWaitedFor(speaker))
            continue;
        co_await Talk("MEETING", speaker, ShipTimes::talk);
        Announce(eSKEvent::EventTalkDone, {speaker});
        co_await Wait{ShipTimes::afterTalk};
    }
    co_await SendAway();
    // Left set, it would end the next KeepGoing's wait at once and bring up the same meeting
    // again.
    alarm_.reset();
}

Course ShipWolves::SendAway() {
    const Ids all = crew_.Awake();
    Announce(eSKEvent::EventExileStart, all);
    co_await Vote({.topic = "EXILE", .voters = all, .targets = all}, ShipTimes::exile);
    // Robots choose after the people's vote has closed, since they follow what people have named
    // in ballot_.choices.
    VoteAsRobots();
    for (const auto& [voter, target] : ballot_.choices)
        if (crew_.IsWolf(target))
            ++crew_.Of(voter).VoteCount;
    Ids out = Ballot::Winners(ballot_.Tickets());
    // More than one winner, or none, sends nobody away, and out is emptied so that the result
    // names nobody.
    if (out.size() == 1)
        crew_.TakeOut(out.front(), ShipCrew::Fate::SentAway, round_);
    else
        out.clear();
    Protos::SEvent event;
    event.VoteResult = ResultOfVote(out);
    Announce(eSKEvent::EventExileKilled, all, out, event);
    co_await Wait{ShipTimes::afterExile};
    Announce(eSKEvent::EventRoundDone);
}

// -- The end ---------------------------------------------------------------------------------------------------------

void ShipWolves::Finish(SKGameResult result) {
    Announce(eSKEvent::EventFinish);
    Protos::SGameFinishPush push;
    push.Winner = unsigned(result);
    // The copies lose their tasks but keep their roles, so everybody learns who the wolves were.
    for (const auto& [id, user] : crew_.All()) {
        push.Users.push_back(user);
        push.Users.back().Task.clear();
    }
    std::ranges::sort(push.Users, {}, &Protos::SUser::Sit);
    TellPlayers(Opcode::SGameFinishPush, push);
    TellWatchersOfTheEnd<Protos::SPreparePush>(Opcode::SPreparePush);
}
