// OwnRooms: the rooms that somebody has been to, the last one first, and those that he likes.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

void RememberVisit(const std::string& userId, const std::string& roomId) {
    auto account = Accounts::ById(userId);
    if (!account)
        return;
    Json been = Json::Array({roomId});
    for (const Json& room : account->kept["been"].Items())
        if (room.AsText() != roomId)
            been.Append(room);
    account->kept.Set("been", been);
}

static Json Been(const Question& question) {
    Json rows = Json::Array();
    for (const Json& id : question.account->kept["been"].Items())
        if (auto room = World::FindRoom(id.AsText()))
            rows.Append(AboutRoom(*room, question.account));
    return Json::Object({{"scene_list", Page(question, rows)}});
}

static Json Liked(const Question& question) {
    Json rows = Json::Array();
    for (const auto& room : World::Get().rooms)
        if (room->likers.Contains(question.account->Id()))
            rows.Append(AboutRoom(*room, question.account));
    return Json::Object({{"scene_list", Page(question, rows)}});
}

const Answers::List ownRoomAnswers = {{"scene/userRoomJoinList", &Been},
                                      {"scene/userStarList", &Liked}};
