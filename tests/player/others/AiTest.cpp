// How others are seen to move: ten places a second come here late and unevenly.
#include "player/others/Ai.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Assets.h"
#include "games/race/robots/RobotPlayRecordManager.h"
#include "proto/clients.pb.h"
#include "room/PlayerSync.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/components/Thing.h"
#include "tests/player/others/SeenWalk.h"

namespace {

class AiTest : protected OwnData, public World {
protected:
    AiTest() : ai(Person("1002")) {
        Come({0, 0, 0});
        Run(1);
    }
    static Ref<Ai> Person(const std::string& id) {
        auto node = Create<Node>(id);
        Create<Node>("Body", node)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        return node->Add<Ai>();
    }
    void Come(Vector3 place) {
        Protos::SyncUserPosition record;
        record.X = place.x;
        record.Z = place.z;
        ai->AddSyncState(record);
    }
    Vector3 Place() const { return ai->ThisNode().Position(); }

    Ref<Ai> ai;
};

} // namespace

TEST_F(AiTest, WalksSmoothlyOverAPoorLink) {
    int walks = 0, stumbles = 0;
    float late = 0;
    for (double frame : {1 / 30., 1 / 144.})
        for (unsigned seed = 1; seed <= 40; ++seed) {
            const SeenWalk seen(*ai, frame, seed);
            ++walks;
            stumbles += seen.jerk > 0.4f * SeenWalk::Speed;
            late += seen.late;
            EXPECT_LT(seen.aside, 0.06f);
            Run(3); // those that are still on their way never come
            ai->PutTo({}, 0);
        }
    EXPECT_LE(stumbles, walks / 40); // where several were lost in a row
    EXPECT_LT(late / float(walks), 0.4) << "they live in the past";
}

// The last places may be late; nobody guesses where they lead.
TEST_F(AiTest, WhoStopsIsNotSeenBeyondThatPlace) {
    constexpr float end = 1;
    for (int i = 1; i <= 5; ++i) {
        Come({end * float(i) / 5, 0, 0});
        Run(0.1);
    }
    for (int i = 0; i < 50; ++i) {
        Run(0.02);
        EXPECT_LE(Place().x, end);
    }
    EXPECT_EQ(Place().x, end);
}

TEST_F(AiTest, WhoseLinkBreaksInMidStepDoesntWalkOnInOnePlace) {
    auto walk = [this](float x, bool races, const char* clip = "walk") {
        Protos::SyncUserPosition record;
        record.X = x;
        record.Ani = clip;
        if (races) {
            record.SugarAni.Make().OnGround = true;
            record.SugarAni->Movespeed = 1;
        }
        ai->AddSyncState(record);
        Run(0.1);
    };
    for (int i = 1; i <= 40; ++i)
        walk(0.1f * float(i), false);
    EXPECT_EQ(ai->curClipname, "walk");
    Run(3);
    EXPECT_EQ(ai->curClipname, "idle");
    walk(4.1f, false); // their link is back
    Run(0.2);
    EXPECT_EQ(ai->curClipname, "walk");
    const std::pair<const char*, const char*> rests[] = {
        {"swrun", "swidle"},
        {"downswim", "downswimstand"},
        {"fish_nayuguan_walk", "fish_nayuguan_idle"},
        {"invertBack_HoldHand_Walk_Women", "idle"}, // nobody leads them any more
        {"dance", "dance"}};
    for (const auto& [last, rest] : rests) {
        walk(4.2f, false, last);
        Run(3);
        EXPECT_EQ(ai->curClipname, rest) << last;
    }

    for (int i = 1; i <= 40; ++i)
        walk(4 + 0.1f * float(i), true);
    EXPECT_GT(ai->animator->GetFloat("movespeed"), 0);
    EXPECT_TRUE(Node::FindInWorld("run")) << "there is dust";
    Run(3);
    EXPECT_EQ(ai->animator->GetFloat("movespeed"), 0);
    EXPECT_FALSE(Node::FindInWorld("run"));
}

// The user comes while somebody's phone sleeps, and hears nothing but the last place that the room has of them.
TEST_F(AiTest, WhoLostTheirLinkBeforeStandsStill) {
    auto sleeper = Person("1003");
    Protos::SyncUserPosition last;
    last.Ani = "run";
    sleeper->SyncState(last);
    Run(3);
    EXPECT_EQ(sleeper->curClipname, "idle");
}

