/*
 * Plays small clips on a tree of four nodes and compares the pose that comes out, mostly the z
 * angle of one arm, with what the clips' keys give. Graphs are read from JSON and tell states,
 * changes and layers; the clips are made in code and handed to an animator under the name that a
 * state asks for. A test sets clips and starts states, lets Run pass the time, and then reads
 * angles, the current state or what was called by events. Many clips hold a single angle, so that
 * a check depends on what plays and not on how long it has played.
 */
#include "engine/animation/Animator.h"
#include "tests/World.h"

using namespace engine;

namespace {

// Turns a node about z, from one angle to another in a second.
Shared<Clip> Turn(const std::string& name, float from, float to, std::string node = "Spine/Arm") {
    auto key = [](float at, float angle) {
        ClipKey key;
        key.at = at;
        key.value = {{0, 0, angle}, 3};
        // With linear keys an angle follows from the time alone: half a second into a turn from 0
        // to 90 it is 45.
        key.ease = Ease::Linear;
        return key;
    };
    auto clip = Create<Clip>();
    auto curve = Create<ClipCurve>();
    clip->name = name;
    clip->curves = {curve};
    // A path that starts below the node with the animator: "Spine/Arm" is Arm under Spine, "Leg" a
    // direct child.
    curve->node = std::move(node);
    curve->field = "angles";
    // The last key makes the clip one second long. If from and to are equal, it holds that angle
    // at any time.
    curve->keys = {key(0, from), key(1, to)};
    return clip;
}

// A body of its own for each test, with the animator on its top node. Clips belong to the
// animator, not to the graph, so two dolls can share a graph.
struct Doll {
    explicit Doll(const Ref<AnimatorGraph>& graph) {
        animator->SetGraph(graph);
        for (const char* still : {"idle", "none"})
            animator->SetClip(still, Turn(still, 0, 0));
    }
    float Arm() const { return AngleBetween(0, arm->LocalAngles().z); }

    // Members are made in the order in which they stand here: parents before their children, and
    // the animator once the tree is there. All of them exist before the constructor's body sets
    // the graph.
    Ref<Node> top = Create<Node>("doll"), spine = Create<Node>("Spine", top);
    Ref<Node> arm = Create<Node>("Arm", spine), leg = Create<Node>("Leg", top);
    Ref<Animator> animator = top->Add<Animator>();
};

class AnimatorTest : public World {
protected:
    // Takes JSON through a sheet to a graph. The text must be free of mistakes, as both results
    // are dereferenced; graphs with mistakes are tried with Make itself in the last test.
    static Ref<AnimatorGraph> Graph(const char* json) {
        auto sheet = Json::Parse(json);
        EXPECT_TRUE(sheet) << sheet.error();
        auto graph = AnimatorGraph::Make("test", *FromJson<GraphSheet>(*sheet));
        EXPECT_TRUE(graph) << graph.error();
        return *graph;
    }
    // "reserved" has no clip until a test sets one, and "fast" plays the clip of "idle" at twice
    // its speed.
    Ref<AnimatorGraph> simple = Graph(R"({"layers": [{"states": [
        {"name": "idle"}, {"name": "reserved"}, {"name": "fast", "clip": "idle", "speed": 2}]}]})");
};

TEST_F(AnimatorTest, FadesFromOneClipIntoTheNextInTheSameSlot) {
    Doll doll(simple), other(simple);
    doll.animator->SetClip("reserved", Turn("wave", 60, 60));
    doll.animator->CrossFade("reserved", 0.4f);
    // Half of the fade of 0.4 s gives half of 60. The first frame of 0.02 s must add nothing: 0.22
    // s would give 33, which the check doesn't allow.
    Run(0.2 + 0.02);
    EXPECT_NEAR(doll.Arm(), 30, 1);
    EXPECT_TRUE(doll.animator->Now().isFading);
    Run(0.3);
    EXPECT_NEAR(doll.Arm(), 60, 0.1f);
    EXPECT_EQ(doll.animator->Now().clip->name, "wave");
    EXPECT_NEAR(other.Arm(), 0, 0.1f) << "others of the same graph have clips of their own";

    // The state that plays gets another clip and then fades into itself, so the animator has to
    // hold on to the old clip. A plain swap would show -40 at once.
    doll.animator->SetClip("reserved", Turn("point", -40, -40));
    doll.animator->CrossFade("reserved", 0.4f);
    Run(0.02);
    EXPECT_NEAR(doll.Arm(), 60, 0.1f) << "the old clip fades out though its slot has another";
    Run(0.2);
    doll.animator->CrossFade("idle", 0.4f); // in the middle of the fade
    // About 10, half-way from 60 to -40. A new fade that started from just one of the two clips
    // would jump by some 50 degrees, far more than the 6 allowed.
    float before = doll.Arm();
    Run(0.02);
    EXPECT_NEAR(doll.Arm(), before, 6) << "it goes on from where it was";
    Run(0.5);
    EXPECT_NEAR(doll.Arm(), 0, 0.1f);

    doll.animator->SetClip("idle", Turn("breathe", 10, 10));
    Run(0.02);
    EXPECT_NEAR(doll.Arm(), 10, 0.1f) << "what plays goes on with the new clip";
}

