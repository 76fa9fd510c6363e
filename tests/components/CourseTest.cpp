// Placed things that games are made of: ladders, ropes, bombs, checkpoints, launchers, and what people hold.
#include "avatar/editor/CharacterAnimControl.h"
#include "components/courses/LaunchComponent.h"
#include "components/courses/ProjectileMathf.h"
#include "components/courses/ProjectileShootComponent.h"
#include "components/courses/ProjectileShootModelOpra.h"
#include "components/courses/RevivePointComponent.h"
#include "components/courses/TrapComponent.h"
#include "components/framework/ComponentConfig.h"
#include "components/motion/LadderComponent.h"
#include "components/motion/RopeSolvers.h"
#include "components/music/AudioController.h"
#include "components/music/AudioPatCommonMono.h"
#include "components/music/MusicMover.h"
#include "components/rules/TimeCountComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Follower.h"
#include "engine/draw/Light.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Assets.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "tests/TemplateText.h"
#include "tests/World.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using namespace ObjComponentConfig;

namespace {

// Sets single things into a world with one avatar, lets time run and looks at what became of them.
// Thing() makes a node with one component and its settings; the avatar stands five units in front
// of the origin, where things appear, until a test moves it. Many tests count over a stretch of
// time, so their bounds follow from the length of the run and the size of its steps, the second
// argument of Run. Others hand in extreme settings and check that the number of objects stays
// bounded and that all of them go with their maker.
class CourseTest : public World {
protected:
    CourseTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                                   "AniController");
        auto avatar = Create<Node>("avatar");
        avatar->SetPosition({0, 0, -5});
        avatar->Add<engine::CharacterController>();
        Create<Node>("body", avatar)
            ->Add<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        player = avatar->Add<Player>();
        // There is no floor, so with gravity the avatar would fall, and the heights and places
        // checked below would not hold.
        player->useGravity = false;
        engine::SetField(*PlayerController::GetInstance(), "_role", player);
    }
    // The child has to exist before Init, since some components switch the parts below them and
    // the tests look at Child(0).
    template <class T, class D>
    Ref<T> Thing(Shared<D> settings) {
        auto node = Create<Node>("thing");
        Create<Node>("part", node);
        auto thing = node->Add<T>();
        thing->Init(settings);
        return thing;
    }
    Vector3 Place() const { return player->ThisNode().Position(); }
    // A thing may take away the control or the body; the avatar is free again when both are back.
    bool IsFree() const { return PlayerController::GetInstance()->IsContorl && player->HasBody(); }
    Ref<Player> player;
};

} // namespace

TEST_F(CourseTest, ALadderLetsGoAtBothEndsAndWhenItGoes) {
    auto settings = Create<LadderComponentData>();
    settings->endpos = {0, 3, 0};
    settings->enabled = 0; // makers of rooms may have written that
    auto ladder = Thing<LadderComponent>(settings);
    // Start height, stick and expected end: up from 0 to 3, down from 3 to 0, and down while
    // already at the foot, which must let go as well instead of holding the avatar there.
    for (auto [from, stick, height] :
         {std::tuple{0.f, 1.f, 3.f}, {3.f, -1.f, 0.f}, {0.f, -1.f, 0.f}}) {
        player->ThisNode().SetPosition({0, from, -0.5f});
        ladder->OnClickComponent(true);
        EXPECT_FALSE(IsFree());
        // The stick's position is told once and holds until the next message, so it is set back to
        // zero at the end of each round.
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, stick);
        // At most 500 steps of 0.02, ten seconds, so a ladder that doesn't let go fails the test
        // instead of hanging it.
        for (int i = 0; i < 500 && !IsFree(); ++i)
            Run(0.02);
        EXPECT_TRUE(IsFree()) << "from " << from;
        EXPECT_NEAR(Place().y, height, 0.1f) << "from " << from;
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    }
    // This time nobody touches the stick, so the avatar is still on the ladder when it is
    // destroyed. Without the release it would stay without control for good.
    ladder->OnClickComponent(true);
    Run(2);
    Destroy(&ladder->ThisNode());
    Run(0.02);
    EXPECT_TRUE(IsFree());
}

