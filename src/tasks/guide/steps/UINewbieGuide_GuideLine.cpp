/*
 * Leads the user along a list of places by drawing dots from their feet through those still left.
 * InitGuideLine fills the list from text at once, or VehicleGuideLine does when the vehicle is
 * handed over. FixedStep then drops what was reached and calls End once the way is done. While
 * mGuideLineIsEnd is set, FixedStep does nothing.
 */
#include "tasks/guide/steps/UINewbieGuide_GuideLine.h"

#include "core/events/MessageTypes.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "vehicles/VehicleManager.h"

DESCRIBE(UINewbieGuide_GuideLine, Behaviour)

using Vehicle::VehicleManager;

void UINewbieGuide_GuideLine::Created() {
    Watcher::On(MessageTypes::PlayerEnterSceneOk,
                {this, &UINewbieGuide_GuideLine::SetCameraRotate});
}

static std::optional<Vector3> PointToV3(const std::vector<std::string>& parts) {
    if (parts.size() < 3)
        return {};
    return Vector3(engine::ToFloat(parts[0]), engine::ToFloat(parts[1]), engine::ToFloat(parts[2]));
}

void UINewbieGuide_GuideLine::InitGuideLine(const std::string& line, const std::string& camera,
                                            const Callback<>& endAction) {
    // Also drops a way that is still running, without calling its end action. It sets
    // mGuideLineIsEnd, so the flag has to be taken back afterwards.
    ClearGuideLine();
    constexpr float Aside = 10, Near = 3;
    // An empty `camera` keeps the angle of the step before; text that is no number gives 10.
    if (!camera.empty())
        RotateY = float(engine::ParseNumber(camera).value_or(Aside));
    mGuideLineEndAction = endAction;
    mGuideLineIsEnd = false;
    mJupdeDist = Near;
    isToVehicle_ = line == "govehicle";
    if (isToVehicle_)
        return VehicleManager::GetInstance()->GetPlayerVehicle(
            {this, &UINewbieGuide_GuideLine::VehicleGuideLine});
    for (const std::string& point : engine::Split(line, ";")) {
        auto parts = engine::Split(point, ",");
        if (auto place = PointToV3(parts))
            mGuideLineList.push_back(*place);
        // The last fourth number wins and holds for the whole way.
        if (parts.size() > 3)
            mJupdeDist = engine::ToFloat(parts[3]);
    }
    SetCameraRotate();
}

void UINewbieGuide_GuideLine::VehicleGuideLine(const Ref<Node>& vehicle) {
    if (!isToVehicle_ || mGuideLineIsEnd) // for an earlier step
        return;
    mVehicle = vehicle;
    if (vehicle)
        mGuideLineList = {vehicle->Position()};
    SetCameraRotate();
}

void UINewbieGuide_GuideLine::FixedStep() {
    if (mGuideLineIsEnd || !OwnPlayer())
        return;
    if (isToVehicle_) {
        // Without a vehicle, or once the user sits in it, the guide goes on.
        if (!VehicleManager::GetInstance()->GetHasCreateVehicle() ||
            VehicleManager::GetInstance()->PlayerIsEnterVehicle())
            return End();
        if (mVehicle)
            mGuideLineList = {mVehicle->Position()};
        else
            return;
    }
    const Vector3 feet = OwnPlayer()->ThisNode().Position() + Vector3::Up * 0.1f;
    // Height is left out, so a place on a slope or stairs counts as reached from above or below.
    auto isNear = [&](Vector3 point, float distance) {
        point.y = feet.y;
        return (point - feet).Length() < distance;
    };
    // Places before the last count from three times as far: with 1.5, a corner is passed at 4.5
    // and the goal at 1.5. Several can go in one step. A vehicle isn't dropped by nearness, as
    // sitting in it is what ends that way.
    while (!isToVehicle_ && !mGuideLineList.empty() &&
           isNear(mGuideLineList.front(), mJupdeDist * (mGuideLineList.size() > 1 ? 3.f : 1.f)))
        mGuideLineList.erase(mGuideLineList.begin());
    if (mGuideLineList.empty())
        return End();
    std::vector<Vector3> way{feet};
    for (Vector3 point : mGuideLineList)
        way.push_back({point.x, std::max(point.y, feet.y), point.z}); // not below the paving
    if (dots_)
        dots_->SetPaths(way);
    else
        dots_ = std::make_unique<CreatGuiderLinerender>(way);
}

void UINewbieGuide_GuideLine::End() {
    ClearGuideLine();
    // Taken out before it is called, after the clearing, so that an action which starts the next
    // way keeps its own list and end action.
    std::exchange(mGuideLineEndAction, {})();
}
void UINewbieGuide_GuideLine::ClearGuideLine() {
    dots_.reset();
    mGuideLineList.clear();
    mVehicle = nullptr;
    mGuideLineIsEnd = true;
}

void UINewbieGuide_GuideLine::SetCameraRotate() {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!ThisNode().IsActive() || !rig || !OwnPlayer() || mGuideLineList.empty() ||
        VehicleManager::GetInstance()->PlayerIsEnterVehicle())
        return;
    // The angle is measured from the z axis: a way of x 1, z 0 gives 90 degrees, x 0, z 1 gives 0.
    const Vector3 way = mGuideLineList.front() - OwnPlayer()->ThisNode().Position();
    rig->SetCharactor(&OwnPlayer()->ThisNode(), 0);
    rig->GuideSetCameraRotate(std::atan2(way.x, way.z) * engine::RadiansToDegrees, RotateY, 0);
}
