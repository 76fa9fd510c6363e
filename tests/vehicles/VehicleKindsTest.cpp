// Each kind of vehicle as it comes out of the content, with its row of the table, driven by its inputs.
#include "config/tables/CfgManager.h"
#include "engine/data/Json.h"
#include "engine/draw/Light.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Particles.h"
#include "engine/files/Files.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "proto/clients.pb.h"
#include "tests/physics/Things.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/twowheels/KeyFrame.h"
#include "vehicles/twowheels/TWVPoliceLights.h"

using engine::Files, engine::SoundSource;
using Vehicle::VehicleBase;

namespace {

// Builds vehicles from their content templates, sets their driver's inputs by hand, lets simulated
// time run and compares where they got to. The constructor fills the shared vehicle table and lays
// the floor, so both are there before a test builds anything. Make places a vehicle and gives it
// its behaviour, Drive also turns it and hands it to the local driver, and Go sets the inputs,
// runs the time and returns the way covered. Inputs stay as Go left them, so a later Run drives on
// with them. Where a loop reuses a place, the vehicle is destroyed at the end of the pass, or the
// next would be built into it.
class VehicleKindsTest : public Things {
protected:
    VehicleKindsTest() {
        AllowErrors("ab包下载"); // no server has their sounds
        auto rows = Json::Parse(
            Files::Read(Files::ContentFolder() + "/tables/vantor_vehicle.json").value_or(""));
        for (const Json& row : rows->Items())
            CfgManager::Instance().dic_vantor_vehicle[row["vehicle_id"].AsText()] =
                engine::FromJson<CFG_Vantor_vehicle>(row);
        Floor();
    }

    static Ref<VehicleBase> Make(const std::string& model, Vector3 place) {
        auto node = engine::BuildTemplate("Model/" + model);
        node->SetPosition(place);
        // The behaviour's type is looked up at run time by what KindOf returns for the model, so
        // one helper serves boats, balloons and bikes alike. The node is placed first, so the
        // behaviour is added at its final place and not at the origin.
        auto behaviour = node->AddBehaviour(*engine::Type::Find(Vehicle::KindOf(model)));
        return behaviour.As<VehicleBase>();
    }
    static Ref<VehicleBase> Drive(const std::string& model, Vector3 place, float yaw = 0) {
        auto vehicle = Make(model, place);
        vehicle->ThisNode().SetAngles({0, yaw, 0});
        vehicle->SetVehicleState(VehicleBase::DrivenHere);
        return vehicle;
    }
    // How far the vehicle gets in that time: to its right, up and ahead, seen from where it was.
    static Vector3 Go(const Ref<VehicleBase>& vehicle, float power, float aside, float ahead,
                      double seconds) {
        vehicle->mPowerInput = power;
        vehicle->mHorizontalInput = aside;
        vehicle->mVerticalInput = ahead;
        Node& node = vehicle->ThisNode();
        Vector3 from = node.Position();
        // The heading is taken before the time runs, since the vehicle may turn on the way. Pitch
        // and roll are left out, so y stays the world's up even on a slope. With a yaw of 90, a
        // move of 5 along the world's x comes back as z = 5.
        Quaternion facing = Quaternion::FromAngles({0, node.Angles().y, 0});
        Run(seconds);
        return facing.Inverse() * (node.Position() - from);
    }
};

} // namespace

