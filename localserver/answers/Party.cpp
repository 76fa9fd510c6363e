// Parties that people give, and meeting somebody by chance.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"

enum { PartyRoom = 9, MatchRoom = 10 }; // as the client's MSceneType

static Shared<Room> Open(int type, const std::string& name, const std::string& scene,
                         const Account& owner) {
    auto room = Create<Room>();
    room->room_id = "party-" + World::Get().NewId();
    room->room_type = type;
    room->room_name = name;
    room->scene_id = scene;
    room->room_icon = "rooms/" + scene + ".png";
    room->user_id = owner.Id();
    World::Get().rooms.push_back(room);
    return room;
}

static Json Give(const Question& question) {
    if (question["party_name"].empty())
        return Refuse("400", "A party needs a name");
    auto room = Open(PartyRoom, question["party_name"], question["scene_id"], *question.account);
    room->room_topic_id = engine::ToInt(question["topic_id"]);
    return Json::Object({{"room_info", AboutRoom(*room, question.account)}});
}

// A party where somebody is.
static Json Any(const Question& question) {
    for (const auto& room : World::Get().rooms)
        if (room->room_type == PartyRoom && !Rooms::Get().PeopleIn(room->room_id).empty())
            return Json::Object({{"room_info", AboutRoom(*room, question.account)}});
    return Json::Object({{"room_info", Json::Object()}});
}

// Clients ask every few seconds until somebody else does the same. Then both hear of one room.
static Json Match(const Question& question) {
    struct Waiting {
        std::string userId, otherId, roomId;
        int since = 0;
    };
    static Waiting waiting;
    const std::string me = question.account->Id();
    auto meet = [&](const std::string& roomId, const std::string& otherId) {
        return Json::Object(
            {{"room_info", AboutRoom(*World::FindRoom(roomId), question.account)},
             {"user_info", Accounts::About(*Accounts::ById(otherId), question.account)}});
    };
    if (Now() - waiting.since > 10)
        waiting = {};
    if (waiting.userId == me && !waiting.otherId.empty()) {
        Waiting met = std::exchange(waiting, {});
        return meet(met.roomId, met.otherId);
    }
    if (waiting.userId.empty() || waiting.userId == me) {
        waiting = {me, "", "", Now()};
        return Json::Object({{"room_info", Json::Object()}});
    }
    if (waiting.otherId.empty()) {
        waiting.otherId = me;
        waiting.roomId =
            Open(MatchRoom, "Two strangers", "moon-garden", *question.account)->room_id;
        return meet(waiting.roomId, waiting.userId);
    }
    return Json::Object({{"room_info", Json::Object()}}); // two others are about to meet
}

const Answers::List partyAnswers = {
    {"room/roomPartyCreate", &Give},
    {"room/roomPartyRandNew", &Any},
    {"room/roomPartyRandOne", &Match},
};
