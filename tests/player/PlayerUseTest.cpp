// Whatever has the user's avatar gives it back as it was, also to the next one who takes it. Meanwhile nothing else of the
// room moves it.
#include "components/CLoadComponent.h"
#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/motion/FlyPathComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/HuaTiPathPoint.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/RopeCorpComponent.h"
#include "components/rides/TakeRideComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "components/sport/SkierController.h"
#include "interaction/DoubleInteraction.h"
#include "player/PlayerGameComponentManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "scene/document/BuildsData.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

#include <algorithm>

using Vehicle::VehicleManager;
using M = MessageTypes;

namespace {

constexpr const char* Bench =
    R"({"componentkey":"SingPersonActionSave","personLimits":1,"BinderActionLists":[
        {"LocalPosition":{"x":0,"y":0.1,"z":0},"endLocalPosition":{"x":0,"y":0,"z":0.6},"actionDesc":"sitdown"}]})";
constexpr const char* Horse =
    R"({"componentkey":"TakeRideSave","rideLocalPoint":{"y":0.26},"speedMax":20,"addspeed":10,"swerveRadio":5,
        "takeRideAnimatorSegments":[{"arrivespeed":0},{"arrivespeed":20}]})";

class PlayerUseTest : public NetworkTest {
protected:
    PlayerUseTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                                   "AniController");
        CLoadComponent::GetInstance(); // hears what the user is busy with
        player = StandOnFloor("FE_standard");
        player->ThisNode().Add<PlayerGameComponentManager>()->Init(player);
        Watcher::On(M::movehandle, stick_);
        Connect();
    }
    ~PlayerUseTest() override { Watcher::Off(M::movehandle, stick_); }

    static Ref<Node> Thing(const Ref<Node>& node, Vector3 at, const std::string& component) {
        auto record = Create<BuildsData>();
        record->guid = node->Name();
        record->pos = Format("{0},{1},{2}", at.x, at.y, at.z);
        record->objcomponents = {
            R"({"componentkey":"BoxExtendSave","LocalScale":{"x":4,"y":4,"z":4}})",
            R"({"componentkey":"IconPositonSave"})", component};
        node->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
        return node;
    }
    static void Stick(float x, float y) { Watcher::Dispatch(M::movehandle, x, y); }
    void StandAt(Vector3 place) const {
        player->ThisNode().SetPosition(place);
        player->ThisNode().SetAngles({});
    }
    testing::AssertionResult IsFree() const {
        if (!controller->IsContorl)
            return testing::AssertionFailure() << "nobody steers it";
        if (player->ThisNode().Parent())
            return testing::AssertionFailure() << "it hangs on something";
        if (!player->HasBody() || !player->IsEnabled())
            return testing::AssertionFailure() << "it has no body";
        if (CLoadComponent::GetInstance()->IsInteraction_ing() ||
            *TriggerExtendComponent::isInteractionState)
            return testing::AssertionFailure() << "they are still busy";
        return testing::AssertionSuccess();
    }

    Ref<PlayerController> controller = PlayerController::GetInstance();
    Ref<Player> player;

private:
    Callback<float, float> stick_{controller, &PlayerController::SetInput};
};

