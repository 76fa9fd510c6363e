/*
 * Passes a room's life on to the scripts. HotfixRoomsInfo asks them once for their table of room
 * types and keeps it; Init puts their object onto a child node and hands it the room. RoomJoinOk
 * and SyncPush turn protocol messages into Json, for the scripts' class or for listeners on
 * Watcher.
 */
#include "games/scripted/HotfixGameProcedure.h"

#include "core/events/Watcher.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "ui/mvc/HotUpdateScripts.h"

DESCRIBE(HotfixGameProcedure, Singleton<HotfixGameProcedure>)

using brask::uikit::HotUpdateScripts;

static const std::string Procedure = "HotUpdateScripts.HotfixGameProcedure";

const Map<int, std::string>& HotfixRoomsInfo::GetScenePackageDict() {
    static PerWorld<Map<int, std::string>> packages;
    // An empty table is asked for again on each call, so scripts that arrive later are still
    // found; once filled, it stays for this world.
    if (packages->empty())
        if (auto table = HotUpdateScripts::CallStatic("HotUpdateScripts.HotfixRoomsInfo",
                                                      "ScenePackageDict", {})
                             .TryAs<Json>()) {
            // A list has the room types from 1 on.
            for (int type = 1; const Json& package : table->Items())
                (*packages)[type++] = package.AsText();
            // An object has its types as text keys: "400" becomes 400. In a list, the first
            // package gets type 1 and the second type 2.
            for (const auto& [type, package] : table->Members())
                (*packages)[engine::ToInt(type)] = package.AsText();
        }
    return *packages;
}

std::string HotfixRoomsInfo::GetPackageName(int sceneType) {
    const std::string* package = GetScenePackageDict().Get(sceneType);
    return package ? *package : "";
}

std::string HotfixRoomsInfo::ToString() {
    std::string all;
    for (const auto& [type, package] : GetScenePackageDict())
        all += Format("{0} {1}\n", type, package);
    return all;
}

void HotfixGameProcedure::Init(const RoomData& room, bool isReconnect) {
    if (!player_)
        player_ = Create<Node>("HotfixGameProcedure", &ThisNode());
    // The node is kept between rooms, and this check keeps it from getting a second script object.
    if (!player_->Get<Behaviour>()) // the script may have come with an update since
        HotUpdateScripts::AddToNode(player_, Procedure);
    HotUpdateScripts::CallStatic(
        Procedure, "Init", Json::Object({{"room", ToJson(room)}, {"isReconnect", isReconnect}}));
}

void HotfixGameProcedure::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    Json told = *Json::Parse(roomInfo->ToText());
    // Only rooms of the scripts call their class; "roomJion" goes out for the others too, as
    // football and the classroom need it.
    if (HotfixRoomsInfo::IsHotfixRoom(int(roomInfo->RoomType)))
        HotUpdateScripts::CallStatic(Procedure, "RoomJoinResponse", told);
    Watcher::Dispatch<Any>("roomJion", told);
}

void HotfixGameProcedure::SyncPush(const Protos::SyncPush& push) {
    if (Watcher::IsHeard("SyncPush")) // many come each second
        Watcher::Dispatch<Any>("SyncPush", *Json::Parse(push.ToText()));
}

bool HotfixGameProcedure::IsPlaying(MSceneType type) const {
    // Scripts are asked for the school only. If they give no bool, the answer is false.
    return type == MSceneType::School &&
           HotUpdateScripts::CallStatic("SchoolAvatar.SchoolActionSpan", "enterSchool", {})
               .TryAs<bool>()
               .value_or(false);
}
