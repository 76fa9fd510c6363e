/*
 * Leads a room through a match, stage by stage: Load waits for clients, Open lets the film run,
 * Start sets up the rules and contestants, Play ticks them, Finish counts points and Next goes on
 * or ends the match. phase_ says which of these is under way, and timers set with After carry it
 * over the pauses. What clients report is passed to stage_ while phase_ is Playing. stage_ is null
 * before the first Start and again from each Load to the next Start, so code that may run then has
 * to test it. index_ counts stages from 1, one ahead of the position in stages_.
 */
#include "localserver/games/PartyMatch.h"

#include "localserver/Trouble.h"
#include "proto/clients.pb.h"

#include <algorithm>

static constexpr std::size_t people = 8;
// In seconds. Clients count three of a stage's before one can move.
static constexpr double loading = 30, film = 4, countIn = 3, stage = 45, rest = 30, settlement = 8;

PartyMatch::PartyMatch(const std::string& roomId) : Game(roomId, people) {
    Answer<Protos::EPrepareRequest, Protos::EPrepareResponse>(
        Opcode::EPrepareRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            // Getting ready comes first, so that the seat in the answer is the one this call left
            // the sender with, or 0 for none.
            std::string why = GetReady(userId, request.Ready);
            response.Sit = Find(userId) ? Find(userId)->seat : 0;
            return why;
        });
    Answer<Protos::EStageCrossRequest, Protos::EStageCrossResponse>(
        Opcode::EStageCrossRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            return Cross(userId, request, response);
        });
    Answer<Protos::EStageOutRequest, Protos::EStageOutResponse>(
        Opcode::EStageOutRequest, [this](const std::string& userId, const auto& request, auto&) {
            return Fall(userId, request);
        });
    // A report that comes after loading has ended is ignored; Open has already decided who stays.
    Note<Protos::ERoomLoadCompleteNotify>(Opcode::ERoomLoadCompleteNotify,
                                          [this](const std::string& userId, const auto&) {
                                              if (phase_ == Loading)
                                                  loaded_.insert(userId);
                                          });
    Note<Protos::EStageCellOccupyNotify>(
        Opcode::EStageCellOccupyNotify, [this](const std::string& userId, const auto& cell) {
            // The phase is tested first because stage_ may be null otherwise. Find also gives
            // nothing for somebody who has crossed or fallen, so they can't occupy cells any more.
            if (auto* who = phase_ == Playing ? stage_->Find(userId) : nullptr)
                stage_->Occupy(*who, cell.CellId);
        });
    Note<Protos::EStageCellDropNotify>(Opcode::EStageCellDropNotify,
                                       [this](const std::string& userId, const auto& pane) {
                                           if (phase_ == Playing && stage_->Find(userId))
                                               stage_->Drop(pane.CellId);
                                       });
    // Fill reads stages_ even before a match has begun, so they must be there from the start.
    DrawStages();
}

// The pieces of a course are drawn here, so that all run over the same ones.
void PartyMatch::DrawStages() {
    stages_.clear();
    for (const engine::Yaml& id : GamesFile()["matches"][room_].Items()) {
        const engine::Yaml& about = GamesFile()["stages"][id.AsText()];
        Protos::EStageRoom& room = stages_.emplace_back();
        room.RoomId = id.AsText();
        room.RoomType = engine::ToInt(about["kind"].AsText());
        auto between = about["between"].Items();
        // Such a stage has no pieces to choose from, and its ScenePiece stays empty.
        if (between.empty())
            continue;
        room.ScenePiece.push_back(about["first"].AsText());
        // Each piece drawn is taken out of this copy of the list, so none comes twice: from a, b,
        // c the first draw may take b, and the second then chooses between a and c. With the first
        // and last pieces that makes four. The list needs at least two entries.
        for (int i = 0; i < 2; ++i) {
            auto drawn = between.begin() + Random(0, int(between.size()) - 1);
            room.ScenePiece.push_back(drawn->AsText());
            between.erase(drawn);
        }
        room.ScenePiece.push_back(about["last"].AsText());
    }
    // Fill and Start look up the stage at index_ - 1, so an empty list has to fail here, where the
    // message can name the room.
    if (stages_.empty())
        throw Error("games.yaml: no stages for " + room_);
}

void PartyMatch::Fill(Protos::RoomInfo& snapshot, const std::string&) const {
    Protos::ZodEvadiInfo& match = snapshot.Egg.Make();
    match.Status = isPlaying_;
    match.Setting["Player"] = std::uint32_t(seats_);
    // One entry for each kind that PartyStage::Of knows. Clients count in real milliseconds: 45
    // seconds are 45000 at a rate of 1 and 22500 at a rate of 2.
    for (int kind = 250; kind <= 255; ++kind)
        match.Setting["DurationStageLimit" + ToText(kind)] = std::uint32_t(stage * 1000 / Rate());
    for (const Player& player : players_) {
        Protos::EUser& user = match.Users.emplace_back();
        user.UserId = player.id;
        user.Sit = player.seat;
    }
    match.StageRoom = stages_;
    match.Stage.Make().StageIndex = index_;
    match.Stage->StageRoomId = stages_.at(index_ - 1).RoomId;
}

