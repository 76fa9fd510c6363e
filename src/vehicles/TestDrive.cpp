/*
 * Lets the user vanish with an effect, picks a free place and asks VehicleManager for the vehicle
 * to try. `from_` holds the state: Begin fills it, and End or GiveUp empties it, with or without
 * moving the user back. As Begin waits in between, it looks at `from_` again before it asks for
 * the vehicle. ShowArrival works apart from this and needs only the vehicle.
 */
#include "vehicles/TestDrive.h"

#include "engine/draw/Particles.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "ui/stack/UILoading.h"
#include "util/GameTool.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

namespace Vehicle {

// Whether there is solid ground or water, and nothing on it.
static bool HasRoom(Vector3 place, Quaternion rotation) {
    using engine::Physics, engine::Triggers;
    // Half sizes: the box is 2 wide, 1.2 high and 4 long.
    constexpr Vector3 half{1, 0.6f, 2};
    constexpr float step = 0.5f; // up or down
    // The ray runs from 0.5 above the place to 0.5 below it. The box's middle is 0.6 + 0.5 = 1.1
    // up, so it spans 0.5 to 1.7 and ground that rises a little doesn't count as an obstacle.
    return Physics::CastRay(place + Vector3::Up * step, Vector3::Down, 2 * step) &&
           Physics::FindInBox(place + Vector3::Up * (half.y + step), half, rotation,
                              VehicleBase::Obstacles(), Triggers::Skip)
               .empty();
}

// Looks to both sides if something bars the place, such as another user's vehicle.
static Vector3 PlaceBeside(Vector3 start, Quaternion rotation) {
    for (float way : {0.f, 3.f, -3.f, 6.f, -6.f}) // metres to the right
        if (Vector3 place = start + rotation * Vector3::Right * way; HasRoom(place, rotation))
            return place;
    // With all five places barred, the vehicle goes to the first one after all.
    return start;
}

static float DurationOf(const Ref<Node>& effect) {
    auto particles = effect->GetBelow<engine::Particles>();
    return particles ? particles->duration : 0;
}

// The parameters are taken by value because the routine goes on after its caller has returned,
// when references could dangle.
Routine TestDrive::Begin(std::string name, std::string modelId, Callback<> action) {
    constexpr double patience = 2; // seconds to wait for the effect
    auto vehicles = VehicleManager::GetInstance();
    vehicles->PlayerClearVehicle(0);
    auto player = OwnPlayer();
    const Vector3 start = player->ThisNode().Position();
    // From here on IsOn is true, so the trial can be ended during the waits below.
    from_ = start;
    player->SetEnableCharacterController(false);
    UILoading::Instance()->Show();

    struct Departure {
        Ref<Node> effect;
        bool isOver = false;
    };
    // Shared by the routine and the callback, as the effect may arrive after the routine has
    // stopped waiting or has finished. `isOver` tells such a late effect to destroy itself.
    auto departure = std::make_shared<Departure>();
    auto came = [=](const Ref<Node>& effect) {
        if (departure->isOver)
            return Destroy(effect);
        effect->SetPosition(start);
        departure->effect = effect;
    };
    vehicles->CreateVehicleByName("people_disappear", Callback<Ref<Node>>(came), DownType::Fx);
    const double end = Clock::SinceStart() + patience;
    // Goes on without the effect after 2 seconds, so a model that doesn't come can't hold the user
    // up.
    co_await Until([=] { return departure->effect || Clock::SinceStart() > end; });
    departure->isOver = true;
    UILoading::Instance()->Hide();
    if (departure->effect) {
        co_await Seconds(DurationOf(departure->effect));
        Destroy(departure->effect);
    }
    // Done before the check of `from_`, so that the user can walk again when the trial was ended
    // meanwhile. In a vehicle the controller stays off.
    if (player && !vehicles->PlayerIsEnterVehicle())
        player->SetEnableCharacterController(true);
    if (!player || !from_) // the user has left the room, or taken a vehicle of their own
        co_return;

    // Nodes of the scene may be gone by now, and an empty reference must not be picked.
    std::erase_if(points_, [](const auto& point) { return !point; });
    const bool isHere = points_.empty();
    const Node& point = isHere ? player->ThisNode()
                               : *points_[std::size_t(GameTool::Random(0, int(points_.size())))];
    Vector3 place = point.Position();
    constexpr float high = 3;
    // Looks down from just above the feet; when no ground is found, the user's own height is kept.
    if (isHere) // the user may stand on a car's roof
        place.y = VehicleBase::GroundBelow(place + Vector3::Up * 0.1f, high).value_or(place.y);
    vehicles->PlayerCreateVehicleRequest(name, modelId, PlaceBeside(place, point.Rotation()),
                                         point.Angles());
    // Without a vehicle under way the trial ends at once and the user is put back. `action` runs
    // even then, but not after the early return above.
    if (!vehicles->GetHasCreateVehicle())
        End();
    action();
}

void TestDrive::ShowArrival(const Ref<Node>& vehicle) {
    auto came = [=](const Ref<Node>& effect) {
        // The vehicle may have gone while the effect was loading.
        if (!vehicle)
            return Destroy(effect);
        effect->SetParent(vehicle);
        effect->SetLocalPosition({});
        engine::CallLater(effect, DurationOf(effect), {effect, [=] { Destroy(effect); }});
    };
    VehicleManager::GetInstance()->CreateVehicleByName("peaple_appear", Callback<Ref<Node>>(came),
                                                       DownType::Fx);
}

void TestDrive::End() {
    // `from_` is emptied before the user is moved, so a second call does nothing. Without an own
    // player the place is forgotten as well.
    if (auto from = std::exchange(from_, {}); from && OwnPlayer())
        PlayerController::GetInstance()->SetRolePosition(*from);
}

// Only forgets the place. A Begin that is still waiting then stops before it asks for a vehicle.
bool TestDrive::GiveUp() { return std::exchange(from_, {}).has_value(); }

} // namespace Vehicle
