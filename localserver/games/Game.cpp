/*
 * Runs the clock, the seats and the messages that games have in common, while derived classes
 * bring the rules. Update moves the game's time on in small steps, in which GoOn runs what After
 * has planned and then, at most once a beat, Gather or Play. Messages come in through Hear, whose
 * handlers may lead to TakeSeat or GetReady. Gather sets isPlaying_ and End clears it; that flag
 * decides what leaving, losing the link or asking for a seat means.
 */
#include "localserver/games/Game.h"

#include "localserver/Trouble.h"
#include "localserver/World.h"
#include "localserver/games/HideAndSeek.h"
#include "localserver/games/ObstacleRace.h"
#include "localserver/games/PartyMatch.h"
#include "localserver/games/ShipWolves.h"
#include "localserver/games/SingingInTurns.h"
#include "localserver/games/StartAreaMatch.h"
#include "localserver/games/Undercover.h"
#include "localserver/games/Werewolves.h"

// A room that isn't found counts as DEF, which has no case of its own, so the result is null
// unless StartAreaMatch claims the room.
std::shared_ptr<Game> Game::In(const std::string& roomId) {
    using enum MSceneType;
    auto room = World::FindRoom(roomId);
    switch (room ? MSceneType(room->room_type) : DEF) {
    case LRS12: return std::make_shared<Werewolves>(roomId);
    case WHOISSPY: return std::make_shared<Undercover>(roomId);
    case TAIKONGSHA: return std::make_shared<ShipWolves>(roomId);
    case RobSong: return std::make_shared<SingingInTurns>(roomId);
    case SugarRun: return std::make_shared<ObstacleRace>(roomId);
    case DAN: return std::make_shared<PartyMatch>(roomId);
    case DMM: return std::make_shared<HideAndSeek>(roomId);
    default:
        return StartAreaMatch::IsIn(roomId) ? std::make_shared<StartAreaMatch>(roomId) : nullptr;
    }
}

// -- Time ------------------------------------------------------------------------------------------------------------

constexpr double beat = 0.1; // between two calls of Play, in seconds of the game

// At least 1, so a rate of 0 can neither stop the game's time nor be divided by.
int Game::Rate() { return std::max(Trouble::Meets("games").rate, 1); }

void Game::Update(double clock) {
    // The first call only sets clock_, and during a break clock_ runs on, so neither makes the
    // game jump afterwards.
    const double passed = clock_ > 0 && !Trouble::Meets("games").breaks ? clock - clock_ : 0;
    clock_ = clock;
    const double until = now_ + passed * Rate();
    // In small steps, however much has passed at once: nobody walks on through what happened meanwhile.
    do {
        // From 5.0 with 0.25 s passed at rate 1, now_ becomes 5.1, 5.2 and 5.25. The loop runs
        // once even when nothing has passed.
        now_ = std::min(now_ + beat, until);
        GoOn();
    } while (now_ < until);
}

void Game::GoOn() {
    while (!steps_.empty() && steps_.begin()->first <= now_) {
        // Taken out of the map before it runs, since a step may plan others or call End, which
        // clears steps_.
        auto what = steps_.extract(steps_.begin()).mapped();
        what();
    }
    if (now_ < played_ + beat)
        return;
    const double passed = now_ - std::exchange(played_, now_);
    isPlaying_ ? Play(passed) : Gather();
}

void Game::After(double seconds, const std::function<void()>& step) {
    steps_.emplace(now_ + seconds, step);
}

// -- Before it begins ------------------------------------------------------------------------------------------------

// Somebody waits: after a while people of the server's own come one by one, until all seats are taken.
void Game::Gather() {
    constexpr double patience = 10, between = 0.4, pause = 3, farewell = 60;
    bool isAnyoneWaiting =
        std::ranges::any_of(players_, [&](const Player& one) { return !IsOwn(one.id); });
    if (!isAnyoneWaiting) {
        // Moves along while nobody waits, so patience counts from when the first client's player
        // has a seat.
        since_ = full_ = now_;
        if (now_ > ended_ + farewell ||
            !players_.empty()) // until then people look at the result, and at who won
            company_.DismissAll();
        return;
    }
    const std::size_t wanted = players_.size() + Expected();
    if (wanted > seats_ && DismissOne())
        return;
    if (players_.size() < Needed()) {
        full_ = now_;
        // With 8 seats and one player waiting since 100, people are invited from 110 on, 0.4 s
        // apart. The seventh comes near 112.4, and the game begins after 115.4.
        if (wanted >= Needed() || now_ < since_ + patience || now_ < invited_ + between)
            return;
        invited_ = now_;
        InviteOne();
    } else if (now_ > full_ + pause) {
        isPlaying_ = true;
        told_.clear();
        Begin();
    }
}