// -- Before a match --------------------------------------------------------------------------------------------------

void PartyMatch::Prepare(const std::string& companion) {
    // Goes in under the companion's name with the opcode that clients use, so seating needs no
    // second way.
    Protos::EPrepareRequest request;
    request.Ready = true;
    Rooms::Get().Act(companion, Opcode::EPrepareRequest, request);
}

void PartyMatch::Seated(const Player& player, bool isReady) {
    Protos::EPreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    TellRoom(Opcode::EPreparePush, push, player.id);
}

void PartyMatch::Begin() {
    points_.clear();
    index_ = 1;
    Load();
}

// -- One stage -------------------------------------------------------------------------------------------------------

void PartyMatch::Load() {
    // Ends the previous stage's object. From here until Start, Gone, Cross and Fall rely on the
    // null to tell that no stage is there.
    stage_ = nullptr;
    phase_ = Loading;
    loaded_.clear();
    // Clients load as slowly when the game hurries.
    const double granted = Trouble::Meets("games/loading").delay;
    // now_ advances faster at a higher rate, so the wait is stretched to match: at a rate of 2, 30
    // seconds become 60 of the game's, which still last 30 real ones.
    until_ = now_ + (granted > 0 ? granted : loading) * Rate();
    Protos::ERoomLoadPush push;
    push.StageIndex = index_;
    TellPlayers(Opcode::ERoomLoadPush, push);
}

void PartyMatch::Play(double seconds) {
    auto isOwn = [&](const Player& player) { return bool(company_.Find(player.id)); };
    // Also true when nobody is left at all. index_ goes back to 1 so that Fill shows the first
    // stage again.
    if (std::ranges::all_of(players_, isOwn)) {
        index_ = 1;
        return End();
    }
    if (phase_ == Loading) {
        // The server's own have nothing to load and mustn't hold up the others.
        auto isReady = [&](const Player& player) {
            return isOwn(player) || loaded_.contains(player.id);
        };
        if (now_ > until_ || std::ranges::all_of(players_, isReady))
            Open();
    } else if (phase_ == Playing) {
        // The 45 seconds include the count-in, which leaves 42 to move in. Companions who have
        // crossed or fallen aren't found and so stay where they are.
        if (now_ > started_ + countIn) {
            stage_->Tick();
            for (Companion& own : company_.People())
                if (auto* who = stage_->Find(own.id))
                    stage_->Move(own, *who, seconds);
        }
        if (now_ > until_ || stage_->IsDecided())
            Finish();
    }
}

// Whoever hasn't loaded it by now hears that they play no more, and nothing else of this match.
void PartyMatch::Open() {
    // Goes over a copy, because LeaveSeat may change players_ during the loop.
    for (const Player& player : std::vector(players_)) {
        if (company_.Find(player.id) || loaded_.contains(player.id) || Manners::AreStrange())
            continue;
        Protos::EPreparePush push;
        push.UserId = player.id;
        Tell(player.id, Opcode::EPreparePush, push);
        LeaveSeat(player.id);
    }
    // Play does nothing for a stage in this phase; the timer below leads on to Start.
    phase_ = Opening;
    TellPlayers(Opcode::EGameStartPush, Protos::EGameStartPush());
    After(film, [this] { Start(); });
}

void PartyMatch::Start() {
    stage_ = PartyStage::Of(*this, stages_.at(index_ - 1));
    Protos::EStageStartPush push;
    push.StageIndex = index_;
    push.StageLeftTime = std::uint32_t(stage * 1000 / Rate());
    for (const Player& player : players_) { // who comes together plays together
        // Seats 1 to 4 make team 1, seats 5 to 8 team 2. Contestants carry it in any stage, but
        // clients are sent 0 where teams don't count.
        const std::uint32_t team = player.seat <= people / 2 ? 1 : 2;
        stage_->people.push_back({player.id, player.seat, team});
        push.StageUsers[player.id] = stage_->HasTeams() ? team : 0;
        push.StageUsersSeat[player.id] = player.seat;
    }
    // Set once stage_ exists and has its people, since the handlers take Playing as leave to use
    // it.
    phase_ = Playing;
    started_ = now_;
    until_ = now_ + stage;
    crossed_ = 0;
    TellPlayers(Opcode::EStageStartPush, push);
    for (const auto& who : stage_->people)
        if (Companion* own = company_.Find(who.id)) {
            auto seat = stage_->SeatOf(who);
            own->Stand(seat.place, seat.yaw);
            own->rests = 0;
        }
}

void PartyMatch::Finish() {
    Protos::EStageFinishPush push;
    push.StageIndex = index_;
    push.TeamId = stage_->HasTeams() ? stage_->WinningTeam() : 0;
    // Whoever left during the stage is no longer in this list and earns nothing for it.
    for (const auto& who : stage_->people) {
        std::uint32_t points = stage_->PointsOf(who);
        points_[who.id] += points;
        push.StageUsers[who.id] = stage_->HasTeams() ? who.team : 0;
        push.StageUsersScore[who.id] = points;
        if (points > 0)
            push.StageCrossUsers[who.id] = who.place;
    }
    // Leaving Playing keeps Play from finishing the same stage again and turns late reports away.
    phase_ = Over;
    stage_->Over();
    TellPlayers(Opcode::EStageFinishPush, push);
    After(settlement, [this] { Next(); });
}