// One of everything that takes the avatar, far from each other.
class EachBesideEachTest : public PlayerUseTest {
protected:
    struct Use {
        const char* name;
        std::function<void()> begin;
    };
    std::vector<Use> All() {
        AllowErrors("fishing_rod"); // nobody sends its model
        AllowErrors("CFG_Vantor_vehicle");
        auto bench = Thing(Create<Node>("bench"), {10, 0, 0}, Bench);
        auto horse = Thing(engine::BuildTemplate("Model/horse"), {20, 0, 0}, Horse);
        auto tyre = Thing(Create<Node>("tyre"), {30, 1, 0},
                          R"({"componentkey":"OBIRopeSave","datas":[{"size":0.1}]})");
        auto hoop = Thing(Create<Node>("hoop"), {-10, 0, 0},
                          R"({"componentkey":"BasketBallSave","targetPoint3fen":{"y":2}})");
        auto ladder = Made<LadderComponent, ObjComponentConfig::LadderComponentData>(
            {-20, 0, 0}, [](auto& data) { data.endpos = {0, 3, 0}; });
        auto rocket = Made<FlyPathComponent, ObjComponentConfig::FlyPathComponentData>(
            {-30, 0, 0}, [](auto& data) {
                data.endpos = "0,3,20";
                data.flyspeed = "0.5";
                data.power = "0";
            });
        auto slide = Create<Node>("slide");
        for (int i = 0; i < 8; ++i) {
            auto marker = Create<Node>("marker", slide);
            marker->SetPosition({0, 8 - float(i), -30 + float(i)});
            marker->Add<engine::BoxCollider>();
        }
        auto slides = slide->Add<HuaTi>();
        auto car = engine::BuildTemplate("Model/vehicle_car");
        car->SetName("vehicle_car");
        car->SetPosition({0, 0, 20});
        car->Add<SceneElement>()->guid = "car";
        VehicleManager::RoomCreateVehicle(*car->Get<SceneElement>());
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = "uid1";
        AiController::GetInstance()->CreateRoomUser(record, false);
        auto other = AiController::GetInstance()->GetAi("uid1");
        other->Get<engine::Animator>()->SetGraph(
            *engine::FindAsset<engine::AnimatorGraph>("person"));
        other->ThisNode().SetPosition({0, 0, 3});

        return {
            {"bench", [=] { bench->Get<SingPersonActionComponent>()->Use(true); }},
            {"horse", [=] { horse->Get<TakeRideComponent>()->Play(); }},
            {"car",
             [=] {
                 auto manager = VehicleManager::GetInstance();
                 manager->PlayerTriggerEnterVehicleSeat(
                     0, manager->Find("car")->GetRoleIKPointColl(0));
                 manager->PlayerEnterVehicle();
                 for (int answers = 0; answers < 3; ++answers) // also to what was asked before
                     manager->PlayerVehicleResponse(0, "car");
             }},
            {"ladder", [=] { ladder->OnClickComponent(true); }},
            {"rocket", [=, this] { rocket->TriggerGObj(&player->ThisNode(), {}); }},
            {"slide", [=] { slides->Ride(slide->Child(0)->Get<HuaTiPathPoint>()); }},
            {"swing", [=] { tyre->Get<RopeCorpComponent>()->Play(); }},
            {"rod",
             [=, this] {
                 FishingBinderComponent::InitObject(
                     R"({"fishingItems":[{"desc":"fishing_rod","nodetype":1}]})", "7", player);
             }},
            {"ball", [=] { hoop->Get<BasketBallBinderComponent>()->Play(); }},
            {"skis",
             [=, this] {
                 if (player->HasBody()) // else the slope lets them be
                     SkierController::Make(*player)->EnableControl(true, player);
             }},
            {"hug",
             [=] {
                 DoubleInteraction::GetInstance()->SendAction(DoubleAction::Hug1, other);
                 Protos::SendPlayerInter yes;
                 yes.SendUserID = "uid1";
                 yes.BeinterUserID = OwnId();
                 yes.Type = 1;
                 SharedKeys::Tell("PushDoublePersonAction", yes.Serialize(), {"uid1", false});
             }},
        };
    }

private:
    template <class T, class Data, class Set>
    static Ref<T> Made(Vector3 at, Set set) {
        auto node = Create<Node>("thing");
        node->SetPosition(at);
        auto data = Create<Data>();
        set(*data);
        auto made = node->Add<T>();
        made->Init(data);
        return made;
    }
};

} // namespace

