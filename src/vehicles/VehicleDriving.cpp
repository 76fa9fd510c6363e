// What the driver does, and what the others see and hear of it.
#include "config/account/MainAccountData.h"
#include "player/hud/GuideHead.h"
#include "proto/room.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

namespace Vehicle {

void VehicleManager::SyncPushRequest(const std::string& key, const std::string& value) const {
    Protos::State state;
    state.Values[key] = value;
    NetworkController::GetInstance()->SyncPushRequest(state);
}

std::string VehicleManager::LightsOf(const std::string& vehicleId) {
    return Format("{0}_{1}", Lights, vehicleId);
}

// Told to the room, too: of each person the server only keeps the last switch, and nothing once they have left.
void VehicleManager::TellLights(const std::string& vehicleId, bool on) const {
    Protos::State state;
    Protos::StepState room;
    state.Values[Lights] = vehicleId + "|" + ToText(int(on));
    // A user's next vehicle has the same id, and begins without lights.
    if (!IsOfSomebody(vehicleId))
        room.Values[LightsOf(vehicleId)] = state.Values[Lights];
    NetworkController::GetInstance()->SyncPushRequest(state, room);
}

// -- The user -------------------------------------------------------------------------------------------------------

void VehicleManager::VehicleShowmovehandle(float vertical, float horizontal, float power,
                                           bool brake) {
    auto vehicle = Ridden();
    if (!vehicle || !vehicle->IsDrivenHere())
        return;
    const bool isAtRest = !vehicle->MRigid() || vehicle->MRigid()->Velocity().Length() <= 0.001f;
    // Without power it has stopped by itself, not at a wall.
    if (isAtRest && vehicle->mPowerInput == 0)
        vehicle->mIsBrake = true;
    if (vehicle->mIsBrake && !brake && power != 0) { // it sets out
        vehicle->PlayCarEngine();
        SyncPushRequest("VehiclePlayCarEngine", mPlayerEnterVehicleId);
        vehicle->mIsBrake = false;
    }
    vehicle->mHorizontalInput = std::clamp(horizontal, -1.f, 1.f);
    vehicle->mVerticalInput = std::clamp(vertical, -1.f, 1.f);
    vehicle->mPowerInput = std::clamp(power, -1.f, 1.f);
    vehicle->mBrakeInput = brake;
}

void VehicleManager::VehicleOtherhandle(bool horn, bool light) {
    auto vehicle = Ridden();
    if (!vehicle)
        return;
    if (horn && vehicle->PlayCarHorn())
        SyncPushRequest("VehiclePlayCarHorn", mPlayerEnterVehicleId);
    int state = light ? vehicle->CarLightShow() : -1;
    if (state != -1)
        TellLights(mPlayerEnterVehicleId, state == 1);
}

// -- The others -----------------------------------------------------------------------------------------------------

void VehicleManager::SwitchLights(const std::string& value) {
    const auto parts = engine::Split(value, "|");
    const std::string& id = parts.front();
    const bool on = parts.size() > 1 && parts[1] == "1";
    if (auto vehicle = Find(id))
        vehicle->SetCarLightShow(on);
    else if (auto* awaited = awaited_.Get(id))
        awaited->isLit = on;
}

void VehicleManager::Share() {
    using Text = const std::string&;
    using By = const SharedBy&;
    static constexpr auto find = [](Text id) { return GetInstance()->Find(id); };
    // The server lets only its owner and those who sit in it send this.
    SharedKeys::HearText("VehicleUserClear",
                         [](Text id, By) { GetInstance()->SyncClearVehicle(id); });
    SharedKeys::HearText("VehiclePlayCarHorn", [](Text id, By) {
        if (auto vehicle = find(id); vehicle && vehicle->IsPlayCarHorn())
            vehicle->PlayCarHorn();
    });
    SharedKeys::HearText(Lights, [](Text value, By) { GetInstance()->SwitchLights(value); });
    SharedKeys::HearText("VehiclePlayCarEngine", [](Text id, By) {
        if (auto vehicle = find(id))
            vehicle->PlayCarEngine();
    });
    SharedKeys::HearText("VehiclePlayCarMusic", [](Text id, By) {
        if (auto vehicle = find(id))
            vehicle->PlayCarMusic();
    });
    // Other clients ask the owner before they get in, so this one answers. It never asks itself, and ignores answers.
    SharedKeys::HearText("VehicleUseRequest", [](Text id, By) {
        auto manager = GetInstance();
        if (id == manager->OwnVehicleId())
            manager->SyncPushRequest("VehicleUseResponse", GuideHead::IsGuided() ? "-1" : id);
    });
    SharedKeys::HearText("VehicleUseResponse", [](Text, By) {});
    SharedKeys::HearText("Vheicle_", [](Text, By) {}); // places of vehicles, which SyncPush reads
}

} // namespace Vehicle
