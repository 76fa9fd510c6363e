// Who sits in which vehicle: the user, and everybody else.
#include "components/CLoadComponent.h"
#include "components/framework/UseInteractionState.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Renderer.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/PlayerSync.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "vehicles/VechicleOperateClass.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

#include <algorithm>

namespace Vehicle {

using M = MessageTypes;

// -- What is offered ------------------------------------------------------------------------------------------------

Ref<VehicleBase> VehicleManager::VehicleOf(const Ref<Node>& trigger) {
    auto seat = trigger ? trigger->Get<VehicleSeatBase>() : Ref<VehicleSeatBase>();
    return seat ? seat->mVehicle : nullptr;
}

// Without an avatar every seat is at distance 0, and the seat already held stays the one on offer.
static float WayTo(const Ref<Node>& seat) {
    return OwnPlayer() ? (OwnPlayer()->ThisNode().Position() - seat->Position()).Length() : 0;
}

// Remembers which seat is on offer; PlayerEnterVehicle later asks for that one.
void VehicleManager::PlayerTriggerEnterVehicleSeat(int seatIndex, const Ref<Node>& trigger) {
    auto vehicle = VehicleOf(trigger);
    // The manager must know this very vehicle under its key, so neither an unregistered one nor
    // another with the same key is offered.
    if (!vehicle || Find(vehicle->keyvalue) != vehicle || PlayerIsEnterVehicle() ||
        mPlayerTriggerSeat == trigger)
        return;
    // In somebody else's vehicle the driver's seat isn't offered, but the others are.
    bool isAnothers = IsOfSomebody(vehicle->keyvalue) && vehicle->keyvalue != OwnVehicleId();
    if ((seatIndex == 0 && isAnothers) || vehicle->VehicleIsInWater())
        return;
    // At equal distance the seat held already stays, so the offer doesn't jump between two.
    if (mPlayerTriggerSeat && WayTo(mPlayerTriggerSeat) <= WayTo(trigger))
        return; // beside two seats, the nearer one counts
    mPlayerTriggerSeat = trigger;
    // Listeners get the seat's index from 0 up, -1 once the user has boarded, and -2 when they
    // walk away from the seat.
    Watcher::Dispatch(M::VehicleTrigger, seatIndex);
}

void VehicleManager::PlayerTriggerExitVehicleSeat(int, const Ref<Node>& trigger) {
    // Leaving the farther of two seats must not withdraw the offer of the nearer one.
    if (!trigger || mPlayerTriggerSeat != trigger)
        return;
    mPlayerTriggerSeat = nullptr;
    if (!PlayerIsEnterVehicle())
        Watcher::Dispatch(M::VehicleTrigger, -2);
}

// -- The user -------------------------------------------------------------------------------------------------------

bool VehicleManager::PlayerIsEnterVehicle() const { return bool(Ridden()); }
// Looked up by id each time, so once the manager no longer finds the vehicle the user counts as
// not riding, even while the id is still set.
Ref<VehicleBase> VehicleManager::Ridden() const { return Find(mPlayerEnterVehicleId); }

bool VehicleManager::IsBusy() {
    // Being on a seat doesn't count as busy, though it is an interaction, too.
    return CLoadComponent::GetInstance()->IsInteraction_ing() && !OwnPlayerSet()->seat;
}

// Only asks for the seat; the user sits down in PlayerVehicleResponse_Enter.
void VehicleManager::PlayerEnterVehicle() {
    auto vehicle = VehicleOf(mPlayerTriggerSeat);
    if (!vehicle || !Find(vehicle->keyvalue) || !OwnPlayer() || OwnPlayer()->isswimming ||
        PlayerIsEnterVehicle() || vehicle->VehicleIsInWater())
        return;
    if (IsBusy() || (IsOfSomebody(vehicle->keyvalue) && WouldWinAGame()))
        return Toast("当前状态无法进行交互");
    ++wishes_;
    // PlayerExitVehicle notes here which vehicle is being left; a new wish to board outdates that.
    leaves_.clear();
    AskFor(*vehicle, Board, vehicle->GetRoleIKPointSeatIndex(mPlayerTriggerSeat));
}

// Things between camera and user dissolve, but not the vehicle that the user sits in.
static void SetGivesWay(const Node& vehicle, bool gives) {
    for (const auto& renderer : vehicle.GetAllBelow<engine::Renderer>(Inactive::Include))
        renderer->SetGivesWay(gives);
}

// Seats the user, after their own request or, by way of VehicleSeatPlayer, after a lost link. What
// they were doing ends first, then the controller is taken, then the seat. If the seat fails, both
// are given back.
void VehicleManager::PlayerVehicleResponse_Enter(const Ride& ride) {
    auto vehicle = Find(ride.vehicleId);
    auto player = OwnPlayer();
    auto trigger = vehicle ? vehicle->GetRoleIKPointColl(ride.seatIndex) : Ref<Node>();
    // The trigger is none when the seat is taken or doesn't exist. A repeated answer for the
    // vehicle already ridden changes nothing.
    if (!player || !trigger || mPlayerEnterVehicleId == ride.vehicleId)
        return;
    if (!PlayerIsEnterVehicle() && IsBusy()) { // the user has begun something else since they asked
        // The seat is handed back, as the user won't sit down in it.
        AskFor(*vehicle, GetOff, ride.seatIndex);
        return GiveUpTestDrive();
    }
    if (ride.vehicleId != OwnVehicleId())
        GiveUpTestDrive();
    auto controller = PlayerController::GetInstance();
    // PlayerVehicleResponse_Exit builds the same callback again to give the controller back, so
    // the two have to stay alike.
    const Callback<> end{this, &VehicleManager::GetOffAtOnce};
    // This has to come before Take and before the new id is set: for somebody riding it ends in
    // GetOffAtOnce, which empties mPlayerEnterVehicleId.
    controller->EndUse(); // also gets off another vehicle
    Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    controller->Take(end, UseInteractionState::Vehicle, PlayerController::Stick::Free);
    if (!vehicle->PlayerEnterVehicle(OwnId(), &player->ThisNode(), trigger)) {
        controller->GiveBack(end);
        AskFor(*vehicle, GetOff, ride.seatIndex);
        return Refused(Board);
    }
    mPlayerEnterVehicleId = ride.vehicleId;
    mPlayerTriggerSeat = nullptr;
    // From here on the avatar's own place isn't synced; PlayerVehicleResponse_Exit adds it again.
    PlayerSync::Instance()->RemoveSyncPositionBase(player);
    // Needs the seat to be filled already, since it recognises the driver by who sits in seat 0.
    UpdateState(ride.vehicleId);
    TakeControls(vehicle, ride.seatIndex == 0);
}

// The user is at something else by now.
void VehicleManager::GiveUpTestDrive() {
    if (testDrive_.GiveUp())
        RemoveOwn();
}

void VehicleManager::PlayerTestDriveVehicle(const std::string& name,
                                            const std::string& vehicle_model_id,
                                            const Callback<>& action) {
    if (IsTestDrive() || !OwnPlayer())
        return;
    // For somebody riding, the interaction under way is the ride itself, so IsBusy isn't asked.
    if ((!PlayerIsEnterVehicle() && IsBusy()) || WouldWinAGame())
        return Toast("当前状态无法进行交互");
    StartRoutine(testDrive_.Begin(name, vehicle_model_id, action));
}

void VehicleManager::TakeControls(const Ref<VehicleBase>& vehicle, bool isDriver) {
    Watcher::Dispatch(M::VehicleTrigger, -1);
    Watcher::Dispatch(M::VehicleEnter, int(isDriver));
    Watcher::Dispatch(M::IsDriving, true);
    SetGivesWay(vehicle->ThisNode(), false);
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera()) {
        camera->SetCharactor(&vehicle->ThisNode(), 1); // who rides along sees the way, too
        Watcher::Dispatch(M::camerachangeoffset, true, Vector3());
        // A cameraShift of 1.5 sends one and a half times the camera's usual offset.
        Watcher::Dispatch(M::camerachangeoffset, false, camera->MOffset() * vehicle->cameraShift);
    }
    // A passenger keeps these values and so gets no driving controls, horn or lights.
    VechicleOperateClass controls{VehicleKingType::END, false, false};
    if (isDriver) {
        // Only the driver's phone tells where the vehicle is; passengers telling it as well would
        // compete with it.
        PlayerSync::Instance()->AddSyncPosition(vehicle);
        controls = {vehicle->MVehicleKingType(), vehicle->HaveCarHorn(), vehicle->HaveCarLight()};
        if (IsTestDrive())
            TestDrive::ShowArrival(&vehicle->ThisNode());
    }
    SendMessage(GameCustomEvent::OPEN_VechicleOperate_VIEW, controls);
}

