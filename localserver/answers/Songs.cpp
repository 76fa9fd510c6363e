// The library of songs: those of content/sounds/music that somebody can sing.
#include "engine/files/Content.h"
#include "localserver/Answers.h"
#include "localserver/SongBook.h"

#include <set>

using engine::Content;

constexpr const char* Accompaniment = "-accompaniment";

// The name in the song book serves as the song's id throughout, which is why the other commands
// can hand a song_id straight to SongBook::Read. Without a cover the image is an empty text.
static Json About(const std::string& name) {
    Json song = SongBook::Read(name);
    const bool hasCover = Content::Has("pictures/songs/" + name + ".png");
    return Json::Object(
        {{"song_id", name},
         {"song_name", song["ti"]},
         {"singer_id", song["ar"]},
         {"singer_name", song["ar"]},
         {"album_name", "Songs for a rainy evening"},
         {"album_img", hasCover ? Answers::web + "/content/icon/songs/" + name + ".png" : ""},
         {"has_accompany", 1}});
}
// Goes through the whole song book and describes the names that `wanted` accepts. Everything,
// Search and ByIds differ only in that test, and the songs come in the book's order, whatever
// order was asked for.
static Json Songs(const std::function<bool(const std::string& name)>& wanted) {
    Json songs = Json::Array();
    for (const std::string& name : SongBook::Names())
        if (wanted(name))
            songs.Append(About(name));
    return Json::Object({{"data", Json::Object({{"songs", songs}})}});
}

