// Scores: what people reached in games of the rooms, by the guid of each one's ranking. Their best round counts.
#include "engine/data/Encode.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/World.h"

#include <algorithm>

// Ranks people by a number that the caller's function finds for each account, and keeps the scores
// that the ranking of a game reads. Accounts without a number are left out, and the caller's field
// name carries the number in the reply. Playing and ranking both ask BestOf, so a new round is
// measured against the same score that the list shows.
Json RankingOf(const Question& question, const char* field,
               const std::function<std::optional<int>(const Account&)>& value, Best best) {
    std::vector<Shared<Account>> players;
    for (const auto& user : World::Get().people)
        if (value(*user))
            players.push_back(user);
    players = GreatestFirst(players, [&](const auto& user) {
        return best == Best::Most ? *value(*user) : -*value(*user);
    });
    constexpr int most = 50;
    Json list = Json::Array();
    // This -1 stays when the asking user has no number.
    Json reply = Json::Object({{"user_rank", -1}});
    // The loop goes on past the last listed rank to find the asking user: someone at 73 gets
    // user_rank 73 without being in the list. Equal numbers still get different ranks.
    for (int rank = 1; const auto& user : players) {
        const int reached = *value(*user);
        if (rank <= most)
            list.Append(
                Json::Object({{"user_rank", rank}, {field, reached}, {"master", user->user_base}}));
        if (user == question.account)
            reply.Set("user_rank", rank).Set(field, reached);
        ++rank;
    }
    reply.Set("rank_list", list);
    return reply;
}

std::optional<int> ReachedBefore(const char* game, const Account& user) {
    // An empty text counts as no score, which differs from a score of 0.
    const auto& reached = WorldFile()[game][user.user_base["nickname"].AsText()];
    return reached.AsText().empty() ? std::nullopt : std::optional(engine::ToInt(reached.AsText()));
}

static std::optional<int> BestOf(const Account& user, const std::string& guid) {
    const Json& scores = user.kept["scores"];
    // The number under "throwers" hangs on the nickname, not on the guid. It therefore stands in
    // for each guid until a score is kept for that one.
    return scores.Has(guid) ? std::optional(scores[guid].AsInt()) : ReachedBefore("throwers", user);
}

static Json Ranking(const Question& question) {
    return RankingOf(question, "user_score",
                     [guid = question["guid"]](const Account& user) { return BestOf(user, guid); });
}

static Json Play(const Question& question) {
    std::string guid = question["guid"];
    int score = engine::ToInt(question["score"]);
    // The score goes in as the text that was sent, not as the parsed number, since "07" and "7"
    // give different sums. Guid g, score 12 and time 99 make "g#12#99", with the salt right behind
    // it.
    std::string signed_ = Format("{0}#{1}#{2}{3}", guid, question["score"], question["time"],
                                 Answers::Setting("score_salt"));
    if (engine::ToHex(engine::Md5(signed_)) != question["sign"] || score < 0)
        return Refuse("1", "This score is not signed");
    Account& user = *question.account;
    Json scores = user.kept.Has("scores") ? user.kept["scores"] : Json::Object();
    // A worse round changes nothing: 9 after a best of 12 stores 12 again. The first round for a
    // guid is also compared with the number from the world file.
    scores.Set(guid, std::max(score, BestOf(user, guid).value_or(0)));
    user.kept.Set("scores", scores);
    World::SaveSoon();
    return Json::Object();
}

const Answers::List scoreAnswers = {{"play/basketballRank", &Ranking},
                                    {"play/basketballPlay", &Play}};
