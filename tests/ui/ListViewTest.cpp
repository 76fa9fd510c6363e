/*
 * Drives a ListView that builds nodes only for the rows near the viewport and uses them again as
 * it scrolls. The list asks its owner for a row by index; the owner takes one with NewRow, by the
 * name of a template among the content's children, fills it and hands it back. Rows that were
 * never built have only a supposed height, so much of the testing is about places staying right
 * once the true heights turn up. Most checks compare the rows in sight and their distance from the
 * top, written as text.
 */
#include "engine/controls/ListView.h"
#include "engine/base/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"

#include <set>

using namespace engine;

namespace {

// A feed with posts of different heights; the last row is another template.
class Feed : public Behaviour {
    DESCRIBED(Feed)
    int count = 0;
    int asked = 0;
    std::function<float(int)> height = [](int) { return 100.0f; };

    Ref<ListRow> OnGetItemByIndex(const Ref<ListView>& list, int index) {
        ++asked;
        // Without a row there is nothing to show at this index, and the next row moves up into its
        // place.
        if (index == hidden)
            return {};
        auto row = list->NewRow(index == count ? "more" : "post");
        // The flag stays with the node when it serves another row, so this counts the nodes made
        // and not the rows shown.
        if (!row->isInitialised) {
            row->isInitialised = true;
            ++made;
        }
        // Must be set each time, because a node that is used again still has the height of the row
        // it showed before. The last row keeps its template's 50.
        if (index < count)
            row->ThisNode().Rectangle().SetHeight(height(index));
        return row;
    }
    int hidden = -1;
    int made = 0;
};
DESCRIBE(Feed, Behaviour)

class ListViewTest : public Screen {
protected:
    ListViewTest() {
        auto view = Create<Node>("list", top);
        Place(*view, {0, 0, 1000, 1000});
        auto content = Create<Node>("content", view);
        auto& r = content->AddRectangle();
        // Anchored along the top edge with its pivot there, the content grows downwards and its
        // top stays put.
        r.SetAnchors({0, 1}, {1, 1});
        r.SetPivot({0.5f, 1});
        r.SetSize({1000, 0});
        Make("post", content, {0, 0, 1000, 100});
        Make("more", content, {0, 0, 1000, 50});
        list = view->Add<ListView>();
        feed = view->Add<Feed>();
    }
    void Start(int posts) {
        feed->count = posts;
        // One row more than there are posts: the one at index count, which loads more.
        list->Start(posts + 1, feed.Get(), &Feed::OnGetItemByIndex);
    }
    // What stands where in the viewport: "0 at 0, 1 at 100, ...", for the rows in sight.
    std::string Shown() const {
        std::string shown;
        // The list also holds rows just outside the viewport, so they are sorted out here.
        for (const auto& row : list->Rows()) {
            if (!list->IsInSight(row->Index()))
                continue;
            const Node& view = list->ThisNode();
            float y =
                view.Rectangle().Area().Top() - row->ThisNode().Rectangle().AreaIn(view).Top();
            shown += Format("{0}{1} at {2}", shown.empty() ? "" : ", ", row->Index(),
                            std::round(y * 10) / 10);
        }
        return shown;
    }
    // Counts everything under the content, templates and unused rows included.
    int Nodes() const { return list->Scroll()->content->ChildCount(); }