// The resource's id names its files, see the client's ZegoSinging.cpp.
static Json Request(const Json& arguments) {
    std::string name = arguments["song_id"].AsText();
    Json song = SongBook::Read(name);
    // An unknown song gets empty data here. As that isn't null, Library passes it on and doesn't
    // refuse.
    if (song.IsNull())
        return Json::Object({{"data", Json::Object()}});
    bool isClip = arguments["kind"].AsText() == "clip";
    // A clip is the best part of the song; anything else runs from 0 to the song's full length.
    auto [begin, end] = isClip ? SongBook::BestPart(song) : std::pair(0, song["lenght"].AsInt());
    const std::string music = name + Accompaniment;
    // Pitch takes this id apart again, so the two have to change together. A song "rain" gives
    // "rain,rain-accompaniment" as a whole, and "rain-accompaniment,rain#40000-65000" as a clip
    // from 40000 to 65000.
    const std::string id =
        // For a clip the accompaniment comes first.
        isClip ? Format("{0},{1}#{2}-{3}", music, name, begin, end) : name + "," + music;
    Json resource = Json::Object({{"resource_id", id},
                                  {"quality", "normal"},
                                  {"share_token", name},
                                  {"song_size", 500'000}});
    Json resources = Json::Array();
    resources.Append(resource);
    return Json::Object({{"data", Json::Object({{"song_id", name},
                                                {"song_name", song["ti"]},
                                                {"singer_name", song["ar"]},
                                                {"is_clip", int(isClip)},
                                                {"has_original", 1},
                                                {"is_accompany", 1},
                                                {"duration", end - begin},
                                                {"krc_token", name},
                                                {"segment_begin", begin},
                                                {"segment_end", end},
                                                {"resources", resources}})}});
}

// From where the resource begins.
static Json Pitch(const Json& arguments) {
    std::string id = arguments["resource_id"].AsText();
    // Without "#" the resource is the whole song: it begins at 0, and an end of 0 stands for no
    // end.
    auto part = id.find('#');
    int begin = part == id.npos ? 0 : engine::ToInt(engine::Split(id.substr(part + 1), "-")[0]);
    // The end follows the last "-" of the id, so dashes in the song's name or in the suffix do no
    // harm.
    int end = part == id.npos ? 0 : engine::ToInt(id.substr(id.rfind('-') + 1));
    // Whichever file comes first, what stands before the comma is the name, once the suffix is
    // gone.
    const std::string name = engine::Replace(id.substr(0, id.find(',')), Accompaniment, "");
    Json notes = Json::Array();
    for (Json note : SongBook::Read(name)["pitch"].Items()) {
        int time = note["begin_time"].AsInt();
        // Notes are chosen by where they begin, with the end left out, and are counted from the
        // start of the clip. For 40000 to 65000 a note at 41500 moves to 1500, one at 65000 is
        // dropped, and so is one that began before 40000 and still sounds.
        if (time >= begin && (end == 0 || time < end))
            notes.Append(note.Set("begin_time", time - begin));
    }
    return Json::Object({{"pitch", notes}});
}

// The categories are fixed. They don't narrow anything, since Everything looks at no argument but
// the page.
static Json Categories(const Json&) {
    Json categories = Json::Array();
    categories.Append(Json::Object({{"category_id", "1"}, {"category_name", "热歌榜"}}));
    categories.Append(Json::Object({{"category_id", "2"}, {"category_name", "KTV"}}));
    Json group = Json::Object({{"group_id", "1"}, {"group_name", "Moods"}});
    group.Set("categories", categories);
    return Json::Object({{"data", Json::Object({{"groups", Json::Array().Append(group)}})}});
}
static Json Lists(const Json& arguments) {
    Json lists = Json::Array();
    // Later pages are empty, so one who turns the pages comes to an end.
    if (arguments["page"].AsInt() == 1)
        lists.Append(Json::Object({{"playlist_id", "all"}, {"playlist_name", "All of them"}}));
    return Json::Object({{"data", Json::Object({{"playlists", lists}})}});
}

// All songs fit on the first page, and without a page number the first is meant. From page 2 on
// the list is empty.
static Json Everything(const Json& arguments) {
    return Songs([&](const std::string&) { return arguments["page"].AsInt(1) <= 1; });
}
static Json Search(const Json& arguments) {
    std::string word = engine::ToLower(arguments["keyword"].AsText());
    // The word is sought in title and singer joined by a space, in small letters, so "rain anna"
    // finds "Summer Rain" by Anna. An empty word is contained in any text and so finds all songs.
    return Songs([&](const std::string& name) {
        Json song = SongBook::Read(name);
        return arguments["page"].AsInt(1) <= 1 &&
               engine::ToLower(song["ti"].AsText() + " " + song["ar"].AsText()).contains(word);
    });
}
static Json ByIds(const Json& arguments) {
    // Being a set, it gives a song asked for twice only once; ids that the book doesn't have
    // simply bring nothing.
    std::set<std::string> ids;
    for (const Json& id : arguments["songs_id"].Items())
        ids.insert(id.AsText());
    return Songs([&](const std::string& name) { return ids.contains(name); });
}

static Json Data(const Json& data) { return Json::Object({{"data", data}}); }
static Json ClipInfo(const Json& arguments) {
    auto [begin, end] = SongBook::BestPart(SongBook::Read(arguments["song_id"].AsText()));
    return Data(Json::Object({{"segment_begin", begin}, {"segment_end", end}}));
}
static Json Segment(const Json& arguments) {
    // Takes the span from ClipInfo, so that the tagged chorus and the clip can't drift apart.
    Json clip = ClipInfo(arguments)["data"];
    return Data(Json::Object({{"tags", Json::Object({{"start", clip["segment_begin"]},
                                                     {"end", clip["segment_end"]},
                                                     {"tags", Json::Array().Append("chorus")}})}}));
}
// The same tempo for each song; the arguments aren't looked at.
static Json Tempo(const Json&) { return Data(Json::Object({{"bpm", 92}, {"bpm_type", "slow"}})); }
static Json HasClip(const Json&) { return Data(Json::Object({{"has_clip_url", 1}})); }
// A share token is the song's name, as Request gives it out. No kind is passed on, so this is the
// whole song and not a clip.
static Json ByShare(const Json& arguments) {
    return Request(Json::Object({{"song_id", arguments["share_token"]}}));
}
// The token is again the name from Request. A null from the book goes back as it is, and Library
// makes the refusal of it.
static Json Words(const Json& arguments) { return SongBook::Read(arguments["krc_token"].AsText()); }
static Json Lines(const Json& arguments) {
    Json song = SongBook::Read(arguments["song_id"].AsText());
    Json lines = Json::Array();
    // The book has a beginning and a duration, and the end is added here: 12000 and 3500 give
    // 15500.
    for (Json line : song["lines"].Items())
        lines.Append(line.Set("end_time", line["begin_time"].AsInt() + line["duration"].AsInt()));
    return song.Set("lines", lines);
}

// One path serves the whole library: the command picks a function, which gets only its arguments
// and not who asks. To add a command, add it to this map.
static Json Library(const Question& question) {
    static const std::map<std::string, Json (*)(const Json&)> commands = {
        {"/playlist/category/", &Categories},
        {"/playlist/classify", &Lists},
        {"/playlist/song", &Everything},
        {"/top/song/", &Everything},
        {"/search/song", &Search},
        {"/song/infos", &ByIds},
        {"/song/accompany/krc/segment", &Segment},
        {"/song/extra", &Tempo},
        {"/song/accompany/clip_info", &ClipInfo},
        {"/song/accompany/clip_url/status", &HasClip},
        {"/song/request", &Request},
        {"/song/share", &ByShare},
        {"/song/krc", &Words},
        {"/song/lrc", &Lines},
        {"/song/pitch", &Pitch},
    };
    auto command = commands.find(question["command"]);
    auto arguments = Json::Parse(question["arguments"]);
    // Arguments that aren't JSON get the same refusal as an unknown command, before any function
    // runs.
    if (command == commands.end() || !arguments)
        return Refuse("404", "The library doesn't know " + question["command"]);
    Json reply = command->second(*arguments);
    // A null reply is how a command says that there is no such song.
    return reply.IsNull() ? Refuse("404", "There is no such song") : reply;
}

// What things can play, as files.
static Json ForThings(const Question& question) {
    Json songs = Json::Array();
    // This answer can be asked for without an account, so that has to be ruled out first.
    if (!question.account)
        return Refuse("401", "Who asks?");
    for (const std::string& name : SongBook::Names())
        songs.Append(Json::Object(
            {{"music_type_id", "0"}, {"music_name", name + ".mp3"}, {"music_volume", "100"}}));
    return Json::Object({{"music", songs}});
}

const Answers::List songAnswers = {{"song/songLibrary", &Library},
                                   {"editor/scene/sceneElementMusic/", &ForThings}};
