// Works: what somebody has built, posted, worn and sells, as their page shows it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/Manners.h"
#include "localserver/UserScenes.h"
#include "localserver/World.h"

#include <ranges>

using UserScenes::Draft, UserScenes::Private, UserScenes::Public, UserScenes::StatusOf;

// Only pages ask for the works of others.
static Shared<Account> Visited(const Question& question) {
    // Null when there is no such person, which callers have to check. Looking at one's own page
    // leaves no visit.
    auto whose = Whose(question);
    if (whose && whose != question.account)
        NoteVisit(*question.account, *whose);
    return whose;
}

// -- Scenes --------------------------------------------------------------------------------------------------

// The client's own and those of the world are rooms; see UserScenes for the others.
static Json AsScene(const Room& room) {
    // A shut room goes out without its room_id. The scene_sort here is a default, which Scenes
    // replaces for the home once one was chosen.
    return Json::Object({{"scene_id", room.scene_id},
                         {"room_id", room.is_shut ? "" : std::string(room.room_id)},
                         {"scene_home", ToText(room.is_home)},
                         {"scene_name", room.room_name},
                         {"scene_desc", std::string(room.room_desc)},
                         {"scene_icon", room.room_icon},
                         {"scene_status", ToText(int(room.is_shut ? Private : Public))},
                         {"scene_sort", "0"},
                         {"scene_source_name", ""},
                         {"visit_num", room.visit_num}});
}

// The home first, then those that were put to the top.
static std::vector<Json> Scenes(const Account& owner, const Shared<Account>& reader) {
    // Two sources make one list: rooms, then the documents of UserScenes. A room that has such a
    // document is passed over in the first loop, or it would come twice. Shut rooms are listed for
    // the owner alone.
    std::vector<Json> scenes;
    for (const auto& room : World::Get().rooms)
        if (room->user_id == owner.Id() && !room->BorrowsScene() && !room->Is(MSceneType::PARTY) &&
            UserScenes::Document(room->scene_id).IsNull() &&
            (reader.Get() == &owner || !room->is_shut)) {
            scenes.push_back(AsScene(*room));
            if (room->is_home && owner.kept.Has("home_sort"))
                scenes.back().Set("scene_sort", owner.kept["home_sort"]);
        }
    for (Json scene : UserScenes::Of(owner)) {
        bool isPublic = StatusOf(scene) == Public; // one goes on building the others
        if (reader.Get() != &owner && !isPublic)
            continue;
        // The scene's id finds its room, which knows the visits. The room_id goes out for public
        // scenes alone, even to the owner.
        auto room = World::FindRoom(scene["scene_id"].AsText());
        scene.Set("room_id", isPublic ? Json(room->room_id) : "");
        scene.Set("visit_num", room->visit_num).Set("scene_home", "0");
        if (!scene.Has("scene_sort"))
            scene.Set("scene_sort", "0");
        scenes.push_back(scene);
    }
    // Pairs compare the home first and the sort second: a home (1, 0) comes before a scene put to
    // the top (0, 1), and that before the rest (0, 0).
    return GreatestFirst(scenes, [](const Json& scene) {
        return std::pair(scene["scene_home"].AsInt(), scene["scene_sort"].AsInt());
    });
}

// Builds the whole list, so that the number agrees with what ListScenes has for the same reader.
int CountScenes(const Account& owner, const Shared<Account>& reader) {
    return int(Scenes(owner, reader).size());
}

static Json ListScenes(const Question& question) {
    // Checked before Visited, so that a refused request leaves no visit behind.
    if (Manners::AreTooMany(question["pageSize"]))
        return Refuse("400", "That is too much at once");
    auto owner = Visited(question);
    if (!owner)
        return Refuse("404", "No such person");
    auto scenes = Scenes(*owner, question.account);
    return Json::Object(
        {{"scene_list", Page(question, int(scenes.size()), [&](int i) { return scenes[i]; })}});
}

// For the creation hub. "source" is 0 for what they still build, like their home, and 1 for what they published.
static Json ListBuilt(const Question& question) {
    Json rows = Json::Array();
    // Both sides are yes or no and have to agree. A draft with source 0 gives true == true and is
    // listed; a private scene with source 1 gives false == false and is listed too, so closed ones
    // count as published.
    for (const Json& scene : Scenes(*question.account, question.account))
        if ((scene["scene_home"] == "1" || StatusOf(scene) == Draft) == (question["source"] != "1"))
            rows.Append(scene);
    return Json::Object({{"scene_list", Page(question, rows)}});
}

// Callers use the result unchecked, so the home has to exist before they run.
static Shared<Room> HomeOf(const Account& owner) { return World::FindRoom("home-" + owner.Id()); }

// What becomes of one of the asker's scenes.
static Json Change(const Question& question, const std::function<void(Json&)>& change) {
    // Find looks among the asker's own scenes, so an id of somebody else's ends in the refusal.
    // The edit is made on the scene in hand and then handed to UserScenes::Change to keep.
    Json scene = UserScenes::Find(*question.account, question["scene_id"]);
    if (scene.IsNull())
        return Refuse("404", "This scene isn't yours to change");
    change(scene);
    UserScenes::Change(*question.account, scene);
    return Json::Object();
}

