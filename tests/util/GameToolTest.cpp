/*
 * Checks file access, stored settings, keyboard height, node lookup and the JSON form of places
 * and colours. Results of asynchronous file calls come through callbacks on the main thread, so a
 * test has to drain that thread before it can look at them. Nodes and components that are removed
 * go only when a frame has run, which is why some tests count both before and after Run. The
 * lookup tests compare the functions on one small tree with repeated names.
 */
#include "util/GameTool.h"
#include "app/Attention.h"
#include "engine/base/MainThread.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/Window.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "util/JsonDataTool.h"
#include "util/UtilTool.h"

using engine::Files;

namespace {

class GameToolTest : protected OwnData, public World {
protected:
    // What the callback of an asynchronous read gets.
    std::string ReadLater(const std::string& path) {
        // Stays empty until the callback has run, which keeps two outcomes apart: "nothing" means
        // the callback got an error, "silence" means it never came.
        std::optional<Result<std::string>> read;
        GameTool::ReadStrASync(path, [&](const Result<std::string>& text) { read = text; });
        engine::MainThread::DrainUntil([&] { return read.has_value(); });
        return read ? read->value_or("nothing") : "silence";
    }
};

// Does nothing itself. It is a component type of the tests' own, so no node carries one unless a
// test adds it.
class Marker final : public Behaviour {
    DESCRIBED(Marker)
};
DESCRIBE(Marker, Behaviour)

} // namespace

TEST_F(GameToolTest, FilesAreReplacedAsAWhole) {
    const std::string file = data / "abc.txt";
    // A hundred bytes first, so that a write which didn't shorten the file would leave some x
    // behind "abc".
    Files::Write(file, std::string(100, 'x')).value();
    // Nobody waits for this write, so the read that follows also shows that the two keep their
    // order. The line break in the result is added by WriteStrASync.
    GameTool::WriteStrASync(file, "abc");
    EXPECT_EQ(ReadLater(file), "abc\n");

    bool written = false;
    // Three bytes of mark and three of text make the size of 6 below, so this call adds no line
    // break. The last escape ends before the t only because t is no hexadecimal digit.
    GameTool::WriteFileASync(file, "\xEF\xBB\xBFten", [&] { written = true; });
    EXPECT_TRUE(engine::MainThread::DrainUntil([&] { return written; }));
    EXPECT_EQ(Files::Size(file), 6);
    EXPECT_EQ(ReadLater(file), "ten"); // the byte order mark is left out
    EXPECT_EQ(GameTool::ReadFile(data.Path(), "abc.txt"), "ten");
    EXPECT_EQ(ReadLater(data / "missing"), "nothing");

    // A folder stands in the way.
    ExpectError("cannot");
    GameTool::WriteFileASync(data.Path(), "bytes", [] { ADD_FAILURE() << "it was not written"; });
    // The text doesn't matter here. Waiting for a later read gives the failed write time to run
    // its callback, if it wrongly did.
    ReadLater(file);
}

// Phones end sleeping apps, so there may be no next frame.
TEST_F(GameToolTest, WhatIsSetAsThePhoneFallsAsleepIsStored) {
    // No frame runs between setting the value and looking at the file, so AfterFrame(true) has to
    // store it by itself.
    GameTool::SetString("token", "t");
    Attention().AfterFrame(true);
    EXPECT_EQ(Files::Read(data / "preferences.json").value_or(""), R"({"token":"t"})");
}

TEST_F(GameToolTest, TheKeyboardIsMeasuredOnTheCallersScreen) {
    float height = engine::Device::ScreenSize().y;
    // Three eighths of whatever height the device has. On a screen of 1920 that is 1920 * 3 / 8 =
    // 720, so the test doesn't depend on the real size.
    engine::Device::Pretend().keyboardHeight = height * 3 / 8;
    EXPECT_EQ(GameTool::GetKeyboardHeight(true, 1920), 0); // the keyboard is hidden
    engine::Window::StartTextInput({});
    EXPECT_EQ(GameTool::GetKeyboardHeight(false, 1920), 720);
    engine::Window::StopTextInput();
}

