// VehicleManager: the vehicles of a room, and what the user does with them: placing, boarding, driving, leaving. Each
// user has one of their own at most; others belong to the scene.
//
//   VehicleManager::GetInstance()->PlayerCreateVehicleJupde("vehicle_car", "9989"); // out of the bag
//
// Not in use yet: PlayerCreateVehicle, MPlayerEnterVehicleId.
#pragma once

#include "assets/download/DownType.h"
#include "core/Singleton.h"
#include "proto/room.pb.h"
#include "room/RoomService.h"
#include "vehicles/TestDrive.h"

#include <deque>

class Ai;
class SceneElement;
struct SharedBy;
namespace Protos {
struct RoomVehicleRidePush;
} // namespace Protos

namespace Vehicle {

class VehicleBase;

class VehicleManager final : public Singleton<VehicleManager>, public RoomService {
    DESCRIBED(VehicleManager)

    // -- The user's own ---------------------------------------------------------------------------------------------
    void PlayerCreateVehicle(const std::string& vehicleName); // ahead of the user
    // Beside the user, unless another vehicle stands there.
    void PlayerCreateVehicleJupde(const std::string& vehicleName,
                                  const std::string& vehicle_model_id);
    void PlayerCreateVehicleRequest(const std::string& vehicleName,
                                    const std::string& vehicle_model_id, Vector3 position,
                                    Vector3 angles);
    // The same in place of the user's own, which stays if this one may not come.
    void PlayerReplaceVehicle(const std::string& vehicleName, const std::string& vehicle_model_id,
                              Vector3 position, Vector3 angles);
    // Takes the user out of any vehicle and removes the user's own: 0 asked for, 1 left the room.
    void PlayerClearVehicle(int type);
    std::string OwnVehicleId() const;
    // Whether there is one, of this name. It counts from when it is asked for.
    bool GetHasCreateVehicle() const { return !vehicleName.empty(); }
    bool GetHasCreateVehicle(const std::string& name) const;
    void GetPlayerVehicle(const Callback<Ref<Node>>& call); // as soon as it is there
    // One that is for sale. `action` runs once it has been asked for.
    void PlayerTestDriveVehicle(const std::string& vehicleName, const std::string& vehicle_model_id,
                                const Callback<>& action);
    bool IsTestDrive() const { return testDrive_.IsOn(); }

    // -- In and out -------------------------------------------------------------------------------------------------
    void PlayerEnterVehicle();        // takes the seat beside which the user's avatar stands
    void PlayerExitVehicle(int type); // 2: asked for by the user, whose own vehicle goes then
    bool PlayerIsEnterVehicle() const;
    bool MPlayerEnterVehicleId() const { return !mPlayerEnterVehicleId.empty(); }
    Ref<VehicleBase> Ridden() const; // by the user
    // From the seats.
    void PlayerTriggerEnterVehicleSeat(int seatIndex, const Ref<Node>& trigger);
    void PlayerTriggerExitVehicleSeat(int seatIndex, const Ref<Node>& trigger);

    // -- All vehicles -----------------------------------------------------------------------------------------------
    Ref<VehicleBase> Find(const std::string& vehicleId) const; // none when it isn't in the room
    static bool IsOfSomebody(const std::string& vehicleId);    // false: it is the scene's
    // A new copy of an effect; nobody is called when it can't be had.
    void CreateVehicleByName(const std::string& vehicleName, const Callback<Ref<Node>>& act,
                             DownType downType);
    static void RoomCreateVehicle(SceneElement& element); // a thing stands in the scene: is it one?
    static bool WouldWinAGame();                          // whoever had one now

    // -- What the server and others tell ----------------------------------------------------------------------------
    void PlayerVehicleResponse(int code, const std::string& vehicleId);
    void SyncVehiclePush(const Protos::RoomVehicleRidePush& push);
    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    void UserLevel(const std::string& userId) override;
    void SyncPush(const Protos::SyncPush& push) override;
    void RoomLevel() override;
    static void Share(); // hears horns, lights and the rest

protected:
    void Created() override;
    void Destroyed() override;
    void FixedStep() override;

private:
    enum Ready { Make, Board, GetOff, Clear }; // what a ride request asks for
    struct Ride {
        std::string vehicleId;
        unsigned seatIndex = 0;
    };
    using Data = Map<std::string, std::string>; // of a ride: the model's name, its row, the place

