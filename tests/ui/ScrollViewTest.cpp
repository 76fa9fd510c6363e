/*
 * Plays fingers on scroll views and checks the offset they leave. The offset counts from the top
 * left of the content and grows as one scrolls down, while places and touches count upwards from
 * the bottom, so a finger that moves up makes the offset larger. Drags, glides and springs need
 * time, which Run() lets pass between the touches. Nested views get the same touches, and the
 * tests check which of them takes the drag.
 */
#include "engine/controls/ScrollView.h"
#include "engine/ui/Mask.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

class ScrollViewTest : public Screen {
protected:
    // A view with content of this size, hanging from the top left.
    Ref<ScrollView> MakeView(const char* name, const Ref<Node>& parent, Rect area, Vector2 size) {
        // The content's anchors and pivot are all at its top left, so it starts at offset 0 and
        // grows to the right and downwards when its size changes.
        auto node = Create<Node>(name, parent);
        Place(*node, area);
        auto content = Create<Node>("content", node);
        auto& r = content->AddRectangle();
        r.SetAnchors({0, 1}, {0, 1});
        r.SetPivot({0, 1});
        r.SetSize(size);
        return node->Add<ScrollView>();
    }
    static Ref<Node> NodeOf(const Ref<ScrollView>& view) { return Ref<Node>(&view->ThisNode()); }
};

TEST_F(ScrollViewTest, FollowsTheFingerGlidesAndStops) {
    auto view = MakeView("view", top, {0, 0, 1000, 1000}, {1000, 5000});
    std::string heard;
    view->dragBegan.Add([&](const PointerEvent&) { heard += "began "; });
    view->dragEnded.Add([&](const PointerEvent&) { heard += "ended "; });
    int moves = 0;
    view->moved.Add([&](Vector2) { ++moves; });

    Touch::Down({500, 100});
    // This move begins the drag, and the next one goes from 200 to 400: the offset is 200, not the
    // 300 since the finger came down. The 20 sideways don't count.
    Touch::Move({500, 200});
    Touch::Move({520, 400});
    EXPECT_EQ(view->Offset(), (Vector2{0, 200})) << "from where the drag began";
    // The finger rests long enough for its speed to be forgotten, so letting go throws nothing.
    Run(0.6);
    Touch::Up();
    EXPECT_EQ(heard, "began ended ");
    Run(0.5);
    EXPECT_NEAR(view->Offset().y, 200, 5) << "held still before it was let go";

    view->SetOffset({0, 0});
    ASSERT_TRUE(Touch::Drag(NodeOf(view), Vector2{0, 400}));
    float let = view->Offset().y;
    Run(0.1);
    EXPECT_GT(view->Offset().y, let + 100) << "thrown";
    Touch::Down({500, 500});
    float caught = view->Offset().y;
    // The finger is still down: as long as it rests there, the view it caught must not glide on.
    Run(0.1);
    EXPECT_EQ(view->Offset().y, caught);
    Touch::Up();
    EXPECT_GT(moves, 8);
}

TEST_F(ScrollViewTest, AFingerThatStopsItPressesNothing) {
    auto page = MakeView("page", top, {0, 0, 1000, 1000}, {1000, 9000});
    // The strip is as large as its content and can't scroll itself. It lies between the page and
    // the row, so the touch that stops the page has to be noticed through a view that stands
    // still.
    auto strip = MakeView("strip", page->content, {0, 0, 1000, 9000}, {1000, 9000});
    strip->horizontal = true;
    strip->vertical = false;
    Make<PressBox>("row", strip->content, {0, 0, 1000, 9000});
    // Tells whether a tap in the middle reached a PressBox. The first Heard() drops what earlier
    // touches left behind.
    auto tap = [] {
        Heard();
        Touch::Down({500, 500});
        Run(0.05);
        Touch::Up();
        return !Heard().empty();
    };
    ASSERT_TRUE(Touch::Drag(NodeOf(page), Vector2{0, 400}));
    Run(0.1);
    EXPECT_FALSE(tap());
    EXPECT_TRUE(tap()) << "once it stands";
    ASSERT_TRUE(Touch::Drag(NodeOf(page), Vector2{0, 400}));
    Run(2);
    EXPECT_TRUE(tap()) << "or all but stands";

    // This one is a child of the page's own node, not of its content, so it doesn't move with the
    // list and can be pressed while the list glides.
    Make<PressBox>("button", NodeOf(page), {400, 400, 200, 200});
    ASSERT_TRUE(Touch::Drag(NodeOf(page), Vector2{0, 400}));
    EXPECT_TRUE(tap()) << "what lies over the list stands still";
}

