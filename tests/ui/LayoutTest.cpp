/*
 * Builds small trees of nodes, gives them row, column, grid or fitting layouts, and compares where
 * the children end up, written as text. Layout is put off: a change marks a node, and the new
 * places show after a frame has passed in Run or after RebuildLayout. Most tests therefore change
 * something, run a frame and then read the areas. The expected numbers follow from sizes, gaps,
 * padding and margins within a panel of 400 x 200 or a page of similar size.
 */
#include "engine/layout/Layout.h"
#include "engine/base/Numbers.h"
#include "engine/base/Type.h"
#include "engine/layout/GridLayout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/layout/RowLayout.h"
#include "engine/layout/SizeFitter.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

// Like a text: as wide as its letters if it may, and the higher the narrower it is.
class Words : public Box, public Measured {
    DESCRIBED(Words)
    float length = 300;
    // The height depends on the width that the box has at the moment, so the width must be settled
    // before the height is asked for.
    SizeWish Wish(Axis axis) const override {
        if (axis == Axis::Horizontal)
            return {.preferred = length};
        // Each started line is 10 high: 1000 letters in a width of 380 need 3 lines, so 30. The
        // lower bound of 1 keeps a box that has no width yet from dividing by zero.
        return {.preferred = 10 * std::ceil(length / std::max(1.0f, Area().width))};
    }
};
DESCRIBE(Words, Box)

class LayoutTest : public Screen {
protected:
    // Where the children lie from the parent's top left corner: "x y width height, ...".
    static std::string Areas(const Node& parent) {
        std::string all;
        for (const Node* child : parent.Children()) {
            // Heights count upwards in these areas, so the tops are subtracted the other way round
            // from the left edges to get a y that grows downwards.
            Rect area = child->Rectangle().AreaIn(parent), outer = parent.Rectangle().Area();
            all += Format("{0}{1} {2} {3} {4}", all.empty() ? "" : ", ", area.x - outer.x,
                          outer.Top() - area.Top(), area.width, area.height);
        }
        return all;
    }
    Ref<Node> panel{&Make("panel", top, {0, 0, 400, 200})->ThisNode()};
};

TEST_F(LayoutTest, PlacesLines) {
    struct Case {
        const char* what;
        std::function<void(LineLayout&)> set;
        const char *row, *column; // where boxes of 100 x 50 and 60 x 20 lie
    };
    const Case cases[] = {
        {"as they are", [](LineLayout&) {}, "0 0 100 50, 100 0 60 20", "0 0 100 50, 0 50 60 20"},
        {"gap and padding",
         [](LineLayout& l) {
             l.SetGap(10);
             // The order is left, bottom, right, top, so the first box lies at 1, 4. In the row
             // the second follows at 1 + 100 + 10 = 111.
             l.SetPadding({1, 2, 3, 4});
         },
         "1 4 100 50, 111 4 60 20", "1 4 100 50, 1 64 60 20"},
        {"centred", [](LineLayout& l) { l.SetAlign(Align::Centre); }, "120 75 100 50, 220 90 60 20",
         "150 65 100 50, 170 115 60 20"},
        {"at the end, reversed",
         [](LineLayout& l) {
             // The two boxes take up 160 and end at the right edge. Reversed, the second child
             // comes first, at 240, and the first child takes the last place, at 300.
             l.SetAlign(Align::BottomRight);
             l.SetReversed(true);
         },
         "300 150 100 50, 240 180 60 20", "300 150 100 50, 340 130 60 20"},
        {"sharing the room",
         [](LineLayout& l) {
             l.SetExpandsWidth(true);
             l.SetExpandsHeight(true);
         },
         "0 0 200 200, 200 0 200 200", "0 0 400 100, 0 100 400 100"},
        {"sharing the room, but not their sizes",
         [](LineLayout& l) {
             l.SetExpandsWidth(true);
             // The spare 400 - 160 = 240 is still shared, 120 to each, but as room around the
             // boxes. The slots are 220 and 180 wide, and each box sits in the middle of its own,
             // at 60 and at 220 + 60 = 280.
             l.SetControlsWidth(false);
             l.SetAlign(Align::Top);
         },
         "60 0 100 50, 280 0 60 20", "150 0 100 50, 170 50 60 20"},
    };
    for (const Case& c : cases)
        for (bool isRow : {true, false}) {
            // Each case gets a new node for the row and for the column, so no setting from the
            // case before can linger.
            auto place = Create<Node>("place", panel);
            place->AddRectangle().SetSize({400, 200});
            Make("a", place, {0, 0, 100, 50});
            Make("b", place, {0, 0, 60, 20});
            Ref<LineLayout> line;
            if (isRow)
                line = place->Add<RowLayout>();
            else
                line = place->Add<ColumnLayout>();
            c.set(*line);
            Run(0.02);
            EXPECT_EQ(Areas(*place), isRow ? c.row : c.column) << c.what;
            DestroyNow(place);
        }
}