TEST_F(AnimatorTest, MissesAClipOnlyOnceItShouldShow) {
    Doll doll(simple);
    log.clear();
    doll.animator->Play("reserved");
    // Play comes first on purpose: a clip that arrives before the next frame isn't missed.
    doll.animator->SetClip("reserved", Turn("wave", 60, 60));
    Run(0.04);
    EXPECT_EQ(log, std::vector<std::string>{}) << "it came in time";
    doll.animator->ResetClips();
    doll.animator->Play("reserved");
    Run(0.1);
    // The whole log is compared, so the message must come once and not again in each frame of the
    // 0.1 s.
    EXPECT_EQ(log, std::vector<std::string>{"the state reserved of the animator test has no clip"});
}

TEST_F(AnimatorTest, TellsHowFarAStateHasPlayed) {
    Doll doll(simple);
    doll.animator->SetClip("reserved", Turn("wave", 0, 90));
    doll.animator->Play("reserved");
    Run(0.5 + 0.02);
    // The clip lasts a second, so seconds and shares of its length are the same number here.
    EXPECT_NEAR(doll.animator->Now().time, 0.5f, 0.01f);
    EXPECT_NEAR(doll.Arm(), 45, 1);
    Run(1);
    EXPECT_GE(doll.animator->Now().time, 1) << "it has been over for a while";
    EXPECT_NEAR(doll.Arm(), 90, 0.1f);

    doll.animator->speed = -1;
    doll.animator->Play("reserved");
    // Starts at 90 and goes back a quarter of the way: 90 - 0.25 * 90 = 67.5.
    Run(0.25 + 0.02);
    EXPECT_NEAR(doll.Arm(), 67.5f, 1) << "backwards from its end";
    doll.animator->speed = 1;
    // The arguments after the state are the layer and the time to start from: 0.2 * 90 = 18. One
    // more frame of 0.02 s would already give 19.8.
    doll.animator->Play("reserved", 0, 0.2f);
    Run(0.02);
    EXPECT_NEAR(doll.Arm(), 18, 0.1f);
    doll.animator->Play("dance");
    Run(0.02);
    EXPECT_EQ(doll.animator->Now().state, "reserved") << "there is no such state";
}

TEST_F(AnimatorTest, LeavesAloneWhatNoClipChanges) {
    Doll doll(simple);
    doll.arm->SetLocalScale({1, 2, 1});
    // Set before the first clip that turns the leg, so this is the angle it has to return to when
    // "idle", which has no curve for it, takes over.
    doll.leg->SetLocalAngles({0, 0, 5});
    Run(0.04);
    doll.animator->SetClip("reserved", Turn("kick", 50, 50, "Leg"));
    doll.animator->Play("reserved");
    Run(0.04);
    EXPECT_NEAR(doll.leg->LocalAngles().z, 50, 0.1f);
    doll.animator->Play("idle");
    Run(0.04);
    EXPECT_NEAR(doll.leg->LocalAngles().z, 5, 0.1f) << "back to where it was before any clip";
    EXPECT_EQ(doll.arm->LocalScale(), Vector3(1, 2, 1));

    // The leg is posed before the graph goes and the arm after it. Both must keep these angles:
    // neither the 5 from before nor the 0 of "idle" may come back.
    doll.leg->SetLocalAngles({0, 0, 20});
    doll.animator->SetGraph(nullptr);
    doll.arm->SetLocalAngles({0, 0, 30});
    Run(0.04);
    EXPECT_NEAR(doll.leg->LocalAngles().z, 20, 0.1f);
    EXPECT_NEAR(doll.Arm(), 30, 0.1f) << "without a graph, others pose it";
}

