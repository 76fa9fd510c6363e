// Placed things that take the user's avatar along: flights, slides, belts, pads.
#include "components/CLoadComponent.h"
#include "components/courses/ObstructObjComponent.h"
#include "components/framework/GObjRayCheckComponent.h"
#include "components/motion/BezierCurve.h"
#include "components/motion/BletPlatformComponent.h"
#include "components/motion/FlyPathComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/SpringComponent.h"
#include "components/motion/TransportComponent.h"
#include "components/rules/BuffMain.h"
#include "components/rules/BuffTriggerComponent.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/models/PlacedModel.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Assets.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "tests/World.h"

namespace {

// Each test lets one kind of thing move the avatar, or be moved by it, and then checks that it
// lets go again. The fixture makes an avatar with its controller, animator and component manager,
// and registers it with the PlayerController that the components share. Thing makes a component
// from settings. A test then either calls the trigger itself or leaves the touching to the physics
// in Run, which also moves time on. Place and IsFree read the result. Many tests let the avatar
// come to rest first and measure afterwards, so that a last bit of speed isn't taken for a push
// that goes on.
class MotionTest : public World {
protected:
    // The avatar starts at z -5, while Thing puts things at the origin by default, so nothing
    // touches it before a test wants that. Gravity is off because no floor is made here, and a
    // fall would spoil the measured places.
    MotionTest() {
        auto avatar = Create<Node>("avatar");
        avatar->SetPosition({0, 0, -5});
        avatar->Add<engine::CharacterController>();
        Create<Node>("body", avatar)->Add<engine::Animator>();
        player = avatar->Add<Player>();
        player->useGravity = false;
        // The field is set by its name as text, so renaming it breaks this only when the tests
        // run.
        engine::SetField(*PlayerController::GetInstance(), "_role", player);
        manager = avatar->Add<PlayerGameComponentManager>();
        static_cast<ManagerBase&>(*manager).Init(Any(player));
    }
    template <class T, class D>
    Ref<T> Thing(Shared<D> settings, Vector3 at = {}) {
        // The node gets its place before it gets the component, so whatever reads the place while
        // it is added or initialised already finds the final one.
        auto node = Create<Node>("thing");
        node->SetPosition(at);
        auto thing = node->Add<T>();
        thing->Init(settings);
        return thing;
    }
    Vector3 Place() const { return player->ThisNode().Position(); }
    // Three separate switches have to be back on. Checking just one would miss a component that
    // gives back control but leaves the controller off.
    bool IsFree() const {
        return PlayerController::GetInstance()->IsContorl && player->IsEnabled() &&
               player->Get<engine::CharacterController>()->IsEnabled();
    }
    Ref<Player> player;
    Ref<PlayerGameComponentManager> manager;
};

} // namespace

TEST_F(MotionTest, AFlightEndsWhereItShouldAndLetsGo) {
    // The rocket stands at z 0 and its goal is at z 10. With speed 1 the avatar gets there within
    // the 1.5 seconds, so the number can't be plain units per second. An empty or negative speed
    // must still end the flight, at the rocket's own place.
    for (auto [speed, end] :
         std::vector<std::pair<const char*, float>>{{"1", 10}, {"", 0}, {"-3", 0}}) {
        auto settings = Create<ObjComponentConfig::FlyPathComponentData>();
        settings->endpos = "0,0,10";
        settings->flyspeed = speed;
        settings->enabled = 0; // makers of rooms may have written that
        auto rocket = Thing<FlyPathComponent>(settings);
        rocket->TriggerGObj(&player->ThisNode(), {});
        // No time has passed since the trigger, so control has to be taken within the call itself.
        EXPECT_FALSE(IsFree());
        Run(1.5);
        EXPECT_TRUE(IsFree()) << speed;
        EXPECT_NEAR(Place().z, end, 0.4f) << speed;
        EXPECT_NEAR(Place().y, 0, 0.1f) << "its jump is over";
        // The second flight is cut short after 0.3 seconds by destroying the rocket. Nothing is
        // left then to finish the flight, so its removal has to free the avatar.
        rocket->TriggerGObj(&player->ThisNode(), {});
        Run(0.3);
        Destroy(&rocket->ThisNode()); // the rocket goes on the way
        Run(0.02);
        EXPECT_TRUE(IsFree()) << speed;
    }
}

