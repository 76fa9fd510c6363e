/*
 * Runs a knock-out race as a cycle of phases, Waits, Runs and Over, driven by the clock and by
 * what clients report. Begin schedules StartStage, Cross records who is through, and Play calls
 * EndStage once time is up or those still in have crossed. EndStage then schedules either the next
 * StartStage or Finish, which resets the state for another race. crossed_ belongs to one stage and
 * is emptied at its start, while out_ grows over the whole race and decides who runs on.
 */
#include "localserver/games/ObstacleRace.h"

#include "config/tables/BuiltInTables.h"
#include "localserver/Accounts.h"
#include "localserver/Crowd.h"
#include "localserver/games/RaceRuns.h"

#include <algorithm>

static constexpr std::size_t people = 9, robots = 7; // a client runs no more of them
// In seconds. After a stage clients show who has passed, and load the next course.
static constexpr double limit = 300, afterFirst = 30, farewell = 9, loading = 7;

static const auto& Courses() { return RaceRuns::Courses(); }
// The prefix must match the ids that InviteOne makes up, as nothing else tells robots from people.
static bool IsRobot(const std::string& userId) { return userId.starts_with("sugar:"); }

ObstacleRace::ObstacleRace(const std::string& roomId) : Game(roomId, people) {
    using namespace Protos;
    Answer<MPrepareRequest, MPrepareResponse>(
        Opcode::MPrepareRequest,
        [this](const std::string& userId, const auto& request, auto& response) {
            std::string why = GetReady(userId, request.Ready);
            // Looked up after GetReady, so the answer carries the seat as that call left it; 0
            // means the sender has none.
            response.Sit = Find(userId) ? Find(userId)->seat : 0;
            return why;
        });
    Answer<MStageCrossRequest, MStageCrossResponse>(
        Opcode::MStageCrossRequest, [this](const std::string& userId, const auto&, auto& response) {
            return Cross(userId, response);
        });
}

void ObstacleRace::Fill(Protos::RoomInfo& snapshot, const std::string&) const {
    Protos::SugarManInfo& race = snapshot.SugarMan.Make();
    race.Status = isPlaying_;
    race.Round = stage_;
    // DurationStageFinish is 9 + 7 = 16 seconds, the same sum that EndStage waits before another
    // stage.
    race.Setting = {{"Player", std::uint32_t(people)},
                    {"StageMax", std::uint32_t(Courses().size())},
                    {"DurationStageLimit", std::uint32_t(limit)},
                    {"DurationFirstPass", std::uint32_t(afterFirst)},
                    {"DurationStageFinish", std::uint32_t(farewell + loading)}};
    for (const Player& player : players_) {
        Protos::MUser& user = race.Users.emplace_back();
        user.UserId = player.id;
        user.Sit = player.seat;
        user.Status = out_.contains(player.id);
    }
    Protos::MStage& stage = race.Stage.Make();
    stage.StageIndex = stage_;
    const unsigned runs = Manners::AreStrange() ? 2 : 1;
    stage.StageStatus = phase_ == Runs ? runs : 0; // in between, the next one has yet to begin
    // Clamped at 0, because until_ may already have passed and a negative double has no defined
    // conversion to an unsigned number.
    stage.StageLeftTime = std::uint32_t(std::max(until_ - now_, 0.));
    stage.StageUsers = Running();
    for (const auto& [userId, place] : crossed_)
        stage.StageCrossUsers[userId] = place;
    for (const std::string& course : Courses())
        race.StageRoom.emplace_back().RoomId = course;
}

// Whoever wants to race again needn't wait until the others have seen the result.
bool ObstacleRace::IsDecided() const {
    // Mirrors the test in EndStage that schedules another stage. Change both together, or a
    // newcomer's Enter could finish a race that still goes on.
    return phase_ == Over && (stage_ == Courses().size() || !IsAnyoneIn());
}
std::string ObstacleRace::WhyNotIn(const std::string& userId) const {
    return IsDecided() ? "" : Game::WhyNotIn(userId);
}
void ObstacleRace::Enter(const std::string&) {
    if (IsDecided())
        Finish();
}

// -- Before it begins ------------------------------------------------------------------------------------------------