TEST_F(VehicleKindsTest, BoatsFloatWhereTheWaterIs) {
    // Two heights show that the boat takes its level from the water it is in and not from a fixed
    // number or the floor.
    for (float height : {3.f, 12.f}) {
        auto water = Block("water", {0, height, 0}, {200, 0.02f, 200});
        // A trigger holds nothing up. As a solid block it would carry the boat on its surface, and
        // no depth could be measured.
        water->SetTrigger(true);
        water->ThisNode().SetLayer(engine::Layers::Number("Water"));
        auto boat = Drive("vehicle_boat", {0, height, 0}, 90);
        Run(3);
        // Positive when the boat's origin lies below the surface. With water at 3 it has to come
        // to rest between 2.6 and 2.9.
        float depth = height - boat->ThisNode().Position().y;
        EXPECT_GT(depth, 0.1f);
        EXPECT_LT(depth, 0.4f);
        EXPECT_FALSE(boat->VehicleIsInWater());

        EXPECT_GT(Go(boat, 1, 0, 0, 3).z, 5);
        // The difference to 0 is signed, so a pitch read as 350 counts as 10 degrees and not as
        // 350.
        EXPECT_LT(std::abs(engine::AngleBetween(0, boat->ThisNode().Angles().x)), 12)
            << "it rears up";
        EXPECT_GT(Go(boat, 1, 1, 0, 2).x, 1);
        // Without this pause the boat would still glide ahead, and that way would be taken off the
        // one it makes in reverse.
        Go(boat, 0, 0, 0, 3);
        EXPECT_LT(Go(boat, -1, 0, 0, 3).z, -2);
        DestroyNow(&boat->ThisNode());
        DestroyNow(&water->ThisNode());
    }
    auto boat = Drive("vehicle_boat", {0, 0.1f, 0});
    Run(1);
    EXPECT_LT(Go(boat, 1, 0, 0, 1).Length(), 0.1f) << "it drives on land";
    EXPECT_TRUE(Node::FindInWorld("UniversalHnit")) << "nobody knows why";
}

TEST_F(VehicleKindsTest, ABoatComesOffTheBeach) {
    auto water = Block("water", {0, 1, 101}, {200, 0.02f, 200});
    water->SetTrigger(true);
    water->ThisNode().SetLayer(engine::Layers::Number("Water"));
    // Tilted by 12 degrees, the beach falls towards the water at about 0.21 per unit of z. The
    // starting height below uses the same slope: with up = 3 the boat begins at z = -4 and y =
    // 2.53, just above the sand.
    Block("beach", {0, 0.9f, 0}, {20, 1, 30})->ThisNode().SetAngles({12, 0, 0});
    for (float up : {0.f, 3.f}) // a fast one lands further up
        for (float power : {1.f, -1.f}) {
            // With negative power the boat is turned round, so its stern points at the water and
            // reversing takes it in.
            auto boat = Drive("vehicle_boat", {0, 1.9f + 0.21f * up, -1 - up}, power > 0 ? 0 : 180);
            Run(2);
            EXPECT_LT(std::abs(Go(boat, -power, 0, 0, 2).z), 0.1f) << "it drives on land";
            // Driving in reverse gives a negative z, and multiplying by power makes it positive
            // again. From further up it gets more time and has to go further: 9 units in 8 seconds
            // for up = 3.
            EXPECT_GT(Go(boat, power, 0, 0, 5 + up).z * power, 6 + up);
            DestroyNow(&boat->ThisNode());
        }
    auto boat = Drive("vehicle_boat", {0, 1.9f, -1}, 90); // along the beach
    Run(2);
    // The way is measured along the first heading, here the world's x. The beach ends at x = 10,
    // so more than 10 means that the boat has got past its side.
    EXPECT_GT(Go(boat, 1, 0, 0, 6).z, 10);
}

