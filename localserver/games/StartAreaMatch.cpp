/*
 * Runs a race in one room: clients' messages come in through the handlers set up in the
 * constructor, while Begin and Play move the match on. Whoever joins first lays down its terms in
 * match_, and its GameId keeps out messages that belong to another race. During play, started_ is
 * 0 until the start signal and then holds the time from which the wait, the results and the end
 * are counted. The server's own people act through the same requests and notices as clients.
 */
#include "localserver/games/StartAreaMatch.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/games/StageScene.h"

#include <algorithm>
#include <cmath>

static constexpr std::size_t people = 8;
static constexpr std::uint32_t checkpoints = 4; // the type of a match that counts them

static const engine::Yaml& Ways() { return GamesFile()["start-areas"]; }

bool StartAreaMatch::IsIn(const std::string& roomId) { return Ways().Has(roomId); }

// A way needs at least one point: the rows of places are laid out from its front() at the start
// and its back() at the finish.
StartAreaMatch::StartAreaMatch(const std::string& roomId)
    : Game(roomId, people), way_(PointsIn(Ways()[roomId])) {
    Answer<Protos::PaokuPrepareRequest, Protos::PaokuPrepareResponse>(
        Opcode::PaokuPrepareRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            return Join(userId, request, response);
        });
    Note<Protos::PaokuLeaveNotify>(Opcode::PaokuLeaveNotify,
                                   [this](const std::string& userId, const auto& notify) {
                                       if (notify.GameId == match_.GameId)
                                           LeaveSeat(userId);
                                   });
    Note<Protos::PaokuStartNotify>(
        Opcode::PaokuStartNotify, [this](const std::string& userId, const auto& notify) {
            // Once somebody has asked, later notices can't take it back; only the first to join
            // the next match clears it.
            isAskedFor_ |= Find(userId) && notify.GameId == match_.GameId;
        });
    Note<Protos::PaokuPassNotify>(
        Opcode::PaokuPassNotify,
        [this](const std::string& userId, const auto& notify) { Pass(userId, notify); });
}

// -- Before it begins ------------------------------------------------------------------------------------------------

std::string StartAreaMatch::Join(const std::string& userId,
                                 const Protos::PaokuPrepareRequest& request,
                                 Protos::PaokuPrepareResponse& response) {
    // Before the start one can still come back.
    const bool isBack = isPlaying_ && started_ == 0 && Find(userId);
    if (isPlaying_ && !isBack)
        return "They are running. You are in the next race";
    // Only the first to sit down sets the terms; what later requests say of them is ignored. The
    // new GameId makes late notices of the race before fail their checks. Player is kept within 1
    // to 8, so a request for 0 needs one person and one for 20 needs eight.
    if (players_.empty()) {
        match_.GameId = match_.GameId + 1;
        match_.GameType = request.GameType;
        match_.Player = std::clamp<std::uint32_t>(request.Player, 1, people);
        match_.StartManual = request.StartManual;
        match_.WaitDuration = request.WaitDuration;
        match_.GameDuration = request.GameDuration;
        isAskedFor_ = false;
    }
    // Who comes back still has a seat and must not take a second one.
    if (std::string why = isBack ? "" : TakeSeat(userId); !why.empty())
        return why;
    match_.Users.clear();
    for (const Player& player : players_)
        match_.Users.push_back(player.id);
    response.PaokuInfo.Make() = match_;
    return "";
}

void StartAreaMatch::Prepare(const std::string& companion) {
    Protos::PaokuPrepareRequest request; // empty: what the race is like is known by now
    Rooms::Get().Act(companion, Opcode::PaokuPrepareRequest, request);
}

// Two in a row, at the start as at the finish.
static Vector3 InRow(std::uint32_t seat) {
    // Seats count from 1. Whole-number division puts two into each row: seats 1 and 2 get 0
    // behind, seat 3 gets 0.9 and seat 8 gets 2.7. Odd seats stand at 1.2, even ones at -1.2.
    return {seat % 2 ? 1.2f : -1.2f, 0, -0.9f * float((seat - 1) / 2)};
}

// The first of those places where nobody stands yet.
Vector3 StartAreaMatch::FreeStart(const std::string& userId) const {
    // Less than the 0.9 between rows, so somebody exactly on one place doesn't block the one
    // behind it.
    constexpr float body = 0.8f;
    auto others = Rooms::Get().PeopleIn(room_);
    // Otherwise the place where they stand already would count as taken by themselves.
    std::erase(others, userId);
    for (std::uint32_t seat = 1; seat <= people; ++seat) {
        const Vector3 start = way_.front() + InRow(seat);
        auto isThere = [&](const std::string& other) {
            auto place = Rooms::Get().PlaceOf(other);
            return place && Vector3::Distance(*place, start) < body;
        };
        if (std::ranges::none_of(others, isThere))
            return start;
    }
    return way_.front();
}

