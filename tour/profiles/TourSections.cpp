// The tour through what slides below the header of pages about people: long lists in a page that scrolls as a whole.
#include "commerce/shop/GoodsOrder.h"
#include "engine/controls/ListView.h"
#include "net/http/SharedCall.h"
#include "social/centre/sections/MyCenterView_ShowList.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Page is somebody else's page and Own is Juno's. Below both roots Content has the same path, so
// OpenTab and Pull work on either one and get the root from their caller.
static const std::string Page = "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/";
static const std::string Own = "UGUI/UGUIRoot/UIMyCenterView/MyCenter/";
static const std::string Content = "List/Viewport/Content/";

// The label of a tab and the section below it go by different names, such as Following and
// Concerm, so both are passed in. Arrive comes before the picture, or it might still show the
// section of the tab before.
static void OpenTab(Tour& tour, const std::string& page, const std::string& tab,
                    const std::string& section) {
    tour.Tap(page + Content + "Tabs/Labels/" + tab);
    tour.Arrive(page + Content + "Below/Sections/" + section);
    tour.Picture(tab);
}

// One flick after the other, to its end or as far as fingers go.
static void Pull(Tour& tour, const std::string& page, int times) {
    for (int i = 0; i < times; ++i) {
        tour.Drag(page + "List", {0, 1500});
        tour.Wait(0.7);
    }
}

// A page opens by user id, and the tour knows just the name, so the server is asked first and its
// first hit is taken. The reply writes into the local id, which is why the function has to wait
// for it here.
static void OpenPageOf(Tour& tour, const std::string& name) {
    std::string id;
    SharedCall::Ask(PROTOCOLS::userSearch, {{"content", name}},
                    Callback<Json>([&](const Json& reply) {
                        id = reply["user_list"]["list"][0]["user_id"].AsText();
                    }),
                    &SharedCall::Ignore);
    // An empty id stands for no answer so far. A search without hits and a request that fails both
    // end in this wait.
    tour.Until([&] { return !id.empty(); }, "nobody is called " + name);
    FriendsHomePageController::GetInstance()->OpenPageUI(id, {}, false);
}

// The answer sets a flag on this stack frame, so the function waits for it. This also makes the
// two purchases of ShowOwnRooms go one after the other.
static void BuyScene(Tour& tour, const char* goods) {
    bool isBought = false;
    GoodsOrder::Send(GoodsOrder::Of(goods),
                     Callback<Shared<GoodsBuy>>([&](const auto&) { isBought = true; }));
    tour.Until([&] { return isBought; }, "there is no copy");
}

