// Vehicles of several people in one room, at the local server.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/Fetch.h"
#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/UseInteractionState.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/device/Device.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Frame.h"
#include "engine/templates/Template.h"
#include "inventory/BagList.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "scene/document/ElementData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tests/room/GameUnderWay.h"
#include "tour/Guest.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"
#include "vehicles/VehiclePlacement.h"

using Vehicle::VehicleBase, Vehicle::VehicleManager, Network::Opcode;
using M = MessageTypes;

namespace {

// Plays two people in one room: the user, who acts through VehicleManager and the messages of the
// controls, and Mia, a guest who sends her requests straight to the local server. The constructor
// signs in, connects, joins the room, builds a floor and the user's figure and then lets Mia in,
// each step waiting for the one it needs. Answers come over a real link, so tests wait for a
// condition instead of a fixed time. Where nothing should happen, a later message with a visible
// effect shows that the earlier one has been heard, or a short wait gives it the chance to do
// harm.
class VehicleRoomTest : public NetworkTest {
protected:
    VehicleRoomTest() {
        // The account outlives a single test, so it is cleared before signing in again.
        MainAccountData::Instance() = nullptr;
        // The address has to be set before the sign-in starts, so that everything after it goes to
        // the local server.
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "somebody";
        bool isIn = false;
        // The second sign-in begins in the callback of the first. The flag is set only by the
        // inner one, so waiting for it covers both, and it is reset before it serves for the
        // connection.
        SignIn::GetInstance()->MainLogin(
            [&] { SignIn::GetInstance()->Login([&] { isIn = true; }, data, {}); }, {});
        Await([&] { return isIn; });
        isIn = false;
        network->ConnectServer([&] { isIn = true; });
        Await([&] { return isIn; });

        Join();
        CameraController::GetInstance()->Init();
        auto floor = Create<Node>("Floor");
        // Half of the box's height of 1 puts its surface at y = 0. It reaches from -100 to 100 in
        // x and z, which the tests with a pier and with a car over the edge rely on.
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({200, 1, 200});
        auto node = Create<Node>("Player");
        node->SetLayer(engine::Layers::Number("player"));
        engine::BuildTemplate("Charactor/FE_standard", node)
            ->GetOrAdd<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        auto body = node->Add<engine::CharacterController>();
        // Half the height of 1.6 as the centre puts the feet at the node's origin, so the figure's
        // y is the height it stands at.
        body->SetCentre({0, 0.8f, 0});
        body->SetSize(0.26f, 1.6f);
        auto player = node->Add<Player>();
        PlayerController::GetInstance()->SetRole(player);
        PlayerSync::Instance()->AddSyncPosition(player);

        // Mia comes last, when the user is already in the room and has a figure. Her avatar
        // appears only after the server has told of her.
        mia->Enter("moon-garden");
        Await([&] { return bool(Avatar()); });
    }

    void Join() {
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "moon-garden";
        RoomSync::GetInstance()->RoomJoin(room, "moon-garden", MSceneType::NOR, true);
        Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    }
    Ref<Ai> Avatar() const { return AiController::GetInstance()->GetAi(mia->id); }
    // The id is made of the user's id alone, so a second vehicle of the same person has the same
    // one as the first. The prefix has to be spelt exactly like this to be found.
    std::string Hers() const { return "Vheicle_" + mia->id; }
    static std::string Own() { return "Vheicle_" + OwnId(); }
    static Ref<VehicleBase> Find(const std::string& id) {
        return VehicleManager::GetInstance()->Find(id);
    }
    // Asked for once more: whoever asked before has it by then.
    static void AwaitModel(const char* name) {
        bool hasLoaded = false;
        // The copy itself isn't wanted and is destroyed as it arrives. The callback writes to a
        // local variable, so the function must not return before it has run.
        auto came = [&](const Ref<Node>& model) {
            Destroy(model);
            hasLoaded = true;
        };
        FetchCopy(name, DownType::SceneDef, Callback<Ref<Node>>(came));
        Await([&] { return hasLoaded; });
    }
    static std::string At(float x) {
        Protos::SyncVehicle place;
        // Whatever isn't set keeps its default of 0, so the vehicle stands on the floor at z = 0.
        place.X = x;
        return place.Serialize();
    }
    // 0 places it, 1 gets in, 2 gets out, 3 takes it away.
    void Ride(const std::string& vehicleId, int what, int seat = 0, float x = 8) const {
        Protos::RoomVehicleRideRequest request;
        request.VehicleId = vehicleId;
        request.Ready = std::uint32_t(what);
        request.Sit = std::uint32_t(seat);
        // Name and place go along with all four kinds of request. When she gets out, x is
        // therefore where the vehicle is left, with 8 if the caller gives none.
        request.Data["VehicleName"] = "vehicle_car";
        request.Data["VehicleTran"] = At(x);
        mia->Send(Opcode::RoomVehicleRideRequest, request);
    }
    void Share(const std::string& key, const std::string& value) const {
        Protos::SyncRequest request;
        request.UserState.Make().Values[key] = value;
        mia->Send(Opcode::SyncRequest, request);
    }
    static Ref<Node> OfTheScene(const std::string& model, const std::string& guid) {
        auto vehicle = engine::BuildTemplate("Model/" + model);
        vehicle->SetName(model);
        auto element = vehicle->Add<SceneElement>();
        // The guid must be set before the vehicle is registered, since it is the id under which
        // Find and the requests know it.
        element->guid = guid;
        VehicleManager::RoomCreateVehicle(*element);
        return vehicle;
    }
    static bool IsFree() {
        // A rider hangs below the vehicle with their controller switched off, so both have to be
        // undone before they can walk again.
        return !OwnPlayer()->ThisNode().Parent() && OwnPlayer()->characterController()->IsEnabled();
    }

