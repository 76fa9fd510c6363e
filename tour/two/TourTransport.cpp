// Juno walks into the bus and rides; Milo, whose device is in another time zone, sees her in it, also when he comes back
// into the room meanwhile. Her link breaks for a moment, and there is still one bus. Then she takes the train
// and the wheel.
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "net/ServerDay.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "vehicles/transport/TrackBase.h"
#include "vehicles/transport/TrafficSystemController.h"

#include <cmath>

using engine::Touch;

// Finds the buses by their behaviour and returns one node for each, so the size of the list tells
// whether there is none, one or a double.
static std::vector<Ref<Node>> Buses() {
    std::vector<Ref<Node>> buses;
    for (const auto& bus : Node::FindBehaviours<TrafficSystem::TrafficSystemController>())
        buses.push_back(&bus->ThisNode());
    return buses;
}

// Whoever it is, they are where this client has the vehicle.
static bool IsIn(const Ref<RoleBase>& who, const Ref<Node>& vehicle, float reach) {
    // An id of "0" stands for no vehicle. The distance is needed as well: somebody who is booked
    // on a vehicle but whose figure was left behind is not in it.
    return who && vehicle && who->mTrafficSystemId != "0" &&
           (who->ThisNode().Position() - vehicle->Position()).Length() < reach;
}
static bool IsInBus(const Ref<RoleBase>& who) {
    return std::ranges::any_of(Buses(), [&](const auto& bus) { return IsIn(who, bus, 2.5f); });
}

// Her own figure on her phone, the other one on his. Asked anew at each look, as Milo leaves the
// room and returns during the ride.
static Ref<RoleBase> Juno(const Two& two) {
    return two.isFirst ? Ref<RoleBase>(OwnPlayer()) : Ref<RoleBase>(two.Other());
}

static void WalkIn(Two& two) {
    // It stands there in the last 10 of every 50 seconds.
    two.Expect(
        "the bus comes",
        [] {
            // By the server's clock, so the phone's time zone does not matter. At 93 it is 43 and
            // she goes; at 97 it is 47 and she waits for the next round. Starting before 46 leaves
            // over 4 seconds until the bus goes, for a walk of at most 3.
            double now = std::fmod(ServerDay::Now(), 50);
            return now > 41.5 && now < 46;
        },
        60);
    HoldStick({0, 120});
    // Ends early once she is past the door line, from 19.3 to beyond 21.2; otherwise she would
    // walk on for the full three seconds.
    two.Live(3, [] { return Place().z > 21.2f; });
    Touch::Up();
}

static void Ride(Tour& tour, Two& two) {
    two.isFirst ? StandAt({0.8f, 0.14f, 19.3f}, 0) : StandAt({3.2f, 0.14f, 18.3f}, 335);
    two.Expect("the bus is there", [] { return Buses().size() == 1; });
    two.Meet("at the stop");
    if (two.isFirst)
        WalkIn(two);
    // Milo counts from the same meeting, so his 70 seconds have to cover her wait of up to 60 and
    // the walk of 3.
    two.Expect("Juno is in the bus", [&] { return IsInBus(Juno(two)); }, 70);
    tour.Snap("in-the-bus");
    Vector3 stop = Juno(two)->ThisNode().Position();
    two.Expect(
        "it drives off with her",
        [&] { return (Juno(two)->ThisNode().Position() - stop).Length() > 15; }, 20);
    // A plain answer, taken once at this moment: she may not drop out and be put back later.
    two.Expect("she is still in it", IsInBus(Juno(two)));
    tour.Snap("under-way");
    two.Meet("under way");
    // He goes while the bus is moving, and so has to get her and the bus right from what the room
    // tells a newcomer.
    if (!two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, "harbour-square");
        two.Expect("Juno is in the bus again", [&] { return IsInBus(Juno(two)); }, 30);
    }
    two.Meet("he is back");
}

// Juno's link alone breaks, and both phones check. The buses are counted once, after three
// seconds, so that a second one has had time to turn up.
static void LoseLink(Two& two) {
    if (two.isFirst)
        two.LoseLink();
    two.Meet("linked again");
    two.Live(3);
    two.Expect("there is one bus", Buses().size() == 1);
    two.Expect("Juno is in hers", [&] { return IsInBus(Juno(two)); }, 1);
    two.Meet("after the link");
}

static void RideOn(Tour& tour, Two& two, const std::string& name, const Ref<Node>& seat,
                   Vector3 place) {
    if (!two.isFirst)
        StandAt({6.5f, 0, 6}, 235);
    else
        StandAt(seat->PointToWorld(place), seat->Angles().y);
    two.Meet("to the " + name);
    // She was put on the seat by hand, so being near it proves nothing yet. After four seconds she
    // is still within 3 of it if it carries her along.
    two.Live(4);
    two.Expect("Juno rides on the " + name, [&] { return IsIn(Juno(two), seat, 3); }, 4);
    tour.Snap(name);
    two.Meet("on the " + name);
}

// The first wagon of that name gives its "Ride" node, and null comes back if there is none. The
// caller therefore asks before it uses the result as a seat.
static Ref<Node> Wagon() {
    for (const auto& car : Node::FindBehaviours<Track::TrackBase>())
        if (car->ThisNode().Name().contains("wagon_sun"))
            return car->ThisNode().Find("Ride");
    return nullptr;
}

void TourTransport(Tour& tour) {
    Two two(tour, "harbour-square");
    Ride(tour, two);
    LoseLink(two);
    if (two.Expect("the train is there", [] { return bool(Wagon()); }))
        RideOn(tour, two, "train", Wagon(), {0, 0.4f, 0});
    // Her place is 2.15 below the origin of the cabin, which still lies within the reach of 3.
    RideOn(tour, two, "wheel", Node::FindInWorld("Cabin2"), {0, -2.15f, 0});
    two.Meet("the end");
}