    static Ref<VehicleBase> VehicleOf(const Ref<Node>& trigger);
    static bool MayPlaceOne();

    // -- Asking the server ------------------------------------------------------------------------------------------
    void Ask(const std::string& vehicleId, Ready what, unsigned seatIndex, const Data& data);
    void AskFor(VehicleBase& vehicle, Ready what, unsigned seatIndex);
    void AskToGetOff(); // what the user rides
    void Refused(Ready what);
    bool IsOwnAskedFor() const; // without an answer yet
    void OnCreated(const Protos::RoomVehicleRideRequest& request);
    void SyncPushRequest(const std::string& key, const std::string& value) const;
    static constexpr const char* Lights = "VehiclePlayCarLight";
    static std::string LightsOf(const std::string& vehicleId); // in the state of the room
    void TellLights(const std::string& vehicleId, bool on) const;

    // -- Vehicles that come and go ----------------------------------------------------------------------------------
    Ref<VehicleBase> VehicleBaseAdd(const std::string& vehicleName, const Ref<Node>& node,
                                    const std::string& modelId);
    // `built` hears whether it is there.
    void Build(const std::string& vehicleId, const Data& data, const Callback<bool>& built = {});
    void Register(const std::string& vehicleId, const Ref<VehicleBase>& vehicle);
    void SyncClearVehicle(const std::string& vehicleId); // one of the scene is put back instead
    // As the room tells the place.
    static void PutAt(VehicleBase& vehicle, const std::string& place);
    void RoomJoinOk_CreateVehicle(const Protos::VehicleInfo& info,
                                  const Protos::RoomInfo& roomInfo);
    void Remove(const std::string& vehicleId); // with everybody out of it
    void GiveUpTestDrive();
    void GiveUpSeats(); // takes back what the user has asked for in vehicles of others
    void RemoveOwn();
    void ClearOwn(); // also one that only the server knows of
    void Sink();
    void FetchLost(); // puts the scene's vehicles back that were left somewhere

    // -- Who sits where ---------------------------------------------------------------------------------------------
    void PlayerVehicleResponse_Enter(const Ride& ride);
    void PlayerVehicleResponse_Exit(); // the user is out, and has back what the ride took
    void GetOffAtOnce();
    static bool IsBusy(); // with a rod, on a horse; from a seat one gets up
    void TakeControls(const Ref<VehicleBase>& vehicle, bool isDriver);
    void ChangeRoomVehicleOn(const std::string& userId, const Ride& ride);
    void ChangeRoomVehicleOff(const std::string& userId);
    void VehicleSeatPlayer(const std::string& userId); // once both are there
    void UpdateState(const std::string& vehicleId);    // who drives it
    void OnAvatar(const Ref<Ai>& ai);

    // -- Driving ----------------------------------------------------------------------------------------------------
    void VehicleShowmovehandle(float vertical, float horizontal, float power, bool brake);
    void VehicleOtherhandle(bool horn, bool light);
    void SwitchLights(const std::string& value); // of anybody's: "ID|1" is on

    struct Home {
        Vector3 position, angles;
        float lost = 0; // seconds for which nobody could reach the vehicle
    };
    struct Awaited {
        std::string place; // as last told; "" if nobody has
        bool isLit = false;
        int build = 0; // the one that counts
    };
    Map<std::string, Ref<VehicleBase>> mAllVehicleDic; // by their ids
    Map<std::string, Home> homes_;                     // where those of the scene belong
    Map<std::string, Awaited> awaited_;                // those that aren't built yet
    int builds_ = 0;                                   // so far
    Map<std::string, Ride> rides_; // of the others, by their ids; the user's until it begins
    float sinceLook_ = 0;          // seconds since FetchLost

    Map<std::string, std::deque<Protos::RoomVehicleRideRequest>> mVehicleRideRequest; // unanswered
    std::string leaves_;               // the vehicle that the user has asked to get out of
    std::string mPlayerEnterVehicleId; // the one that the user sits in; "" on foot
    Ref<Node> mPlayerTriggerSeat;      // the one that is offered to the user
    int wishes_ = 0;                   // for a vehicle, another seat or none: the last one counts
    std::string vehicleName;           // the model of the user's own; "" without one
    Callback<Ref<Node>> mGuideLineCall;
    TestDrive testDrive_;
};

} // namespace Vehicle