void StartAreaMatch::Seated(const Player& player, bool isReady) {
    if (!isReady) {
        Protos::PaokuLeavePush push;
        push.UserId = player.id;
        return TellPlayers(Opcode::PaokuLeavePush, push);
    }
    if (Companion* own = company_.Find(player.id))
        own->Stand(FreeStart(player.id), 0);
    Protos::PaokuPreparePush push;
    push.UserId = player.id;
    TellPlayers(Opcode::PaokuPreparePush, push, player.id);
}

void StartAreaMatch::Begin() {
    started_ = 0;
    through_.clear();
}

// -- The race --------------------------------------------------------------------------------------------------------

void StartAreaMatch::Gone(const std::string& userId) {
    Protos::PaokuLeavePush push;
    push.UserId = userId;
    TellPlayers(Opcode::PaokuLeavePush, push);
}

void StartAreaMatch::Play(double seconds) {
    // Without a player who has a client there is nobody to race for. This holds for an empty list
    // too, so a race that everybody has left ends here as well.
    if (std::ranges::all_of(players_, [this](const Player& one) { return IsOwn(one.id); }))
        return Finish();
    if (started_ == 0) {
        if (match_.StartManual && !isAskedFor_)
            return;
        started_ = now_;
        for (Companion& own : company_.People())
            if (const Player* player = Find(own.id)) {
                auto way = way_;
                // The last point is moved by seat, in a copy of the way, so that runners don't all
                // stop on one spot: seat 3 ends 1.2 aside and 0.9 back.
                way.back() = way.back() + InRow(player->seat);
                own.Go(way);
            }
        return TellPlayers(Opcode::PaokuGameStartPush, Protos::PaokuGameStartPush());
    }
    if (now_ < started_ + match_.WaitDuration)
        return;
    for (Companion& own : company_.People())
        Run(own, seconds);
    const bool isOver = std::ranges::all_of(
        players_, [this](const Player& one) { return through_.contains(one.id); });
    // GameDuration counts from the start signal, so the wait is part of it: with a wait of 5 and a
    // duration of 60, 55 seconds are left to run.
    if (isOver || now_ >= started_ + match_.GameDuration)
        Finish();
}

void StartAreaMatch::Finish() {
    // Who missed this race waits for that.
    TellRoom(Opcode::PaokuGameFinishPush, Protos::PaokuGameFinishPush());
    End();
}

void StartAreaMatch::Run(Companion& own, double seconds) {
    // While Walk returns true they are still on their way. On arrival they report it as a client
    // would; Pass then puts them into through_, which keeps this from happening again.
    if (!Find(own.id) || through_.contains(own.id) || own.Walk(seconds))
        return;
    own.Do("hurray");
    Protos::PaokuPassNotify notify;
    notify.GameId = match_.GameId;
    notify.IsPass = true;
    Rooms::Get().Act(own.id, Opcode::PaokuPassNotify, notify);
}

// How long they took, the server knows by itself.
void StartAreaMatch::Pass(const std::string& userId, const Protos::PaokuPassNotify& notify) {
    // Nobody passes before the wait is over, and nobody twice: a second notice would note another,
    // longer time.
    if (!isPlaying_ || !Find(userId) || notify.GameId != match_.GameId || started_ == 0 ||
        now_ < started_ + match_.WaitDuration || through_.contains(userId))
        return;
    // Counted from the start signal, the wait included, and rounded: 23.6 seconds become 24.
    const int cost = int(std::lround(now_ - started_));
    auto account = Accounts::ById(userId);
    // With checkpoints, each accepted notice notes the position reached, even if the finish isn't.
    // Otherwise only a finished run is noted, with its time.
    if (account && match_.GameType == checkpoints)
        NoteRun(*account, room_, "2", int(notify.PosId));
    else if (account && notify.IsPass)
        NoteRun(*account, room_, "1", cost);
    if (!notify.IsPass)
        return;
    through_.insert(userId);
    Protos::PaokuPassPush push;
    push.UserId = userId;
    push.CostTime = cost;
    TellPlayers(Opcode::PaokuPassPush, push);
}
