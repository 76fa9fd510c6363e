// The vehicles that are in the room: those that were there before the user, and those that come and go.
#include "assets/download/Fetch.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "player/Footing.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "scene/document/ElementData.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"
#include "vehicles/VehicleTestDriveSeat.h"

#include <algorithm>

namespace Vehicle {

constexpr std::string_view ofPeople = "Vheicle_"; // followed by their id

bool VehicleManager::IsOfSomebody(const std::string& vehicleId) {
    return vehicleId.starts_with(ofPeople);
}
// Whether the owner is here: others may send any id.
static bool IsOfSomebodyHere(const std::string& vehicleId) {
    return VehicleManager::IsOfSomebody(vehicleId) &&
           AiController::GetInstance()->GetAIUserInfo(vehicleId.substr(ofPeople.size()));
}

static std::string Read(const Map<std::string, std::string>& data, const std::string& key) {
    const std::string* value = data.Get(key);
    return value ? *value : "";
}

void VehicleManager::PutAt(VehicleBase& vehicle, const std::string& place) {
    auto read = Protos::SyncVehicle::Parse(place);
    Vector3 position = read ? Vector3(read->X, read->Y, read->Z) : Vector3();
    Vector3 angles = read ? Vector3(read->RX, read->RY, read->RZ) : Vector3();
    if (read && std::isfinite(position.LengthSquared() + angles.LengthSquared()))
        vehicle.PutAt(position, angles);
}

// -- They come ------------------------------------------------------------------------------------------------------

void VehicleManager::CreateVehicleByName(const std::string& name, const Callback<Ref<Node>>& act,
                                         DownType downType) {
    auto loaded = [=](const Ref<Node>& node) {
        if (!node)
            return;
        node->SetName(name);
        act(node);
    };
    FetchCopy(name, downType, {this, loaded});
}

// The first row with that model: a thing of the scene doesn't say which row it is.
static std::string RowFor(const std::string& model) {
    for (const auto& [id, row] : CfgManager::Instance().dic_vantor_vehicle)
        if (row->vehicle_model == model)
            return id;
    return "";
}

Ref<VehicleBase> VehicleManager::VehicleBaseAdd(const std::string& name, const Ref<Node>& node,
                                                const std::string& modelId) {
    const std::string_view kind = KindOf(name);
    if (kind.empty() || !node->Find("MainSeatCollider"))
        return {};
    auto vehicle = node->AddBehaviour(*Type::Find(kind)).As<VehicleBase>();
    vehicle->mVehicleName = name;
    const std::string row = engine::Trim(modelId).empty() ? RowFor(name) : modelId;
    if (!row.empty())
        vehicle->InitDataConfig(row);
    return vehicle;
}

// If the same id is built again before this one has loaded, only the later one counts.
void VehicleManager::Build(const std::string& vehicleId, const Data& data,
                           const Callback<bool>& built) {
    Awaited& awaited = awaited_[vehicleId];
    awaited.build = ++builds_;
    if (awaited.place.empty())
        awaited.place = Read(data, "VehicleTran");
    const std::string name = Read(data, "VehicleName"), modelId = Read(data, "VehicleModelId");
    auto loaded = [=, this, number = builds_](const Ref<Node>& node) {
        const Awaited* wanted = awaited_.Get(vehicleId);
        if (!wanted || wanted->build != number)
            return Destroy(node);
        if (node)
            node->SetName(vehicleId);
        auto vehicle = node ? VehicleBaseAdd(name, node, modelId) : Ref<VehicleBase>();
        if (vehicle) {
            Register(vehicleId, vehicle);
        } else {
            awaited_.erase(vehicleId);
            Destroy(node);
        }
        built(bool(vehicle));
    };
    FetchCopy(name, DownType::SceneDef, {this, loaded});
}

void VehicleManager::Register(const std::string& vehicleId, const Ref<VehicleBase>& vehicle) {
    if (Find(vehicleId))
        Remove(vehicleId);
    vehicle->keyvalue = vehicleId;
    mAllVehicleDic[vehicleId] = vehicle;
    if (const Awaited* awaited = awaited_.Get(vehicleId)) {
        if (!awaited->place.empty())
            PutAt(*vehicle, awaited->place);
        vehicle->SetCarLightShow(awaited->isLit);
        awaited_.erase(vehicleId);
    }
    if (vehicleId != OwnVehicleId())
        vehicle->PushAside(); // before anybody drives it, as a driven one pushes nobody
    UpdateState(vehicleId);
    std::vector<std::string> riders;
    for (const auto& [userId, ride] : rides_)
        if (ride.vehicleId == vehicleId)
            riders.push_back(userId);
    for (const auto& userId : riders)
        VehicleSeatPlayer(userId);
}

void VehicleManager::RoomCreateVehicle(SceneElement& element) {
    Node& node = element.ThisNode();
    auto manager = GetInstance();
    auto tag = node.Get<TagComponent>();
    if (tag && tag->Tag == "test_drive") {
        manager->testDrive_.AddStart(&node);
        return node.SetActive(false);
    }
    if (!node.Find("MainSeatCollider"))
        return;
    if (auto shop = node.Get<GeneralBuyComponent>())
        return node.GetOrAdd<VehicleTestDriveSeat>()->InitTestDrive(shop);
    const auto& entry = element.elementData;
    const std::string model = entry ? std::string(entry->model_prefab) : node.Name();
    auto vehicle = manager->VehicleBaseAdd(model, &node, entry ? std::string(entry->model_id) : "");
    if (!vehicle)
        return;
    node.SetAngles({0, node.Angles().y, 0});
    node.SetPosition(node.Position() + Vector3::Up); // a little higher, from where it settles
    manager->homes_[element.guid] = {node.Position(), node.Angles()};
    manager->Register(element.guid, vehicle);
}

// -- They go --------------------------------------------------------------------------------------------------------

void VehicleManager::Remove(const std::string& vehicleId) {
    awaited_.erase(vehicleId);
    if (mPlayerEnterVehicleId == vehicleId)
        PlayerVehicleResponse_Exit();
    std::vector<std::string> riders;
    for (const auto& [userId, ride] : rides_)
        if (ride.vehicleId == vehicleId)
            riders.push_back(userId);
    for (const auto& userId : riders)
        ChangeRoomVehicleOff(userId);
    auto vehicle = Find(vehicleId);
    mAllVehicleDic.erase(vehicleId);
    if (!vehicle)
        return;
    if (auto trigger = mPlayerTriggerSeat; VehicleOf(trigger) == vehicle)
        PlayerTriggerExitVehicleSeat(0, trigger);
    vehicle->VehicleHaveExit();
    if (IsOfSomebody(vehicleId))
        Destroy(&vehicle->ThisNode());
}

void VehicleManager::SyncClearVehicle(const std::string& vehicleId) {
    auto vehicle = Find(vehicleId);
    if (mPlayerEnterVehicleId == vehicleId)
        AskToGetOff();
    Remove(vehicleId);
    const Home* home = homes_.Get(vehicleId);
    if (!vehicle || !home)
        return;
    vehicle->PutAt(home->position, home->angles);
    Register(vehicleId, vehicle);
    vehicle->Drop();
}

// Whether it falls over the edge of the world. What flies sinks slowly, and doesn't count.
static bool Falls(const VehicleBase& vehicle) {
    constexpr float fast = -12;
    return vehicle.MRigid() && vehicle.MRigid()->Velocity().y < fast &&
           Footing::IsNothingBelow(vehicle.ThisNode().Position(), vehicle.MRigid().Get());
}

void VehicleManager::FixedStep() {
    auto vehicle = Ridden();
    if (vehicle && !vehicle->ThisNode().IsActive()) // a story has hidden it
        GetOffAtOnce();
    else if (vehicle && vehicle->IsDrivenHere() &&
             vehicle->MVehicleType() == VehicleType::landVehicle &&
             (vehicle->VehicleIsInWater() || Falls(*vehicle)))
        Sink();
    sinceLook_ += Clock::FixedStep;
    if (sinceLook_ >= 1)
        FetchLost();
}

static bool IsAwayFrom(Vector3 home, const VehicleBase& vehicle) {
    constexpr float away = 2;
    return (vehicle.ThisNode().Position() - home).Length() > away;
}

// Sends home vehicles that nobody can reach, when whoever left them there has gone or lost the link. All clients see
// them at the same place, so all come to the same.
void VehicleManager::FetchLost() {
    constexpr float patience = 3;
    const float time = std::exchange(sinceLook_, 0.f);
    std::vector<std::string> lost;
    for (auto& [id, home] : homes_) {
        auto vehicle = Find(id);
        bool isLost = vehicle && vehicle->VehicleState() == VehicleBase::Parked &&
                      vehicle->GetRoleSeatNum() == 0 && IsAwayFrom(home.position, *vehicle) &&
                      !vehicle->HasGroundBeside();
        home.lost = isLost ? home.lost + time : 0;
        if (home.lost >= patience)
            lost.push_back(id);
    }
    for (const auto& id : lost)
        SyncClearVehicle(id);
}

void VehicleManager::Sink() {
    const std::string id = mPlayerEnterVehicleId;
    Log::Info("载具掉落到水中：" + id);
    if (id == OwnVehicleId())
        return PlayerClearVehicle(0);
    SyncPushRequest("VehicleUserClear", id);
    SyncClearVehicle(id);
}

// -- What the server tells ------------------------------------------------------------------------------------------

void VehicleManager::SyncVehiclePush(const Protos::RoomVehicleRidePush& push) {
    const std::string id = push.VehicleId, userId = push.UserId;
    bool isTheirs = id == "Vheicle_" + userId;
    if (userId == OwnId()) {
        const auto* waiting = mVehicleRideRequest.Get(id);
        const bool isTakenBack = waiting && !waiting->empty() && waiting->front().Ready == Clear;
        if (push.Ready == Board && !isTakenBack)
            PlayerVehicleResponse_Enter({id, push.Sit});
        return;
    }
    if (push.Ready == Make && isTheirs) {
        Build(id, push.Data);
    } else if (push.Ready == Board) {
        ChangeRoomVehicleOn(userId, {id, push.Sit});
    } else if (push.Ready == GetOff) {
        const Ride* ride = rides_.Get(userId);
        bool hasDriven = ride && ride->vehicleId == id && ride->seatIndex == 0;
        if (auto vehicle = Find(id); vehicle && hasDriven)
            PutAt(*vehicle, Read(push.Data, "VehicleTran")); // where its driver has left it
        else if (hasDriven)
            awaited_[id].place = Read(push.Data, "VehicleTran");
        if (ride && ride->vehicleId == id)
            ChangeRoomVehicleOff(userId);
    } else if (push.Ready == Clear && isTheirs) {
        SyncClearVehicle(id);
    }
}

// Compares names, too, as a user's next vehicle has the same id.
static bool IsAmong(const std::vector<Protos::VehicleInfo>& told, const VehicleBase& vehicle) {
    return std::ranges::any_of(told, [&](const auto& one) {
        const std::string name = Read(one.Data, "VehicleName"); // not every server keeps it
        return one.VehicleId == vehicle.keyvalue && (name.empty() || name == vehicle.mVehicleName);
    });
}

void VehicleManager::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    mVehicleRideRequest.clear(); // the answers would have come by the lost link
    std::vector<std::string> gone;
    for (const auto& [userId, ride] : rides_)
        gone.push_back(userId);
    for (const auto& userId : gone)
        ChangeRoomVehicleOff(userId); // those who still sit there get on again below
    gone.clear();
    for (const auto& [id, vehicle] : mAllVehicleDic) {
        if (!vehicle || IsAmong(roomInfo->Vehicles, *vehicle))
            continue;
        const Home* home = homes_.Get(id); // one of the scene's stays if it is at home
        const bool isElsewhere =
            home && id != mPlayerEnterVehicleId && IsAwayFrom(home->position, *vehicle);
        if (isElsewhere || (IsOfSomebody(id) && id != OwnVehicleId()))
            gone.push_back(id);
    }
    for (const auto& id : gone)
        IsOfSomebody(id) ? Remove(id) : SyncClearVehicle(id);