// Whoever has a rod in their hand steers with it, and would have to obey both afterwards.
TEST_F(MotionTest, AFlightTakesNobodyWhoIsBusy) {
    auto settings = Create<ObjComponentConfig::FlyPathComponentData>();
    settings->endpos = "0,0,10";
    settings->flyspeed = "1";
    auto rocket = Thing<FlyPathComponent>(settings);
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::Fishing;
    // Control is switched off beforehand on purpose. A flight that ran to its end would switch it
    // on again, so the flag shows afterwards whether one took place, as does the avatar's z of -5.
    PlayerController::GetInstance()->IsContorl = false;
    rocket->TriggerGObj(&player->ThisNode(), {});
    Run(1.5);
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
    EXPECT_NEAR(Place().z, -5, 0.1f);
}

TEST_F(MotionTest, SlidesJoinAndLetGo) {
    auto slide = [](float from) {
        auto node = Create<Node>("slide");
        for (int i = 0; i < 5; ++i) {
            auto marker = Create<Node>("marker", node);
            // Each marker lies one lower and one further on. The first slide runs from (0, 10, 0)
            // to (0, 6, 4), the second from there to (0, 2, 8), so the two share one point.
            marker->SetPosition({0, 10 - from - float(i), from + float(i)});
            marker->Add<engine::BoxCollider>();
        }
        return node->Add<HuaTi>();
    };
    auto upper = slide(0);
    slide(4); // begins where the first one ends
    // The avatar is only put on the first marker. Nobody calls a trigger, so the slide has to
    // notice it during Run.
    player->ThisNode().SetPosition({0, 10, 0});
    Run(0.3);
    EXPECT_FALSE(IsFree());
    EXPECT_GT(Place().z, 0.5f);
    Run(2);
    EXPECT_TRUE(IsFree());
    // The upper slide ends at z 4, so more than 7.5 is reached only by going on down the lower
    // one.
    EXPECT_GT(Place().z, 7.5f);

    player->ThisNode().SetPosition({0, 10, 0});
    Run(0.3);
    EXPECT_FALSE(IsFree()) << "a second time";
    // The avatar is still on its way down when the slide under it disappears, and has to get its
    // control back all the same.
    Destroy(&upper->ThisNode());
    Run(0.02);
    EXPECT_TRUE(IsFree()) << "the scene was left";
}

TEST_F(MotionTest, ABeltCarriesWhoStandsOnIt) {
    auto settings = Create<ObjComponentConfig::TransportComponentData>();
    settings->gettransportdir = 1;
    settings->transportdir = "1,0,0";
    settings->transforportpower = "2";
    auto belt = Thing<TransportComponent>(settings);
    float x = Place().x;
    for (int i = 0; i < 50; ++i) {
        // The belt is told again in each step that the avatar is on it. Fifty steps of 0.02 make
        // one second, and a power of 2 carries it 2 along x.
        belt->LoopTriggerGObj(&player->ThisNode(), {}, {});
        Run(0.02);
    }
    EXPECT_NEAR(Place().x - x, 2, 0.3f);
    belt->Clear(); // the belt is taken away with the user on it
    Run(0.5);
    x = Place().x;
    Run(0.5);
    EXPECT_NEAR(Place().x, x, 0.01f);
}

