// Whatever has the user's avatar gives it back as it was, also to the next one who takes it. Meanwhile nothing else of the
// room moves it.
#include "components/CLoadComponent.h"
#include "components/boards/BoardPlace.h"
#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/motion/FlyPathComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/HuaTiPathPoint.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/RopeCorpComponent.h"
#include "components/rides/RoleInObjectSyncManager.h"
#include "components/rides/TakeRideComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "components/sport/BasketBallBinderComponent.h"
#include "components/sport/SkierController.h"
#include "interaction/DoubleActionInviteUI.h"
#include "interaction/DoubleInteraction.h"
#include "player/PlayerGameComponentManager.h"
#include "player/PlayerSet.h"
#include "player/actions/AniController.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/SharedKeys.h"
#include "scene/document/BuildsData.h"
#include "tests/components/Downloaded.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tests/web/TestServer.h"
#include "ui/stack/RoomButtons.h"
#include "vehicles/VehicleBase.h"
#include "vehicles/VehicleManager.h"

#include <algorithm>
#include <atomic>

using Vehicle::VehicleManager;
using M = MessageTypes;

namespace {

// A component in the form in which a room's record holds it. Its clip, "sitdown", is the one that
// the test of jumps expects to see.
constexpr const char* Bench =
    R"({"componentkey":"SingPersonActionSave","personLimits":1,"BinderActionLists":[
        {"LocalPosition":{"x":0,"y":0.1,"z":0},"endLocalPosition":{"x":0,"y":0,"z":0.6},"actionDesc":"sitdown"}]})";
constexpr const char* Horse =
    R"({"componentkey":"TakeRideSave","rideLocalPoint":{"y":0.26},"speedMax":20,"addspeed":10,"swerveRadio":5,
        "takeRideAnimatorSegments":[{"arrivespeed":0},{"arrivespeed":20}]})";

// Puts the user's own avatar on a floor, connected and sending its position, and steers it as the
// joystick does: Stick dispatches movehandle, which reaches PlayerController::SetInput. The tests
// let something take the avatar, end that with EndUse and ask IsFree whether everything was given
// back.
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
        // IsFree later looks for the player in this list, since a use may take it out and has to
        // put it back.
        PlayerSync::Instance()->AddSyncPosition(player);
    }
    // Off gets the same callback object as On did, which is why it is kept as a member.
    ~PlayerUseTest() override { Watcher::Off(M::movehandle, stick_); }

    // Gives a node its component by way of a SceneElement and a record, as a room's things have
    // it. The name of the node becomes the guid, so messages about "bench" or "horse" find the
    // thing by it, and names have to differ within a test.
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
    // The turn is reset with the place, so that no test inherits the direction in which the last
    // use left the avatar.
    void StandAt(Vector3 place) const {
        controller->SetRolePosition(place);
        controller->SetRoleEuler({});
    }
    // Names the first thing that is still not as it was. The tests also use it the other way
    // round: while a use goes on it must be false, which shows that the use has really begun. The
    // clips of landing are allowed, as the avatar may just have come down.
    testing::AssertionResult IsFree() const {
        if (!controller->IsContorl)
            return testing::AssertionFailure() << "nobody steers it";
        if (player->ThisNode().Parent())
            return testing::AssertionFailure() << "it hangs on something";
        if (!player->HasBody() || !player->IsEnabled())
            return testing::AssertionFailure() << "it has no body";
        if (CLoadComponent::GetInstance()->IsInteraction_ing())
            return testing::AssertionFailure() << "they are still busy";
        if (player->curClipname != "idle" && !player->curClipname.starts_with("jumpfall"))
            return testing::AssertionFailure() << "it looks as at " << player->curClipname;
        if (!PlayerSync::Instance()->ContainsSyncPositionBase(player))
            return testing::AssertionFailure() << "the others don't see it walk";
        return testing::AssertionSuccess();
    }

    Ref<PlayerController> controller = PlayerController::GetInstance();
    Ref<Player> player;

private:
    // Its initializer reads controller, so it has to be declared after it.
    Callback<float, float> stick_{controller, &PlayerController::SetInput};
};

