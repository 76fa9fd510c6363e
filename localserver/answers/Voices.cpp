// The way to the voices of a room. And how people's own sound while they sing: some for everybody, and those
// that each user made.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/VoiceRooms.h"
#include "localserver/World.h"

// Other places than rooms, such as the studio, are the user's own.
static Json Join(const Question& question) {
    std::string user = question.account->Id(), room = question["room_id_origin"];
    // For a room that World knows, the third argument is the "room_id" asked for. Elsewhere the
    // user's id takes its place, so two users in their studios never ask for the same one.
    std::string ticket = World::FindRoom(room)
                             ? VoiceRooms::Get().Ticket(user, room, question["room_id"])
                             : VoiceRooms::Get().Ticket(user, "", user);
    constexpr int line = 1, usual = 2; // services
    // "line" picks the first service. Any other word gets the usual one, and only "near" turns
    // "room_3d" on.
    std::string kind = WorldFile()["rooms"][room]["voice"].AsText();
    if (kind == "line")
        return Json::Object(
            {{"room_im", line},
             {"voice_vip", 0},
             {"agora_conf", Json::Object({{"agora_token", ticket}, {"agora_appid", "local"}})}});
    Json access =
        Json::Object({{"zego_token", ticket}, {"zego_appid", "1"}, {"zego_appSign", "local"}});
    return Json::Object({{"room_im", usual},
                         {"voice_vip", 0},
                         {"zego_conf", access},
                         {"room_3d", int(kind == "near")},
                         {"room_3d_range", "20"}});
}

static Json Voices(const Question& question) {
    Json own = Json::Array();
    // Voices are kept as an object by id, for Save to find them; clients get just the values as a
    // list.
    for (auto [id, voice] : question.account->kept["voices"].Members())
        own.Append(voice);
    // The shared answer has to exist, because value() throws without it.
    return Answers::Read("room/roomKtvVoiceList").value().Set("voice_user", own);
}

static Json Save(const Question& question) {
    Json voices = question.account->kept["voices"];
    if (voices.IsNull())
        voices = Json::Object();
    std::string id = question["voice_id"];
    // Save only adds or replaces voices, so the next number is free: after two voices comes
    // "own-3". If voices could be removed, a new one might take the id of one still kept.
    if (id.empty())
        id = "own-" + ToText(voices.Size() + 1);
    else if (!voices.Has(id))
        return Refuse("404", "This voice is not yours");
    // A known id overwrites the name and data of that voice.
    question.account->kept.Set(
        "voices", voices.Set(id, Json::Object({{"voice_id", id},
                                               {"voice_name", question["voice_name"]},
                                               {"voice_data", question["voice_data"]}})));
    return Json::Object({{"voice_id", id}});
}

const Answers::List voiceAnswers = {
    {"room/roomagora", &Join},
    {"room/roomKtvVoiceList", &Voices},
    {"room/roomKtvVoiceSave", &Save},
};
