// How the user's avatar moves: the same way whatever the rate of frames.
#include "player/Player.h"
#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/input/Pointers.h"
#include "engine/models/PlacedModel.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

// The constructor builds the smallest world a Player can move in: a floor, a node with the
// character controller and the Player, and below it a separate Body node with the animator.
// Because the body is a node of its own, a test can replace it while the player and its input live
// on.
class PlayerTest : protected OwnData, public World {
protected:
    PlayerTest() {
        // The box is 1 high around y = -0.5, so its top lies at 0 and Place().y is directly the
        // height above the ground.
        Floor({0, -0.5f, 0}, {50, 1, 50});
        auto node = Create<Node>("Player");
        node->SetLayer(engine::Layers::Number("player"));
        auto animator = Create<Node>("Body", node)->Add<engine::Animator>();
        animator->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        auto mover = node->Add<engine::CharacterController>();
        // A height of 1.6 around a centre at 0.8 starts at 0, so the node's position is that of
        // the feet.
        mover->SetCentre({0, 0.8f, 0});
        mover->SetSize(0.26f, 1.6f);
        mover->stepOffset = 0.15f;
        mover->skinWidth = 0.01f;
        player = node->Add<Player>();
        // Lets the player settle on the floor, since some tests look at the clip or the place at
        // once.
        Run(0.5);
    }
    static Ref<Node> Floor(Vector3 place, Vector3 size) {
        auto floor = Create<Node>("Floor");
        floor->SetPosition(place);
        floor->Add<engine::BoxCollider>()->SetSize(size);
        return floor;
    }
    Vector3 Place() const { return player->ThisNode().Position(); }
    std::string Does() const { return player->curClipname; }
    Ref<Player> player;
};

} // namespace

TEST_F(PlayerTest, WalksAndJumpsTheSameAtAnyRate) {
    struct Way {
        float walked, highest;
    };
    // Goes the same course at the given length of frame. It begins by putting the player back at
    // the origin, because both calls share one player and the first leaves it metres away.
    auto walk = [&](double frame) {
        player->ThisNode().SetPosition({0, 0.02f, 0});
        Run(0.3, frame);
        player->SetInput(0, 1, false);
        Run(1.2, frame);
        float walked = Place().z;
        player->Jump();
        float highest = 0;
        // The frames are run one by one because the top of the jump lies somewhere inside this
        // time. That is about 36 samples at 30 frames a second and 173 at 144, so the slow peak
        // may be missed by a little, which the tolerance below allows for.
        for (double t = 0; t < 1.2; t += frame) {
            engine::RunFrame(frame);
            highest = std::max(highest, Place().y);
        }
        EXPECT_FALSE(player->IsJump());
        player->StopMove();
        return Way{walked, highest};
    };
    Way slow = walk(1 / 30.), fast = walk(1 / 144.);
    EXPECT_NEAR(slow.walked, fast.walked, 0.05f * fast.walked);
    EXPECT_NEAR(slow.highest, fast.highest, 0.06f);
    // Two players that never moved would agree as well, so the distance and the height are also
    // checked by themselves.
    EXPECT_GT(fast.walked, 1);
    EXPECT_NEAR(fast.highest, 1.25f, 0.06f);
}

TEST_F(PlayerTest, ShowsWhatItDoes) {
    EXPECT_EQ(Does(), "idle");
    player->SetInput(1, 0, true);
    // No frame runs between the input and this check: the clip has to change within the call.
    EXPECT_EQ(Does(), "walk");
    player->SetInput(1, 0, false);
    EXPECT_EQ(Does(), "run");
    player->Jump();
    EXPECT_EQ(Does(), "jump");
    player->StopMove();
    EXPECT_EQ(Does(), "jump") << "until it lands";
    Run(1.2);
    EXPECT_EQ(Does(), "jumpfallnor");
    EXPECT_EQ(std::string(player->GetSyncUserPosition().Ani), "jumpfallnor");
    Run(0.5);
    EXPECT_EQ(Does(), "idle") << "it stands there without a breath";
}

TEST_F(PlayerTest, AfterAnActionItWalksOn) {
    auto wave = Create<engine::Clip>(*player->animator->Clips().front());
    wave->name = "wave";
    // A clip that repeats would never end, and the wait for its length below would show nothing.
    wave->loop = engine::ClipLoop::Once;
    player->PlayReserved(wave);
    EXPECT_EQ(Does(), "wave");
    player->SetInputNoAction(1, 0, true); // as a stick that is held still goes on doing
    Run(wave->Length() + 0.5);
    EXPECT_EQ(Does(), "walk");
    player->SwitchState("jumpfallnor"); // as others choose it, by its name
    player->SetInput(1, 0, true);
    EXPECT_EQ(Does(), "walk");
}

