// Milo takes a car out of his bag. Juno gets in, both drive, and he leaves the room. She
// stands on the road then, and has a test drive of a car that is for sale.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "engine/physics/CharacterController.h"
#include "engine/sound/SoundSource.h"
#include "inventory/bag/UIBagCtr.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

using Vehicle::VehicleManager, Vehicle::VehicleBase;

// Tells that a node of this name is in the world, not that it can be tapped.
static bool Shows(const std::string& name) { return bool(Node::FindInWorld(name)); }
static bool Rides() { return VehicleManager::GetInstance()->PlayerIsEnterVehicle(); }
// Sent once for each change, not in every frame: the car goes on with the last values until others
// come, as the three seconds of driving below rely on.
static void Drive(float steer, float power, bool brake = false) {
    Watcher::Dispatch(MessageTypes::VehicleShowmovehandle, 0.f, steer, power, brake);
}

static void TakeCar(Tour& tour, Two& two) {
    const std::string things = "UGUI/UILayerPop/UIBagView/UIBag3/Box/Things/Things/List/Viewport/"
                               "Content/item(Clone)";
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, UIBagCtr::Opening{"10"});
    two.Expect("the bag shows vehicles", [&] { return Shows(things); });
    // The things are in the list before the bag has come to rest, so the tap waits a little
    // longer.
    two.Live(0.8);
    tour.Tap(things + "/1");
}

static void TakeCarOut(Tour& tour, Two& two) {
    StandAt({34, 0, -10}, 0);
    two.Live(1);
    TakeCar(tour, two);
    two.Expect("he sits in it", &Rides);
    two.Live(2);
    tour.Snap("at-the-wheel");
}

// What one sees of the car meanwhile.
struct Seen {
    float speed = 0;           // its longest way in a frame, in metres a second
    float way = 0, rolled = 0; // and how far a back wheel would have gone by how it turned
};
// Measures the car as this client shows it, so the one who drives and the one who rides along get
// their own figures. Live calls the function below as it goes.
static Seen Watch(Two& two, const Ref<VehicleBase>& car, double seconds) {
    Seen seen;
    const Node& node = car->ThisNode();
    auto wheel = node.Find("Wheels/WheelTransformBack")->Child(0);
    // The wheel's turn as seen from the car. Without the inverse, a car going round a bend would
    // seem to roll its wheels.
    auto turned = [&] { return node.Rotation().Inverse() * wheel->Rotation(); };
    Vector3 last = node.Position();
    Quaternion before = turned();
    two.Live(seconds, [&] {
        constexpr float radius = 0.33f;
        float way = (node.Position() - last).Length();
        // Takes the last turn out and puts the new one in, in one go. Nothing moves between the
        // two calls of turned, so it doesn't matter which comes first.
        float angle = Quaternion::Angle(std::exchange(before, turned()), turned());
        last = node.Position();
        // The floor of a hundredth of a second keeps a very short frame from showing a wild speed:
        // 0.1 m in 0.001 s counts as 10 m/s, not 100.
        seen.speed = std::max(seen.speed, way / std::max(Clock::RealFrameTime(), 0.01f));
        // An angle between two turns is 180 degrees at most. Half round is about 1.04 m for this
        // wheel, and the limit is 0.825 m. Longer frames are left out of both sums, so the two can
        // still be compared.
        if (way < 2.5f * radius) { // otherwise it may have gone more than half round
            seen.way += way;
            // Radians times radius gives the way along the ground: a turn of 57.3 degrees makes
            // 0.33 m.
            seen.rolled += angle * engine::DegreesToRadians * radius;
        }
        // Keeps Live going for the whole time instead of ending it early.
        return false;
    });
    return seen;
}

static void TestDrive(Tour& tour, Two& two) {
    const Vector3 start{-7, 0, 7.5f};
    StandAt(start, 300);
    // The button has to be within reach, not just in the world. If it isn't offered, the rest of
    // the test drive is left out.
    if (!two.Expect("a test drive is offered", [] {
            auto button = Node::FindInWorld("testdriveBtn");
            return button && engine::Touch::CanReach(button);
        }))
        return;
    two.Live(0.5);
    tour.Snap("for-sale");
    tour.Tap("testdriveBtn");
    two.Expect("she drives it", &Rides, 15);
    Drive(0.3f, 1);
    two.Live(2);
    tour.Snap("test-drive");
    Drive(0, 0);
    tour.Tap("getoffBtn");
    // She has driven for two seconds by now, so being within a metre of the start means that she
    // was put back there.
    two.Expect("she is back", [&] { return !Rides() && (Place() - start).Length() < 1; });
    two.Live(1);
    tour.Snap("back");
}

