// Who rules a room, and who is kept quiet or out of it. The game server obeys, see Rights.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/World.h"

// Lets those who rule a room appoint managers, silence or send away people and rename the room.
// Each request passes through Change, which finds the room, checks that the asker rules it and
// that the target isn't its owner, and then runs the given change on the room itself. When a check
// fails the change isn't run, so the small functions below need no checks of their own.
static Json Change(const Question& question, const std::function<void(Room&)>& change) {
    auto room = World::FindRoom(question["room_id"]);
    if (!room || !room->IsRuledBy(question.account->Id()))
        return Refuse("403", "This is not your room");
    if (question["uid"] == room->user_id)
        return Refuse("403", "The room is theirs");
    change(*room);
    return Json::Object();
}

// Removing first keeps an id from being listed twice when it is put in again.
static void Put(List<Text>& ids, const std::string& id, bool isIn) {
    ids.Remove(id);
    if (isIn)
        ids.push_back(id);
}

static Json SetManager(const Question& question) {
    return Change(question, [&](Room& room) { Put(room.manager, question["uid"], true); });
}
static Json RemoveManager(const Question& question) {
    return Change(question, [&](Room& room) {
        for (const std::string& id : engine::Split(question["uid"], ",")) // several at once
            Put(room.manager, id, false);
    });
}
static Json SendAway(const Question& question) {
    constexpr int tenMinutes = 600;
    // A manager who is sent away loses that role too. The entry holds the time when the ban ends,
    // so sending somebody away again starts the ten minutes anew.
    return Change(question, [&](Room& room) {
        Put(room.manager, question["uid"], false);
        room.black[question["uid"]] = Now() + tenMinutes;
    });
}
// Type "1" silences, anything else gives the voice back.
static Json Mute(const Question& question) {
    return Change(question,
                  [&](Room& room) { Put(room.forbid, question["uid"], question["type"] == "1"); });
}
static Json MuteAll(const Question& question) {
    return Change(question, [&](Room& room) { room.forbid_all = question["type"] == "1"; });
}
static Json Rename(const Question& question) {
    return Change(question, [&](Room& room) { room.room_name = question["room_name"]; });
}

const Answers::List moderationAnswers = {
    {"room/roomManagerSet", &SetManager},  {"room/roomManagerDelete", &RemoveManager},
    {"room/roomBlackerSet", &SendAway},    {"room/roomForbidSpeakOne", &Mute},
    {"room/roomForbidSpeakAll", &MuteAll}, {"room/roomNameChange", &Rename},
};
