#include "room/RoomDoors.h"

#include "engine/base/PerWorld.h"
#include "ui/dialogs/UniversalHnit.h"

struct DoorOf {
    int first, last;
    RoomDoors::Door door;
};
static std::vector<DoorOf>& Doors() {
    static std::vector<DoorOf> doors;
    return doors;
}

void RoomDoors::Add(MSceneType first, MSceneType last, Door door) {
    Doors().push_back({int(first), int(last), door});
}

RoomDoors::Door RoomDoors::Find(MSceneType type) {
    for (const auto& [first, last, door] : Doors())
        if (int(type) >= first && int(type) <= last)
            return door;
    return nullptr;
}

static PerWorld<int> wishes; // to go somewhere; the last one counts

std::function<bool()> RoomDoors::Wish() {
    return [wish = ++*wishes] { return wish == *wishes; };
}

// Some servers have an empty one for a room that is gone.
static bool IsWithoutRoom(const Json& reply) {
    const Json& room = reply["room_data"];
    return room.IsObject() && room["room_id"].AsText().empty();
}

void RoomDoors::Ask(const std::string& path, const SharedCall::Form& form,
                    const SharedCall::Reading& open, const Callback<>& shut) {
    auto isWanted = Wish();
    auto take = [=](const Json& reply) {
        return !isWanted() || (!IsWithoutRoom(reply) && open(reply));
    };
    auto refused = [=](const Json& refusal) {
        if (!isWanted())
            return;
        SayShut(refusal);
        shut();
    };
    SharedCall::Ask(path, form, SharedCall::Reading(take), Callback<Json>(refused));
}
void RoomDoors::Ask(const std::string& path, const SharedCall::Form& form,
                    const Callback<Json>& open, const Callback<>& shut) {
    auto take = [open](const Json& reply) {
        open(reply);
        return true;
    };
    Ask(path, form, SharedCall::Reading(take), shut);
}

void RoomDoors::SetOut() { ++*wishes; }

void RoomDoors::SayShut(const Json& refusal) {
    const bool isAnswer = refusal["code"].AsText() == "0"; // without a room
    const std::string why = isAnswer ? "" : refusal["message"].AsText();
    if (!why.empty())
        Toast(why);
    else
        Toast(refusal.IsNull() ? "房间错误" : "房间不存在");
}