// The boat's bow comes to lie on the edge between lawn and beach.
TEST_F(VehicleKindsTest, ABoatComesOffALawnAboveTheBeach) {
    // The floor's surface is at 0 and would cover the water, which lies at about -0.44 here.
    DestroyNow(Node::FindInWorld("floor").Get());
    auto water = Block("water", {0, -0.45f, -128}, {200, 0.02f, 200});
    water->SetTrigger(true);
    water->ThisNode().SetLayer(engine::Layers::Number("Water"));
    Block("lawn", {0, -0.5f, 8}, {120, 1, 74});
    // This rotation is a tilt of about 19 degrees. It brings the upper edge of the beach to y = 0
    // and z = -29, exactly where the lawn ends, and the lower one to about y = -2.8 and z = -37.
    // Moving either block opens a gap or a step between them.
    Block("beach", {0, -1.8719f, -32.8348f}, {120, 1, 8.4758f})
        ->ThisNode()
        .SetRotation({-0.16754f, 0, 0, 0.98586f});
    // Once straight at the water and once askew. The inner loop moves the boat back from the
    // lawn's edge at z = -29 in small steps, because whether it gets stuck depends on which part
    // of the hull lies on that edge.
    for (float yaw : {180.f, 200.f})
        for (float away = 1.3f; away < 4; away += 0.1f) {
            auto boat = Drive("vehicle_boat", {0, 0.01f, -29 + away}, yaw);
            boat->ThisNode().Find("hidecollider")->SetActive(false); // as somebody sits in it
            Run(0.5);
            EXPECT_GT(Go(boat, 1, 0, 0, 4).z, 4) << yaw << " " << away;
            DestroyNow(&boat->ThisNode());
        }
}

// The boat's stern has no room to swing out.
TEST_F(VehicleKindsTest, ABoatTurnsAwayFromABank) {
    auto water = Block("water", {0, 3, 0}, {200, 0.02f, 200});
    water->SetTrigger(true);
    water->ThisNode().SetLayer(engine::Layers::Number("Water"));
    for (float side : {-1.f, 1.f}) {
        // The bank is 2 wide around x = 3 or -3, so its face is 2 units from the middle of the
        // boat.
        auto bank = Block("bank", {3 * side, 3, 60}, {2, 6, 200});
        auto boat = Drive("vehicle_boat", {0, 3, 0});
        Run(1);
        Go(boat, 1, 0.3f * side, 0, 4); // along the bank
        // Steering away from a bank on the right gives a negative x, and the factor -side turns it
        // into a positive distance. The same limit then holds for both banks.
        EXPECT_GT(Go(boat, 1, -side, 0, 4).x * -side, 3);
        DestroyNow(&boat->ThisNode());
        DestroyNow(&bank->ThisNode());
    }
}

TEST_F(VehicleKindsTest, WhatAScenePutsThereComesToRest) {
    auto water = Block("water", {0, 2, 0}, {20, 0.02f, 20});
    water->SetTrigger(true);
    water->ThisNode().SetLayer(engine::Layers::Number("Water"));
    float beside = 20;
    for (const char* model : {"vehicle_boat", "vehicle_hotairballoon", "vehicle_jetpack",
                              "vehicle_bike", "vehicle_skateboard"}) {
        bool floats = model == std::string("vehicle_boat");
        // The boat is dropped into the water, the others stand on the floor at x = 25, 30, 35 and
        // 40. They aren't destroyed between passes, so they need places of their own.
        auto vehicle = Make(model, floats ? Vector3(0, 3, 0) : Vector3(beside += 5, 1, 0));
        Run(8);
        // Nobody drives these, and once at rest physics must no longer move them. The boat is
        // expected 0.2 below the water at 2, the others on the floor.
        EXPECT_TRUE(vehicle->MRigid()->IsKinematic()) << model;
        EXPECT_NEAR(vehicle->ThisNode().Position().y, floats ? 1.8f : 0, 0.15f) << model;
    }
}

