/*
 * Checks that versions compare by number and not as text, and that GameWorld finds the key pressed
 * in the current frame. Keys come in through engine::Pointers, and KeyboardDefine::Init has to run
 * before a code can be found for them.
 */
#include "core/util/Version.h"
#include "core/util/KeyboardDefine.h"
#include "core/world/GameWorld.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "tests/World.h"

using brask::KeyboardDefine;
using brask::KeyCodeDefine;
using brask::Version;

TEST(VersionNumbers, AreComparedAndStepped) {
    EXPECT_GT(Version("2.0.0"), Version("1.9.9"));
    EXPECT_GT(Version("1.10.0"), Version("1.9.0"));
    // Neither a leading zero nor a fourth part counts in the comparison, yet ToString gives the
    // parsed text back.
    EXPECT_EQ(Version("1.02.3.4"), Version(1, 2, 3));
    EXPECT_EQ(Version("1.02.3.4").ToString(), "1.02.3.4");
    Version version("3.4.0");
    // The last part goes below zero without borrowing from the 4. The result is a separate
    // version: this one stays 3.4.0, so the next step gives 3.4.1.
    EXPECT_EQ(version.DecreaseVersion().ToString(), "3.4.-1");
    version.UpgradeLittleVersion();
    EXPECT_EQ(version.ToString(), "3.4.1");
    version.UpgradeBigVersion();
    EXPECT_EQ(version.ToString(), "3.5.0");
    for (const char* wrong : {"1.2", "1.2.x", "", "1.2.99999999999"})
        EXPECT_THROW(version.Parse(wrong), Error) << wrong;
    EXPECT_EQ(version, Version(3, 5, 0)) << "what can't be read changes nothing";
}

using KeyScan = World;

TEST_F(KeyScan, FindsTheKeyThatWentDownInThisFrame) {
    Create<Node>("UI")->Add<engine::Canvas>();
    auto world = Create<Node>("World")->Add<brask::GameWorld>();
    // The second key has no name in the client.
    for (engine::Key key : {engine::Key::None, engine::Key::D})
        engine::Pointers::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = key});
    EXPECT_EQ(world->GetKeyDownCode(), KeyCodeDefine::None) << "it doesn't know any key yet";
    KeyboardDefine::Init();
    EXPECT_EQ(world->GetKeyDownCode(), KeyCodeDefine::D);
    // Once frames have passed, the key no longer counts as just pressed.
    Run(0.04);
    EXPECT_EQ(world->GetKeyDownCode(), KeyCodeDefine::None);
}