bool ObstacleRace::IsOwn(const std::string& userId) { return IsRobot(userId); }

std::size_t ObstacleRace::Needed() const {
    const auto own = std::size_t(std::ranges::count_if(players_, IsRobot, &Player::id));
    // One person gets 1 + 7 = 8 seats filled; two would make 9, and from three on the sum is cut
    // to 9, so people take the place of robots.
    return std::min(players_.size() - own + robots, people);
}

// Each on a link of its own. If one doesn't come, the next client is asked for another.
void ObstacleRace::InviteOne() {
    std::vector<std::string> hosts;
    for (const Player& one : players_)
        if (!IsRobot(one.id))
            hosts.push_back(one.id);
    // Robots need a client to run them, and the remainder below would divide by zero.
    if (hosts.empty())
        return;
    constexpr int known = 1000; // of the crowd
    auto person = Crowd::ById(Crowd::FanNumber(Random(0, known)));
    Protos::MRobotCreatePush push;
    // The count goes on from race to race, so a robot asked for later doesn't get the id of an
    // earlier one in this room.
    push.RobotId = Format("sugar:{0}.{1}", room_, ++robots_);
    push.Nickname = person->user_base["nickname"].AsText();
    push.Avatar = person->user_base["avatar"].AsText();
    push.Gender = ToText(person->user_mould["mould_gender"].AsInt());
    push.MouldData = person->user_mould.Write();
    // Hosts take turns by the number just raised: with two of them, robot 1 goes to the second,
    // robot 2 to the first, robot 3 to the second again.
    Tell(hosts[std::size_t(robots_) % hosts.size()], Opcode::MRobotCreatePush, push);
}

Protos::MPreparePush ObstacleRace::AboutSeat(const Player& player, bool isReady) const {
    Protos::MPreparePush push;
    push.UserId = player.id;
    push.Sit = player.seat;
    push.Ready = isReady;
    if (auto runs = runs_.find(player.id); runs != runs_.end())
        push.StageLines = runs->second;
    return push;
}

void ObstacleRace::Seated(const Player& player, bool isReady) {
    // A run belongs to one seat, since RaceRuns places the start by it. It is dropped at each
    // change and drawn anew before AboutSeat below copies it into the message.
    runs_.erase(player.id);
    // Some robots come without a recorded run.
    const bool isFirstRun = Manners::AreStrange() && player.seat % 2 == 0;
    if (isReady && IsRobot(player.id) && !isFirstRun)
        for (const std::string& course : Courses())
            runs_[player.id][course] = RaceRuns::Run(course, player.seat);
    TellRoom(Opcode::MPreparePush, AboutSeat(player, isReady), player.id);
    if (!isReady || IsRobot(player.id))
        return;
    for (const Player& other : players_) // clients learn only from these messages how robots run
        if (IsRobot(other.id))
            Tell(player.id, Opcode::MPreparePush, AboutSeat(other, true));
}

void ObstacleRace::Begin() {
    // StartStage raises this to 1 a second later. Until then phase_ is still Waits, so Cross turns
    // reports away.
    stage_ = 0;
    out_.clear();
    TellPlayers(Opcode::MGameStartPush, Protos::MGameStartPush());
    After(1, [this] { StartStage(); });
}

// -- A stage ---------------------------------------------------------------------------------------------------------

std::vector<std::string> ObstacleRace::Running() const {
    std::vector<std::string> running;
    for (const Player& player : players_)
        if (!out_.contains(player.id))
            running.push_back(player.id);
    return running;
}

void ObstacleRace::StartStage() {
    ++stage_;
    phase_ = Runs;
    // Places are counted from the size of this map, so it must be empty before the first report of
    // a stage.
    crossed_.clear();
    began_ = now_;
    until_ = now_ + limit;
    Protos::MStageStartPush push;
    push.StageIndex = stage_;
    push.StageUsers = Running();
    push.StageLeftTime = std::uint32_t(limit);
    TellPlayers(Opcode::MStageStartPush, push);
}