TEST_F(VehicleKindsTest, TwoWheelersSettleRideAndBrake) {
    for (const char* model : {"vehicle_bike", "vehicle_skateboard"}) {
        SCOPED_TRACE(model);
        auto vehicle = Make(model, {0, 0.3f, 0});
        Run(0.5);
        // After half a second it must still be left to physics. If it were frozen at once it would
        // hang at the height where it was put.
        EXPECT_FALSE(vehicle->MRigid()->IsKinematic());
        Run(3);
        EXPECT_TRUE(vehicle->MRigid()->IsKinematic());
        EXPECT_NEAR(vehicle->ThisNode().Position().y, 0, 0.03f);

        vehicle->SetVehicleState(VehicleBase::DrivenHere);
        EXPECT_GT(Go(vehicle, 1, 0, 0, 3).z, 5);
        EXPECT_GT(Go(vehicle, 1, 1, 0, 1).x, 1);
        // This is the tilt of the vehicle's own node, which has to stay upright in a bend. The
        // lean that one sees is on the Chassis node below it.
        EXPECT_LT(std::abs(engine::AngleBetween(0, vehicle->ThisNode().Angles().z)), 2);
        vehicle->mBrakeInput = true;
        Go(vehicle, 0, 0, 0, 2);
        EXPECT_LT(vehicle->MRigid()->Velocity().Length(), 0.1f);
        // Go doesn't touch the brake, so it has to be let go here or the bike couldn't reverse.
        vehicle->mBrakeInput = false;
        EXPECT_LT(Go(vehicle, -1, 0, 0, 2).z, -1);
        DestroyNow(&vehicle->ThisNode());
    }
}

TEST_F(VehicleKindsTest, WhoeverRestsOnASlopeStaysThere) {
    Node::FindInWorld("floor")->SetAngles({4, 0, 0});
    for (const char* model : {"vehicle_car", "vehicle_wheelchair"}) {
        SCOPED_TRACE(model);
        auto vehicle = Drive(model, {0, 0.3f, 0});
        Go(vehicle, 0, 0, 0, 2);
        // The first two seconds let it settle on the slope, and only what it creeps after that is
        // measured. Driving off afterwards shows that it is held by its brakes and not stuck.
        EXPECT_LT(std::abs(Go(vehicle, 0, 0, 0, 4).z), 0.05f);
        EXPECT_GT(Go(vehicle, 1, 0, 0, 3).z, 1);
        DestroyNow(&vehicle->ThisNode());
    }
}

TEST_F(VehicleKindsTest, BalloonsFlyThereAndBack) {
    auto balloon = Drive("vehicle_hotairballoon", {0, 0.1f, 0}, 120);
    Run(0.5);
    float up = Go(balloon, 1, 0, 0, 4).y;
    EXPECT_GT(up, 2);
    EXPECT_LT(up, 4.2f);
    EXPECT_GT(Go(balloon, 1, 0, 1, 5).z, 4);
    // It still flies ahead from the step before and has to lose that speed first, hence the longer
    // time. The heading is checked next, since it should fly backwards and not turn round.
    EXPECT_LT(Go(balloon, 1, 0, -1, 8).z, -4);
    EXPECT_NEAR(balloon->ThisNode().Angles().y, 120, 1);
    EXPECT_LT(Go(balloon, 0, 0, 0, 4).y, -1);
}

TEST_F(VehicleKindsTest, ABalloonThatGoesUnderComesBackToWhereItWasPlaced) {
    auto water = Block("water", {60, 8, 0}, {20, 0.02f, 20}); // the floor is further down
    water->SetTrigger(true);
    water->ThisNode().SetLayer(engine::Layers::Number("Water"));
    auto balloon = Make("vehicle_hotairballoon", {60, 9, 0});
    const Node& node = balloon->ThisNode();
    // The moment at which it goes under isn't fixed, so this looks every tenth of a second, for 8
    // seconds at most.
    for (int i = 0; i < 80 && node.IsActive(); ++i)
        Run(0.1);
    EXPECT_FALSE(node.IsActive());
    // The balloon is hidden and not destroyed, which is why the same node can be asked again after
    // it has come back.
    Run(4);
    EXPECT_TRUE(node.IsActive());
    EXPECT_NEAR(node.Position().y, 9, 0.01f);
    balloon->SetVehicleState(VehicleBase::DrivenHere);
    EXPECT_GT(Go(balloon, 1, 0, 0, 3).y, 1) << "it flies no more";
}

