/*
 * Builds small lists and grids from text templates, feeds them records or touches, and checks what
 * can be seen and which nodes are kept. Open() puts a template below top at a known size, so that
 * the number of visible rows is known, and Shown() joins the texts of the cells for comparison.
 * Layout, scrolling and the removal of nodes may need a frame, so many checks come after a short
 * Run(). The emoji grid finds its own place in the world and doesn't use Open().
 */
#include "chat/panel/ExpressionGridRect.h"
#include "engine/controls/ListView.h"
#include "engine/layout/GridLayout.h"
#include "engine/ui/Label.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"
#include "ui/older/AutoScroll.h"
#include "ui/older/BaseListPanel.h"
#include "ui/older/GridLayoutCellResize.h"
#include "ui/older/ListLoopCompent.h"
#include "ui/older/UniversityLoopDataGirdScrollView.h"
#include "ui/older/UniversityLoopDataItem.h"
#include "ui/older/UniversityLoopDataVerticalScrollView.h"

using engine::Label;
using engine::Touch;

namespace {

class NumberCell final : public UniversityLoopDataItem {
    DESCRIBED(NumberCell)
    void Init() override { ++inits; }
    // Runs again whenever the cell gets another record, so it replaces the text and doesn't add to
    // it.
    void SetItemData(const Any& itemData, int itemIndex) override {
        UniversityLoopDataItem::SetItemData(itemData, itemIndex);
        shown = ToText(itemData.As<int>());
    }
    int inits = 0;
    std::string shown;
};
DESCRIBE(NumberCell, UniversityLoopDataItem)

class ListsTest : public Screen {
protected:
    // Templates name the cell as text, so the type has to be known before Open() builds one.
    ListsTest() { engine::RegisterTypes<NumberCell>(); }
    // In the usual height of 500, five rows of 100 fit.
    void Open(const std::string& text, Rect area = {0, 0, 1000, 500}) {
        view = BuildText(text, top);
        Place(*view, area);
    }
    // The texts of all cells in sight.
    std::string Shown() const {
        std::string shown;
        for (const auto& cell : view->GetAllBelow<NumberCell>()) {
            // A cell that is used for another record must not be initialised again, so each look
            // at the cells checks this too.
            EXPECT_EQ(cell->inits, 1);
            shown += (shown.empty() ? "" : " ") + cell->shown;
        }
        return shown;
    }
    Ref<Node> view;
};

TEST_F(ListsTest, GridPacksRecordsIntoRows) {
    Open(R"(
UniversityLoopDataGirdScrollView:
/Viewport: {/Content: {at: top, size: [fill, fit], column: , /item: {height: 100, row: , /A: {NumberCell: }, /B: {NumberCell: }}}}
)");
    auto grid = view->Get<UniversityLoopDataGirdScrollView>();
    // The null is left out, so eight entries count as seven. With two cells in a row they fill
    // four rows: 0 1, 2 3, 4 5 and 6 alone.
    grid->OnClick(std::vector<Any>{0, 1, nullptr, 2, 3, 4, 5, 6});
    EXPECT_EQ(grid->mListItemTotalCount, 7);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6") << "the last row has one cell";
    // 1000 records make 500 rows and 998 make 499. Row 300 exists in both, so the list can stay
    // there while its cells change from 8 to 9.
    grid->OnClick(std::vector<int>(1000, 8));
    view->Get<engine::ListView>()->MoveTo(300);
    grid->OnClick(std::vector<int>(998, 9));
    EXPECT_EQ(view->Get<engine::ListView>()->NearestRow(), 300) << "the place is kept";
    EXPECT_EQ(Shown().substr(0, 5), "9 9 9");
}

TEST_F(ListsTest, ColumnShowsARecordInEachRow) {
    Open(R"(
UniversityLoopDataVerticalScrollView:
/Viewport: {/Content: {at: top, size: [fill, fit], column: , /item: {height: 100, NumberCell: }}}
)");
    auto list = view->Get<UniversityLoopDataVerticalScrollView>();
    list->OnClick(std::vector<Any>{1, nullptr, 2, 3});
    EXPECT_EQ(Shown(), "1 2 3");
    // Taking a record out of CommonList doesn't change the rows by itself. A call with 3 does
    // nothing because only two records are left; a call with 2 drops the third row.
    list->CommonList.pop_back();
    list->OnDeleteBtnClicked(3);
    EXPECT_EQ(Shown(), "1 2 3") << "there are no three any more";
    list->OnDeleteBtnClicked(2);
    EXPECT_EQ(Shown(), "1 2");
}

TEST_F(ListsTest, NodesAreUsedAgain) {
    Open(R"(
ListLoopCompent:
ScrollView:
/Viewport: {/Content: {at: top, size: [fill, fit], column: }}
/Row: {height: 400, show: false}
)");
    auto list = view->Get<ListLoopCompent>();
    auto row = view->Find("Row");
    std::string asked;
    // Notes each index that the list asks for and gives no node for index 2, which the list has to
    // leave out. The second range starts at 10, so six questions give five rows.
    auto make = [&](int index) {
        asked += ToText(index) + " ";
        return index == 2 ? Ref<Node>() : list->GetPrefabItem(row);
    };
    list->InitListView(4, make);
    list->AddLiistView(10, 2, make);
    EXPECT_EQ(asked, "0 1 2 3 10 11 ");
    auto first = list->GetItemList();
    ASSERT_EQ(first.size(), 5u);

    // One goes and another takes its place; the rest moves up.
    auto gone = first[1];
    list->RecoverItem(gone);
    // The caller takes the row out of its own copy, so that UpdateItemPoition() places only the
    // rows that are still in use.
    std::erase(first, gone);
    list->UpdateItemPoition(first);
    auto instead = list->GetPrefabItem(row);
    EXPECT_EQ(instead, gone);
    EXPECT_TRUE(instead->IsActive());
    // The recovered node has been handed out already, so the next request must get a different
    // one.
    EXPECT_NE(list->GetPrefabItem(row), gone);
    // The new rows have to come from nodes that were there before, so the first one is looked up
    // among the old ones.
    list->UpdateListView(4, make);
    EXPECT_NE(std::ranges::find(first, list->GetItemList()[0]), first.end());

    auto spinner = Create<Node>("spinner");
    // A list of no rows removes its own rows, but not a node that was given to its container. The
    // frame after it lets the removal happen, after which the old Ref is empty.
    list->SetContainerSon(spinner);
    list->InitListView(0, make);
    Run(0.02);
    EXPECT_TRUE(spinner);
    EXPECT_FALSE(first[0]);

    int drags = 0;
    list->mOnDragingAction = [&] { ++drags; };
    list->mOnEndDragAction = [&] { drags += 1000; };
    ASSERT_TRUE(Touch::Drag(view, Vector2{0, 100}));
    // Each step adds 1 and the end adds 1000, so with one end the sum is above 1001 only if there
    // were two steps or more.
    EXPECT_GT(drags, 1001);
    EXPECT_FALSE(list->mIsDraging);
}

TEST_F(ListsTest, PanelCopiesItsTemplateForEachRecord) {
    Open("BaseListPanel: {Item: Item, Content: Content}\n/Item: \n/Content: {column: }\n");
    auto panel = view->Get<BaseListPanel>();
    std::string rendered;
    panel->RenderAction = [&](Ref<Node> item, const Any& data) {
        item->SetName("row");
        rendered += data.AsRecord().As<UniversityLoopData>()->jsondata.AsText() + " ";
    };
    std::vector<Shared<UniversityLoopData>> records;
    for (const char* name : {"a", "b", "c"}) {
        records.push_back(Create<UniversityLoopData>());
        records.back()->jsondata = name;
    }
    // The second Init() renders all records again, hence six letters, but replaces the copies of
    // the first: three children are left once a frame has passed.
    panel->Init(records);
    panel->Init(records);
    Run(0.02);
    EXPECT_EQ(rendered, "a b c a b c ");
    EXPECT_EQ(panel->Content->ChildCount(), 3);
    EXPECT_EQ(panel->ItemIndex(records[1]), 1);
    EXPECT_EQ(panel->ItemIndex(Create<UniversityLoopData>()), -1);

    // Init() has to work without a RenderAction too, and it takes plain values as well as records.
    panel->RenderAction = nullptr;
    panel->Init(std::vector<Any>{"a", 2, "b", 3.5f});
    EXPECT_EQ(panel->ItemIndex("b"), 2);
    EXPECT_EQ(panel->ItemIndex(3.5f), 3);
    // 3.5 is not cut down to 3, so the whole number isn't found.
    EXPECT_EQ(panel->ItemIndex(3), -1);
}

// A page that scrolls, with a list of one row in it.
TEST_F(ListsTest, AListWhoseRowsAllFitHearsOfDrags) {
    Open(R"(
ScrollView:
/Viewport:
  /Content:
    at: top
    size: [fill, 2000]
    /List: {at: top, size: [fill, 400], ScrollView: , ListLoopCompent: , /Viewport: {/Content: {at: top, size: [fill, 100]}}}
)");
    auto inner = view->Find("Viewport/Content/List");
    auto place = [&] { return view->Get<engine::ScrollView>()->Offset().y; };
    // The content is 100 high in a list of 400, so the list itself has nothing to scroll.
    ASSERT_TRUE(Touch::Drag(inner, Vector2{0, 100}));
    EXPECT_GT(place(), 50) << "nobody cares, so the page scrolls";
    view->Get<engine::ScrollView>()->SetOffset({});
    // The first drag must not live on as momentum, or the page could still move during the second
    // one and place() would not be 0.
    view->Get<engine::ScrollView>()->Stop();
    Run(0.5);

    int drags = 0;
    inner->Get<ListLoopCompent>()->mOnDragingAction = [&] { ++drags; };
    // With a listener for drags the list keeps the drag to itself, and the page behind it stays
    // where it is.
    ASSERT_TRUE(Touch::Drag(inner, Vector2{0, -100}));
    EXPECT_GT(drags, 1);
    EXPECT_EQ(place(), 0);
}

TEST_F(ListsTest, EmojiArePicked) {
    // LoadLayGirdEmo() is given no parent, so the layer has to be in the world before the call.
    Create<Node>("UILayerSys", Create<Node>("UGUI"))->Add<engine::Canvas>();
    std::string picked;
    Callback<std::string> pick([&](const std::string& emoji) { picked = emoji; });
    auto grid = ExpressionGridRect::LoadLayGirdEmo(0, {});
    ASSERT_TRUE(grid);
    // The second call gives back the open grid, but its callback counts from now on: the tap below
    // reaches pick, which the first call didn't have.
    EXPECT_EQ(ExpressionGridRect::LoadLayGirdEmo(1, pick), grid);
    Run(0.5);
    auto rows = grid->ThisNode().GetAllBelow<ExpressionGridTexts>();
    ASSERT_GT(rows.size(), 2u);
    // Counted from 0, with five in a row: 2 * 5 + 3 = 13, the number in the picked text.
    auto third = rows[2]->MatItems[3];
    Tap(&third->ThisNode());
    EXPECT_EQ(picked, "<sprite=13>");
    EXPECT_LT(third->ThisNode().GetBelow<Label>()->PreferredWidth(), 200) << "no letters";
}

TEST_F(ListsTest, AutoScrollStaysAtTheEnd) {
    Open("AutoScroll:\nScrollView:\n"
         "/Viewport: {/Content: {at: top, size: [fill, fit], column: , /Row: {height: 2000}}}\n");
    auto scroll = view->Get<engine::ScrollView>();
    Run(0.5);
    EXPECT_EQ(scroll->Position().y, 1) << "not before it was there";
    // Position 1 is the top and 0 the end. Only after the list has been at the end does it go back
    // there.
    scroll->SetVerticalPosition(0);
    Run(0.02);
    scroll->SetVerticalPosition(0.5f);
    Run(0.02);
    // One step of 0.02 s takes a tenth of the way: 0.5 * 0.9 = 0.45. At that rate two seconds
    // leave far less than the 0.001 allowed below.
    EXPECT_NEAR(scroll->Position().y, 0.45f, 1e-4f);
    Run(2);
    EXPECT_NEAR(scroll->Position().y, 0, 1e-3f);
}

TEST_F(ListsTest, GridGrowsWithAnother) {
    Open("/Target: {at: bottom-left, size: 100}\n"
         "/Grid: {grid: [10, 10], cell: [20, 20], GridLayoutCellResize: {targetRect: Target}}\n");
    auto grid = view->Find("Grid")->Get<engine::GridLayout>();
    // A frame with the target at 100 by 100 gives the size that later ones are measured against.
    Run(0.02);
    view->Find("Target")->Rectangle().SetSize({200, 150});
    Run(0.02);
    // The target grows 2 times in width and 1.5 times in height. Gaps follow each side, 10 to 20
    // and 10 to 15, but cells stay square and take the smaller factor: 20 * 1.5 = 30.
    EXPECT_EQ(grid->CellSize(), Vector2(30, 30));
    EXPECT_EQ(grid->Gap(), Vector2(20, 15));
    // Switching the component off gives the grid its own cell size back.
    view->Find("Grid")->Get<GridLayoutCellResize>()->SetEnabled(false);
    EXPECT_EQ(grid->CellSize(), Vector2(20, 20));
}

TEST_F(ListsTest, ASheetIsAsHighAsItsRows) {
    Open(R"(
size: [fill, fit]
column:
/List: {list: , RowsHeight.most: 0.5, in Viewport/Content: {/item: {height: 100}}}
)");
    auto list = view->GetBelow<engine::ListView>();
    // The order makes the sheet grow and shrink again: three rows want 300, a hundred would want
    // 10000 and are held at half the screen's height, and one wants 100.
    for (int rows : {3, 100, 1}) {
        list->Start(rows, [](const auto& rowsOf, int) { return rowsOf->NewRow("item"); });
        Run(0.1);
        const float most = top->Rectangle().Height() / 2;
        EXPECT_EQ(view->Rectangle().Height(), std::min(100.0f * float(rows), most)) << rows;
    }
}

} // namespace