    for (const auto& info : roomInfo->Vehicles)
        RoomJoinOk_CreateVehicle(info, *roomInfo);
    // The room's lights count last, also for those that went home by themselves.
    if (!roomInfo->State)
        return;
    for (const auto& [key, value] : roomInfo->State->Values) {
        const std::string id = value.substr(0, value.find('|'));
        if (key != LightsOf(id))
            continue;
        if (!Find(id))
            awaited_[id].isLit = false; // known from now on, and switched when it is placed
        SwitchLights(value);
    }
}

static std::string StateOf(const Protos::RoomUserInfo& user, const std::string& key) {
    return user.UserState ? Read(user.UserState->Values, key) : "";
}
// Its driver or, without one, its owner tells its place all the time; otherwise it is where it was left.
static std::string PlaceOf(const Protos::VehicleInfo& info, const Protos::RoomInfo& roomInfo) {
    std::string driver = info.UserId;
    for (const auto& passenger : info.Passengers)
        if (passenger.Sit == 0)
            driver = passenger.UserId;
    for (const auto& user : roomInfo.Users)
        if (user.UserInfo && user.UserInfo->UserId == driver)
            if (const std::string place = StateOf(user, info.VehicleId); !place.empty())
                return place;
    return Read(info.Data, "VehicleTran");
}