TEST_F(VehicleKindsTest, JetpacksLeaveTheGroundAtOnceHoweverLongTheyStood) {
    auto jetpack = Drive("vehicle_jetpack", {0, 0.1f, 0});
    Run(8);
    EXPECT_GT(Go(jetpack, 1, 0, 0, 1).y, 1);
    EXPECT_GT(Go(jetpack, 1, 0, 1, 1).z, 3);
    Go(jetpack, 1, 0, 0, 12);
    // Twelve more seconds of full power have to end at a ceiling, or it would climb on for as long
    // as the button is held.
    EXPECT_LT(jetpack->ThisNode().Position().y, 61);
}

TEST_F(VehicleKindsTest, OthersSeeWheelsRollAsFarAsTheyGo) {
    for (const char* model : {"vehicle_car", "vehicle_wheelchair"}) {
        auto vehicle = Make(model, {0, 0, 0});
        vehicle->SetVehicleState(VehicleBase::DrivenElsewhere);
        Node& node = vehicle->ThisNode();
        auto wheel = node.Find("Wheels/WheelTransformBack")->Child(0);
        Run(0.1);
        Quaternion before = wheel->Rotation();
        // The wheel should turn by 0.25 / 0.33 = 0.76 radians, about 43 degrees. The way is kept
        // this short because the angle between two rotations is at most 180 degrees, and a longer
        // roll would be read as a smaller one.
        constexpr float radius = 0.33f, way = 0.25f;
        for (int i = 0; i < 10; ++i) {
            node.SetPosition(node.Position() + node.Forward() * (way / 10));
            // Each frame is as long as the whole run, so the wheel sees ten small moves of 0.025
            // and not a single jump.
            Run(0.02, 0.02);
        }
        EXPECT_NEAR(Quaternion::Angle(before, wheel->Rotation()),
                    way / radius * engine::RadiansToDegrees, 2)
            << model;
        DestroyNow(&node);
    }
}

TEST_F(VehicleKindsTest, OthersSeeABikeLeanRollAndPedal) {
    auto bike = Make("vehicle_bike", {0, 0, 0});
    bike->SetVehicleState(VehicleBase::DrivenElsewhere);
    Node& node = bike->ThisNode();
    auto turns = [&](const char* part) { return node.Find(part)->LocalRotation(); };
    const char *wheel = "Chassis/WheelTransforms/RearWheel", *pedals = "Chassis/body/zj_jiaoden001";
    float least = 180, lean = 0;
    Protos::SyncVehicle place;
    for (int step = 0; step < 20; ++step) {
        place.X = float(step) / 2;
        // Half a unit in a tenth of a second is 5 units per second, while the heading goes from 90
        // to 147 degrees, a bend to the right.
        place.RY = 90 + float(step) * 3;
        bike->SetSyncPosition(place);
        Quaternion wheelBefore = turns(wheel), pedalsBefore = turns(pedals);
        Run(0.1);
        // The first six steps are left out because the bike is still catching up with the places
        // it is told. After that the smallest turn counts, so one step in which wheel or pedals
        // stand still is enough to fail.
        if (step > 5)
            least = std::min({least, Quaternion::Angle(wheelBefore, turns(wheel)),
                              Quaternion::Angle(pedalsBefore, turns(pedals))});
        lean = engine::AngleBetween(0, node.Find("Chassis")->LocalAngles().z);
    }
    EXPECT_GT(least, 5);
    EXPECT_LT(lean, -2); // the bike leans into the bend to the right
}

