// A car by itself: its seats, and how it moves at those who see somebody else drive.
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "engine/animation/BodySolver.h"
#include "engine/physics/BoxCollider.h"
#include "engine/templates/Template.h"
#include "proto/clients.pb.h"
#include "tests/physics/Things.h"
#include "vehicles/cars/CarBase.h"

using Vehicle::VehicleBase;

namespace {

class VehicleTest : public Things {
protected:
    // The account, the table row and the floor are all in place before the car is built. The row
    // gives its numbers as text, and SteerAngle as a word that is no number; the tests below still
    // expect a car that drives and steers.
    VehicleTest() {
        AllowErrors("ab包下载"); // nobody is there who has the sounds
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->userBase->user_id = "7001";
        auto row = Create<CFG_Vantor_vehicle>();
        row->vehicle_id = "9989";
        row->vehicle_extend = R"({"EngineTorque": "1200", "mass": "2000", "SteerAngle": "wide"})";
        CfgManager::Instance().dic_vantor_vehicle["9989"] = row;
        Floor();
        car = engine::BuildTemplate("Model/vehicle_car")->Add<Car::CarBase>();
    }
    static Protos::SyncVehicle At(float x, float yaw, const std::string& wheels = "") {
        Protos::SyncVehicle place;
        place.X = x;
        place.RY = yaw;
        place.WH = wheels;
        return place;
    }

    Ref<VehicleBase> car;
};

} // namespace

TEST_F(VehicleTest, SeatsPeopleAndLetsThemOut) {
    auto mia = Create<Node>("mia"), ola = Create<Node>("ola");
    auto wheel = car->GetRoleIKPointColl(0);
    ASSERT_TRUE(car->PlayerEnterVehicle("mia", mia, wheel));
    // A refusal must leave no trace: the list of riders checked below holds Ola once, from her
    // second try.
    EXPECT_FALSE(car->PlayerEnterVehicle("ola", ola, wheel)); // the seat is hers
    EXPECT_FALSE(wheel->IsActive());
    ASSERT_TRUE(car->PlayerEnterVehicle("ola", ola, car->GetRoleIKPointNullColl()));
    EXPECT_EQ(car->GetRoleRideList(), (List<std::string>{"mia", "ola"}));
    EXPECT_EQ(car->GetRoleIKPointSeatIndex(std::string("ola")), 1u);
    auto hand = mia->Get<engine::BodySolver>()->leftHand;
    EXPECT_EQ(hand.positionWeight, 1);
    // Measures the point the hand reaches for, not the hand itself, so no frame has to run first.
    EXPECT_LT(Vector3::Distance(hand.target->Position(),
                                car->ThisNode().Find("SteeringWheel")->Position()),
              0.25f);

    // The car leans in every direction here. Whoever gets out keeps only its heading, about 90,
    // and stands upright.
    car->ThisNode().SetAngles({20, 90, 10});
    // A wrong name fails even with the node of somebody who is seated.
    EXPECT_FALSE(car->PlayerExitVehicle("nobody", mia));
    car->VehicleHaveExit();
    EXPECT_FALSE(mia->Parent() || ola->Parent());
    EXPECT_NEAR(mia->Angles().x, 0, 0.01f);
    EXPECT_NEAR(mia->Angles().y, 90, 5);
    EXPECT_FALSE(mia->Get<engine::BodySolver>()->IsEnabled());
    EXPECT_TRUE(wheel->IsActive());
    EXPECT_EQ(car->GetRoleSeatNum(), 0);
}

TEST_F(VehicleTest, NobodyGetsOutIntoAWallOrTheGround) {
    auto mia = Create<Node>("mia");
    // Seats Mia and lets her out again with the car turned as given. The next call needs the seat
    // free, so each call relies on the exit of the one before.
    auto getOutAt = [&](Vector3 angles) {
        car->ThisNode().SetAngles(angles);
        car->PlayerEnterVehicle("mia", mia, car->GetRoleIKPointColl(0));
        car->PlayerExitVehicle("mia", mia);
        return mia->Position();
    };
    const Vector3 usual = getOutAt({});
    EXPECT_LT(usual.x, -0.9f);
    auto wall = Create<Node>("wall");
    // The wall covers x from -1.6 to -1.2 and reaches 3 to either side along z, so it blocks the
    // whole side where she got out before. She must then appear beyond 0.9 on the other side.
    wall->SetPosition({-1.4f, 1, 0});
    wall->Add<engine::BoxCollider>()->SetSize({0.4f, 2, 6});
    EXPECT_GT(getOutAt({}).x, 0.9f);
    // On either side or on its roof, the car has a door that points at the floor. The wall is
    // still there too.
    for (float roll : {90.f, 180.f, 270.f})
        EXPECT_GT(getOutAt({0, 0, roll}).y, -0.1f) << roll;
}