TEST_F(AiTest, WhoseLinkBreaksInALeapComesDown) {
    auto floor = Create<Node>("Floor");
    floor->SetPosition({0, -0.5f, 0});
    floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
    PlaceThing(Create<Node>("ferry"), "ferry",
               R"({"componentkey": "RoleInObjectSyncComponent", "onlyId": "ferry"})");
    const std::pair<const char*, bool> cases[] = {{"0", false}, {"ferry", false}, {"0", true}};
    for (const auto& [ride, races] : cases) {
        Protos::SyncUserPosition record;
        record.Y = record.LY = 1.2f;
        record.TrafficID = ride;
        record.Ani = "jump";
        if (races)
            record.SugarAni.Make().Movespeed = 1;
        ai->AddSyncState(record);
        Run(1);
        EXPECT_NEAR(Place().y, 1.2f, 0.01f);
        Run(2);
        EXPECT_NEAR(Place().y, 0, 0.01f) << ride << races;
        EXPECT_EQ(ai->curClipname, "idle");
    }
    EXPECT_TRUE(ai->animator->GetBool("onGround"));
}

TEST_F(AiTest, WhoseLinkBreaksOnALiftGoesOnWithIt) {
    auto lift = Create<Node>("lift");
    auto deck = Create<Node>("deck", lift);
    deck->SetLocalPosition({0, -0.5f, 0});
    deck->Add<engine::BoxCollider>()->SetSize({2, 1, 2});
    auto seenAt = [&](float height) {
        lift->SetPosition({0, height, 0});
        Run(0.1);
        return Place().y;
    };
    seenAt(0.2f); // the lift was lower when they told their place
    Come({0.5f, 0, 0});
    Run(1);
    for (float height : {0.5f, 2.6f, -1.f})
        EXPECT_NEAR(seenAt(height), height, 0.01f);
    seenAt(0.4f);
    Come({0.6f, 0, 0}); // they are back, below it
    Run(1);
    EXPECT_EQ(seenAt(0.02f), 0) << "which presses nobody into the ground";

    ai->VehicleEnterFun();
    ai->ThisNode().SetPosition({30, 0, 0});
    seenAt(3);
    ai->VehicleExitFun();
    EXPECT_EQ(seenAt(4), 0) << "it is far away";
}

// Nobody is seen to fly there.
TEST_F(AiTest, WhoGoesThroughADoorIsThereAtOnce) {
    Come({20, 0, 0});
    for (int i = 0; i < 50; ++i) {
        Run(0.01);
        EXPECT_TRUE(Place().x == 0 || Place().x == 20) << Place().x;
    }
    EXPECT_EQ(Place().x, 20);
}

// A recorded race has fewer places a second.
TEST_F(AiTest, WhoFallsFastIsSeenToFall) {
    ai->SetInterval(0.3f);
    ai->SetIsNeedDelay(false);
    Come({7, 0, 0});
    Run(0.15);
    EXPECT_NEAR(Place().x, 3.5, 0.5);
}

TEST_F(AiTest, RobotsRunARecordedRaceEvenly) {
    Create<Node>("PlayerSync")->Add<PlayerSync>();
    auto robots = RobotPlayRecordManager::Instance();
    RobotPlayRecordManager::Line line(20);
    for (std::size_t i = 0; i < line.size(); ++i) {
        line[i].X = float(i);
        line[i].Ani = "run";
    }
    robots->AddRecordPlay(ai, line);
    for (int i = 0; i < 40; ++i) {
        const float before = Place().x;
        Run(0.1);
        if (i > 10)
            EXPECT_NEAR(Place().x - before, 1 / 3.f, 0.04f) << i;
        robots->SyncRobotRecord();
    }
    robots->ClearAll();
}

// After a long silence they are soon where they are, and don't live in the past.
TEST_F(AiTest, CatchesUp) {
    for (int i = 0; i < 200; ++i)
        Come({float(i), 0, 0});
    Run(3);
    EXPECT_EQ(Place(), Vector3(199, 0, 0));
}

// People were switched off in the room's settings for a while.
TEST_F(AiTest, WhoWasHiddenIsWhereTheyAre) {
    ai->ThisNode().SetActive(false);
    for (int i = 1; i < 40; ++i)
        Come({float(i), 0, 0});
    ai->ThisNode().SetActive(true);
    Run(0.02);
    EXPECT_EQ(Place(), Vector3(39, 0, 0));
}

// Each client shows a throw itself, at once; the last places of the run before come later.
TEST_F(AiTest, AThrowOutOfARunIsSeen) {
    auto move = [&](const char* name) {
        ai->SetSyncAniState(name);
        Run(0.1);
    };
    move("run");
    auto wave = Create<engine::Clip>();
    wave->name = "throws";
    ai->animator->SetClip("reserved", wave);
    ai->animator->Play("reserved");
    move("idle");
    EXPECT_EQ(ai->animator->Now().clip, wave);
    move("run"); // they run on
    EXPECT_EQ(ai->animator->Now().state, "run");
}

TEST_F(AiTest, HandsThatLieOnAPianoAreSeenToLeaveIt) {
    auto plays = Create<engine::Clip>();
    plays->name = "piano_low";
    plays->length = 0.5f;
    ai->ReservedLoadAnimator(plays);
    Run(1);
    ASSERT_TRUE(ai->RestsInLastPose());
    ai->Do("idle");
    Run(0.5);
    EXPECT_EQ(ai->animator->Now().state, "idle");
}