TEST_F(VehicleKindsTest, ABikeThatIsLeftInABendStandsUpright) {
    auto bike = Drive("vehicle_bike", {0, 0.1f, 0});
    auto angle = [&](const char* part, float Vector3::* axis) {
        return std::abs(engine::AngleBetween(0, bike->ThisNode().Find(part)->LocalAngles().*axis));
    };
    Go(bike, 1, 0, 0, 2);
    Go(bike, 1, 1, 0, 1);
    EXPECT_GT(angle("Chassis", &Vector3::z), 5);
    EXPECT_GT(angle("Chassis/SteeringMain", &Vector3::y), 5);
    bike->LetGo();
    bike->SetVehicleState(VehicleBase::Parked); // the driver jumps off
    Run(3);
    EXPECT_LT(angle("Chassis", &Vector3::z), 0.5f);
    EXPECT_LT(angle("Chassis/SteeringMain", &Vector3::y), 0.5f);
}

TEST_F(VehicleKindsTest, TwoWheelersAreHeardAsTheyRide) {
    auto bike = Drive("vehicle_bike", {0, 0.1f, 0});
    auto sound = [&](const char* name) { return bike->ThisNode().Find(name)->Get<SoundSource>(); };
    Run(1);
    EXPECT_FALSE(sound("Hum")->IsPlaying());
    int changes = 0;
    // A gear change is counted when its sound has ended. Full power stays set after the ride
    // below, so the bike changes gear once and then runs into the wall, whose face is at z = 59.5.
    sound("Gear")->finished.Add(Callback<>([&] { ++changes; }));
    Block("wall", {0, 1, 60}, {20, 2, 1});
    Go(bike, 1, 0, 0, 4);
    EXPECT_TRUE(sound("Hum")->IsPlaying());
    EXPECT_GT(sound("Hum")->pitch, 1.2f);
    EXPECT_FALSE(sound("Crash")->IsPlaying());
    for (int i = 0; i < 100 && !sound("Crash")->IsPlaying(); ++i)
        Run(0.1);
    EXPECT_TRUE(sound("Crash")->IsPlaying());
    EXPECT_EQ(changes, 1);
    Go(bike, 0, 0, 0, 3);
    EXPECT_FALSE(sound("Hum")->IsPlaying());
}

TEST_F(VehicleKindsTest, ABikeThatWasHiddenInAGearChangeDrivesOn) {
    auto bike = Drive("vehicle_bike", {0, 0.1f, 0});
    auto gear = bike->ThisNode().Find("Gear")->Get<SoundSource>();
    // Short steps catch the bike while the gear sound still plays. Hidden at another moment it
    // would prove nothing, hence the assertion after the loop.
    for (int i = 0; i < 100 && !gear->IsPlaying(); ++i)
        Go(bike, 1, 0, 0, 0.1);
    ASSERT_TRUE(gear->IsPlaying());
    bike->ThisNode().SetActive(false);
    Run(1);
    bike->ThisNode().SetActive(true);
    bike->LetGo();
    Run(2);
    // The brake is released by hand, as Go sets only the power and the two directions.
    bike->mBrakeInput = false;
    EXPECT_GT(Go(bike, 1, 0, 0, 3).z, 5);
}

TEST_F(VehicleKindsTest, SlippingTyresLeaveMarksAndRaiseDust) {
    auto bike = Drive("vehicle_bike", {0, 0.1f, 0});
    Go(bike, 1, 0, 0, 4);
    auto marks = Node::FindInWorld("TWVSkidmarks")->Get<engine::MeshRenderer>()->GetMesh();
    EXPECT_TRUE(marks->Points().empty());
    // The bike still points ahead but now moves sideways at 6, so its tyres slip. The straight
    // ride before must have left no marks.
    bike->MRigid()->SetVelocity(bike->ThisNode().Right() * 6);
    Run(0.3);
    EXPECT_FALSE(marks->Points().empty());
    EXPECT_EQ(marks->Mistake(), "");
    auto dust =
        bike->ThisNode().Find("Chassis/WheelColliders/FrontWheel")->GetBelow<engine::Particles>();
    EXPECT_TRUE(dust->IsPlaying());
    bike->SetVehicleState(VehicleBase::Parked); // the driver jumps off
    Run(0.1);
    EXPECT_FALSE(dust->IsPlaying());
    DestroyNow(&bike->ThisNode());
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("TWVSkidmarks"));
    // A reference reads as false once its object is destroyed. The mesh must go along with the
    // node that showed it, or each bike would leave one behind.
    EXPECT_FALSE(marks);
}