// One of everything that takes the avatar, far from each other.
class EachBesideEachTest : public PlayerUseTest {
protected:
    // A use without a thing, such as the rod, the skis or a hug, can't be switched off with a
    // node, and the test of that passes it over.
    struct Use {
        const char* name;
        std::function<void()> begin;
        Ref<Node> thing = {}; // of the room
    };
    // Builds the things and returns how each use begins. The functions hold their references by
    // value, so they work after this method has returned. Each call builds everything anew, so a
    // test calls it once and keeps the list if it needs it again.
    std::vector<Use> All() {
        HaveDownloaded("fishing_rod", "templates/Model/fishing_rod.yaml");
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
        // The markers go down from (0, 8, -30) to (0, 1, -23), one lower and one further each
        // time.
        for (int i = 0; i < 8; ++i) {
            auto marker = Create<Node>("marker", slide);
            marker->SetPosition({0, 8 - float(i), -30 + float(i)});
            marker->Add<engine::BoxCollider>();
        }
        // The markers get no HuaTiPathPoint here, yet the ride below asks the first one for it. So
        // HuaTi is added when all of them are in place.
        auto slides = slide->Add<HuaTi>();
        auto car = engine::BuildTemplate("Model/vehicle_car");
        car->SetName("vehicle_car");
        car->SetPosition({0, 0, 20});
        // The manager finds the car by this guid, and the answers to entering it name the same
        // one, so it is set before the vehicle is created from the element.
        car->Add<SceneElement>()->guid = "car";
        VehicleManager::RoomCreateVehicle(*car->Get<SceneElement>());
        // The two others have fixed parts: uid1 answers what the user asks, and uid2 is the one
        // who invites the user.
        auto other = Come("uid1", {0, 0, 3});
        Come("uid2", {0, 0, -3});

        return {
            {"bench", [=] { bench->Get<SingPersonActionComponent>()->Use(true); }, bench},
            {"horse", [=] { horse->Get<TakeRideComponent>()->Play(); }, horse},
            {"car",
             [=] {
                 auto manager = VehicleManager::GetInstance();
                 // Choosing the seat and entering it only ask for it. The test then plays the
                 // answer itself.
                 manager->PlayerTriggerEnterVehicleSeat(
                     0, manager->Find("car")->GetRoleIKPointColl(0));
                 manager->PlayerEnterVehicle();
                 for (int answers = 0; answers < 3; ++answers) // also to what was asked before
                     manager->PlayerVehicleResponse(0, "car");
             },
             car},
            {"ladder", [=] { ladder->OnClickComponent(true); }, &ladder->ThisNode()},
            {"rocket", [=, this] { rocket->TriggerGObj(&player->ThisNode(), {}); },
             &rocket->ThisNode()},
            {"slide", [=] { slides->Ride(slide->Child(0)->Get<HuaTiPathPoint>()); }, slide},
            {"swing", [=] { tyre->Get<RopeCorpComponent>()->Play(); }, tyre},
            {"rod",
             [=, this] {
                 FishingBinderComponent::InitObject(
                     R"({"fishingItems":[{"desc":"fishing_rod","nodetype":1}]})", "7", player);
             }},
            {"ball", [=] { hoop->Get<BasketBallBinderComponent>()->Play(); }, hoop},
            {"skis",
             [=, this] {
                 if (player->HasBody()) // without a body the slope lets them be
                     SkierController::Make(*player)->EnableControl(true, player);
             }},
            {"hug", [=] { Ask(DoubleAction::Hug1, other); }},
            {"carries", [=] { Ask(DoubleAction::BackHuman, other); }},
            {"carried",
             [] {
                 // The invitation arrives as a message and is accepted on its card. Whether a card
                 // appears depends on what the user is doing just then, hence the two ways on.
                 Hear(Invited, DoubleAction::BackHuman, "uid2");
                 auto card = Node::FindBehaviours<DoubleActionInviteUI>();
                 if (!card.empty() && card.front()->ThisNode().IsActive())
                     card.front()->OnYes();
                 else // the user is busy, which the other one takes note of
                     Hear(Closed, DoubleAction::BackHuman, "uid2");
             }},
        };
    }

