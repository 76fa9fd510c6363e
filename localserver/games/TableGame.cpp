/*
 * Drives a game as a coroutine: Begin starts the game's Run, Play takes it further, and when it is
 * over Play has the server's own people stand up and ends the match. Talk and Vote are steps that
 * a game awaits. Each opens turn_ or ballot_, tells clients, and waits until its time is up or its
 * condition holds, which EndTurn, Cast or somebody's absence can bring about. Delayed actions
 * carry the number of their turn or vote, because another may have begun by then.
 */
#include "localserver/games/TableGame.h"

#include "localserver/Figures.h"
#include "proto/clients.pb.h"

#include <cmath>

TableGame::TableGame(const std::string& roomId, std::size_t seats)
    : Game(roomId, seats), chairs_(ChairsIn(roomId)) {
    // Seats are used as indexes into chairs_, so each needs a chair of its own.
    if (chairs_.size() < seats)
        throw Error(roomId + " has too few chairs");
}

// -- Who is there ----------------------------------------------------------------------------------------------------

void TableGame::Enter(const std::string& userId) {
    constexpr double patience = 20;
    expected_[userId] = now_ + patience;
    lost_.erase(userId);
    if (!isPlaying_ || !Find(userId) || Manners::AreStrange())
        return;
    Protos::RoomOnlinePush push;
    push.UserId = userId;
    TellRoom(Opcode::RoomOnlinePush, push, userId);
}

void TableGame::Leave(const std::string& userId) {
    expected_.erase(userId);
    // During a game a player's seat must stay theirs, so the base class doesn't hear of it and the
    // others are only told that they are offline.
    if (!isPlaying_ || !Find(userId))
        return Game::Leave(userId);
    if (Manners::AreStrange()) // strange servers leave that to the room's own message
        return;
    Protos::RoomOfflinePush push;
    push.UserId = userId;
    TellRoom(Opcode::RoomOfflinePush, push, userId);
}

bool TableGame::Awaits(const std::string& userId) const { return isPlaying_ && Find(userId); }

// People who came a moment ago, or have just seen the result, find a seat.
std::size_t TableGame::Expected() const {
    return std::ranges::count_if(expected_, [&](const auto& one) {
        return one.second > now_ && !Find(one.first) && IsHere(one.first);
    });
}

bool TableGame::IsHere(const std::string& userId) const {
    return Rooms::Get().RoomOf(userId) == room_ && Rooms::Get().IsOnline(userId);
}

bool TableGame::IsWaitedFor(const std::string& userId) const {
    constexpr double patience = 60;
    auto lost = lost_.find(userId);
    // Who lost the connection has 60 seconds as clients count them, but only while they still
    // belong to the room. now_ runs by Rate(), so at a rate of 2 that is 120 on its clock.
    return IsHere(userId) || (Rooms::Get().RoomOf(userId) == room_ && lost != lost_.end() &&
                              now_ < lost->second + patience * Rate());
}

void TableGame::Seated(const Player& player, bool isReady) {
    if (isReady)
        TakePlace(player.id);
    else if (Companion* own = company_.Find(player.id)) {
        const Chair& chair = chairs_.at(player.seat - 1);
        own->Stand(chair.Behind(), chair.yaw);
    }
    TellSeat(player, isReady);
}

void TableGame::TakePlace(const std::string& userId) {
    const Player* player = Find(userId);
    Companion* own = company_.Find(userId);
    if (!player || !own)
        return;
    const Chair& chair = chairs_.at(player->seat - 1);
    own->Stand(chair.place, chair.yaw, Pose());
}

// -- From the beginning to the end -----------------------------------------------------------------------------------

void TableGame::Begin() {
    // number_ isn't reset along with these, so what is still pending from an earlier game can't
    // match a new turn or vote.
    ballot_ = {};
    turn_ = {};
    course_ = Run();
}

bool TableGame::HasPlayers() {
    // Being in the room is enough, online or not: a lost connection alone doesn't make the game
    // give up.
    return std::ranges::any_of(players_, [&](const Player& player) {
        return !company_.Find(player.id) && Rooms::Get().RoomOf(player.id) == room_;
    });
}