TEST_F(CourseTest, AThingComesAndGoesByItsTimes) {
    auto settings = Create<TimeCountComponentData>();
    // The times are texts: one second until it first goes, two seconds away, three seconds there,
    // then again from the going.
    settings->delay = "1";
    settings->disappeartime = "2";
    settings->appeartime = "3";
    auto star = Thing<TimeCountComponent>(settings);
    auto mesh = star->ThisNode().Add<engine::MeshRenderer>(); // many models have nothing but a mesh
    std::string seen;
    for (int i = 0; i < 12; ++i) {
        // Looks are taken in the middle of each second, at 0.5, 1.5 and so on, away from the
        // moments of change. So 0.5 sees it, 1.5 and 2.5 don't, 3.5 to 5.5 do, and the string
        // repeats 00111 after the first 1.
        Run(0.5);
        const bool isShown = star->ThisNode().Child(0)->IsSwitchedOn();
        // The mesh sits on the thing itself, not on a child, so it has to be switched along with
        // the children.
        EXPECT_EQ(mesh->IsEnabled(), isShown) << i;
        seen += isShown ? '1' : '0';
        Run(0.5);
    }
    EXPECT_EQ(seen, "100111001110");
}

TEST_F(CourseTest, WhatComesAndGoesDoesSoForEverybodyAtOnce) {
    MainAccountData::Instance() = Create<MainAccountData>(); // which knows the server's time
    auto settings = Create<TimeCountComponentData>();
    settings->delay = "1";
    settings->disappeartime = "2";
    settings->appeartime = "3";
    auto first = Thing<TimeCountComponent>(settings);
    Run(3.3);
    // It starts 3.3 seconds after the first. If each counted from its own beginning, the two would
    // differ within a cycle of 5 seconds; counting by the server's time, they agree.
    auto second = Thing<TimeCountComponent>(settings); // as somebody sees it who comes later
    int hidden = 0;
    for (int i = 0; i < 50; ++i) {
        Run(0.1);
        bool isShown = first->ThisNode().Child(0)->IsSwitchedOn();
        hidden += !isShown;
        EXPECT_EQ(second->ThisNode().Child(0)->IsSwitchedOn(), isShown) << i;
    }
    // 50 looks at 0.1 seconds cover one cycle of 2 + 3 seconds, of which 2 are hidden: 20 looks,
    // give or take one at an edge.
    EXPECT_NEAR(hidden, 20, 1);
}

TEST_F(CourseTest, ATrapThatTakesTurnsIsHarmlessAtTimes) {
    auto settings = Create<TrapComponentData>();
    settings->trapintermittent = true;
    auto trap = Thing<TrapComponent>(settings);
    int caught = 0;
    // Each catch is counted by the revive event it sends; the trap is given as the owner of the
    // handler.
    Mox_HL::HEventMain::EventOn(Mox_HL::EventType::OnPlayerRevive, {trap, [&] { ++caught; }});
    for (int i = 0; i < 20; ++i) {
        // Called directly, so the avatar need not stand in the trap and the count depends on the
        // time alone.
        trap->InSideLoopTrigger(&player->ThisNode(), {});
        Run(0.1);
    }
    // 20 touches over two seconds, about half of them while the trap is harmful.
    EXPECT_NEAR(caught, 10, 1);
}

// At different times, somebody would be struck by what the others don't see.
TEST_F(CourseTest, WhatShootsDoesSoForEverybodyAtOnce) {
    MainAccountData::Instance() = Create<MainAccountData>(); // which knows the server's time
    auto settings = Create<LaunchComponentData>();
    settings->launchpower = 1;
    settings->launchrate = 0.5f;
    Thing<LaunchComponent>(settings);
    // 2.7 seconds is off the launcher's beat, so the second one, counting from its own start,
    // would shoot at other moments than the first.
    Run(2.7);
    Thing<LaunchComponent>(settings); // on the phone of somebody who comes later
    auto balls = [] { return int(Node::FindBehaviours<LaunchBulletComponent>().size()); };
    // Taken when both launchers stand, so the earlier shots of the first are not counted as new.
    int known = balls(), pairs = 0;
    for (int i = 0; i < 80; ++i) {
        Run(0.1);
        const int more = balls() - known;
        // One new ball within a step would mean that a single launcher fired; two together are a
        // pair.
        EXPECT_NE(more, 1) << i;
        pairs += more == 2;
        known += more;
    }
    // Without this, launchers that never shoot would pass the test.
    EXPECT_GE(pairs, 3);
}