TEST_F(AnimatorTest, AnswersToItsParameters) {
    // The change to "jump" names no state to come from, so it can start in "idle". "move" mixes
    // its clips by speed, each clip showing alone at its own number.
    Doll doll(Graph(R"({"parameters": {"speed": 2}, "layers": [{
        "states": [{"name": "idle"}, {"name": "jump"}, {"name": "move", "by": ["speed"],
            "mix": [{"clip": "walk", "at": [2]}, {"clip": "run", "at": [4]}, {"clip": "race", "at": [5]}]}],
        "changes": [{"to": "jump", "when": ["hop"], "fade": 0},
                    {"from": "jump", "to": "move", "after": 1, "when": ["not hop"], "fade": 0},
                    {"from": "move", "to": "idle", "when": ["speed < 1"], "fade": 0}]}]})"));
    auto* animator = doll.animator.Get();
    // Each clip holds a different angle, so the arm tells which clips show and in what shares.
    for (auto [name, angle] : {std::pair("jump", 5), {"walk", 20}, {"run", 40}, {"race", 90}})
        animator->SetClip(name, Turn(name, angle, angle));
    animator->SetBool("hop", true);
    animator->SetBool("unheard of", true);
    Run(0.04);
    EXPECT_EQ(animator->Now().state, "jump");
    animator->SetBool("hop", false);
    // "not hop" is true by now, but the change also asks for the end of the jump: 0.54 s is too
    // early, and the next 0.6 s lead past it.
    Run(0.5);
    EXPECT_EQ(animator->Now().state, "jump") << "not before it is over";
    Run(0.6);
    EXPECT_EQ(animator->Now().state, "move");
    // Speed 3 lies half-way between walk at 2 and run at 4, so (20 + 40) / 2 = 30. Speed 7 is
    // beyond the last clip, which then shows alone.
    for (auto [speed, angle] : {std::pair(2.0f, 20), {3, 30}, {4, 40}, {7, 90}}) {
        animator->SetFloat("speed", speed);
        Run(0.02);
        EXPECT_NEAR(doll.Arm(), angle, 0.5f) << speed;
    }
    animator->SetFloat("speed", 0);
    Run(0.04);
    EXPECT_EQ(animator->Now().state, "idle");
}

TEST_F(AnimatorTest, LaysLayersOverEachOther) {
    Doll doll(Graph(R"({"layers": [{"states": [{"name": "idle"}]},
        {"weight": 0, "bones": ["Spine"], "kinematics": true,
         "states": [{"name": "nothing", "clip": ""}, {"name": "both"}]}]})"));
    auto both = Turn("both", 80, 80);
    // A second curve, for a node outside the layer's bones, which the layer has to leave out.
    both->curves.push_back(Turn("", 80, 80, "Leg")->curves[0]);
    doll.animator->SetClip("both", both);
    doll.animator->Play("both", 1);
    int solved = 0;
    // Adds up layer numbers: one call for layer 1 makes 1, a second would make 2. It has to come
    // even while the layer's weight is 0.
    doll.animator->solving.Add([&](int layer) { solved += layer; });
    Run(0.02);
    EXPECT_NEAR(doll.Arm(), 0, 0.1f);
    EXPECT_EQ(solved, 1);
    doll.animator->SetLayerWeight(1, 0.5f);
    Run(0.02);
    // Half of the layer's 80 over the 0 of "idle" below it.
    EXPECT_NEAR(doll.Arm(), 40, 0.5f);
    EXPECT_NEAR(doll.leg->LocalAngles().z, 0, 0.1f) << "not below Spine";
    doll.animator->SetLayerWeight(1, 1);
    doll.animator->CrossFadeFor(0.1f, "nothing", 1);
    Run(0.2);
    EXPECT_NEAR(doll.Arm(), 0, 0.1f) << "the layer below shows again";
}

class Hearer : public Behaviour {
    DESCRIBED(Hearer)
    std::string heard;
    Ref<Animator> animator;
    void Step(const std::string& foot) { heard += foot; }
    // Starts another state from within an event, so the animator must cope with a Play while it is
    // calling.
    void Over(const Ref<Node>& who) {
        heard += who->Name() + " is over";
        animator->Play("idle");
    }
};
// Events know a method by its name alone, so both must be listed here to be found.
DESCRIBE(Hearer, Behaviour, METHODS(Step, Over))