    // Declared before Mia because members are built in this order and she needs the server's
    // address.
    LocalServer local;
    Ref<Guest> mia = Create<Guest>(local.Api(), "Mia");
};

} // namespace

TEST_F(VehicleRoomTest, SomebodyDrivesTheUserAndLeaves) {
    // Mia drives off before her car has loaded here.
    Ride(Hers(), 0);
    // All three requests go out at once. What arrives before the model has to be kept and applied
    // when the car is there.
    Ride(Hers(), 1);
    Share(Hers(), At(12));
    Await([&] { return Find(Hers()) && Avatar()->ThisNode().Parent(); });
    auto car = Find(Hers());
    EXPECT_EQ(car->VehicleState(), VehicleBase::DrivenElsewhere);
    EXPECT_EQ(car->GetRoleIKPointSeatIndex(mia->id), 0u);
    Await([&] { return std::abs(car->ThisNode().Position().x - 12) < 0.1f; });
    // The place counts whatever else she shares at the same time.
    Protos::SyncRequest both;
    both.UserState.Make().Values["Pets"] = "";
    both.UserState->Values[Hers()] = At(15);
    mia->Send(Opcode::SyncRequest, both);
    Await([&] { return std::abs(car->ThisNode().Position().x - 15) < 0.1f; });

    auto manager = VehicleManager::GetInstance();
    // Her own seat isn't offered.
    manager->PlayerTriggerEnterVehicleSeat(0, car->GetRoleIKPointColl(0));
    manager->PlayerEnterVehicle();
    // The user stands exactly at seat 1. Seat 3 is offered both first and last, so neither the
    // first nor the latest offer may decide, only the distance.
    OwnPlayer()->ThisNode().SetPosition(car->GetRoleIKPointColl(1)->Position());
    for (unsigned seat : {3u, 1u, 3u}) // the nearest seat counts
        manager->PlayerTriggerEnterVehicleSeat(int(seat), car->GetRoleIKPointColl(seat));
    manager->PlayerEnterVehicle();
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    EXPECT_EQ(car->GetRoleIKPointSeatIndex(OwnId()), 1u);
    EXPECT_FALSE(IsFree());

    // Her car goes with her while the user still sits in it. They have to be set down where it
    // was, near x = 15, and not at the origin or along with the destroyed car.
    mia->Leave();
    Await([&] { return !Find(Hers()); });
    EXPECT_TRUE(IsFree());
    EXPECT_FALSE(manager->PlayerIsEnterVehicle());
    EXPECT_GT(OwnPlayer()->ThisNode().Position().x, 10);
    // While they ride, their own place isn't what counts, but afterwards it has to be sent to the
    // others again.
    EXPECT_TRUE(PlayerSync::Instance()->ContainsSyncPositionBase(OwnPlayer()));
}

TEST_F(VehicleRoomTest, TheUsersOwnIsNobodyElsesToTakeAway) {
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    EXPECT_TRUE(Find(Own())->IsDrivenHere());
    Watcher::Dispatch(M::VehicleShowmovehandle, 0.f, 0.f, 1.f, false);
    Await([] { return Find(Own())->ThisNode().Position().z > 2; });

    // Mia asks for the user's car to be removed, which must have no effect. The light is sent
    // after it, so once it shines, the first message has been dealt with.
    Share("VehicleUserClear", Own());
    Share("VehiclePlayCarLight", Own() + "|1");
    auto lights = Find(Own())->ThisNode().Find("Carlight");
    Await([&] { return lights->IsActive(); }); // all before that has been heard
    EXPECT_TRUE(manager->PlayerIsEnterVehicle());

    int offered = 0;
    Callback<int> hear = [&](int seat) { offered = seat; };
    Watcher::On(M::VehicleTrigger, hear);
    // The user's own vehicle is gone at once, without waiting for an answer, so the next checks
    // need no Await.
    manager->PlayerExitVehicle(2);
    EXPECT_TRUE(IsFree());
    EXPECT_FALSE(Find(Own()));
    EXPECT_FALSE(manager->GetHasCreateVehicle("vehicle_car"));
    Run(0.1);
    // The seat heard last must be -2. A number from 0 on would leave a button for a car that no
    // longer exists.
    EXPECT_EQ(offered, -2) << "one can get into what is gone";
    // The callback writes to a variable of this test, so it must be taken off before the test
    // returns.
    Watcher::Off(M::VehicleTrigger, hear);
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989"); // and once more
    Await([&] { return manager->PlayerIsEnterVehicle(); });
}

TEST_F(VehicleRoomTest, WhoRidesBehindTheDriverIsNoGhost) {
    auto manager = VehicleManager::GetInstance();
    auto tandem = OfTheScene("vehicle_bike", "tandem");
    manager->PlayerTriggerEnterVehicleSeat(0, Find("tandem")->GetRoleIKPointColl(0));
    manager->PlayerEnterVehicle();
    Ride("tandem", 1, 1);
    // Waits for both, since the user's seat and Mia's are granted by separate answers.
    Await([&] { return manager->PlayerIsEnterVehicle() && Avatar()->ThisNode().IsUnder(*tandem); });
    Run(0.5);
    EXPECT_EQ(Avatar()->Shown(), 1);
}

