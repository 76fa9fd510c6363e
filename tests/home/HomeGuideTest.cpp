// The overlay of the guide to furnishing one's home, and its designers' table.
#include "engine/ui/Rectangle.h"
#include "home/guide/MaskGuideForm.h"
#include "home/guide/SceneHomeGuideConfig.h"
#include "home/guide/SceneHomeNewGuideConfig.h"
#include "home/record/scene_data.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using Mox_SceneHome::SceneHomeGuideConfig;
using Mox_SceneHome::SceneHomeNewGuideConfig;

namespace {

// Keeps the overlay open over a thing that can be tapped, to see which of the two gets a tap.
class MaskGuideTest : public UiRoots {
protected:
    MaskGuideTest() {
        // The controller has to be there before the first message that opens the overlay.
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::MaskGuideController, "MaskGuideController");
        Behind();
        Show();
    }
    // Opens the overlay by message, as the app does, and gives it a few frames. The helpers below
    // call it each time, so they also work after a tap has hidden it.
    Ref<MaskGuideForm> Show() {
        SendMessage(GameCustomEvent::OPEN_MASKGUIDE_VIEW);
        Run(0.04);
        return MaskGuideForm::Instance();
    }
    // Cuts a hole of 200 by 200 around the origin of the thing behind, given in pixels of the
    // screen.
    void PointBehind(bool dims) {
        const Vector2 pixel = engine::Canvas::ToPixel(*Behind(), {});
        Show()->SetMask({}, 200, 200, pixel.x, pixel.y, dims);
        Run(0.04);
    }
    // The two flags are independent: one darkens the screen, the other makes the words wait for a
    // tap, which is then counted in heard.
    void Say(bool dims, bool takesTaps) {
        Show()->SetGuildMessage(
            {.message = "Hello", .offset = {0, 300}, .showmask = dims, .maskclick = takesTaps},
            [this] { ++heard; });
        Run(0.04);
    }
    int heard = 0;
};

} // namespace

TEST_F(MaskGuideTest, ATapHidesItBeforeAnythingComesOfIt) {
    PointBehind(true);
    EXPECT_TRUE(CanTap(Behind())) << "nobody waits for a tap on the hole";
    bool isHidden = false;
    // Looks at the overlay from inside the callback. It has to be hidden by then, because a
    // callback may open the next step at once, and hiding later would take that away.
    Show()->SetGuildClick(MaskGuideForm::Pointer::Hand,
                          [&] { isHidden = !MaskGuideForm::Instance()->Visible(); });
    Run(0.04);
    // Now that a tap is awaited, the thing behind no longer gets one.
    EXPECT_FALSE(CanTap(Behind()));
    Tap("guildbtn");
    EXPECT_TRUE(isHidden);
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(MaskGuideTest, WordsLetTapsThroughUnlessTheyAreAsked) {
    Say(false, false);
    EXPECT_TRUE(CanTap(Behind()));
    // The same words with the same offset must end up in the same place, so the offset mustn't be
    // added to where they were.
    const Vector3 place = At("guildmessagestyle1")->Child(0)->Position();
    Say(false, true);
    EXPECT_FALSE(CanTap(Behind()));
    EXPECT_EQ(At("guildmessagestyle1")->Child(0)->Position(), place) << "it wanders";
    // A tap right after the words appear isn't heard, as the test of two quick taps shows.
    Run(0.3);
    Tap(At("guildmessagestyle1")->Find("Box/Next"));
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(MaskGuideForm::Instance()->Visible());
}

TEST_F(MaskGuideTest, WordsNearTheTopStayThereOnATablet) {
    // Measures from the top edge of the whole area to the centre of the words, both in the space
    // of that area: its centre plus half its height is the top.
    auto fromTop = [&](int height) {
        engine::Window::SetSize(2400, height);
        Run(0.04);
        Say(false, false);
        const auto& all = At("guildmessage")->Rectangle();
        const auto& words = At("guildmessagestyle1")->Child(0)->Rectangle();
        return all.Area().Centre().y + all.Height() / 2 - words.AreaIn(all.ThisNode()).Centre().y;
    };
    const float phone = fromTop(1080);
    EXPECT_LT(phone, 540);
    // The taller window may not move the words by more than 1. Words placed from the middle would
    // drift away from the top.
    EXPECT_NEAR(fromTop(1800), phone, 1);
}

TEST_F(MaskGuideTest, TwoQuickTapsSkipNoWords) {
    // Opens the next words from within the tap on the first step, so a second quick tap lands on
    // them.
    Show()->SetGuildClick(MaskGuideForm::Pointer::Hand, [&] {
        SendMessage(GameCustomEvent::OPEN_MASKGUIDE_VIEW);
        MaskGuideForm::Instance()->SetGuildMessage({.message = "Hello"}, [this] { ++heard; });
    });
    Run(0.04);
    Tap("guildbtn");
    auto next = At("guildmessagestyle1")->Find("Box/Next");
    Tap(next);
    EXPECT_EQ(heard, 0);
    EXPECT_TRUE(MaskGuideForm::Instance()->Visible());
    // Long enough for the words to take taps.
    Run(0.3);
    Tap(next);
    EXPECT_EQ(heard, 1);
}

TEST(HomeGuideTest, TheServerCountsItsTasks) {
    EXPECT_EQ(int(SceneHomeNewGuideConfig::tasks().size()), Mox_SceneHome::scene_data::GuideTasks);
}

TEST(HomeGuideTest, ALaterTableTakesThePlaceOfTheFirst) {
    // Both tables are read in turn. Afterwards neither scene b may be left nor the first entry of
    // scene a stand before the new one.
    for (const char* table : {R"({"vantor_guide_family": [{"id": "1", "scene_id": "a"},
                                                          {"id": "2", "scene_id": "b"}]})",
                              R"({"vantor_guide_family": [{"id": "3", "scene_id": "a"}]})"})
        SceneHomeGuideConfig::Init(*Json::Parse(table));
    ASSERT_EQ(SceneHomeGuideConfig::guidedic->size(), 1u);
    EXPECT_EQ(SceneHomeGuideConfig::guidedic->Get("a")->front()->id, "3");
}
