// How the racer feels under a thumb, and what a course does to it.
#include "games/race/SugerPlayer.h"

#include "components/motion/FlyPathComponent.h"
#include "components/motion/SpringComponent.h"
#include "components/rules/BuffTriggerComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Tween.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/flow/SugarHuashuiPath.h"
#include "player/PlayerGameComponentManager.h"
#include "proto/clients.pb.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/player/OwnAvatar.h"

namespace {

// The fixture puts a racer on a flat floor and drives it as the game would: thumbs and course
// events come in as Watcher messages, jumps and triggers as direct calls, and Run lets time pass.
// What comes of it is read from the racer's place and from the state it gives out for syncing.
// OwnData stands first among the bases, so it is there before World is built and goes after it.
class SugerPlayerTest : protected OwnData, public World {
protected:
    SugerPlayerTest() {
        // The centre at -0.5 and a height of 1 put the top at y = 0, so a racer's y is its height
        // above the floor. It ends 40 away from the origin on each side.
        floor = Box({0, -0.5f, 0}, {80, 1, 80});
        racer = MakeRacer();
        PlayerController::GetInstance()->SetRole(racer);
        racer->Normal();
        Run(1.2); // a racer can't be steered at once
    }
    // SugerPlayer is added last, when the layer, the animated body and the controller are already
    // there for it to find.
    static Ref<SugerPlayer> MakeRacer() {
        auto node = Create<Node>("Player");
        node->SetLayer(engine::Layers::Number("player"));
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        node->Add<engine::CharacterController>();
        return node->Add<SugerPlayer>();
    }
    // The pitch is in degrees, and a positive one lowers the end with the greater z: at 20 the top
    // falls by 0.364 for each unit of z.
    static Ref<Node> Box(Vector3 place, Vector3 size, float pitch = 0) {
        auto box = Create<Node>("Box");
        box->SetPosition(place);
        box->SetAngles({pitch, 0, 0});
        box->Add<engine::BoxCollider>()->SetSize(size);
        return box;
    }
    // One message holds until the next: the tests send it once and then run for seconds. x steers
    // along the world's x and y along its z; two zeros let go.
    static void Stick(float x, float y) { Watcher::Dispatch(MessageTypes::movehandle, x, y); }
    static void Event(const char* key, const char* arguments = "") {
        auto event = Create<ObjComponentConfig::TriggerEventComponentData>();
        event->eventkey = key;
        event->eventargs = arguments;
        Watcher::Dispatch(SugarGameEvent::TriggerComponentEvent, event);
    }
    Vector3 Place() const { return racer->ThisNode().Position(); }
    // It also lets go of the stick and lets 0.3 s pass, so a place in the air is only where the
    // fall begins.
    void PutTo(Vector3 place) {
        racer->ThisNode().SetPosition(place);
        racer->Normal();
        Stick(0, 0);
        Run(0.3);
    }
    // How high the racer gets, and how far it comes, until it stands again.
    Vector3 Leap() {
        Vector3 start = Place();
        float top = 0;
        racer->Jump();
        // One step runs before IsJump is asked for the first time. The top is read every 0.02 s
        // only, so the tests leave some room around it.
        do {
            Run(0.02);
            top = std::max(top, Place().y - start.y);
        } while (racer->IsJump());
        return {0, top, Place().z - start.z};
    }

    // A copy of the state at this moment; call it again after each Run.
    Protos::SyncSugarAniState Shown() const { return *racer->GetSyncUserPosition().SugarAni; }

    Ref<Node> floor;
    Ref<SugerPlayer> racer;
};

} // namespace

