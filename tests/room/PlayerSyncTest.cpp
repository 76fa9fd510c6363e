// What others see of somebody whose phone sleeps: the last that it told.
#include "room/PlayerSync.h"

#include "components/rides/TakeRideComponent.h"
#include "components/sport/SkierController.h"
#include "engine/scene/Frame.h"
#include "games/race/SugerPlayer.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tests/room/LastTold.h"

namespace {

// The tests bring the user's avatar into some state, pause the app with engine::TellPause(true),
// and compare the last message that reached the test server with what others should see. The
// constructor connects and puts a standard avatar on the floor; a test then gives it the key 7001
// and hands it to PlayerSync, which has to happen before the pause, because Last looks for
// positions under that key. RunAhead does both and slows the regular pushes down, so that a later
// change can only come from the pause. Skis and horses tell of themselves under keys of their own.
class PlayerSyncTest : public NetworkTest {
protected:
    PlayerSyncTest() {
        Connect();
        player = StandOnFloor("FE_standard");
    }
    // The avatar runs, and that is the last that it told.
    void RunAhead() {
        auto sync = PlayerSync::Instance();
        player->keyvalue = "7001";
        sync->AddSyncPosition(player);
        sync->StartPush();
        Run(1.2); // racers can't be steered at once
        Stick(0, 1);
        Run(0.5);
        sync->syncpushInterval = 60; // nothing more is told after the next time
        // The push that was already due goes out in this time and carries the run; the next one
        // would be a minute away, far beyond the end of a test.
        Run(0.2);
    }
    // The input goes to the controller and out as an event as well, so that both agree on where
    // the stick is; (0, 0) is a thumb lifted.
    static void Stick(float x, float y) {
        PlayerController::GetInstance()->SetInput(x, y);
        Watcher::Dispatch(MessageTypes::movehandle, x, y);
    }
    // The world runs for a moment first, so that what was just sent can arrive. The key chooses
    // the thing told of, and M has to be the message that is stored under it.
    template <class M = Protos::SyncUserPosition>
    M Last(const std::string& key = "7001") {
        Run(0.1);
        return LastTold<M>(*server, key);
    }

    Ref<Player> player;
};

} // namespace

// A phone that falls asleep lifts the thumb in the same moment.
TEST_F(PlayerSyncTest, WhoFallsAsleepWhileTheyRunStands) {
    RunAhead();
    Stick(0, 0);
    // The released stick hasn't reached the server, so the "idle" below can only come from the
    // pause.
    EXPECT_EQ(Last().Ani, "run") << "nothing was told since";
    engine::TellPause(true);
    EXPECT_EQ(Last().Ani, "idle");
}

TEST_F(PlayerSyncTest, WhoFallsAsleepInALeapOverWaterSwims) {
    player->ThisNode().SetPosition({0, 4, 0}); // two metres above a deep pool
    auto surface = Create<Node>("Surface");
    surface->SetLayer(engine::Layers::Number("Water"));
    surface->SetPosition({0, 2, 0});
    auto box = surface->Add<engine::BoxCollider>();
    // The surface is a thin trigger at height 2: it can be found, but it carries nobody. A swimmer
    // has to be told between 0.5 and 1.5, which is neither the 4 of the leap nor the floor at 0.
    box->SetSize({80, 0.02f, 80});
    box->SetTrigger(true);
    player->keyvalue = "7001";
    PlayerSync::Instance()->AddSyncPosition(player);
    player->curClipname = "jump";
    engine::TellPause(true);
    const auto last = Last();
    EXPECT_EQ(last.Ani, "swidle");
    EXPECT_GT(last.Y, 0.5f);
    EXPECT_LT(last.Y, 1.5f);
}

