// Votes: three pairs of scenes, looks or films, of which people choose the better ones.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Sets things against each other in pairs and counts what people choose. The three listings all go
// through Pairs, which asks their callback for one work at a time, and ListOfPeople adds what
// looks and films have in common. Vote counts in World under the ids that the listings gave out,
// so it needs no knowledge of what was voted on, and ScoreOf reads the same counts.
static std::string ScoreOf(const std::string& id) {
    constexpr int most = 50, start = 34, spread = 12; // tenths
    const int* votes = World::Get().votes.Get(id);
    // The hash gives each id its own start from 34 to 45, the same throughout a run, and each vote
    // adds a tenth. A remainder of 8 and 3 votes make 34 + 8 + 3 = 45, shown as 4.5; anything
    // above 50 shows as 5.0.
    int score = start + int(std::hash<std::string>()(id) % spread) + (votes ? *votes : 0);
    return Format("{0}.{1}", std::min(score, most) / 10, std::min(score, most) % 10);
}

// From one that stands to vote to the next, among all rooms or people.
constexpr std::size_t apart = 7;

// `work` tells of the nth one.
static Json Pairs(const std::function<Json(std::size_t)>& work) {
    constexpr std::size_t count = 3;
    Json pages = Json::Array();
    // The works asked for are 0 and 1, 2 and 3, 4 and 5.
    for (std::size_t i = 0; i < count; ++i)
        pages.Append(Json::Array({work(2 * i), work(2 * i + 1)}));
    return Json::Object({{"pk_list", pages}});
}

static Json ListScenes(const Question& question) {
    std::vector<Shared<Room>> rooms;
    // Rooms whose owner has no account are left out, since the owner is dereferenced below.
    for (const auto& room : World::Get().rooms)
        if (!room->is_home && Accounts::ById(room->user_id))
            rooms.push_back(room);
    return Pairs([&](std::size_t i) {
        // With 20 rooms the six picks are 0, 7, 14, 1, 8 and 15.
        const Room& room = *rooms[i * apart % rooms.size()];
        return Json::Object(
            {{"scene_id", room.scene_id},
             {"scene_name", room.room_name},
             {"scene_icon", room.room_icon},
             {"scene_score", ScoreOf(room.scene_id)},
             {"master", Accounts::About(*Accounts::ById(room.user_id), question.account)}});
    });
}

// `about` fills in their nth work, such as its "mould_url".
static Json ListOfPeople(
    const Question& question, const std::string& kind,
    const std::function<void(Json& work, const Account&, std::size_t)>& about) {
    return Pairs([&](std::size_t i) {
        const auto& people = World::Get().people;
        const Account& person = *people[i * apart % people.size()];
        // The kind is part of the id, so votes for someone's look and for their film are counted
        // apart.
        const std::string id = kind + "-" + person.Id();
        Json work = Json::Object({{kind + "_id", id},
                                  {kind + "_score", ScoreOf(id)},
                                  {"master", Accounts::About(person, question.account)}});
        about(work, person, i);
        return work;
    });
}
static Json ListLooks(const Question& question) {
    return ListOfPeople(question, "mould", [](Json& work, const Account& person, std::size_t) {
        // A look is shown by the avatar's larger counterpart in path only: "heads/7.webp" becomes
        // "people/7.webp".
        const std::string picture =
            engine::Replace(person.user_base["avatar"].AsText(), "heads/", "people/");
        work.Set("mould_url", picture).Set("mould_url_show", picture);
    });
}
static Json ListFilms(const Question& question) {
    static constexpr std::array films = {"rooftop-dance", "square-robot",  "rooftop-disco",
                                         "square-sway",   "rooftop-twist", "square-shuffle"};
    return ListOfPeople(question, "video", [](Json& work, const Account&, std::size_t i) {
        // The film goes by the place in the list, not by the person; six works and six films mean
        // that none comes twice.
        const std::string film = films[i % films.size()];
        work.Set("video_url", film + ".mp4").Set("video_url_show", "films/" + film + ".webp");
    });
}

static Json Vote(const Question& question) {
    const std::string a = question["pk_a"], b = question["pk_b"], chosen = question["pk_s"];
    // Without the test for empty, a question lacking all three fields would pass, as empty equals
    // empty.
    if (chosen.empty() || (chosen != a && chosen != b))
        return Refuse("400", "It is one of the two");
    ++World::Get().votes[chosen];
    return Json::Object({{"result", Json::Object({{"pk_a", ScoreOf(a)}, {"pk_b", ScoreOf(b)}})}});
}

const Answers::List voteAnswers = {
    {"room/roomPkData/", &ListScenes},     {"room/roomPkDataMould/", &ListLooks},
    {"room/roomPkDataVideo/", &ListFilms}, {"room/roomPkSelect", &Vote},
    {"room/roomPkSelectMould/", &Vote},    {"room/roomPkSelectVideo/", &Vote},
};
