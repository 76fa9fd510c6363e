// SongLevels: the levels in which one hops to a song, and how far each person got in them. scripts/songways.py writes them.
#include "engine/data/Encode.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

#include <algorithm>

// Lists the levels with each person's own results and takes in the runs they play. Start hands out
// a token and notes the run, and End accepts a result only together with such a token, which it
// uses up, before it raises the best score. Like changes a mark in the same entry. What a person
// reached lies in the account under the first of these names, by level id, and open runs lie under
// the second; the levels themselves come from stored answers.
constexpr const char *Kept = "song levels", *Runs = "song runs"; // that haven't ended

static Json Levels(const Question& question) {
    return Answers::Read("game/musicGameList", question.account).value()["game_list"]["list"];
}
// Refers into the account's `kept`, so whoever goes on to change the entry copies it first. For a
// level not yet played it need not be an object, which is why End and Like start from an empty one
// then.
static const Json& Of(const Account& user, const std::string& level) {
    return user.kept[Kept][level];
}
static void Keep(Account& user, const std::string& level, const Json& about) {
    Json all = user.kept.Has(Kept) ? user.kept[Kept] : Json::Object();
    user.kept.Set(Kept, all.Set(level, about));
    World::SaveSoon();
}

static Json ListLevels(const Question& question) {
    Json rows = Json::Array();
    for (Json level : Levels(question).Items()) {
        // The level's own number of stars is raised by the asker's like alone: 12 becomes 13 for
        // one who likes it and stays 12 for others.
        const std::string id = level["game_id"].AsText();
        const Json& own = Of(*question.account, id);
        const int likes = own["liked"].AsInt();
        const Json* comments = World::Get().gameComments.Get(id);
        rows.Append(level.Set("pass_star", own["star"].AsInt())
                        .Set("pass_score", own["score"].AsInt())
                        .Set("is_stared", likes)
                        .Set("star_num", level["star_num"].AsInt() + likes)
                        .Set("comment_num", comments ? comments->Size() : 0));
    }
    return Json::Object({{"game_list", Page(question, rows)}});
}

// The id is looked for in the list first, so only that of a listed level becomes part of the path
// that is read.
static Json LevelOf(const Question& question) {
    for (const Json& level : Levels(question).Items())
        if (level["game_id"].AsText() == question["game_id"])
            return Answers::Read("game/musicGameData/" + question["game_id"]).value();
    return Refuse("404", "There is no such level");
}

static Json Start(const Question& question) {
    const std::string token = World::Get().NewId();
    Json runs = question.account->kept[Runs];
    if (!runs.IsObject())
        runs = Json::Object();
    // The token is part of the key, so several runs of one level can be open side by side.
    question.account->kept.Set(Runs, runs.Set(question["game_id"] + "#" + token, 1));
    return Json::Object({{"game_token", token}});
}

static Json End(const Question& question) {
    Account& user = *question.account;
    const std::string id = question["game_id"];
    auto text = engine::FromBase64(question["game_result"]);
    auto result = text ? Json::Parse(*text) : Result<Json>(engine::Failure(text.error()));
    Json runs = user.kept[Runs];
    // Remove works on a copy and tells whether the run was there. A result that can't be read
    // leaves the run open, and a token counts once.
    if (!result || !runs.Remove(id + "#" + question["game_token"]))
        return Refuse("1", "This run is not known");
    user.kept.Set(Runs, runs);
    const Json own = Of(user, id).IsObject() ? Of(user, id) : Json::Object();
    const int score = (*result)["pass_score"].AsInt(), star = (*result)["pass_star"].AsInt();
    // Must be worked out against the earlier entry; an equal score is no new best.
    const bool isBest = score > own["score"].AsInt();
    // Score and stars are raised apart from each other: 900 with 3 stars, then a run of 1000 with
    // 2, leaves 1000 and 3. Stars are held between 0 and 3 before they are kept.
    Keep(user, id,
         Json(own)
             .Set("score", std::max(score, own["score"].AsInt()))
             .Set("star", std::max(std::clamp(star, 0, 3), own["star"].AsInt())));

    const Json levels = Levels(question);
    auto now = std::ranges::find_if(
        levels.Items(), [&](const Json& level) { return level["game_id"].AsText() == id; });
    if (now == levels.Items().end())
        return Refuse("404", "There is no such level");
    // After the last level comes the first again: with 5 levels, index 4 gives 5 % 5 = 0.
    const auto next = std::size_t(now - levels.Items().begin() + 1) % levels.Size();
    const Json* comments = World::Get().gameComments.Get(id);
    return Json::Object(
        {{"game_end", Json::Object({{"pass_star", star},
                                    {"game_star", own["liked"].AsInt() ? 0 : 1},
                                    {"pass_score", score},
                                    {"stared", own["liked"].AsInt()},
                                    {"comment_num", comments ? comments->Size() : 0},
                                    {"pass_score_new", isBest ? 1 : 0},
                                    {"game_new", levels[next]}})}});
}

static Json Like(const Question& question) {
    const std::string id = question["game_id"];
    Json own = Of(*question.account, id).IsObject() ? Of(*question.account, id) : Json::Object();
    // This sets a mark and doesn't count, so liking twice changes nothing; any type but "1" takes
    // the like back. Score and stars stay, as they are in the copy.
    Keep(*question.account, id, own.Set("liked", question["type"] == "1" ? 1 : 0));
    return Json::Object();
}

const Answers::List songLevelAnswers = {{"game/musicGameList", &ListLevels},
                                        {"game/musicGameData", &LevelOf},
                                        {"game/musicGameStart", &Start},
                                        {"game/musicGameEnd", &End},
                                        {"game/musicGameStar", &Like}};