TEST_F(VehicleKindsTest, GearsHaveCurvesOfTheirOwn) {
    const auto& curves = TwoWheelVehicle::EngineTorqueCurves();
    ASSERT_EQ(curves.size(), 5u);
    EXPECT_NEAR(curves[0].At(25).numbers[0], 1.25f, 1e-4);
    EXPECT_NEAR(curves[2].At(36).numbers[0], 0.625f, 1e-4);
    auto keys = engine::FromJson<TwoWheelVehicle::KeyFrameList>(
        Json::Parse(R"({"list": [{"time": 0, "value": 2}, null, {"time": 0, "value": 0}]})")
            .value());
    // The list holds an empty entry and two keys at time 0. The empty one is passed over and the
    // second key is dropped, which leaves one key with the value 2.
    EXPECT_EQ(keys->Curve().Count(), 1) << "the first one counts";
    EXPECT_EQ(keys->Curve().At(0).numbers[0], 2);
}

TEST_F(VehicleKindsTest, ThePatrolsLampsShineWhenTheyShould) {
    auto bike = Drive("vehicle_bike", {0, 0.1f, 0});
    auto lamps = bike->ThisNode().Add<TwoWheelVehicle::BikePoliceLights>();
    auto lamp = [&](const char* name) {
        auto node = Create<Node>(name, &bike->ThisNode());
        // The light sits on a child and starts switched off, so whatever shines later was switched
        // on by the lamps' own code.
        Create<Node>("light", node)->Add<engine::Light>()->SetEnabled(false);
        return node;
    };
    auto press = [](engine::Key key) {
        // The key is handled at once, but the lamps look at it in a frame, so some time has to run
        // before the result can be read.
        engine::Pointers::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = key});
        Run(0.05);
    };
    auto shines = [](const Ref<Node>& node) {
        return node->GetBelow<engine::Light>()->IsEnabled();
    };
    lamps->headLight = lamp("head");
    lamps->brakeLight = lamp("brake");
    lamps->lights = {lamp("first"), lamp("second")};
    bike->mBrakeInput = true;
    press(engine::Key::L);
    EXPECT_TRUE(shines(lamps->headLight) && shines(lamps->brakeLight));
    bike->mBrakeInput = false;
    press(engine::Key::L);
    EXPECT_FALSE(shines(lamps->headLight) || shines(lamps->brakeLight));

    engine::Focus::Set(Create<Node>("letter"));
    // While a node has the focus, keys belong to it. The lamp was off before, so it would shine if
    // the key got through.
    press(engine::Key::L); // typed into the letter
    EXPECT_FALSE(shines(lamps->headLight));
    engine::Focus::Set({});

    press(engine::Key::G);
    int flashes[2] = {};
    auto count = [&] {
        for (int frame = 0; frame < 500; ++frame) {
            bool before[] = {shines(lamps->lights[0]), shines(lamps->lights[1])};
            Run(0.01, 0.01);
            for (std::size_t i : {0, 1})
                flashes[i] += !before[i] && shines(lamps->lights[i]);
        }
    };
    count(); // 1.8 seconds each time
    EXPECT_NEAR(flashes[0], 11, 1);
    EXPECT_NEAR(flashes[1], 8, 1);
    bike->ThisNode().SetActive(false);
    Run(1);
    bike->ThisNode().SetActive(true);
    flashes[0] = 0;
    count();
    EXPECT_GT(flashes[0], 8) << "they were only hidden";
    press(engine::Key::G);
    flashes[0] = flashes[1] = 0;
    count();
    EXPECT_EQ(flashes[0] + flashes[1], 0);
}