TEST_F(CourseTest, AGateCountsHoweverOneGotIntoIt) {
    auto settings = Create<RevivePointComponentData>();
    settings->points = {Create<RevivePoint>()};
    settings->points[0]->triggerscale = {4, 4, 4};
    Thing<RevivePointComponent>(settings);
    player->ThisNode().Add<PlayerGameComponentManager>()->Init(player);
    // The first run has the avatar outside, to show that the gate doesn't count by itself.
    Run(0.1);
    EXPECT_TRUE(RevivePointComponent::GetRevivePoints().empty());
    // Placed inside at once, without crossing the edge: the gate reaches 2 to each side of the
    // origin, and z is 1.
    player->ThisNode().SetPosition({0, 0, 1});
    Run(0.1);
    EXPECT_EQ(RevivePointComponent::GetRevivePoints().size(), 1u);
}

TEST_F(CourseTest, WhoIsLedThroughAGateComesBackToIt) {
    auto settings = Create<RevivePointComponentData>();
    settings->points = {Create<RevivePoint>()};
    auto gate = Thing<RevivePointComponent>(settings);
    player->ThisNode().Add<PlayerGameComponentManager>()->Init(player);
    auto friendly = Create<Node>("friend"), car = Create<Node>("car");
    Create<Node>("body", friendly)->Add<engine::Animator>();
    friendly->Add<RoleBase>();
    // The avatar is now carried by another node instead of walking by its own controller.
    player->SetEnableCharacterController(false);
    // The car comes first because the gate stays remembered once it counts. The friend is told
    // from the car by RoleBase and a body with an Animator.
    for (const auto& [by, isLed] : {std::pair{car, false}, {friendly, true}}) {
        player->ThisNode().SetParent(by);
        // Both carriers stand at the origin, so this puts the avatar into the gate.
        player->ThisNode().SetLocalPosition({});
        Run(0.1);
        EXPECT_EQ(player->RevivePoint() == gate, isLed) << by->Name();
    }
    EXPECT_TRUE(RevivePointComponent::GetRevivePoints().empty()) << "a race counts own steps";
}

TEST_F(CourseTest, AThrowArrives) {
    Vector3 start{1, 2, 3}, end{7, 1, -5};
    // Asks for the time at which this velocity reaches the end and then for the place at that
    // time. Going there by the two functions checks a velocity without knowing which formula made
    // it.
    auto arrives = [&](Vector3 velocity) {
        float time = ProjectileMathf::VelocityGetTime(start, end, velocity);
        return (ProjectileMathf::PositionAtTime(start, velocity, time) - end).Length() < 0.01f;
    };
    // The functions with an optional result can fail; value() throws then, which fails the test.
    EXPECT_TRUE(arrives(ProjectileMathf::VelocityByAngle(start, end, 60).value()));
    EXPECT_TRUE(arrives(ProjectileMathf::VelocityByA(start, end, -0.2f).value()));
    EXPECT_TRUE(arrives(ProjectileMathf::VelocityByHeight(start, end, 4)));
    // At a speed that is more than enough, two arcs hit the same point, a flat one and a steep
    // one; the higher first speed upwards marks the second.
    auto arcs = ProjectileMathf::VelocitiesBySpeed(start, end, 14).value();
    EXPECT_TRUE(arrives(arcs.low) && arrives(arcs.high));
    EXPECT_GT(arcs.high.y, arcs.low.y);
    // The end is 7 above the start and just 0.1 away on the ground, while at 45 degrees the throw
    // can rise no more than it goes sideways.
    EXPECT_FALSE(ProjectileMathf::VelocityByAngle(start, {1, 9, 3.1f}, 45)) << "too steep";
    EXPECT_FALSE(ProjectileMathf::VelocitiesBySpeed(start, end, 2)) << "too slow";
    EXPECT_FALSE(ProjectileMathf::VelocityByA(start, end, 0.2f)) << "it would fall upwards";
    // With start and end the same there is no direction to throw in, so the result is empty.
    EXPECT_FALSE(ProjectileMathf::VelocityByAngle(start, start, 45));
    // The ground distance is 10: 6 along x and 8 along z.
    auto way = ProjectileMathf::Positions(start, arcs.high, 10, 16); // the distance between the two
    EXPECT_EQ(way.front(), start);
    EXPECT_LT((way.back() - end).Length(), 0.01f);
    // With gravity given as -1 and a time of 2, y is 2 * 2 - 1 * 2 * 2 / 2 = 2, and x and z are
    // simply 1 * 2 and 3 * 2.
    EXPECT_EQ(ProjectileMathf::PositionAtTime({}, {1, 2, 3}, 2, -1), Vector3(2, 2, 6));
}