    Ref<ListView> list;
    Ref<Feed> feed;
};

TEST_F(ListViewTest, BuildsOnlyTheRowsInSight) {
    Start(10'000);
    EXPECT_EQ(Shown(), "0 at 0, 1 at 100, 2 at 200, 3 at 300, 4 at 400, 5 at 500, 6 at 600, "
                       "7 at 700, 8 at 800, 9 at 900");
    EXPECT_LT(feed->made, 16);
    // The last row is really 50 high, but it hasn't been built yet and counts as 100 like the
    // others: 10,001 x 100.
    EXPECT_EQ(list->Scroll()->content->Rectangle().Height(), 1'000'100);

    // Through the whole list, a screen a frame and back at once.
    for (int i = 0; i < 1100; ++i) {
        // The last steps reach 1099 x 950 = 1,044,050, beyond the content's end, so overshooting
        // is covered too.
        list->Scroll()->SetOffset({0, float(i) * 950});
        Run(0.02);
        ASSERT_LT(list->Rows().size(), 20u);
    }
    list->MoveTo(5000);
    EXPECT_EQ(Shown().substr(0, 23), "5000 at 0, 5001 at 100,");
    EXPECT_LT(Nodes(), 40) << "rows are used again";
    EXPECT_LT(feed->made, 36);
    list->MoveTo(10'000);
    EXPECT_EQ(list->Rows().back()->TemplateName(), "more");
}

TEST_F(ListViewTest, KeepsWhatIsInSightWhenRowsDifferFromWhatWasThought) {
    feed->height = [](int index) { return index % 2 ? 60.0f : 300.0f; };
    Start(1000);
    list->MoveTo(500);
    EXPECT_EQ(Shown(), "500 at 0, 501 at 300, 502 at 360, 503 at 660, 504 at 720");
    // Upwards over rows that were never built: each step moves things by just as much.
    for (int i = 0; i < 100; ++i) {
        // Follows one row by its place on the screen, since the offset itself may be corrected
        // when rows above turn out higher or lower than supposed.
        auto row = list->Row(list->NearestRow());
        float before = row->ThisNode().Position().y;
        // Starts from the offset as it is now. A sum kept by the test would undo the list's own
        // corrections.
        list->Scroll()->SetOffset(list->Scroll()->Offset() - Vector2{0, 90});
        Run(0.02);
        ASSERT_NEAR(row->ThisNode().Position().y, before - 90, 0.5f) << "row " << row->Index();
    }
    // The second argument is the distance from the top. Row 1 is 60 high, so it begins at 50 - 60
    // = -10.
    list->MoveTo(2, 50);
    EXPECT_EQ(Shown(), "1 at -10, 2 at 50, 3 at 350, 4 at 410, 5 at 710, 6 at 770");
    list->MoveTo(1000);
    EXPECT_EQ(Shown(), "994 at -130, 995 at 170, 996 at 230, 997 at 530, 998 at 590, 999 at 890, "
                       "1000 at 950")
        << "no further than its end";
}

TEST_F(ListViewTest, GetsToItsEndPastLongRows) {
    feed->height = [](int index) { return index % 3 ? 600.0f : 1500.0f; };
    Start(60);
    // None of the long rows on the way has been built, so the first idea of where the end lies is
    // far too short. The last row, 50 high, must still end exactly at 1000.
    list->MoveTo(60);
    EXPECT_EQ(Shown(), "58 at -250, 59 at 350, 60 at 950");
}

TEST_F(ListViewTest, ChangesWithItsOwnersData) {
    Start(3);
    EXPECT_EQ(Shown(), "0 at 0, 1 at 100, 2 at 200, 3 at 300");
    // The owner's data changes first, because SetCount may ask for rows right away.
    feed->count = 20;
    list->SetCount(21);
    EXPECT_EQ(list->Row(3)->TemplateName(), "post") << "it was the row that loads more";
    list->MoveTo(8);
    int asked = feed->asked;
    feed->count = 25;
    list->SetCount(26);
    EXPECT_EQ(Shown().substr(0, 7), "8 at 0,") << "the place is kept";
    // About ten rows are in sight, so at most four questions means that those already built aren't
    // fetched again.
    EXPECT_LE(feed->asked, asked + 4);

    // A row's owner changes its size, at once or seen by the end of the frame.
    list->Row(9)->ThisNode().Rectangle().SetHeight(250);
    // Moves the rows below at once. The next change goes without this call and is noticed when the
    // frame is run.
    list->Remeasure(9);
    EXPECT_EQ(Shown().substr(0, 27), "8 at 0, 9 at 100, 10 at 350");
    list->Row(9)->ThisNode().Rectangle().SetHeight(200);
    Run(0.02);
    EXPECT_EQ(Shown().substr(0, 27), "8 at 0, 9 at 100, 10 at 300");

    feed->hidden = 9;
    list->Refresh();
    EXPECT_EQ(Shown().substr(0, 18), "8 at 0, 10 at 100,") << "nothing shows at 9";
    feed->count = 2;
    // The list now ends before the place it was scrolled to, so it has to come back to its start.
    list->SetCount(3);
    EXPECT_EQ(Shown(), "0 at 0, 1 at 100, 2 at 200");
    list->SetCount(0);
    EXPECT_EQ(Shown(), "");
    // An empty list must get through a frame as well.
    Run(0.02);
}

TEST_F(ListViewTest, WhatComesInAboveMovesNothingInSight) {
    struct {
        float offset;
        const char* before;
        const char* after;
    } cases[] = {
        {0, "0 at 0, 1 at 300, 2 at 600, 3 at 900", "20 at 0, 21 at 300, 22 at 600, 23 at 900"},
        {650, "2 at -50, 3 at 250, 4 at 550, 5 at 850",
         "22 at -50, 23 at 250, 24 at 550, 25 at 850"}};
    for (const auto& c : cases) {
        int more = 0; // rows keep the height that their index had before
        // Reads the number of new rows by reference, so an old row keeps its 300 after its index
        // has moved up by 20. The new ones are 40, 41, 42 and so on.
        feed->height = [&](int index) { return index >= more ? 300.0f : 40.0f + float(index); };
        Start(50);
        list->Scroll()->SetOffset({0, c.offset});
        Run(0.1);
        EXPECT_EQ(Shown(), c.before);
        more = 20;
        feed->count += more;
        // Both the count and the heights must describe the new order by now, as the list asks for
        // rows by their new indices. Row 2 becomes row 22 and stays at -50.
        list->InsertAbove(0, more);
        EXPECT_EQ(Shown(), c.after);
        Run(0.1);
        EXPECT_EQ(Shown(), c.after);
        list->MoveTo(0);
        Run(0.1);
        // The rows above get their true heights when they are reached: 0, then 40, then 40 + 41 =
        // 81.
        EXPECT_TRUE(Shown().starts_with("0 at 0, 1 at 40, 2 at 81")) << Shown();
    }
}

// A row's node shows somebody else by the time the finger lifts.
TEST_F(ListViewTest, AFingerTapsOnlyWhatItCameDownOn) {
    Make<PressBox>("person", list->Scroll()->content, {0, 0, 1000, 100});
    std::vector<std::string> people;
    auto show = [&](const Ref<ListView>& rows, int index) {
        auto row = rows->NewRow("person");
        // Tells the list whom the row stands for. A press can then be matched with the person,
        // whichever node shows them when the finger lifts.
        row->SetThing(people[std::size_t(index)]);
        return row;
    };
    struct Case {
        const char* what;
        std::function<void()> happens;
        bool isTapped;
    };
    const Case cases[] = {
        {"one of them looks different", [&] { list->Refresh(); }, true},
        {"somebody comes below",
         [&] {
             people.push_back("Di");
             list->SetCount(4);
             list->Refresh();
         },
         true},
        {"somebody comes in above",
         [&] {
             // Bo moves on to index 2 and Ada comes to lie under the finger, so lifting it must
             // not count as a tap on either.
             people.insert(people.begin(), "Di");
             list->SetCount(4);
             list->Refresh();
         },
         false},
        {"the list begins with others", [&] { list->Start(3, show); }, false},
    };
    for (const auto& [what, happens, isTapped] : cases) {
        // The cases change this list, so each one begins with the same three people.
        people = {"Ada", "Bo", "Cy"};
        list->Start(3, show);
        Run(0.4);                // so that this isn't the second of two quick taps
        // Touches count upwards from the bottom: 850 is 150 below the top, in the second row of
        // 100.
        Touch::Down({500, 850}); // on Bo
        happens();
        Run(0.1);
        Touch::Up();
        EXPECT_EQ(Heard().contains("click"), isTapped) << what;
    }
}

// A row may get shorter while the user looks at the last ones, for instance a wish that comes true.
TEST_F(ListViewTest, StaysAtItsEndAsThatComesNearer) {
    feed->height = [](int index) { return index == 28 ? 700.0f : 100.0f; };
    Start(30);
    list->MoveTo(30);
    feed->height = [](int) { return 100.0f; };
    list->Refresh();
    // Only a moment passes before the list gets shorter again, so the second change comes soon
    // after the first. The long run further down lets everything settle.
    Run(0.05);
    feed->count = 28;
    list->SetCount(29);
    Run(1);
    EXPECT_EQ(list->Scroll()->Offset(), list->Scroll()->Room());
}

TEST_F(ListViewTest, SnapsToRows) {
    Start(50);
    list->snaps = true;
    ASSERT_TRUE(Touch::Drag(Ref<Node>(&list->ThisNode()), Vector2{0, 270}, 20));
    Run(3);
    float offset = list->Scroll()->Offset().y;
    EXPECT_GT(offset, 200);
    // Each row is 100 high, so a whole multiple means that the list came to rest at the top of a
    // row.
    EXPECT_EQ(std::fmod(offset, 100), 0);
    list->SnapTo(10);
    // SnapTo glides there, unlike MoveTo, so after this short time the list is still on its way.
    Run(0.04);
    EXPECT_NE(list->NearestRow(), 10);
    Run(2);
    EXPECT_EQ(list->NearestRow(), 10);
    EXPECT_EQ(list->Scroll()->Offset().y, 1000);
}

TEST_F(ListViewTest, RunsSideways) {
    list->Scroll()->vertical = false;
    list->Scroll()->horizontal = true;
    // The content's children are still just the templates, so the rows take over this width when
    // they are made.
    for (auto& node : list->Scroll()->content->Children())
        node->Rectangle().SetWidth(400);
    list->gap = 10;
    Start(100);
    list->MoveTo(50);
    EXPECT_NEAR(list->Scroll()->Offset().x, 50 * 410, 0.1f);
    // Each row takes 400 + 10. Rows 50 to 52 reach into the 1000 in sight, and one more is kept
    // ready on either side.
    EXPECT_EQ(list->Rows().front()->Index(), 49);
    EXPECT_EQ(list->Rows().back()->Index(), 53);
}

TEST_F(ListViewTest, ShowsRowsAsItsColumnDid) {
    auto view = BuildText(R"(
ListView:
/Viewport:
  /Content:
    at: top
    size: [fill, fit]
    column: 10
    padding: [0, 50, 0, 20]
    /post: {column: 5, /Text: {height: 30}, /Picture: {height: 65}}
)",
                          top);
    Place(*view, {0, 0, 1000, 1000});
    list = view->Get<ListView>();
    list->Start(10'000, [](const Ref<ListView>& view, int index) {
        auto row = view->NewRow("post");
        // Sets the picture on as well as off, since the node may have served a row of the other
        // kind.
        row->ThisNode().Find("Picture")->SetActive(index % 2 == 0);
        return row;
    });
    // The column's padding and gap go over to the list. Row 0 is 30 + 5 + 65 = 100 high, so row 1
    // stands at 50 + 100 + 10 = 160; without a picture that one is 30 high, which puts row 2 at
    // 200.
    EXPECT_EQ(Shown().substr(0, 32), "0 at 50, 1 at 160, 2 at 200, 3 a");
    EXPECT_LT(list->Rows().size(), 20u);
    list->MoveTo(2);
    EXPECT_EQ(Shown().substr(0, 18), "2 at 0, 3 at 110, ");
    list->MoveTo(0);
    EXPECT_EQ(Shown().substr(0, 9), "0 at 50, ");
    list->MoveTo(9999);
    EXPECT_TRUE(Shown().ends_with("9999 at 950")) << Shown(); // 30 high, with 20 below it

    Place(*view, {0, 0, 1600, 1000}); // the screen turned
    Run(0.02);
    EXPECT_EQ(list->Rows()[0]->ThisNode().Find("Text")->Rectangle().Width(), 1600);
}

TEST_F(ListViewTest, GrowsInAPageThatScrollsAsAWhole) {
    auto page = BuildText(R"(
ScrollView:
/Viewport:
  /Content:
    at: top
    size: [fill, fit]
    column: 10
    /Head: {height: 2500}
    /Rows: {ListView.inPage: true, column: , padding: [0, 30], /post: {height: 100}}
    /Foot: {height: 40}
)",
                          top);
    Place(*page, {0, 0, 1000, 1000});
    list = page->FindDeep("Rows")->Get<ListView>();
    auto scroll = page->Get<ScrollView>();
    std::set<Node*> made;
    // Lays out the page before the list starts, so that the head has its height and the list lies
    // out of sight from the beginning.
    Run(0.1);
    list->Start(2000, [&](const Ref<ListView>& view, int) {
        auto row = view->NewRow("post");
        made.insert(&row->ThisNode());
        return row;
    });
    Run(0.1);
    EXPECT_EQ(scroll->Offset().y, 0) << "the page stays at its head";
    EXPECT_EQ(made.size(), 0u) << "the list is far below";
    // The rows count in full though none is built: head, gap, both paddings, 2000 rows, gap and
    // foot, less the 1000 in sight.
    EXPECT_EQ(scroll->Room().y, 2500 + 10 + 60 + 2000 * 100 + 10 + 40 - 1000);

