// In the water: in over a beach or with a jump, down and up again, and out.
#include "components/motion/SwPoolManager.h"
#include "core/events/MessageTypes.h"
#include "engine/sound/SoundSource.h"
#include "player/PlayerAudioMgr.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/player/OwnAvatar.h"

namespace {

// The user's avatar is put into a pool, and its height, clip, flags and sound are followed as it
// falls, dives, rises and leaves. The surface is a thin trigger at height 0, and the floor's top
// is at -5. The tests set a place and let time run, so that the avatar finds out about the water
// by itself, before they give orders through the controller, the player or messages. At rest it
// floats at about -0.97, the height that many checks start from or come back to.
class SwimmingTest : protected OwnData, public World {
protected:
    SwimmingTest() {
        auto water = Create<Node>("Water");
        water->SetLayer(engine::Layers::Number("Water"));
        auto surface = water->Add<engine::BoxCollider>();
        surface->SetSize({40, 0.02f, 40});
        surface->SetTrigger(true);
        auto floor = Create<Node>("Floor");
        floor->SetPosition({0, -5.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({40, 1, 40});

        player = MakePlayer();
        PlayerController::GetInstance()->SetRole(player);
    }
    float Height() const { return player->ThisNode().Position().y; }
    Ref<Player> player;
};

} // namespace

TEST_F(SwimmingTest, WhoFallsInComesUpSoftly) {
    // One slow and one fast rate of frames, since motion worked out per frame could pass at one
    // and jerk at the other.
    for (double frame : {1 / 30., 1 / 144.}) {
        player->ThisNode().SetPosition({0, 1.2f, 0}); // from where a jump ends
        float speed = 0, lowest = 0, jerk = 0;
        for (double t = 0; t < 3; t += 1 / 30.) {
            float before = Height();
            Run(1 / 30., frame);
            // Speed is measured over a thirtieth of a second whatever the frame rate: 0.2 metres
            // fallen in one step are 6 metres a second.
            float now = (Height() - before) * 30;
            // Stopping dead at 6 metres a second would give a jerk of 6, twice what is allowed.
            jerk = std::max(jerk, std::abs(now - speed));
            speed = now;
            lowest = std::min(lowest, Height());
        }
        EXPECT_LT(jerk, 3) << "it fell at 6 metres a second";
        // It must go deeper than where it rests and come up again, not just stop at the surface.
        EXPECT_LT(lowest, -1.1f);
        EXPECT_NEAR(Height(), -0.97f, 0.05f) << "the shoulders are at the surface";
        EXPECT_EQ(player->curClipname, "swidle");
        EXPECT_FALSE(player->isSwimUpDown);
    }
}

TEST_F(SwimmingTest, WhoDivesStaysDownUntilTheyRise) {
    player->ThisNode().SetPosition({0, -0.97f, 0});
    Run(1);
    ASSERT_TRUE(player->isswimming);
    auto controls = PlayerController::GetInstance();
    controls->SwimUpDown(-1);
    Run(1);
    controls->SwimUpDown(0);
    // The dive may run out for half a second before its depth is taken; after that, two seconds
    // may change it by no more than 0.02.
    Run(0.5);
    float deep = Height();
    EXPECT_LT(deep, -2);
    EXPECT_TRUE(player->isSwimUpDown);
    Run(2);
    EXPECT_NEAR(Height(), deep, 0.02f);
    player->SetInput(0, 1, false);
    EXPECT_EQ(player->curClipname, "swimstandtoswim");
    player->StopMove();
    controls->SwimUpDown(1);
    Run(2);
    // Up is never let go here: reaching the surface ends the dive by itself, while the swimming
    // goes on.
    EXPECT_FALSE(player->isSwimUpDown);
    EXPECT_TRUE(player->isswimming);
    EXPECT_NEAR(Height(), -0.97f, 0.05f);
}

TEST_F(SwimmingTest, WhoLeavesFromBelowTheWaterTakesNoSoundAlong) {
    auto isHeard = [] {
        return PlayerAudioMgr::instance()->GetAudioSources("underwater")->IsPlaying();
    };
    player->ThisNode().SetPosition({0, -3, 0});
    PlayerController::GetInstance()->SwimUpDown(-1);
    Run(0.3);
    ASSERT_TRUE(isHeard());
    Run(10);
    EXPECT_TRUE(isHeard()) << "once round, and there is silence";
    // No time runs before the next check, so Park has to silence the water itself and can't leave
    // it to a later frame.
    PlayerController::GetInstance()->Park();
    EXPECT_FALSE(isHeard());
    player->ThisNode().SetPosition({0, -3, 0});
    PlayerController::GetInstance()->EnableCharacterController(true);
    player->ThisNode().SetActive(true); // they had only been hidden
    Run(0.1);
    // Nobody orders a dive again; being below the surface is enough to bring the sound back.
    EXPECT_TRUE(isHeard());
}

// Somebody takes the air pocket away as they decorate, or a story does.
TEST_F(SwimmingTest, WhoseAirIsGoneSwims) {
    auto pocket = [](float x) {
        auto node = Create<Node>("Pocket");
        node->SetPosition({x, -3, 0});
        node->Add<engine::BoxCollider>()->SetSize({4, 4, 4});
        SwPoolManager::Instance()->SetAir(*node);
        return node;
    };
    // The boxes are 4 wide, so they reach from x -3 to 1 and from -1 to 3, and the avatar at 0 is
    // in both.
    auto left = pocket(-1), right = pocket(1);
    player->ThisNode().SetPosition({0, -3, 0});
    Run(0.5);
    EXPECT_FALSE(player->isInWater);
    left->SetActive(false);
    Run(0.5);
    EXPECT_FALSE(player->isInWater) << "the other one is still there";
    // One pocket is switched off and the other destroyed, and the pool is told of neither, so it
    // must notice both kinds of loss.
    Destroy(right);
    Run(0.5);
    EXPECT_TRUE(player->isInWater);
}

TEST_F(SwimmingTest, AThumbThatStaysGoesOnDiving) {
    // The result is dropped; the call sees to it that the manager exists before the messages are
    // sent.
    SwPoolManager::Instance();
    player->ThisNode().SetPosition({0, -0.97f, 0});
    Run(1);
    Watcher::Dispatch(MessageTypes::swimUp, true);
    Watcher::Dispatch(MessageTypes::swimDown, true);
    // Up is let go after down was pressed. Its release must not stop the dive that the other thumb
    // still holds.
    Watcher::Dispatch(MessageTypes::swimUp, false);
    Run(1);
    EXPECT_LT(Height(), -2);
    Watcher::Dispatch(MessageTypes::swimDown, false);
}

TEST_F(SwimmingTest, WhoWavesInTheWaterSwimsOnAfterwards) {
    player->ThisNode().SetPosition({0, -0.97f, 0});
    Run(1);
    player->ActionCom(); // called at the end of each clip
    // The clip to return to depends on where the avatar is: "swidle" at the surface,
    // "downswimstand" below it.
    EXPECT_EQ(player->curClipname, "swidle");
    PlayerController::GetInstance()->SwimUpDown(-1);
    Run(1);
    player->ActionCom();
    EXPECT_EQ(player->curClipname, "downswimstand");
    auto gurgling = PlayerAudioMgr::instance()->GetAudioSources("underwater");
    EXPECT_TRUE(gurgling->IsPlaying());
    player->SetEnableCharacterController(false); // a boat takes them along
    player->Stand();
    // It is still as deep as before, but without its own controller it stands as on land, and the
    // sound ends within the next frames.
    EXPECT_EQ(player->curClipname, "idle");
    Run(0.1);
    EXPECT_FALSE(gurgling->IsPlaying());
}

TEST_F(SwimmingTest, OneLeapsOutAndWalksOnLand) {
    auto deck = Create<Node>("Deck");
    deck->SetPosition({0, -2, 3});
    deck->Add<engine::BoxCollider>()->SetSize({6, 4.2f, 4}); // its edge at z = 1, its top at 0.1
    player->ThisNode().SetPosition({0, -0.97f, 0.2f});
    Run(1);
    // The input stays on through the whole leap, as it has to carry the avatar from z 0.2 past the
    // edge at 1 while it rises by more than a metre.
    player->SetInput(0, 1, false);
    player->Jump();
    Run(0.2);
    EXPECT_EQ(player->curClipname, "jump") << "in the air as well";
    Run(1.3);
    player->StopMove();
    Run(0.5);
    EXPECT_FALSE(player->isInWater);
    EXPECT_FALSE(player->isswimming);
    EXPECT_NEAR(Height(), 0.1f, 0.05f);
}

TEST_F(SwimmingTest, WhoSitsDownFromTheWaterSwimsNoMore) {
    player->ThisNode().SetPosition({0, -0.97f, 0});
    Run(1);
    ASSERT_TRUE(player->isInWater);
    // It starts as true, so only a message can make the first check below succeed.
    bool showsButtons = true;
    Watcher::On(MessageTypes::showswing, {player, [&](bool shows) { showsButtons = shows; }});
    player->SetEnableCharacterController(false); // as a seat does
    player->SwitchState(animatorStateId::sitdown, 0);
    Run(0.1);
    EXPECT_FALSE(showsButtons);
    EXPECT_EQ(player->curClipname, "sitdown");
    player->SetEnableCharacterController(true);
    Run(0.1);
    EXPECT_TRUE(showsButtons) << "it is back in the water";
}
