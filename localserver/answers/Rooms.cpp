// Rooms: which there are, who is in them, and who sends whom there.
#include "localserver/Rooms.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/SceneDocuments.h"
#include "localserver/World.h"

// Starts from all fields of the room and takes out the lists of who likes, collects, manages or is
// shut out. Of likers and collectors, the reader learns only the number of likes and whether they
// collect it themselves.
Json AboutRoom(const Room& room, const Shared<Account>& reader) {
    Json about = engine::ToJson(room);
    for (const char* setting :
         {"collectors", "likers", "comments", "manager", "forbid", "forbid_all", "black"})
        about.Remove(setting);
    Json inside = Json::Array();
    for (const std::string& id : Rooms::Get().PeopleIn(room.room_id))
        inside.Append(Accounts::About(*Accounts::ById(id), reader));
    // The owner may not be among the accounts; "master" is then null, and the room is still told.
    auto owner = Accounts::ById(room.user_id);
    about.Set("master", owner ? Accounts::About(*owner, reader) : Json());
    about.Set("scene_name", room.room_name);
    about.Set("scene_icon", room.room_icon);
    about.Set("user_count", inside.Size());
    constexpr int party = 9; // of which people want to know who is there now
    // A room of type 9 with three people inside shows 3, however many came before. Any other type
    // shows its visits so far.
    about.Set("people_num", room.room_type == party ? int(inside.Size()) : room.visit_num);
    about.Set("zan_num", room.likers.size());
    about.Set("user_list", inside);
    about.Set("is_collect", int(reader && room.collectors.Contains(reader->Id())));
    about.Set("my_home", int(reader && room.is_home && room.user_id == reader->Id()));
    return about;
}

// Gives the wanted rooms in the order in which the world has them. RoomPage counts rooms by this
// order, so a "begin" handed out earlier fits only while order and filters stay the same.
static Json Records(const Question& question, const std::function<bool(const Room&)>& wanted) {
    Json rows = Json::Array();
    for (const auto& room : World::Get().rooms)
        if (wanted(*room))
            rows.Append(AboutRoom(*room, question.account));
    return rows;
}

// A filter that is "", "0" or "-1" wants them all.
static bool Fits(const std::string& filter, int value) {
    // Compares as text, so "3" fits 3 but "03" doesn't. As "0" and "-1" want everything, rooms
    // whose value is 0 can't be asked for alone.
    return filter.empty() || filter == "0" || filter == "-1" || filter == ToText(value);
}

// Some of the hub's blocks show rooms that no type tells: see HomeTabs.
static bool FitsTab(const std::string& tab, const Room& room, const Account& reader) {
    // Only "5" and "6" narrow the list here. Any other tab lets each room through and leaves the
    // choice to the filters by type and topic.
    if (tab == "5") // where friends are
        return std::ranges::any_of(Rooms::Get().PeopleIn(room.room_id), [&](const std::string& id) {
            return reader.follows.Contains(id);
        });
    // Reads as: if the tab is "6", the category must be 2.
    return tab != "6" || room.room_category == 2;
}

// Clients go on from "begin", the number of a room, or ask for a page.
static Json RoomPage(const Question& question, const Json& rows) {
    // "begin" counts from 1. With 25 rooms, ten to a page and "begin" 11, rooms 11 to 25 go into
    // the rest, the first ten of them are shown, and the reply says 10 + 10 + 1 = 21 to go on
    // from.
    int begin = engine::ToInt(question["begin"]);
    Json rest = Json::Array();
    // Without "begin" this starts at 0 and takes all rows. A "begin" past the end leaves the rest
    // empty.
    for (int i = std::max(begin - 1, 0); i < int(rows.Size()); ++i)
        rest.Append(rows[i]);
    // The rows before "begin" are already gone, so a page number sent along would skip rooms a
    // second time. The copy asks for page 1 of the rest and leaves the caller's question as it is.
    Question first = question;
    if (begin > 0)
        first.form["page"] = "1";
    Json page = Page(first, rest, "room_list");
    // Has to be read before "page" is overwritten below. Without "begin", page 3 of ten rooms each
    // has 2 * 10 = 20 rooms before it.
    int before = begin > 0 ? begin - 1 : (page["page"].AsInt() - 1) * page["pageSize"].AsInt();
    // Clients get back the page they asked for, at least 1, and not the 1 that was put in above.
    page.Set("page", std::max(engine::ToInt(question["page"]), 1));
    // Counts all rows that fit, whereas Page saw only the rest.
    page.Set("total", rows.Size());
    // After the last page this is one more than the total, and asking from there gives an empty
    // list.
    page.Set("begin", before + int(page["room_list"].Size()) + 1);
    return page;
}

// All filters must fit together, and homes are never listed. HomeTabs calls this too, with a form
// of its own, once for each block.
static Json ListRooms(const Question& question) {
    constexpr int strangers = 10; // two who met by chance are among themselves
    bool onlyCollected = question["room_collect"] == "1";
    auto rows = Records(question, [&](const Room& room) {
        return !room.is_home && room.room_type != strangers &&
               FitsTab(question["room_tab"], room, *question.account) &&
               Fits(question["room_type"], room.room_type) &&
               Fits(question["room_topic"], room.room_topic_id) &&
               (!onlyCollected || room.collectors.Contains(question.account->Id()));
    });
    return Json::Object({{"data", RoomPage(question, rows)}});
}

