/*
 * Drives a list that makes its cells page by page as its scroll view nears the end of what is
 * there. The fixture builds the view from a template whose cells write rank and name into a label,
 * so a test can tell from the last label how far the list has got. Init() hands over the records,
 * and the frames run after it or after a scroll give the list time to add cells. The last test
 * leaves cells aside and follows the queue of textures from the tasks to the cache.
 */
#include "ui/older/ScrollRectMain.h"
#include "proto/records/gooddata.h"
#include "proto/records/photobgdata.h"

#include "assets/cache/ResourceManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/ScrollView.h"
#include "engine/image/Image.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Label.h"
#include "tests/Await.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"
#include "ui/older/ListItem.h"

namespace {

// Shows which record a cell was given: the record at index 6 has rank 7 and reads "7. good 6".
class GoodCell final : public ListItem {
    DESCRIBED(GoodCell)
    using ListItem::Init;
    void Init(const Shared<::gooddata>& record, int rank) override {
        ListItem::Init(record, rank);
        mnum->SetText(Format("{0}. {1}", rank, record->goods_name));
    }
};
DESCRIBE(GoodCell, ListItem)

class ScrollRectMainTest : public Screen {
protected:
    // The template in Open() names GoodCell, so the type has to be known before the template is
    // built.
    ScrollRectMainTest() { engine::RegisterTypes<GoodCell>(); }
    // A view of 1000 x 800 for cells that are 250 high.
    void Open(const std::string& fields = "") {
        // `fields` lands inside the braces of ScrollRectMain, so it must begin with a comma.
        auto view = BuildText("ScrollRectMain: {mtype: Vertical, itemprefab1: item" + fields + R"(}
ScrollView:
/Viewport:
  /Content:
    at: top
    size: [fill, fit]
    column:
    /item: {GoodCell: {mnum: Name}, height: 250, /Name: {text: }}
    /Footer: {ListItem: , height: 100}
)",
                              top);
        Place(*view, {0, 0, 1000, 800});
        scroll = view->Get<engine::ScrollView>();
        list = view->Get<ScrollRectMain>();
    }
    static std::vector<Shared<gooddata>> Goods(int count) {
        std::vector<Shared<gooddata>> goods;
        for (int i = 0; i < count; ++i) {
            goods.push_back(Create<gooddata>());
            goods.back()->goods_name = "good " + ToText(i);
        }
        return goods;
    }
    // Needs at least one item, and the last one must have a label in `mnum`. The template's Footer
    // is given none, so this doesn't work once the footer has joined the list.
    std::string Last() const { return list->showitems.back()->mnum->Text(); }

    Ref<engine::ScrollView> scroll;
    Ref<ScrollRectMain> list;
};

TEST_F(ScrollRectMainTest, LoadsPageByPage) {
    Open(", pagesizeoffest: 2");
    list->Init(Goods(17)); // five rows fill the view; a page has seven
    Run(0.04);
    EXPECT_EQ(Last(), "7. good 6");
    scroll->SetOffset({0, 200});
    Run(0.04);
    EXPECT_EQ(list->showitems.size(), 7u) << "not far enough";
    scroll->SetOffset({0, 300});
    Run(0.04);
    EXPECT_EQ(Last(), "14. good 13");
    scroll->SetOffset({0, 2000});
    Run(0.04);
    // Jumps to the very end, where the last page holds just the 3 records left of 17.
    scroll->SetVerticalPosition(0);
    Run(0.04);
    EXPECT_EQ(Last(), "17. good 16");
    // The 100 are the footer's, which counts in the height though it isn't among the records.
    EXPECT_EQ(scroll->content->Rectangle().Height(), 17 * 250 + 100);

    list->Init(Goods(1));
    Run(0.04);
    EXPECT_EQ(Last(), "1. good 0");
    EXPECT_EQ(scroll->content->Rectangle().Height(), 250 + 100) << "the old cells are gone";
    list->ThisNode().SetActive(false);
    list->Init(Goods(3));
    EXPECT_EQ(list->showitems.size(), 1u) << "switched off, it keeps what it has";
}

TEST_F(ScrollRectMainTest, PagesOfSmallCellsGoOnAtTheirEnd) {
    Open();
    scroll->content->Find("item")->Rectangle().SetHeight(100);
    scroll->content->Find("item")->Get<engine::LayoutSize>()->SetPreferred({-1, 100});
    list->Init(Goods(12)); // a page has nine
    Run(0.04);
    EXPECT_EQ(Last(), "9. good 8");
    // Nine cells and the footer are 1000 high in a view of 800, so there are only 200 to scroll
    // before the end.
    scroll->SetVerticalPosition(0);
    Run(0.04);
    EXPECT_EQ(Last(), "12. good 11");
}

TEST_F(ScrollRectMainTest, FooterStaysBelow) {
    Open();
    list->Init(Goods(6)); // a page has five
    auto footer = scroll->content->Find("Footer")->Get<ListItem>();
    list->AddBottomItem(footer);
    Run(0.04);
    scroll->SetOffset({0, 260});
    Run(0.04);
    // The footer is an item like the others: 6 cells and the footer make 7.
    ASSERT_EQ(list->showitems.size(), 7u);
    EXPECT_EQ(scroll->content->Children().back(), &footer->ThisNode());
    list->Clear();
    Run(0.02);
    EXPECT_FALSE(footer) << "it goes with the others";
}

TEST_F(ScrollRectMainTest, FetchesTexturesOneAfterTheOther) {
    std::atomic<int> asked = 0;
    std::string picture = *engine::Image(2, 2).ToPng();
    // Knows one picture only, so the first task fails and the queue has to go on to the next.
    TestServer server([&](const TestServer::Question& question) {
        ++asked;
        return question.path == "/icons/rose"
                   ? TestServer::Ok(picture)
                   : "HTTP/1.1 404 Not Found\r\ncontent-length: 0\r\n\r\n";
    });
    Open();
    std::string icons = server.Address("/icons"), got;
    Callback<std::string> arrives([&](const std::string& icon) { got += icon + " "; });
    Watcher::On(MoxEventType::getlisticon, arrives);
    for (const char* icon : {"missing", "unwanted", "rose"})
        list->AddTask(icon, icons);
    list->RemoveTask("unwanted");
    // Both errors are announced before the queue starts, since the failing download comes first.
    ExpectError("下载任务:" + icons + "/missing");
    ExpectError("404");
    list->StartWebLoadTextureOnce();
    Await([&] { return !got.empty(); });
    EXPECT_EQ(got, "rose ");
    // One question for "missing" and one for "rose": the removed task never reached the server.
    EXPECT_EQ(asked, 2);
    auto& cache = ResourceManager::GetInstance()->texturedic();
    ASSERT_TRUE(cache.contains("rose"));
    EXPECT_EQ(cache["rose"]->Name(), "rose");
    list->ClearTexture();
    EXPECT_FALSE(cache.contains("rose"));
}

} // namespace