void Game::InviteOne() {
    auto& people = company_.People();
    auto idle = std::ranges::find_if(people, [&](const Companion& one) { return !Find(one.id); });
    Prepare(idle == people.end() ? company_.Invite().id : idle->id);
}

bool Game::DismissOne() {
    auto own = std::ranges::find_if(players_, [&](const Player& one) { return IsOwn(one.id); });
    if (own == players_.end())
        return false;
    // A copy, because leaving the seat erases the entry that `own` points to.
    const std::string id = own->id;
    if (company_.Find(id))
        company_.Dismiss(id); // who leaves the room leaves the seat
    else
        Rooms::Get().Dismiss(id);
    return true;
}

std::string Game::TakeSeat(const std::string& userId, std::uint32_t seat) {
    if (isPlaying_)
        return "A game is running here";
    if (Player* known = Find(userId); known && (seat == 0 || seat == known->seat))
        return Manners::AreStrange() && !IsOwn(userId) ? "You sit there already" : "";
    auto isTaken = [&](std::uint32_t number) {
        return std::ranges::any_of(players_, [&](const Player& one) { return one.seat == number; });
    };
    if (players_.size() >= seats_ && !IsOwn(userId))
        DismissOne();
    if (players_.size() >= seats_)
        return "All seats are taken";
    if (seat > seats_ || (seat > 0 && isTaken(seat)))
        return "Somebody sits there";
    // There are fewer players than seats here, so a number up to seats_ is free: with 1, 2 and 4
    // taken, 0 becomes 3.
    while (seat == 0 || isTaken(seat))
        ++seat;
    // Who changes seats gives up the old one only here, so the refusals above leave them where
    // they sat.
    LeaveSeat(userId);
    players_.push_back({userId, seat});
    Seated(players_.back(), true);
    return "";
}

std::string Game::GetReady(const std::string& userId, bool isReady) {
    // During a game even `false` goes to TakeSeat, which refuses, so nobody gives up a running
    // game this way.
    if (isReady || isPlaying_)
        return TakeSeat(userId);
    LeaveSeat(userId);
    return "";
}

void Game::LeaveSeat(const std::string& userId) {
    auto found = std::ranges::find(players_, userId, &Player::id);
    if (found == players_.end())
        return;
    // Copied and erased first, so Gone and Seated find players_ without them.
    Player gone = *found;
    players_.erase(found);
    if (isPlaying_)
        Gone(userId);
    else
        Seated(gone, false);
}

Game::Player* Game::Find(const std::string& userId) {
    auto found = std::ranges::find(players_, userId, &Player::id);
    return found == players_.end() ? nullptr : &*found;
}

std::vector<std::string> Game::Audience() const {
    auto people = Rooms::Get().PeopleIn(room_);
    for (const Player& player : players_)
        if (std::ranges::count(people, player.id) == 0)
            people.push_back(player.id);
    return people;
}

void Game::End() {
    steps_.clear();
    told_.clear();
    players_.clear();
    isPlaying_ = false;
    // Both the farewell and the patience in Gather count from here.
    ended_ = since_ = now_;
}

// -- Who comes and goes ----------------------------------------------------------------------------------------------

std::string Game::WhyNotIn(const std::string& userId) const {
    return isPlaying_ && !Find(userId) ? "A game is running here. Please come back in a few minutes"
                                       : "";
}

void Game::Leave(const std::string& userId) { LeaveSeat(userId); }

void Game::Lose(const std::string& userId) {
    // A lost link keeps the seat during a game, but frees it before one.
    if (Find(userId))
        isPlaying_ ? Lost(userId) : LeaveSeat(userId);
}

void Game::Close() {
    steps_.clear();
    players_.clear();
    company_.DismissAll();
}

// -- What they send --------------------------------------------------------------------------------------------------

void Game::Hear(const std::string& userId, Opcode id, const std::string& body) {
    auto found = heard_.find(id);
    if (found == heard_.end())
        return;
    Refusal refusal;
    if (!IsOwn(userId)) {
        Trouble trouble = Trouble::Meets("rooms/" + std::string(EnumName(id)));
        // With a code of 0 the rule still runs, so `loses` alone drops the answer but keeps what
        // the request has changed.
        refusal = {engine::ToInt(trouble.refuse), trouble.message, trouble.loses, trouble.delay};
    }
    found->second(userId, body, refusal);
}

void Game::See(const std::string&, const std::string&, const std::string&) {}
