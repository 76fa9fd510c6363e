/*
 * Runs a singing game as one chain of coroutines: in each round a song is chosen, one client leads
 * it, the first to grab it sings, and a score below 40 costs one of two lives. What clients send
 * only sets have_, isLed_, singer_ and score_, which the waits look at; each of these waits has a
 * time limit, so a silent client can't hold up the game. Companions take seats and grab through
 * the same requests as people, but the server sings for them line by line and draws their score.
 * Tell keeps each event, so that Fill can show the game to who comes in later.
 */
#include "localserver/games/SingingInTurns.h"

#include "localserver/Figures.h"
#include "localserver/SongBook.h"
#include "localserver/World.h"
#include "localserver/games/StageScene.h"
#include "proto/clients.pb.h"

#include <algorithm>
#include <cmath>

static constexpr std::size_t people = 6;
static constexpr int lives = 2, rounds = 12, enough = 40; // points, of 100
// In seconds. Clients count down from three before a round and before one may grab.
static constexpr double beginning = 2, countdown = 3, loading = 8, grabbing = 6, late = 5,
                        between = 4;

static const engine::Yaml& Stage() { return GamesFile()["singing-in-turns"]; }

// In front of the stage, which they look at.
static std::vector<Chair> Places() {
    const engine::Vector3 stage = PointsIn(Stage()["stage"]).front();
    std::vector<Chair> places;
    for (engine::Vector3 place : PointsIn(Stage()["places"])) {
        engine::Vector3 way = stage - place;
        // The angle about the upright axis, with 0 along z: a stage 5 away along z gives atan2(0,
        // 5), 0 degrees, and one along x gives atan2(5, 0), 90 degrees.
        places.push_back({place, std::atan2(way.x, way.z) * engine::RadiansToDegrees});
    }
    return places;
}

SingingInTurns::SingingInTurns(const std::string& roomId) : TableGame(roomId, people, Places()) {
    using namespace Protos;
    Answer<GPrepareRequest, GPrepareResponse>(
        Opcode::GPrepareRequest, [this](const std::string& userId, const auto& request, auto&) {
            return request.Ready ? TakeSeat(userId, request.Sit) : GetReady(userId, false);
        });
    Answer<GrabRequest, GrabResponse>(
        Opcode::GrabRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            // Being too slow is no refusal: the returned string is empty either way, and Status
            // says whether this user has the song.
            response.GrabId = request.GrabId;
            response.Status = IsGrabbed(userId, request.GrabId);
            return "";
        });
    Note<GSongDownloadNotify>(Opcode::GSongDownloadNotify,
                              [this](const std::string& userId, const auto& notify) {
                                  // A download that ends only after the next song was chosen must
                                  // not make its owner a leader.
                                  if (notify.SongId == song_.SongId)
                                      have_.insert(userId);
                              });
    Note<GSongLeadSingNotify>(Opcode::GSongLeadSingNotify,
                              [this](const std::string&, const auto& notify) {
                                  isLed_ |= notify.SongId == song_.SongId;
                              });
    Note<GrabResultNotify>(Opcode::GrabResultNotify,
                           [this](const std::string& userId, const auto& notify) {
                               // Only the singer's own score for this round counts. score_ is
                               // optional, so a score of 0 ends Sing's wait as well.
                               if (userId == singer_ && notify.GrabId == round_)
                                   score_ = notify.Score;
                           });
}

// -- How it goes -----------------------------------------------------------------------------------------------------

Course SingingInTurns::Run() {
    events_.clear();
    round_ = 0;
    songs_.clear();
    for (const Player& player : players_) {
        Protos::GUser& singer = singers_[player.id];
        singer.UserId = player.id;
        singer.Sit = player.seat;
        singer.Hp = lives;
    }
    Protos::GGameStartPush start;
    start.Hp = lives;
    TellPlayers(Opcode::GGameStartPush, start);
    Tell(GameBegins, In());
    co_await Course::Wait{beginning};
    // Companions don't keep a game going: it ends after 12 rounds or once no person with a life is
    // waited for.
    while (round_ < rounds && IsAnyoneIn()) {
        ++round_;
        co_await Round();
    }
    Tell(GameEnds, {});
    Finish();
}

Course SingingInTurns::Round() {
    ChooseSong();
    Tell(RoundBegins, In());
    co_await Course::Wait{countdown};
    // With the countdown, clients have up to 11 seconds to load the song; the first who has it
    // ends the wait.
    co_await Course::Wait{loading, [this] { return !Leader().empty(); }};
    // Kept for the whole round, because Leader may name someone else as soon as another download
    // is done.
    const std::string leader = Leader();
    if (leader.empty()) // nobody would hear anything
        co_return;
    co_await Lead(leader);
    co_await Grab();
    if (singer_.empty())
        co_await Course::Wait{between};
    else
        co_await Sing(singer_);
}

