// What lies over a room ends with it.
#include "commerce/shop/GoodBase.h"
#include "commerce/shop/ShopController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "hub/HomeTab.h"
#include "player/PlayerController.h"
#include "tasks/beginner/BeginnerTaskShowData.h"
#include "tests/SignedIn.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/AskedNow.h"

namespace {
// Sends a signed-in user into rooms, shops and previews and looks at which pages are still in the
// world after they leave. The tests open pages by the calls and messages of the app itself, wait
// for a node of the page's name, then leave through the home controller, AskedNow or the shop
// controller. The flag LandScapeChange::isLandscape is shared with the pages, so some tests also
// follow it back to upright. Absence is checked after a short run, which gives closing pages their
// frames.
class LeavingTest : public SignedIn {};
} // namespace

TEST_F(LeavingTest, WhoeverIsPutOutOfARoomFindsNoneOfItsPages) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const std::string whom = mia->id;
    const std::pair<const char*, std::function<void()>> pages[] = {
        {"WishListView", [&] { SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, whom); }},
        {"ShopCartView", [] { ShopController::Instance()->OpenShopCart(); }},
        {"PayMoneyView", [] { SendMessage(GameCustomEvent::PayMoneyViewPage, 2); }},
        {"FirstChargeView", [] { SendMessage(GameCustomEvent::FirstChargeHomePage, 1); }},
        {"CommentView", [] { SendMessage(GameCustomEvent::Open_CommentView, 1); }},
        {"UserHomeTaskView", [] {
             SendMessage(GameCustomEvent::OPEN_UserHomeTask_VIEW, int(BeginnerTaskType::TaskList));
         }}};
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    // The pages are opened on top of each other without closing one first, so leaving has to clear
    // a whole pile and not just the page in front.
    for (const auto& [page, open] : pages) {
        open();
        AwaitNode(page);
    }
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");
    Run(0.1);
    for (const auto& [page, open] : pages)
        EXPECT_FALSE(Node::FindInWorld(page)) << page << " lies over the hub";
    // The way back to upright may take longer than the page change, so this waits for the flag
    // instead of reading it once.
    Await([] { return !*LandScapeChange::isLandscape; });
}

TEST_F(LeavingTest, TheHubStaysUprightAfterACartInARoom) {
    const std::string cart = "ShopCartView";
    auto toHub = [] {
        HomeController::GetInstance()->ToHub({});
        AwaitNode("UIMain");
    };
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    ASSERT_TRUE(*LandScapeChange::isLandscape);
    ShopController::Instance()->OpenShopCart();
    AwaitNode(cart.c_str());
    toHub();
    ShopController::Instance()->OpenShopCart();
    AwaitNode(cart.c_str());
    // Await repeats the tap until one lands, because the button may not take touches yet while the
    // page is coming in.
    Await([&] { return bool(engine::Touch::Tap(Node::FindInWorld(cart)->FindDeep("Back"))); });
    Await([&] { return !Node::FindInWorld(cart); });
    Run(0.1);
    // The cart was first opened in a landscape room and then closed in the hub. Closing it must
    // not bring back the orientation that it met in the room.
    EXPECT_FALSE(*LandScapeChange::isLandscape);

    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    ShopController::Instance()->OpenShopCart(); // the cart comes once the phone has turned
    toHub();
    // The user left before the cart was up, so a request for it may still be pending. These 1.5
    // seconds give it time to show up wrongly in the hub.
    Run(1.5);
    EXPECT_FALSE(Node::FindInWorld(cart));
}

TEST_F(LeavingTest, NothingOfTheShopHidesWhatCantWait) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const std::pair<const char*, std::function<void()>> pages[] = {
        {"WishListView", [&] { SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, mia->id); }},
        {"ShopCartView", [] { ShopController::Instance()->OpenShopCart(); }},
        {"FirstChargeView", [] { SendMessage(GameCustomEvent::FirstChargeHomePage, 1); }},
        {"CommentView", [] { SendMessage(GameCustomEvent::Open_CommentView, 1); }},
        {"UICommodityShowcase",
         [] { Watcher::Dispatch(MessageTypes::ShowCommodityShowcase, std::string("1")); }}};
    Enter("moon-garden");
    AwaitNode("UIRefreshScene");
    for (const auto& [page, open] : pages) {
        open();
        AwaitNode(page);
    }
    AskedNow::ToAct();
    Run(0.5);
    for (const auto& [page, open] : pages)
        EXPECT_FALSE(Node::FindInWorld(page)) << page;
}

// After a look at a room that is for sale, the user comes back to the page where they saw it.
TEST_F(LeavingTest, ALookAtARoomCostsNobodyTheirPage) {
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::my);
    AwaitNode("MyCenter");
    SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, std::string(OwnId()));
    AwaitNode("WishListView");
    auto goods = Create<GoodBase>();
    goods->goods_id = "905";
    ShopController::OpenDetail(goods);
    // The page is looked up anew on each try, and the null check comes first, since FindDeep needs
    // a page to search in.
    Await([] {
        auto page = Node::FindInWorld("UIShopDetail");
        return page && engine::Touch::Tap(page->FindDeep("Inside"));
    });
    AwaitNode("ShopScenePreview");
    ShopController::Instance()->LeaveScene();
    Run(1);
    // Three layers were open before the look inside: the tab, the wish list and the detail page.
    // Each must be back, not just the topmost.
    EXPECT_TRUE(Node::FindInWorld("ShopDetailView"));
    EXPECT_TRUE(Node::FindInWorld("WishListView"));
    EXPECT_TRUE(Node::FindInWorld("MyCenter"));
}

TEST_F(LeavingTest, ALookAtARoomFromABundleHasGroundToStandOn) {
    auto goods = Create<GoodBase>();
    goods->goods_id = "909"; // the greenhouse
    ShopController::OpenDetail(goods);
    Await([] {
        auto page = Node::FindInWorld("UIShopDetail");
        return page && engine::Touch::Tap(page->FindDeep("Inside"));
    });
    AwaitNode("ShopScenePreview");
    Run(1);
    // In the second before this line a player without a floor would have fallen well below -1, so
    // the height shows that something carries them.
    EXPECT_GT(OwnPlayer()->ThisNode().Position().y, -1);
    ShopController::Instance()->LeaveScene();
    Await([] { return engine::Scene::Current().Name() == "Game"; });
}