TEST_F(GameToolTest, FindsTheNearestChildFirst) {
    // The tree is root with the children X and A (direct). Below X lies another A (deep), and
    // below that a node named root again (twin). X comes first, so a search that went down before
    // it went sideways would meet deep before direct.
    auto root = Create<Node>("root");
    auto x = Create<Node>("X", root);
    auto deep = Create<Node>("A", x);
    auto direct = Create<Node>("A", root);
    auto twin = Create<Node>("root", deep);
    // Switched off, yet both FindTheChild functions are expected to return it.
    direct->SetActive(false);
    twin->Add<Marker>();

    struct {
        const char* name;
        // What FindTheChild finds, also without the node itself, and GetSpriteByName.
        Ref<Node> found, below, inTree;
    } cases[] = {{"A", direct, direct, deep},
                 {"X/A", deep, deep, nullptr},
                 {"root", root, twin, twin},
                 {"Z", nullptr, nullptr, nullptr}};
    for (const auto& c : cases) {
        EXPECT_EQ(GameTool::FindTheChild(root, c.name), c.found) << c.name;
        EXPECT_EQ(GameTool::FindTheChildIgnoreActiveFalse(root, c.name), c.below) << c.name;
        EXPECT_EQ(UtilTool::GetSpriteByName(root, c.name, false), c.inTree) << c.name;
    }
    EXPECT_EQ(UtilTool::GetSpriteByName(root, "root", true), root);
    EXPECT_TRUE(UtilTool::GetSpriteByName<Marker>(root, "root", false));
    // The name leads to direct, but the marker sits on twin. A node without the component gives
    // the same empty result as a missing node in the next line.
    EXPECT_FALSE(GameTool::GetTheChildComponent<Marker>(root, "A"));
    EXPECT_FALSE(GameTool::GetTheChildComponent<Marker>(root, "Z"));
    // Peer looks among the children of the node's parent: from X it finds direct, not X's own
    // child deep. The root has no parent, hence no peers.
    EXPECT_EQ(GameTool::Peer(x, "A"), direct);
    EXPECT_EQ(GameTool::Peer(root, "A"), nullptr);
    EXPECT_EQ(GameTool::FindUpParent(twin), root);
}

TEST_F(GameToolTest, ChildrenTakeTheirParentsPlaceAndLayer) {
    auto parent = Create<Node>("parent");
    parent->SetLocalPosition({5, 5, 5});
    parent->SetLayer(7);
    auto child = Create<Node>("child"), leaf = Create<Node>("leaf", child);
    child->SetLocalScale({2, 2, 2});
    child->SetLocalAngles({0, 90, 0});
    GameTool::AddChildToParent(parent, child);
    // The child lands exactly on its parent, and its own scale and turn are reset. The layer goes
    // further down, to the leaf as well.
    EXPECT_EQ(child->Position(), (Vector3{5, 5, 5}));
    EXPECT_EQ(child->LocalScale(), Vector3::One);
    EXPECT_EQ(child->Rotation(), Quaternion::Identity);
    EXPECT_EQ(leaf->Layer(), 7);

    leaf->Add<Marker>();
    leaf->Add<Marker>();
    // Two markers are there already. The call leaves one new marker in their place, but the old
    // ones are gone only after the frame that follows.
    auto only = GameTool::AddTheChildComponent<Marker>(parent, "leaf");
    Run(0.02);
    EXPECT_EQ(leaf->GetAll<Marker>(), std::vector{only});
    EXPECT_FALSE(GameTool::Add<Marker>(nullptr));

    GameTool::ClearChild(parent);
    GameTool::ClearChild(nullptr);
    // Still 1, since cleared children stay attached until the frame has run. Code that counts
    // children right after ClearChild has to allow for that.
    EXPECT_EQ(parent->ChildCount(), 1);
    Run(0.02);
    EXPECT_EQ(parent->ChildCount(), 0);
}

// Numbers become texts with two decimals. An exact half is rounded away from zero, so -0.125 gives
// -0.13 where rounding to even would give -0.12, and a value that rounds to zero loses its minus
// sign: -0.001 gives 0.00.
TEST(JsonDataToolTest, WritesPlacesAsTexts) {
    EXPECT_EQ(JsonDataTool::RefJson(Vector2{1, 2.5f}).Write(), R"({"x":"1.00","y":"2.50"})");
    EXPECT_EQ(JsonDataTool::RefJson(Vector3{-0.125f, 0.125f, -0.001f}).Write(),
              R"({"x":"-0.13","y":"0.13","z":"0.00"})");
    EXPECT_EQ(JsonDataTool::RefJson(Quaternion::Identity).Write(),
              R"({"x":"0.00","y":"0.00","z":"0.00","w":"1.00"})");
    EXPECT_EQ(JsonDataTool::RefJson(Colour{1, 0.5f, 0, 1}).Write(),
              R"({"r":"1.00","g":"0.50","b":"0.00","a":"1.00"})");
}