// A tree is on the passenger's side, so both come out by the driver's.
TEST_F(VehicleTest, TwoWhoGetOutOnOneSideStandBesideEachOther) {
    auto tree = Create<Node>("tree");
    tree->SetPosition({1.4f, 1, 0});
    tree->Add<engine::BoxCollider>()->SetSize({0.4f, 2, 6});
    Ref<Node> people[] = {Create<Node>("mia"), Create<Node>("ola")};
    for (unsigned seat : {0u, 1u}) {
        people[seat]->SetLayer(engine::Layers::Number("AIPlayer"));
        ASSERT_TRUE(car->PlayerEnterVehicle(people[seat]->Name(), people[seat],
                                            car->GetRoleIKPointColl(seat)));
    }
    for (const auto& one : people) {
        car->PlayerExitVehicle(one->Name(), one);
        EXPECT_LT(one->Position().x, -0.9f);
        // The body is added only after its owner is out, so the second one finds the first in the
        // way. Its centre at 0.8, half its height, puts its lower edge at the feet.
        auto body = one->Add<engine::BoxCollider>();
        body->SetSize({0.5f, 1.6f, 0.5f});
        body->SetCentre({0, 0.8f, 0});
    }
    EXPECT_GT(Vector3::Distance(people[0]->Position(), people[1]->Position()), 0.5f);
}

TEST_F(VehicleTest, GlidesToWhereItsDriverIs) {
    Run(2);
    EXPECT_TRUE(car->MRigid()->IsKinematic()); // the car has settled
    car->SetVehicleState(VehicleBase::DrivenElsewhere);
    car->SetSyncPosition(At(0, 0));
    float last = 0, longest = 0;
    // A new place comes every 5 frames of 0.02, one unit further each time. An even glide makes
    // 0.2 a frame and a jump to each place makes 1, so the limit of 0.5 tells them apart.
    for (int step = 1; step <= 20; ++step) {
        car->SetSyncPosition(At(float(step), 90));
        for (int frame = 0; frame < 5; ++frame) {
            Run(0.02);
            float x = car->ThisNode().Position().x;
            longest = std::max(longest, x - last);
            last = x;
        }
    }
    EXPECT_LT(longest, 0.5f);
    // Neither message may spoil the place: a position that is not a number would spread into all
    // later sums, and the wheel text has 3 values where a full one has 16.
    car->SetSyncPosition(At(std::nanf(""), 0)); // damaged
    car->SetSyncPosition(At(20, 90, "0:0:1"));  // too few wheels
    Run(3);
    ExpectAt(&car->ThisNode(), {20, 0, 0}, 0.02f); // it stands where it stands at its driver's
    EXPECT_NEAR(car->ThisNode().Angles().y, 90, 0.5f);

    car->SetVehicleState(VehicleBase::DrivenHere);
    // Whoever drives here decides where the car is, so a place from elsewhere must not pull it
    // from 20 to -50.
    car->SetSyncPosition(At(-50, 0));
    Run(1);
    EXPECT_GT(car->ThisNode().Position().x, 19);
}

TEST_F(VehicleTest, DrivesSteersAndBrakes) {
    Run(2);
    car->SetVehicleState(VehicleBase::DrivenHere);
    car->mPowerInput = 1;
    Run(3);
    EXPECT_GT(car->MRigid()->Velocity().z, 5);
    car->mHorizontalInput = 0.5f;
    Run(1);
    EXPECT_GT(car->ThisNode().Angles().y, 5);
    // The upper limit catches a car that spins instead of taking a bend.
    EXPECT_LT(car->ThisNode().Angles().y, 120);
    auto told = engine::Split(car->GetSyncVehicle().WH, ":");
    EXPECT_EQ(told.size(), 16u); // four wheels
    car->LetGo();
    Run(4);
    EXPECT_LT(car->MRigid()->Velocity().Length(), 0.2f);
}

// The car got there with some speed, and its wheels hang in the air.
TEST_F(VehicleTest, ComesOffABushForwardsAndBackwards) {
    Run(2);
    Block("bush", {0.1f, 0.23f, 0}, {0.82f, 0.46f, 0.64f});
    for (float power : {1.f, -1.f}) {
        // Parked while it is moved, then driven again, so the second round starts from the same
        // spot as the first.
        car->SetVehicleState(VehicleBase::Parked);
        car->PutAt({0, 0.25f, 0}, {});
        car->SetVehicleState(VehicleBase::DrivenHere);
        car->mPowerInput = 0;
        Run(1);
        // Without power it has to stay on the bush, or the drive below would prove nothing.
        ASSERT_LT(std::abs(car->ThisNode().Position().z), 0.3f);
        car->mPowerInput = power;
        Run(3);
        // Multiplying by the power turns the sign for the way back: z = -3 with power -1 counts as
        // 3.
        EXPECT_GT(car->ThisNode().Position().z * power, 2);
    }
}