TEST_F(SugerPlayerTest, RunsAndJumpsAsTheThumbsSay) {
    Stick(0, 0.2f); // however little
    // The start-up is left out of the measurement, which then has to show the full 5 a second
    // though the stick is at 0.2 only.
    Run(0.5);
    float start = Place().z;
    Run(1);
    EXPECT_NEAR(Place().z - start, 5, 0.05f);
    Vector3 leap = Leap();
    EXPECT_NEAR(leap.y, 1.35f, 0.1f);
    // 4 units at 5 a second are 0.8 s in the air.
    EXPECT_NEAR(leap.z, 4, 0.5f);
    start = Place().z;
    Stick(0, 0);
    Run(1);
    EXPECT_NEAR(Place().z - start, 0.25f, 0.1f) << "stops where one wants to";

    // It jumps out of a dance, too.
    racer->SwitchState(animatorStateId::dance);
    racer->Jump();
    // No frame has passed since the jump, so Jump itself must have left the dance.
    EXPECT_EQ(racer->curClipname, "idle");
    Run(1);

    // A second tap right after the first one adds nothing, and doesn't dive.
    racer->Jump();
    Run(0.1);
    racer->Jump();
    Run(0.3);
    // One jump gets to about 1.35, and 0.4 s is about when it is highest, so more thrust from the
    // second tap would show above 1.5.
    EXPECT_LT(Place().y, 1.5f);
    EXPECT_FALSE(Shown().InPudao);
    Run(1);

    // It dives head first, once.
    racer->Jump();
    Run(0.3);
    start = Place().z;
    racer->Jump();
    EXPECT_TRUE(Shown().InPudao);
    Run(0.3);
    // The stick has been at zero since the first run, so these 0.75 forward come from the dive
    // alone.
    EXPECT_NEAR(Place().z - start, 0.75f, 0.1f);
    Run(1);
    EXPECT_FALSE(Shown().InPudao);
}

TEST_F(SugerPlayerTest, JumpsALittleBeforeAndAfterTheGround) {
    // A tap at a height of 0.4 is kept until the racer lands and makes it jump then; one at 1.7
    // comes too early and is forgotten. 0.6 s later the first racer is still in the air and the
    // second one stands.
    for (auto [height, jumps] : {std::pair(0.4f, true), {1.7f, false}}) {
        PutTo({0, 3, 0});
        while (Place().y > height)
            Run(0.02);
        racer->Jump();
        Run(0.3);
        Run(0.3);
        EXPECT_EQ(Place().y > 0.5f, jumps) << "from " << height;
        Run(1);
    }
    // Its top is at y = 1 and its edge at z = 1, so a racer from the middle runs off it.
    Box({0, 0.5f, 0}, {2, 1, 2});
    for (auto [late, jumps] : {std::pair(0.06, true), {0.16, false}}) {
        PutTo({0, 1, 0});
        Stick(0, 1);
        // This ends once the racer has sunk by 5 mm, so that the delay counts from the edge and
        // not from the start of the run.
        while (Place().y > 0.995f)
            Run(0.02);
        Run(late);
        racer->Jump();
        Run(0.2);
        // Without a jump the racer would by now be below the top of the box at 1. A tap 0.06 s
        // after the edge still counts, one after 0.16 s doesn't.
        EXPECT_EQ(Place().y > 1.2f, jumps) << late << " s after the edge";
        Stick(0, 0);
        Run(1);
    }
}

TEST_F(SugerPlayerTest, KeepsItsFeetOnTheGround) {
    // Down and up a slope, at any rate of frames.
    const float slope = std::tan(20 * engine::DegreesToRadians);
    Box({20, 8, 0}, {6, 1, 40}, 20);
    // On the slope y falls by as much as slope * z grows, so this sum stays the same all over it
    // and changes only if the racer lifts off or sinks in.
    auto above = [&] { return Place().y + slope * Place().z; };
    for (double frame : {1 / 30., 1 / 60., 1 / 144.})
        for (float way : {1.f, -1.f}) {
            // It starts uphill to run down and downhill to run up, a little above the surface. For
            // way = 1 that is z = -8 and y = 11.9, where the slope is at about 11.4.
            PutTo({20, 9 + slope * 8 * way, -8 * way});
            Run(0.5, frame);
            const Vector3 stood = Place();
            const float height = above();
            Run(1, frame);
            // It has to stand still on the slope for a second without creeping down.
            EXPECT_LT(Vector3::Distance(Place(), stood), 0.001f);
            Stick(0, way);
            for (double time = 0; time < 1.5; time += frame) {
                const float before = Place().z;
                Run(frame, frame);
                EXPECT_NEAR(above(), height, 0.01f);
                EXPECT_FALSE(racer->IsJump());
                // The first 0.2 s are for gathering speed. After that the speed along z is 5 in
                // each single frame, up or down, so it is the level part of the way that counts,
                // not the length along the slope.
                if (time > 0.2)
                    EXPECT_NEAR((Place().z - before) * way / frame, 5, 0.1f);
            }
            EXPECT_NEAR((Place().z - stood.z) * way, 7.4f, 0.3f);
        }

    // On a thing that swings, without a tremble.
    auto raft = Box({-20, 0.5f, 0}, {3, 1, 3});
    PutTo({-20, 1, 0});
    engine::MoveTo(raft, {-17, 2, 1}, 1.5f).SetLoops(4, engine::TweenLoop::BackAndForth);
    // The place is kept in the raft's own coordinates, where a racer that is carried along doesn't
    // move.
    Vector3 stands = raft->PointToLocal(Place());
    // 180 frames are 3 s, twice the 1.5 s of the move, so the turn is among them.
    for (int i = 0; i < 180; ++i) {
        Run(1 / 60., 1 / 60.);
        EXPECT_LT(Vector3::Distance(raft->PointToLocal(Place()), stands), 0.01f)
            << "in frame " << i;
    }

    // At a wall it falls as usual.
    Box({0, 5, 30}, {10, 10, 1});
    PutTo({0, 0, 29});
    Stick(0, 1);
    Run(0.5);
    // The near face of the wall is at 29.5, and the racer's middle stays 0.2 away from it.
    EXPECT_NEAR(Place().z, 29.3f, 0.02f);
    // The stick still presses against the wall, which must neither hold the racer nor slow its
    // jump.
    EXPECT_NEAR(Leap().y, 1.35f, 0.1f);
    Run(0.04);
    EXPECT_NEAR(Place().y, 0, 0.01f);
}

