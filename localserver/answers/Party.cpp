// Parties that people give, and meeting somebody by chance.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

// It looks like another one with the same scene.
static Shared<Room> Open(MSceneType type, const std::string& name, const std::string& scene,
                         const Account& owner) {
    auto room = Create<Room>();
    // Without another room of that scene, these three fields stay as Create left them.
    if (auto other = World::RoomOfScene(scene)) {
        room->room_icon = other->room_icon;
        room->scene_hp = other->scene_hp;
        room->scene_hp_type = other->scene_hp_type;
    }
    room->room_id =
        // A short number, which people tell each other.
        ToText(70000 + engine::ToInt(World::Get().NewId()));
    room->room_type = int(type);
    room->room_name = name;
    room->scene_id = scene;
    room->user_id = owner.Id();
    // World's list and the caller share one room, so what the caller sets afterwards, such as the
    // topic in Give, holds for everybody who finds it there.
    World::Get().rooms.push_back(room);
    return room;
}

// -- Giving one --------------------------------------------------------------------------------------

// "topic" is a kind of party, "type" what it costs: 0 all the same, 1 something, 2 nothing, 3 one's own.
static Json Places(const Question& question) {
    Json wanted = Json::Array();
    std::string topic = question["topic"];
    int type = engine::ToInt(question["type"]);
    Json reply = Answers::Read("room/roomPartySceneList").value();
    for (const Json& place : reply["scene_list"]["list"].Items()) {
        // The kinds are searched as text, so one place can belong to several topics. No topic and
        // topic "0" let all of them through.
        const std::string kinds = place["kinds"].AsText();
        // The places in the file are thus of type 1 or 2. Type 3 matches none of them and leaves
        // only the home that is added below.
        int price = place["free"].AsText() == "1" ? 2 : 1;
        if ((topic.empty() || topic == "0" || kinds.contains(topic)) &&
            (type == 0 || type == price))
            wanted.Append(place);
    }
    // The asker's own home comes after the places of the file, costs nothing and is offered
    // whatever the topic is.
    if (type == 0 || type == 3)
        wanted.Append(Json::Object(
            {{"scene_id", HomeSceneOf(*question.account)},
             {"scene_name", question.account->user_base["nickname"].AsText() + "'s home"},
             {"scene_icon", World::FindRoom("home-" + question.account->Id())->room_icon},
             {"scene_jb", "0"},
             {"scene_zs", "0"},
             {"free", "1"}}));
    return Json::Object({{"scene_list", Page(question, wanted)}});
}

static Json Give(const Question& question) {
    if (question["party_name"].empty())
        return Refuse("400", "A party needs a name");
    const Json list = Answers::Read("room/roomPartySceneList").value();
    const auto places = list["scene_list"]["list"].Items();
    auto place = std::ranges::find_if(
        places, [&](const Json& one) { return one["scene_id"].AsText() == question["scene_id"]; });
    // A scene has to be among the listed places, except for the asker's own home, which needn't
    // be.
    if (place == places.end() && question["scene_id"] != HomeSceneOf(*question.account))
        return Refuse("404", "Nobody gives parties there");
    Json reply = Json::Object();
    // Paying comes before the room is opened: when Take fails, its reply goes back and there is no
    // new room. `place` is at the end for a home that isn't listed, so that has to be tested
    // before it is read.
    if (place != places.end() && (*place)["free"].AsText() != "1" &&
        !question.account->Take(reply, (*place)["scene_jb"].AsInt(), (*place)["scene_zs"].AsInt()))
        return reply;
    auto room =
        Open(MSceneType::PARTY, question["party_name"], question["scene_id"], *question.account);
    room->room_topic_id = engine::ToInt(question["type_id"]); // the same under another name
    reply.Set("room_info", AboutRoom(*room, question.account));
    return reply;
}

// -- By chance ---------------------------------------------------------------------------------------

