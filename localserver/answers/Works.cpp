// Works: what somebody has built, posted, worn and sells, as their page shows it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/World.h"

enum Status { Draft, UnderReview, Private, Public };

// Only pages ask for the works of others.
static Shared<Account> Visited(const Question& question) {
    auto whose = Whose(question);
    if (whose && whose != question.account)
        NoteVisit(*question.account, *whose);
    return whose;
}

// -- Scenes --------------------------------------------------------------------------------------------------

// The client's own and those of the world are rooms, copies that users bought are kept with them.
static Json AsScene(const Room& room) {
    return Json::Object({{"scene_id", room.scene_id},
                         {"room_id", room.room_id},
                         {"scene_home", ToText(room.is_home)},
                         {"scene_name", room.room_name},
                         {"scene_desc", std::string(room.room_desc)},
                         {"scene_icon", room.room_icon},
                         {"scene_status", ToText(int(Public))},
                         {"scene_sort", "0"},
                         {"scene_source_name", ""},
                         {"visit_num", room.visit_num}});
}

static bool IsCopyOf(const Account& owner, const Room& room) {
    return !CopiedFrom(owner, room.scene_id).empty();
}

// The home first, then those that were put to the top.
static std::vector<Json> Scenes(const Account& owner, const Shared<Account>& reader) {
    std::vector<Json> scenes;
    for (const auto& room : World::Get().rooms)
        if (room->user_id == owner.Id() && !IsCopyOf(owner, *room))
            scenes.push_back(AsScene(*room));
    for (Json scene : owner.kept["scenes"].Items()) {
        if (reader.Get() != &owner && scene["scene_status"].AsInt() != Public)
            continue;
        auto room = World::FindRoom(scene["scene_id"].AsText());
        scene.Set("room_id", room ? Json(room->room_id) : "");
        scene.Set("visit_num", room ? room->visit_num : 0).Set("scene_home", "0");
        if (!scene.Has("scene_sort"))
            scene.Set("scene_sort", "0");
        scenes.push_back(scene);
    }
    return GreatestFirst(scenes, [](const Json& scene) {
        return std::pair(scene["scene_home"].AsInt(), scene["scene_sort"].AsInt());
    });
}

int CountScenes(const Account& owner, const Shared<Account>& reader) {
    return int(Scenes(owner, reader).size());
}

static Json ListScenes(const Question& question) {
    auto owner = Visited(question);
    if (!owner)
        return Refuse("404", "No such person");
    auto scenes = Scenes(*owner, question.account);
    return Json::Object(
        {{"scene_list", Page(question, int(scenes.size()), [&](int i) { return scenes[i]; })}});
}

// Of the asker's own copies; `change` gives what becomes of one, null when it goes.
static Json Change(const Question& question, const std::function<Json(Json)>& change) {
    Json kept = Json::Array();
    bool isFound = false;
    for (const Json& scene : question.account->kept["scenes"].Items()) {
        bool isIt = scene["scene_id"].AsText() == question["scene_id"];
        isFound |= isIt;
        if (Json changed = isIt ? change(scene) : scene; !changed.IsNull())
            kept.Append(changed);
    }
    if (!isFound)
        return Refuse("404", "This scene isn't yours to change");
    question.account->kept.Set("scenes", kept);
    return Json::Object();
}

static void CloseRoom(const std::string& sceneId) {
    std::erase_if(World::Get().rooms, [&](const auto& room) { return room->room_id == sceneId; });
}

// "type" is 1 to put it to the top, 2 to take it from there.
static Json PutToTop(const Question& question) {
    return Change(question, [&](Json scene) {
        return scene.Set("scene_sort", question["type"] == "1" ? "1" : "0");
    });
}

static Json Delete(const Question& question) {
    return Change(question, [&](const Json& scene) {
        CloseRoom(scene["scene_id"].AsText());
        return Json();
    });
}

// Others can come in while it is public. Nobody here looks at drafts before: they are open at once.
static Json Open(const Question& question) {
    return Change(question, [&](Json scene) {
        const std::string id = question["scene_id"];
        for (const char* field : {"scene_name", "scene_desc"})
            if (!question[field].empty())
                scene.Set(field, question[field]);
        bool isPublic = question["public"] == "1";
        CloseRoom(id);
        if (isPublic) {
            auto room = Create<Room>();
            room->room_id = room->scene_id = id;
            room->room_name = scene["scene_name"].AsText();
            room->room_desc = scene["scene_desc"].AsText();
            room->room_icon = scene["scene_icon"].AsText();
            room->user_id = question.account->Id();
            room->room_category = 1;
            World::Get().rooms.push_back(room);
        }
        return scene.Set("scene_status", ToText(int(isPublic ? Public : Private)));
    });
}

// -- Other works ---------------------------------------------------------------------------------------------

// What the shop knows of what they wear.
static Json ListClothes(const Question& question) {
    auto owner = Whose(question);
    if (!owner)
        return Refuse("404", "No such person");
    Json worn = Json::Array();
    for (const Json& piece : owner->user_mould["element_data"].Items())
        if (const Goods* known = Goods::Find(piece["element_id"].AsText()))
            worn.Append(AboutRack(*known, *question.account));
    return Json::Object({{"cloth_list", worn}});
}

// Their films.
static Json ListShows(const Question& question) {
    auto owner = Whose(question);
    if (!owner)
        return Refuse("404", "No such person");
    constexpr int film = 2;
    Json shows = Json::Array();
    for (Json entry : owner->kept["album"].Items())
        if (entry["type"].AsInt() == film)
            shows.Append(entry.Set("show_id", entry["album_id"]).Set("dz_num", 0));
    return Json::Object({{"show_list", shows}});
}

const Answers::List workAnswers = {
    {"user/userScene", &ListScenes},    {"scene/sceneMineTop", &PutToTop},
    {"scene/sceneMineDelete", &Delete}, {"scene/sceneMineOpen", &Open},
    {"user/userCloth", &ListClothes},   {"user/userShow", &ListShows},
    {"user/showMine", &ListShows},
};