// A ferry takes along who says that they are on it.
TEST_F(AiTest, WhoGotOffIsNoLongerCarried) {
    auto ferry = Create<Node>("ferry");
    PlaceThing(ferry, "ferry",
               R"({"componentkey": "RoleInObjectSyncComponent", "onlyId": "ferry"})");
    auto tell = [&](const char* trafficId, float x) {
        Protos::SyncUserPosition record;
        record.TrafficID = trafficId;
        record.X = record.LX = x;
        for (int i = 0; i < 2; ++i) // the first one only gets them on or off
            ai->SyncState(record);
        ferry->SetPosition(ferry->Position() + Vector3(10, 0, 0));
        Run(0.3);
        return Place().x;
    };
    EXPECT_EQ(tell("ferry", 1), 11);
    EXPECT_EQ(tell("0", 5), 5);
    EXPECT_FALSE(ai->ThisNode().Parent());
}

TEST_F(AiTest, WhoRidesABikeInAFerryIsStillInItAfterwards) {
    auto ferry = Create<Node>("ferry");
    PlaceThing(ferry, "ferry",
               R"({"componentkey": "RoleInObjectSyncComponent", "onlyId": "ferry"})");
    ferry->SetPosition({20, 0, 0});
    Protos::SyncUserPosition record;
    record.TrafficID = "ferry";
    record.LX = 1;
    auto tell = [&] {
        ai->SyncState(record);
        Run(0.3);
    };
    tell();
    auto saddle = Create<Node>("saddle");
    ai->ThisNode().SetParent(saddle);
    ai->VehicleEnterFun();
    tell(); // told before they got in
    EXPECT_EQ(ai->ThisNode().Parent(), saddle);
    ai->ThisNode().SetParent(nullptr);
    ai->VehicleExitFun();
    Run(0.3);
    EXPECT_FALSE(ai->ThisNode().Parent());
    tell();
    EXPECT_EQ(Place().x, 21);
}

// Who gets into a car tells nothing more of how they walk.
TEST_F(AiTest, WhoWalksToACarDoesntWalkInIt) {
    Protos::SyncUserPosition record;
    record.Ani = "walk";
    ai->AddSyncState(record);
    Run(0.3);
    EXPECT_EQ(ai->curClipname, "walk");
    ai->AddSyncState(record); // still on its way as they get in
    ai->VehicleEnterFun();
    Run(1);
    EXPECT_EQ(ai->curClipname, "idle");
    ai->VehicleExitFun();
    ai->AddSyncState(record);
    Run(0.3);
    EXPECT_EQ(ai->curClipname, "walk");
}

// Who sits still in a ferry tells their place only once.
TEST_F(AiTest, WhoIsInAFerryThatComesLaterIsTakenAlong) {
    Protos::SyncUserPosition record;
    record.TrafficID = "ferry";
    record.X = 7;
    record.LX = 1;
    ai->SyncState(record);
    Run(0.3);
    EXPECT_EQ(Place().x, 7);
    auto ferry = Create<Node>("ferry");
    PlaceThing(ferry, "ferry",
               R"({"componentkey": "RoleInObjectSyncComponent", "onlyId": "ferry"})");
    ferry->SetPosition({20, 0, 0});
    Run(0.3);
    EXPECT_EQ(Place().x, 21);
}

TEST_F(AiTest, TheyMoveAsTheySay) {
    for (const char* move : {"walk", "run", "jump", "swidle", "walk", "idle"}) {
        Protos::SyncUserPosition record;
        record.Ani = move;
        ai->SyncState(record);
        Run(0.3);
        EXPECT_EQ(ai->animator->Now().state, move);
    }
}

// In the race people do what the record says, in any order; the names of their moves don't count.
TEST_F(AiTest, RunsSlidesAndFliesInTheRace) {
    using State = Protos::SyncSugarAniState;
    const std::pair<std::function<void(State&)>, const char*> cases[] = {
        {[](State& s) { s.OnGround = true; }, "race"},
        {[](State&) {}, "race_air"},
        {[](State& s) { s.InPudao = true; }, "race_dive"},
        {[](State& s) { s.OnGround = s.InHuati = true; }, "race_slide"},
        {[](State& s) { s.InHuati = s.InDie = true; }, "race_lies"},
        {[](State& s) { s.OnGround = s.InPudao = true; }, "race_dive"},
        {[](State& s) { s.OnGround = true; }, "race_getup"}};
    for (const auto& [set, shown] : cases) {
        Protos::SyncUserPosition record;
        record.Ani = "dance";
        set(record.SugarAni.Make());
        ai->SyncState(record);
        Run(0.3);
        EXPECT_EQ(ai->animator->Now().state, shown);
    }
}
