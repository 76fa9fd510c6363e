/*
 * Turns the screen through LandScapeChange::ScreenOrientation and checks what the player sees and
 * what is announced while it happens. The fixture listens for the mask, clear and orientation
 * events and appends a word to one shared string for each, as does the callback given to Turn, so
 * one comparison covers both which things happened and their order. The pretended device decides
 * which orientation is reported, and Run lets time pass, so a test can hold a turn open for as
 * long as it likes.
 */
#include "ui/mvc/LandScapeChange.h"
#include "core/timers/TimeManager.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::DataListener;
using brask::uikit::Emvc;
using brask::uikit::Listener;
using engine::CanvasScaler;
using engine::Device;
using engine::Orientation;

namespace {

class LandScapeChangeTest : public UiRoots {
protected:
    LandScapeChangeTest() {
        Create<Node>("Timers")->Add<brask::TimeManager>();
        scaler = At("UGUI/UGUIRoot")->Add<CanvasScaler>();
        auto bus = Emvc::Inst()->EventBus();
        bus->AddListener(GameCustomEvent::OPEN_LOADMASK_VIEW, Listener([&] { story += "mask "; }));
        bus->AddListener(GameCustomEvent::CLOASE_LOADMASK_VIEW,
                         Listener([&] { story += "clear "; }));
        bus->AddListener(GameCustomEvent::LandScapeChange, DataListener([&](const Any& isWide) {
                             story += isWide.As<bool>() ? "wide " : "upright ";
                         }));
    }
    // The orientation belongs to the device and not to the fixture, so it would carry over into
    // the next test if it weren't put back.
    ~LandScapeChangeTest() override { Device::SetOrientation(Orientation::Portrait); }

    void Turn(bool isWide, const char* name = "done ") {
        // The name is captured by value because the callback may run during a later Run, when this
        // call has long returned.
        LandScapeChange::ScreenOrientation(isWide, [=, this] { story += name; });
    }
    // Taking the story also empties it, so each check sees only what came after the last one.
    std::string Story() { return std::exchange(story, {}); }

    Ref<CanvasScaler> scaler;
    std::string story;
};

} // namespace

TEST_F(LandScapeChangeTest, CoversTheScreenUntilItHasTurned) {
    Device::Pretend().orientation = Orientation::Portrait; // turning takes a moment
    Turn(true);
    EXPECT_EQ(scaler->ReferenceSize(), Vector2(2400, 1080));
    EXPECT_EQ(scaler->MatchWidthOrHeight(), 1);
    // The scaler has its new reference size already, but the device still reports portrait, so
    // after 0.2 seconds only the mask has come.
    Run(0.2);
    EXPECT_EQ(Story(), "mask ");
    Device::Pretend().orientation = Orientation::LandscapeRight;
    Run(0.02);
    EXPECT_EQ(Story(), "done wide clear ");
    // The screen lies this way already, so the callback runs at once, without a mask or an
    // announcement.
    Turn(true);
    EXPECT_EQ(Story(), "done ") << "nothing is to be done";
}

// On no screen do a room's buttons have less room, as they would lie on each other; nor do upright pages.
TEST_F(LandScapeChangeTest, ScreensOfOtherShapesShowAsMuchInSmaller) {
    // A 1920 x 1080 screen keeps the page 2400 wide: the scale is 1920 / 2400 = 0.8, and 1080 /
    // 0.8 gives a height of 1350.
    const struct {
        Vector2 screen, page;
    } cases[] = {{{2600, 1080}, {2600, 1080}},
                 {{1920, 1080}, {2400, 1350}},
                 {{2048, 1536}, {2400, 1800}},
                 {{1080, 2400}, {1080, 2400}},
                 {{1536, 2048}, {1350, 1800}}};
    for (const auto& [screen, page] : cases) {
        engine::Window::SetSize(int(screen.x), int(screen.y));
        Turn(screen.x > screen.y);
        Run(0.1);
        EXPECT_LT((At("UGUI/UGUIRoot")->Rectangle().Size() - page).Length(), 1) << screen.x;
    }
}

TEST_F(LandScapeChangeTest, LongPhonesHaveRoomForPagesThatMatchTheOtherSide) {
    for (const Vector2 screen : {Vector2{2640, 1080}, Vector2{1080, 2640}}) {
        engine::Window::SetSize(int(screen.x), int(screen.y));
        Turn(screen.x > screen.y);
        // Swaps matching by width for matching by height, or the reverse. Against a width of 2400,
        // a 2640 x 1080 screen would be scaled by 1.1 and leave a page only about 982 high, yet
        // the full screen size has to come out.
        scaler->SetMatchWidthOrHeight(1 - scaler->MatchWidthOrHeight());
        EXPECT_EQ(At("UGUI/UGUIRoot")->Rectangle().Size(), screen);
        Run(0.1);
    }
}

TEST_F(LandScapeChangeTest, DoesNotWaitForEver) {
    Device::Pretend().orientation = Orientation::Portrait;
    Turn(true);
    // The device never reports the turn here. At 0.56 seconds the wait still goes on, and by 0.62
    // it has been given up and the turn is announced anyway.
    Run(0.56);
    EXPECT_EQ(Story(), "mask ");
    Run(0.06);
    EXPECT_EQ(Story(), "done wide clear ");
    Run(2);
    EXPECT_EQ(Story(), "");
}

TEST_F(LandScapeChangeTest, TheMaskGoesWhoeverFails) {
    ExpectError("no dice");
    LandScapeChange::ScreenOrientation(true, [] { throw Error("no dice"); });
    Run(0.1);
    EXPECT_EQ(Story(), "mask wide clear ");
}

TEST_F(LandScapeChangeTest, OnlyTheLastOfQuickTurnsIsAnnounced) {
    Turn(true, "first ");
    // Comes before the first turn is through. Both put up the mask, but the first callback is
    // dropped and there is one announcement and one clear.
    Turn(false, "second ");
    Run(1);
    EXPECT_EQ(Story(), "mask mask second upright clear ");
    EXPECT_EQ(scaler->ReferenceSize(), Vector2(1080, 2400));
}

TEST_F(LandScapeChangeTest, NodesTakeTheirPlaceForEachShape) {
    *LandScapeChange::isLandscape = true;
    auto node = BuildText(R"(
        size: [300, 200]
        UIVerticalAdaption: {adaptTrans: true, setHeight: true, height: 640, width: 7, adaptCanvas: true, vWidthHeight: 0.5}
    )",
                          At("UGUI/UGUIRoot"));
    // The node has to see the landscape state before the turn, since its height of 200 and the
    // match of 0 are what it goes back to later. The template's width of 7 leaves no trace: the
    // node stays 300 wide.
    Run(0.02);
    Turn(false);
    Run(0.02);
    EXPECT_EQ(node->Rectangle().Size(), Vector2(300, 640));
    EXPECT_EQ(scaler->MatchWidthOrHeight(), 0.5f);
    Turn(true);
    Run(0.02);
    EXPECT_EQ(node->Rectangle().Size(), Vector2(300, 200));
    EXPECT_EQ(scaler->MatchWidthOrHeight(), 0) << "as it was when the node came";
}

// Some pages open, and turn the screen, as soon as a finger comes down.
TEST_F(LandScapeChangeTest, AFingerThatStaysDownDragsNothing) {
    engine::Touch::Down({100, 100});
    Turn(true);
    engine::Touch::Move({900, 900});
    // The finger is still on the glass, but the turn has made the input forget it, so the move has
    // nothing to drag.
    EXPECT_TRUE(engine::Pointers::Down().empty());
    engine::Touch::Up();
}