    // The number of a step is sent as the message's Type, so the order here is part of what is
    // sent: Invited is 0, Accepted 1 and Closed 2.
    enum Step { Invited, Accepted, Closed };
    // Lets a message about an action for two arrive as if another user had sent it to this one.
    static void Hear(Step step, DoubleAction kind, const std::string& from) {
        Protos::SendPlayerInter message;
        message.SendUserID = from;
        message.BeinterUserID = OwnId();
        message.ActionType = int(kind);
        message.Type = step;
        SharedKeys::Tell("PushDoublePersonAction", message.Serialize(), {from, false});
    }
    // The answer comes at once and always from uid1, so other has to be that avatar.
    static void Ask(DoubleAction kind, const Ref<Ai>& other) {
        DoubleInteraction::GetInstance()->SendAction(kind, other);
        Hear(Accepted, kind, "uid1");
    }

private:
    // Lets another user enter by the same kind of record as the room gives. The data is packed
    // twice: the user's data is a serialized text among the values of Ext, which is serialized in
    // its turn.
    static Ref<Ai> Come(const std::string& id, Vector3 place) {
        auto record = Create<Protos::RoomUserInfo>();
        record->UserInfo.Make().UserId = id;
        Protos::UserInfoExt ext; // with a name and no picture
        ext.Values["userData"] = Protos::UserDataBase().Serialize();
        record->UserInfo->Ext = ext.Serialize();
        AiController::GetInstance()->CreateRoomUser(record, false);
        auto ai = AiController::GetInstance()->GetAi(id);
        // The test sets the graph itself. Without one there would be no states for the tests to
        // read from this animator.
        ai->Get<engine::Animator>()->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        ai->playerSet = ai->ThisNode().Add<PlayerSet>();
        ai->ThisNode().SetPosition(place);
        return ai;
    }
    // For components that get their data as an object and not as JSON. The node is in its place
    // and set has changed the data before Init sees either; what set leaves alone keeps its
    // default.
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
    // With 13 uses there are 169 pairs, each use also following itself. All of them share one
    // avatar and one set of things, so whatever a pair leaves behind would show in the next one.
    const auto uses = All();
    player->size = 0.5f;
    for (const Use& first : uses)
        for (const Use& second : uses) {
            SCOPED_TRACE(Format("{0}, then {1}", first.name, second.name));
            StandAt({0, 0.02f, 0});
            // The scale is set anew for each pair, so that a wrong one is reported only for the
            // pair that caused it.
            player->ThisNode().SetLocalScale(Vector3::One * player->size);
            Run(0.1);
            player->Jump();
            Run(0.1);
            // The stick is held from before the first use until after the end of the second.
            // Neither the held direction nor its small change to 0.31 may free the avatar.
            Stick(0, 0.3f);
            first.begin();
            Run(0.2);
            Stick(0, 0.31f); // it trembles
            Run(0.1);
            EXPECT_FALSE(IsFree()) << "it doesn't begin";
            second.begin();
            Run(0.2);
            EXPECT_FALSE(IsFree()) << "the second one doesn't";
            // One call has to end whatever is going on, without being told which of the two it is.
            controller->EndUse();
            Stick(0, 0);
            Run(1.5);
            // Stops the whole test, because the pairs after it would start from an avatar that
            // isn't free.
            ASSERT_TRUE(IsFree());
            Node& avatar = player->ThisNode();
            EXPECT_NEAR(avatar.Position().y, 0, 0.1f);
            EXPECT_NEAR(avatar.LocalScale().y, 0.5f, 0.001f);
            Vector3 from = avatar.Position();
            Run(0.1);
            // The stick is at rest here. A speed or a carrier left over from a use would show as a
            // way of more than 2 cm in this tenth of a second.
            EXPECT_LT((avatar.Position() - from).Length(), 0.02f) << "something still moves it";
            Stick(0, 1);
            Run(0.3);
            float walked = (avatar.Position() - from).Length();
            // The lower limit finds an avatar that is stuck, the upper one an avatar that is still
            // thrown or pulled.
            EXPECT_TRUE(walked > 0.1f && walked < 1) << walked;
            Stick(0, 0);
        }
}