TEST_F(VehicleRoomTest, OnlyTheLastOfTwoTapsCounts) {
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleRequest("vehicle_car", "9989", {0, 0.1f, 0}, {});
    manager->PlayerClearVehicle(0);
    manager->PlayerCreateVehicleRequest("vehicle_bike", "9992", {0, 0.1f, 0}, {});
    // The refusal carries the same id as the second wish, because both are the user's own vehicle.
    // It can be told apart only by its order: the first answer belongs to the first request.
    manager->PlayerVehicleResponse(1, Own()); // the first wish is refused
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    EXPECT_EQ(Find(Own())->mVehicleName, "vehicle_bike");
}

// For instance a race ends, and everybody is brought back to its start.
TEST_F(VehicleRoomTest, ASeatThatIsGrantedTooLateTakesNobodyBack) {
    auto manager = VehicleManager::GetInstance();
    Ride(Hers(), 0);
    Await([&] { return bool(Find(Hers())); });
    auto seat = Find(Hers())->GetRoleIKPointColl(1);
    OwnPlayer()->ThisNode().SetPosition(seat->Position());
    manager->PlayerTriggerEnterVehicleSeat(1, seat);
    manager->PlayerEnterVehicle();
    // The seat has been asked for but not granted yet. After this the wish no longer holds,
    // whatever the server answers.
    manager->PlayerClearVehicle(0);
    Protos::RoomVehicleRidePush push; // some servers tell the user of themselves, too
    push.VehicleId = Hers();
    push.UserId = OwnId();
    push.Sit = push.Ready = 1;
    manager->SyncVehiclePush(push);
    EXPECT_FALSE(manager->PlayerIsEnterVehicle());
    manager->PlayerCreateVehicleRequest("vehicle_bike", "9992", {-20, 0.1f, 0}, {});
    // Once the bike's answer is there, the one for the seat has come before it. Only then does it
    // mean something that the user rides their own vehicle.
    Await([&] { return manager->PlayerIsEnterVehicle(); }); // answers come in their order
    EXPECT_EQ(manager->Ridden(), Find(Own()));
}

TEST_F(VehicleRoomTest, NobodyStandsInACarThatHasJustCome) {
    auto manager = VehicleManager::GetInstance();
    // A test drive shows this loading screen, so it has to be in the interface before the second
    // pass.
    engine::BuildTemplate("UI/Common/UILoading", UiRoots::At("UGUI/UILayerSys"));
    for (bool isTried : {false, true}) {
        // Mia is put one unit ahead of the user, where the car would come to stand around her.
        Avatar()->PutTo(OwnPlayer()->ThisNode().Position() + Vector3::Forward, 0);
        Run(0.1);
        if (isTried)
            manager->PlayerTestDriveVehicle("vehicle_car", "9989", {});
        else
            manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
        Await([&] { return manager->PlayerIsEnterVehicle(); });
        const Vector3 apart = Avatar()->ThisNode().Position() - Find(Own())->ThisNode().Position();
        // The car is about twice as long as it is wide, so the distance along it is halved before
        // the larger one is taken. At x = 0.5 and z = 2 this gives 1, which is clear of the car,
        // while x = 0.5 and z = 1 gives 0.5, which is inside.
        EXPECT_GT(std::max(std::abs(apart.x), std::abs(apart.z) / 2), 0.9f)
            << isTried << " " << apart.x << " " << apart.z;
        manager->PlayerClearVehicle(0);
        Await([&] { return !Find(Own()); });
    }
}

TEST_F(VehicleRoomTest, ACarComesBesideOneThatIsThereAlready) {
    auto manager = VehicleManager::GetInstance();
    auto there = OfTheScene("vehicle_car", "there");
    there->SetPosition({6, 0, 2});
    OwnPlayer()->ThisNode().SetPosition({6, 0, 0});
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    // The other car stands 2 units ahead of the user. The new one has to find a place beside it,
    // or physics would push the two apart.
    EXPECT_GT((Find(Own())->ThisNode().Position() - there->Position()).Length(), 1.5f);
}

// The first vehicle's model takes longer to come.
TEST_F(VehicleRoomTest, TheLastOneTappedInTheBagComes) {
    auto manager = VehicleManager::GetInstance();
    // The server holds back the car's model once, so the bike that is tapped second is there
    // first.
    local.Make("content/prefab/" + engine::Device::System() + "/vehicle_car", "delay=5&times=1");
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    manager->PlayerCreateVehicleJupde("vehicle_bike", "9992");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    // Makes sure that the bike really has overtaken the car. Otherwise the rest would test
    // nothing.
    EXPECT_FALSE(ResourceManager::GetInstance()->ContainsBundle("vehicle_car"));
    const auto bike = Find(Own());
    Await([] { return ResourceManager::GetInstance()->ContainsBundle("vehicle_car"); });
    Run(0.3);
    // When the car's model finally comes, it must not replace the bike. The reference would read
    // as false if the bike had been destroyed.
    EXPECT_TRUE(bike) << "gone under its rider";
}

TEST_F(VehicleRoomTest, WhatAGameForbidsCostsNobodyTheOldOne) {
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    GameUnderWay::Begin();
    manager->PlayerCreateVehicleJupde("vehicle_bike", "9992");
    // The old car may be given up only once the new one is sure to come. Waiting for the new model
    // and a little longer covers the moment at which it would have been removed.
    Await([] { return ResourceManager::GetInstance()->ContainsBundle("vehicle_bike"); });
    Run(0.3);
    EXPECT_TRUE(manager->PlayerIsEnterVehicle());

    auto placement = Create<Node>("Placement")->Add<Vehicle::VehiclePlacement>();
    auto item = Create<BagList>();
    item->elementData = Create<ElementData>();
    item->elementData->model_prefab = "vehicle_bike";
    placement->Begin(item);
    Await([&] { return placement->Sure(); });
    Run(0.3);
    EXPECT_TRUE(manager->PlayerIsEnterVehicle()) << "gone for one that may not come";
}