// Where a team may go.
static Json ListHot(const Question& question) {
    auto rows =
        Records(question, [](const Room& room) { return !room.is_home && room.room_type != 10; });
    return Json::Object({{"scene_list", Page(question, rows)}});
}

// The blocks of the hub's page, each with its first rooms.
static Json HomeTabs(const Question& question) {
    Json reply = Answers::Read("home/homeTab").value();
    Json tabs = Json::Array();
    for (Json tab : reply["tab_list"].Items()) {
        // The copy keeps who asks, which the friends' tab needs, but its form is replaced as a
        // whole. So a "begin" or "page" sent for the hub doesn't move the blocks.
        Question rooms = question;
        rooms.form = {{"pageSize", "10"},
                      {"room_type", tab["room_type"].AsText()},
                      {"room_tab", tab["room_tab"].AsText()}};
        tab.Set("room_list", ListRooms(rooms)["data"]);
        tabs.Append(tab);
    }
    reply.Set("tab_list", tabs);
    return reply;
}

// Describes each room that fits and then takes the first in the world's order, so the reply is the
// same room each time while that order stays.
static Json One(const Question& question, const std::function<bool(const Room&)>& wanted) {
    auto rows = Records(question, wanted);
    return rows.Size() ? Json::Object({{"room_data", rows[0]}}) : Refuse("404", "No such room");
}
static Json ById(const Question& question) {
    return One(question, [&](const Room& room) { return room.room_id == question["room_id"]; });
}
static Json ByType(const Question& question) {
    // Without a "room_type" every room fits, and the first of the world is given.
    return One(question, [&](const Room& r) { return Fits(question["room_type"], r.room_type); });
}
static Json ByScene(const Question& question) {
    return One(question, [&](const Room& room) { return room.scene_id == question["scene_id"]; });
}

// The rooms with people in them that show the same scene.
static Json Online(const Question& question) {
    Json rows = Json::Array();
    // An unknown room is no refusal here; the check in the loop then leaves the list empty. A
    // known one with people in it is listed among the others, as it shows its own scene.
    auto asked = World::FindRoom(question["room_id"]);
    for (const auto& room : World::Get().rooms)
        if (auto people = Rooms::Get().PeopleIn(room->room_id).size();
            asked && people && room->scene_id == asked->scene_id)
            rows.Append(
                Json::Object({{"room_id", room->room_id}, {"online_count", ToText(people)}}));
    return Json::Object({{"room_list", rows}});
}

// A scene comes from one of two places: from a bundle when the room names one in "scene_hp", else
// from the scene that the world file names for it. A failure is handed on to the caller, who must
// check before using the document.
static Result<Json> DocumentOf(const Room& room) {
    if (!room.scene_hp.empty()) {
        auto document = SceneDocuments::InBundle(room.scene_hp, room.scene_id);
        // Only a document that was found gets the fields by which clients know its bundle. A
        // failure passes on with its own message.
        if (document) {
            document->Set("scene_hp", room.scene_hp);
            document->Set("scene_hp_type", room.scene_hp_type);
        }
        return document;
    }
    std::string scene = WorldFile()["rooms"][room.scene_id]["scene"].AsText();
    // A scene for which the world file names nothing is shown as "Room".
    return SceneDocuments::Of(scene.empty() ? "Room" : scene, room.scene_id);
}

// The scene alone, for those who pack it or change their copy.
static Json SavedScene(const Question& question) {
    const std::string id = question["scene_id"];
    // A copy has an id of its own, but its document is that of the scene it was taken from. So the
    // search goes by the origin, and the reply carries the id that was asked for.
    const std::string origin = CopiedFrom(*question.account, id);
    for (const auto& room : World::Get().rooms)
        if (room->scene_id == (origin.empty() ? id : origin))
            if (auto document = DocumentOf(*room))
                return Json::Object(
                    {{"scene", document->Set("scene_id", id).Set("scene_id_origin", origin)}});
    return Refuse("404", "No such scene");
}