Course SingingInTurns::Lead(std::string userId) {
    isLed_ = false;
    Tell(LeadBegins, {userId});
    // A part of 20000 milliseconds gets 25 seconds, and less if the song has been led or the
    // leader is no longer waited for.
    co_await Course::Wait{double(song_.EndTime) / 1000 + late,
                          [this, userId] { return isLed_ || !IsWaitedFor(userId); }};
    Tell(LeadEnds, {userId});
}

Course SingingInTurns::Grab() {
    singer_.clear();
    isGrabOpen_ = true;
    Tell(GrabOpens, In());
    GrabAsCompanions();
    // 10 seconds in all. Companions try 6 to 14 seconds after the opening, so some of their grabs
    // come too late even if nobody else wants the song.
    co_await Course::Wait{countdown + grabbing + 1, [this] { return !singer_.empty(); }};
    isGrabOpen_ = false;
    Tell(Grabbed, singer_.empty() ? People() : People{singer_});
    co_await Course::Wait{1};
}

Course SingingInTurns::Sing(std::string userId) {
    score_.reset();
    Tell(SingBegins, {userId});
    if (company_.Find(userId))
        co_await SingAsCompanion(userId);
    else
        co_await Course::Wait{double(song_.EndTime) / 1000 + late,
                              [this, userId] { return score_ || !IsWaitedFor(userId); }};
    // Who sends no score in time, or leaves, gets 0 and so loses a life.
    Judge(userId, score_.value_or(0));
    co_await Course::Wait{between};
}

void SingingInTurns::Judge(const std::string& userId, std::uint32_t score) {
    Protos::GUser& singer = singers_[userId];
    // 40 is enough and 39 costs a life. Only singers with Hp above 0 can grab, so it doesn't go
    // below 0.
    const bool isGood = score >= enough;
    singer.Score.push_back(std::min(score, 100u));
    if (!isGood)
        --singer.Hp;
    Protos::GEvent event;
    Protos::GrabResultPush& result = event.GrabResult.Make();
    result.GrabId = round_;
    result.UserId = userId;
    result.Score = score;
    result.Status = isGood;
    result.Dead = singer.Hp == 0;
    event.RoundResult.Make().Round = round_;
    event.RoundResult->Users = Singers();
    Tell(RoundEnds, {userId}, event);
}

void SingingInTurns::Finish() {
    Protos::GGameFinishPush push;
    push.Round = round_;
    push.Users = Singers();
    TellRoom(Opcode::GGameFinishPush, push);
    singers_.clear();
    events_.clear();
    isGrabOpen_ = false; // all may have left in the middle of it
}

// -- Songs and singers -----------------------------------------------------------------------------------------------

void SingingInTurns::ChooseSong() {
    // No song comes twice until all have been sung; Run empties the list, so each game starts with
    // the whole book.
    if (songs_.empty())
        songs_ = SongBook::Names();
    auto chosen = songs_.begin() + Random(0, int(songs_.size()) - 1);
    words_ = SongBook::Read(*chosen);
    auto [begin, end] = SongBook::BestPart(words_);
    song_ = {};
    song_.SongId = *chosen;
    song_.SongName = words_["ti"].AsText();
    song_.SingerName = words_["ar"].AsText();
    // A length, not a place in the song: a part from 30000 to 55000 gives 25000 milliseconds.
    song_.EndTime = end - begin;
    songs_.erase(chosen);
    have_.clear();
}

std::vector<Protos::GUser> SingingInTurns::Singers() const {
    std::vector<Protos::GUser> all;
    for (const auto& [id, singer] : singers_)
        all.push_back(singer);
    std::ranges::sort(all, {}, &Protos::GUser::Sit);
    return all;
}
SingingInTurns::People SingingInTurns::In() const {
    People in;
    for (const Protos::GUser& singer : Singers())
        if (singer.Hp > 0)
            in.push_back(singer.UserId);
    return in;
}
bool SingingInTurns::IsAnyoneIn() {
    return std::ranges::any_of(
        In(), [&](const std::string& id) { return !company_.Find(id) && IsWaitedFor(id); });
}

// Another one each time.
std::string SingingInTurns::Leader() const {
    People able;
    for (const Protos::GUser& singer : Singers())
        if (have_.contains(singer.UserId) && IsHere(singer.UserId))
            able.push_back(singer.UserId);
    // Someone without lives may lead too, as Hp isn't asked. With three who are able, round 4
    // gives 4 % 3 = 1, the second by seat, and round 5 the third.
    return able.empty() ? "" : able[round_ % able.size()];
}