void PartyMatch::Next() {
    // With three stages, 1 and 2 lead on to another and 3 falls through to the final scores.
    if (index_ < stages_.size()) {
        ++index_;
        return Load();
    }
    Protos::EGameFinishPush push;
    for (const Player& player : players_) {
        Protos::EScore& score = push.EggScore.emplace_back();
        score.UserID = player.id;
        // Somebody without an entry gets 0 here.
        score.Score = points_[player.id];
    }
    std::ranges::sort(push.EggScore, std::greater(), &Protos::EScore::Score);
    // A rank is one more than the number of better scores, so equals share it: 30, 25, 25 and 10
    // give 1, 2, 2 and 4.
    for (auto& score : push.EggScore)
        score.Rank = 1 + std::uint32_t(std::ranges::count_if(push.EggScore, [&](const auto& other) {
                         return other.Score > score.Score;
                     }));
    TellPlayers(Opcode::EGameFinishPush, push);
    index_ = 1;
    End();
    // Drawn anew for the next match, after index_ has gone back to 1, which is valid for any list
    // that DrawStages accepts.
    DrawStages();
}

// -- What people do in it --------------------------------------------------------------------------------------------

std::string PartyMatch::WhyNot(const std::string& userId, std::uint32_t stage,
                               bool isPossible) const {
    if (phase_ != Playing || now_ < started_ + countIn / 2 || stage != index_)
        return "This stage isn't played now";
    if (!stage_->Find(userId))
        return "You play no more";
    return isPossible ? "" : "Nobody can do that here";
}

std::string PartyMatch::Cross(const std::string& userId, const Protos::EStageCrossRequest& request,
                              Protos::EStageCrossResponse& response) {
    // Looks through people directly, because Find hides those who have crossed.
    if (phase_ == Playing && request.StageIndex == index_)
        for (const auto& who : stage_->people)
            if (who.id == userId && who.state == PartyStage::Contestant::Crossed) {
                response.CrossIndex = who.place; // asked again: the first answer may be lost
                return "You are through already";
            }
    // This argument is worked out before WhyNot tests the phase, hence the test for null.
    std::string why = WhyNot(userId, request.StageIndex, stage_ && stage_->CanCross());
    if (!why.empty())
        return why;
    // WhyNot has just found them, so this can't be null. Once the state changes, Find no longer
    // returns them.
    auto& who = *stage_->Find(userId);
    who.state = PartyStage::Contestant::Crossed;
    who.place = ++crossed_;
    // A crossing 5 seconds in brings the end forward from 45 to 35; one at 20 would give 50 and
    // changes nothing. Later ones can't put it off either.
    if (stage_->HurriesOthers())
        until_ = std::min(until_, now_ + rest);
    Protos::EStageCrossPush push;
    push.UserID = userId;
    push.StageIndex = index_;
    push.CrossIndex = response.CrossIndex = who.place;
    push.CrossTime = response.CrossTime = std::uint32_t((now_ - started_) * 1000);
    TellPlayers(Opcode::EStageCrossPush, push, userId);
    return "";
}

std::string PartyMatch::Fall(const std::string& userId, const Protos::EStageOutRequest& request) {
    std::string why = WhyNot(userId, request.StageIndex, stage_ && stage_->CanFall());
    if (!why.empty())
        return why;
    // They stay in people but no longer count as playing, which may decide the stage at the next
    // Play.
    stage_->Find(userId)->state = PartyStage::Contestant::Out;
    Protos::EStageOutPush push;
    push.UserID = userId;
    TellPlayers(Opcode::EStageOutPush, push, userId);
    return "";
}

// Toy guns tell of hits as in any room.
void PartyMatch::See(const std::string& userId, const std::string& key, const std::string& value) {
    if (key != "MoxWeaponHitUserSyncChange" || phase_ != Playing || now_ < started_ + countIn)
        return;
    // A value that can't be parsed becomes an empty hit, which names nobody and is dropped below.
    auto hit = Protos::MoxFpsHitSync::Parse(value).value_or(Protos::MoxFpsHitSync());
    auto *who = stage_->Find(userId), *whom = stage_->Find(hit.Hitplayerid);
    // Comparing teams also rules out hitting oneself.
    if (who && whom && who->team != whom->team)
        stage_->Hit(*who, *whom);
}

// The others hear it as if he weren't ready any more, and forget him.
void PartyMatch::Gone(const std::string& userId) {
    // Otherwise the stage would go on waiting for them. While loading there is no stage to take
    // them from.
    if (stage_)
        std::erase_if(stage_->people, [&](const auto& who) { return who.id == userId; });
    Protos::EPreparePush push;
    push.UserId = userId;
    TellPlayers(Opcode::EPreparePush, push, userId);
}