void TourDriving(Tour& tour) {
    Two two(tour, "harbour-square");
    auto manager = VehicleManager::GetInstance();
    if (two.isFirst)
        StandAt({30, 0, -10}, 90);
    else
        TakeCarOut(tour, two);
    two.Meet("in the car");
    const std::string owner = two.isFirst ? two.Other()->AiUserId : OwnId();
    // Looked up anew each time instead of being kept, because the car goes away when its owner
    // leaves, and the check for that needs a fresh answer.
    auto car = [&] { return manager->Find("Vheicle_" + owner); };
    if (!two.Expect("the car is there", [&] { return bool(car()); }))
        return;

    // Both must see the car before the horn sounds, or Juno might start to listen too late.
    two.Meet("the car is there");
    if (!two.isFirst)
        Watcher::Dispatch(MessageTypes::VehicleOtherhandle, true, true);
    bool isHeard = false;
    two.Expect("its horn is heard, and its lights are on", [&] {
        const Node& node = car()->ThisNode();
        // Once heard, it stays heard. The horn may be over before the lights are seen, and the two
        // needn't be true in the same moment.
        isHeard |= node.Find("Carhorn")->Get<engine::SoundSource>()->IsPlaying();
        return isHeard && node.Find("Carlight")->IsActive();
    });
    if (two.isFirst) {
        two.Live(1);
        tour.Snap("he-drives");
        StandAt(car()->ThisNode().PointToWorld({1.4f, 0, 0.26f}), 270);
        two.Expect("a seat is offered", [] { return Shows("rideBtn"); });
        tour.Tap("rideBtn");
        two.Expect("she sits in it", &Rides);
    }
    two.Expect("both sit", [&] { return car()->GetRoleSeatNum() == 2; });
    two.Live(1);
    tour.Snap("both");
    two.Meet("both sit");

    // Taken while the car still stands, as the start of the way measured below.
    const Vector3 from = car()->ThisNode().Position();
    if (!two.isFirst)
        Drive(0.15f, 1);
    // Both clients watch, though Milo alone steers. For Juno this shows how well the car's
    // movement reaches her.
    const Seen driven = Watch(two, car(), 3);
    tour.Snap("driving");
    if (!two.isFirst)
        Drive(0, 0, true);
    // Gives the brake time to work before the car is watched once more for standing still.
    two.Live(3);
    const Seen stands = Watch(two, car(), 1);
    Vector3 place = car()->ThisNode().Position();
    two.Say(
        Format("the car stands at {0}, its highest speed was {1}", ToText(place), driven.speed));
    two.Say(Format("in {0} m its wheels rolled {1}, and standing {2}", driven.way, driven.rolled,
                   stands.rolled));
    // A quarter more or less is allowed: on 8 m the wheels may have rolled between 6 and 10. A car
    // that didn't move fails here too, as zero isn't less than zero.
    two.Expect("its wheels roll as far as it goes",
               std::abs(driven.rolled - driven.way) < driven.way * 0.25f);
    two.Expect("they stand still with it", stands.rolled < 0.02f);
    two.Expect("they have come along", (place - from).Length() > 4);
    two.Expect("it doesn't jump", driven.speed < 40);
    two.Meet("driven");
    if (!two.isFirst)
        return LeaveRoom(tour); // at the wheel
    two.Expect("the car is gone", [&] { return !car(); }, 20);
    two.Live(1);
    tour.Snap("on-the-road");
    // Her seat went away with the car. She must hang below no node, have her controller back and
    // stand at the height of the ground, or she couldn't walk on to the test drive.
    two.Expect("she stands on the road", [] {
        return !Rides() && !OwnPlayer()->ThisNode().Parent() &&
               OwnPlayer()->characterController()->IsEnabled() && std::abs(Place().y) < 0.1f;
    });
    TestDrive(tour, two);
}
