// The tour through the page of a hat, which is tried on, turned, wished for, bought and worn, and through a room that is
// for sale.
#include "avatar/record/ElementModule.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/ShopControl.h"
#include "commerce/shop/ShopProxy.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Page = "UGUI/UILayerPop/ShopDetailView/UIShopDetail/",
                         Bar = "UGUI/UGUIRoot/ShopScenePreview/UIShopScenePreview/";

// Turns the server's later answer into a plain return value by waiting for it. The callback writes
// to a local, so the function mustn't return before it was called.
static Shared<GoodBase> Find(Tour& tour, const std::string& id) {
    Shared<GoodBase> goods;
    ShopProxy::ShopGoodsInfo(
        id, Callback<Shared<GoodDetail>>([&](const auto& detail) { goods = detail; }));
    tour.Until([&] { return bool(goods); }, "the server knows no " + id);
    return goods;
}

// Opens the page by message, without a way through the shop's shelves, and so needs the goods'
// record first.
static void Open(Tour& tour, const std::string& id) {
    SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, Find(tour, id));
    tour.Arrive("UIShopDetail");
    tour.Wait(0.8);
}

// The look as it is kept in the user's data, and not what the figure on the page wears. This tells
// trying on from wearing.
static std::string Saved() {
    return VantaClient::ElementModule::Instance()->CustomData->mould_wear;
}

static void BuyAHat(Tour& tour) {
    Open(tour, "hat003");
    tour.Picture("hat");
    tour.Drag(Page + "Stage", {300, 0});
    tour.Picture("hat-turned");
    tour.Tap(Page + "Parts/Right/Wish");
    // The button for taking the wish back only has to appear; it isn't tapped.
    tour.Arrive("Unwish");
    tour.Tap(Page + "Parts/Right/Large");
    tour.Picture("hat-large");
    tour.Tap(Page + "Small");
    tour.Tap(Page + "Parts/Sheet/List/Viewport/Content/item(Clone)");
    tour.Picture("with-it");
    tour.Tap(Page + "Parts/Top/Back");
    tour.Wait(0.5);
    // The hat was on the figure a moment ago, but its id mustn't be in the kept look until it is
    // bought and confirmed. Further down the same search has to find it.
    tour.Expect(Saved().find("hat003") == std::string::npos, "trying on has changed the look");
    tour.Tap("BuyIt");
    tour.Arrive("UICommonGet");
    tour.Picture("bought");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Until([] { return Saved().find("hat003") != std::string::npos; }, "it isn't worn");
    tour.Vanish("UIShopDetail");
}

static void VisitARoom(Tour& tour) {
    Shared<GoodsPage> rooms;
    ShopProxy::ShopGoodsList({.type_id = "3"}, 1, 5,
                             Callback<Shared<GoodsPage>>([&](const auto& page) { rooms = page; }));
    // No answer and an empty list both keep it waiting, so there is a first entry to open below.
    tour.Until([&] { return rooms && !rooms->list.empty(); }, "no room is for sale");
    SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, rooms->list[0]);
    tour.Arrive("UIShopDetail");
    tour.Picture("room");
    // Holds the scene back for 5 s, which leaves time to tap the button of the loading view. It
    // does so once, and the next way in isn't delayed.
    MakeTrouble("room/roomScene", "delay=5&times=1");
    tour.Tap("Inside");
    tour.Arrive("closeBtn");
    tour.Tap("closeBtn"); // back to the page
    tour.Vanish("LoadView");
    tour.Tap("Inside");
    tour.Arrive("UIShopScenePreview", 30);
    tour.Vanish("LoadView");
    tour.Wait(0.5);
    tour.Drag(Bar + "joystick/dot", {0, 100});
    tour.Picture("in-the-room");
    tour.Tap(Bar + "top/backBtn");
    tour.Arrive("UIShopDetail");
    // In once more, because the room has two ways out: the back button led to the page, and the
    // buy button leads to the cart. From the cart the way goes home and not to the page.
    tour.Tap("Inside");
    tour.Arrive("UIShopScenePreview", 30);
    tour.Vanish("LoadView");
    tour.Tap("buyBtn");
    tour.Arrive("UIShopCart");
    tour.Picture("in-the-cart");
    tour.Tap("UGUI/UILayerPop/ShopCartView/UIShopCart/Top/Back");
    tour.Arrive("UIHome11");
}

// A sofa in a window, which is moved to another corner and made larger.
static void LookAside(Tour& tour) {
    VantaClient::ShopControl::OpenPreview(Find(tour, "sofa"));
    tour.Arrive("ShopPreview");
    tour.Picture("window");
    tour.Drag("Handle", {-400, 700});
    tour.Wait(0.5);
    // Looked at half a second after the drag, when a window that slips back would have done so. It
    // was pulled 400 to the left, so its x must be below zero.
    tour.Expect(Node::FindInWorld("Window")->LocalPosition().x < 0, "the window came back");
    tour.Tap("Scale");
    tour.Picture("window-large");
    SendMessage(GameCustomEvent::CLOSE_SHOP_VIEW, true);
}

// The hat is bought, while the slippers and the sofa are only looked at. Each page is closed with
// its back button before the next one opens.
void TourGoods(Tour& tour) {
    SignInAsJuno(tour);
    BuyAHat(tour);
    Open(tour, "sh007");
    tour.Picture("slippers");
    tour.Tap(Page + "Parts/Top/Back");
    Open(tour, "sofa");
    tour.Picture("sofa");
    tour.Tap(Page + "Parts/Top/Back");
    VisitARoom(tour);
    LookAside(tour);
}