TEST_F(PlayerSyncTest, WhoFallsAsleepWhileTheyClimbHoldsOnToTheLadder) {
    player->ThisNode().SetPosition({0, 2, 0});
    player->keyvalue = "7001";
    PlayerSync::Instance()->AddSyncPosition(player);
    player->SetEnableCharacterController(false); // as the ladder does
    // The clip makes the difference here: in WhoFallsAsleepInAnyLeapHasLanded the controller is
    // off as well, but with "jump" the avatar is told on the floor, while here it keeps its height
    // of 2.
    player->curClipname = "dz_shahe_patizi";
    engine::TellPause(true);
    const auto last = Last();
    EXPECT_EQ(last.Ani, "stairstand");
    EXPECT_NEAR(last.Y, 2, 0.1f);
}

TEST_F(PlayerSyncTest, ARacerWhoFallsAsleepInALeapStandsOnTheCourse) {
    // The racer takes the place of the avatar from the constructor, and RunAhead works on whatever
    // player points to, so the exchange comes first.
    DestroyNow(&player->ThisNode());
    auto node = Create<Node>("Racer");
    node->SetLayer(engine::Layers::Number("player"));
    engine::BuildTemplate("Charactor/FE_standard", node)
        ->GetOrAdd<engine::Animator>()
        ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    node->Add<engine::CharacterController>();
    player = node->Add<SugerPlayer>();
    PlayerController::GetInstance()->SetRole(player);
    RunAhead();
    // A speed above zero shows that the racer really ran; otherwise the zero after the pause would
    // prove nothing.
    EXPECT_GT(Last().SugarAni->Movespeed, 0);
    node->SetPosition({0, 2, 0});
    engine::TellPause(true);
    const auto last = Last();
    EXPECT_NEAR(last.Y, 0, 0.1f);
    EXPECT_EQ(last.SugarAni->Movespeed, 0);
    EXPECT_TRUE(last.SugarAni->OnGround);
}

// Flung through the air, on skis, on a horse.
TEST_F(PlayerSyncTest, WhoFallsAsleepInAnyLeapHasLanded) {
    player->keyvalue = "7001";
    PlayerSync::Instance()->AddSyncPosition(player);
    player->SetEnableCharacterController(false);
    player->ThisNode().SetPosition({0, 3, 0});
    player->curClipname = "jump";
    engine::TellPause(true);
    EXPECT_NEAR(Last().Y, 0, 0.1f);
    // Back to the floor, so that the skis start from there and not from the height of the first
    // leap.
    player->ThisNode().SetPosition({});

    auto skis = SkierController::Make(*player);
    skis->EnableControl(true, player);
    skis->JumpFunc();
    Run(0.1);
    // The second number of the position is the height. More than 0.3 after a tenth of a second
    // shows that the leap has begun.
    EXPECT_GT(Last<Protos::SkierTransform>("SkierTransform").Movepositon.at(1), 0.3f);
    // Without this, Last could find a message from before the pause.
    server->received.clear();
    engine::TellPause(true);
    skis->SetEnabled(false); // nothing goes on while the phone sleeps
    EXPECT_NEAR(Last<Protos::SkierTransform>("SkierTransform").Movepositon.at(1), 0, 0.1f);
    EXPECT_EQ(Last<Protos::SkierAniamtorControl>("SkierAniamtorControl").ClipEnum,
              int(SkierController::SkierClipEnum::idle));
    skis->EnableControl(false);

    auto horse = engine::BuildTemplate("Model/horse");
    PlaceThing(
        horse, "horse",
        R"({"componentkey": "TakeRideSave", "isjump": true, "jumpAddSpeed": 4, "speedMax": 20,
                   "takeRideAnimatorSegments": [{"arrivespeed": 0}]})");
    Run(0.3);
    horse->Get<TakeRideComponent>()->ClickEventHandler(true);
    Run(0.3);
    horse->Get<RideMoveHandle>()->Jump();
    // The key ends in the keyvalue of the rider, which was set at the top of this test.
    EXPECT_TRUE(Last<Protos::TakeRideSync>("TakeRideSync_7001").Isjump);
    engine::TellPause(true);
    EXPECT_FALSE(Last<Protos::TakeRideSync>("TakeRideSync_7001").Isjump);
}