TEST_F(VehicleRoomTest, ACarOfTheSceneStaysWhereItWasLeft) {
    // The taxi is built twice, here and after the user has come back to the room, as a scene does
    // when it is loaded again.
    auto build = [] { return OfTheScene("vehicle_car", "taxi"); };
    auto car = build();
    Ride("taxi", 1, 0, 0);
    Share("taxi", At(12));
    Await([&] { return std::abs(car->Position().x - 12) < 0.1f; });

    auto stranger = Create<Guest>(local.Api(), "Ola");
    stranger->Enter("moon-garden");
    Protos::SyncRequest request;
    // Ola doesn't drive the taxi, so the place she tells must be ignored. Her light switch comes
    // after it and is accepted, which shows that both have been heard.
    request.UserState.Make().Values["taxi"] = At(99);
    stranger->Send(Opcode::SyncRequest, request);
    request.UserState->Values = {{"VehiclePlayCarLight", "taxi|1"}};
    stranger->Send(Opcode::SyncRequest, request);
    Await([&] { return car->Find("Carlight")->IsActive(); }); // all before that has been heard
    const double heardAt = Clock::SinceStart();
    // A car moves towards a new place over several frames, so a wrong one would show only after a
    // moment.
    Await([&] { return Clock::SinceStart() > heardAt + 0.3; });
    EXPECT_NEAR(car->Position().x, 12, 0.1f);

    // The final place comes with the request to get out and not as a shared one. It is also what
    // the server tells whoever joins later.
    Ride("taxi", 2, 0, 14);
    Await([&] { return std::abs(car->Position().x - 14) < 0.1f; });

    RoomSync::GetInstance()->RoomLevel(); // the user leaves the room and comes back
    DestroyNow(car);
    // The room is joined before the taxi is built, so what the server told of it has to be kept
    // until the scene has it.
    Join();
    EXPECT_NEAR(build()->Position().x, 14, 0.1f);
}

TEST_F(VehicleRoomTest, WhoComesLaterSeesLightsThatAreOn) {
    auto shines = [&] { return Find(Hers()) && Find(Hers())->IsCarLightShown(); };
    Ride(Hers(), 0);
    Ride(Hers(), 1);
    Share("VehiclePlayCarLight", Hers() + "|1"); // before the car has loaded here
    Await(shines);
    RoomSync::GetInstance()->RoomLevel();
    EXPECT_FALSE(Find(Hers()));
    Join();
    Await(shines);

    // No taxi has been built in this scene yet. The switched light must be remembered for an id
    // that nothing here answers to.
    Ride("taxi", 1);
    Share("VehiclePlayCarLight", "taxi|1");
    Ride("taxi", 2);
    Await([&] { return !Avatar()->ThisNode().Parent(); });
    RoomSync::GetInstance()->RoomLevel();
    Join();
    OfTheScene("vehicle_car", "taxi");
    EXPECT_TRUE(Find("taxi")->IsCarLightShown());
}

// Mia is still there, and sees them shine.
TEST_F(VehicleRoomTest, LightsStayOnForThoseWhoComeWhenWhoeverSwitchedThemHasLeft) {
    auto manager = VehicleManager::GetInstance();
    CLoadComponent::GetInstance(); // it hears what the user is busy with
    OfTheScene("vehicle_car", "taxi");
    manager->PlayerTriggerEnterVehicleSeat(0, Find("taxi")->GetRoleIKPointColl(0));
    manager->PlayerEnterVehicle();
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    for (bool on : {true, false}) {
        // The second flag switches the lights over, so the first pass turns them on and the second
        // one off.
        Watcher::Dispatch(M::VehicleOtherhandle, false, true);
        ASSERT_EQ(Find("taxi")->IsCarLightShown(), on);
        RoomSync::GetInstance()->RoomLevel();
        Join();
        OfTheScene("vehicle_car", "taxi");
        EXPECT_EQ(Find("taxi")->IsCarLightShown(), on);
        // The user has to sit in it again for the next pass, as the switch acts on the vehicle
        // that they ride.
        manager->PlayerTriggerEnterVehicleSeat(0, Find("taxi")->GetRoleIKPointColl(0));
        manager->PlayerEnterVehicle();
        Await([&] { return manager->PlayerIsEnterVehicle(); });
    }
}

TEST_F(VehicleRoomTest, ABalloonOfTheSceneIsNotLeftInTheAir) {
    auto manager = VehicleManager::GetInstance();
    auto balloon = OfTheScene("vehicle_hotairballoon", "balloon");
    for (float height : {0.f, 20.f}) {
        manager->PlayerTriggerEnterVehicleSeat(0, Find("balloon")->GetRoleIKPointColl(0));
        manager->PlayerEnterVehicle();
        Await([&] { return manager->PlayerIsEnterVehicle(); });
        Find("balloon")->PutAt({30, height, 0}, {});
        manager->PlayerExitVehicle(2);
        Await([&] { return !manager->PlayerIsEnterVehicle(); });
        EXPECT_TRUE(IsFree());
        // Left on the ground it stays at x = 30. Left at a height of 20 it goes back to x = 0,
        // where the scene put it.
        EXPECT_NEAR(balloon->Position().x, height > 0 ? 0 : 30, 1);
    }
}

