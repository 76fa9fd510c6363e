// Finds a free place for the user's own vehicle. Where they choose it themselves, VehiclePlacement does that.
#include "assets/download/Fetch.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "player/PlayerController.h"
#include "util/CustomUtils.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"
#include "vehicles/VehicleTestDriveSeat.h"

#include <algorithm>

namespace Vehicle {

using engine::BoxCollider;

// The box that a model takes up: that of "Mesh", if it has one.
static Ref<BoxCollider> SpaceOf(const Node& model) {
    auto whole = model.Find("Mesh");
    auto box = whole ? whole->Get<BoxCollider>() : Ref<BoxCollider>();
    return box ? box : model.GetBelow<BoxCollider>(Inactive::Include);
}

static bool IsVehicle(const Ref<engine::Collider>& thing) {
    const Node& node = thing->ThisNode();
    return node.GetAbove<VehicleBase>() || node.GetAbove<VehicleTestDriveSeat>(); // for sale
}

// The nearest place beside things that are in the way. None where vehicles leave no room, nor in a cabin of the big
// wheel, from which it would tumble.
static std::optional<Vector3> BesideThings(const Node& model, const Node& place) {
    using engine::Physics, engine::Triggers;
    constexpr float step = 0.35f, ground = 0.6f; // up or down
    auto space = SpaceOf(model);
    const Vector3 size = space ? space->Size() : Vector3::One, start = place.Position(),
                  half(size.x / 2, std::max(size.y - step, step) / 2, size.z / 2);
    auto manager = VehicleManager::GetInstance();
    const auto own = manager->Find(manager->OwnVehicleId()); // makes room
    auto inTheWay = [&](Vector3 there) {
        auto found = Physics::FindInBox(there + Vector3::Up * (step + half.y), half,
                                        place.Rotation(), VehicleBase::Obstacles(), Triggers::Skip);
        std::erase_if(found, [&](const auto& thing) {
            return own && thing->ThisNode().IsUnder(own->ThisNode());
        });
        return found;
    };
    auto isFree = [&](Vector3 there) { return inTheWay(there).empty(); };
    if (isFree(start))
        return start;
    for (float far : {0.8f, 1.6f, 2.4f})
        for (float angle = 0; angle < 360; angle += 45) {
            const Vector3 way =
                place.Rotation() * Quaternion::FromAngles({0, angle, 0}) * Vector3::Forward * far;
            if (isFree(start + way) && PlayerController::FreeWay(start, way) == way &&
                VehicleBase::GroundBelow(start + way + Vector3::Up * ground, 2 * ground))
                return start + way;
        }
    // A ride carries the user, and not a vehicle that goes.
    const bool isCarried = place.Parent() && !manager->PlayerIsEnterVehicle();
    if (isCarried || std::ranges::any_of(inTheWay(start), IsVehicle))
        return std::nullopt;
    return start;
}

// Lifts the place onto low steps, which would otherwise hold a balloon.
static Vector3 OntoSteps(const Node& model, Vector3 place, Quaternion rotation) {
    constexpr float highest = 0.6f;
    auto space = SpaceOf(model);
    const Vector3 half = (space ? space->Size() : Vector3::One) / 2,
                  middle = space ? space->Centre() : Vector3();
    Vector3 onto = place;
    for (float x : {-1.f, 0.f, 1.f})
        for (float z : {-1.f, 0.f, 1.f}) {
            const Vector3 corner(middle.x + x * half.x, highest, middle.z + z * half.z);
            auto ground = VehicleBase::GroundBelow(place + rotation * corner, highest);
            onto.y = std::max(onto.y, ground.value_or(onto.y));
        }
    return onto;
}

void VehicleManager::PlayerCreateVehicleJupde(const std::string& name,
                                              const std::string& vehicle_model_id) {
    auto check = [=, this, wish = ++wishes_, player = OwnPlayer()](const Ref<Node>& model) {
        // Still in this room, without another wish since.
        const bool isWanted = player && wish == wishes_;
        std::optional<Vector3> position;
        if (isWanted && model) {
            model->SetActive(false); // it would be in the way itself
            position = BesideThings(*model, player->ThisNode());
        }
        if (position)
            position = OntoSteps(*model, *position, player->ThisNode().Rotation());
        Destroy(model);
        if (!isWanted)
            return;
        if (!model || !MayPlaceOne())
            return CustomUtils::BobAlter("现在无法放置载具");
        if (!position)
            return CustomUtils::Alert("提示", "空间太小无法放置载具", {}, "关闭");
        PlayerReplaceVehicle(name, vehicle_model_id, *position, player->ThisNode().Angles());
    };
    FetchCopy(name, DownType::SceneDef, {this, check});
}

bool VehicleManager::MayPlaceOne() {
    return OwnPlayer() && !OwnPlayer()->isswimming && !WouldWinAGame();
}

void VehicleManager::PlayerReplaceVehicle(const std::string& name,
                                          const std::string& vehicle_model_id, Vector3 position,
                                          Vector3 angles) {
    if (!MayPlaceOne())
        return CustomUtils::BobAlter("现在无法放置载具");
    PlayerClearVehicle(0);
    PlayerCreateVehicleRequest(name, vehicle_model_id, position, angles);
}

} // namespace Vehicle
