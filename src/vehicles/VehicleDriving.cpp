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

// Of each person the server keeps only what they switched last, and nothing once they have left. The room keeps it all.
void VehicleManager::TellLights(const std::string& vehicleId, bool on) const {
    Protos::State state;
    Protos::StepState room;
    state.Values[Lights] = vehicleId + "|" + ToText(int(on));
    if (!IsOfSomebody(vehicleId)) // the next one of the same id begins without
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
    if (isAtRest && vehicle->mPowerInput == 0) // and not held up by a wall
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
    else if (!on)
        lit_.erase(id);
    else if (building_.contains(id) || places_.contains(id))
        lit_.insert(id);
}

void VehicleManager::Share() {
    using Text = const std::string&;
    using By = const SharedBy&;
    static constexpr auto find = [](Text id) { return GetInstance()->Find(id); };
    // The server sees to it that only its owner and those who sit in it say so.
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
    // Other clients ask the owner before they get in. This one doesn't, so that no answer is meant for it.
    SharedKeys::HearText("VehicleUseRequest", [](Text id, By) {
        auto manager = GetInstance();
        if (id == manager->OwnVehicleId())
            manager->SyncPushRequest("VehicleUseResponse", GuideHead::IsGuided() ? "-1" : id);
    });
    SharedKeys::HearText("VehicleUseResponse", [](Text, By) {});
    SharedKeys::HearText("Vheicle_", [](Text, By) {}); // where they are, which SyncPush reads
}

} // namespace Vehicle