void VehicleManager::RoomJoinOk_CreateVehicle(const Protos::VehicleInfo& info,
                                              const Protos::RoomInfo& roomInfo) {
    const std::string id = info.VehicleId;
    if (id == OwnVehicleId() && !Find(id)) { // the user's own from before the lost link
        return ClearOwn();
    }
    auto isThere = [&](const std::string& userId) {
        return std::ranges::any_of(roomInfo.Users, [&](const auto& user) {
            return user.UserInfo && user.UserInfo->UserId == userId;
        });
    };
    if (IsOfSomebody(id) && !isThere(info.UserId))
        return Log::Error("载具初始化 载具拥有者不在房间:" + info.UserId + " " + id);
    if (auto vehicle = Find(id)) {
        PutAt(*vehicle, PlaceOf(info, roomInfo));
    } else {
        awaited_[id].place = PlaceOf(info, roomInfo);
        if (IsOfSomebody(id))
            Build(id, info.Data);
    }
    std::set<std::string> lights; // anybody who has sat in it may have switched them
    for (const auto& user : roomInfo.Users)
        if (const std::string told = StateOf(user, Lights); told.starts_with(id + "|"))
            lights.insert(told);
    if (lights.size() == 1) // of several it is unknown which was the last
        SwitchLights(*lights.begin());
    for (const auto& passenger : info.Passengers)
        if (passenger.UserId != OwnId()) {
            if (isThere(passenger.UserId)) // not if their link is lost
                ChangeRoomVehicleOn(passenger.UserId, {id, passenger.Sit});
        } else if (auto vehicle = Find(id); vehicle && leaves_ == id)
            AskFor(*vehicle, GetOff, passenger.Sit); // the server has missed that the user gets off
        else if (mPlayerEnterVehicleId.empty())
            rides_[OwnId()] = {id, passenger.Sit};
    VehicleSeatPlayer(OwnId());
}

void VehicleManager::UserLevel(const std::string& userId) {
    ChangeRoomVehicleOff(userId);
    SyncClearVehicle("Vheicle_" + userId);
}

void VehicleManager::RoomLevel() {
    constexpr int hasLeft = 1;
    PlayerClearVehicle(hasLeft);
    mVehicleRideRequest.clear();
    rides_.clear();
    awaited_.clear();
    homes_.clear();
    testDrive_.ForgetStarts();
}

void VehicleManager::SyncPush(const Protos::SyncPush& push) {
    if (!push.UserState)
        return;
    for (const auto& [key, value] : push.UserState->Values)
        if (auto vehicle = Find(key)) {
            if (auto place = Protos::SyncVehicle::Parse(value))
                vehicle->SetSyncPosition(*place);
        } else if (awaited_.contains(key) || IsOfSomebodyHere(key)) {
            awaited_[key].place = value;
        }
}

} // namespace Vehicle