// On a stage the avatar feels all around it, and so feels the belt for a moment longer than the ground.
TEST_F(MotionTest, ABeltLetsGoOfWhoStepsOffSlowly) {
    auto settings = Create<ObjComponentConfig::TransportComponentData>();
    settings->transforportpower = "2";
    settings->collidertrigger = 1;
    Thing<TransportComponent>(settings);
    auto probe = Create<GObjRayCheckComponent>(&player->ThisNode());
    probe->SetCheckStyle(GObjRayCheckComponent::Capsule);
    float z = Place().z;
    // Only the point that the probe checks wanders along x, at 0.05 a step. The avatar isn't moved
    // by this loop, so any change of its z comes from the belt, which pushes along z when no
    // direction is set.
    for (float x = 0; x < 2; x += 0.05f) {
        probe->CheckCollider({x, 0.5f, 0});
        Run(0.02);
    }
    EXPECT_GT(Place().z - z, 0.2f) << "it was on the belt";
    Run(0.5);
    z = Place().z;
    Run(0.5);
    EXPECT_NEAR(Place().z, z, 0.01f);
}

TEST_F(MotionTest, ABeltLetsGoOfWhoLeanedOnItsSide) {
    auto settings = Create<ObjComponentConfig::TransportComponentData>();
    settings->gettransportdir = 1;
    settings->transportdir = "1,0,0";
    settings->transforportpower = "2";
    settings->collidertrigger = 1;
    settings->istrigger = "0";
    // The belt is solid and its centre lies 0.8 beside the avatar, which therefore never stands on
    // it. The capsule feels its side nevertheless.
    Thing<TransportComponent>(settings, {0, 0, 0.8f});
    player->Get<engine::CharacterController>()->SetSize(0.26f, 1.6f);
    player->ThisNode().SetPosition({});
    manager->componentcheck->SetCheckStyle(GObjRayCheckComponent::Capsule);
    Run(1);
    const float x = Place().x;
    EXPECT_GT(x, 0.2f) << "it was beside the belt";
    // A belt that still held on would move the avatar by about 1 in this half second, a hundred
    // times what is allowed.
    Run(0.5);
    EXPECT_NEAR(Place().x, x, 0.01f);
}

TEST_F(MotionTest, ADoorOpensForWhoLeansOnIt) {
    for (auto style : {GObjRayCheckComponent::Rays, GObjRayCheckComponent::Capsule}) {
        auto door = Create<Node>("door"); // with its hinge on the left
        auto panel = door->Add<engine::BoxCollider>();
        // The panel reaches from x 0 to x 1.4, so turning the node swings it round its edge like a
        // door.
        panel->SetCentre({0.7f, 1, 0});
        panel->SetSize({1.4f, 2, 0.1f});
        door->Add<ObstructObjComponent>()->Init(
            Create<ObjComponentConfig::ObstructObjComponentData>());
        manager->componentcheck->SetCheckStyle(style);
        player->ThisNode().SetPosition({0.7f, 0, -0.35f});
        Run(1);
        // The door starts with its forward along z, where x is 0. More than 0.5 means that it has
        // turned by over 30 degrees, and either way round will do.
        EXPECT_GT(std::abs(door->Forward().x), 0.5f) << style;
        Destroy(door);
        Run(0.1);
    }
}

// People only feel what is before their feet, or before their heads.
TEST_F(MotionTest, TheTurnstileOfThePlaygroundGivesWay) {
    auto turnstile = (*engine::FindAsset<engine::Model>("models/props/turnstile"))->Build();
    // The boxes come from the model here, not from measures written in the test.
    engine::PlacedModel::AddColliders(*turnstile);
    turnstile->Add<ObstructObjComponent>()->Init(
        Create<ObjComponentConfig::ObstructObjComponentData>());
    player->ThisNode().SetPosition({0.8f, 0, -0.35f});
    Run(1);
    EXPECT_GT(std::abs(turnstile->Forward().x), 0.5f);
}

TEST_F(MotionTest, WindBlowsOnlyWhereItIs) {
    auto settings = Create<ObjComponentConfig::WindComponentData>();
    settings->windpower = "2";
    auto fan = Thing<WindComponent>(settings);
    float z = Place().z;
    for (int i = 0; i < 50; ++i) {
        // Nothing tells the fan that somebody has left. The wind has to end by itself once these
        // calls stop.
        fan->InSideLoopTrigger(&player->ThisNode(), {});
        Run(0.02, 0.02);
    }
    EXPECT_NEAR(Place().z - z, 2, 0.3f);
    Run(0.1);
    z = Place().z;
    Run(1);
    EXPECT_NEAR(Place().z, z, 0.01f);
}