// Drafts become rooms for all, stand on top, and go.
static void ShowOwnRooms(Tour& tour) {
    for (const char* goods : {"907", "908"})
        BuyScene(tour, goods);
    SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
    tour.Arrive(Own + Content + "Below/Sections");
    tour.Wait(1);
    Pull(tour, Own, 1);
    tour.Picture("own-about");
    OpenTab(tour, Own, "Rooms", "Scenario");
    const std::string rows = Own + Content + "Below/Sections/Scenario/List/";
    const std::string sheet =
        "UGUI/UILayerPop/UIMyCenterSceneAboutView/MyCenterSceneAbout/Sheet/Box/Content/";
    const std::string menu = sheet + "Menu/";
    const std::string publishing =
        "UGUI/UILayerPop/UIExportSceneView/ExportSceneView/Sheet/Box/Content/";
    // Each use starts at the cell's own menu button and returns when the sheet is up and the view
    // about the lost connection is gone, so callers can tap an entry next.
    auto openMenu = [&](const char* cell) {
        tour.Tap(rows + "item(Clone)/" + cell + "/Door/Menu");
        tour.Arrive(menu + "Enter");
        tour.Wait(0.5);
        // The tour's time goes faster than the server's, which may seem lost by now.
        tour.Vanish("UGUI/UILayerSys/ReconnetView", 30);
    };
    openMenu("2");
    tour.Picture("menu");
    tour.Tap(menu + "Publish");
    tour.Arrive("ExportSceneView");
    tour.Tap(publishing + "About");
    tour.Type("Echo included");
    tour.Picture("publish");
    tour.Tap(publishing + "Publish");
    tour.Vanish("ExportSceneView");
    tour.Picture("published");
    // The sheet with the menu is still up under the publishing view, so this entry is tapped
    // without openMenu.
    tour.Tap(menu + "Said");
    tour.Tap(sheet + "Comments/Viewport/Content/All/Say/Bar/Words/Field");
    tour.Type("Mind the echo");
    tour.Tap("fasongBtn");
    tour.Arrive(sheet + "Comments/Viewport/Content/All/Comments/Comment(Clone)");
    tour.Picture("comments");
    SendMessage(GameCustomEvent::CLOSE_UIMYCENTERSCENEABOUT_VIEW);
    tour.Wait(0.5);
    // The sheet was closed by message just above, so the menu has to be opened anew before Pin can
    // be tapped.
    openMenu("2");
    tour.Tap(menu + "Pin");
    tour.Picture("pinned");

    // Cells whose node is switched off don't count, as they show no room.
    auto rooms = [] {
        return std::ranges::count_if(Node::FindBehaviours<MyCenterSceneItem>(),
                                     [](const auto& one) { return one->ThisNode().IsActive(); });
    };
    // Counted just before the deletion and compared exactly: with 2 rooms the wait ends at 1, and
    // goes on if both vanish.
    const auto before = rooms();
    openMenu("2");
    tour.Tap(menu + "Delete");
    tour.Picture("really");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Until([&] { return rooms() == before - 1; }, "the room stays");
    tour.Picture("one-room-less");
}

void TourSections(Tour& tour) {
    SignInAsJuno(tour);
    OpenPageOf(tour, "Yuki"); // who sells scenes
    tour.Arrive(Page + Content + "Below/Sections/CreatorShop");
    Pull(tour, Page, 1);
    tour.Picture("shop");
    // Both people's pages have the same path, so the first is closed before the second is asked
    // for.
    SendMessage(GameCustomEvent::CLOSE_FriendsHomePage_VIEW);

    OpenPageOf(tour, "Zola"); // thousands follow her
    tour.Arrive(Page + Content + "Below/Sections/About");
    Pull(tour, Page, 1);
    tour.Picture("about");
    OpenTab(tour, Page, "Rooms", "Scenario");
    OpenTab(tour, Page, "Posts", "Dynamic");
    Pull(tour, Page, 2);
    tour.Picture("more-posts");
    OpenTab(tour, Page, "Following", "Concerm");
    OpenTab(tour, Page, "Fans", "Fan");
    // The list is looked up after OpenTab has arrived at its section, and kept, since both checks
    // after the pulls need it.
    auto fans =
        Node::FindInWorld(Page + Content + "Below/Sections/Fan/List")->Get<engine::ListView>();
    Pull(tour, Page, 12);
    tour.Picture("many-fans");
    // Count is how many fans the list knows of, and Rows those built at the moment. With 80 known
    // and 20 built both checks pass; 60 known fails here, and 80 built fails the next one.
    tour.Expect(fans->Count() > 60, "more fans don't come");
    tour.Expect(fans->Rows().size() < 40, "rows out of sight stay built");
    OpenTab(tour, Page, "About", "About");
    auto sections =
        Node::FindInWorld(Page + Content + "Below/Sections")->Get<UIFriendsHomePage_ShowList>();
    // No tab can be tapped for these two, so the handler of the tabs is called directly.
    for (auto works : {HomePageInfoLableType::Clothes, HomePageInfoLableType::Actions}) {
        sections->LableTypeClickFun(works); // only the smaller page has tabs for them
        tour.Picture("works");
    }
    SendMessage(GameCustomEvent::CLOSE_FriendsHomePage_VIEW);
    ShowOwnRooms(tour);
}
