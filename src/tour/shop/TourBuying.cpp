// The tour through purchases whose answer comes late or not at all: with two taps, from the cart meanwhile, and from a page
// that was left. Each is paid for once.
#include "commerce/shop/ShopModel.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static const std::string Shelf = "UGUI/UILayerPop/ShopView/UIShop/Sheet/Centre/Main/Shelves/List/"
                                 "Viewport/Content/Rows/item(Clone)/Goods/Viewport/Content/",
                         Page = "UGUI/UILayerPop/ShopDetailView/UIShopDetail/Parts/",
                         Cart = "UGUI/UILayerPop/ShopCartView/UIShopCart/",
                         Got = "UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/";

static int Money() {
    const auto& purse = *MainAccountData::Instance()->userBase;
    return purse.jb + purse.zs;
}

// The price of the goods whose page opens.
static int Open(Tour& tour, const std::string& cell) {
    tour.Tap(Shelf + cell + "/About");
    tour.Arrive(Page + "Foot/BuyIt");
    auto buy = Node::FindInWorld(Page + "Foot/BuyIt")->Get<engine::Button>();
    tour.Until([=] { return !buy->IsBusy(); }, "its price doesn't come");
    return ShopModel::Instance()->curGoodDetail->goods_info->Price();
}

static void TakeIt(Tour& tour, int money) {
    tour.Arrive(Got + "Cancel");
    tour.Wait(0.7);
    tour.Picture("got");
    tour.Expect(Money() == money, "it wasn't paid for once");
    tour.Tap(Got + "Cancel");
    tour.Until([] { return !Node::FindInWorld(Got + "Cancel"); }, "it comes twice");
}

// With two taps, and a third that leaves the page.
static void BuyInPassing(Tour& tour) {
    const int rest = Money() - Open(tour, "2");
    MakeTrouble("shop/shopGoodsBuy", "delay=2&times=1");
    for (const char* button : {"Foot/BuyIt", "Foot/BuyIt", "Top/Back"})
        Node::FindInWorld(Page + button)->Get<engine::Button>()->Click();
    TakeIt(tour, rest);
    tour.Expect(!Node::FindInWorld(Page), "the page comes back");
}

// The answer is lost, and before it is known what became of it, they look into the cart.
static void BuyInTwoPlaces(Tour& tour) {
    const int rest = Money() - Open(tour, "3");
    const std::string id = ShopModel::Instance()->curGoodDetail->goods_info->goods_id;
    tour.Tap(Page + "Foot/AddIt");
    MakeTrouble("shop/shopGoodsBuy", "lose=1&times=1");
    MakeTrouble("user/userInfo", "delay=6&times=1");
    tour.Tap(Page + "Foot/BuyIt");
    tour.Wait(1.5);
    tour.Tap(Page + "Top/Back");
    tour.Tap("shopCartBtn");
    tour.Until([&] { return !ShopModel::Instance()->HasShopCartGoods(id); },
               "it is sold once more");
    tour.Wait(0.5);
    tour.Picture("yours-already");
    TakeIt(tour, rest);
    tour.Tap(Cart + "Top/Back");
}

// At first nobody can tell whether it was bought. That holds up nothing else, and leaves the purse as soon as it is known.
static void BuyWithoutAnAnswer(Tour& tour) {
    int rest = Money() - Open(tour, "1");
    MakeTrouble("shop/shopGoodsBuy", "lose=1&times=1");
    MakeTrouble("shop/shopGoodsCart", "refuse=7");
    MakeTrouble("user/userInfo", "refuse=7");
    tour.Tap(Page + "Foot/BuyIt");
    auto buy = Node::FindInWorld(Page + "Foot/BuyIt")->Get<engine::Button>();
    tour.Until([=] { return buy->IsBusy(); }, "nothing is bought");
    tour.Until([=] { return !buy->IsBusy(); }, "the button waits for ever");
    tour.Wait(0.3);
    tour.Picture("nobody-knows");
    tour.Tap(Page + "Top/Back");
    tour.Wait(0.7);
    tour.Drag(Shelf + "2", {-700, 0});
    tour.Wait(1);
    rest -= Open(tour, "6");
    tour.Tap(Page + "Foot/BuyIt");
    tour.Arrive(Got + "Confirm"); // it can't show the goods, either
    tour.Wait(0.7);
    tour.Tap(Got + "Confirm");
    MakeTrouble("shop/shopGoodsCart", "");
    MakeTrouble("user/userInfo", "");
    tour.Until([=] { return Money() == rest; }, "they aren't paid for once", 40);
}

void TourBuying(Tour& tour) {
    SignInAs(tour, "Nora");
    tour.Tap("shangchengBtn");
    tour.Arrive(Shelf + "3");
    tour.Wait(0.7);
    BuyInPassing(tour);
    BuyInTwoPlaces(tour);
    BuyWithoutAnAnswer(tour);
}
