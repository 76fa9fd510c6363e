/*
 * Exercises the helpers in Utils and the GameStateMachine. Waker and Pose write what happens to
 * them into a string that the test owns, one through a pointer and the other through a reference,
 * so the string has to exist whenever they are called. A single comparison at the end then proves
 * which calls came and in what order.
 */
#include "core/util/Utils.h"
#include "core/util/GameStateMachine.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"

using brask::Utils;

namespace {

using UtilsTest = World;

class Pose final : public Object, public IState {
    DESCRIBED(Pose)
    Pose(int id, bool canBreak, std::string& story) : id_(id), canBreak_(canBreak), story_(story) {}

    int GetStateID() const override { return id_; }
    bool GetCanBreak() const override { return canBreak_; }
    // No earlier state is written as 0. Since the machine is asked for its current ID here, the
    // text also proves that it has moved on before OnEnter runs: a switch from 1 to 2 gives "1>2".
    void OnEnter(GameStateMachine& machine, const Ref<IState>& from, const Any&,
                 const Any&) override {
        story_ += Format("{0}>{1} ", from ? from->GetStateID() : 0, machine.GetCurStateID());
    }
    void OnLeave(const Ref<IState>&, const Any&, const Any&) override {
        story_ += Format("-{0} ", id_);
    }
    void OnUpdate() override { story_ += "tick "; }
    void OnFixedUpdate() override {}
    void OnLateUpdate() override {}
    bool PlayWasOver() const override { return true; }
    void AnimatorReturn() override {}

private:
    int id_;
    bool canBreak_;
    std::string& story_;
};
DESCRIBE(Pose, Object)

class Waker final : public Behaviour {
    DESCRIBED(Waker)
    std::string* story = nullptr;
    void Created() override { *story += "created "; }
};
DESCRIBE(Waker, Behaviour)

} // namespace

TEST_F(UtilsTest, ListedWordsAreMasked) {
    // The leftmost match wins: in "aaab" that is "aab" from the second letter. Of two words
    // beginning at the same place the shorter one, here also listed first, is taken, so "abc"
    // leaves its c. Stars count UTF-16 units, which gives one emoji two of them, and case matters.
    Utils::InitStringFilter({"ab", "abc", "b", "aab", "笨蛋", "", "😀"});
    struct {
        std::string text, masked;
    } cases[] = {{"xabcx", "x**cx"}, {"ab", "**"},       {"aaab", "a***"}, {"你笨蛋!", "你**!"},
                 {"AB", "AB"},       {"hi 😀", "hi **"}, {"", ""}};
    for (const auto& one : cases)
        EXPECT_EQ(Utils::StringFilter(one.text), one.masked) << one.text;
}

TEST_F(UtilsTest, RulesMatchPiecesInOrder) {
    // The pieces between the stars are sought one after another. "abc*d" fails because no d
    // follows, and a rule without a star may match in the middle.
    EXPECT_TRUE(Utils::IsMatchStr("abcdef", "a*d*f"));
    EXPECT_FALSE(Utils::IsMatchStr("abc", "abc*d"));
    EXPECT_TRUE(Utils::IsMatchStr("xay", "a"));
}

TEST_F(UtilsTest, FilesAreWrittenReadAndCleared) {
    TemporaryFolder folder;
    std::string path = folder.Path();
    Utils::WriterFile(path + "/deep/er/note.txt", "hello");
    EXPECT_EQ(Utils::loadFile(path + "/deep/er", "note.txt", true), "hello");
    EXPECT_EQ(Utils::md5file(path + "/deep/er/note.txt"), "5d41402abc4b2a76b9719d911017c592");
    Utils::CopyDirectory(path + "/deep", path + "/copy");
    Utils::DeleteFolder(path + "/deep");
    // A missing file reads as an empty text here, while md5file throws for one.
    EXPECT_EQ(Utils::loadFile(path + "/deep/er", "note.txt", false), "");
    EXPECT_EQ(Utils::loadFile(path + "/copy/er", "note.txt", false), "hello");
    EXPECT_THROW(Utils::md5file(path + "/missing"), Error);
}

TEST_F(UtilsTest, WhatCannotBeDecipheredSaysSo) {
    for (const char* key :
         {"", "<RSAKeyValue></RSAKeyValue>"}) // none in the settings, and a broken one
        try {
            Utils::RSADecrypt("00", key);
            // Reached only when nothing was thrown. It records a failure without throwing, so the
            // catch below isn't involved.
            ADD_FAILURE();
        } catch (const Error& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with("RSADecrypt() fail, error:"));
        }
    EXPECT_EQ(brask::XXTEA_CSharp::Decrypt("12345678"), "");
}

// Arguments are data: no shell reads them.
TEST_F(UtilsTest, ProgramsRunToTheirEnd) {
    EXPECT_EQ(Utils::ExecuteProcess("test", "a = a"), 0);
    // test compares a with "b;true" and returns 1; a shell would have run true afterwards and
    // returned 0.
    EXPECT_EQ(Utils::ExecuteProcess("test", "a = b;true"), 1);
    // Quotes may begin inside a word: both sides become the one argument "a b", so they are equal.
    EXPECT_EQ(Utils::ExecuteProcess("test", R"("a b"  =  a" "b)"), 0);
    EXPECT_EQ(Utils::ExecuteProcess("test", R"(-z "")"), 0);
    EXPECT_EQ(Utils::ExecuteProcess("test", R"("\"a" = \"a)"), 0);
    // A program that can't be started gives -1.
    EXPECT_EQ(Utils::ExecuteProcess("/no/such/program"), -1);
}

TEST_F(UtilsTest, CheckActivePutsEverythingBack) {
    auto top = Create<Node>("Top"), node = Create<Node>("Node", top);
    top->SetActive(false);
    node->SetActive(false);
    std::string story;
    // Both nodes are off, so Created hasn't run yet. If Add had called it, story would still be
    // null.
    node->Add<Waker>()->story = &story;
    Utils::CheckActive(node);
    EXPECT_EQ(story, "created ");
    EXPECT_FALSE(top->IsSwitchedOn());
    EXPECT_FALSE(node->IsSwitchedOn());
}

TEST_F(UtilsTest, OneStateAtATime) {
    std::string story;
    auto walk = Create<Pose>(1, false, story), jump = Create<Pose>(2, true, story);
    GameStateMachine machine;
    EXPECT_TRUE(machine.RegistState(walk));
    EXPECT_TRUE(machine.RegistState(jump));
    EXPECT_FALSE(machine.RegistState(jump));
    EXPECT_TRUE(machine.SwitchState(1));
    EXPECT_FALSE(machine.SwitchState(1)); // a state that can't be broken off
    EXPECT_FALSE(machine.SwitchState(9));
    EXPECT_FALSE(machine.CancelState(1));
    machine.OnUpdate();
    EXPECT_TRUE(machine.SwitchState(2));
    // jump may be broken off, so it can be entered again from itself, which adds "-2 2>2".
    EXPECT_TRUE(machine.SwitchState(2));
    machine.StopState();
    // Nothing is active after StopState, so this adds no tick.
    machine.OnUpdate();
    EXPECT_EQ(story, "0>1 tick -1 1>2 -2 2>2 -2 ");
    DestroyNow(walk);
    EXPECT_TRUE(machine.RegistState(Create<Pose>(1, false, story))) << "the old one is gone";
}