// Whoever gets out up there sends the balloon home. Whoever leaves the room can't.
TEST_F(VehicleRoomTest, WhoLeavesTheRoomLeavesNoBalloonInTheAir) {
    auto balloon = OfTheScene("vehicle_hotairballoon", "balloon");
    Ride("balloon", 1, 0, 0);
    Protos::SyncVehicle up;
    up.X = 30;
    up.Y = 20;
    Share("balloon", up.Serialize());
    Await([&] { return balloon->Position().y > 19; });
    mia->Leave();
    Await([&] { return !Avatar(); });
    // Mia sent no request to get out, so her leaving alone has to bring the balloon down.
    Await([&] { return balloon->Position().y < 3; });
    EXPECT_NEAR(balloon->Position().x, 0, 1);
}

TEST_F(VehicleRoomTest, ABoatStaysAtAPierOnItsPassengersSide) {
    auto boat = OfTheScene("vehicle_boat", "boat");
    // The floor ends at x = -100, so the boat lies one unit beyond it. Only its right side has
    // ground beside it.
    constexpr float pier = -101; // the floor begins on its right, the driver's seat is on its left
    Ride("boat", 1, 0, 0);
    Share("boat", At(pier));
    Await([&] { return std::abs(boat->Position().x - pier) < 0.1f; });
    Ride("boat", 2, 0, pier);
    Await([&] { return !Avatar()->ThisNode().Parent(); });
    // Although the driver sits on the left, she must be set down on the right, towards the floor.
    EXPECT_GT(Avatar()->ThisNode().Position().x, pier) << "its driver gets out into the water";
    const double leftAt = Clock::SinceStart();
    // This gives the boat the time in which it might still be sent home, as happens to what is
    // left in the air. Beside a pier it has to stay.
    Await([&] { return Clock::SinceStart() > leftAt + 4.5; });
    EXPECT_NEAR(boat->Position().x, pier, 0.1f);
}

TEST_F(VehicleRoomTest, WhoGetsOutAtFullSpeedSeesTheCarWhereTheOthersDo) {
    auto manager = VehicleManager::GetInstance();
    auto car = OfTheScene("vehicle_car", "taxi");
    manager->PlayerTriggerEnterVehicleSeat(0, Find("taxi")->GetRoleIKPointColl(0));
    manager->PlayerEnterVehicle();
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    // This is the place that goes out with the request, and so the one where the others see the
    // car.
    const float told = car->Position().x;
    manager->PlayerExitVehicle(0);
    // The car rolls on until the answer is there.
    car->SetPosition(car->Position() + Vector3::Right * 5);
    Await([&] { return !manager->PlayerIsEnterVehicle(); });
    // The 5 units it rolled in the meantime are taken back when the answer comes. The user has to
    // be set down beside the car there, and not where it had rolled to.
    EXPECT_NEAR(car->Position().x, told, 0.1f);
    EXPECT_LT((OwnPlayer()->ThisNode().Position() - car->Position()).Length(), 3);
}

// Others, and whoever comes later, hear of no other place.
TEST_F(VehicleRoomTest, WhoLeavesTheRoomLeavesTheCarWhereTheyLastToldOf) {
    auto car = OfTheScene("vehicle_car", "taxi");
    Ride("taxi", 1, 0, 0);
    Share("taxi", At(12));
    Await([&] { return std::abs(car->Position().x - 12) < 0.1f; });
    Share("taxi", At(20)); // at full speed
    mia->Leave();
    Await([&] { return !Avatar(); });
    // The car was still on its way from 12 to 20 when she left. There is no wait for it here, so
    // it must be put at the last told place as she goes.
    EXPECT_NEAR(car->Position().x, 20, 0.1f);
}

TEST_F(VehicleRoomTest, NobodyIsLiftedByACarThatIsLeftWhereTheyStand) {
    auto car = OfTheScene("vehicle_car", "taxi");
    Run(0.5);
    // Measured after half a second, when the figure stands on the floor, so that its own settling
    // isn't taken for a lift.
    const float height = OwnPlayer()->ThisNode().Position().y;
    Ride("taxi", 1, 0, 8);
    // The user stands at the origin, so the car ends up right around them. Once it is solid again,
    // they must not be pushed onto its roof.
    Share("taxi", At(0));
    Await([&] { return std::abs(car->Position().x) < 0.1f && Avatar()->ThisNode().Parent(); });
    Ride("taxi", 2, 0, 0);
    Await([&] { return !Avatar()->ThisNode().Parent(); });
    Run(1);
    EXPECT_NEAR(OwnPlayer()->ThisNode().Position().y, height, 0.1f);
}

// Mia sits in it before its model has come.
TEST_F(VehicleRoomTest, NobodyStandsInACarThatIsTakenOutOnThem) {
    Ride(Hers(), 0, 0, 0);
    Ride(Hers(), 1, 0, 0);
    Await([&] { return Find(Hers()) && Avatar()->ThisNode().Parent(); });
    // The car appears at x = 0, where the user stands, and is ridden at once. They have to be
    // moved sideways by more than half its width.
    EXPECT_GT(std::abs(OwnPlayer()->ThisNode().Position().x), 0.8f);
}

TEST_F(VehicleRoomTest, AnEngineStartsOnceAndACarOverTheEdgeIsGone) {
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    for (int i = 0; i < 5; ++i) // a thumb moves before the car does
        Watcher::Dispatch(M::VehicleShowmovehandle, 0.f, 0.f, 1.f, false);
    Watcher::Dispatch(M::VehicleOtherhandle, false, true);
    Await([&] { return mia->heard.contains("VehiclePlayCarLight"); });
    // Splitting at the word gives one piece more than the word occurs, so two pieces mean that the
    // engine was told exactly once. Mia hears the light after the engine, so a second one would
    // have arrived by then.
    EXPECT_EQ(engine::Split(mia->heard, "VehiclePlayCarEngine").size(), 2u) << mia->heard;

    // The floor ends at x = 100, so there is nothing below the car here. It has to be removed and
    // its driver set free, or both would fall on without end.
    Find(Own())->PutAt({300, 5, 0}, {});
    Await([&] { return !manager->PlayerIsEnterVehicle(); });
    EXPECT_FALSE(Find(Own()));
}