TEST_F(ScrollViewTest, SpringsBackFromBeyondItsEnds) {
    struct Case {
        ScrollEdge edge;
        float least, most, rest; // the offset while pulled, and after letting go
    };
    // The finger pulls down from 800 to 300. An elastic view follows only part of these 500,
    // somewhere from 100 to 400, and a clamped one stays at 0.
    const Case cases[] = {{ScrollEdge::Elastic, -400, -100, 0}, {ScrollEdge::Clamped, 0, 0, 0}};
    auto view = MakeView("view", top, {0, 0, 1000, 1000}, {1000, 5000});
    // Without a glide, only the spring can move the view once the finger is gone.
    view->inertia = false;
    for (const Case& c : cases) {
        view->edge = c.edge;
        Touch::Down({500, 900});
        Touch::Move({500, 800});
        Touch::Move({500, 300});
        EXPECT_GE(view->Offset().y, c.least);
        EXPECT_LE(view->Offset().y, c.most);
        Touch::Up();
        Run(1);
        EXPECT_EQ(view->Offset().y, c.rest);
    }
    // The content got shorter than what was scrolled.
    view->edge = ScrollEdge::Elastic;
    view->SetVerticalPosition(0);
    // Position 0 is the end: 5000 of content less 1000 of view. With 2000 of content the end is at
    // 1000, and the view has to come back to it.
    EXPECT_EQ(view->Offset().y, 4000);
    view->content->Rectangle().SetHeight(2000);
    Run(1);
    EXPECT_EQ(view->Offset().y, 1000);
}

TEST_F(ScrollViewTest, ContentThatFitsRestsWhereItIsHeld) {
    auto view = MakeView("view", top, {0, 0, 1000, 1000}, {1000, 400});
    auto& content = view->content->Rectangle();
    content.SetAnchors({0, 0}, {0, 0}); // hangs at the bottom, as a chat does
    content.SetPivot({0, 0});
    content.SetAnchoredPosition({});
    Run(0.5);
    // The content's top lies 600 below the view's top, as 400 - 1000 = -600. The offset is
    // negative though nothing was pulled.
    EXPECT_EQ(view->Offset().y, -600);
    Touch::Down({500, 500});
    Touch::Move({500, 600});
    Touch::Move({500, 700});
    EXPECT_GT(view->Offset().y, -590) << "it gives a little";
    Touch::Up();
    Run(1);
    EXPECT_EQ(view->Offset().y, -600);
    view->SetVerticalPosition(1);
    EXPECT_EQ(view->Offset().y, -600) << "it is shown there at once";
    content.SetHeight(3000);
    Run(0.5);
    // The content is held at its bottom and grows upwards, so its end stays in the view: 3000 -
    // 1000 = 2000.
    EXPECT_EQ(view->Offset().y, 2000) << "the newest stays in sight";
}

TEST_F(ScrollViewTest, NestedOnesShareDragsByDirection) {
    auto page = MakeView("page", top, {0, 0, 1000, 1000}, {1000, 3000});
    auto strip = MakeView("strip", page->content, {0, 2500, 1000, 300}, {4000, 300});
    strip->horizontal = true;
    strip->vertical = false;
    auto button = Make<PressBox>("button", strip->content, {0, 0, 300, 300});
    Ref<Node> node(&button->ThisNode());

    // Mostly sideways, so the strip takes all of it and the page doesn't get the 60 upwards.
    ASSERT_TRUE(Touch::Drag(node, Vector2{-200, 60}));
    EXPECT_GT(strip->Offset().x, 100);
    EXPECT_EQ(page->Offset().y, 0);
    // The throw would go on gliding and spoil the next drag, so the strip is stopped before it is
    // put back.
    strip->Stop();
    strip->SetOffset({});
    ASSERT_TRUE(Touch::Drag(node, Vector2{60, 200}));
    EXPECT_EQ(strip->Offset().x, 0);
    EXPECT_GT(page->Offset().y, 100);
    EXPECT_EQ(Heard(), "down button, up button, down button, up button") << "neither is a click";

    // A strip whose things are all in sight leaves the drag to a view that has more to show.
    page->Stop();
    page->SetOffset({});
    page->horizontal = true;
    page->content->Rectangle().SetWidth(3000);
    // 500 of content in a strip 1000 wide leaves nothing to scroll, though the strip is still set
    // to go sideways.
    strip->content->Rectangle().SetWidth(500);
    ASSERT_TRUE(Touch::Drag(node, Vector2{-200, 0}));
    EXPECT_GT(page->Offset().x, 100);
}

