// The phone's back key, also while one writes, and while something lies over the way back.
#include "ui/widgets/BackKey.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

namespace {

// A page with a way back and a field to write in. Each test puts something above it or takes the
// focus, and reads from the count of clicks whether the key got through to the button.
class BackKeyTest : public UiRoots {
protected:
    BackKeyTest() {
        BuildText("/Back: {icon-button: page, icon: back, BackKey: , at: top-left}\n"
                  "/Field: {input: Name, at: centre, width: 600}",
                  At("UGUI/UGUIRoot"));
        At("Back")->Get<engine::Button>()->clicked.Add([this] { ++left; });
        Run(0.1);
    }
    // Sends the key down and up with time to run after each, so whatever one half of the press
    // closes is gone before the other half arrives. A test can thus see if one press takes two
    // steps.
    static void Press() {
        using enum engine::InputEvent::Kind;
        for (auto kind : {KeyDown, KeyUp}) {
            engine::Pointers::Handle({.kind = kind, .key = engine::Key::Back});
            Run(0.1);
        }
    }

    int left = 0;
};

} // namespace

TEST_F(BackKeyTest, EndsWritingFirst) {
    Tap("Field");
    ASSERT_TRUE(engine::Focus::Current());
    // The first press only takes the focus from the field. The page's button is reached by the
    // second one, when nothing is being written any more.
    Press();
    EXPECT_FALSE(engine::Focus::Current());
    EXPECT_EQ(left, 0);
    Press();
    EXPECT_EQ(left, 1);
}

TEST_F(BackKeyTest, ClosesAnOpenListFirst) {
    BuildText("/Kind: {drop-down: , DropDown.options: [One, Two], at: centre, width: 600}",
              At("UGUI/UILayerPop"));
    Run(0.1);
    auto kinds = At("Kind")->Get<engine::DropDown>();
    Tap("Kind");
    ASSERT_TRUE(kinds->IsOpen());
    Press();
    EXPECT_FALSE(kinds->IsOpen());
    EXPECT_EQ(left, 0);
    Tap("Kind");
    Run(0.1);
    // Choosing an entry closes the list without the back key. The press after it must reach the
    // page, so a closed list may not keep hold of the key.
    Tap("Two");
    EXPECT_EQ(kinds->Chosen(), "Two");
    Run(0.1);
    Press();
    EXPECT_EQ(left, 1);
}

TEST_F(BackKeyTest, ClosesWhatFoldsOutFirst) {
    auto picker = engine::BuildTemplate("Editor/Picker", At("UGUI/UILayerPop"));
    // The picker is switched on by hand, so the test doesn't depend on whether its template starts
    // out hidden.
    picker->SetActive(true);
    Run(0.1);
    Press();
    EXPECT_FALSE(picker->IsActive());
    EXPECT_EQ(left, 0);
}

TEST_F(BackKeyTest, ReachesWhatLiesBelowABannerButNotBelowAPage) {
    for (const auto& [over, goesBack] :
         {std::pair{"{fill: page, Button: , BackKey: {passes: true}}", true},
          {"{fill: page, Button: }", false}}) {
        auto page = BuildText(over, At("UGUI/UILayerPop"));
        Run(0.1);
        // The count is the fixture's and would otherwise carry the banner's step into the second
        // round.
        left = 0;
        Press();
        // The count is compared with a bool, so true stands for exactly one step and false for
        // none.
        EXPECT_EQ(left, goesBack) << over;
        DestroyNow(page);
    }
}

TEST_F(BackKeyTest, OnePressIsOneStepBack) {
    auto above = BuildText("{fill: page, Button: , BackKey: }", At("UGUI/UILayerPop"));
    above->Get<engine::Button>()->clicked.Add([=] { above->SetActive(false); });
    auto below = At("Back");
    // Switching the lower button off and on makes it the one that was enabled last. The key must
    // still go to what lies on top, not to the latest to appear.
    below->SetActive(false); // it was hidden for a while
    Run(0.1);
    below->SetActive(true);
    Run(0.1);
    Press();
    EXPECT_FALSE(above->IsActive());
    // The upper page vanishes during the press, yet the rest of that press must not fall through
    // to the button below.
    EXPECT_EQ(left, 0);
}

// Closing the upper page brings the lower one back, and that one yields too. A single call has to
// close both, so a list of open pages gathered once at its start would miss the second, which is
// hidden at that moment.
TEST_F(BackKeyTest, APageThatAnotherHadHiddenClosesWithIt) {
    constexpr const char* Page =
        "/Close: {icon-button: page, icon: close, BackKey: {yields: true}}";
    auto below = BuildText(Page, At("UGUI/UILayerPop"));
    auto above = BuildText(Page, At("UGUI/UILayerPop"));
    below->SetActive(false);
    above->Find("Close")->Get<engine::Button>()->clicked.Add([=] {
        above->SetActive(false);
        below->SetActive(true);
    });
    below->Find("Close")->Get<engine::Button>()->clicked.Add([=] { below->SetActive(false); });
    BackKey::CloseWhatYields();
    EXPECT_FALSE(above->IsActive() || below->IsActive());
}

// People turn their phone in rooms, and what stands there opens its page either way.
TEST_F(BackKeyTest, LeavesThePagesOfRoomsOnAnyScreen) {
    for (Vector2 screen : {Vector2(1080, 2400), Vector2(1080, 1920), Vector2(2400, 1080)}) {
        engine::Window::SetSize(int(screen.x), int(screen.y));
        for (const char* name :
             {"PersonCenter/MusicBoxView", "PersonCenter/MessageView", "PersonCenter/PhotoWallView",
              "WatchMovieVideo/WatchMovieVideo", "YueQi/YueQi"}) {
            auto page = engine::BuildTemplate(std::string("UI/") + name, At("UGUI/UILayerPop"));
            Run(0.1);
            // The node that carries the page's BackKey must be what a tap at its place meets, so
            // it may neither lie off the screen nor be covered.
            EXPECT_TRUE(CanTap(&page->GetBelow<BackKey>()->ThisNode()))
                << name << " at " << screen.x << "x" << screen.y;
            // Gone at once, so that it can't cover the next page or answer in its stead.
            DestroyNow(page);
        }
    }
}
