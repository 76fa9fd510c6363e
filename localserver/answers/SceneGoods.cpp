// Scenes that the makers sell: whoever buys one gets a copy, to change it.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Goods.h"
#include "localserver/UserScenes.h"
#include "localserver/World.h"

// Ties scenes to the goods that sell them, copies a sold scene into an account and answers two
// requests for scene lists. The copy carries the id of its origin and the document of the goods'
// room, so it is an entry of its own among the user's scenes. The list of own scenes is put
// together from the account, while the list for sale begins with a stored reply and gets the likes
// of the rooms of this world.
std::string GoodsOfScene(const std::string& sceneId) {
    auto found = std::ranges::find(Goods::All(), sceneId, &Goods::sceneId);
    // An empty id gives "" even when the search has matched goods whose sceneId is empty too.
    return found == Goods::All().end() || sceneId.empty() ? "" : found->id;
}

// Call this only for goods that have a room with a readable document, as neither is tested here.
// The text returned is what UserScenes::Add gives.
std::string CopyScene(Account& user, const Goods& goods) {
    return UserScenes::Add(user,
                           Json::Object({{"scene_id_origin", goods.sceneId},
                                         {"scene_name", goods.name},
                                         {"scene_icon", goods.icon}}),
                           DocumentOf(*RoomOf(goods)).value());
}

// With status 5 those that people can go to; these have a room.
static Json ListOwn(const Question& question) {
    const bool open = question["scene_status"] == "5";
    Json rows = Json::Array();
    for (Json scene : UserScenes::Of(*question.account)) {
        // StatusOf decides only when status 5 is asked for. Otherwise the stored scene_status is
        // compared, and an empty question lists all scenes, without a room_id.
        if (open && UserScenes::StatusOf(scene) == UserScenes::Public)
            rows.Append(scene.Set("room_id", World::FindRoom(scene["scene_id"].AsText())->room_id));
        else if (question["scene_status"].empty() ||
                 scene["scene_status"] == question["scene_status"])
            rows.Append(scene);
    }
    return Json::Object({{"scene_list", Page(question, rows)}});
}

// As many like it as its room.
static Json ListForSale(const Question&) {
    Json reply = Answers::Read("scene/sceneUgcSystem").value();
    Json scenes = Json::Array();
    for (Json scene : reply["scene_list"]["list"].Items()) {
        // A scene without a room keeps the zan_num of the stored reply.
        if (auto room = World::RoomOfScene(scene["scene_id"].AsText()))
            scene.Set("zan_num", room->likers.size());
        scenes.Append(scene);
    }
    // The new list is set into the old objects, so that their other fields stay in the reply.
    Json list = reply["scene_list"];
    return reply.Set("scene_list", list.Set("list", scenes));
}

const Answers::List sceneGoodsAnswers = {
    {"scene/sceneUgcSystem", &ListForSale},
    {"scene/sceneMine", &ListOwn},
};