// One begins out of a jump, with a thumb on the stick, another one takes over, and both end: the avatar, small from a
// cake, stands on the ground and walks on.
TEST_F(EachBesideEachTest, GivesTheAvatarBackAsItWas) {
    const auto uses = All();
    player->size = 0.5f;
    for (const Use& first : uses)
        for (const Use& second : uses) {
            SCOPED_TRACE(Format("{0}, then {1}", first.name, second.name));
            StandAt({0, 0.02f, 0});
            player->ThisNode().SetLocalScale(Vector3::One * player->size);
            Run(0.1);
            player->Jump();
            Run(0.1);
            Stick(0, 0.3f);
            first.begin();
            Run(0.2);
            Stick(0, 0.31f); // it trembles
            Run(0.1);
            EXPECT_FALSE(IsFree()) << "it doesn't begin";
            second.begin();
            Run(0.2);
            EXPECT_FALSE(IsFree()) << "the second one doesn't";
            controller->EndUse();
            Stick(0, 0);
            Run(1.5);
            ASSERT_TRUE(IsFree());
            Node& avatar = player->ThisNode();
            EXPECT_NEAR(avatar.Position().y, 0, 0.1f);
            EXPECT_NEAR(avatar.LocalScale().y, 0.5f, 0.001f);
            Vector3 from = avatar.Position();
            Run(0.1);
            EXPECT_LT((avatar.Position() - from).Length(), 0.02f) << "something still moves it";
            Stick(0, 1);
            Run(0.3);
            float walked = (avatar.Position() - from).Length();
            EXPECT_TRUE(walked > 0.1f && walked < 1) << walked;
            Stick(0, 0);
        }
}

TEST_F(PlayerUseTest, NothingOfTheRoomTakesWhoSitsOrRides) {
    Thing(engine::BuildTemplate("Model/horse"), {}, Horse);
    Thing(Create<Node>("bench"), {0, 0, -20}, Bench);
    const char* trap =
        R"({"componentkey":"TrapComponent","isInstance":true,"collidertrigger":1,"istrigger":"1",
            "colliderboxpos":"0,0.6,0","colliderboxscale":"2,1.2,1.4"})";
    const char* spring =
        R"({"componentkey":"SpringComponent","isInstance":true,"collidertrigger":1,"istrigger":"1",
            "colliderboxpos":"0,0.75,0","colliderboxscale":"4,1.5,2","getspringdir":1,"springpower":"8"})";
    const char* rocket =
        R"({"componentkey":"FlyPathComponent","isInstance":true,"collidertrigger":1,"istrigger":"1",
            "colliderboxpos":"0,0.8,0","colliderboxscale":"4,1.6,1","startpos":"0,2.6,0","endpos":"-9,2.4,-9.4",
            "flyspeed":"0.3","power":"0.2"})";
    Thing(Create<Node>("trap"), {0, 0, 5}, trap);
    Thing(Create<Node>("spring"), {0, 0, 8}, spring);
    Thing(Create<Node>("rocket"), {0, 0, 11}, rocket);
    auto horse = Node::FindInWorld("horse");
    horse->Get<TakeRideComponent>()->Play();
    Run(0.3);
    Vector3 seat = player->ThisNode().Position() - horse->Position();
    Stick(0, 1);
    for (int i = 0; i < 500 && horse->Position().z < 14; ++i) {
        Run(0.02);
        ASSERT_LT((player->ThisNode().Position() - horse->Position() - seat).Length(), 0.5f)
            << "torn off at " << horse->Position().z;
    }
    Stick(0, 0);
    EXPECT_GT(horse->Position().z, 13);
    Run(1);
    Watcher::Dispatch(M::getoffCar);
    for (int i = 0; i < 50; ++i) {
        Run(0.02);
        ASSERT_LT(player->ThisNode().Position().y, 1.6f) << "thrown after the ride";
    }

    Node::FindInWorld("bench")->Get<SingPersonActionComponent>()->Use(true);
    Run(0.5);
    Thing(Create<Node>("another rocket"), {0, 0, -19.8f}, rocket);
    Run(1);
    EXPECT_NEAR(player->ThisNode().Position().z, -20, 0.1f);
}

// The landing would choose the clip, and the speed outlive the use.
TEST_F(EachBesideEachTest, WhatTakesThemOutOfAJumpEndsIt) {
    const auto uses = All();
    for (auto [name, clip] : {std::pair{"bench", "sitdown"}, {"hug", "invertFront_Hug1"}}) {
        StandAt({0, 0.02f, 0});
        Run(0.2);
        player->Jump();
        Run(0.1);
        std::ranges::find(uses, std::string_view(name), &Use::name)->begin();
        Run(1);
        EXPECT_EQ(player->curClipname, clip);
        controller->EndUse();
        for (int i = 0; i < 30; ++i) {
            Run(0.02);
            EXPECT_LT(player->ThisNode().Position().y, 0.1f) << "a hop after the " << name;
        }
    }
}
