// Scores: what people reached in games of the rooms, by the guid of each one's ranking. Their best round counts.
#include "engine/data/Encode.h"
#include "engine/data/Yaml.h"
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

#include <algorithm>

using engine::Files;

static int BestOf(const Account& user, const std::string& guid) {
    const Json& scores = user.kept["scores"];
    return scores.Has(guid) ? scores[guid].AsInt() : -1;
}

static Json Ranking(const Question& question) {
    std::string guid = question["guid"];
    List<Shared<Account>> players;
    for (const auto& user : World::Get().people)
        if (BestOf(*user, guid) >= 0)
            players.push_back(user);
    std::ranges::sort(players, std::greater(),
                      [&](const auto& user) { return BestOf(*user, guid); });
    constexpr int most = 50;
    Json list = Json::Array();
    Json reply = Json::Object({{"user_rank", -1}});
    for (int rank = 1; const auto& user : players) {
        if (rank <= most)
            list.Append(Json::Object({{"user_rank", rank},
                                      {"user_score", BestOf(*user, guid)},
                                      {"master", user->user_base}}));
        if (user == question.account) {
            reply.Set("user_rank", rank);
            reply.Set("user_score", BestOf(*user, guid));
        }
        ++rank;
    }
    reply.Set("rank_list", list);
    return reply;
}

static std::string Salt() {
    auto text = Files::Read(Files::ContentFolder() + "/settings.yaml");
    auto settings = text ? engine::Yaml::Parse(*text, "settings") : engine::Failure(text.error());
    return settings ? (*settings)["score_salt"].AsText() : "";
}

static Json Play(const Question& question) {
    std::string guid = question["guid"];
    int score = engine::ToInt(question["score"]);
    std::string signed_ =
        Format("{0}#{1}#{2}{3}", guid, question["score"], question["time"], Salt());
    if (engine::ToHex(engine::Md5(signed_)) != question["sign"] || score < 0)
        return Refuse("1", "This score is not signed");
    Account& user = *question.account;
    Json scores = user.kept.Has("scores") ? user.kept["scores"] : Json::Object();
    scores.Set(guid, std::max(score, BestOf(user, guid)));
    user.kept.Set("scores", scores);
    World::SaveSoon();
    return Json::Object();
}

const Answers::List scoreAnswers = {{"play/basketballRank", &Ranking},
                                    {"play/basketballPlay", &Play}};
