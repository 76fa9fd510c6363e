// The pages of the parkour by themselves.
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "games/parkour/ParkourUserStagesData.h"
#include "games/parkour/pages/ParkourPassResult.h"
#include "games/parkour/pages/ParkourSelectLevel.h"
#include "games/parkour/pages/UIParkourGameView.h"
#include "tests/ui/UiRoots.h"

namespace {

// Builds two of the parkour's pages from their templates, hands them made-up results and reads
// back what they show. The constructor first fills the shared stage table with levels 1 to 9. Both
// pages depend on its size: nine levels need two pages to choose from, and after level 9 there is
// no next one to offer.
class ParkourPagesTest : public UiRoots {
protected:
    ParkourPagesTest() {
        HoldSideways();
        for (int level = 1; level <= 9; ++level)
            CfgManager::Instance().dic_vantor_paoku_stage[level] = Create<CFG_vantor_paoku_stage>();
    }
};

} // namespace

TEST_F(ParkourPagesTest, TimesAreWrittenInHundredths) {
    // Rounding has to carry: 59.999 s are 60.00 s in hundredths and become 01:00:00, not 00:60:00.
    // Hours have no field of their own, so 6000 s are written as 100 minutes.
    const std::pair<float, const char*> times[] = {{0, "00:00:00"},
                                                   {12.34f, "00:12:34"},
                                                   {75.5f, "01:15:50"},
                                                   {59.999f, "01:00:00"},
                                                   {6000, "100:00:00"}};
    for (const auto& [seconds, text] : times)
        EXPECT_EQ(UIParkourGameView::GetTimeString(seconds), text);
}

TEST_F(ParkourPagesTest, LevelsThatArentOpenCantBeChosen) {
    auto page = engine::BuildTemplate("UI/Parkour/SelectLevel", At("UGUI/UILayerPop"));
    auto levels = page->Get<ParkourSelectLevel>();
    auto stages = Create<ParkourUserStagesData>();
    // Two records for nine levels: level 1 has two stars and level 2 is open without any, so level
    // 3, which has no record, must stay locked.
    for (int star : {2, 0}) {
        auto stage = Create<ParkourUserStageData>();
        stage->star = star;
        stages->stage_list.push_back(stage);
    }
    levels->Show(stages, page);
    Run(0.1);
    auto cells = page->FindDeep("Cells");
    auto isOpen = [&](int cell) {
        return cells->Child(cell)->Get<engine::Button>()->IsInteractable();
    };
    EXPECT_TRUE(isOpen(0) && isOpen(1) && !isOpen(2));
    EXPECT_TRUE(cells->Child(0)->Find("Stars/Second/On")->IsActive());
    EXPECT_FALSE(cells->Child(0)->Find("Stars/Third/On")->IsActive());
    Tap(page->FindDeep("After"));
    EXPECT_EQ(TextAt("Page"), "2/2");
    EXPECT_EQ(TextAt("LevelNumber"), "9");
    // Eight cells fit on a page, so level 9 stands alone on the second one.
    EXPECT_FALSE(cells->Child(1)->IsActive());
    // The panel has to be back here after closing, or the page would open displaced the next time.
    const Vector3 place = page->Find("Panel")->LocalPosition();
    for (int i = 0; i < 2; ++i) { // the second tap comes while it closes
        levels->Close();
        Run(0.1);
    }
    Run(0.5);
    EXPECT_FALSE(page->IsActive());
    EXPECT_EQ(page->Find("Panel")->LocalPosition(), place);
}

TEST_F(ParkourPagesTest, TheLastLevelHasNoNextOne) {
    auto page = engine::BuildTemplate("UI/Parkour/PassResult", At("UGUI/UILayerPop"));
    auto result = page->Get<ParkourPassResult>();
    result->Show("8", "00:12:34", 2);
    Run(2);
    EXPECT_TRUE(page->FindDeep("mNext")->IsActive());
    EXPECT_EQ(page->FindDeep("Second")->LocalScale(), Vector3::One);
    EXPECT_EQ(page->FindDeep("Third")->LocalScale(), Vector3());
    // The same page is shown again, so the button that level 8 left on must be switched off.
    result->Show("9", "00:12:34", 3);
    EXPECT_FALSE(page->FindDeep("mNext")->IsActive());
}
