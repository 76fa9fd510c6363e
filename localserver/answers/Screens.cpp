// Screens: the films of the screens in the rooms, each with a list of its own.
#include "localserver/Answers.h"
#include "localserver/World.h"

static Json Film(const std::string& address, const std::string& name, const std::string& kind,
                 const std::string& direction) {
    return Json::Object({{"video_id", World::Get().NewId()},
                         {"video_name", name},
                         {"video_url", address},
                         {"video_direction", direction},
                         {"video_type", kind}});
}

// "$web" stands for this server, whose address changes with each run.
static Json& FilmsOf(const std::string& guid) {
    auto& screens = World::Get().screens;
    if (!screens.contains(guid))
        screens[guid] =
            Json::Array({Film("$web/content/films/slow-train.mp4", "A very slow train", "1", "0"),
                         Film("$web/content/films/lanterns.mp4", "Lanterns", "1", "0")});
    return screens[guid];
}

static Json Lists(const Question& question) {
    constexpr int limit = 50;
    Json list = Json::Array();
    for (const std::string& guid : engine::Split(question["guid"], ",")) {
        auto films = Json::Parse(engine::Replace(FilmsOf(guid).Write(), "$web", Answers::web));
        list.Append(Json::Object({{"guid", guid}, {"video_limit", limit}, {"video_list", *films}}));
    }
    return Json::Object({{"list", list}, {"category", Json::Array()}});
}

static Json Add(const Question& question) {
    Json film = Film(question["video_url"], question["video_name"], question["video_type"],
                     question["video_direction"]);
    FilmsOf(question["guid"]).Append(film);
    return Json::Object({{"video_data", film}});
}

static Json Delete(const Question& question) {
    Json rest = Json::Array();
    for (const Json& film : FilmsOf(question["guid"]).Items())
        if (film["video_id"].AsText() != question["video_id"])
            rest.Append(film);
    FilmsOf(question["guid"]) = rest;
    return Json::Object();
}

const Answers::List screenAnswers = {{"room/roomVideoNetwork", &Lists},
                                     {"room/addRoomVideoNetwork", &Add},
                                     {"room/deleteRoomVideoNetwork", &Delete}};
