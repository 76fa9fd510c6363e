// The tour through purchases whose answer comes late or not at all: with two taps, from a page that was left, and once more.
// Each is paid for once.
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
    tour.Picture("got");
    tour.Expect(Money() == money, "it wasn't paid for once");
    tour.Tap(Got + "Cancel");
    tour.Vanish(Got + "Cancel");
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

// The answer is lost. Purse and cart know that it was bought all the same, and before they pay again they are asked.
static void BuyWithoutAnAnswer(Tour& tour) {
    const int rest = Money() - Open(tour, "3");
    const std::string id = ShopModel::Instance()->curGoodDetail->goods_info->goods_id;
    tour.Tap(Page + "Foot/AddIt");
    MakeTrouble("shop/shopGoodsBuy", "lose=1&times=1");
    tour.Tap(Page + "Foot/BuyIt");
    tour.Until([=] { return Money() == rest; }, "the purse doesn't know that it was paid");
    tour.Picture("no-answer");
    tour.Tap(Page + "Top/Back");
    tour.Tap("shopCartBtn");
    tour.Until([&] { return !ShopModel::Instance()->HasShopCartGoods(id); },
               "it is sold once more");
    tour.Picture("yours-already");
    tour.Tap(Cart + "Top/Back");
    tour.Wait(0.7);
    Open(tour, "1");
    tour.Tap(Page + "Foot/BuyIt");
    AnswerOnceMore(tour, "Cancel");
    tour.Wait(0.7);
    tour.Expect(Money() == rest, "it was paid without a yes");
    tour.Tap(Page + "Top/Back");
}

void TourBuying(Tour& tour) {
    SignInAs(tour, "Nora");
    tour.Tap("shangchengBtn");
    tour.Arrive(Shelf + "3");
    tour.Wait(0.7);
    BuyInPassing(tour);
    BuyWithoutAnAnswer(tour);
}