// What is entered: the scene, and the room's settings.
static Json Scene(const Question& question) {
    auto room = World::FindRoom(question["room_id"]);
    if (!room)
        return Refuse("404", "No such room");
    // Counted before the settings are written, so the reply already has this visit in it.
    ++room->visit_num;
    Json black = Json::Array();
    for (const auto& [id, end] : room->black)
        black.Append(Json::Object({{"user_id", id}, {"end_time", end}}));
    // These are the room's settings as they are, without what AboutRoom takes out, since whoever
    // enters needs them. Fields set below replace those of the same name.
    Json settings = engine::ToJson(*room);
    settings.Set("master_uid", room->user_id);
    settings.Set("master", AboutRoom(*room, question.account)["master"]);
    // Replaces the room's own form of the list with rows of id and end time.
    settings.Set("black", black);
    settings.Set("goods_id", GoodsOfScene(room->scene_id));
    settings.Set("my_home", int(room->is_home && room->user_id == question.account->Id()));
    settings.Set("join_num", Rooms::Get().PeopleIn(room->room_id).size());
    auto document = DocumentOf(*room);
    if (!document)
        return Refuse("500", document.error());
    const std::string reader = question.account->Id();
    document->Set("my_scene", int(room->user_id == reader));
    Json pictures = Json::Array();
    pictures.Append(room->room_icon);
    for (const char* other : {"scenes/lantern-night.png", "scenes/rooftop.png"})
        pictures.Append(other);
    Json more = Json::Array(); // users show more of theirs
    constexpr int byUser = 1;
    if (room->room_category == byUser)
        for (const char* picture : {"scenes/home.png", "scenes/night-game.png", "scenes/rooftop.png"})
            more.Append(picture);
    // "is_stared" and "is_collect" use 1 for yes and 2 for no here, while AboutRoom tells
    // "is_collect" as 1 or 0. They can't be swapped for each other.
    Json about = Json::Object({{"scene_id", room->scene_id},
                               {"scene_name", room->room_name},
                               {"scene_desc", room->room_desc},
                               {"scene_bg", room->room_icon},
                               {"scene_show_type", 1},
                               {"scene_show", pictures},
                               {"scene_banner", more},
                               {"zan_num", room->likers.size()},
                               {"is_stared", room->likers.Contains(reader) ? 1 : 2},
                               {"is_collect", room->collectors.Contains(reader) ? 1 : 2},
                               {"people_num", room->visit_num},
                               {"visit_num", room->visit_num}});
    return Json::Object({{"scene", *document}, {"room", settings}, {"scene_info", about}});
}

// The same document, for clients that keep it.
static Json SceneDetail(const Question& question) {
    // Unlike Scene this counts no visit, as nobody enters.
    auto room = World::FindRoom(question["room_id"]);
    if (!room)
        return Refuse("404", "No such room");
    auto document = DocumentOf(*room);
    if (!document)
        return Refuse("500", document.error());
    document->Set("my_scene", int(room->user_id == question.account->Id()));
    return Json::Object({{"scene", *document}});
}

// "type" is 1 to like or keep a scene, 2 to stop.
static Json Mark(const Question& question, List<Text> Room::* marks) {
    // Works on the first room that shows the scene and stops there. `marks` says which of the
    // room's lists is meant, so that likes and collections share the code.
    for (const auto& room : World::Get().rooms) {
        if (room->scene_id != question["scene_id"])
            continue;
        // Removed before it is added, so an id stands in the list once at most, and any "type" but
        // "1" just takes it away.
        const std::string id = question.account->Id();
        ((*room).*marks).Remove(id);
        if (question["type"] == "1")
            ((*room).*marks).push_back(id);
        return Json::Object();
    }
    return Refuse("404", "No such scene");
}
static Json Like(const Question& question) { return Mark(question, &Room::likers); }
static Json Collect(const Question& question) { return Mark(question, &Room::collectors); }

// The friend gets it as a message.
static Json Invite(const Question& question) {
    constexpr int inviteIntoScene = 9, privateChat = 1;
    auto room = World::FindRoom(question["room_id_origin"]);
    if (!room)
        return Refuse("404", "No such room");
    const Account& sender = *question.account;
    // The room to go to is the one sent as "room_id"; its type, scene, name and picture are those
    // of "room_id_origin", which alone is looked up.
    Json invitation = Json::Object({{"RoomId", question["room_id"]},
                                    {"RoomType", room->room_type},
                                    {"SceneId", room->scene_id},
                                    {"SceneName", room->room_name},
                                    {"SceneIcon", room->room_icon},
                                    {"userNickName", sender.user_base["nickname"]}});
    // "extend" is JSON written into a text, so the reader has to parse it a second time. The
    // sender is described without a reader, so nothing in it depends on who gets the message.
    Rooms::Get().Notify(question["uid"], privateChat,
                        Json::Object({{"message_id", World::Get().NewId()},
                                      {"sub_type", inviteIntoScene},
                                      {"master", Accounts::About(sender, {})},
                                      {"content", ""},
                                      {"extend", invitation.Write()},
                                      {"create_time", Now()},
                                      {"event_type", privateChat}}));
    return Json::Object();
}

const Answers::List roomAnswers = {
    {"home/homeTab", &HomeTabs},
    {"room/roomList", &ListRooms},
    {"room/roomHotForTeam", &ListHot},
    {"room/roomData", &ById},
    {"room/roomDataByRoomType", &ByType},
    {"room/roomDataBySceneId", &ByScene},
    {"room/roomSceneOnline", &Online},
    {"room/roomScene", &Scene},
    {"room/roomSceneDetail", &SceneDetail},
    {"scene/sceneStar", &Like},
    {"scene/sceneCollect", &Collect},
    {"scene/sceneMineData", &SavedScene},
    {"room/roomFriendInvite", &Invite},
};