    for (float offset : {2540.0f, 100'000.0f, scroll->Room().y}) {
        scroll->SetOffset({0, offset});
        Run(0.1);
        EXPECT_EQ(scroll->Offset().y, offset);
        // The rows begin at 2500 + 10 + 30 = 2540. For an offset of 100,000 that gives row 974,
        // whose top lies at 99,940, so 60 above the edge.
        int first = int(offset - 2540) / 100;
        EXPECT_TRUE(list->Row(first)) << offset;
        float place = scroll->ThisNode().Rectangle().Area().Top() -
                      list->Row(first)->ThisNode().Rectangle().AreaIn(*page).Top();
        EXPECT_NEAR(place, 2540 + float(first) * 100 - offset, 0.1f);
        EXPECT_LT(list->Rows().size(), 20u);
    }
    EXPECT_LT(made.size(), 40u);
    list->SetCount(1);
    Run(2);
    // With one row left the page is far shorter than the offset it was scrolled to, and its end
    // now lies at 1720.
    EXPECT_EQ(scroll->Offset().y, 2500 + 10 + 60 + 100 + 10 + 40 - 1000)
        << "it comes back to what is left";
}

// Both lists wait for the server; the inner one is copied with its row.
TEST_F(ListViewTest, ListsInRowsShowOnceTheyStart) {
    auto view = BuildText(R"(
ListView:
/Viewport:
  /Content:
    column:
    /shelf: {height: 100, ListView: , /Viewport: {/Content: {column: , /post: {height: 20}}}}
)",
                          top);
    Place(*view, {0, 0, 1000, 1000});
    // Lets a frame pass while neither list has started, so the shelf is copied from a template
    // that has already waited.
    Run(0.1);
    Ref<Node> post;
    auto posts = [&](const Ref<ListView>& shelf, int) {
        auto row = shelf->NewRow("post");
        post = &row->ThisNode();
        return row;
    };
    view->Get<ListView>()->Start(1, [&](const Ref<ListView>& shelves, int) {
        auto row = shelves->NewRow("shelf");
        // Starts the list inside the new copy of the shelf, while the outer list is still asking
        // for that row.
        row->Get<ListView>()->Start(1, posts);
        return row;
    });
    Run(0.1);
    ASSERT_TRUE(post);
    // A row can be built and still not be seen, so its existence alone isn't enough.
    EXPECT_EQ(CanvasGroup::At(*post).alpha, 1);
}

TEST_F(ListViewTest, NamesWhatIsMissing) {
    // Has to be announced before Start, which is where the error comes up. The second "list" in
    // the message is the name of the node.
    ExpectError("the list list has no row template \"card\"");
    list->Start(1, [](const Ref<ListView>& view, int) { return view->NewRow("card"); });
    EXPECT_EQ(Shown(), "");
}

} // namespace
