/*
 * Asks the server to make, board and leave vehicles, and acts on its answers. Ask sends a request
 * and puts it at the end of a queue for that vehicle; PlayerVehicleResponse takes the front one
 * and goes on by what it asked for. A vehicle that was granted is built by OnCreated, which may
 * then ask for a seat in it. Requests that no longer matter stay queued, marked Clear, because
 * their answers still have to be matched. PlayerClearVehicle takes the user out and removes their
 * own vehicle.
 */
#include "vehicles/VehicleManager.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "util/CustomUtils.h"
#include "vehicles/VehicleBase.h"

namespace Vehicle {

DESCRIBE(VehicleManager, Singleton<VehicleManager>)

using M = MessageTypes;

void VehicleManager::Created() {
    Singleton::Created();
    Watcher::On(M::VehicleShowmovehandle, {this, &VehicleManager::VehicleShowmovehandle});
    Watcher::On(M::VehicleOtherhandle, {this, &VehicleManager::VehicleOtherhandle});
    Watcher::On(M::AiCreatSure, {this, &VehicleManager::OnAvatar});
}
void VehicleManager::Destroyed() {
    Watcher::Off(M::VehicleShowmovehandle, {this, &VehicleManager::VehicleShowmovehandle});
    Watcher::Off(M::VehicleOtherhandle, {this, &VehicleManager::VehicleOtherhandle});
    Watcher::Off(M::AiCreatSure, {this, &VehicleManager::OnAvatar});
    Singleton::Destroyed();
}

// Built from the user's id alone, so a user's vehicles share it one after another, and so do the
// requests queued for them.
std::string VehicleManager::OwnVehicleId() const { return "Vheicle_" + OwnId(); }

Ref<VehicleBase> VehicleManager::Find(const std::string& vehicleId) const {
    const auto* vehicle = mAllVehicleDic.Get(vehicleId);
    return vehicle ? *vehicle : nullptr;
}

// -- Asking the server ----------------------------------------------------------------------------------------------

static std::string Place(Vector3 position, Vector3 angles) {
    Protos::SyncVehicle place;
    place.X = position.x;
    place.Y = position.y;
    place.Z = position.z;
    place.RX = angles.x;
    place.RY = angles.y;
    place.RZ = angles.z;
    return place.Serialize();
}

// Keeps the request for its answer: the server answers in the order in which it was asked.
void VehicleManager::Ask(const std::string& vehicleId, Ready what, unsigned seatIndex,
                         const Data& data) {
    mVehicleRideRequest[vehicleId].push_back(
        NetworkController::GetInstance()->RoomVehicleRideRequestFun(vehicleId, OwnId(),
                                                                    int(seatIndex), data, what));
}

void VehicleManager::AskFor(VehicleBase& vehicle, Ready what, unsigned seatIndex) {
    const Node& node = vehicle.ThisNode();
    Ask(vehicle.keyvalue, what, seatIndex,
        {{"VehicleName", vehicle.mVehicleName},
         {"VehicleTran", Place(node.Position(), node.Angles())},
         {"VehicleModelId", what == GetOff ? "0" : vehicle.mConfigModel_id}});
}

void VehicleManager::AskToGetOff() {
    if (auto vehicle = Ridden())
        AskFor(*vehicle, GetOff, vehicle->GetRoleIKPointSeatIndex(OwnId()));
}

void VehicleManager::PlayerVehicleResponse(int code, const std::string& vehicleId) {
    auto& waiting = mVehicleRideRequest[vehicleId];
    if (waiting.empty())
        return;
    // Taken off the queue before it is handled, because OnCreated can end in a new request for the
    // same vehicle, which joins this queue.
    auto request = std::move(waiting.front());
    waiting.pop_front();
    auto what = Ready(request.Ready);
    if (what == Clear)
        return;           // the user has taken it back meanwhile
    if (what == GetOff) { // counts even if it is refused
        leaves_.clear();
        if (mPlayerEnterVehicleId != vehicleId)
            return;
        if (auto vehicle = Ridden(); vehicle && request.Sit == 0)
            // Back to where it was when the user asked, as the others see it there.
            PutAt(*vehicle, request.Data["VehicleTran"]);
        PlayerVehicleResponse_Exit();
    } else if (code != 0) {
        Refused(what);
    } else if (what == Make) {
        OnCreated(request);
    } else if (what == Board) {
        PlayerVehicleResponse_Enter({vehicleId, request.Sit});
    }
}

void VehicleManager::Refused(Ready what) {
    if (what == Make) {
        // The name was set when asking. Once it is empty, GetHasCreateVehicle() is false again,
        // and RemoveOwn finds nothing to clear unless a vehicle stands there.
        vehicleName.clear();
        testDrive_.GiveUp();
    }
    CustomUtils::BobAlter(what == Make ? "现在无法放置载具" : "这个座位现在无法使用");
}

// -- The user's own -------------------------------------------------------------------------------------------------

bool VehicleManager::GetHasCreateVehicle(const std::string& name) const {
    return !name.empty() && name == vehicleName;
}

void VehicleManager::GetPlayerVehicle(const Callback<Ref<Node>>& call) {
    if (auto own = Find(OwnVehicleId()))
        call(&own->ThisNode());
    else
        mGuideLineCall = call;
}

void VehicleManager::PlayerCreateVehicle(const std::string& name) {
    auto player = OwnPlayer();
    if (!player || Find(OwnVehicleId()))
        return;
    const Node& node = player->ThisNode();
    PlayerCreateVehicleRequest(name, "", node.Position() + node.Forward() * 3 + Vector3::Up,
                               node.Angles());
}

// Whether a vehicle would give an advantage now: during a game, and on a course also between two runs.
bool VehicleManager::WouldWinAGame() {
    auto room = RoomSync::GetInstance();
    return RoomService::IsAnyUnderWay() ||
           (room->Kind().isCourse && RoomService::IsAnyPlaying(room->GetSceneType()));
}

void VehicleManager::PlayerCreateVehicleRequest(const std::string& name,
                                                const std::string& vehicle_model_id,
                                                Vector3 position, Vector3 angles) {
    if (WouldWinAGame())
        return Refused(Make);
    // A second call is dropped silently while the first has no answer, so two quick calls ask for
    // one vehicle.
    if (IsOwnAskedFor() || !OwnPlayer())
        return;
    if (OwnPlayer()->isswimming)
        return Refused(Make);
    vehicleName = name;
    Ask(OwnVehicleId(), Make, 0,
        {{"VehicleName", name},
         {"VehicleTran", Place(position, angles)},
         {"VehicleModelId", vehicle_model_id}});
}

bool VehicleManager::IsOwnAskedFor() const {
    const auto* waiting = mVehicleRideRequest.Get(OwnVehicleId());
    // Requests marked Clear don't count. That lets PlayerReplaceVehicle ask at once after
    // PlayerClearVehicle, although the answer to the old Make is still to come.
    return waiting && std::ranges::any_of(*waiting, [](auto& one) { return one.Ready == Make; });
}

void VehicleManager::OnCreated(const Protos::RoomVehicleRideRequest& request) {
    auto built = [this](bool isThere) {
        if (!isThere) {
            // Must come before Refused, which empties vehicleName: when nothing was built, that
            // name is all that tells RemoveOwn to have the vehicle cleared on the server.
            RemoveOwn();
            return Refused(Make);
        }
        auto own = Find(OwnVehicleId());
        Watcher::Dispatch(M::VehicleCreateClear, 1);
        // Emptied before the call, so the callback runs for this vehicle alone and may itself
        // leave a new one.
        std::exchange(mGuideLineCall, {})(&own->ThisNode());
        // The user may have begun something else while it was built.
        if (OwnPlayer() && !PlayerIsEnterVehicle() && !IsBusy())
            AskFor(*own, Board, own->GetRoleIKPointSeatIndex(own->GetRoleIKPointNullColl()));
        else
            GiveUpTestDrive();
    };
    Build(OwnVehicleId(), request.Data, {this, built});
}

void VehicleManager::PlayerClearVehicle(int type) {
    constexpr int hasLeft = 1;
    // A PlayerCreateVehicleJupde that is still fetching its model compares this count and then
    // gives up: with wish 4 and wishes_ now 5 it places nothing.
    ++wishes_;
    // Asked before the exit below, while the ridden vehicle and the seat can still be read. The
    // user's own needs no such request, as RemoveOwn clears it whole.
    if (type != hasLeft && mPlayerEnterVehicleId != OwnVehicleId())
        AskToGetOff();
    PlayerVehicleResponse_Exit();
    testDrive_.End();
    if (type != hasLeft) {
        GiveUpSeats();
        return RemoveOwn();
    }
    vehicleName.clear();
    // Remove gets a copy of the id, since the key itself goes with its map entry.
    while (!mAllVehicleDic.empty())
        Remove(std::string(mAllVehicleDic.begin()->first));
}

// Takes back requests for seats that have no answer yet: they would bring the user back into a vehicle.
void VehicleManager::GiveUpSeats() {
    // With two Boards queued, i runs 1, 0 while the new GetOffs land at 2 and 3, so those aren't
    // visited.
    for (auto& [id, waiting] : mVehicleRideRequest)
        for (std::size_t i = waiting.size(); i-- > 0;) { // from the end, as AskFor adds to it
            auto vehicle = waiting[i].Ready == Board ? Find(id) : nullptr;
            if (!vehicle || id == OwnVehicleId())
                continue;
            // Stays in the queue, as its answer is still to come; the GetOff sent next gives the
            // seat back if the Board was granted.
            waiting[i].Ready = Clear;
            AskFor(*vehicle, GetOff, waiting[i].Sit);
        }
}

void VehicleManager::RemoveOwn() {
    if (GetHasCreateVehicle() || Find(OwnVehicleId()))
        ClearOwn();
}

void VehicleManager::ClearOwn() {
    const std::string id = OwnVehicleId();
    vehicleName.clear();
    auto own = Find(id);
    // Marked instead of erased, as an answer takes the front entry, whatever it is. If an old Make
    // were erased and a new one queued, the old answer would be read as the new one's.
    for (auto& earlier : mVehicleRideRequest[id])
        earlier.Ready = Clear;
    // Sent without waiting, as not every server answers it.
    NetworkController::GetInstance()->RoomVehicleRideRequestFun(
        id, OwnId(), 0,
        {{"VehicleName", ""},
         {"VehicleTran", Place({}, {})},
         {"VehicleModelId", own ? own->mConfigModel_id : ""}},
        Clear);
    // Newcomers would otherwise see the next one with its lights on.
    if (own && own->IsCarLightShown())
        TellLights(id, false);
    SyncPushRequest("VehicleUserClear", id);
    Remove(id);
    Watcher::Dispatch(M::VehicleTrigger, -2);
    Watcher::Dispatch(M::VehicleCreateClear, 0);
}

} // namespace Vehicle