// For instance the same person has dressed on another phone, and the body is another one.
TEST_F(PlayerTest, WalksOnInANewBody) {
    player->SetInput(0, 1, false);
    Run(0.3);
    // Only the body goes. The input isn't given again, so the run has to reach the new animator
    // without it.
    Destroy(&player->animator->ThisNode());
    Create<Node>("Body", &player->ThisNode())
        ->Add<engine::Animator>()
        ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
    Run(0.3);
    // The animator is asked as well as the player, whose own note of the clip could still say
    // "run" while the new body stands.
    EXPECT_EQ(player->animator->Now().state, "run") << "it glides with still legs";
    EXPECT_EQ(Does(), "run");
}

TEST_F(PlayerTest, HeldKeysSteerLikeTheJoystick) {
    std::vector<Vector2> told;
    Watcher::On(MessageTypes::movehandle,
                Callback<float, float>([&](float x, float y) { told.emplace_back(x, y); }));
    PlayerController::GetInstance()->SetRole(player);
    auto press = [](engine::InputEvent::Kind kind) {
        engine::Pointers::Handle({.kind = kind, .key = engine::Key::W});
    };
    Run(0.1);
    EXPECT_TRUE(told.empty()) << "the joystick's word counts";
    press(engine::InputEvent::Kind::KeyDown);
    Run(0.1);
    press(engine::InputEvent::Kind::KeyUp);
    Run(0.1);
    // Several frames pass with the key down and several after it, yet there are just two messages:
    // one for the press and one for the release.
    EXPECT_EQ(told, (std::vector<Vector2>{{0, 1}, {}}));
}

TEST_F(PlayerTest, APushFadesAndWaterCarries) {
    player->AddForce({1, 0, 0});
    Run(1);
    float pushed = Place().x;
    EXPECT_GT(pushed, 0.05f);
    Run(1);
    // The second second must add nothing, so the push has died out and not just become slow.
    EXPECT_NEAR(Place().x, pushed, 0.001f);

    auto surface = Create<Node>("Surface");
    surface->SetLayer(engine::Layers::Number("Water"));
    // At 1.3 the surface cuts through the body, which reaches from 0 to 1.6.
    surface->SetPosition({0, 1.3f, 0});
    auto box = surface->Add<engine::BoxCollider>();
    box->SetSize({20, 0.02f, 20});
    box->SetTrigger(true);
    Run(0.1);
    EXPECT_TRUE(player->isInWater);
    // The water vanishes around a player who doesn't move, so being in it must not depend on
    // walking out.
    DestroyNow(surface);
    Run(0.1);
    EXPECT_FALSE(player->isInWater);
}

TEST_F(PlayerTest, WhoFallsOffAPierWalksBackOntoTheSand) {
    auto bay = Create<Node>("Bay");
    bay->SetActive(false); // until it has its model
    bay->Add<engine::PlacedModel>()->model =
        *engine::FindAsset<engine::Model>("models/places/bottle_bay");
    bay->SetPosition({0, 10, 0});
    bay->SetActive(true);
    player->ThisNode().SetPosition({-3, 9.7f, -3.5f});
    player->SetInput(0, 1, false);
    Run(4);
    EXPECT_GT(Place().z, 0);
}

TEST_F(PlayerTest, NewcomersStayInTheRoom) {
    // The near face of the wall is at 1 - 0.2 = 0.8. Less the radius of 0.26, a centre can come to
    // 0.54 at most, hence the limit of 0.55 below.
    Floor({0, 1, 1}, {9, 2, 0.4f}); // a wall
    auto controller = PlayerController::GetInstance();
    controller->SetRole(player);
    float nearest = -9;
    // The places are random. Many draws make it likely that one comes near the wall, which the
    // lower limit below asks for.
    for (int i = 0; i < 60; ++i) {
        controller->SetRoleRandomBornPosition({0, 0, 0});
        nearest = std::max(nearest, Place().z);
    }
    EXPECT_LT(nearest, 0.55f) << "with room for their shoulders";
    EXPECT_GT(nearest, 0.3f);
}

// On a pier above the water, with a low table on it and a wall behind: the first picture looks back from there.
TEST_F(PlayerTest, NewcomersStandWhereTheyCanBeSeen) {
    Floor({0, 4.5f, 0}, {3, 1, 6});
    // The table covers x from 0.4 to 1.4 and z from 0.7 to 1.7. The check below keeps 0.1 more on
    // the sides towards the middle.
    Floor({0.9f, 5.25f, 1.2f}, {1, 0.5f, 1});
    Floor({0, 7, 4.6f}, {9, 4, 0.4f})->SetTag("camera_zoom");
    auto controller = PlayerController::GetInstance();
    controller->SetRole(player);
    float farthest = -9;
    for (int i = 0; i < 60; ++i) {
        controller->SetRoleRandomBornPosition({0, 5, 0});
        Vector3 place = Place();
        EXPECT_LT(std::abs(place.x), 1.5f) << "on the pier";
        EXPECT_FALSE(place.x > 0.3f && place.z > 0.6f) << "in the table";
        farthest = std::max(farthest, place.z);
    }
    EXPECT_LT(farthest, 0.6f) << "the camera keeps its distance from the wall";
}