TEST_F(LayoutTest, KeepsMarginsInLines) {
    auto page = BuildText(R"(
size: [400, 300]
at: top-left
/List:
  at: top-left
  size: [400, 300]
  column: 10
  padding: 20
  /First: {height: 50}
  /Chosen: {height: 50, margin: [-16, 0]}
  /Last: {height: 50, margin: [8, 30, 0, 0]}
/Row: {at: top-left, size: [400, 100], row: 10, /A: {size: 50, margin: [5, 0, 15, 0]}, /B: {size: [fill, 50]}}
)",
                          top);
    Run(0.05);
    // Padding leaves 360 from x = 20. A margin of -16 on both sides makes Chosen 392 wide from x =
    // 4. Last starts at 80 + 50 + 10 + 30 = 170, as its upper margin adds to the gap.
    EXPECT_EQ(Areas(*page->Find("List")), "20 20 360 50, 4 80 392 50, 28 170 352 50");
    // B starts after A's left margin, its width, its right margin and the gap: 5 + 50 + 15 + 10 =
    // 80. It fills the 320 that remain.
    EXPECT_EQ(Areas(*page->Find("Row")), "5 25 50 50, 80 25 320 50");
}

TEST_F(LayoutTest, SharesWhatIsThereByWishes) {
    panel->Add<RowLayout>();
    auto fixed = Make("fixed", panel, {0, 0, 0, 0})->ThisNode().Add<LayoutSize>();
    auto rest = Make("rest", panel, {0, 0, 0, 0})->ThisNode().Add<LayoutSize>();
    fixed->SetLeast({50, 10});
    fixed->SetPreferred({150, 10});
    // Only this one is flexible, so it takes all that the other's preferred 150 leaves of the 400,
    // and the full height as well.
    rest->SetFlexible({1, 1});
    Run(0.02);
    EXPECT_EQ(Areas(*panel), "0 0 150 10, 150 0 250 200");
    panel->Rectangle().SetWidth(100);
    Run(0.02);
    EXPECT_EQ(Areas(*panel), "0 0 100 10, 100 0 0 200") << "gives way down to what it needs";

    // An ignored child keeps the area it had last, and the others are laid out as if it weren't
    // there.
    fixed->SetIgnored(true);
    panel->Rectangle().SetWidth(400);
    Run(0.02);
    EXPECT_EQ(Areas(*panel), "0 0 100 10, 0 0 400 200");
}

TEST_F(LayoutTest, FitsACardToItsTextAndPushesWhatFollows) {
    // A page of cards, each as high as its words in the width that it gets.
    auto page = panel->Add<ColumnLayout>();
    page->SetExpandsWidth(true);
    page->SetGap(5);
    std::vector<Ref<Words>> words;
    for (const char* name : {"first", "second"}) {
        auto card = Create<Node>(name, panel);
        // With its padding a card gives its words a width of 380. 300 letters fit on one line, so
        // the card is 10 + 10 + 10 = 30 high.
        card->Add<ColumnLayout>()->SetPadding(10);
        words.push_back(Make<Words>("words", card, {0, 0, 0, 0}));
    }
    Run(0.02);
    EXPECT_EQ(Areas(*panel), "0 0 400 30, 0 35 400 30");

    words[0]->length = 1000;
    // The length is a plain field, so the layout learns of the change only through this call.
    words[0]->SetLayoutDirty();
    EXPECT_EQ(Areas(*panel), "0 0 400 30, 0 35 400 30") << "sizes are old until the frame ends";
    Run(0.02);
    EXPECT_EQ(Areas(*panel), "0 0 400 50, 0 55 400 30");

    words[0]->length = 300;
    words[0]->SetLayoutDirty();
    // Does the work at once, where the change above had to wait for a frame.
    RebuildLayout(*panel);
    EXPECT_EQ(Areas(*panel), "0 0 400 30, 0 35 400 30");

    panel->Child(0)->SetActive(false);
    Run(0.02);
    // The hidden card takes neither room nor gap. The other is 30 high, so its centre now lies 15
    // below the panel's top.
    EXPECT_EQ(panel->Child(1)->Rectangle().AnchoredPosition().y, -15) << "moves up";
}

