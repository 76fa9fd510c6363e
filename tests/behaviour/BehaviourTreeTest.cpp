/*
 * Plants behaviour trees from YAML and checks the order in which their tasks start, run and end.
 * Each Errand writes its steps into one shared list, which the tests compare after letting some
 * frames pass. Tree variables steer the errands from outside: a test sets one between two runs and
 * looks at what changes.
 */
#include "engine/behaviour/BehaviourTree.h"

#include "tests/World.h"

using engine::BehaviourTree;
using engine::Task;
using engine::TreeFile;

namespace {

// Shared by all errands of the process, so the fixture empties it before each test.
std::vector<std::string> done;

// Writes down what happens to it, and ends as it is told.
class Errand final : public Task {
    DESCRIBED(Errand)
    void OnAwake() override { done.push_back("awake"); }
    void OnStart() override { done.push_back(what); }
    // A busy errand stays Running and leaves isSeen alone; it is set just when the errand
    // succeeds.
    Status OnUpdate() override {
        if (isBusy)
            return Status::Running;
        if (wish)
            isSeen = true;
        return wish ? Status::Success : Status::Failure;
    }
    void OnEnd() override { done.push_back(what + " over"); }

    std::string what;
    // Each can hold a plain value or be tied to a tree variable, as $busy does in the first test.
    engine::Variable<bool> isBusy, isSeen, wish = true;
};
DESCRIBE(Errand, Task, FIELDS(what, isBusy, isSeen, wish))

class BehaviourTreeTest : public World {
protected:
    BehaviourTreeTest() {
        engine::RegisterTypes<Errand>();
        done.clear();
    }
    // A text that doesn't parse is reported as a failure here, and the tree then starts without a
    // file.
    Ref<BehaviourTree> Plant(std::string_view text) {
        auto tree = Create<Node>("Otto")->Add<BehaviourTree>();
        auto file = TreeFile::Parse("otto", text);
        EXPECT_TRUE(file) << (file ? "" : file.error());
        tree->file = file ? *file : nullptr;
        tree->Start();
        return tree;
    }
    using Steps = std::vector<std::string>;
};

} // namespace

TEST_F(BehaviourTreeTest, GoesOnWhereItWasAndSharesVariables) {
    auto tree = Plant(R"(
variables: {busy: true}
tree:
  selector:
    - sequence:
        - Errand: {what: sow}
        - Errand: {what: dig, isBusy: $busy, isSeen: $seen}
        - Errand: {what: rest, wish: false}
    - Errand: {what: sing, name: song}
    - Errand: {what: never}
)");
    Run(0.1);
    // All five tasks awake before the first one starts, even the one that is never reached. Then
    // sow ends at once and dig stays busy.
    EXPECT_EQ(done, Steps({"awake", "awake", "awake", "awake", "awake", "sow", "sow over", "dig"}));
    EXPECT_FALSE(tree->Get<bool>("seen"));
    done.clear();
    tree->Set("busy", false);
    Run(0.1);
    // The sequence resumes at dig without repeating sow. As rest fails, the selector moves on to
    // sing, whose success spares it the last errand.
    EXPECT_EQ(done, Steps({"dig over", "rest", "rest over", "sing", "sing over"}));
    EXPECT_TRUE(tree->Get<bool>("seen"));
    EXPECT_FALSE(tree->IsGoing());
    EXPECT_TRUE(tree->FindTask("song"));
}

TEST_F(BehaviourTreeTest, EndsWhatRunsWhenItIsStopped) {
    auto tree = Plant("tree: {together: [Errand: {what: dig, isBusy: true}, Errand: {what: sow}]}");
    tree->restartWhenComplete = true;
    Run(0.1);
    done.clear();
    // Switching the node off ends the running dig immediately, without a frame passing. Since sow
    // is already over, it isn't ended twice.
    tree->ThisNode().SetActive(false);
    EXPECT_EQ(done, Steps({"dig over"}));
    tree->ThisNode().SetActive(true);
    Run(0.02);
    EXPECT_EQ(done, Steps({"dig over", "dig", "sow", "sow over"}))
        << "once more from the beginning";
}

TEST_F(BehaviourTreeTest, AsksInEachFrameWhetherToGoOn) {
    auto tree = Plant(R"(
variables: {near: true}
tree:
  selector:
    - while: [Errand: {what: look, wish: $near}, Errand: {what: sleep, isBusy: true}]
    - Errand: {what: run}
)");
    Run(0.04);
    // Two frames pass: the condition is asked in both, while sleep starts once and keeps running.
    EXPECT_EQ(std::ranges::count(done, "look"), 2);
    EXPECT_EQ(std::ranges::count(done, "sleep"), 1);
    tree->Set("near", false);
    done.clear();
    Run(0.04);
    // Once look fails, the sleeping task is ended before the selector tries run.
    EXPECT_EQ(done, Steps({"look", "look over", "sleep over", "run", "run over"}));
}

TEST_F(BehaviourTreeTest, SaysWhereAFileIsWrong) {
    const std::pair<const char*, const char*> files[] = {
        {"tree: {sequence: [Fly]}", "otto.yaml:1: there is no task \"Fly\""},
        {"tree:\n  Errand: {wings: 2}", "otto.yaml:2: Errand has no wings"},
        {"tree: {sequence: }", "there are no tasks in it"},
        {"tree: [Errand]", "a task is a name"},
    };
    for (const auto& [text, mistake] : files) {
        // These texts get through Parse, as Plant insists; the mistakes come up when the tree
        // takes them on.
        ExpectError(mistake);
        EXPECT_FALSE(Plant(text)->IsGoing());
    }
    // Without a "tree" entry, parsing itself fails.
    EXPECT_FALSE(TreeFile::Parse("otto", "variables: {}"));
}
