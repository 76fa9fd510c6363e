// A short ride on each kind of vehicle by its own controls: one thumb steers while the other one holds the power.
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "player/PlayerController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

using engine::Touch;
using Vehicle::VehicleManager;

namespace {

struct Ride {
    const char *model, *row;
    const char* steer; // a button, or the ring of a stick, which is pushed
    // Zero for a button, where the thumb just rests; for a stick, how far it is pushed from its
    // middle.
    Vector2 push;
    Vector3 from;
    float yaw;
};

// Two separate touches, so that one can be moved or lifted while the other stays down.
constexpr int Left = 2, Right = 1; // thumbs

Vector2 PixelOf(const std::string& layout, const char* part) {
    auto node = Node::FindInWorld(layout);
    auto found = node ? node->FindDeep(part) : nullptr;
    if (!found)
        throw Error(layout + " has no " + part);
    // A part that exists but can't be reached ends the tour with the reason, instead of a touch
    // that goes elsewhere.
    if (auto reached = Touch::CanReach(found); !reached)
        throw Error(reached.error());
    return engine::Canvas::ToPixel(*found, {});
}

void Go(Tour& tour, const Ride& ride) {
    auto manager = VehicleManager::GetInstance();
    StandAt(ride.from, ride.yaw);
    tour.Wait(0.5);
    manager->PlayerCreateVehicleJupde(ride.model, ride.row);
    tour.Until([&] { return bool(manager->Ridden()); }, "nobody sits down");
    auto vehicle = manager->Ridden();
    // The kind's name is also the name of the node with its controls, and it goes into the
    // pictures and messages.
    const std::string layout(EnumName(vehicle->MVehicleKingType()));
    tour.Wait(1.5);
    if (Node::FindInWorld("carLightBtn"))
        tour.Tap("carLightBtn");
    tour.Drag("Look", {-700, 0});
    tour.Wait(0.5);
    tour.Snap(layout + "-sits");
    // Turns the view back by as much as it was turned, before the ride begins.
    tour.Drag("Look", {700, 0});

    const Vector3 start = vehicle->ThisNode().Position();
    // The power stays on while the other thumb steers, so the way measured from start covers both.
    Touch::Down(PixelOf(layout, "FrowardBtn"), Right);
    tour.Wait(1.5);
    Vector2 thumb = PixelOf(layout, ride.steer);
    Touch::Down(thumb, Left);
    Touch::Move(thumb + ride.push, Left);
    tour.Wait(1);
    tour.Snap(layout);
    tour.Expect((vehicle->ThisNode().Position() - start).Length() > 1,
                layout + " stays where it is");
    Touch::Up(Left);
    Touch::Up(Right);
    tour.Wait(0.2);
    // With both thumbs up, no input may be left over; otherwise the vehicle would drive on by
    // itself.
    tour.Expect(vehicle->mPowerInput == 0 && vehicle->mHorizontalInput == 0,
                layout + " is driven by nobody");
    tour.Tap("getoffBtn");
    // The Ref turns empty when the vehicle is gone, although it is still held here. The next ride
    // relies on this, as its wait for Ridden() would otherwise accept the old vehicle.
    tour.Until([&] { return !vehicle && !manager->PlayerIsEnterVehicle(); }, "nobody gets off");
    tour.Expect(!Node::FindInWorld("UIVechicleOperate"), "the controls stay");
}

// Whoever gets off beyond the edge of the world comes back.
void GetOffFarOut(Tour& tour, Vector3 from) {
    auto manager = VehicleManager::GetInstance();
    StandAt(from, 180);
    tour.Wait(1);
    manager->PlayerCreateVehicleJupde("vehicle_jetpack", "9015291");
    tour.Until([&] { return bool(manager->Ridden()); }, "nobody sits down");
    manager->Ridden()->PutAt({600, 20, 0}, {}); // half a minute of flying
    tour.Wait(0.5);
    tour.Tap("getoffBtn");
    auto place = [] { return Place(); };
    // Falling is seen first, from 20 to below 15, and then the return to within 3 of where she set
    // out.
    tour.Until([&] { return place().y < 15; }, "nobody falls");
    tour.Until([&] { return (place() - from).Length() < 3; }, "she falls for ever");
    tour.Wait(1);
    tour.Expect(OwnPlayer()->isOnGround, "there is no ground");
    tour.Snap("back-on-the-ground");
}

} // namespace

void TourVehicles(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "harbour-square");
    const Vector3 road{36, 0, 10};
    // Five kinds start from the road; the boat has a place of its own. Those with a dot are
    // steered by a push, the skateboard to the right, the jetpack and the balloon upwards.
    const Ride rides[] = {
        {"vehicle_bike", "9992", "Right", {}, road, 180},
        {"vehicle_skateboard", "9991", "dot", {100, 0}, road, 180},
        {"vehicle_wheelchair", "9987", "Left", {}, road, 180},
        {"vehicle_jetpack", "9015291", "dot", {0, 100}, road, 180},
        {"vehicle_hotairballoon", "9990", "dot", {0, 100}, road, 180},
        {"vehicle_boat", "9988", "Right", {}, {0, 0, -30}, 180},
    };
    for (const Ride& ride : rides)
        Go(tour, ride);
    GetOffFarOut(tour, road);
    LeaveRoom(tour);
}
