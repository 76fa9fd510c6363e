/*
 * Brings a room's buses in and clears them away, and passes riders on to whatever carries them.
 * Joining asks the server for the list; each bus in it is loaded, set going, made known to
 * `carriers_` and kept by its id. `mTrafficSystemUser` and `visit_` guard the loading, which may
 * end after the user has left. Trains and big wheels have their own managers, which are told of
 * leaving from here.
 */
#include "vehicles/TrafficSystemManager.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "net/ServerDay.h"
#include "player/PlayerController.h"
#include "proto/room.pb.h"
#include "vehicles/transport/FerrisWheelManager.h"
#include "vehicles/transport/TrackManager.h"
#include "vehicles/transport/TrafficSystemController.h"

using FerrisWheel::FerrisWheelManager;
using Track::TrackManager;

DESCRIBE(TrafficSystemManager, Singleton<TrafficSystemManager>)

// -- Others who ride ---------------------------------------------------------------------------------------------------

bool TrafficSystemManager::SyncAiEnterTrafficSystem(const Ref<Node>& avatar,
                                                    const std::string& trafficId) {
    // An id that isn't a bus's goes on to the big wheels' manager, whose answer is returned.
    return carriers_.Knows(trafficId)
               ? carriers_.Enter(avatar, trafficId)
               : FerrisWheelManager::GetInstance()->SyncAiEnterTrafficSystem(avatar, trafficId);
}
void TrafficSystemManager::SyncAiExitTrafficSystem(const Ref<Node>& avatar) {
    if (carriers_.Carries(avatar))
        carriers_.Exit(avatar);
    else
        FerrisWheelManager::GetInstance()->SyncAiExitTrafficSystem(avatar);
}

// -- The room ------------------------------------------------------------------------------------------------------------

// Also called after a lost link: buses that are here go on, and only missing ones come.
void TrafficSystemManager::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    if (!OwnPlayer()) // a game without avatars
        return;
    // True only for the first call since the room was left. After a lost link `visit_` stays as it
    // is, so models still on their way are accepted, and the tracks aren't told again.
    bool isNew = !std::exchange(mTrafficSystemUser, true);
    visit_ += isNew;
    buses_.Ask(PROTOCOLS::room_roomVehicle, {{"room_id", roomInfo->SceneId}},
               {this, &TrafficSystemManager::RoomJoinOkSuccess});
    if (isNew)
        TrackManager::GetInstance()->RoomJoinOk(roomInfo->SceneId);
}

void TrafficSystemManager::RoomJoinOkSuccess(const Json& reply) {
    auto data = engine::FromJson<TrafficSystem::RoomVehicleData>(reply);
    // An unreadable reply changes nothing: buses that are here stay.
    if (!data)
        return;
    // Cast to unsigned, a time of -1 would become a huge number, hence the floor of 0.
    ServerDay::Begin(std::uint64_t(std::max(data->t, 0LL)));
    for (const auto& vehicle : data->vehicle_list)
        if (vehicle)
            InitVehicle(vehicle);
}

void TrafficSystemManager::InitVehicle(const Shared<TrafficSystem::RoomVehicleDataList>& vehicle) {
    // The id alone isn't enough: an entry whose bus is gone counts as missing, so that bus is
    // loaded again.
    auto isThere = [=, this] {
        const auto* bus = mTrafficObjDic.Get(vehicle->vehicle_id);
        return bus && *bus;
    };
    if (isThere())
        return;
    LoadByAb(vehicle->vehicle_prefab, [=, this](const Ref<Node>& bus) {
        // Asked again after loading, because two replies can both find the bus missing before
        // either model is here. The later copy is destroyed.
        if (isThere()) { // another request was quicker
            Log::Info("交通系统管理-->>>重复载具id" + vehicle->vehicle_id);
            return Destroy(bus);
        }
        bus->Add<TrafficSystem::TrafficSystemController>()->InitTraffic(*vehicle);
        // Registered under the same id by which riders are told, so Knows finds it from now on.
        carriers_.AddPart(vehicle->vehicle_id, bus);
        mTrafficObjDic[vehicle->vehicle_id] = bus;
    });
}

void TrafficSystemManager::LoadByAb(const std::string& name,
                                    const std::function<void(const Ref<Node>&)>& action) {
    // The visit is noted when the model is asked for. If that was visit 3 and the user has since
    // entered another room, `visit_` is 4 and the model is dropped; the flag alone would be true
    // again.
    auto loaded = [=, this, visit = visit_] {
        if (!mTrafficSystemUser || visit != visit_)
            return Log::Info("交通系统：退出交通系统");
        // Without a model `action` isn't called, so callers needn't check for one.
        if (auto model = ResourceManager::GetInstance()->LoadPrefabByBundle(name))
            action(model);
    };
    ABLoader::WhenThere(name, {this, loaded});
}

void TrafficSystemManager::ExitRoomClearTraffic() {
    // From here on late models are dropped, and the next RoomJoinOk counts as a new visit.
    mTrafficSystemUser = false;
    buses_.End();
    carriers_.Clear(); // first, as people in a bus would be destroyed with it
    // The map is emptied before the buses are destroyed, so it holds none of them while they go.
    for (const auto& [id, bus] : std::exchange(mTrafficObjDic, {}))
        Destroy(bus);
    TrackManager::GetInstance()->ExitRoomClearTraffic();
    FerrisWheelManager::GetInstance()->ExitRoomClearTraffic();
}