TEST_F(CourseTest, BulletsAreGoneInTheEnd) {
    auto settings = Create<LaunchComponentData>();
    settings->launchrate = 1;
    settings->launchpower = 1;
    auto cannon = Thing<LaunchComponent>(settings);
    // One shot a second makes about 30 in this time, but at most 21 may be left, so each bullet
    // ends after some 20 seconds.
    Run(30.5);
    int count = int(Node::FindBehaviours<LaunchBulletComponent>().size());
    EXPECT_GE(count, 18);
    EXPECT_LE(count, 21);
    // Clearing the cannon takes along what it has already shot, not just the shots to come.
    cannon->Clear();
    Run(0.02);
    EXPECT_TRUE(Node::FindBehaviours<LaunchBulletComponent>().empty());
}

TEST_F(CourseTest, ABulletTellsWhomItHits) {
    int hits = 0;
    using Trigger = MoxEventType::GameComponentTrigger;
    // The types in the angle brackets have to match the handler's parameters. The avatar is the
    // owner here, so the handler belongs to it.
    Mox_HL::HEventMain::Register<Trigger, Shared<ComponentData>>(
        Mox_HL::EventType::TriggerComponent,
        {player.Get(), [&](Trigger trigger, const Shared<ComponentData>&) {
             hits += trigger == Trigger::TriggerBullet;
         }});
    auto settings = Create<LaunchComponentData>();
    settings->launchrate = 1;
    settings->launchpower = 10;
    // Turned by 180 degrees, the launcher shoots towards negative z, where the avatar stands at
    // -5.
    settings->launchdir = {0, 180, 0};
    settings->launchpos = {0, 1, 0};
    settings->bulletdata->isboom = settings->bulletdata->playertriggerboom = 1;
    settings->bulletdata->boomtype = 1;
    // Longer than the whole run, so no bomb's delay ends before the hits are counted.
    settings->bulletdata->boomdelay = 3;
    Thing<LaunchComponent>(settings);
    Run(2.9);
    EXPECT_EQ(hits, 2);
}

// Who made the room may have written anything.
TEST_F(CourseTest, SenselessLaunchersDoNoHarm) {
    // Each text is a piece of JSON that is put into the same record: speeds far too big, missing
    // or disabled bullet settings, and a negative delay.
    for (const char* settings :
         {R"("launchpower": 1e30, "bulletdata": null)", R"("bulletdata": {"enabled": 0})",
          R"("bulletdata": {"bulletg": 1e30, "boomtype": 1, "boomdelay": -1})"}) {
        // Doubled braces come out as single ones in Format; {0} is where the piece goes.
        auto record = ComponentConfig::TurnToData(
            Format(R"({{"componentkey": "LaunchComponent", "launchrate": 1e9, {0}}})", settings));
        auto cannon = Thing<LaunchComponent>(record);
        // 210 steps of 0.1 seconds. A rate of 1e9 must not be taken at its word: the bound of 402
        // is less than two bullets for each step.
        Run(21, 0.1);
        EXPECT_LE(Node::FindBehaviours<LaunchBulletComponent>().size(), 402u) << settings;
        // Leaves an empty world, or the next case would count these bullets as its own.
        cannon->Clear();
        Run(0.02);
    }
}