// Its maker may put a thing away, or a bomb take it along.
TEST_F(MotionTest, WhatIsGonePushesNobody) {
    // The power is passed as a reference into the same settings, because wind and belt keep it in
    // fields of different names.
    auto wide = [](auto settings, Text& power) {
        power = "1";
        settings->collidertrigger = 1;
        settings->istrigger = "1";
        // The avatar moves at about 1 for little more than a second, and the box reaches 4.5 from
        // its middle. It can't leave by itself, so only the end of the thing can stop the push.
        settings->colliderboxscale = "9,0.2,9";
        return settings;
    };
    auto wind = Create<ObjComponentConfig::WindComponentData>();
    auto belt = Create<ObjComponentConfig::TransportComponentData>();
    std::pair<const char*, std::function<Ref<Node>()>> pushing[] = {
        {"wind", [&] { return &Thing<WindComponent>(wide(wind, wind->windpower))->ThisNode(); }},
        {"belt",
         [&] {
             return &Thing<TransportComponent>(wide(belt, belt->transforportpower))->ThisNode();
         }},
        {"platform", [] {
             auto node = Create<Node>("platform");
             node->SetAngles({0, -90, 0}); // it pushes to its right
             auto box = node->Add<engine::BoxCollider>();
             box->SetSize({9, 1, 9});
             box->SetTrigger(true);
             node->Add<BletPlatformComponent>()->Speed = 1;
             return node;
         }}};
    // Each round makes a new thing, since the one before was hidden or destroyed, and puts the
    // avatar back in the middle.
    for (const auto& [name, make] : pushing)
        for (bool isHidden : {true, false}) {
            player->ThisNode().SetPosition({});
            auto thing = make();
            Run(0.5);
            EXPECT_GT(Place().z, 0.2f) << name;
            if (isHidden)
                thing->SetActive(false);
            else
                Destroy(thing);
            Run(0.1);
            const float z = Place().z;
            Run(0.5);
            EXPECT_NEAR(Place().z, z, 0.01f) << name << (isHidden ? " hidden" : " gone");
        }
}

TEST_F(MotionTest, PadsGiveSpeedThatPasses) {
    auto settings = Create<ObjComponentConfig::BuffTriggerComponentData>();
    settings->buffvalue = "1";
    settings->buffpower = "2";
    settings->bufftime = "1";
    auto pad = Thing<BuffTriggerComponent>(settings);
    pad->TriggerGObj(&player->ThisNode(), {});
    auto strength = [this] {
        return manager->buffMain->Attributes().Sum(gameattrtype::acceleration);
    };
    EXPECT_EQ(strength(), 1);
    // This is still just within the buff's one second. The value began at 1, so its limit is 10.
    Run(0.9);
    EXPECT_EQ(strength(), 10) << "ten times what it began with, and no more";
    Run(2);
    // Both must be gone, the buff itself and what it added to the sum.
    EXPECT_FALSE(manager->buffMain->GainBuffer(1001));
    EXPECT_EQ(strength(), 0);
}

TEST_F(MotionTest, ShortCurvesAreCurvesToo) {
    for (float length : {0.f, 0.1f, 0.4f, 30.f}) {
        Vector3 end{length, 0, 0};
        // Four points at even distances on a line give a curve that runs evenly, so x should be
        // length times part. With length 0 all points coincide, and a division by that length
        // would give a NaN, which fails the comparison too. A part of 1.2 on a length of 30 asks
        // for 36. Stopping at 30 is 6 off, and 7.7 is allowed.
        BezierCurve curve({Vector3(), end / 3, end * 2 / 3, end}, 100, 0.15f);
        for (float part : {0.f, 0.5f, 0.99f, 1.f, 1.2f})
            EXPECT_LE(std::abs(curve.Interp(part).x - length * part), 0.25f * length + 0.2f)
                << length;
    }
}
