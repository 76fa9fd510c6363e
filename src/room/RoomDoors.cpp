/*
 * Chooses the door that opens a room, and keeps late answers from moving a user who has decided
 * otherwise. Each decision raises a counter, and a check handed out earlier compares its own copy
 * with the present value. Ask takes such a check before it sends, and drops answers and refusals
 * alike once it fails.
 */
#include "room/RoomDoors.h"

#include "config/account/MainAccountData.h"
#include "engine/base/PerWorld.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/RoomBlackList.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"

// Made on first use, so doors can be added during static initialisation, whatever the order of the
// files.
static std::vector<RoomDoors::Door>& Doors() {
    static std::vector<RoomDoors::Door> doors;
    return doors;
}

void RoomDoors::Add(const Door& door) { Doors().push_back(door); }

// Starts from the enter function of the room's kind. If there is none, the first door that leads
// in takes its place; after that only a smaller Kind wins. So Scripted beats Game, Document
// doesn't, and among equals the first added stays.
RoomDoors::Door RoomDoors::Find(const RoomData& room) {
    const RoomKind& kind = RoomKind::Of(room);
    Door found{kind.isPage ? Kind::Page : Kind::Game, {}, kind.enter};
    for (const auto& door : Doors())
        if ((!found.open || door.kind < found.kind) && door.leads(room))
            found = door;
    return found; // there is always one, as documents lead into every room
}

static PerWorld<int> wishes; // to go somewhere; the last one counts
static PerWorld<int> turns;  // to another of the hub's pages

// Raises the count before copying it: from 4, two calls give checks for 5 and 6, and the first
// check fails from the second call on.
std::function<bool()> RoomDoors::Wish() {
    ++*wishes;
    return [wish = *wishes] { return wish == *wishes; };
}

std::function<bool()> RoomDoors::Still() {
    return [wish = *wishes, turn = *turns] { return wish == *wishes && turn == *turns; };
}

// For a room that is gone, some servers send an empty one.
static bool IsWithoutRoom(const Json& reply) {
    const Json& room = reply["room_data"];
    return room.IsObject() && room["room_id"].AsText().empty();
}

// An unwanted reply returns true without reaching open, so it isn't reported as unusable. An empty
// room returns false before open can see it.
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
        shut ? shut() : Watcher::Dispatch(Shut);
    };
    SharedCall::Ask(path, form, SharedCall::Reading(take), Callback<Json>(refused));
}
// This reader can't turn a reply down, so it is wrapped in one that returns true.
void RoomDoors::Ask(const std::string& path, const SharedCall::Form& form,
                    const Callback<Json>& open, const Callback<>& shut) {
    auto take = [open](const Json& reply) {
        open(reply);
        return true;
    };
    Ask(path, form, SharedCall::Reading(take), shut);
}

void RoomDoors::SetOut() { ++*wishes; }
// Leaves wishes alone: checks from Wish still hold, those from Still fail.
void RoomDoors::TurnPage() {
    ++*turns;
    if (auto busy = UILoading::Instance())
        busy->LeavePlace(); // closes a busy sign of the page that was left
}

void RoomDoors::SayShut(const Json& refusal) {
    const bool isAnswer = refusal["code"].AsText() == "0"; // a good answer, but without a room
    const std::string why = isAnswer ? "" : refusal["message"].AsText();
    if (!why.empty())
        Toast(why);
    else
        Toast(refusal.IsNull() ? "房间错误" : "房间不存在");
}

// -- Who is kept out ---------------------------------------------------------------------------------------------

static long long BannedFor(const CustomSceneInfo& info) { // seconds, or 0
    auto account = MainAccountData::Instance();
    // The first entry that names the user decides; later ones aren't read.
    for (const auto& black : info.black)
        if (black && black->user_id == account->userBase->user_id) {
            constexpr long long latest = 99'999'999'999; // more are milliseconds
            // 1,700,000,000,000 becomes 1,700,000,000; at a server time of 1,699,999,940 that
            // leaves 60 seconds. A ban that has ended gives 0.
            long long end = black->end_time > latest ? black->end_time / 1000 : black->end_time;
            return std::max(end - account->ServerTime(), 0LL);
        }
    return 0;
}

// Without info nobody is kept out.
bool RoomDoors::KeepsOut(const Shared<CustomSceneInfo>& info) {
    long long seconds = info ? BannedFor(*info) : 0;
    if (seconds > 0)
        RoomBlackList::RoomBlackSet("你已被逐出房间", seconds, {}, "加入黑名单");
    return seconds > 0;
}