// With type 0 the user just leaves the seat. Any other type clears their own vehicle instead, if
// they ride it or ride none while it stands somewhere.
void VehicleManager::PlayerExitVehicle(int type) {
    auto vehicle = Ridden();
    bool isOwn = vehicle ? mPlayerEnterVehicleId == OwnVehicleId() : bool(Find(OwnVehicleId()));
    if (type != 0 && isOwn)
        return PlayerClearVehicle(0);
    // A vehicle of the scene that is left in the air or far out on a lake goes home, as nobody could reach it.
    if (vehicle && homes_.contains(mPlayerEnterVehicleId) && vehicle->GetRoleSeatNum() == 1 &&
        !vehicle->HasGroundBeside())
        return Sink();
    // Here the user stays seated: PlayerVehicleResponse_Exit is what takes them out.
    leaves_ = mPlayerEnterVehicleId;
    AskToGetOff();
}

// For cases that can't wait for an answer: it asks to get off and at once does what the answer
// would bring. Whether the vehicle is lost is worked out first, because the exit empties the id
// and ends the test drive, and both are needed for it.
void VehicleManager::GetOffAtOnce() {
    auto vehicle = Ridden();
    // Only the user's own is lost there: one of the scene's goes home by itself.
    const bool isLost = vehicle && mPlayerEnterVehicleId == OwnVehicleId() &&
                        (IsTestDrive() || !vehicle->HasGroundBeside());
    AskToGetOff();
    PlayerVehicleResponse_Exit();
    if (isLost)
        RemoveOwn();
}