void TableGame::Play(double) {
    try {
        if (HasPlayers()) {
            course_.GoOn(now_);
        } else {
            // GiveUp comes first, while the course and what it holds are still there.
            GiveUp();
            course_ = {};
        }
    } catch (const std::exception& error) {
        Log::Error(Format("{0}: {1}", room_, error.what()));
    }
    if (!course_.IsOver())
        return;
    const double result = Manners::AreStrange() ? 0 : 30; // people look at it for so long
    for (Companion& own : company_.People())
        if (const Player* player = Find(own.id)) {
            const Chair& chair = chairs_.at(player->seat - 1);
            own.Stand(chair.Behind(), chair.yaw);
        }
    // Who stayed for the result counts as wanting a seat for that long. With a result of 0 the
    // time is over at once, and nobody is expected because of it.
    for (const std::string& userId : Rooms::Get().PeopleIn(room_))
        if (!company_.Find(userId))
            expected_[userId] = now_ + result;
    ballot_.isOpen = turn_.isOpen = false;
    End();
}

std::uint32_t TableGame::SecondsUntil(double then) const {
    // Rounded up, and never below 0, which an unsigned number couldn't hold: 12.3 left at a rate
    // of 2 is 6.15, told as 7.
    return std::uint32_t(std::max(std::ceil((then - now_) / Rate()), 0.));
}

// -- Talking ---------------------------------------------------------------------------------------------------------

Course TableGame::Talk(std::string topic, std::string userId, double seconds) {
    turn_ = {NewNumber(), topic, userId, now_ + seconds, true};
    TellTurn(turn_);
    if (Companion* own = company_.Find(userId)) {
        Figures::Say(own->id, Line(own->id));
        Speak(own->id, turn_.id);
        // They talk for 3.5 to 6, unless the turn ends sooner. The number is compared so that a
        // late call doesn't close the turn of whoever talks next.
        After(Random(35, 60) / 10., [this, id = turn_.id] {
            if (turn_.id == id)
                turn_.isOpen = false;
        });
    }
    // The turn ends early when it is closed, or when the speaker is gone for longer than people
    // wait.
    co_await Course::Wait{seconds, [this] { return !turn_.isOpen || !IsWaitedFor(turn_.userId); }};
    turn_.isOpen = false;
}

// As a microphone would tell it.
void TableGame::Speak(const std::string& own, std::uint32_t turn) {
    constexpr double between = 0.3;
    // Calls itself again until the turn is over, and then shares a last 0, without which clients
    // would keep the last loudness.
    bool isOver = turn_.id != turn || !turn_.isOpen;
    Figures::Share(own, std::string(VoiceKey()),
                   Format("{0}:{1}", own, isOver ? "0" : "0." + ToText(Random(2, 9))));
    if (!isOver)
        After(between * Rate(), [this, own, turn] { Speak(own, turn); });
}

std::string TableGame::EndTurn(const std::string& userId, std::uint32_t turn) {
    if (!turn_.isOpen || turn_.id != turn || turn_.userId != userId)
        return "It isn't your turn";
    turn_.isOpen = false;
    return "";
}

// -- Voting ----------------------------------------------------------------------------------------------------------

Course TableGame::Vote(Ballot ballot, double seconds) {
    ballot.id = NewNumber();
    ballot.until = now_ + seconds;
    ballot.isOpen = true;
    ballot_ = ballot;
    TellVote(ballot_);
    for (const std::string& voter : ballot_.voters)
        if (company_.Find(voter))
            After(Random(20, 60) / 10., [this, voter, id = ballot_.id] {
                if (ballot_.isOpen && ballot_.id == id)
                    SendVote(voter, Choose(voter, ballot_));
            });
    auto isAnswered = [this](const std::string& voter) {
        // An empty choice, for nobody, is an answer too, since only the entry counts. Voters who
        // are no longer waited for don't hold up the rest.
        return ballot_.choices.contains(voter) || !IsWaitedFor(voter);
    };
    co_await Course::Wait{
        seconds, [this, isAnswered] { return std::ranges::all_of(ballot_.voters, isAnswered); }};
    ballot_.isOpen = false;
}

std::string TableGame::Cast(const std::string& userId, std::uint32_t vote,
                            const std::string& target) {
    std::string why = ballot_.WhyNot(userId, vote, target);
    if (why.empty())
        ballot_.choices[userId] = target;
    return why;
}