TEST_F(CourseTest, WhatIsThrownDoesNotPileUp) {
    // One case for each way of throwing: by time of arrival, by physics, by speed and by velocity.
    // The speed of 1e25 would quickly carry an object beyond what a float can place exactly.
    for (const char* item :
         {R"("arriveTime": 1)", R"("isPhysical": true)", R"("LaunchType": 1, "launchSpeed": 1e25)",
          R"("LaunchType": 2, "Velocity": {"x": 0, "y": 5, "z": 0})"}) {
        auto thrower = Create<Node>("thrower");
        // The thing to throw is found below a child called Model.
        Create<Node>("bullet", Create<Node>("Model", thrower))->Add<engine::BoxCollider>();
        auto component = thrower->Add<ProjectileShootComponent>();
        // The settings are put in directly and Play is called by hand, so no trigger or Init is
        // involved.
        component->data = ComponentConfig::TurnToData(
                              Format(R"({{"componentkey": "ProjectileShootSave", "items": [{{
                                 "localEndPosition": {{"x": 0, "y": 0, "z": 5}}, {0}}}]}})",
                                     item))
                              .As<ProjectileShootSaveData>();
        component->Play();
        // A minute in coarse steps, long enough for thrown things to pile up if they didn't end.
        Run(60, 0.1);
        auto thrown = Node::FindBehaviours<ProjectileShootModelOpra>();
        EXPECT_LE(thrown.size(), 52u) << item;
        // The comparison also fails for a place that isn't a number, since NaN is less than
        // nothing.
        for (const auto& one : thrown)
            EXPECT_LT(std::abs(one->ThisNode().Position().x), 1e6f) << item;
        // The thrown things are no children that the test made, yet they have to go with the
        // thrower.
        Destroy(thrower);
        Run(0.2);
        EXPECT_TRUE(Node::FindBehaviours<ProjectileShootModelOpra>().empty()) << item;
    }
}

TEST_F(CourseTest, MusicFallsOffSlowlyAndSilenceIsNothing) {
    auto control = Create<Node>("music")->Add<AudioController>();
    std::vector<float> samples(64);
    control->UpdataLit(samples);
    // Complete silence must give 0. A level measured against the loudest one so far would
    // otherwise divide zero by zero.
    EXPECT_EQ(control->Level(0), 0);
    samples[0] = 1;
    control->UpdataLit(samples);
    EXPECT_EQ(control->Level(0), 1);
    EXPECT_EQ(control->Level(15), 0);
    samples[0] = 0;
    // The fall gets faster: 0.005 first, then 0.0075, then 0.01125, each 1.5 times the one before.
    // So the sound stops at once but the level sinks gently.
    for (float level : {0.995f, 0.9875f, 0.97625f}) {
        control->UpdataLit(samples);
        EXPECT_NEAR(control->Level(0), level, 1e-4f);
    }
}

TEST_F(CourseTest, ThingsAndAvatarsMoveToTheMusic) {
    auto control = Create<Node>("music")->Add<AudioController>();
    auto drum =
        BuildText("AudioReactor: {enable: true, threshold: 0.6, Y: true, scaleMultiplier: 2}")
            ->Get<AudioReactor>();
    // Set after the reactor was added, so the size it returns to has to be this one and not the
    // size it was made with.
    drum->ThisNode().SetLocalScale({3, 3, 3}); // as rooms give it its size
    auto dancer = Create<Node>("dancer");
    auto animator = dancer->Add<engine::Animator>();
    // Check starts at -1, a value that neither round expects, so both 1 and 0 must have been
    // written by the dancing component.
    animator->SetGraph(*engine::AnimatorGraph::Make(
        "dancer",
        *engine::FromJson<engine::GraphSheet>(*Json::Parse(
            R"({"parameters": {"Check": -1}, "layers": [{"states": [{"name": "idle"}]}]})"))));
    auto dancing = dancer->Add<CharacterAnimControl>();
    dancing->threshold = 0.6f;
    dancing->audioController = drum->audioController = control;
    std::vector<float> samples(64);
    for (float loud : {1.f, 0.f}) {
        samples[0] = loud;
        // The level sinks over several updates, so a single silent one would not bring it below
        // 0.6. At the pace shown above that takes about ten; 40 leave room.
        for (int i = 0; i < 40; ++i)
            control->UpdataLit(samples);
        Run(0.1);
        // With Y alone switched on, just the height changes: 3 + 2 * 1 = 5 when loud and 3 again
        // in silence.
        EXPECT_EQ(drum->ThisNode().LocalScale(), Vector3(3, 3 + 2 * loud, 3));
        EXPECT_EQ(animator->GetFloat("Check"), loud);
    }
}

