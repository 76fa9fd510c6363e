// Paths: how people walked through scenes, and the ghosts that go the same ways.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Takes the line that somebody walked, as text, and gives it to others as a ghost. Record keeps
// one line for each scene in the account, a new one replacing the last, and refuses an empty one
// or one of more than 1 << 20 = 1048576 bytes. Ghosts goes from the room to its scene, so a line
// walked in one room also shows in others with that scene.
static Json Record(const Question& question) {
    constexpr std::size_t most = 1 << 20;
    const std::string path = question["line_data"], scene = question["scene_id"];
    if (path.empty() || path.size() > most || scene.empty())
        return Refuse("1", "That is no path");
    Account& user = *question.account;
    Json paths = user.kept.Has("paths") ? user.kept["paths"] : Json::Object();
    paths.Set(scene, path);
    user.kept.Set("paths", paths);
    return Json::Object();
}

// Gives the first ten people in World's order who have a line for the scene. An unknown room gives
// an empty list, not a refusal. The asker isn't left out, so their own line may be among them.
static Json Ghosts(const Question& question) {
    constexpr int most = 10;
    auto room = World::FindRoom(question["room_id"]);
    Json list = Json::Array();
    for (const auto& person : World::Get().people) {
        const Json& paths = person->kept["paths"];
        if (!room || !paths.Has(room->scene_id) || list.Size() >= most)
            continue;
        list.Append(Json::Object({{"user_id", person->Id()},
                                  {"nickname", person->user_base["nickname"]},
                                  {"avatar", person->user_base["avatar"]},
                                  {"user_lines", paths[room->scene_id]},
                                  {"user_mould", person->user_mould}}));
    }
    return Json::Object({{"ai_list", list}});
}

const Answers::List pathAnswers = {{"record/recordSugarmanLine", &Record},
                                   {"room/roomAiList", &Ghosts}};
