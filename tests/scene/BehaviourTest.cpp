/*
 * Checks which notifications a Behaviour gets, and in what order, as its node is created, switched
 * on and off, run and destroyed, also when a notification changes the tree or throws. Tellers
 * write what they hear into one story for the whole file, and can run an action at a chosen
 * moment. Told hands the story over and empties it, so an expectation covers just what happened
 * since the last call. The fixture clears the story before each test.
 */
#include "engine/scene/Behaviour.h"
#include "engine/base/Type.h"
#include "engine/scene/Frame.h"
#include "tests/World.h"

using namespace engine;

namespace {

using Story = std::vector<std::string>;
Story story;

// Tells everything that happens to it, and does more at one of these moments.
class Teller : public Behaviour {
    DESCRIBED(Teller)
    std::function<void()> at[8];
    // Belongs to the action with the same index in at. A free slot has an empty moment, which
    // equals no notification, so its empty function isn't called.
    std::string when[8];
    // The line is written before the actions run, so the story keeps its order even when an action
    // sets off further notifications.
    void Tell(const std::string& what) {
        story.push_back(ThisNode().Name() + " " + what);
        for (int i = 0; i < 8; ++i)
            if (when[i] == what)
                at[i]();
    }
    // Takes the first slot without a function. There is room for eight actions in a Teller.
    void At(std::string moment, std::function<void()> action) {
        int i = 0;
        while (at[i])
            ++i;
        when[i] = std::move(moment);
        at[i] = std::move(action);
    }
    void Created() override { Tell("created"); }
    void Enabled() override { Tell("enabled"); }
    void FirstRun() override { Tell("first run"); }
    void Disabled() override { Tell("disabled"); }
    void Destroyed() override { Tell("destroyed"); }
    void PerFrame() override { Tell("frame"); }
};
DESCRIBE(Teller, Behaviour)

class BehaviourTest : public World {
protected:
    BehaviourTest() { story.clear(); }
    static Story Told() { return std::exchange(story, {}); }
};

TEST_F(BehaviourTest, LivesThroughItsNotificationsInOrder) {
    auto house = Create<Node>("house");
    auto room = Create<Node>("room", house);
    // Inactive before it gets its Teller, so "created" has to wait until the node is switched on.
    room->SetActive(false);
    auto a = house->Add<Teller>();
    EXPECT_EQ(Told(), (Story{"house created", "house enabled"}));
    auto b = room->Add<Teller>();
    EXPECT_EQ(Told(), Story()) << "the node isn't active yet";

    RunFrame(0.02);
    EXPECT_EQ(Told(), (Story{"house first run", "house frame"}));
    room->SetActive(true);
    // From here on the house tells nothing more until its end, though its node stays active: its
    // Teller is off.
    a->SetEnabled(false);
    RunFrame(0.02);
    EXPECT_EQ(Told(), (Story{"room created", "room enabled", "house disabled", "room first run",
                             "room frame"}));
    // The room is switched off and on through its parent. It isn't told "first run" again: the
    // next frame brings just "room frame".
    house->SetActive(false);
    house->SetActive(true);
    EXPECT_EQ(Told(), (Story{"room disabled", "room enabled"}));

    Destroy(house);
    EXPECT_EQ(house->ChildCount(), 1) << "it works until the frame ends";
    RunFrame(0.02);
    // Both are disabled before either is destroyed, and the parent is destroyed before the child.
    // "house disabled" is missing because that Teller was off already.
    EXPECT_EQ(Told(), (Story{"room frame", "room disabled", "house destroyed", "room destroyed"}));
    EXPECT_FALSE(house || room || a || b);
}

TEST_F(BehaviourTest, NeverCreatedIsNeverDestroyed) {
    auto node = Create<Node>("node");
    // The node is never active, so Created doesn't run, and without it Destroyed mustn't either.
    node->SetActive(false);
    node->Add<Teller>();
    DestroyNow(node);
    EXPECT_EQ(Told(), Story());
}

// Whatever a notification does to the tree, the others hear what is right and nothing is touched
// after its end (the sanitizer watches).
TEST_F(BehaviourTest, NotificationsMayChangeTheTree) {
    struct Case {
        std::string moment;
        std::function<void(Ref<Node> top, Ref<Node> own, Ref<Node> child)> act = {};
        // Checked only when true: own then has to exist after two frames. False makes no claim.
        bool ownLives;
    };
    using N = Ref<Node>;
    const auto destroyNow = [](N, N own, N) { DestroyNow(own); };
    const auto destroyTop = [](N top, N, N) { DestroyNow(top); };
    // Own leaves top, so destroying top no longer reaches it.
    const auto leave = [](N, N own, N) { own->SetParent({}); };
    const auto switchOff = [](N, N own, N) { own->SetActive(false); };
    // Gives own a second Teller and a child with one, in the midst of a notification, when the
    // engine may be going through those very lists.
    const auto add = [](N, N own, N) {
        Create<Node>("new", own)->Add<Teller>();
        own->Add<Teller>();
    };
    const auto freeChild = [](N, N, N child) { child->SetParent({}); };
    std::vector<Case> cases;
    // Four moments with six actions are cases 0 to 23; the two moments below with four actions
    // each are cases 24 to 31. The trace prints this number.
    for (std::string moment : {"created", "enabled", "first run", "frame"}) {
        cases.push_back({moment, destroyNow, false});
        cases.push_back({moment, destroyTop, false});
        cases.push_back({moment, leave, true});
        cases.push_back({moment, switchOff, true});
        cases.push_back({moment, add, true});
        cases.push_back({moment, freeChild, true});
    }
    for (std::string moment : {"disabled", "destroyed"})
        for (const Case& one : {Case{moment, destroyNow, false}, Case{moment, destroyTop, false},
                                Case{moment, add, false}, Case{moment, freeChild, false}})
            cases.push_back(one);

    for (std::size_t i = 0; i < cases.size(); ++i) {
        SCOPED_TRACE(cases[i].moment + ", case " + std::to_string(i));
        auto top = Create<Node>("top");
        // Everything is built while top is inactive. Switching it on then creates and enables all
        // the Tellers in one go, with the action somewhere in between.
        top->SetActive(false);
        auto own = Create<Node>("own", top);
        auto child = Create<Node>("child", own);
        auto teller = own->Add<Teller>();
        child->Add<Teller>();
        Create<Node>("brother", top)->Add<Teller>();
        // Acts the first time only, since "frame" comes again and again. The flag is set before
        // the action, so the same notification can't start it anew from inside.
        teller->At(cases[i].moment, [=, done = false]() mutable {
            if (!std::exchange(done, true))
                cases[i].act(top, own, child);
        });
        top->SetActive(true);
        RunFrame(0.02);
        RunFrame(0.02);
        if (cases[i].ownLives) {
            EXPECT_TRUE(own);
        }
        DestroyNow(top);
        // Own may have left top, and then it has to be destroyed by itself.
        DestroyNow(own);
        RunFrame(0.02);
        EXPECT_FALSE(own);

        // Nobody is created, enabled, disabled or destroyed out of turn.
        std::map<std::string, std::string> last;
        for (const std::string& line : Told()) {
            // Splits at the first space, so "child first run" gives "child" and "first run". The
            // names of the nodes therefore mustn't have spaces.
            std::string who = line.substr(0, line.find(' ')), what = line.substr(who.size() + 1);
            if (who == "new" || who == "own") // there are two of each, which tell the same
                continue;
            // Empty for a node that hasn't told anything yet, which lets nothing but "created"
            // come first.
            std::string& before = last[who];
            // Lists for each notification what may stand right before it. "enabled" after "frame"
            // is refused, for example, because a "disabled" has to lie between them. "destroyed"
            // may follow "created" directly, when a node ends before it is enabled.
            const std::map<std::string, std::set<std::string>> allowed = {
                {"created", {""}},
                {"enabled", {"created", "disabled"}},
                {"first run", {"enabled"}},
                {"frame", {"first run", "frame", "enabled"}},
                {"disabled", {"enabled", "first run", "frame"}},
                {"destroyed", {"disabled", "created"}}};
            EXPECT_TRUE(allowed.at(what).contains(before)) << line << " after " << before;
            before = what;
        }
        // A child that was set free is below neither top nor own. It is cleared away here and its
        // last lines are dropped, so that the next case starts with an empty story.
        DestroyEverything();
        Told();
    }
}

TEST_F(BehaviourTest, AnErrorIsLoggedAndTheOthersGoOn) {
    ExpectError("Teller.PerFrame: the door is stuck (");
    // Just the beginning, as the rest is the standard library's own text.
    ExpectError("Teller.Created: ");
    auto bad = Create<Node>("bad");
    bad->Add<Teller>()->At("frame", [] { throw Error("the door is stuck"); });
    Create<Node>("good")->Add<Teller>();
    RunFrame(0.02);
    EXPECT_EQ(Told().back(), "good frame");

    auto parent = Create<Node>("parent");
    parent->SetActive(false);
    // Throws std::out_of_range, to show that exceptions other than Error are caught too. The
    // parent still has to be enabled after it, and the child created.
    parent->Add<Teller>()->At("created", [] { (void)std::vector<int>().at(1); });
    Create<Node>("child", parent)->Add<Teller>();
    Told();
    parent->SetActive(true);
    EXPECT_EQ(Told(),
              (Story{"parent created", "parent enabled", "child created", "child enabled"}));
}

TEST_F(BehaviourTest, IsFoundByBaseClassAndInterface) {
    auto top = Create<Node>("top");
    auto child = Create<Node>("child", top);
    child->SetActive(false);
    auto teller = child->Add<Teller>();
    // Asking a node directly finds the Teller even while the node is inactive; searches below it
    // and through the whole tree skip it unless told to include such nodes.
    EXPECT_EQ(child->Get<Behaviour>(), teller);
    EXPECT_EQ(top->GetBelow<Teller>(), nullptr);
    EXPECT_EQ(top->GetBelow<Teller>(Inactive::Include), teller);
    EXPECT_EQ(Node::FindBehaviour<Teller>(), nullptr);
    EXPECT_EQ(Node::FindBehaviours<Teller>(Inactive::Include).size(), 1u);
    child->SetActive(true);
    EXPECT_EQ(Node::FindBehaviour<Teller>(), teller);
    EXPECT_EQ(Create<Node>("below", child)->GetAbove<Teller>(), teller);
}

} // namespace
