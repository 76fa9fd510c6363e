// The tour through the cart: pieces for coins and for diamonds, worn while they are ticked, one for the other body, one
// that is the user's already, and too little money; then through the shop of somebody
// who makes hats, and to a look from a fashion show.
#include "commerce/cart/UIShopCart.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

// Paths from the top, since short names repeat: there is a "Buy" in the cart's foot and another in
// the question that it opens.
static const std::string Cart = "UGUI/UILayerPop/ShopCartView/UIShopCart/";
static const std::string Maker = "UGUI/UILayerPop/CreatorShopView/UICreatorShop/";
static const std::string Ask = "UGUI/UILayerPop/CommonBuyView/UICommonBuy/Box/Buttons/";

// Only brings up the question. Nothing is paid until the caller taps Ask + "Buy", and Ask + "No"
// takes it back.
static void Buy(Tour& tour) {
    tour.Tap(Cart + "Foot/Buy");
    tour.Arrive(Ask + "Buy");
    tour.Wait(1);
}

// As when a look is saved with things that aren't the user's.
static void KeepALook(Tour& tour) {
    Watcher::Dispatch(MessageTypes::Open_CommonBuy_Shop,
                      Any(std::vector<std::string>{"fe_sh005", "wings001"}), Callback<>(),
                      Callback<Json>());
    tour.Arrive(Ask + "Buy");
    tour.Picture("worn");
    // Answered with no, so this leaves the purse as it is.
    tour.Tap(Ask + "No");
}

static void VisitAMaker(Tour& tour) {
    std::string maker;
    // The maker's id is taken from the hat's record and not written down here. It stays empty
    // until the answer comes, which is what the wait below looks at.
    ShopProxy::ShopGoodsInfo("hat006", Callback<Shared<GoodDetail>>([&](const auto& goods) {
                                 maker = goods->master->user_id;
                             }));
    tour.Until([&] { return !maker.empty(); }, "nobody made the hat");
    SendMessage(GameCustomEvent::OPEN_CreatorShop_VIEW, maker);
    tour.Arrive(Maker + "Sheet/List/Viewport/Content/item(Clone)/1");
    tour.Wait(3);
    tour.Picture("maker");
    const std::string visit = "UGUI/UILayerGuide/MyMessNewsFeedView/UIMyMessNewsFeed/Item(Clone)";
    tour.Vanish(visit);
    tour.Tap(Maker + "Top/Back");
    tour.Vanish(Maker + "Sheet");
}

// From a fashion show, which goes on in a wide screen.
static void BuyALook(Tour& tour) {
    GoTo(tour, "catwalk");
    tour.Arrive("UITshow");
    tour.Tap("goodsBtn");
    tour.Tap("buyBtn");
    tour.Arrive(Cart + "Sheet/List/Viewport/Content/item(Clone)");
    tour.Wait(3);
    tour.Picture("look");
    Buy(tour);
    tour.Tap(Ask + "Buy");
    tour.Arrive("UICommonGet");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Tap(Cart + "Top/Back");
    // The cart was used in an upright screen, and closing it must bring back the wide one of the
    // show.
    tour.Until([] { return *LandScapeChange::isLandscape; }, "the screen stays upright");
    tour.Picture("catwalk");
    auto costs = [](const char* money) { // of the first look, which is the user's now
        return Node::FindInWorld("goodsPlane")
            ->FindDeep("item(Clone)")
            ->FindDeep(money)
            ->Get<engine::Label>()
            ->Text();
    };
    // Both prices are compared as the label's text. A look that is owned has to cost nothing in
    // coins and nothing in diamonds.
    tour.Expect(costs("jinbi") == "0" && costs("zhaunshi") == "0", "the look keeps its price");
    tour.Tap("closeBtn");
    tour.Tap("tT");
    LeaveRoom(tour);
}

void TourCart(Tour& tour) {
    SignInAsJuno(tour);
    auto cart = ShopModel::Instance();
    // What gets removed is what is ticked, so everything is ticked first and the cart starts out
    // empty.
    cart->ChangeAllShopCartSelect(true); // what other walks have left there
    cart->RemoveSelectShopCartGoods();
    cart->AddShopCartGoods(std::vector<std::string>{"fe_dr027", "hat008", "glasses002", "ma_dr002",
                                                    "glasses004", "1", "sold-out"});
    cart->AddShopCartGoodsCount("1");
    // Counters and not flags, so that a callback that comes twice is noticed too. They are
    // captured by reference and live until the end of this function, well after the cart is
    // closed.
    int closed = 0, left = 0, bought = 0;
    ShopController::Instance()->OpenShopCart([&] { ++closed; }, [&] { ++left; }, [&] { ++bought; });
    tour.Arrive(Cart + "Sheet/List/Viewport/Content/item(Clone)");
    tour.Wait(3);
    tour.Picture("cart");

    Buy(tour);
    tour.Picture("really");
    tour.Tap(Ask + "No");
    // Refusing tells the second callback and not the third. The first is only due when the cart
    // itself closes.
    tour.Expect(left == 1 && bought == 0, "nobody hears that it wasn't bought");
    const auto page = Node::FindBehaviour<UIShopCart>();
    auto money = [] {
        const auto& purse = *MainAccountData::Instance()->userBase;
        return std::pair(purse.jb, purse.zs);
    };
    // Read after the refusal and before the real purchase, together with the page's sums, which
    // change once the bought things are gone. With 100 coins and 7 diamonds, and sums of 30 and 2,
    // the rest must be 70 and 5.
    const auto [coins, diamonds] = money();
    const std::pair rest(coins - page->Coins(), diamonds - page->Diamonds());
    Buy(tour);
    tour.Tap(Ask + "Buy");
    tour.Arrive("UICommonGet");
    tour.Picture("bought");
    // The pairs are compared as a whole, so a price taken from the wrong purse fails even if the
    // total is right.
    tour.Expect(bought == 1 && money() == rest, "it costs something else");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    // Seven ids were put in, and two of them have to remain after the purchase.
    tour.Expect(cart->ShopCartGoodsList().size() == 2, "what was bought stays in the cart");

    for (const char* dear : {"10", "6", "5", "fe_dr025"})
        cart->AddShopCartGoods(dear);
    // Adds twenty more of the same dress, to bring the sum above what the purse holds.
    for (int i = 0; i < 20; ++i)
        cart->AddShopCartGoodsCount("fe_dr025");
    tour.Tap(Cart + "Foot/Buy");
    tour.Arrive("hintbillboard");
    tour.Picture("too-little-money");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Cancel");
    // Takes the first entry until none is left. The list is asked anew each time, because it gets
    // shorter with each removal.
    while (!cart->ShopCartGoodsList().empty())
        cart->RemoveShopCartGoods(cart->ShopCartGoodsList()[0]->goods_id);
    tour.Picture("empty");
    tour.Tap(Cart + "Top/Back");
    // By now the count must be exactly one: neither the refusal nor the purchase may have closed
    // the cart.
    tour.Until([&] { return closed == 1; }, "the cart stays");
    KeepALook(tour);
    VisitAMaker(tour);
    // Comes last, since it goes into a room and leaves it again at its end.
    BuyALook(tour);
}
