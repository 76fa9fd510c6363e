// Rankings: who did best in a challenge, in a scene, with an avatar or with a film.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Ten people of the world, others for each challenge, and the one who asks behind them. Of scenes it is those who own one in
// which people just meet.
static Json Rank(const Question& question, const std::string& kind, const std::string& picture) {
    constexpr int places = 10;
    const auto& people = World::Get().people;
    constexpr int ordinary = 1;
    std::vector<Shared<Room>> rooms;
    for (const auto& room : World::Get().rooms)
        if (!room->is_home && room->room_type == ordinary && Accounts::ById(room->user_id))
            rooms.push_back(room);
    std::size_t first = std::hash<std::string>()(question["scene_id"] + question["album_id"]);
    auto entry = [&](int place, const Account& person) {
        const Room& room = *rooms[(first + std::size_t(place)) % rooms.size()];
        std::string icon = kind == "scene"   ? std::string(room.room_icon)
                           : kind == "video" ? place % 2 ? "lanterns.mp4" : "slow-train.mp4"
                                             : engine::Replace(person.user_base["avatar"].AsText(),
                                                               "heads/", "people/");
        return Json::Object({{kind + "_rank", place},
                             {kind + "_score", 98.5 - 4 * place},
                             {kind + "_score_show", 98 - 4 * place},
                             {kind + "_renci", 60 - 3 * place},
                             {"scene_score", 98.5 - 4 * place}, // rows of every kind show these two
                             {"scene_renci", 60 - 3 * place},
                             {"room_id", kind == "scene" ? std::string(room.room_id) : ""},
                             {"video_url_show", kind == "video" ? std::string(room.room_icon) : ""},
                             {picture, icon}});
    };
    Json list = Json::Array();
    for (int place = 1; place <= places; ++place) {
        auto person =
            kind == "scene"
                ? Accounts::ById(rooms[(first + std::size_t(place)) % rooms.size()]->user_id)
                : people[(first + std::size_t(place) * 7) % people.size()];
        list.Append(
            entry(place, *person).Set("master", Accounts::About(*person, question.account)));
    }
    return Json::Object({{"rank", entry(places + 1, *question.account).Set("rank_list", list)}});
}
static Json OfScene(const Question& question) { return Rank(question, "scene", "scene_icon"); }
static Json OfAvatar(const Question& question) { return Rank(question, "mould", "mould_url"); }
static Json OfFilm(const Question& question) { return Rank(question, "video", "video_url"); }

const Answers::List rankingAnswers = {
    {"scene/scenePkRank", &OfScene}, // the page of a scene asks like this
    {"scene/scenePkRank/", &OfScene},
    {"user/mouldPkRank/", &OfAvatar},
    {"user/videoPkRank/", &OfFilm},
};
