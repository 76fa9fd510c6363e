/*
 * Drives a bike and a car over the floor in simulated time and checks how fast they get, where
 * they end up and how much their tyres slip. Vehicle builds them from a body, a hull and wheels;
 * the tests then set torques and steering on the wheels, let Run pass the time and read the body
 * and the wheels' contact with the ground. The steps of a test build on each other: speed, place
 * and any torque that isn't reset carry over into the next.
 */
#include "engine/physics/Wheel.h"
#include "tests/physics/Things.h"

using engine::Wheel;

struct WheelTest : Things {
    using Wheels = std::vector<Ref<Wheel>>;

    // The wheels come back in the order of their places, and the tests pick them by that index.
    // The body sits on the parent, the hull's box and the wheels on children of it.
    static Wheels Vehicle(float mass, Vector3 size, const std::vector<Vector3>& places) {
        auto node = Create<Node>("vehicle");
        node->SetPosition({0, 1, 0});
        Create<Node>("hull", node)->Add<Box>()->SetSize(size);
        node->Add<RigidBody>()->mass = mass;
        Wheels wheels;
        for (Vector3 place : places) {
            auto wheel = Create<Node>("wheel", node)->Add<Wheel>();
            // Relative to the vehicle, which starts at height 1: a wheel placed at -0.2 has its
            // underside at 0.8 - 0.35 = 0.45, so the vehicle drops at first.
            wheel->ThisNode().SetLocalPosition(place);
            wheel->radius = 0.35f;
            wheels.push_back(wheel);
        }
        return wheels;
    }
    // Without its sign, so skidding under the brakes counts like spinning under the motor. A wheel
    // off the ground has no slip.
    static float Slip(const Ref<Wheel>& wheel) {
        return wheel->Ground() ? std::abs(wheel->Ground()->forwardSlip) : 0;
    }
};

TEST_F(WheelTest, CarryABike) {
    Floor();
    Wheels wheels = Vehicle(200, {0.4f, 0.6f, 1.4f}, {{0, -0.2f, 0.6f}, {0, -0.2f, -0.6f}});
    const auto &front = wheels[0], &rear = wheels[1];
    Ref<Node> bike = front->ThisNode().Parent();
    auto body = bike->Get<RigidBody>();
    // Both wheels stand in one line along z, so nothing else would keep the bike from falling over
    // sideways.
    body->freezes = RigidBody::FreezeTurnZ;
    body->SetCentreOfMass({0, -0.3f, 0});

    // Placed, it comes to rest on its two wheels.
    front->brakeTorque = rear->brakeTorque = 300;
    Run(1.5);
    EXPECT_LT(body->Velocity().Length(), 0.01f);
    // An assertion, as the next lines read through both contacts.
    ASSERT_TRUE(front->Ground() && rear->Ground());
    // Together the wheels carry the whole weight, 1962 within 30, however it is shared between
    // them.
    EXPECT_NEAR(front->Ground()->force + rear->Ground()->force, 200 * 9.81f, 30);
    EXPECT_NEAR(front->WheelPosition().y, 0.35f, 0.01f);

    front->brakeTorque = rear->brakeTorque = 0;
    rear->motorTorque = 300;
    Run(3);
    // Force is torque by radius, 300 / 0.35 = 857; on a mass of 200 that gives 4.29 a second, or
    // about 12.9 after three seconds.
    float speed = body->Velocity().z;
    // A little of the force goes into turning the wheels.
    EXPECT_NEAR(speed, 3 * 300 / 0.35f / 200, 2);
    // The front wheel isn't driven, so it shows the pure rolling speed: 12.9 over a girth of 2.2
    // makes about 351 turns a minute.
    EXPECT_NEAR(front->TurnsPerMinute(), speed / (2 * engine::Pi * 0.35f) * 60, 10);
    EXPECT_LT(Slip(rear), 0.1f);
    EXPECT_NEAR(bike->Position().x, 0, 0.05f);

    front->steerAngle = 15;
    Run(0.5);
    EXPECT_GT(bike->Rotation().Angles().y, 10);
    EXPECT_LT(bike->Rotation().Angles().y, 90);
    front->steerAngle = 0;

    rear->motorTorque = 0;
    rear->brakeTorque = 7500; // locks it: it skids
    Run(0.2);
    EXPECT_GT(Slip(rear), 0.5f);
    EXPECT_LT(std::abs(rear->TurnsPerMinute()), 5);
    Run(5);
    EXPECT_LT(body->Velocity().Length(), 0.05f);
}

TEST_F(WheelTest, DriveACarThatKeepsStraightAndSteers) {
    Floor();
    Wheels wheels = Vehicle(
        2000, {1.8f, 0.8f, 3.6f},
        {{-0.8f, -0.2f, 1.3f}, {0.8f, -0.2f, 1.3f}, {-0.8f, -0.2f, -1.3f}, {0.8f, -0.2f, -1.3f}});
    Ref<Node> car = wheels[0]->ThisNode().Parent();
    auto body = car->Get<RigidBody>();
    // Kept low, so that the car stays flat when it steers at speed further down.
    body->SetCentreOfMass({0, -1, 0});
    Run(1);

    // The two wheels push with 2 * 4000 / 0.35 = 22857, while the whole car weighs only 19620.
    wheels[2]->motorTorque = wheels[3]->motorTorque = 4000; // more than the tyres hold
    Run(3);
    EXPECT_GT(car->Position().z, 10);
    EXPECT_NEAR(car->Position().x, 0, 0.1f);
    EXPECT_GT(Slip(wheels[2]), 0.3f);
    wheels[0]->steerAngle = wheels[1]->steerAngle = 25;
    Run(1);
    EXPECT_GT(car->Position().x, 1);
    // Leans by less than about 11.5 degrees.
    EXPECT_GT(car->Up().y, 0.98f);

    for (const auto& wheel : wheels) {
        wheel->motorTorque = 0;
        wheel->steerAngle = 0;
        wheel->brakeTorque = 10000;
    }
    Run(2.5);
    EXPECT_LT(body->Velocity().Length(), 0.1f);
    // With the brakes still on, the car may creep no more than 0.02 in three seconds.
    Vector3 parked = car->Position();
    Run(3);
    ExpectAt(car, parked, 0.02f);
}