bool SingingInTurns::IsGrabbed(const std::string& userId, std::uint32_t round) {
    auto singer = singers_.find(userId);
    // The first valid grab wins. If the winner asks again the answer is still yes, but nothing is
    // counted twice.
    if (!isGrabOpen_ || round != round_ || !singer_.empty() || singer == singers_.end() ||
        singer->second.Hp == 0)
        return singer_ == userId && round == round_;
    singer_ = userId;
    ++singer->second.GrabNum;
    ++singer->second.GrabNumSuccess;
    return true;
}

// -- The server's own ------------------------------------------------------------------------------------------------

void SingingInTurns::Prepare(const std::string& companion) {
    Protos::GPrepareRequest request;
    request.Ready = true;
    // Sent as a client's request would be, so companions and people get their seats by the same
    // handler.
    Rooms::Get().Act(companion, Opcode::GPrepareRequest, request);
}

// Slowly enough for others to be faster.
void SingingInTurns::GrabAsCompanions() {
    // The round goes along by value: a grab that fires when another round has begun carries the
    // old number and is refused.
    for (const std::string& id : In())
        if (company_.Find(id))
            After(countdown + Random(30, 110) / 10., [id, round = round_] {
                Protos::GrabRequest request;
                request.GrabId = round;
                request.UserId = id;
                Rooms::Get().Act(id, Opcode::GrabRequest, request);
            });
}

template <class M>
static void Share(const std::string& own, const char* key, const M& message) {
    Figures::Share(own, key, message.Serialize());
}

Course SingingInTurns::SingAsCompanion(std::string own) {
    const engine::Vector3 stage = PointsIn(Stage()["stage"]).front();
    company_.Find(own)->Stand(stage, 0, "sing_ballad");
    Protos::OpenKRCPlane panel;
    panel.IsOpen = true;
    panel.Songer = song_.SongName;
    panel.Singer = song_.SingerName;
    Share(own, "OpenKRCPlane", panel);
    const Json lines = words_["lines"];
    auto [begin, end] = SongBook::BestPart(words_);
    for (int i = 0; i < int(lines.Size()); ++i) {
        const int from = lines[i]["begin_time"].AsInt(), lasts = lines[i]["duration"].AsInt();
        if (from < begin || from >= end)
            continue;
        Protos::KRCSync words;
        words.Mid = lines[i]["content"].AsText();
        Share(own, "KRCSync", words);
        // Only the lines' own lengths are waited for; pauses between them are skipped.
        co_await Course::Wait{lasts / 1000.};
    }
    Share(own, "OpenKRCPlane", Protos::OpenKRCPlane());
    // The companion may have left during the waits, so it is looked up again.
    if (company_.Find(own))
        TakePlace(own);
    // A companion can lose a life like anyone else: 25 to 39 cost one, 40 to 98 don't.
    score_ = std::uint32_t(Random(25, 98));
}

// -- What people are told --------------------------------------------------------------------------------------------

void SingingInTurns::Tell(Topic topic, const People& users, Protos::GEvent event) {
    event.Topic = topic;
    event.Users = users;
    event.CreateTime = Now();
    event.Round = round_;
    event.Song = song_;
    // The lives as they are at this moment: Judge takes one away before it calls this, so
    // RoundEnds shows the new number.
    for (const auto& [id, singer] : singers_)
        event.UsersHp[id] = singer.Hp;
    events_.push_back(event);
    Protos::GEventPush push;
    push.E = event;
    TellRoom(Opcode::GEventPush, push);
}

void SingingInTurns::TellSeat(const Player& player, bool isReady) {
    Protos::GPreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    TellRoom(Opcode::GPreparePush, push, player.id);
}

void SingingInTurns::Fill(Protos::RoomInfo& snapshot, const std::string&) const {
    Protos::GrabSingInfo& game = snapshot.GrabSing.Make();
    game.Status = isPlaying_;
    game.Round = round_;
    game.Events = events_;
    game.Song = song_;
    game.Setting["Player"] = people;
    for (const Player& player : players_) {
        auto singer = singers_.find(player.id);
        Protos::GUser& user = game.Users.emplace_back();
        // This replaces the whole entry, so the id, the seat and Offline are set after it. Who has
        // no entry in singers_ gets just these.
        if (singer != singers_.end())
            user = singer->second;
        user.UserId = player.id;
        user.Sit = player.seat;
        user.Offline = !Rooms::Get().IsOnline(player.id);
    }
    std::ranges::sort(game.Users, {}, &Protos::GUser::Sit); // as in the rounds' results
}