TEST_F(AnimatorTest, CallsEventsThatAreAddedWhileItPlays) {
    // Step gets the text and Over the node in value; whichever isn't needed stays empty.
    auto event = [](float at, const char* call, Text argument, Any value = {}) {
        auto made = Create<ClipEvent>();
        made->at = at;
        made->call = call;
        made->argument = std::move(argument);
        made->value = std::move(value);
        return made;
    };
    Doll doll(simple);
    auto hearer = doll.top->Add<Hearer>();
    hearer->animator = doll.animator;
    auto walk = Turn("walk", 0, 10);
    walk->loop = ClipLoop::Loop;
    walk->events = {event(0, "Step", "l")};
    doll.animator->SetClip("reserved", walk);
    doll.animator->Play("reserved");
    Run(0.1);
    // Growing the vector may move its contents, so an animator that plays the clip can't hold on
    // to a place in it.
    walk->events.push_back(event(0.5, "Step", "r"));
    Run(2);
    // In 2.1 s "l" comes at 0, 1 and 2, and "r" at 0.5 and 1.5.
    EXPECT_EQ(hearer->heard, "lrlrl");

    hearer->heard.clear();
    auto wave = Turn("wave", 0, 10);
    wave->events = {event(1, "Over", nullptr, doll.top)};
    doll.animator->SetClip("reserved", wave);
    doll.animator->Play("reserved");
    Run(0.95);
    // The clip would reach its event at 1 s while it fades out, but the state was left at 0.95 s.
    doll.animator->CrossFade("fast", 0.5f);
    Run(0.5);
    EXPECT_EQ(hearer->heard, "") << "a move that is broken off doesn't tell of its end";
    doll.animator->Play("reserved");
    Run(1.1);
    EXPECT_EQ(hearer->heard, "doll is over");
    EXPECT_EQ(doll.animator->Now().state, "idle");
}

// Frames don't end when clips do.
TEST_F(AnimatorTest, AMoveTellsOfItsEndAlthoughTheNextOneBegins) {
    // With frames of 0.07 s the clip's end falls between 0.98 and 1.05, so one frame steps over
    // both the event and the moment at which the change is due.
    for (double frame : {0.02, 0.03, 0.07}) {
        Doll doll(Graph(R"({"layers": [{"states": [{"name": "idle"}, {"name": "reserved"}],
            "changes": [{"from": "reserved", "to": "idle", "after": 1, "fade": 0.1}]}]})"));
        auto hearer = doll.top->Add<Hearer>();
        auto load = Turn("load", 0, 10);
        load->events = {Create<ClipEvent>()};
        load->events[0]->at = 1;
        load->events[0]->call = "Step";
        load->events[0]->argument = "loaded";
        doll.animator->SetClip("reserved", load);
        doll.animator->Play("reserved");
        Run(1.5, frame);
        EXPECT_EQ(hearer->heard, "loaded") << frame;
    }
}

TEST_F(AnimatorTest, NamesWhatIsWrongWithAGraph) {
    // Each graph is well-formed JSON, so that Make has to find the mistake; beside it stands a
    // piece of text that its error must contain.
    const std::pair<const char*, const char*> cases[] = {
        {R"({})", "layers"},
        {R"({"layers": [{"states": []}]})", "no states"},
        {R"({"layers": [{"states": [{"name": "a"}], "changes": [{"from": "a", "to": "b"}]}]})",
         "\"b\""},
        {R"({"layers": [{"states": [{"name": "a"}, {"name": "b"}],
             "changes": [{"to": "b", "when": ["speed > fast"]}]}]})",
         "speed > fast"},
        {R"({"layers": [{"states": [{"name": "a", "by": ["x", "y"], "mix": [{"clip": "c", "at": [1]}]}]}]})",
         "a number for each"},
    };
    for (auto [json, mistake] : cases) {
        auto graph = AnimatorGraph::Make("test", *FromJson<GraphSheet>(*Json::Parse(json)));
        // Stops the test here, because a graph that was made has no error to search.
        ASSERT_FALSE(graph) << json;
        EXPECT_NE(graph.error().find(mistake), std::string::npos) << graph.error();
    }
}

} // namespace