TEST_F(LayoutTest, FitsANodeToItsContent) {
    panel->Add<ColumnLayout>()->SetPadding(10);
    // Only the height follows the content: 10 + 50 + 10 = 70, and the width stays 400. A second
    // box adds its 50 and takes it away again when it goes.
    panel->Add<SizeFitter>()->SetHeight(Fit::Preferred);
    Make("a", panel, {0, 0, 100, 50});
    Run(0.02);
    EXPECT_EQ(panel->Rectangle().Size(), (Vector2{400, 70}));
    auto b = Make("b", panel, {0, 0, 100, 50});
    Run(0.02);
    EXPECT_EQ(panel->Rectangle().Height(), 120);
    DestroyNow(Ref<Node>(&b->ThisNode()));
    Run(0.02);
    EXPECT_EQ(panel->Rectangle().Height(), 70);
}

TEST_F(LayoutTest, PlacesGrids) {
    struct Case {
        const char* what;
        std::function<void(GridLayout&)> set;
        const char* areas; // where 5 cells lie in 400 x 200
    };
    // Cells are 90 x 40 with gaps of 10. Four take 4 x 90 + 3 x 10 = 390 of the 400, so the fifth
    // starts a new line at y = 50.
    const Case cases[] = {
        {"as many as fit", [](GridLayout&) {},
         "0 0 90 40, 100 0 90 40, 200 0 90 40, 300 0 90 40, 0 50 90 40"},
        {"columns", [](GridLayout& g) { g.SetColumns(2); },
         "0 0 90 40, 100 0 90 40, 0 50 90 40, 100 50 90 40, 0 100 90 40"},
        {"rows", [](GridLayout& g) { g.SetRows(2); },
         "0 0 90 40, 0 50 90 40, 100 0 90 40, 100 50 90 40, 200 0 90 40"},
        {"centred",
         [](GridLayout& g) {
             g.SetColumns(3);
             // The block of cells is centred as a whole: it is 290 x 90, so it starts at 55, 55.
             // The shorter last line begins at the block's left edge and isn't centred by itself.
             g.SetAlign(Align::Centre);
         },
         "55 55 90 40, 155 55 90 40, 255 55 90 40, 55 105 90 40, 155 105 90 40"},
        {"columns that fill it",
         [](GridLayout& g) {
             g.SetColumns(2);
             // A width of 0 lets the columns share the room: 400 - 20 - 10 of padding and 10 of
             // gap leave 360, so 180 each.
             g.SetCellSize({0, 40});
             g.SetPadding({20, 0, 10, 0});
         },
         "20 0 180 40, 210 0 180 40, 20 50 180 40, 210 50 180 40, 20 100 180 40"},
    };
    for (int i = 0; i < 5; ++i)
        Make("cell", panel, {0, 0, 1, 1});
    for (const Case& c : cases) {
        auto grid = panel->Add<GridLayout>();
        grid->SetCellSize({90, 40});
        grid->SetGap({10, 10});
        c.set(*grid);
        Run(0.02);
        EXPECT_EQ(Areas(*panel), c.areas) << c.what;
        // The cells stay for the next case, but the grid has to go first, so that the panel has
        // one layout at a time and each case starts from fresh settings.
        DestroyNow(grid);
    }
}

} // namespace