// Stories take things out of the room, whoever is on them.
TEST_F(EachBesideEachTest, WhatIsSwitchedOffTakesNobodyAlong) {
    for (const Use& use : All()) {
        if (!use.thing)
            continue;
        SCOPED_TRACE(use.name);
        StandAt({0, 0.02f, 0});
        use.begin();
        Run(0.3);
        EXPECT_FALSE(IsFree()) << "it doesn't begin";
        // EndUse isn't called before the checks: switching the thing off has to be enough to free
        // the avatar.
        use.thing->SetActive(false);
        Run(1.5);
        // An avatar that still hung on the thing would be switched off together with it.
        EXPECT_TRUE(player->ThisNode().IsActive());
        EXPECT_TRUE(IsFree());
        use.thing->SetActive(true);
        // Clears up what a failed check may have left, so that the next use begins from a free
        // avatar.
        controller->EndUse();
        Run(0.1);
    }
}

// Gestures are made standing, and who looks into the bag stands, too.
TEST_F(EachBesideEachTest, WhatMovesTheBodyLeavesNoGestures) {
    // True only if all three buttons are there. So during a use it is enough that one of them is
    // hidden, while before and after it none may be missing.
    auto offered = [] {
        return RoomButtons::Shows(RoomButtons::Presets) && RoomButtons::Shows(RoomButtons::Wheel) &&
               RoomButtons::Shows(RoomButtons::Bag);
    };
    for (const Use& use : All()) {
        SCOPED_TRACE(use.name);
        StandAt({0, 0.02f, 0});
        Run(0.2);
        EXPECT_TRUE(offered());
        use.begin();
        Run(0.3);
        EXPECT_EQ(offered(), use.name == std::string_view("swing")); // one stands on the swing
        controller->EndUse();
        Run(1.5);
    }
    EXPECT_TRUE(offered());
}

TEST_F(EachBesideEachTest, ADartMakesOnlyThoseLaughWhoStand) {
    auto dart = Create<DANGame::TPSWeaponData>();
    dart->target_action = "tps_hit";
    const auto uses = All();
    StandAt({0, 0.02f, 0});
    Run(0.5);
    player->BeHitByBullet(dart);
    // First the dart has to work on somebody who stands. Otherwise the checks below would also
    // pass with a dart that does nothing.
    Await([&] { return player->curClipname == "tps_hit"; });
    // Time for the laugh to end, as the checks below look for the same clip.
    Run(3);
    for (const Use& use : uses) {
        SCOPED_TRACE(use.name);
        StandAt({0, 0.02f, 0});
        use.begin();
        Run(0.5);
        player->BeHitByBullet(dart);
        Run(0.2);
        EXPECT_NE(player->curClipname, "tps_hit");
        controller->EndUse();
        Run(1.5);
    }
}

// The user agrees to be carried while they draw, and closes the board's page on somebody's back.
TEST_F(EachBesideEachTest, WhoIsCarriedAwayFromABoardIsCarriedOn) {
    const auto uses = All();
    StandAt({0, 0.02f, 0});
    auto board = Thing(Create<Node>("board"), {0, 0, 1}, Bench);
    BoardPlace::Take(board->Get<SceneElement>(), {}, {}, "");
    Run(0.5);
    // The name is compared as a string_view because two const char pointers would be compared by
    // address. The result is used without a check, so the name has to be one from All.
    std::ranges::find(uses, std::string_view("carried"), &Use::name)->begin();
    Run(0.5);
    EXPECT_EQ(player->curClipname, "invertBack_BackHuman");
    BoardPlace::Leave();
    // The page is closed after somebody else has taken the avatar, so leaving the board may not
    // end a use that is no longer its own.
    EXPECT_EQ(player->curClipname, "invertBack_BackHuman");
    controller->EndUse();
}

TEST_F(PlayerUseTest, NobodyWavesOnTheWayToAChair) {
    // The goal is 5 metres away, so after 0.3 seconds the avatar is still being led and the
    // gesture has to be refused.
    controller->MoveToTarGet({0, 0, 5}, {});
    Run(0.3);
    EXPECT_FALSE(AniController::GetInstance()->PlayAni("wave"));
    controller->StopMoveToTarGet();
}

