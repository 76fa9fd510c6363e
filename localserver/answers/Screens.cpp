// Screens: the films of the screens in the rooms, each with a list of its own.
#include "localserver/Answers.h"
#include "localserver/ContentFiles.h"
#include "localserver/World.h"

// Those that the server has itself have a cover.
static std::string CoverOf(const std::string& address) {
    constexpr std::string_view own = "/content/films/";
    const auto at = address.find(own);
    // From "$web/content/films/lanterns.mp4" this takes "films/lanterns" and asks for its picture.
    // Any address without that path gets an empty cover.
    return at == address.npos ? ""
                              : ContentFiles::PictureOf(engine::Replace(
                                    "films/" + address.substr(at + own.size()), ".mp4", ""));
}

// Each call takes a new video_id, even for the same address. A film must therefore be made once
// and then stored, or Delete could not find it by its id.
static Json Film(const std::string& address, const std::string& name, const std::string& kind,
                 const std::string& direction) {
    return Json::Object({{"video_id", World::Get().NewId()},
                         {"video_name", name},
                         {"video_icon", CoverOf(address)},
                         {"video_url", address},
                         {"video_direction", direction},
                         {"video_type", kind}});
}

// Those that the builder of the scene gave the screen.
static Json FilmsOfBuilder(const std::string& roomId, const std::string& guid) {
    Json films = Json::Array();
    auto room = World::FindRoom(roomId);
    auto document = room ? DocumentOf(*room) : engine::Failure("no such room");
    // A missing room ends here just like an unreadable document, and FilmsOf then puts its two
    // ready-made films in place.
    if (!document)
        return films;
    // The things lie in a list for each floor, and each of their components is a JSON text that
    // has to be parsed by itself. One that does not parse is replaced by a null Json. The
    // builder's fields are named differently from those sent out: "type" becomes video_type, and
    // "video_type" becomes video_direction.
    for (const Json& floor : (*document)["scene_data"]["mbuilds"].Items())
        for (const Json& thing : floor.Items())
            for (const Json& text : thing["objcomponents"].Items())
                if (thing["guid"].AsText() == guid)
                    for (const Json& film :
                         Json::Parse(text.AsText()).value_or(Json())["screenVideos"].Items())
                        films.Append(Film(film["video_url"].AsText(), film["videoName"].AsText(),
                                          film["type"].AsText(), film["video_type"].AsText()));
    return films;
}

// "$web" stands for this server, whose address changes with each run.
static Json& FilmsOf(const std::string& roomId, const std::string& guid) {
    // A list is made when it is first asked for and then kept in the world, so later changes to
    // the scene's document do not reach a screen that already has one.
    auto& screens = World::Get().screens;
    const std::string screen = roomId + " " + guid; // all homes have the same guids
    // An empty result is not stored, which lets the ready-made films below step in.
    if (!screens.contains(screen))
        if (Json films = FilmsOfBuilder(roomId, guid); films.Size() > 0)
            screens[screen] = films;
    // The test is for a missing list, not an empty one: a screen whose films were all deleted
    // stays empty.
    if (!screens.contains(screen))
        screens[screen] =
            Json::Array({Film("$web/content/films/slow-train.mp4", "A very slow train", "1", "0"),
                         Film("$web/content/films/lanterns.mp4", "Lanterns", "1", "0")});
    // Callers get the stored list itself, and adding or deleting relies on changing it through
    // this reference.
    return screens[screen];
}
// For questions about a single screen. Lists has several guids in one question and calls the other
// form for each.
static Json& FilmsOf(const Question& question) {
    return FilmsOf(question["room_id"], question["guid"]);
}

// Ready-made films, by the shelves on which the remote control has them.
struct Shelf {
    // The id is compared with the text of the question, and the first part of each film is a file
    // name without folder or ending.
    const char *id, *name;
    std::vector<std::pair<const char*, const char*>> films;
};
static const std::vector<Shelf> shelves = {
    {"1",
     "Quiet",
     {{"lanterns", "Lanterns"},
      {"aquarium", "Kevin the fish"},
      {"slow-train", "A very slow train"}}},
    {"2", "Outdoors", {{"balloons", "Up and away"}, {"first-snow", "First snow"}}}};

static Json Shelves() {
    Json list = Json::Array();
    for (const Shelf& shelf : shelves)
        list.Append(
            Json::Object({{"video_category_id", shelf.id}, {"video_category_name", shelf.name}}));
    return list;
}

// These films go straight out and are not stored, so they get the real address instead of "$web".
// An unknown shelf gives an empty list.
static Json OnShelf(const Question& question) {
    Json films = Json::Array();
    for (const Shelf& shelf : shelves)
        if (question["video_category_id"] == shelf.id)
            for (auto [file, name] : shelf.films)
                films.Append(
                    Film(Format("{0}/content/films/{1}.mp4", Answers::web, file), name, "1", "0"));
    return Json::Object({{"video_list", Json::Object({{"list", films}})}});
}

static Json Lists(const Question& question) {
    constexpr int limit = 50;
    Json list = Json::Array();
    // One question can name several screens, with commas between their guids. The reply has an
    // entry for each, in the same order.
    for (const std::string& guid : engine::Split(question["guid"], ",")) {
        // The address is put into the written text and the result parsed again. This reaches every
        // film at once and leaves "$web" in the stored list, which stays right when the address
        // changes.
        auto films = Json::Parse(
            engine::Replace(FilmsOf(question["room_id"], guid).Write(), "$web", Answers::web));
        list.Append(Json::Object({{"guid", guid}, {"video_limit", limit}, {"video_list", *films}}));
    }
    return Json::Object({{"list", list}, {"category", Shelves()}});
}

// The reply holds the same film that is stored, so the caller learns the video_id needed to delete
// it.
static Json Add(const Question& question) {
    Json film = Film(question["video_url"], question["video_name"], question["video_type"],
                     question["video_direction"]);
    FilmsOf(question).Append(film);
    return Json::Object({{"video_data", film}});
}

// Builds the list anew without the film that has this id. An unknown id leaves the same films in
// the same order.
static Json Delete(const Question& question) {
    Json rest = Json::Array();
    for (const Json& film : FilmsOf(question).Items())
        if (film["video_id"].AsText() != question["video_id"])
            rest.Append(film);
    // The list surely exists by now, because the loop above has already asked for it, so this
    // replaces that very list.
    FilmsOf(question) = rest;
    return Json::Object();
}

// What people who build scenes can give a screen: files of the album.
static Json ForBuilders(const Question&) {
    Json films = Json::Array();
    // These are names of files, not whole addresses as in the lists of the screens: "lanterns.mp4"
    // with the picture "films/lanterns.png".
    for (const char* name : {"slow-train", "lanterns"})
        films.Append(Json::Object({{"video_url", Format("{0}.mp4", name)},
                                   {"video_img", Format("films/{0}.png", name)},
                                   {"video_type", "1"}}));
    return Json::Object({{"video_list", films}});
}

const Answers::List screenAnswers = {{"room/roomVideoList", &ForBuilders},
                                     {"room/roomVideoNetwork", &Lists},
                                     {"room/roomVideoNetworkSystem", &OnShelf},
                                     {"room/addRoomVideoNetwork", &Add},
                                     {"room/deleteRoomVideoNetwork", &Delete}};