// "type" is 1 to put it to the top, 2 to take it from there.
static Json PutToTop(const Question& question) {
    const char* place = question["type"] == "1" ? "1" : "0";
    // The home is not changed through UserScenes: its place is kept with the account, where Scenes
    // picks it up as scene_sort.
    if (HomeOf(*question.account)->scene_id != question["scene_id"])
        return Change(question, [&](Json& scene) { scene.Set("scene_sort", place); });
    question.account->kept.Set("home_sort", place);
    return Json::Object();
}

static Json Rename(const Question& question) {
    const std::string name = question["scene_name"];
    if (name.empty())
        return Refuse("400", "It needs a name");
    auto home = HomeOf(*question.account);
    // The home's name lives in the room itself, where AsScene reads it.
    if (home->scene_id != question["scene_id"])
        return Change(question, [&](Json& scene) { scene.Set("scene_name", name); });
    home->room_name = name;
    return Json::Object();
}

static Json Delete(const Question& question) {
    // Looked up first, so that an unknown id gets a refusal and not an empty success.
    if (UserScenes::Find(*question.account, question["scene_id"]).IsNull())
        return Refuse("404", "This scene isn't yours to change");
    UserScenes::Delete(*question.account, question["scene_id"]);
    return Json::Object();
}

// Others can come in while it is public. Here nobody looks at it before; elsewhere somebody does.
static Json Open(const Question& question) {
    const bool isPublic = question["public"] == "1";
    // For the home, just the room is opened or shut; a name, description or type in the request is
    // ignored.
    if (auto home = HomeOf(*question.account); home->scene_id == question["scene_id"]) {
        home->is_shut = !isPublic;
        return Json::Object();
    }
    // Empty fields leave what the scene had. The subtype is written along with the type, even when
    // empty, so that an old one doesn't stay under a new type.
    const Json reply = Change(question, [&](Json& scene) {
        for (const char* field : {"scene_name", "scene_desc"})
            if (!question[field].empty())
                scene.Set(field, question[field]);
        if (!question["type_id"].empty())
            scene.Set("scene_type_id", question["type_id"])
                .Set("scene_sub_type_id", question["type_sub_id"]);
        // Closing makes it Private, not Draft, so ListBuilt keeps it among the published ones.
        scene.Set("scene_status", ToText(int(isPublic ? Public : Private)));
    });
    Account& maker = *question.account;
    // Looked up again to have the scene with its changes; it is null when Change refused. The
    // reply was settled before and doesn't depend on Review.
    if (Json scene = UserScenes::Find(maker, question["scene_id"]);
        isPublic && !scene.IsNull() && Manners::AreStrange())
        UserScenes::Review(maker, scene);
    return reply;
}

// -- Other works ---------------------------------------------------------------------------------------------

// What the shop knows of what they wear.
static Json ListClothes(const Question& question) {
    // Whose and not Visited: asking for clothes leaves no visit.
    auto owner = Whose(question);
    if (!owner)
        return Refuse("404", "No such person");
    // Pieces the catalogue doesn't know are dropped, so there may be fewer than they wear.
    Json worn = Json::Array();
    for (const Json& piece : owner->user_mould["element_data"].Items())
        if (const Goods* known = Goods::Find(piece["element_id"].AsText()))
            worn.Append(AboutRack(*known, *question.account));
    return Json::Object({{"cloth_list", worn}});
}

// Their own shows, which open in the maker, the newest first.
static Json ListMade(const Question& question) {
    Json shows = Json::Array();
    // The album has its newest entries at the end, hence the reverse. Entries whose show is no
    // longer kept are left out.
    for (Json entry : question.account->kept["album"].Items() | std::views::reverse)
        if (question.account->kept["shows"].Has(entry["show_id"].AsText()))
            shows.Append(entry.Set("dz_num", 0));
    return Json::Object({{"show_list", shows}});
}

// Their films.
static Json ListShows(const Question& question) {
    auto owner = Whose(question);
    if (!owner)
        return Refuse("404", "No such person");
    constexpr int film = 2;
    // A film without a show_id goes out with its album_id in that place: album_id 7 alone becomes
    // show_id 7.
    Json shows = Json::Array();
    for (Json entry : owner->kept["album"].Items())
        if (entry["type"].AsInt() == film)
            shows.Append(entry.Set("show_id", entry[entry.Has("show_id") ? "show_id" : "album_id"])
                             .Set("dz_num", 0));
    return Json::Object({{"show_list", shows}});
}

const Answers::List workAnswers = {
    {"user/userScene", &ListScenes},    {"scene/sceneUgcUserList", &ListBuilt},
    {"scene/sceneMineTop", &PutToTop},  {"scene/sceneChangeName", &Rename},
    {"scene/sceneMineDelete", &Delete}, {"scene/sceneMineOpen", &Open},
    {"user/userCloth", &ListClothes},   {"user/userShow", &ListShows},
    {"user/showMine", &ListMade},
};