TEST_F(VehicleRoomTest, WhoIsTakenOutOfTheAirLeavesNothingThere) {
    auto manager = VehicleManager::GetInstance();
    for (float height : {0.f, 20.f}) {
        manager->PlayerCreateVehicleJupde("vehicle_jetpack", "9015291");
        Await([&] { return manager->PlayerIsEnterVehicle(); });
        Find(Own())->PutAt({8, height, 0}, {});
        PlayerController::GetInstance()->EndUse(); // for instance as a game begins
        EXPECT_TRUE(IsFree());
        // Left on the ground the jetpack stays, left at a height of 20 it has to go. The
        // comparison covers both passes.
        EXPECT_EQ(bool(Find(Own())), height == 0);
    }
}

TEST_F(VehicleRoomTest, WhoFallsAsleepInAJumpHasLandedForTheOthers) {
    OwnPlayer()->SwitchState(animatorStateId::jump, 0);
    OwnPlayer()->ThisNode().SetPosition({3, 1, 0});
    engine::TellPause(true);
    // The pause sends one last place. The figure hangs at a height of 1 at this moment, but the
    // others would see it there until the user returns, so it must be sent as standing on the
    // ground.
    Await([&] { return mia->positions[OwnId()].x > 2.9f; });
    EXPECT_NEAR(mia->positions[OwnId()].y, 0, 0.1f);

    auto lake = Create<Node>("Lake");
    lake->SetLayer(engine::Layers::Number("Water"));
    lake->SetPosition({9, 2, 0});
    auto face = lake->Add<engine::BoxCollider>();
    face->SetSize({4, 0.02f, 4});
    face->SetTrigger(true);
    OwnPlayer()->SwitchState(animatorStateId::jump, 0);
    OwnPlayer()->ThisNode().SetPosition({9, 3, 0});
    engine::TellPause(true);
    Await([&] { return mia->positions[OwnId()].x > 8.9f; });
    // The surface is at 2 and the floor at 0. The figure should be told about one unit below the
    // surface, so that it is in the water without lying on the ground.
    EXPECT_NEAR(mia->positions[OwnId()].y, 1, 0.2f) << "nobody sleeps at the bottom of a lake";
}

TEST_F(VehicleRoomTest, WithARodNobodyGetsIn) {
    auto manager = VehicleManager::GetInstance();
    CLoadComponent::GetInstance(); // it hears what the user is busy with
    OfTheScene("vehicle_car", "car");
    manager->PlayerTriggerEnterVehicleSeat(0, Find("car")->GetRoleIKPointColl(0));
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::Fishing);
    manager->PlayerEnterVehicle();
    const double askedAt = Clock::SinceStart();
    // A refusal has no visible sign, so the test waits long enough for the server to have granted
    // the seat.
    Await([&] { return Clock::SinceStart() > askedAt + 0.3; });
    EXPECT_FALSE(manager->PlayerIsEnterVehicle()) << "the rod would keep the stick";
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
    // The seat that was offered before still stands, so it needs no new offer once the rod is put
    // away.
    manager->PlayerEnterVehicle();
    Await([&] { return manager->PlayerIsEnterVehicle(); });
}

// What others told while the link was broken isn't told again.
TEST_F(VehicleRoomTest, AfterABrokenLinkAllStandsWhereOthersSeeIt) {
    auto taxi = OfTheScene("vehicle_car", "taxi");
    Ride("taxi", 1, 0, 0);
    Share("taxi", At(12));
    Await([&] { return std::abs(taxi->Position().x - 12) < 0.1f; });
    Ride("taxi", 2, 0, 12);
    Ride(Hers(), 0);
    Await([&] { return bool(Find(Hers())); });

    // This is what the server tells after a reconnection. The taxi isn't in it, so it has to go
    // back to x = 0, and Mia's own id now stands for a bike instead of a car.
    auto room = Create<Protos::RoomInfo>(); // the taxi went home, and she has taken another one
    room->Users.emplace_back().UserInfo.Make().UserId = mia->id;
    auto& hers = room->Vehicles.emplace_back();
    hers.VehicleId = Hers();
    hers.UserId = mia->id;
    hers.Data["VehicleName"] = "vehicle_bike";
    VehicleManager::GetInstance()->RoomJoinOk(room, true);
    EXPECT_NEAR(taxi->Position().x, 0, 0.1f);
    // The old car has the same id, so finding it isn't enough. The name shows when the new model
    // has taken its place.
    Await([&] { return Find(Hers()) && Find(Hers())->mVehicleName == "vehicle_bike"; });
}

// People are put on their seats before the cars of the room are told.
TEST_F(VehicleRoomTest, WhoGotOutMeanwhileStaysWhereTheySitNow) {
    OfTheScene("vehicle_car", "taxi");
    Ride("taxi", 1);
    Await([&] { return bool(Avatar()->ThisNode().Parent()); });
    auto bench = Create<Node>("bench");
    // Mia already sits on a bench here, while she was last heard of in the taxi. Emptying the taxi
    // must not pull her off it.
    Avatar()->ThisNode().SetParent(bench, Keep::LocalPlace);
    auto room = Create<Protos::RoomInfo>();
    room->Users.emplace_back().UserInfo.Make().UserId = mia->id;
    auto& taxi = room->Vehicles.emplace_back();
    taxi.VehicleId = "taxi";
    taxi.Passengers.emplace_back().UserId = "9"; // a passenger whose link is gone
    VehicleManager::GetInstance()->RoomJoinOk(room, false);
    EXPECT_EQ(Avatar()->ThisNode().Parent(), bench);
    // The one passenger named is nobody this room knows, so the taxi has no driver and counts as
    // parked.
    EXPECT_EQ(Find("taxi")->VehicleState(), VehicleBase::Parked);
}