// A party where somebody is; "type" 3 is for dancing, 1 for films.
static Json Any(const Question& question) {
    const std::string type = question["type"];
    // Any other type gives 0, which lets every topic pass. The first party in World's order with
    // somebody in it is taken, and an empty room_info says that there is none.
    int topic = type == "3" ? 2 : type == "1" ? 3 : 0;
    for (const auto& room : World::Get().rooms)
        if (room->Is(MSceneType::PARTY) && (topic == 0 || room->room_topic_id == topic) &&
            !Rooms::Get().PeopleIn(room->room_id).empty())
            return Json::Object({{"room_info", AboutRoom(*room, question.account)}});
    return Json::Object({{"room_info", Json::Object()}});
}

static constexpr int triesADay = 5;

// The count holds only for the day it was written on. On any other day it reads as 0, so nothing
// has to clear it at midnight.
static int Tries(const Account& account) {
    constexpr int day = 24 * 3600;
    return account.kept["match_day"].AsInt() == Now() / day ? account.kept["matches"].AsInt() : 0;
}
static void CountTry(Account& account) {
    constexpr int day = 24 * 3600;
    // The count is set before the day, because Tries still needs the old day to see whether to
    // start over. Four tries yesterday become 1 today, not 5.
    account.kept.Set("matches", Tries(account) + 1).Set("match_day", Now() / day);
}

static Json TriesLeft(const Question& question) {
    return Json::Object({{"free_use", Tries(*question.account)},
                         {"free_max", triesADay},
                         {"neeb_jb", 50},
                         {"need_zs", 0}});
}

static Json BeforeMatch(const Question& question) {
    Json reply = Answers::Read("room/roomPartyRandPre", question.account).value();
    Json about = reply["party_rand"];
    // The rest of party_rand is as the reply file has it; these two are laid over it for the
    // person who asks.
    about.Set("free_use", Tries(*question.account)).Set("free_max", triesADay);
    return Json::Object({{"party_rand", about}});
}

// Clients ask every few seconds until somebody else does the same. Then both hear of one room.
static Json Match(const Question& question) {
    struct Waiting {
        std::string userId, otherId, roomId;
        int since = 0;
    };
    // One place for the whole server, kept between calls. It is empty, or holds one person who
    // waits, or two who have met, of whom the first hasn't heard of it yet.
    static Waiting waiting;
    const std::string me = question.account->Id();
    const Json nobody = Json::Object({{"room_info", Json::Object()}});
    // A try is counted only here, when there is somebody to meet, so asking and waiting cost none.
    // It runs once for each of the two, in their own request.
    auto meet = [&](const std::string& roomId, const std::string& otherId) {
        CountTry(*question.account);
        return Json::Object(
            {{"room_info", AboutRoom(*World::FindRoom(roomId), question.account)},
             {"user_info", Accounts::About(*Accounts::ById(otherId), question.account)}});
    };
    if (Tries(*question.account) >= triesADay)
        return nobody;
    // Each request of the one who waits renews `since`, and so does the meeting. Who stops asking
    // is forgotten after more than 5 seconds, and so is a meeting that the first one doesn't come
    // back for.
    if (Now() - waiting.since > 5)
        waiting = {};
    // The first one asks again and finds that somebody came. The place is emptied for the next
    // two, and `met` holds the ids that are still needed for the answer.
    if (waiting.userId == me && !waiting.otherId.empty()) {
        Waiting met = std::exchange(waiting, {});
        return meet(met.roomId, met.otherId);
    }
    // Whoever waits alone comes through here at each request, which only renews their time.
    if (waiting.userId.empty() || waiting.userId == me) {
        waiting = {me, "", "", Now()};
        return nobody;
    }
    // The second one opens the room and so becomes its owner. The place stays taken until the
    // first one asks again and gets the same room from the branch above.
    if (waiting.otherId.empty()) {
        waiting.otherId = me;
        waiting.since = Now();
        waiting.roomId =
            Open(MSceneType::SoulMatch, "Two strangers", "moon-garden", *question.account)->room_id;
        return meet(waiting.roomId, waiting.userId);
    }
    return nobody; // two others are about to meet
}

const Answers::List partyAnswers = {
    {"room/roomPartySceneList", &Places},    {"room/roomPartyCreate", &Give},
    {"room/roomPartyRandNew", &Any},         {"room/roomPartyRandPre", &BeforeMatch},
    {"room/roomPartyRandTimes", &TriesLeft}, {"room/roomPartyRandOne", &Match},
};