TEST_F(SugerPlayerTest, SlipsOnIce) {
    auto ice = Create<engine::PhysicMaterial>();
    ice->dynamicFriction = 0.2f;
    floor->Get<engine::BoxCollider>()->SetMaterial(ice);
    // Measuring takes 0.1 s itself. After Run(0.95) it covers 0.95 to 1.05 s, so it gives the
    // speed at 1 s: 2.5, half of the full 5. Letting go takes the speed away just as slowly.
    auto speed = [&] {
        float before = Place().z;
        Run(0.1);
        return (Place().z - before) * 10;
    };
    Stick(0, 1);
    Run(0.95);
    EXPECT_NEAR(speed(), 2.5f, 0.2f);
    Run(1.5);
    EXPECT_NEAR(speed(), 5, 0.1f);
    Stick(0, 0);
    Run(0.95);
    EXPECT_NEAR(speed(), 2.5f, 0.2f);
    Run(1.2);
    EXPECT_NEAR(speed(), 0, 0.1f);
}

TEST_F(SugerPlayerTest, SlidesAlongTheWay) {
    // The order of the children is the order of the points.
    auto points = [](std::vector<Vector3> places) {
        auto way = Create<Node>("way");
        for (Vector3 place : places)
            Create<Node>("p", way)->SetPosition(place);
        return way;
    };
    // The way goes 4 ahead, 5.66 aslant and 4 to the right, 13.66 in all, and begins where the
    // racer stands.
    auto way = Create<SugarHuashuiPath>(points({{0, 0, 0}, {0, 0, 4}, {4, 0, 8}, {8, 0, 8}}),
                                        points({{-30, 0, 0}}));
    racer->huashui = way;
    Event("Huatistart", "8");
    EXPECT_TRUE(Shown().InHuati);
    Run(1);
    // 8 units after one second: 4 ahead and 4 of the slanting part, which is about (2.8, 6.8).
    EXPECT_NEAR(Place().x, 3, 1);
    EXPECT_NEAR(Place().z, 6.5f, 1);
    Run(1.5);
    // 20 units after 2.5 s are 6.3 more than the way has, so x is about 14.
    EXPECT_GT(Place().x, 12) << "beyond the last point it goes on";
    Event("Huatistart", "8.5"); // this isn't a whole number
    Event("Huatiend", "1");
    float end = Place().x;
    Run(0.1);
    // The end event doesn't stop it on the spot: it still glides at more than 3 a second, and only
    // later does the state go.
    EXPECT_GT(Place().x - end, 0.3f);
    Run(1);
    EXPECT_FALSE(Shown().InHuati);
    Stick(1, 0);
    Run(0.2);
    end = Place().x;
    Run(1);
    EXPECT_NEAR(Place().x - end, 5, 0.05f) << "and runs";
}