TEST_F(VehicleRoomTest, ABrokenLinkPutsNobodyBackWhoAskedToGetOut) {
    auto manager = VehicleManager::GetInstance();
    CLoadComponent::GetInstance(); // it hears what the user is busy with
    OfTheScene("vehicle_car", "car");
    auto askToGetIn = [&] {
        manager->PlayerTriggerEnterVehicleSeat(0, Find("car")->GetRoleIKPointColl(0));
        manager->PlayerEnterVehicle();
    };
    askToGetIn();
    Await([&] { return manager->PlayerIsEnterVehicle(); });

    // The room goes on naming the user as a passenger in all three cases. What differs is only
    // what they asked for last.
    auto room = Create<Protos::RoomInfo>();
    auto& car = room->Vehicles.emplace_back();
    car.VehicleId = "car";
    car.Passengers.emplace_back().UserId = OwnId();
    auto sitsAfterBrokenLink = [&] {
        manager->PlayerClearVehicle(0); // as whenever a link breaks
        manager->RoomJoinOk(room, false);
        return manager->PlayerIsEnterVehicle();
    };
    EXPECT_TRUE(sitsAfterBrokenLink());
    // The answer to this request can't come any more once the link breaks, so the wish itself has
    // to be remembered.
    manager->PlayerExitVehicle(0);
    EXPECT_FALSE(sitsAfterBrokenLink());
    askToGetIn();
    EXPECT_TRUE(sitsAfterBrokenLink()) << "they have changed their mind";
}

// Otherwise it stays theirs, or the drive never ends.
TEST_F(VehicleRoomTest, WhatIsOnlyTriedGoesHoweverTheDriveEnds) {
    auto manager = VehicleManager::GetInstance();
    CLoadComponent::GetInstance(); // it hears what the user is busy with
    engine::BuildTemplate("UI/Common/UILoading", UiRoots::At("UGUI/UILayerSys"));
    auto begin = [&] { manager->PlayerTestDriveVehicle("vehicle_car", "9989", {}); };
    begin();
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    // The car is already ridden here. The drive ends at once, without an answer from the server,
    // and the car goes with it.
    PlayerController::GetInstance()->EndUse(); // for instance as a game begins
    EXPECT_FALSE(Find(Own()) || manager->IsTestDrive());

    begin();
    // Waits until the car exists but not until the user sits in it, so the drive is broken off
    // between the two.
    Await([&] { return manager->GetHasCreateVehicle(); });
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::Fishing);
    Await([&] { return !manager->IsTestDrive(); });
    EXPECT_FALSE(Find(Own()) || manager->GetHasCreateVehicle());
    // The user still fishes, so a new test drive must not even begin. It is refused on the spot,
    // hence no wait.
    begin();
    EXPECT_FALSE(manager->IsTestDrive());
}

// Two cars in each other would be thrown out of the world.
TEST_F(VehicleRoomTest, ATestDriveBeginsBesideWhoeverIsThere) {
    auto manager = VehicleManager::GetInstance();
    engine::BuildTemplate("UI/Common/UILoading", UiRoots::At("UGUI/UILayerSys"));
    // Mia's car stands at x = 0, right where the user is, so the test drive has to look for
    // another place.
    Ride(Hers(), 0, 0, 0);
    Await([&] { return bool(Find(Hers())); });
    manager->PlayerTestDriveVehicle("vehicle_car", "9989", {});
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    EXPECT_GT((Find(Own())->ThisNode().Position() - Find(Hers())->ThisNode().Position()).Length(),
              2);
}

TEST_F(VehicleRoomTest, WhoStandsOnACarBeginsTheirTestDriveBesideIt) {
    auto manager = VehicleManager::GetInstance();
    engine::BuildTemplate("UI/Common/UILoading", UiRoots::At("UGUI/UILayerSys"));
    OfTheScene("vehicle_car", "car");
    // A trigger, on which nobody stands.
    auto zone = Create<Node>("Zone")->Add<engine::BoxCollider>();
    zone->SetSize({20, 1, 20});
    zone->SetTrigger(true);
    // The user stands on the car's roof. The new car has to come beside the old one and on the
    // floor, so neither the roof nor the trigger may be taken for its ground.
    OwnPlayer()->ThisNode().SetPosition({0, 1.5f, 0});
    manager->PlayerTestDriveVehicle("vehicle_car", "9989", {});
    Await([&] { return bool(Find(Own())); });
    const Vector3 place = Find(Own())->ThisNode().Position();
    EXPECT_GT(std::abs(place.x), 2);
    EXPECT_LT(place.y, 0.3f);
}

