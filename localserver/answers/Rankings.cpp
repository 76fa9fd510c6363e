// Rankings: who did best in a challenge, in a scene, with an avatar or with a film.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// From one person to the next, so that neighbours don't stand together.
constexpr std::size_t step = 7;

static Shared<Post> NamedBy(const Question& question) {
    auto post = World::FindPost(question["album_id"]);
    return post && post->rank > 0 ? post : nullptr;
}

// Where the list begins among all people: elsewhere for each challenge, and so that `named` stands at its place.
static std::size_t FirstFor(const Question& question, const Shared<Post>& named) {
    const auto& people = World::Get().people;
    if (!named)
        return std::hash<std::string>()(question["scene_id"] + question["album_id"]);
    const auto author = std::ranges::find(people, Accounts::ById(named->user_id));
    return std::size_t(author - people.begin()) + step * (people.size() - std::size_t(named->rank));
}

static std::string PictureOf(const std::string& kind, int place, const Account& person,
                             const Room& room) {
    if (kind == "scene")
        return room.room_icon;
    if (kind == "video")
        return place % 2 ? "lanterns.mp4" : "slow-train.mp4";
    return engine::Replace(person.user_base["avatar"].AsText(), "heads/", "people/");
}

// Ten people of the world, and behind them the one who asks, once they have posted something. Of scenes it is those who
// own one in which people just meet. A post that names its place stands there.
static Json Rank(const Question& question, const std::string& kind, const std::string& picture) {
    constexpr int places = 10;
    const auto& people = World::Get().people;
    std::vector<Shared<Room>> rooms;
    for (const auto& room : World::Get().rooms)
        if (!room->is_home && room->Is(MSceneType::NOR) && Accounts::ById(room->user_id))
            rooms.push_back(room);
    const Shared<Post> named = NamedBy(question);
    const std::size_t first = FirstFor(question, named);
    auto roomAt = [&](int place) -> const Room& {
        return *rooms[(first + std::size_t(place)) % rooms.size()];
    };
    auto entry = [&](int place, const Account& person) {
        const Room& room = roomAt(place);
        const double score = 98.5 - 4 * place;
        const int voices = 60 - 3 * place;
        return Json::Object({{kind + "_rank", place},
                             {kind + "_score", score},
                             {kind + "_score_show", int(score)},
                             {kind + "_renci", voices},
                             {"scene_score", score}, // rows of every kind show these two
                             {"scene_renci", voices},
                             {"room_id", kind == "scene" ? std::string(room.room_id) : ""},
                             {"video_url_show", kind == "video" ? std::string(room.room_icon) : ""},
                             {picture, PictureOf(kind, place, person, room)}});
    };
    Json list = Json::Array();
    for (int place = 1; place <= places; ++place) {
        auto person = kind == "scene" ? Accounts::ById(roomAt(place).user_id)
                                      : people[(first + std::size_t(place) * step) % people.size()];
        Json row = entry(place, *person);
        if (named && place == named->rank && named->type == Post::Film)
            row.Set(picture, named->album_url).Set("video_url_show", named->album_url_show);
        list.Append(row.Set("master", Accounts::About(*person, question.account)));
    }
    const bool takesPart = std::ranges::any_of(World::Get().posts, [&](const auto& post) {
        return post->user_id == question.account->Id();
    });
    Json own = takesPart ? entry(places + 1, *question.account) : Json::Object();
    return Json::Object({{"rank", own.Set("rank_list", list)}});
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