// For instance a way in two parts, past somebody who stands behind a door.
TEST_F(PlayerUseTest, WhoWalksOnFromWhereTheyWereLedWalks) {
    // The second way is started from the callback of the first, while that one is just finishing.
    // What the first does at its end must not stop the second.
    controller->MoveToTarGet({0, 0, 0.2f},
                             {player, [this] { controller->MoveToTarGet({0, 0, 2}, {}); }});
    // The first way ends at 0.2, so only the second one can bring the avatar past 0.5.
    Await([this] { return player->ThisNode().Position().z > 0.5f; });
    EXPECT_EQ(player->curClipname, "walk");
    controller->StopMoveToTarGet();
}

TEST_F(PlayerUseTest, WhoWavesInAJumpDoesItOnTheGround) {
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    StandAt({0, 0.02f, 0});
    Run(0.5);
    player->Jump();
    Run(0.2);
    // The gesture is accepted in the air, but its clip is expected only after the landing.
    EXPECT_TRUE(AniController::GetInstance()->PlayAni("wave"));
    Await([this] { return !player->IsJump(); });
    Run(0.3);
    EXPECT_EQ(player->curClipname, "wave");

    auto pool = Create<Node>("Water"); // there is water now, and somebody jumps into it
    pool->SetLayer(engine::Layers::Number("Water"));
    pool->SetPosition({0, 2, 0});
    auto surface = pool->Add<engine::BoxCollider>();
    surface->SetSize({40, 0.02f, 40});
    surface->SetTrigger(true);
    // Starts 2 metres above the surface, so that the gesture is asked for in the air and the
    // avatar then falls into the water.
    StandAt({0, 4, 0});
    player->Jump();
    Run(0.1);
    AniController::GetInstance()->PlayAni("wave");
    Await([this] { return player->isInWater; });
    Run(0.3);
    // In the water the gesture that waited for the ground is dropped, and swimming decides the
    // clip.
    EXPECT_EQ(player->curClipname, "swidle");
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
    // The three stand in a row on the horse's way along z, at 5, 8 and 11, and the ride has to
    // come past all of them.
    Thing(Create<Node>("trap"), {0, 0, 5}, trap);
    Thing(Create<Node>("spring"), {0, 0, 8}, spring);
    Thing(Create<Node>("rocket"), {0, 0, 11}, rocket);
    auto horse = Node::FindInWorld("horse");
    horse->Get<TakeRideComponent>()->Play();
    Run(0.3);
    // The place on the horse is measured once before it moves. The horse goes straight on, so this
    // difference should stay the same, and it is compared after each short step, as an avatar that
    // is torn off might come back by the end.
    Vector3 seat = player->ThisNode().Position() - horse->Position();
    Stick(0, 1);
    // At most 500 steps of 0.02, that is 10 seconds, in case the horse gets stuck.
    for (int i = 0; i < 500 && horse->Position().z < 14; ++i) {
        Run(0.02);
        ASSERT_LT((player->ThisNode().Position() - horse->Position() - seat).Length(), 0.5f)
            << "torn off at " << horse->Position().z;
    }
    Stick(0, 0);
    // Tells whether the loop ended by passing everything or just ran out of steps.
    EXPECT_GT(horse->Position().z, 13);
    Run(1);
    Watcher::Dispatch(M::getoffCar);
    // For a second after getting off, the height is watched at each step, so that a throw put off
    // until then is seen even if the avatar lands again.
    for (int i = 0; i < 50; ++i) {
        Run(0.02);
        ASSERT_LT(player->ThisNode().Position().y, 1.6f) << "thrown after the ride";
    }

    Node::FindInWorld("bench")->Get<SingPersonActionComponent>()->Use(true);
    Run(0.5);
    // Its box is 1 deep around z = -19.8 and so reaches from -20.3 to -19.3, right around the user
    // on the bench at -20. It appears there when they already sit.
    Thing(Create<Node>("another rocket"), {0, 0, -19.8f}, rocket);
    Run(1);
    EXPECT_NEAR(player->ThisNode().Position().z, -20, 0.1f);
}