void VehicleManager::PlayerVehicleResponse_Exit() {
    auto vehicle = Ridden();
    // Emptied before anything else, so that whatever is called below already finds the user not
    // riding. A second call, such as an answer after GetOffAtOnce, stops at the empty id.
    const std::string id = std::exchange(mPlayerEnterVehicleId, "");
    if (id.empty())
        return;
    auto player = OwnPlayer();
    // The vehicle may be gone already; controls and camera go back to the user all the same.
    if (vehicle) {
        vehicle->PlayerExitVehicle(OwnId(), player ? &player->ThisNode() : nullptr);
        SetGivesWay(vehicle->ThisNode(), true);
        UpdateState(id);
    }
    Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    PlayerController::GetInstance()->GiveBack({this, &VehicleManager::GetOffAtOnce});
    Watcher::Dispatch(M::VehicleEnter, -1);
    Watcher::Dispatch(M::IsDriving, false);
    SendMessage(GameCustomEvent::CLOSE_VechicleOperate_VIEW);
    if (!player)
        return;
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->SetCharactor(&player->ThisNode(), 0);
    testDrive_.End();
    PlayerSync::Instance()->AddSyncPosition(player);
}

// -- Everybody else -------------------------------------------------------------------------------------------------

void VehicleManager::ChangeRoomVehicleOn(const std::string& userId, const Ride& ride) {
    const Ride* before = rides_.Get(userId);
    // The same ride told again only tries the seating once more, in case vehicle or avatar was
    // lacking before.
    if (before && before->vehicleId == ride.vehicleId && before->seatIndex == ride.seatIndex)
        return VehicleSeatPlayer(userId);
    ChangeRoomVehicleOff(userId);
    // Noted even when the vehicle or the avatar isn't there yet, so that VehicleSeatPlayer can
    // make up for it later.
    rides_[userId] = ride;
    UpdateState(ride.vehicleId);
    VehicleSeatPlayer(userId);
}

void VehicleManager::ChangeRoomVehicleOff(const std::string& userId) {
    const Ride* known = rides_.Get(userId);
    if (!known)
        return;
    // Copied, because erasing the entry leaves known pointing at nothing.
    const std::string vehicleId = known->vehicleId;
    rides_.erase(userId);
    if (auto vehicle = Find(vehicleId)) {
        auto ai = AiController::GetInstance()->GetAi(userId);
        vehicle->PlayerExitVehicle(userId, ai ? &ai->ThisNode() : nullptr);
        // Comes after the erase, as UpdateState would still find the old driver in rides_.
        UpdateState(vehicleId);
    }
}

// May be called at any time and again: it does nothing until ride, vehicle, free seat and avatar
// are all there, and nothing when the avatar already sits.
void VehicleManager::VehicleSeatPlayer(const std::string& userId) {
    const Ride* ride = rides_.Get(userId);
    auto vehicle = ride ? Find(ride->vehicleId) : nullptr;
    if (userId == OwnId()) { // the user is back after a lost link, and still has the seat
        if (!vehicle || !OwnPlayer())
            return;
        const Ride ridden = *ride;
        // The user's own ride mustn't stay in rides_, or the vehicle would count as driven
        // elsewhere after they got off. The copy above outlives the erased entry.
        rides_.erase(userId);
        return PlayerVehicleResponse_Enter(ridden);
    }
    auto seat = vehicle ? vehicle->GetRoleIKPoint(ride->seatIndex) : nullptr;
    auto ai = AiController::GetInstance()->GetAi(userId);
    if (!ai || !seat || seat->mUserObj == &ai->ThisNode())
        return;
    // Withdraws the seat if it is the one on offer to the user, as somebody else takes it now.
    PlayerTriggerExitVehicleSeat(int(ride->seatIndex), seat->mCollider);
    if (vehicle->PlayerEnterVehicle(userId, &ai->ThisNode(), seat->mCollider))
        ai->VehicleEnterFun();
}

// Makes up for a ride that was told before this avatar appeared.
void VehicleManager::OnAvatar(const Ref<Ai>& ai) { VehicleSeatPlayer(ai->AiUserId); }

void VehicleManager::UpdateState(const std::string& vehicleId) {
    auto vehicle = Find(vehicleId);
    if (!vehicle)
        return;
    // The user in the driver's seat outweighs whatever rides_ says.
    bool isHere = vehicle->GetRoleIKPointSeatIndex(OwnId()) == 0;
    // Asks the rides rather than the seats, so a vehicle already follows its driver while their
    // avatar is still missing.
    bool isElsewhere = std::ranges::any_of(rides_, [&](const auto& one) {
        return one.second.vehicleId == vehicleId && one.second.seatIndex == 0;
    });
    int state = isHere        ? VehicleBase::DrivenHere
                : isElsewhere ? VehicleBase::DrivenElsewhere
                              : VehicleBase::Parked;
    // Only on a change, as one that was just placed may still fall.
    if (state != vehicle->VehicleState())
        vehicle->SetVehicleState(state);
}

} // namespace Vehicle