TEST_F(VehicleRoomTest, ABalloonRisesFromBesideAStepAndABench) {
    struct Solid {
        Vector3 size, place;
    };
    // The step begins at x = 0.3 and is 0.3 high, and the bench begins at about x = 0.21 with a
    // seat at 0.5. The user stands at the origin, so a basket placed right there would reach into
    // either and be held down.
    const std::vector<Solid> step{{{10, 0.3f, 8}, {5.3f, 0.15f, 0}}},
        bench{{{0.58f, 0.5f, 1.7f}, {0.5f, 0.25f, 0.3f}},
              {{0.18f, 0.45f, 1.7f}, {0.78f, 0.72f, 0.3f}}};
    auto manager = VehicleManager::GetInstance();
    for (const auto& thing : {step, bench}) {
        auto node = Create<Node>("Thing");
        for (const Solid& solid : thing) {
            auto part = Create<Node>("Part", node)->Add<engine::BoxCollider>();
            part->SetSize(solid.size);
            part->ThisNode().SetPosition(solid.place);
        }
        OwnPlayer()->ThisNode().SetPosition({});
        manager->PlayerCreateVehicleJupde("vehicle_hotairballoon", "9990");
        Await([&] { return manager->PlayerIsEnterVehicle(); });
        Watcher::Dispatch(M::VehicleShowmovehandle, 0.f, 0.f, 1.f, false);
        // Rising above 1 shows that nothing holds the basket. That it was created alone wouldn't
        // tell.
        Await([&] { return Find(Own())->ThisNode().Position().y > 1; });
        manager->PlayerClearVehicle(0);
        // The balloon has to be gone and the user free before the next obstacle is built around
        // the same place.
        Await([&] { return !Find(Own()) && IsFree(); });
        Destroy(node);
    }
}

TEST_F(VehicleRoomTest, OnlyWhatFitsIsTakenOutInACabin) {
    auto cabin = Create<Node>("Cabin");
    for (Vector3 side :
         {Vector3(0.75f, 0.4f, 0), Vector3(-0.75f, 0.4f, 0), Vector3(0, -0.05f, 0)}) {
        auto part = Create<Node>("Part", cabin)->Add<engine::BoxCollider>();
        // The part in the middle is the floor, the other two are walls. The walls' inner faces are
        // at -0.7 and 0.7, which leaves 1.4 between them.
        part->SetSize(side.x == 0 ? Vector3(1.4f, 0.1f, 1.4f) : Vector3(0.1f, 0.8f, 1.4f));
        part->ThisNode().SetLocalPosition(side);
    }
    cabin->SetPosition({0, 20, 0});
    OwnPlayer()->ThisNode().SetParent(cabin);
    OwnPlayer()->ThisNode().SetLocalPosition({});
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    // A refusal gives no sign of its own, so the test waits until the car's model has certainly
    // come before it checks that no car was created.
    AwaitModel("vehicle_car");
    EXPECT_FALSE(manager->GetHasCreateVehicle());
    manager->PlayerCreateVehicleJupde("vehicle_jetpack", "9015291");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
}

TEST_F(VehicleRoomTest, InANarrowLaneOneTakesThePlaceOfAnother) {
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleJupde("vehicle_car", "9989");
    Await([&] { return manager->PlayerIsEnterVehicle(); });
    // The walls' inner faces are at -1.2 and 1.2, which leaves a lane 2.4 wide. The boat finds no
    // room beside the car, so it has to count the car's own place as free.
    for (float side : {-1.3f, 1.3f}) {
        auto wall = Create<Node>("Wall")->Add<engine::BoxCollider>();
        wall->SetSize({0.2f, 2, 30});
        wall->ThisNode().SetPosition({side, 1, 0});
    }
    manager->PlayerCreateVehicleJupde("vehicle_boat", "9988");
    Await([&] { return manager->GetHasCreateVehicle("vehicle_boat"); });
}

TEST_F(VehicleRoomTest, WhatCantBeShownIsNoLongerToBePlaced) {
    AllowErrors("vehicle_nowhere");
    auto placement = Create<Node>("Placement")->Add<Vehicle::VehiclePlacement>();
    bool hasFailed = false;
    placement->failed.Add([&] { hasFailed = true; });
    auto item = Create<BagList>();
    item->elementData = Create<ElementData>();
    item->elementData->model_prefab = "vehicle_nowhere";
    placement->Begin(item);
    // A model that can't be loaded has to be reported, or whoever began the placement would wait
    // for it without end.
    Await([&] { return hasFailed; });
}

TEST_F(VehicleRoomTest, WhoWasRefusedMayTryAgain) {
    auto manager = VehicleManager::GetInstance();
    manager->PlayerCreateVehicleRequest("vehicle_car", "9989", {0, 0.1f, 0}, {});
    // The refusal is handed over directly, so its effect can be checked in the next line. It must
    // clear the wish completely, because one that is left over would block the second try.
    manager->PlayerVehicleResponse(1, Own());
    EXPECT_FALSE(manager->GetHasCreateVehicle());
    EXPECT_TRUE(IsFree());
    manager->PlayerCreateVehicleRequest("vehicle_car", "9989", {0, 0.1f, 0}, {});
    Await([&] { return manager->PlayerIsEnterVehicle(); });
}

// A model may take seconds to come.
TEST_F(VehicleRoomTest, WhoIsBusyByTheTimeTheCarComesIsNotPutIntoIt) {
    auto manager = VehicleManager::GetInstance();
    CLoadComponent::GetInstance(); // it hears what the user is busy with
    manager->PlayerCreateVehicleRequest("vehicle_car", "9989", {0, 0.1f, 0}, {});
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::RideTake);
    // The car still comes, since it was asked for. Only the step that would put the user into it
    // has to look again at what they are doing by then.
    Await([&] { return bool(Find(Own())); });
    const double thereAt = Clock::SinceStart();
    Await([&] { return Clock::SinceStart() > thereAt + 0.3; });
    EXPECT_FALSE(manager->PlayerIsEnterVehicle()) << "on the horse and in the car";
}
