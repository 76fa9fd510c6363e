// Parkour: how far people are in the levels of a room, and how they did in endless runs.
#include "engine/data/Encode.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/World.h"

// Keeps two records in an account, each a map from a room's id to that person's own data: the
// levels open to them, with stars and times, and their best value under each rank. Passing a level
// writes to both, since PassLevel hands its time on to NoteRun, while EndRun writes to the runs
// alone. Both want a signed request before they change anything. Ranking reads the runs back
// through a function that it gives to RankingOf.
constexpr const char *Levels = "parkour levels", *Runs = "parkour runs";

// The signed text is each field's value with a "#" after it, in the order given, then the time and
// the salt. Values 3, 2 and 40 at time 100 make "3#2#40#100" and the salt. The order in the
// caller's list is therefore part of the check and can't be changed on one side alone.
static bool IsSigned(const Question& question, const std::vector<const char*>& fields) {
    std::string text;
    for (const char* field : fields)
        text += question[field] + "#";
    text += question["time"] + Answers::Setting("parkour_salt");
    return engine::ToHex(engine::Md5(text)) == question["sign"];
}
static Json NotSigned() { return Refuse("1", "This record is not signed"); }

// Of that room; what is kept under `name` has one for each.
static Json Of(const Account& user, const char* name, const std::string& room) {
    return user.kept[name].Has(room) ? user.kept[name][room] : Json::Object();
}
// Replaces the record of this one room and puts the whole map back, so other rooms under the same
// name stay as they were. It also asks for the save, so callers needn't.
static void Keep(Account& user, const char* name, const std::string& room, const Json& record) {
    Json all = user.kept.Has(name) ? user.kept[name] : Json::Object();
    user.kept.Set(name, all.Set(room, record));
    World::SaveSoon();
}

// -- Levels ------------------------------------------------------------------------------------------------------------

static Json Level(int level, int star, int time) {
    return Json::Object({{"stage_id", ToText(level)}, {"star", star}, {"use_time", time}});
}

// Where nothing is kept yet, level 1 is open without stars. Asking for it stores nothing; it is
// PassLevel that builds the first kept list from it.
static Json LevelsOf(const Account& user, const std::string& room) {
    Json levels = Of(user, Levels, room);
    return levels.Has("stage_id")
               ? levels
               : Json::Object({{"stage_id", "1"}, {"stage_list", Json::Array({Level(1, 0, 0)})}});
}

static Json ListLevels(const Question& question) {
    return LevelsOf(*question.account, question["room_id"]);
}

static Json PassLevel(const Question& question) {
    if (!IsSigned(question, {"stage_id", "star", "use_time"}))
        return NotSigned();
    Account& user = *question.account;
    const std::string room = question["room_id"];
    const Json levels = LevelsOf(user, room);
    // The last level in the list is open but not passed yet, so the length of the list is also the
    // highest level that may be passed.
    const int passed = engine::ToInt(question["stage_id"]), open = int(levels["stage_list"].Size());
    const int star = engine::ToInt(question["star"]), time = engine::ToInt(question["use_time"]);
    if (passed < 1 || passed > open || star < 1 || star > 3 || time < 0)
        return Refuse("2", "This level isn't open yet");
    // Stars never go down, but the time is that of the latest pass: 3 stars in 40 seconds, then 1
    // star in 55, is kept as 3 and 55. The best time is held by NoteRun.
    Json list = Json::Array();
    for (int level = 1; const Json& known : levels["stage_list"].Items())
        list.Append(level++ == passed ? Level(passed, std::max(star, known["star"].AsInt()), time)
                                      : known);
    // With four levels listed, passing the fourth adds a fifth without stars, while passing the
    // second again adds none.
    if (passed == open)
        list.Append(Level(open + 1, 0, 0));
    Keep(user, Levels, room,
         Json::Object({{"stage_id", ToText(int(list.Size()))}, {"stage_list", list}}));
    // Ranking puts the same key together from source "3" and the stage, so both places have to
    // change together.
    NoteRun(user, room, "3#" + ToText(passed), time);
    return Json::Object();
}

// -- Runs --------------------------------------------------------------------------------------------------------------

constexpr const char* Farthest = "2"; // all other ranks are of times

// A first value is compared with itself and so kept as it is. After that, 30 and then 45 leave 45
// under rank "2", where more is better, and 30 under the others.
void NoteRun(Account& user, const std::string& roomId, const std::string& rank, int value) {
    Json runs = Of(user, Runs, roomId);
    const int best = runs.Has(rank) ? runs[rank].AsInt() : value;
    Keep(user, Runs, roomId,
         runs.Set(rank, rank == Farthest ? std::max(best, value) : std::min(best, value)));
}

static Json EndRun(const Question& question) {
    if (!IsSigned(question, {"room_id", "pos_id", "use_time"}))
        return NotSigned();
    // The source that the client names is the rank itself. It also decides which field holds the
    // value: the position for "2", the time for the rest.
    NoteRun(*question.account, question["room_id"], question["source"],
            engine::ToInt(question[question["source"] == Farthest ? "pos_id" : "use_time"]));
    return Json::Object();
}

static Json Ranking(const Question& question) {
    const std::string room = question["room_id"], source = question["source"];
    const std::string rank = source == "3" ? source + "#" + question["stage_id"] : source;
    const bool isWay = rank == Farthest;
    // Who has no run of their own is looked up among the "runners" or "racers", and for levels has
    // no value at all. A 0 in its place would pass for the best time.
    auto value = [&](const Account& user) -> std::optional<int> {
        Json runs = Of(user, Runs, room);
        if (runs.Has(rank))
            return runs[rank].AsInt();
        return isWay         ? ReachedBefore("runners", user)
               : rank == "1" ? ReachedBefore("racers", user)
                             : std::nullopt;
    };
    return RankingOf(question, isWay ? "user_pos" : "user_time", value,
                     isWay ? Best::Most : Best::Least);
}

const Answers::List parkourAnswers = {{"room/getRoomPaokuStage", &ListLevels},
                                      {"room/roomPaokuStageRecord", &PassLevel},
                                      {"room/roomPaokuRecord", &EndRun},
                                      {"room/getRoomPaokuRank", &Ranking}};