TEST_F(SugerPlayerTest, NoDustStaysWhereASlideBeginsAndNoWaterWhereItEnds) {
    // An effect that was never made counts as not shown.
    auto shows = [](const char* effect) {
        auto node = Node::FindInWorld(effect);
        return node && node->IsActive();
    };
    Stick(0, 1); // all the time
    Run(0.5);
    EXPECT_TRUE(shows("run"));
    Event("Huatistart", "8");
    Run(0.5);
    EXPECT_TRUE(shows("huashui"));
    EXPECT_FALSE(shows("run"));
    // The stick is still held, so the dust has to come back without a new message.
    Event("Huatiend", "0");
    Run(0.5);
    EXPECT_TRUE(shows("run"));
    EXPECT_FALSE(shows("huashui"));
}

TEST_F(SugerPlayerTest, GetsOverWhatTheCourseDoes) {
    int deaths = 0;
    Watcher::On(SugarGameEvent::PlayerDeath, {racer, [&] { ++deaths; }});
    // A run covers 1 unit in 0.2 s. The distance counts in every direction, so it doesn't matter
    // where the stick points.
    auto runs = [&] {
        Vector3 before = Place();
        Run(0.2);
        return Vector3::Distance(Place(), before) > 0.6f;
    };
    Stick(0, 1); // the thumb stays there all the time

    // A spring throws it on, and takes the stick away for half a second since the last one.
    Run(0.5);
    Vector3 start = Place();
    racer->JumpByForce({0, 8.8f, 0});
    Stick(1, 0);
    Run(0.45);
    EXPECT_GT(Place().y, 2.3f);
    // 2.25 is 5 a second for 0.45 s: the racer keeps the speed it ran with, and the stick to the
    // right does nothing yet.
    EXPECT_NEAR(Place().z - start.z, 2.25f, 0.1f);
    EXPECT_NEAR(Place().x, start.x, 0.01f);
    start = Place();
    racer->AddForce({0, 1, 0});
    Run(0.45);
    // The second push came 0.45 s after the first and starts the half second anew. If it didn't,
    // the stick would be back after 0.05 s and take the racer about 2 units to the right. Only the
    // level distance counts, hence start.y.
    EXPECT_LT(Vector3::Distance({Place().x, start.y, Place().z}, start), 0.11f);
    Run(1.5);
    EXPECT_TRUE(runs());
    Stick(0, 1);

    using enum MoxEventType::GameComponentTrigger;
    for (int i = 0; i < 3; ++i) // the racer stands in the spring
        racer->TriggerGameComponent(TriggerTrap, nullptr);
    Run(0.3);
    // Three triggers without a frame between them are one death.
    EXPECT_EQ(deaths, 1);
    EXPECT_TRUE(runs());

    // It flies to the end of the path from wherever it touched it, and is thrown on.
    auto path = Create<Node>("path")->Add<FlyPathComponent>();
    auto way = Create<ObjComponentConfig::FlyPathComponentData>();
    way->endpos = "0,4,10";
    way->flyspeed = "10";
    path->Init(way);
    // The quarter turn makes the end (0, 4, 10) of the path (10, 4, 0) in the world, which is why
    // x is looked at below.
    path->ThisNode().SetAngles({0, 90, 0}); // its points are its own
    PutTo({0, 0, 0});
    racer->TriggerGameComponent(TriggerFlyPath, way);
    // The path is 10.77 long and takes 1.08 s at a speed of 10, so this is the middle of it, at a
    // height of 2. The next 0.6 s lead just beyond its end.
    Run(0.54);
    EXPECT_TRUE(Shown().InFly);
    EXPECT_NEAR(Place().y, 2, 0.2f);
    Run(0.6);
    EXPECT_FALSE(Shown().InFly);
    EXPECT_GT(Place().x, 10);
    Run(1);
    EXPECT_NEAR(Place().y, 0, 0.01f);

    // A hammer comes from the right.
    auto hammer = Box({3, 1, 0}, {1, 1, 6});
    auto event = hammer->Add<TriggerEventComponent>();
    auto settings = Create<ObjComponentConfig::TriggerEventComponentData>();
    settings->eventkey = "Jifei";
    event->Init(settings);
    // PutTo lets 0.3 s pass, so the hammer sets out only after it. Nobody triggers the event here:
    // the touch has to do it.
    PutTo({0, 0, 0});
    engine::MoveTo(hammer, {-1, 1, 0}, 0.3f);
    Run(0.5);
    EXPECT_TRUE(Shown().InHit && !Shown().OnGround);
    // It is thrown to the left, the way the hammer moves.
    EXPECT_LT(Place().x, -1);
    EXPECT_GT(Place().y, 0.5f);
    Stick(0, 1);
    Run(1);
    start = Place();
    Run(0.3);
    EXPECT_NEAR(Place().z, start.z, 0.1f) << "it lies";
    Run(1.5);
    EXPECT_FALSE(Shown().InHit);
    EXPECT_TRUE(runs());
    EXPECT_NEAR(Place().y, 0, 0.01f);
}