TEST_F(ScrollViewTest, ABeginningStripKeepsItsContentsDistanceFromTheEdge) {
    auto strip = MakeView("strip", top, {0, 0, 1000, 300}, {4000, 236});
    strip->horizontal = true;
    strip->vertical = false;
    // The strip has been scrolled by 500, and its content of 236 hangs in the middle of 300: (300
    // - 236) / 2 = 32 from the edge. Going back to the start may only change x.
    strip->content->Rectangle().SetAnchoredPosition({-500, -32});
    strip->SetOffset({});
    EXPECT_EQ(strip->Offset(), (Vector2{0, -32}));
}

TEST_F(ScrollViewTest, ThePageFollowsTheFirstOfTwoFingersOnAStrip) {
    auto page = MakeView("page", top, {0, 0, 1000, 1000}, {1000, 3000});
    auto strip = MakeView("strip", page->content, {0, 2500, 1000, 300}, {4000, 300});
    strip->horizontal = true;
    strip->vertical = false;
    // Both fingers come down on the strip, which spans 500 to 800, and move straight up, so the
    // strip leaves them to the page.
    auto touchBoth = [] {
        for (int finger : {1, 2})
            Touch::Down({300.f * float(finger), 600}, finger);
        for (int finger : {1, 2})
            Touch::Move({300.f * float(finger), 700}, finger);
    };
    touchBoth();
    Touch::Up(2);
    const float before = page->Offset().y;
    // The second finger has gone, but the drag belongs to the first and goes on with it.
    Touch::Move({300, 800}, 1);
    EXPECT_GT(page->Offset().y, before);
    Touch::Up(1);
    EXPECT_FALSE(page->IsDragged());

    page->SetOffset({});
    touchBoth();
    // The strip goes while both fingers are on it. The page must still learn that they were
    // lifted, or it would count as dragged for good.
    strip->ThisNode().SetActive(false); // the list loads anew
    Touch::Up(1);
    Touch::Up(2);
    Run(0.1);
    EXPECT_FALSE(page->IsDragged());
}

// The other thumb opens a page in front. A view that stops at items would otherwise rest between two.
TEST_F(ScrollViewTest, ADragEndsThoughItsPageWasHidden) {
    auto view = MakeView("view", top, {0, 0, 1000, 1000}, {1000, 5000});
    int ended = 0;
    view->dragEnded.Add([&](const PointerEvent&) { ++ended; });
    Touch::Down({500, 100});
    Touch::Move({500, 400});
    // The view is hidden in the middle of the drag, so the finger is lifted while the view can't
    // be touched.
    view->ThisNode().SetActive(false);
    Touch::Up();
    Run(0.1);
    view->ThisNode().SetActive(true);
    Run(0.1);
    // Exactly once: neither lost with the hidden page nor told again when the page returns.
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(view->IsDragged());
}

TEST_F(ScrollViewTest, ScrollsToAnItem) {
    auto view = MakeView("view", top, {0, 0, 1000, 1000}, {1000, 5000});
    // It lies 2800 to 3000 from the top.
    auto item = Make("item", view->content, {0, 2000, 100, 200});
    // Each step starts where the one before ended. The view shows 1000, so the item's lower edge
    // at 3000 comes into sight at 2000, its top is at the start at 2800, and its centre at 2900 is
    // in the middle at 2400. From there 2400 to 3400 is in sight, and nothing has to move.
    const std::pair<ScrollView::Bring, float> cases[] = {
        {ScrollView::Bring::IntoSight, 2000},
        {ScrollView::Bring::ToStart, 2800},
        {ScrollView::Bring::ToCentre, 2400},
        {ScrollView::Bring::IntoSight, 2400}, // it is in sight already
    };
    for (auto [where, offset] : cases) {
        view->ScrollTo(item->ThisNode(), where);
        EXPECT_EQ(view->Offset().y, offset);
    }
    // Now the item is so near the bottom that bringing its top to the start would show empty space
    // below the content. The view stops at its end, which is position 0.
    item->ThisNode().Rectangle().SetAnchoredPosition({0, 0});
    view->ScrollTo(item->ThisNode(), ScrollView::Bring::ToStart);
    EXPECT_EQ(view->Position(), (Vector2{0, 0})) << "no further than its end";
}

} // namespace