// Otherwise the landing would choose the clip, and the speed of the jump outlast the use.
TEST_F(EachBesideEachTest, WhatTakesThemOutOfAJumpEndsIt) {
    const auto uses = All();
    // Each clip is the one that its use shows when nothing disturbs it.
    for (auto [name, clip] : {std::pair{"bench", "sitdown"}, {"hug", "invertFront_Hug1"}}) {
        StandAt({0, 0.02f, 0});
        Run(0.2);
        player->Jump();
        Run(0.1);
        std::ranges::find(uses, std::string_view(name), &Use::name)->begin();
        Run(1);
        EXPECT_EQ(player->curClipname, clip);
        controller->EndUse();
        // The height is checked over 0.6 seconds in small steps, because a short hop would be over
        // by the end of a single long one.
        for (int i = 0; i < 30; ++i) {
            Run(0.02);
            EXPECT_LT(player->ThisNode().Position().y, 0.1f) << "a hop after the " << name;
        }
    }
}

// Boats and lifts carry whoever stands in them.
class InABoatTest : public EachBesideEachTest {
protected:
    // The deck is 0.1 thick and its top lies 0.05 above the boat's origin. The box that counts as
    // aboard has its middle 1 above the origin, and the places that others send are relative to
    // that middle: an LY of -1 is the height of the origin.
    InABoatTest() {
        boat->Add<engine::BoxCollider>()->SetSize({5, 0.1f, 5});
        auto record = Create<BuildsData>();
        record->guid = "boat";
        record->objcomponents = {
            R"({"componentkey":"RoleInObjectSyncComponent","onlyId":"boat","LocalPosition":{"y":1},"LocalScale":{"x":5,"y":3,"z":5}})"};
        boat->Add<SceneElement>()->SetInfo(record, nullptr, false, false);
    }
    Ref<Node> boat = Create<Node>("boat");
};

TEST_F(InABoatTest, WhatTakesTheUserGivesThemBackToIt) {
    // At 0.07 the feet begin 0.02 above the deck, just as the other tests begin 0.02 above the
    // ground.
    const Vector3 pier{0, 0, -10}, aboard{0, 0.07f, -10};
    for (const Use& use : All()) {
        SCOPED_TRACE(use.name);
        boat->SetPosition(pier);
        StandAt(aboard);
        Run(0.2);
        use.begin();
        World::Run(0.5, 0.005); // most of these frames have no step of the physics
        controller->EndUse();
        // A use may end far from the boat, so the user is put aboard again before it is asked to
        // carry them.
        StandAt(aboard);
        Run(0.5);
        // The stick isn't touched, so only the boat can bring the avatar to x = 3.
        boat->SetPosition(pier + Vector3::Right * 3);
        Run(0.1);
        EXPECT_NEAR(player->ThisNode().Position().x, 3, 0.3f) << "it leaves without them";
        // IsFree wants an avatar without a parent, so it is asked on land and not on the boat that
        // may hold it.
        StandAt({0, 0.02f, 0});
        Run(0.2);
        EXPECT_TRUE(IsFree());
    }
}

TEST_F(InABoatTest, WhoIsPutDownWhileItGoesStandsBesideWhoCarriedThem) {
    const auto uses = All();
    std::ranges::find(uses, std::string_view("carried"), &Use::name)->begin();
    Run(0.5);
    // The node is kept from before the end of the use, as afterwards the avatar no longer hangs on
    // it.
    auto carrier = player->ThisNode().Parent();
    ASSERT_TRUE(carrier);
    boat->SetPosition(carrier->Position() + Vector3::Up);
    Protos::SyncUserPosition aboard; // near its edge
    aboard.TrafficID = "boat";
    aboard.LY = -0.9f;
    // The deck ends at -2.5, so the one who carries stands 0.3 from its edge.
    aboard.LZ = -2.2f;
    aboard.Ani = "idle";
    AiController::GetInstance()->GetAi("uid2")->AddSyncState(aboard);
    Run(0.5);
    controller->EndUse();
    // The boat goes 50 times 0.04, that is 2 metres. A user who was put down where the boat had
    // been would now be much further from the other one than 0.7.
    for (int i = 0; i < 50; ++i) {
        boat->SetPosition(boat->Position() + Vector3::Forward * 0.04f);
        Run(0.02);
    }
    EXPECT_NEAR((player->ThisNode().Position() - carrier->Position()).Length(), 0.7f, 0.15f);
}