TEST_F(CourseTest, ALampThatFollowedTheMusicShinesAsBefore) {
    auto lamp = BuildText("Light: {intensity: 2}\n"
                          "UnshObjectBehaviour: {useLight: true, threshold: 0.6}");
    auto music = AudioPatCommonMono::GetInstance();
    // Lets a step pass before each look, so that the lamp has reacted to the last change.
    auto shines = [&] {
        Run(0.1);
        return lamp->Get<engine::Light>()->intensity;
    };
    // Before any music plays, useLight alone must not touch the lamp's own intensity.
    EXPECT_EQ(shines(), 2);
    music->EnterPlay();
    EXPECT_EQ(shines(), 0) << "the song begins quietly";
    music->ExitStop();
    // The intensity comes back from before the song, not from the last level heard.
    EXPECT_EQ(shines(), 2);
}

TEST_F(CourseTest, AWeightOnASpringComesToRestAtAnyFrameRate) {
    // A very short and a long frame: a spring worked out in one plain step per frame could swing
    // ever wider at the long one.
    for (double frame : {0.004, 0.1}) {
        auto hook = Create<Node>("hook");
        auto weight = Create<Node>("weight")->Add<engine::Follower>();
        weight->target = hook;
        weight->damping = 0.3f;
        // Moved after the target is set, so the weight starts at 0, one unit above where it has to
        // come to rest.
        hook->SetPosition({0, -1, 0});
        float lowest = 0;
        // Single frames for about the first 0.6 seconds, to catch the lowest point between them.
        for (int i = 0; i < int(0.6 / frame); ++i) {
            Run(frame, frame);
            lowest = std::min(lowest, weight->ThisNode().Position().y);
        }
        // At least 0.15 below the hook: it has to go past its goal, so a damping that merely
        // creeps there fails.
        EXPECT_LT(lowest, -1.15f) << "it swings";
        Run(4, frame);
        EXPECT_NEAR(weight->ThisNode().Position().y, -1, 0.01f);
    }
}

TEST_F(CourseTest, ARopeHangsStraightAndKeepsItsLength) {
    auto rope = Create<Node>("rope");
    // The template for the links, switched off so that it isn't seen or simulated as one itself.
    Create<Node>("link", rope)->SetActive(false);
    rope->SetActive(false); // switched off until its settings are there
    // The node is off, so the solver doesn't start yet. Its fields are set by name first, and
    // switching the node on then starts it with all of them.
    auto solver = rope->Add<PhysicsLab::RopePBDSolver>();
    engine::SetField(*solver, "ParticlePrefab", rope->Child(0));
    engine::SetField(*solver, "Count", 5);
    engine::SetField(*solver, "SolveCount", 30);
    engine::SetField(*solver, "ExternForce", Vector3{0, -9.8f, 0});
    rope->SetActive(true);
    // The rope has already started at the origin, so the links have to follow their upper end
    // instead of being laid out in the right place.
    rope->SetPosition({3, 0, 0}); // it swings to its new place
    Run(20);
    // Child(0) is the template and Child(1) the upper end, so link i is Child(i + 1) and hangs i
    // units below: link 4 is Child(5) at (3, -4, 0).
    for (int i = 1; i < 5; ++i)
        EXPECT_LT((rope->Child(i + 1)->Position() - Vector3{3, -float(i), 0}).Length(), 0.1f) << i;
}