std::string ObstacleRace::Cross(const std::string& userId, Protos::MStageCrossResponse& response) {
    if (!isPlaying_ || phase_ != Runs || !Find(userId) || out_.contains(userId))
        return "You don't run now";
    bool isNew = !crossed_.contains(userId);
    // The size is read before the entry goes in: the first gets 0 + 1 = 1, the next 2. Somebody
    // who reports again keeps the place they had.
    if (isNew)
        crossed_.emplace(userId, std::uint32_t(crossed_.size() + 1));
    response.CrossIndex = crossed_[userId];
    response.CrossTime = std::uint32_t(now_ - began_);
    // The first one through leaves the others 30 seconds, but never more than the stage had left:
    // crossing after 100 seconds ends it at 130, crossing after 280 leaves it at 300. If the first
    // reports again at 110, the minimum of 130 and 140 still holds.
    if (response.CrossIndex == 1)
        until_ = std::min(until_, now_ + afterFirst);
    if (!isNew)
        return Manners::AreStrange() ? "You are through already" : "";
    Protos::MStageCrossPush push;
    push.UserID = userId;
    push.StageIndex = stage_;
    push.CrossIndex = response.CrossIndex;
    push.CrossTime = response.CrossTime;
    TellPlayers(Opcode::MStageCrossPush, push, userId);
    return "";
}

bool ObstacleRace::IsAnyoneIn() const {
    return std::ranges::any_of(
        players_, [&](const Player& one) { return !IsRobot(one.id) && !out_.contains(one.id); });
}

void ObstacleRace::Play(double) {
    // Robots don't race on by themselves. In phase Over the timer set by EndStage finishes the
    // race instead, which leaves people time to see the result.
    if (!IsAnyoneIn() && phase_ != Over)
        return Finish();
    auto isThrough = [&](const std::string& id) { return crossed_.contains(id); };
    // Robots count here too, so a stage may wait for a slow one until time is up.
    if (phase_ == Runs && (now_ > until_ || std::ranges::all_of(Running(), isThrough)))
        EndStage();
}

void ObstacleRace::EndStage() {
    phase_ = Over;
    Protos::MStageFinishPush push;
    push.StageIndex = stage_;
    // Taken before anybody is added to out_, so the message still names those who fail in this
    // stage.
    push.StageUsers = Running();
    for (const auto& [userId, place] : crossed_)
        push.StageCrossUsers[userId] = place;
    // Running returns a list of its own, so out_ can grow inside the loop without disturbing it.
    for (const std::string& userId : Running())
        if (!crossed_.contains(userId))
            out_.insert(userId);
    TellPlayers(Opcode::MStageFinishPush, push);
    if (stage_ == Courses().size())
        GivePrizes();
    // After the last course, or with no person left in, nothing has to load and 9 seconds do
    // instead of 16.
    if (stage_ < Courses().size() && IsAnyoneIn())
        After(farewell + loading, [this] { StartStage(); });
    else
        After(farewell, [this] { Finish(); });
}

// As the last page of the race tells them.
void ObstacleRace::GivePrizes() const {
    constexpr const char* thisGame = "200";
    const Json tables = BuiltInTables().value();
    // Called after the last stage only, while crossed_ still holds its places. Each finisher is
    // held against each row of the table, and finishers without an account are passed over.
    for (const Json& prize : tables["vantor_game_reward"].Items())
        for (const auto& [userId, place] : crossed_) {
            auto account = Accounts::ById(userId);
            Json reply = Json::Object(); // clients ask for it themselves
            if (account && prize["game_type"].AsText() == thisGame &&
                prize["game_rank"].AsText() == ToText(place))
                account->Give(reply, prize["reward_jb"].AsInt(), 0);
        }
}

// Dropping runs_ means that robots get new ones from Seated before they race again.
void ObstacleRace::Finish() {
    TellPlayers(Opcode::MGameFinishPush, Protos::MGameFinishPush());
    phase_ = Waits;
    stage_ = 0;
    crossed_.clear();
    out_.clear();
    runs_.clear();
    End();
}

// Their place in this stage stays.
void ObstacleRace::Gone(const std::string& userId) {
    // Seat and readiness keep their defaults, which tells clients that the seat is free. crossed_
    // isn't touched, so later places don't move up.
    Protos::MPreparePush push;
    push.UserId = userId;
    TellPlayers(Opcode::MPreparePush, push);
}