// Others run in the boat, are taken, are aboard again, and run on.
TEST_F(InABoatTest, WhatTakesOthersGivesThemBackAsTheyWere) {
    All();
    auto other = AiController::GetInstance()->GetAi("uid1");
    // Lets a record of uid1's place and clip arrive. By default it is in the boat, 1 metre to the
    // side of its middle.
    auto tell = [&](const char* clip, const char* vehicle = "boat") {
        Protos::SyncUserPosition record;
        record.TrafficID = vehicle;
        record.LX = 1;
        record.LY = -1;
        record.Ani = clip;
        other->AddSyncState(record);
    };
    // The message is taken by value, so the user's id is written into a copy. The functions below
    // use it to say that uid1 begins or ends a use, each naming its thing by the guid from All.
    auto share = [](const char* key, auto message) {
        message.Userid = "uid1";
        SharedKeys::Tell(key, message.Serialize(), {"uid1"});
    };
    auto sits = [=](bool on) {
        Protos::SinglePersonActionSync message;
        message.Guid = "bench";
        message.Isexecute = on;
        share("SinglePersonActionSync_uid1", message);
    };
    auto rides = [=](bool on) {
        Protos::TakeRideSync message;
        message.Guid = "horse";
        message.Isexecute = on;
        // The horse's own place from All, without a turn.
        message.Position = {20, 0, 0};
        message.Rotate = {0, 0, 0, 1};
        share("TakeRideSync_uid1", message);
    };
    auto swings = [=](bool on) {
        Protos::RopeRoomSync message;
        message.Guid = "tyre";
        message.Isexecute = on;
        share("RopeRoomSync_uid1", message);
    };
    auto plays = [=](bool on) {
        Protos::BasketBallInput message;
        message.Guid = "hoop";
        message.IsEnable = on;
        message.BasketAni = 1;
        share("BasketBallInput", message);
    };
    auto glides = [&](bool on) {
        auto skis = on ? SkierController::Make(*other) : other->skierController;
        skis->EnableControl(on, other);
    };
    // These uses need the user, too: they begin with the user's question and end with the user's
    // EndUse, not with a message from uid1.
    auto with = [&](DoubleAction kind) {
        return [=, this](bool on) { on ? Ask(kind, other) : controller->EndUse(); };
    };
    const std::pair<const char*, std::function<void(bool)>> uses[] = {
        {"bench", sits},
        {"horse", rides},
        {"swing", swings},
        {"ball", plays},
        {"skis", glides},
        {"hug", with(DoubleAction::Hug1)},
        {"carried", with(DoubleAction::BackHuman)}};
    for (const auto& [name, use] : uses) {
        SCOPED_TRACE(name);
        boat->SetPosition({});
        tell("run");
        Run(0.5);
        EXPECT_NEAR(other->ThisNode().Position().x, 1, 0.1f);
        // In the boat the other one may already hang on something. Only a parent that differs from
        // this one belongs to the use.
        const auto before = other->ThisNode().Parent();
        use(true);
        tell("idle"); // told before, arrives now
        // For the swing itself this message would end the use that is being tested.
        if (std::string_view(name) != "swing")
            swings(false); // and so does this
        Run(0.5);
        const float height = other->ThisNode().Position().y;
        auto hold = other->ThisNode().Parent();
        if (hold != before) { // otherwise they only stand there
            // Whatever holds the avatar is lifted by 1 metre and has to take it along. Afterwards
            // it is put back, so that the use ends where it began.
            hold->SetPosition(hold->Position() + Vector3::Up);
            Run(0.04);
            EXPECT_NEAR(other->ThisNode().Position().y, height + 1, 0.3f) << "left behind by it";
            hold->SetPosition(hold->Position() + Vector3::Down);
        }
        use(false);
        Run(0.5);
        // "idle" was told during the use and is the last word about uid1, so it has to show now,
        // and not the "run" from before.
        EXPECT_EQ(other->animator->Now().state, "idle");
        tell("run");
        Run(0.5);
        EXPECT_EQ(other->animator->Now().state, "run");
        boat->SetPosition({0, 0, 5});
        Run(0.1);
        // The place in the boat is 1 to the side, so with the boat at z = 5 the avatar has to be
        // at (1, 0, 5) without a new record.
        EXPECT_LT((other->ThisNode().Position() - Vector3(1, 0, 5)).Length(), 0.1f);
        // Takes uid1 out of the boat, so that the next pass begins with coming aboard.
        tell("idle", "0");
        Run(0.5);
    }
    swings(true);
    Run(0.1);
    // The swing is destroyed while uid1 is on it. The reference turns false if the avatar goes
    // with it, so it is checked before the parent.
    DestroyNow(Node::FindInWorld("tyre"));
    Run(0.1);
    EXPECT_TRUE(other && !other->ThisNode().Parent()) << "the owner takes the swing away";
}

