// OwnRooms: the rooms that somebody has been to, the last one first, and those that he likes.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Inbox.h"
#include "localserver/Rooms.h"
#include "localserver/Tasks.h"
#include "localserver/World.h"

// The owner hears of a visit, unless they are there to see it.
static void TellOwner(const Account& guest, const std::string& roomId) {
    // A room that isn't there leaves `owner` null as well, so the check below covers both, and
    // `room` is only used after it.
    auto room = World::FindRoom(roomId);
    auto owner = room ? Accounts::ById(room->user_id) : nullptr;
    // Nothing is sent to an owner who enters their own room, nor to one whom Rooms already has in
    // this very room. Being in another room doesn't count as seeing the visit.
    if (!owner || owner->Id() == guest.Id() || Rooms::Get().RoomOf(owner->Id()) == roomId)
        return;
    Inbox::Announce(*owner, room->is_home ? Inbox::HomeEntered : Inbox::RoomEntered, guest,
                    room->is_home ? "{0} is in your home" : "{0} is in your room", *room);
}

// Moves the room to the front instead of listing it twice: with b, a, c kept, entering a gives a,
// b, c. An id without an account changes nothing. The list isn't cut to a length here.
void RememberVisit(const std::string& userId, const std::string& roomId) {
    auto account = Accounts::ById(userId);
    if (!account)
        return;
    Json been = Json::Array({roomId});
    for (const Json& room : account->kept["been"].Items())
        if (room.AsText() != roomId)
            been.Append(room);
    account->kept.Set("been", been);
    Tasks::Note(*account, "enter");
    TellOwner(*account, roomId);
}

// Only ids are kept, so each room is looked up anew. Those that are gone, or that the asker may
// not find, drop out before Page gets the rows.
static Json Been(const Question& question) {
    Json rows = Json::Array();
    for (const Json& id : question.account->kept["been"].Items())
        if (auto room = World::FindRoom(id.AsText());
            room && room->IsFoundBy(question.account->Id()))
            rows.Append(AboutRoom(*room, question.account));
    return Json::Object({{"scene_list", Page(question, rows)}});
}

// Likes are kept with the rooms and not with the person, so the rooms are searched one by one, and
// the order is theirs, not that of the liking.
static Json Liked(const Question& question) {
    const std::string id = question.account->Id();
    Json rows = Json::Array();
    for (const auto& room : World::Get().rooms)
        if (room->likers.Contains(id) && room->IsFoundBy(id))
            rows.Append(AboutRoom(*room, question.account));
    return Json::Object({{"scene_list", Page(question, rows)}});
}

const Answers::List ownRoomAnswers = {{"scene/userRoomJoinList", &Been},
                                      {"scene/userStarList", &Liked}};
