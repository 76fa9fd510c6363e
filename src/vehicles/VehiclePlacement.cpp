/*
 * Shows a model of a vehicle from the bag ahead of the user until a place for it is chosen. Begin
 * fetches the model, Show switches off its physics and sets up the check for things in the way,
 * and PerFrame keeps it moving with the user. Sure then removes the model and hands its place to
 * VehicleManager.
 */
#include "vehicles/VehiclePlacement.h"

#include "assets/download/Fetch.h"
#include "components/framework/BoxCol.h"
#include "config/tables/CfgManager.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "inventory/BagList.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "util/CustomUtils.h"
#include "vehicles/VehicleManager.h"

namespace Vehicle {

DESCRIBE(VehiclePlacement, Behaviour)

using UtilExtraByCustom::BoxBoardCreate;

void VehiclePlacement::Begin(const Shared<BagList>& item) {
    ClearObj();
    bagList = item;
    ro = 0;
    constexpr float usual = 3;
    const auto* row = CfgManager::Instance().dic_vantor_vehicle.Get(item->item_id);
    disPos = row ? engine::ToFloat((*row)->vehicle_distance, usual) : usual;
    if (!item->elementData)
        return;
    const std::string name = item->elementData->model_prefab;
    auto came = [=, this](const Ref<Node>& model) {
        // ClearObj and a Begin for another item both change bagList, so a late model is dropped;
        // obj_thing catches the second copy when Begin ran twice for one item.
        if (bagList != item || obj_thing)
            return Destroy(model); // another vehicle is being placed by now
        if (model) {
            model->SetName(name);
            return Show(model);
        }
        CustomUtils::BobAlter("现在无法放置载具");
        failed();
    };
    FetchCopy(name, DownType::SceneDef, {this, came});
}

// Shows the model only: people can't sit in it, and it pushes nothing away.
void VehiclePlacement::Show(const Ref<Node>& model) {
    obj_thing = model;
    if (auto body = model->Get<engine::RigidBody>()) {
        body->usesGravity = false;
        body->SetKinematic(true);
    }
    for (const auto& collider : model->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->SetEnabled(false);
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->ReversalRotate(); // looks where the vehicle is
    Follow();
    auto space = model->Find("Mesh");
    auto box = space ? space->Get<engine::BoxCollider>() : nullptr;
    if (!box)
        return CanCreateFun(true); // without a box its size is unknown
    space->SetActive(true);
    node = BoxBoardCreate::CreateBoxBoard(box);
    if (node) {
        constexpr float below = 0.8f;
        node->SetParent(model, Keep::LocalPlace);
        node->SetLocalPosition({0, -below, 0});
    }
    boxCol = BoxBoardCreate::CreateBoxCol(box);
    // The first callback marks the place taken, the second marks it free again; Sure goes by
    // whichever came last.
    boxCol->SetInit({this, [this] { CanCreateFun(false); }},
                    {this, [this] { CanCreateFun(true); }});
    CanCreateFun(true);
}

void VehiclePlacement::CanCreateFun(bool isFree) {
    canShow = isFree;
    if (node) {
        node->Find("free")->SetActive(isFree);
        node->Find("taken")->SetActive(!isFree);
    }
    changed(isFree);
}

void VehiclePlacement::PerFrame() {
    if (obj_thing && !OwnPlayer())
        ClearObj();
    else if (obj_thing)
        Follow();
}

void VehiclePlacement::Follow() {
    // Needs the user's avatar, which is why PerFrame clears the model when there is none. With
    // disPos 3 the model hangs 3 ahead and 1 up.
    Node& player = OwnPlayer()->ThisNode();
    obj_thing->SetPosition(player.Position() + player.Forward() * disPos + Vector3::Up);
    obj_thing->SetAngles({0, ro, 0});
}

// Shown from the next Follow on. It isn't wrapped: four turns give 360, the same direction as 0.
void VehiclePlacement::Ro() { ro += 90; }

bool VehiclePlacement::Sure() {
    if (!canShow || !obj_thing)
        return false;
    auto vehicles = VehicleManager::GetInstance();
    // Read before ClearObj, which lets go of both obj_thing and bagList. The result says only that
    // the place was passed on; VehicleManager can still refuse it.
    const Vector3 place = obj_thing->Position(), angles = obj_thing->Angles();
    const auto element = bagList->elementData;
    ClearObj();
    vehicles->PlayerReplaceVehicle(element->model_prefab, element->model_id, place, angles);
    return true;
}

void VehiclePlacement::ClearObj() {
    canShow = false;
    if (auto old = std::exchange(obj_thing, nullptr))
        Destroy(old);
    bagList = nullptr;
}

} // namespace Vehicle