// One swims, is taken and comes back into the water or onto land, and the other way round.
TEST_F(EachBesideEachTest, WhoeverIsInTheWaterAfterwardsSwims) {
    auto water = Create<Node>("Water");
    water->SetPosition({0, 2, -20});
    water->SetLayer(engine::Layers::Number("Water"));
    auto surface = water->Add<engine::BoxCollider>();
    surface->SetSize({10, 0.02f, 10});
    surface->SetTrigger(true);
    bool showsButtons = false;
    Watcher::On(M::showswing, {player, [&](bool shows) { showsButtons = shows; }});
    // Puts the avatar into the water or on land and checks that clip, height, buttons and gravity
    // agree. The surface is at 2, so a start at 1 is below it, and without gravity the avatar has
    // to stay near that height.
    auto go = [&](bool swims) {
        StandAt(swims ? Vector3(0, 1, -20) : Vector3(0, 0.02f, 0));
        Run(2);
        EXPECT_EQ(player->animator->Now().state, swims ? "swidle" : "idle");
        EXPECT_NEAR(player->ThisNode().Position().y, swims ? 1 : 0, 0.3f);
        EXPECT_EQ(showsButtons, swims);
        EXPECT_EQ(player->useGravity, !swims);
    };
    // The first use has to begin on land, with the state of land already checked.
    go(false);
    for (const Use& use : All())
        for (bool swims : {true, true, false, true, false}) {
            SCOPED_TRACE(Format("{0}, then {1}", use.name, swims ? "water" : "land"));
            use.begin();
            Run(0.5);
            controller->EndUse();
            go(swims);
        }
}

TEST_F(EachBesideEachTest, AGestureThatComesLateDisturbsNothing) {
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    // The server's function waits for this while the test goes on, so it is read and written at
    // the same time and has to be atomic.
    std::atomic<bool> isOpen = false;
    std::string gesture;
    TestServer content([&](const TestServer::Question&) {
        while (!isOpen)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok(gesture);
    });
    const auto uses = All();
    MainAccountData::Instance()->cdn_url = content.Address("");
    for (const Use& use : uses) {
        SCOPED_TRACE(use.name);
        // The name is new for each use, so that the clip can't have been loaded in an earlier pass
        // and really has to come from the server.
        const std::string name = std::string("late_wave_") + use.name,
                          file = "models/clips/" + name + ".glb";
        engine::BundleWriter bundle({.main = file});
        // Only the path is new; the content is that of the ordinary wave.
        bundle.Add(file, *engine::Content::Read("models/clips/wave.glb"));
        gesture = *bundle.Finish();
        StandAt({0, 0.02f, 0});
        Run(0.5);
        // The server is held back before the gesture is asked for, so the clip can't arrive until
        // the use has begun and its clip has been noted.
        isOpen = false;
        EXPECT_TRUE(AniController::GetInstance()->PlayAni(name));
        use.begin();
        Run(0.5);
        const std::string before = player->curClipname;
        isOpen = true;
        // Waits until the clip has really arrived. Without this, the check below could pass just
        // because it is still on its way.
        Await([&] { return bool(ResourceManager::GetInstance()->LoadAnimationClip(name)); });
        // A little time for whoever waited for the clip to play it, which must not happen now.
        Run(0.1);
        EXPECT_EQ(player->curClipname, before);
        controller->EndUse();
        Run(1.5);
    }
}
