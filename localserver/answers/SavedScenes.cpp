// What people save of the scenes and homes that they build, as their client sent it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

#include <algorithm>

// One of the user's: their home, or one that they took over.
static bool IsTheirs(const Account& user, const std::string& sceneId) {
    return !CopiedFrom(user, sceneId).empty() ||
           std::ranges::any_of(World::Get().rooms, [&](const auto& room) {
               return room->scene_id == sceneId && room->user_id == user.Id();
           });
}

const Json& SavedBy(const Account& owner, const std::string& sceneId) {
    return owner.kept["saved"][sceneId];
}

void ShowSaved(Json& document, const Account& owner, const std::string& sceneId) {
    const Json& saved = SavedBy(owner, sceneId);
    auto scene = Json::Parse(saved["scene_data"].AsText());
    if (saved.IsNull() || !scene)
        return;
    Json elements = document["element_data"]; // some are no furniture
    for (const std::string& id : engine::Split(saved["element_ids"].AsText(), ","))
        if (IsFurniture(id) && std::ranges::none_of(elements.Items(), [&](const Json& element) {
                return element["element_id"].AsText() == id;
            }))
            elements.Append(ElementOf(id, owner));
    document.Set("scene_data", *scene).Set("element_data", elements);
}

// Areas of a home: "7,8,3", or one with its scene and turn, "12#305#90".
static void NoteMerged(Account& owner, const std::string& areas) {
    Json merged = owner.kept["merged"];
    for (const std::string& area : engine::Split(areas, ","))
        if (!area.empty())
            merged.Set(engine::Split(area, "#")[0], 1);
    owner.kept.Set("merged", merged);
}

static Json Save(const Question& question) {
    Account& user = *question.account;
    const std::string id = question["scene_id"];
    if (!IsTheirs(user, id))
        return Refuse("403", "This scene isn't yours");
    if (!Json::Parse(question["scene_data"]))
        return Refuse("400", "The scene can't be read");
    Json all = user.kept["saved"], saved = all[id];
    for (const auto& [name, value] : question.form)
        if (name != "token")
            saved.Set(name, value);
    all.Set(id, saved);
    user.kept.Set("saved", all);
    NoteMerged(user, question["area_merge"]);
    auto room = std::ranges::find_if(World::Get().rooms, [&](const auto& one) {
        return one->scene_id == id && one->user_id == user.Id();
    });
    bool hasRoom = room != World::Get().rooms.end();
    return Json::Object(
        {{"save_return",
          Json::Object({{"scene_id", id},
                        {"room_id", hasRoom ? std::string((*room)->room_id) : ""},
                        {"scene_home", ToText(int(hasRoom && (*room)->is_home))}})}});
}

const Answers::List savedSceneAnswers = {
    {"scene/sceneMineSave", &Save},
};
