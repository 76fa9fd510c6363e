// Juno rides over the edge of the world and comes back, and Milo sees it. She gets out of a boat on its landward side. Then
// each sits in a cabin of the big wheel, and sees the other one in theirs, also after coming back into the room.
#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "player/Footing.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

// Takes both players through three scenes in two rooms, mostly by comparing positions. In the
// first and the last, one side moves and the other checks its own copy of the same thing, so a
// difference between the two worlds shows up. Exchange carries a position across as text, and Meet
// keeps the sides in step. The boat concerns the first player alone, while the second waits.
constexpr float Shore = -31.2f; // on the water beside it
// Feet above this height count as on land. The boat scene begins at -1, below it, so staying at
// the starting height would not pass.
constexpr float Water = -0.45f;

// Both sides run this. The first rides, the second only watches its copy of the horse, and both
// measure the fall for themselves.
static void RideOver(Tour& tour, Two& two) {
    auto horse = FindThing(tour, ComponentClass::TakeRideSave);
    Node& animal = horse->ThisNode();
    StandAt(animal.PointToWorld({two.isFirst ? -1.4f : 4, 0, 0}), animal.Angles().y + 40);
    two.Live(1);
    if (two.isFirst) {
        TapIcon(tour, horse);
        two.Expect("rides", [] { return !PlayerController::GetInstance()->IsContorl; });
        Vector3 edge = animal.Position();
        // Walks along x in steps of one until there is no ground, and gives up at 500 if there is
        // no edge.
        while (!Footing::IsNothingBelow(edge) && edge.x < 500)
            edge.x += 1;
        two.Say(Format("the world ends at {0}", edge));
        // Four metres before the edge and half a metre up, turned towards growing x, so riding
        // ahead leads over it.
        animal.SetPosition(edge + Vector3(-4, 0.5f, 0));
        animal.SetAngles({0, 90, 0});
        Watcher::Dispatch(MessageTypes::cameratargerotatey, 90.f);
    }
    two.Live(2);
    two.Meet("at the edge");
    // Comes after the Meet, so the other side is ready to measure when the ride starts.
    if (two.isFirst)
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    float lowest = 0;
    // The height before the fall, taken on each side from its own horse. The return is judged
    // against it, with half a metre to spare.
    const float ground = animal.Position().y;
    two.Live(3, [&] {
        lowest = std::min(lowest, animal.Position().y - ground);
        return false;
    });
    // The handle is let go before the wait for the return, or the horse would be driven on towards
    // the edge.
    if (two.isFirst)
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    two.Live(5, [&] {
        lowest = std::min(lowest, animal.Position().y - ground);
        return false;
    });
    two.Say(Format("it fell {0} m, and stands at {1}", lowest, animal.Position()));
    two.Expect("it is back", [&] { return std::abs(animal.Position().y - ground) < 0.5f; }, 0.1);
    // Each side gets the other's position of the horse, and its own copy must lie within 0.3 m of
    // it.
    const Vector3 place = *Vector3::Parse(two.Exchange("the horse", ToText(animal.Position())));
    two.Expect(
        "it is at the same place", [&] { return (animal.Position() - place).Length() < 0.3f; },
        0.1);
    tour.Picture("horse");
    if (two.isFirst)
        Watcher::Dispatch(MessageTypes::getoffCar);
    two.Live(2);
    // The same for the riders: where the other one says they stand is compared with where they are
    // seen here.
    const Vector3 stands =
        *Vector3::Parse(two.Exchange("off", ToText(OwnPlayer()->ThisNode().Position())));
    two.Expect(
        "sees the other one where they are",
        [&] { return (two.Other()->ThisNode().Position() - stands).Length() < 0.3f; }, 1);
    tour.Picture("off");
    two.Meet("off the horse");
}

// Whichever way it lies at the shore, one gets out there.
static void Boat(Tour& tour, Two& two) {
    auto manager = Vehicle::VehicleManager::GetInstance();
    if (two.isFirst)
        for (float yaw : {90.f, 270.f}) {
            StandAt({0, -1, Shore}, yaw);
            two.Live(0.5);
            manager->PlayerCreateVehicleJupde("vehicle_boat", "9988");
            two.Expect("sits in the boat", [=] { return manager->PlayerIsEnterVehicle(); });
            two.Live(2);
            tour.Picture(Format("boat-{0}", int(yaw)));
            // Asked while she still sits in it, since a boat is ridden only until the button is
            // tapped.
            two.Say(Format("the boat is at {0}", manager->Ridden()->ThisNode().Position()));
            tour.Tap("getoffBtn");
            two.Expect("is out of it", [=] { return !manager->PlayerIsEnterVehicle(); });
            two.Live(1);
            two.Say(Format("stands at {0}", OwnPlayer()->ThisNode().Position()));
            two.Expect(
                "stands on land", [] { return OwnPlayer()->ThisNode().Position().y > Water; }, 0.1);
            tour.Picture(Format("ashore-{0}", int(yaw)));
        }
    two.Meet("out of the boat");
}

static void Wheel(Tour& tour, Two& two) {
    two.Expect("both are there", [&] { return two.Other() && !two.Other()->InLoading(); }, 40);
    // The first player has Cabin2, the second Cabin3. The node is looked up at each call, because
    // it is another one after the room has been entered again.
    auto cabin = [](bool isJunos) { return Node::FindInWorld(isJunos ? "Cabin2" : "Cabin3"); };
    auto own = cabin(two.isFirst);
    // 2.15 below the middle of the cabin. Of the 3 m allowed later, that leaves about 2.1 m
    // sideways.
    StandAt(own->PointToWorld({0, -2.15f, 0}), own->Angles().y);
    two.Meet("in the cabins");
    two.Live(4);
    // Both distances are taken from where the cabin is at that moment, so they hold for a turning
    // wheel too.
    auto sees = [&](const std::string& when) {
        two.Expect(
            "sits in the own cabin " + when,
            [&] {
                return (OwnPlayer()->ThisNode().Position() - cabin(two.isFirst)->Position())
                           .Length() < 3;
            },
            1);
        // If it fails, both positions are reported, to tell a wrong place from a late one.
        if (!two.Expect(
                "sees the other one in theirs " + when,
                [&] {
                    return two.Other() &&
                           (two.Other()->ThisNode().Position() - cabin(!two.isFirst)->Position())
                                   .Length() < 3;
                },
                3))
            two.Say(Format("{0}, not {1}", two.Other()->ThisNode().Position(),
                           cabin(!two.isFirst)->Position()));
        tour.Picture("wheel-" + when);
        two.Meet("wheel " + when);
    };
    sees("at first");
    // The first stays seated. He has to take his place again, as entering the room does not put
    // him into the cabin.
    if (!two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, "harbour-square");
        auto place = cabin(false);
        StandAt(place->PointToWorld({0, -2.15f, 0}), place->Angles().y);
    }
    two.Meet("he is back");
    two.Live(4);
    sees("again");
}

void TourOverTheEdge(Tour& tour) {
    Two two(tour, "playground");
    RideOver(tour, two);
    LeaveRoom(tour);
    EnterRoom(tour, "harbour-square");
    Boat(tour, two);
    Wheel(tour, two);
}
