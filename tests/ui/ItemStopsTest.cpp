/*
 * Checks that a scrolling row comes to rest on one of its items, and that it tells which. Build
 * makes the page from a template, finds the stops and writes each reported index into a string, so
 * a test sees both the order and any report too many. Middle and Width then measure where items
 * really stand after Run has let the movement finish.
 */
#include "engine/controls/ItemStops.h"
#include "engine/controls/PageDots.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

class ItemStopsTest : public Screen {
protected:
    void Build(const char* text) {
        page = BuildText(text, top);
        Run(0.1);
        stops = page->Find("Scroll")->Get<ItemStops>();
        stops->changed.Add([this](int item) { heard += std::to_string(item) + " "; });
    }
    // The middle of an item in the view, from the view's left.
    float Middle(const char* item) const {
        // Measuring from the left edge of the view makes the results independent of where the view
        // stands: an item in the middle gives half the width of the view.
        auto view = page->Find("Scroll/Viewport");
        Rect area = view->Find("Content")->Find(item)->Rectangle().AreaIn(*view);
        return area.Centre().x - view->Rectangle().Area().x;
    }
    float Width(const char* item) const {
        return page->Find("Scroll/Viewport/Content")->Find(item)->Rectangle().Width();
    }
    Ref<Node> page;
    Ref<ItemStops> stops;
    std::string heard;
};

TEST_F(ItemStopsTest, ShowsWholePagesOneAfterTheOther) {
    Build(R"(
/Scroll: {scroll: pages, height: 400, ItemStops.dots: Dots, in Viewport/Content: {/A: {fill: card}, /B: {fill: card}, /C: {fill: card}}}
/Dots: {page-dots: card}
)");
    EXPECT_EQ(Middle("A"), 540);
    auto scroll = page->Find("Scroll");
    ASSERT_TRUE(Touch::Drag(scroll, Vector2{-900, 0}, 2)); // however hard it is thrown
    Run(0.5);
    EXPECT_EQ(heard, "1 ");
    EXPECT_NEAR(Middle("B"), 540, 0.5f);
    EXPECT_NEAR(page->Find("Dots")->Get<PageDots>()->Page(), 1, 0.01f);

    // The finger moves 240 of 1080 pixels and then rests, so there is neither enough distance nor
    // any speed left to turn the page, and B comes back.
    Touch::Down({540, 1200});
    Touch::Move({400, 1200});
    Touch::Move({300, 1200});
    Run(0.5); // held still, less than half way
    Touch::Up();
    Run(0.5);
    EXPECT_NEAR(Middle("B"), 540, 0.5f);

    // A turned phone.
    scroll->Rectangle().SetSize({800, 400});
    Run(0.5);
    // B has to stay in the middle of the narrower view, at half of 800, and since the item is the
    // same nothing is reported.
    EXPECT_NEAR(Middle("B"), 400, 0.5f);
    EXPECT_EQ(heard, "1 ");
    // The size changes before a single frame has passed, so the jump to C must hold although its
    // place has to be worked out anew.
    stops->GoToAtOnce(2);
    scroll->Rectangle().SetSize({1400, 400});
    Run(0.5);
    EXPECT_NEAR(Middle("C"), 700, 0.5f);
    EXPECT_EQ(heard, "1 2 ");
}

TEST_F(ItemStopsTest, GoesToItemsThatHaveJustCome) {
    Build("/Scroll: {scroll: pages, height: 400, in Viewport/Content: {/A: {fill: card}}}");
    auto first = page->Find("Scroll/Viewport/Content/A");
    for (const char* name : {"B", "C", "D"})
        first->CopyAs(name, first->Parent());
    // The copies were made in the same frame and no layout has run in between, yet item 2 must
    // already be reachable.
    stops->GoToAtOnce(2);
    Run(0.5);
    EXPECT_EQ(heard, "2 ");
    EXPECT_NEAR(Middle("C"), 540, 0.5f);
}

TEST_F(ItemStopsTest, KeepsOneOfARowInTheMiddleAndLarger) {
    Build(R"(
/Scroll:
  scroll: row
  height: 200
  in Viewport/Content: {row: 20, /A: {size: 200, fill: card}, /B: {size: 200, fill: card}, /C: {size: 200, fill: card}}
)");
    // Even the first item can stand in the middle, although nothing lies to its left. Its
    // neighbours shrink from 200 to 140.
    EXPECT_NEAR(Middle("A"), 540, 0.5f);
    EXPECT_NEAR(Width("A"), 200, 0.1f);
    EXPECT_NEAR(Width("B"), 140, 0.1f);
    Tap(page->Find("Scroll/Viewport/Content/C"));
    Run(0.5);
    EXPECT_EQ(heard, "2 ");
    EXPECT_NEAR(Middle("C"), 540, 0.5f);
    EXPECT_NEAR(Width("C"), 200, 0.1f);
    ASSERT_TRUE(Touch::Drag(page->Find("Scroll"), Vector2{160, 0}, 20));
    Run(0.5);
    EXPECT_EQ(stops->Current(), 1);
}

} // namespace
