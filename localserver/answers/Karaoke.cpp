// What people sing in karaoke rooms: each room remembers its songs, the latest first.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Keeps a list of songs for each room in the world's `sung`: Choose writes a room's list anew with
// the chosen song in front, and Songs hands it out for type 3, while other types get the answer
// that is read from room/roomKtvMusic.
static Json Songs(const Question& question) {
    constexpr const char* OfTheRoom = "3";
    if (question["type"] != OfTheRoom)
        return Answers::Read("room/roomKtvMusic").value();
    // Null for a room in which nothing was chosen yet; it gets an empty list.
    const Json* known = World::Get().sung.Get(question["room_id"]);
    return Json::Object({{"music_list", Json::Object({{"list", known ? *known : Json::Array()}})}});
}

static Json Choose(const Question& question) {
    constexpr std::size_t Most = 99;
    const std::string room = question["room_id"], song = question["music_id"];
    if (!World::FindRoom(room) || song.empty())
        return Refuse("404", "Which song, and where?");
    Json all = Json::Array();
    all.Append(Json::Object({{"music_id", song},
                             {"song_name", question["song_name"]},
                             {"album_img", question["album_img"]},
                             {"singer_name", question["singer_name"]},
                             {"duration", question["duration"]}}));
    // Choosing B when the list is A, B, C gives B, A, C. With 99 songs known, a new one pushes out
    // the last. The old list is replaced only after the loop, which still reads it.
    auto& known = World::Get().sung[room];
    for (const Json& one : known.Items())
        if (one["music_id"].AsText() != song && all.Size() < Most)
            all.Append(one);
    known = all;
    return Json::Object();
}

const Answers::List karaokeAnswers = {{"room/roomKtvMusic", &Songs},
                                      {"room/roomKtvChoose", &Choose}};