// A course tells of each thing once, as the racer gets there.
TEST_F(SugerPlayerTest, WhatItFliesIntoCounts) {
    using enum MoxEventType::GameComponentTrigger;
    // It gives back the settings and not the ring, as these are what TriggerGameComponent takes.
    auto path = [](Vector3 place, const char* end) {
        auto way = Create<ObjComponentConfig::FlyPathComponentData>();
        way->endpos = end;
        way->flyspeed = "10";
        auto ring = Create<Node>("ring")->Add<FlyPathComponent>();
        ring->ThisNode().SetPosition(place);
        ring->Init(way);
        return way;
    };
    // The second path begins at (0, 4, 9), close to where the racer is after 1 s of the 1.08 s
    // that the first one takes. It has to leave the first for the second, whose 10 units last 1 s
    // more.
    const auto first = path({}, "0,4,10"), next = path({0, 4, 9}, "10,0,0");
    racer->TriggerGameComponent(TriggerFlyPath, first);
    Run(1);
    racer->TriggerGameComponent(TriggerFlyPath, next);
    Run(0.95);
    EXPECT_TRUE(Shown().InFly);
    auto boost = Create<ObjComponentConfig::BuffTriggerComponentData>();
    boost->buffdir = Vector3::Right;
    boost->buffpower = "20";
    boost->bufftime = "0.5";
    racer->TriggerGameComponent(BuffTrigger, boost);
    Run(0.1);
    EXPECT_FALSE(Shown().InFly);
    EXPECT_NEAR(Place().x, 10, 1);
    Run(0.5);
    // A running racer makes 5 a second, so more than 8 comes from what pushed it.
    EXPECT_GT(racer->Rigid->Velocity().x, 8);

    // What pushed the racer before stays behind.
    PutTo({});
    racer->TriggerGameComponent(BuffTrigger, boost);
    // The flight begins right after the boost to the right and takes 1 s. At 1.4 s it is over, and
    // nothing of the boost may be left in the speed.
    racer->TriggerGameComponent(TriggerFlyPath, path({}, "0,0,10"));
    Run(1.4);
    EXPECT_FALSE(Shown().InFly);
    EXPECT_LT(racer->Rigid->Velocity().x, 1);
}

// Springs throw as strongly as the makers of courses have saved it: a speed of the power times 1.25, however fast the
// racer was.
TEST_F(SugerPlayerTest, SpringsThrowItAsFastAsTheySay) {
    racer->ThisNode().Add<PlayerGameComponentManager>()->Init(Ref<Player>(racer));
    auto settings = Create<ObjComponentConfig::SpringComponentData>();
    // By the rule above, 8 gives a speed of 10.
    settings->springpower = "8";
    settings->getspringdir = 1;
    auto spring = Create<Node>("spring")->Add<SpringComponent>();
    spring->Init(settings);
    // Once from standing and once 0.1 s into a jump. Both must get equally high above the place of
    // the touch, so the spring replaces the speed upwards and doesn't add to it.
    for (bool rises : {false, true}) {
        SCOPED_TRACE(rises);
        PutTo({0, 0, 0});
        if (rises) {
            racer->Jump();
            Run(0.1);
        }
        const float start = Place().y;
        spring->TriggerGObj(&racer->ThisNode(), nullptr);
        float top = 0;
        for (int i = 0; i < 100; ++i) {
            Run(0.02);
            top = std::max(top, Place().y - start);
        }
        EXPECT_NEAR(top, 3.9f, 0.3f);
    }
}

TEST_F(SugerPlayerTest, AWindFromBelowLiftsItAndABeltDoesNot) {
    auto highest = [&](Vector3 force) {
        PutTo({0, 0, 0});
        float top = 0;
        for (int i = 0; i < 100; ++i) {
            // The force is set again before each step, as for a racer that stays in the wind.
            racer->SetContinueForce(force);
            Run(0.02);
            top = std::max(top, Place().y);
        }
        return top;
    };
    EXPECT_GT(highest({0, 8, 0}), 0.5f);
    // This force points mostly sideways, and its small part upwards must not take the racer off
    // the ground.
    EXPECT_LT(highest({2, 0.3f, 0}), 0.05f);
}
