// Rooms: which there are, who is in them, and who sends whom there.
#include "localserver/Rooms.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Beginning.h"
#include "localserver/SceneDocuments.h"
#include "localserver/World.h"

Json AboutRoom(const Room& room, const Shared<Account>& reader) {
    Json about = engine::ToJson(room);
    for (const char* setting : {"collectors", "manager", "forbid", "forbid_all", "black"})
        about.Remove(setting);
    Json inside = Json::Array();
    for (const std::string& id : Rooms::Get().PeopleIn(room.room_id))
        inside.Append(Accounts::About(*Accounts::ById(id), reader));
    auto owner = Accounts::ById(room.user_id);
    about.Set("master", owner ? Accounts::About(*owner, reader) : Json());
    about.Set("user_count", inside.Size());
    about.Set("people_num", inside.Size());
    about.Set("user_list", inside);
    about.Set("is_collect", int(reader && room.collectors.Contains(reader->Id())));
    about.Set("my_home", int(reader && room.is_home && room.user_id == reader->Id()));
    return about;
}

static Json Records(const Question& question, const std::function<bool(const Room&)>& wanted) {
    Json rows = Json::Array();
    for (const auto& room : World::Get().rooms)
        if (wanted(*room))
            rows.Append(AboutRoom(*room, question.account));
    return rows;
}

// A filter that is "", "0" or "-1" wants them all.
static bool Fits(const std::string& filter, int value) {
    return filter.empty() || filter == "0" || filter == "-1" || filter == ToText(value);
}

static Json ListRooms(const Question& question) {
    constexpr int strangers = 10; // two who met by chance are among themselves
    bool onlyCollected = question["room_collect"] == "1";
    auto rows = Records(question, [&](const Room& room) {
        return !room.is_home && room.room_type != strangers &&
               Fits(question["room_type"], room.room_type) &&
               Fits(question["room_topic"], room.room_topic_id) &&
               (!onlyCollected || room.collectors.Contains(question.account->Id()));
    });
    return Json::Object({{"data", Page(question, rows, "room_list")}});
}

static Json One(const Question& question, const std::function<bool(const Room&)>& wanted) {
    auto rows = Records(question, wanted);
    return rows.Size() ? Json::Object({{"room_data", rows[0]}}) : Refuse("404", "No such room");
}
static Json ById(const Question& question) {
    return One(question, [&](const Room& room) { return room.room_id == question["room_id"]; });
}
static Json ByType(const Question& question) {
    return One(question, [&](const Room& r) { return Fits(question["room_type"], r.room_type); });
}
static Json ByScene(const Question& question) {
    return One(question, [&](const Room& room) { return room.scene_id == question["scene_id"]; });
}

// The rooms with people in them that show the same scene.
static Json Online(const Question& question) {
    Json rows = Json::Array();
    auto asked = World::FindRoom(question["room_id"]);
    for (const auto& room : World::Get().rooms)
        if (auto people = Rooms::Get().PeopleIn(room->room_id).size();
            asked && people && room->scene_id == asked->scene_id)
            rows.Append(
                Json::Object({{"room_id", room->room_id}, {"online_count", ToText(people)}}));
    return Json::Object({{"room_list", rows}});
}

static Result<Json> DocumentOf(const Room& room) {
    std::string scene = WorldFile()["rooms"][room.room_id]["scene"].AsText();
    return SceneDocuments::Of(scene.empty() ? "Room" : scene, room.scene_id);
}

// The scene alone, for those who pack it.
static Json SavedScene(const Question& question) {
    for (const auto& room : World::Get().rooms)
        if (room->scene_id == question["scene_id"])
            if (auto document = DocumentOf(*room))
                return Json::Object({{"scene", *document}});
    return Refuse("404", "No such scene");
}

// What is entered: the scene, and the room's settings.
static Json Scene(const Question& question) {
    auto room = World::FindRoom(question["room_id"]);
    if (!room)
        return Refuse("404", "No such room");
    ++room->visit_num;
    Json black = Json::Array();
    for (const auto& [id, end] : room->black)
        black.Append(Json::Object({{"user_id", id}, {"end_time", end}}));
    Json settings = engine::ToJson(*room);
    settings.Set("master_uid", room->user_id);
    settings.Set("master", AboutRoom(*room, question.account)["master"]);
    settings.Set("black", black);
    settings.Set("my_home", int(room->is_home && room->user_id == question.account->Id()));
    settings.Set("join_num", Rooms::Get().PeopleIn(room->room_id).size());
    auto document = DocumentOf(*room);
    if (!document)
        return Refuse("500", document.error());
    Json about = Json::Object({{"scene_id", room->scene_id},
                               {"scene_name", room->room_name},
                               {"scene_desc", room->room_desc},
                               {"scene_bg", room->room_icon},
                               {"visit_num", room->visit_num}});
    return Json::Object({{"scene", *document}, {"room", settings}, {"scene_info", about}});
}

// The friend gets it as a message.
static Json Invite(const Question& question) {
    constexpr int inviteIntoScene = 9, privateChat = 1;
    auto room = World::FindRoom(question["room_id_origin"]);
    if (!room)
        return Refuse("404", "No such room");
    const Account& sender = *question.account;
    Json invitation = Json::Object({{"RoomId", question["room_id"]},
                                    {"RoomType", room->room_type},
                                    {"SceneId", room->scene_id},
                                    {"SceneName", room->room_name},
                                    {"SceneIcon", room->room_icon},
                                    {"userNickName", sender.user_base["nickname"]}});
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
    {"room/roomList", &ListRooms},
    {"room/roomHotForTeam", &ListRooms},
    {"room/roomData", &ById},
    {"room/roomDataByRoomType", &ByType},
    {"room/roomDataBySceneId", &ByScene},
    {"room/roomSceneOnline", &Online},
    {"room/roomScene", &Scene},
    {"scene/sceneMineData", &SavedScene},
    {"room/roomFriendInvite", &Invite},
};
