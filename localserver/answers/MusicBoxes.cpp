// MusicBoxes: the songs that owners chose for the music boxes in their scenes, and all that there are. Homes share one
// list here, as they share their scene.
#include "engine/files/Content.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Keeps a list of songs for each scene and answers requests to read, extend and shorten it. A
// scene starts with a copy of the built-in songs, which are gathered once per run. Addresses are
// stored with "$web" in them, put in by Add and by the built-in list, and get the real one on the
// way out. Each song made here has a new id, by which it can be deleted.
static Json Song(const std::string& address, const std::string& name, const std::string& singer) {
    return Json::Object({{"music_id", World::Get().NewId()},
                         {"music_url", address},
                         {"music_name", name},
                         {"music_player", singer}});
}

// "$web" stands for this server, whose address changes with each run.
static Json WithAddresses(const Json& songs) {
    // Replacing in the written text reaches each address in the list at once, and the stored songs
    // keep their "$web".
    return *Json::Parse(engine::Replace(songs.Write(), "$web", Answers::web));
}

static const Json& All() {
    // Filled at the first call and then kept, so the ids of these songs stay the same while the
    // server runs.
    static const Json songs = [] {
        Json all = Json::Array();
        for (const std::string& file : engine::Content::Names("sounds/music/")) {
            if (!file.ends_with(".lrc"))
                continue;
            // From "sounds/music/song.lrc", 21 characters with the last slash at 12, this takes 21
            // - 12 - 5 = 4 characters from 13 on: "song". The .json and .mp3 have to bear the same
            // name.
            std::string name = file.substr(file.rfind('/') + 1, file.size() - file.rfind('/') - 5);
            Json about =
                *Json::Parse(engine::Content::Read("sounds/music/" + name + ".json").value());
            all.Append(Song("$web/content/music/" + name + ".mp3", about["ti"].AsText(),
                            about["ar"].AsText()));
        }
        return all;
    }();
    return songs;
}

// The copy is made when a scene is first asked for. A scene whose songs were all deleted keeps its
// empty list, because its entry exists.
static Json& SongsOf(const std::string& scene) {
    auto& boxes = World::Get().music;
    if (!boxes.contains(scene))
        boxes[scene] = All();
    return boxes[scene];
}
static bool IsOwner(const Question& question) {
    return IsSceneOf(question["scene_id"], *question.account);
}

static Json Chosen(const Question& question) {
    return Json::Object(
        {{"music_list", Json::Object({{"list", WithAddresses(SongsOf(question["scene_id"]))}})}});
}
static Json Everything(const Question&) {
    return Json::Object({{"music_list", WithAddresses(All())}});
}

static Json Add(const Question& question) {
    if (!IsOwner(question))
        return Refuse("403", "These aren't your songs");
    auto songs = Json::Parse(question["music"]);
    if (!songs || !songs->IsArray())
        return Refuse("400", "Which songs?");
    // The same song added twice gets two ids, so one of them can be deleted without the other.
    for (const Json& song : songs->Items())
        SongsOf(question["scene_id"])
            .Append(Song(engine::Replace(song["music_url"].AsText(), Answers::web, "$web"),
                         song["music_name"].AsText(), song["music_player"].AsText()));
    return Json::Object();
}

static Json Delete(const Question& question) {
    if (!IsOwner(question))
        return Refuse("403", "These aren't your songs");
    // An id that isn't in the list leaves it as it was, and the answer is still a success.
    Json rest = Json::Array();
    for (const Json& song : SongsOf(question["scene_id"]).Items())
        if (song["music_id"].AsText() != question["music_id"])
            rest.Append(song);
    SongsOf(question["scene_id"]) = rest;
    return Json::Object();
}

const Answers::List musicBoxAnswers = {{"scene/sceneMusicList", &Chosen},
                                       {"scene/sceneMusicListSystem", &Everything},
                                       {"scene/sceneMusicAdd", &Add},
                                       {"scene/sceneMusicDelete", &Delete}};
