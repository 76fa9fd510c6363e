// The cart, the question before anything is bought, and the wishes of others: what is paid for is what was shown, once.
#include "commerce/cart/UIShopCart.h"
#include "commerce/dialog/CommonBuyController.h"
#include "commerce/dialog/buyitemview.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/wishlist/UIWishList.h"
#include "commerce/wishlist/WishRecords.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/web/WebRequest.h"
#include "scene/document/ElementData.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

namespace {

// Each path ends with a slash, so a test appends the child's name directly, as in Cart +
// "Foot/Buy", and hands the whole to At, Tap, TextAt or IsThere.
const std::string Cart = "UGUI/UILayerPop/ShopCartView/UIShopCart/",
                  Question = "UGUI/UILayerPop/CommonBuyView/UICommonBuy/Box/Buttons/",
                  Wishes = "UGUI/UILayerPop/WishListView/UIShopWishList/",
                  Giving = "UGUI/UILayerPop/Wish2OtherView/UISendWish/Box/";

// Builds one row of goods as the shop's answers list it. Prices travel as text, and the id doubles
// as the name, so a test can look for it in the forms that were sent. The gender "1" marks what a
// man wears. Marks such as haved or wish are absent unless a test sets them.
Json Thing(const std::string& id, int coins, int diamonds, const std::string& gender = "0") {
    return Json::Object({{"goods_id", id},
                         {"goods_name", id},
                         {"goods_jb", ToText(coins)},
                         {"goods_zs", ToText(diamonds)},
                         {"goods_type_id", "2"},
                         {"goods_gender", gender}});
}
// The code "0" makes it a yes; the value lies beside it under the name that the path in question
// uses, such as goods_list or goods_info.
std::string Reply(const std::string& name, const Json& value) {
    return Json::Object({{"code", "0"}, {name, value}}).Write();
}
// The user id "9" must be the one that the tests open the wish list with and that their userInfo
// answers give.
Shared<Wish2OtherData> TheosWish(const std::string& goods) {
    auto wish = Create<Wish2OtherData>();
    wish->userId = "9";
    wish->goodsId = goods;
    return wish;
}

// The user is a woman with 50 coins and 10 diamonds.
class CartTest : public Api {
protected:
    // server_ is a member, so it already listens when this body runs and its address can be put in
    // place before the controllers are set up. Tests that need further controllers register them
    // themselves.
    CartTest() {
        *PROTOCOLS::URL = server_.Address("/api/");
        for (auto id : {EnumUIController::ShopController, EnumUIController::CommonBuyController,
                        EnumUIController::WishListController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // A request held by an empty answer waits in a loop on the server's side. The flag has to be
    // set here, before the members go: server_ is declared last and is therefore destroyed first,
    // while the mutex and the maps its handler uses still exist.
    ~CartTest() override { isOver_ = true; }

    // "" keeps whoever asks waiting, "-" breaks the link.
    void Answer(const std::string& path, const std::string& answer) {
        // The server's handler reads the map under the same mutex. A new text replaces the old one
        // for that path, and a request that is being held picks it up at its next look, about a
        // millisecond later. That is how the tests let go of an answer they kept back.
        std::lock_guard lock(mutex_);
        byPath_[path] = answer;
    }
    // Forms come in the order in which they arrived, as copies. A request is noted before it is
    // answered, so one that is still held counts too. The path needs to be just a part of the one
    // asked for.
    std::vector<std::string> Asked(std::string_view path) { // the forms that went to this path
        std::lock_guard lock(mutex_);
        std::vector<std::string> forms;
        for (const auto& [asked, form] : asked_)
            if (asked.contains(path))
                forms.push_back(form);
        return forms;
    }
    static bool IsThere(const std::string& node) { return bool(Node::FindInWorld(node)); }

    // Puts the goods into the cart, opens its page and returns once the prices are there. The
    // answer for shopGoodsCart must be set beforehand and must not be "", because the second wait
    // needs that request to end.
    void OpenCart(const std::vector<std::string>& ids) {
        ShopModel::Instance()->AddShopCartGoods(ids);
        ShopController::Instance()->OpenShopCart([this] { heard += "closed "; },
                                                 [this] { heard += "left "; },
                                                 [this] { heard += "bought "; });
        // First the request has to arrive, then all have to be over. The second wait alone could
        // be met before the page has asked for anything.
        Await([this] { return !Asked("shopGoodsCart").empty(); });
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.2);
    }
    // Each callback of the cart adds its word and a space. Tests compare the whole text, so the
    // order shows, and a callback that came twice would read "bought bought ".
    std::string heard;

private:
    // Atomic because the destructor sets it without taking the mutex that the handler holds while
    // reading it.
    std::atomic<bool> isOver_ = false;
    std::mutex mutex_;
    std::vector<std::pair<std::string, std::string>> asked_;
    std::map<std::string, std::string> byPath_;
    // Notes the question first and then looks for its answer, all under the mutex. It stands last
    // among the members since it uses every one of them.
    TestServer server_{[this](const TestServer::Question& question) {
        std::unique_lock lock(mutex_);
        asked_.emplace_back(question.path, question.body);
        // Looks through the map in the order of its keys and takes the first that is part of the
        // path. A path without an entry gets a plain yes, so tests set just the answers they care
        // about.
        auto answer = [&] {
            for (const auto& [path, text] : byPath_)
                if (question.path.contains(path))
                    return text;
            return std::string(R"({"code": "0"})");
        };
        // The lock is given up during the sleep, or Answer could not put in the text this loop
        // waits for. The text is looked up anew each time round.
        while (answer().empty() && !isOver_) {
            lock.unlock();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            lock.lock();
        }
        // The header promises 9 bytes but one follows, so the client gets the start of an answer
        // and cannot tell whether the server did what it was asked.
        return answer() == "-" ? "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{"
                               : TestServer::Ok(answer());
    }};
};

} // namespace

// Follows one purchase from the cart to the order. Each thing but the lamp and the gem has its own
// reason to stay out: owned already, made for a man, unticked, or missing from the server's list.
TEST_F(CartTest, OnlyWhatIsTickedAndShowsIsBoughtAndOnce) {
    auto cart = ShopModel::Instance();
    Json owned = Thing("owned", 1, 0);
    owned.Set("haved", 1);
    Answer("shopGoodsCart",
           Reply("goods_list", Json::Array({Thing("lamp", 10, 0), owned, Thing("kilt", 5, 0, "1"),
                                            Thing("gem", 0, 3), Thing("off", 1, 0)})));
    // "gone" is put into the cart although the answer above doesn't list it. Owned things leave
    // the cart for good when the prices come, missing ones are kept.
    OpenCart({"lamp", "owned", "kilt", "gem", "off", "gone"});
    EXPECT_FALSE(cart->HasShopCartGoods("owned"));
    EXPECT_TRUE(cart->HasShopCartGoods("gone")) << "the shop may have it again";
    cart->AddShopCartGoodsCount("lamp");
    cart->ChangeShpCartGoodsSelect("off", false);
    auto page = At(Cart + "Sheet")->Parent()->Get<UIShopCart>();
    // The lamp was added once and then counted up, so 2 x 10 = 20. The kilt's 5 and the unticked 1
    // don't count.
    EXPECT_EQ(page->Coins(), 20) << "two lamps, and nothing that a man wears";
    EXPECT_EQ(page->Diamonds(), 3);

    Tap(Cart + "Foot/Buy");
    Await([] { return IsThere(Question + "Buy"); });
    // Holds the order open, so that the second click and the changed ticks below fall into the
    // time while it is under way.
    Answer("shopGoodsBuy", "");
    auto yes = At(Question + "Buy")->Get<engine::Button>();
    // The signal is raised directly, twice without a frame in between. The second call must find
    // the purchase already begun.
    yes->clicked();
    yes->clicked();
    Await([this] { return !Asked("shopGoodsBuy").empty(); });
    // What is bought was settled with the yes. Unticking the gem now doesn't keep it in the cart
    // afterwards, and ticking "off" doesn't add it to the order.
    cart->ChangeShpCartGoodsSelect("off", true); // meanwhile
    cart->ChangeShpCartGoodsSelect("gem", false);
    EXPECT_EQ(heard, "");
    Answer("shopGoodsBuy", R"({"code": "0", "cjb": 20, "czs": 3})");
    Await([this] { return !heard.empty(); });
    EXPECT_EQ(heard, "bought ");
    const auto orders = Asked("shopGoodsBuy");
    ASSERT_EQ(orders.size(), 1u);
    for (auto [goods, isIn] :
         {std::pair("lamp", true), {"gem", true}, {"kilt", false}, {"off", false}, {"gone", false}})
        EXPECT_EQ(orders[0].contains(goods), isIn) << goods;
    EXPECT_FALSE(cart->HasShopCartGoods("lamp"));
    EXPECT_FALSE(cart->HasShopCartGoods("gem"));
    EXPECT_TRUE(cart->HasShopCartGoods("off"));
    EXPECT_FALSE(IsThere(Question + "Buy"));
}

// Goods start out ticked, so a tap on the word in the head unticks both, from 2 to 0. A tap on the
// first line outside its box then ticks that line alone.
TEST_F(CartTest, ATapBesideABoxTicksItToo) {
    auto cart = ShopModel::Instance();
    Answer("shopGoodsCart",
           Reply("goods_list", Json::Array({Thing("lamp", 10, 0), Thing("gem", 0, 3)})));
    OpenCart({"lamp", "gem"});
    auto ticked = [&] { return cart->GetShopCartSelectGoods().size(); };
    Tap(Cart + "Sheet/Head/Word");
    EXPECT_EQ(ticked(), 0u);
    auto lines = At(Cart + "Sheet/List")->Get<engine::ListView>();
    ASSERT_TRUE(engine::Touch::Tap(Ref<Node>(&lines->Row(0)->ThisNode())));
    EXPECT_EQ(ticked(), 1u);
}

TEST_F(CartTest, TwoQuickTapsTakeOneThingOut) {
    Answer("shopGoodsCart",
           Reply("goods_list", Json::Array({Thing("lamp", 10, 0), Thing("gem", 0, 3)})));
    OpenCart({"lamp", "gem"});
    auto lines = At(Cart + "Sheet/List")->Get<engine::ListView>();
    // After the first tap the gem takes the lamp's place in row 0, so the second tap lands on the
    // gem's bin. It has to be ignored, since the user meant the lamp.
    for (int tap = 0; tap < 2; ++tap)
        ASSERT_TRUE(engine::Touch::Tap(lines->Row(0)->ThisNode().Find("Bin")));
    EXPECT_TRUE(ShopModel::Instance()->HasShopCartGoods("gem")) << "which had moved up";
    EXPECT_FALSE(ShopModel::Instance()->HasShopCartGoods("lamp"));
}

// The first request is held while the prices change. Its answer may be out of date by then, so a
// second request must follow.
TEST_F(CartTest, PricesThatChangeWhileItAsksAreAskedForAgain) {
    Answer("shopGoodsCart", "");
    ShopModel::Instance()->AddShopCartGoods("lamp");
    ShopController::Instance()->OpenShopCart({}, {}, {});
    // The change has to come after the request has left. Sent earlier, it would be covered by that
    // request and nothing would have to be repeated.
    Await([this] { return !Asked("shopGoodsCart").empty(); });
    Watcher::Dispatch(ShopModel::PricesChanged);
    Answer("shopGoodsCart", Reply("goods_list", Json::Array({Thing("lamp", 10, 0)})));
    Await([this] { return Asked("shopGoodsCart").size() == 2; });
    AwaitAnswers();
    // Checked again once everything has settled: the second answer must not lead to a third
    // request.
    EXPECT_EQ(Asked("shopGoodsCart").size(), 2u);
}

// On some days the server answers, but with nothing.
TEST_F(CartTest, AnEmptyAnswerEmptiesNoCart) {
    // The list is empty although the cart holds two things. Both must be hidden from the page, the
    // sums and the badge, yet stay in the cart.
    Answer("shopGoodsCart", Reply("goods_list", Json::Array()));
    OpenCart({"lamp", "sofa"});
    EXPECT_TRUE(IsThere(Cart + "Sheet/Gone"));
    EXPECT_EQ(ShopModel::Instance()->CountShown(), 0) << "its badge counts what nobody sees";
    // A newly made model starts from what was stored, so the count of 0 must hold there too.
    EXPECT_EQ(Create<ShopModel>()->CountShown(), 0) << "and again after a restart";
    EXPECT_FALSE(At(Cart + "Foot/Buy")->Get<engine::Button>()->IsInteractable());
    EXPECT_EQ(Asked("shopGoodsCart").size(), 1u) << "it asks for ever";
    Answer("shopGoodsCart",
           Reply("goods_list", Json::Array({Thing("lamp", 10, 0), Thing("sofa", 20, 0)})));
    auto page = At(Cart + "Sheet")->Parent()->Get<UIShopCart>();
    // Nothing is put into the cart again before this. That the page reaches 10 + 20 = 30 and the
    // badge 2 shows that the lines were still there.
    page->Load();
    Await([&] { return page->Coins() == 30; });
    EXPECT_FALSE(IsThere(Cart + "Sheet/Gone"));
    EXPECT_EQ(ShopModel::Instance()->CountShown(), 2);
}

// Of three lanterns one is bought on its own page.
TEST_F(CartTest, TheOthersOfItsKindStay) {
    // One lantern is added and two more are counted up, which makes 3. Buying 1 leaves 2, and
    // buying 2 after that leaves none.
    auto cart = ShopModel::Instance();
    cart->AddShopCartGoods("lantern");
    for (int i = 0; i < 2; ++i)
        cart->AddShopCartGoodsCount("lantern");
    for (int bought : {1, 2}) {
        bool isBought = false;
        GoodsOrder::Send(GoodsOrder::Of("lantern", bought),
                         Callback<Shared<GoodsBuy>>([&](const auto&) { isBought = true; }));
        Await([&] { return isBought; });
        // The line itself is gone once its number reaches zero, so a null result is read as 0
        // here.
        auto line = cart->TryGetShopCartGoods("lantern");
        EXPECT_EQ(line ? line->goods_num : 0, bought == 1 ? 2 : 0);
    }
    auto lantern = engine::FromJson<GoodBase>(Thing("lantern", 10, 0));
    lantern->told = 0;
    EXPECT_FALSE(cart->Owns(*lantern)) << "one can have another";
}

// The lamp costs 60 and the user has 50 coins. A hint takes the place of the question, and no
// order is sent.
TEST_F(CartTest, TooLittleMoneyBuysNothingAndTheCartStays) {
    Answer("shopGoodsCart", Reply("goods_list", Json::Array({Thing("lamp", 60, 0)})));
    OpenCart({"lamp"});
    Tap(Cart + "Foot/Buy");
    Run(0.5);
    EXPECT_TRUE(IsThere("hintbillboard"));
    EXPECT_FALSE(IsThere(Question + "Buy"));
    EXPECT_TRUE(ShopModel::Instance()->HasShopCartGoods("lamp"));
    EXPECT_TRUE(Asked("shopGoodsBuy").empty());
}

// The question shows things as they are now: dearer, or the user's already.
TEST_F(CartTest, WhatChangedMeanwhileIsAskedAboutAsItIs) {
    auto cart = ShopModel::Instance();
    // Changes what the server will say from now on without telling the page. The cart or the
    // question finds out when it next asks.
    auto now = [this](int lamp, bool isOwned) {
        Json gem = Thing("gem", 0, 3);
        gem.Set("haved", int(isOwned));
        Answer("shopGoodsCart", Reply("goods_list", Json::Array({Thing("lamp", lamp, 0), gem})));
    };
    now(10, false);
    OpenCart({"lamp", "gem"});
    auto page = At(Cart + "Sheet")->Parent()->Get<UIShopCart>();
    // The page still shows 10. The question asks for prices anew, and after a no the cart takes
    // over the 20 as well.
    now(20, false);
    Tap(Cart + "Foot/Buy");
    Await([] { return IsThere(Question + "Buy"); });
    Tap(Question + "No");
    Await([&] { return page->Coins() == 20; });
    EXPECT_EQ(heard, "left ");

    Tap(Cart + "Foot/Buy");
    Await([] { return IsThere(Question + "Buy"); });
    auto title = [] { return TextAt("UGUI/UILayerPop/CommonBuyView/UICommonBuy/Box/Title"); };
    EXPECT_EQ(title(), "Buy these 2 things?");
    EXPECT_EQ(TextAt(Question + "Sum/Coins/Amount"), "20");
    EXPECT_EQ(TextAt(Question + "Sum/Diamonds/Amount"), "3");
    now(20, true); // a friend gives it to the user, who says yes
    ExpectError("110144");
    // The refusal makes the question ask for its goods again. The gem now belongs to the user, so
    // it drops out and the title changes from two things to one. A second yes is needed before the
    // lamp is bought.
    Answer("shopGoodsBuy", R"({"code": "110144"})");
    Tap(Question + "Buy");
    Await([&] { return title() == "Buy this?"; });
    EXPECT_FALSE(IsThere(Question + "Sum")) << "it is what that one costs";
    Answer("shopGoodsBuy", R"({"code": "0"})");
    Tap(Question + "Buy");
    // The lamp leaves the cart because it was bought, the gem because it is owned. "left " in the
    // text below dates from the first question, which was declined.
    Await([&] { return cart->ShopCartGoodsList().empty(); });
    EXPECT_EQ(heard, "left bought ");
    EXPECT_FALSE(Asked("shopGoodsBuy").back().contains("gem"));
}

// Goes through three ways in which a question and the user's wish can part: the cart is left
// before it opens, a room opens while it shows, and another thing is asked about meanwhile.
TEST_F(CartTest, OnlyWhatAQuestionShowsIsBought) {
    const std::string lamp = Reply("goods_list", Json::Array({Thing("lamp", 10, 0)})),
                      sofa = Reply("goods_list", Json::Array({Thing("sofa", 10, 0)}));
    Answer("shopGoodsCart", lamp);
    OpenCart({"lamp"});
    // Keeps the question waiting for its prices until the cart has been left. Letting go of the
    // answer afterwards must not open it.
    Answer("shopGoodsCart", "");
    Tap(Cart + "Foot/Buy");
    At(Cart + "Top/Back")->Get<engine::Button>()->clicked(); // left before the answer came
    Answer("shopGoodsCart", lamp);
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.3);
    EXPECT_FALSE(IsThere(Question + "Buy"));

    // Asks without the cart, as other pages do. Both callbacks are empty, so this must work with
    // nobody listening for the outcome.
    auto ask = [](const char* id) {
        Watcher::Dispatch(MessageTypes::Open_CommonBuy, Any(List<std::string>{id}), Callback<>(),
                          Callback<Json>());
    };
    ask("lamp");
    Await([] { return IsThere(Question + "Buy"); });
    Watcher::Dispatch(MessageTypes::NewSend_SceneJump); // a room opens
    Run(0.1);
    EXPECT_FALSE(IsThere(Question + "Buy"));

    ask("lamp");
    Await([] { return IsThere(Question + "Buy"); });
    // The lamp's question is open while the sofa's prices are held. A yes at this moment must buy
    // neither: the lamp is no longer asked about, and the sofa hasn't been shown.
    Answer("shopGoodsCart", "");
    ask("sofa");
    CommonBuyController::GetInstance()->Buy(); // as a tap on what still shows
    Run(0.3);
    Answer("shopGoodsCart", sofa);
    Await([] { return IsThere(Question + "Buy"); });
    // Looks at all orders up to here, so it would also catch one for the lamp. The yes below sends
    // the first, and it names the sofa.
    EXPECT_TRUE(Asked("shopGoodsBuy").empty());
    Tap(Question + "Buy");
    Await([this] { return !Asked("shopGoodsBuy").empty(); });
    EXPECT_TRUE(Asked("shopGoodsBuy")[0].contains("sofa"));
}

// Goods that cost nothing are otherwise bought without a question. Here one is already open for
// the leaf and the gem when the gem turns out to be owned. The free leaf that remains must not
// slip through as bought: the question closes and no order goes out.
TEST_F(CartTest, WhatIsFreeIsNotBoughtWithoutAYesOnceTheRestWasGiven) {
    auto now = [this](int haved) {
        Json gem = Thing("gem", 0, 3);
        gem.Set("haved", haved);
        Answer("shopGoodsCart", Reply("goods_list", Json::Array({Thing("leaf", 0, 0), gem})));
    };
    now(0);
    Watcher::Dispatch(MessageTypes::Open_CommonBuy, Any(List<std::string>{"leaf", "gem"}),
                      Callback<>(), Callback<Json>());
    Await([] { return IsThere(Question + "Buy"); });
    now(1);
    Watcher::Dispatch(ShopModel::OwnsMore);
    Await([] { return !IsThere(Question + "Buy"); });
    Run(0.3);
    EXPECT_TRUE(Asked("shopGoodsBuy").empty());
}

// Whoever saves a look hears that it was bought, or nothing.
TEST_F(CartTest, WhatIsWornIsBoughtAsAWhole) {
    // Takes both by value, so they can be moved into the array.
    auto two = [](Json hat, Json bag) { return Json::Array({std::move(hat), std::move(bag)}); };
    struct {
        const char* name;
        std::string hat, bag; // what is bought in one case is the user's in the next one
        Json goods;
        bool asks;
        const char* heard;
    } cases[] = {
        {"one isn't sold any more", "a", "b", Json::Array({Thing("a", 5, 0)}), false, ""},
        {"one is for a man", "a", "b", two(Thing("a", 5, 0), Thing("b", 1, 0, "1")), false, ""},
        {"both are for sale", "a", "b", two(Thing("a", 5, 0), Thing("b", 0, 1)), true, "bought "},
        {"they cost nothing", "c", "d", two(Thing("c", 0, 0), Thing("d", 0, 0)), false, "bought "}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        heard.clear();
        Answer("shopGoodsCart", Reply("goods_list", expected.goods));
        // No case expects "refused ". When one part can't be bought, neither callback is called
        // and the other part isn't offered alone.
        Watcher::Dispatch(MessageTypes::Open_CommonBuy_Shop,
                          Any(std::vector{expected.hat, expected.bag}),
                          Callback<>([this] { heard += "bought "; }),
                          Callback<Json>([this](const Json&) { heard += "refused "; }));
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.3);
        EXPECT_EQ(IsThere(Question + "Buy"), expected.asks);
        if (expected.asks)
            Tap(Question + "Buy");
        // The quiet cases meet this at once. The time after it gives a question that should not be
        // there the chance to appear.
        Await([&] { return heard == expected.heard; });
        Run(0.3);
        EXPECT_FALSE(IsThere(Question + "Buy"));
    }
}

TEST_F(CartTest, AWishIsFulfilledOnceAndLeavesThatListOnly) {
    // The total is 16 while a page holds 15, so the count shown has to come from the total and not
    // from the rows that are loaded.
    auto list = [](int first, int count) {
        Json rows = Json::Array();
        for (int i = first; i < first + count; ++i)
            rows.Append(Thing("wish" + ToText(i), 5, 0));
        return Reply("wish_list", Json::Object({{"total", 16}, {"list", rows}}));
    };
    Answer("userInfo", R"({"code": "0", "user_info": {"user_id": "9", "nickname": "<b>Theo"}})");
    Answer("giftsWishList", list(0, 15));
    SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, std::string("9"));
    Await([] { return IsThere(Wishes + "Dream"); });
    EXPECT_TRUE(Asked("giftsWishList")[0].contains("page=0")) << Asked("giftsWishList")[0];

    // Without a price the gift can't be paid for, so the button must stay off until this answer is
    // let go.
    Answer("shopGoodsInfo", "");
    const auto wish = TheosWish("wish3");
    SendMessage(GameCustomEvent::ON_SENDTOOTHER_OPEN, wish);
    Run(0.3);
    auto give = At(Giving + "Give")->Get<engine::Button>();
    EXPECT_FALSE(give->IsInteractable()) << "its price isn't known yet";
    // It costs more diamonds than the user has.
    Answer("shopGoodsInfo", Reply("goods_info", Thing("wish3", 5, 99)));
    Await([&] { return give->IsInteractable(); });
    // Starts at a value that no page has, so a purse that opened nothing can't be mistaken for one
    // that opened a page.
    int purse = -1;
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::PayMoneyViewPage,
        brask::uikit::DataListener([&](const Any& page) { purse = page.As<int>(); }));
    Tap(Giving + "Purse");
    EXPECT_EQ(purse, PayMoneyController::Coins) << "they are what it costs";
    // Held during the tap and let go right after it. The form closes, one gift was sent, and the
    // count goes from 16 to 15.
    Answer("sendGiftsWishGoods", "");
    Tap(Giving + "Give");
    Answer("sendGiftsWishGoods", R"({"code": "0", "cjb": 5})");
    Await([] { return !IsThere(Giving + "Give"); });
    EXPECT_EQ(Asked("sendGiftsWishGoods").size(), 1u);
    EXPECT_EQ(TextAt(Wishes + "Thought/Count"), "15 things");
}

// Pages begin with 0, and a wish that was fulfilled moves the later ones up.
TEST_F(CartTest, MoreWishesComeAsOneScrolls) {
    auto list = [](int first, int count) {
        Json rows = Json::Array();
        for (int i = first; i < first + count; ++i)
            rows.Append(Thing("wish" + ToText(i), 5, 0));
        return Reply("wish_list", Json::Object({{"total", 20}, {"list", rows}}));
    };
    Answer("userInfo", R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Theo"}})");
    // Of 20 wishes the first 15 are loaded. With nothing given, the rest are on page 1. Once wish3
    // is given, wish15 has moved up onto page 0, and asking for page 1 would skip it, so page 0 is
    // asked for again.
    for (auto [isOneGiven, page] : {std::pair(false, "page=1&"), {true, "page=0&"}}) {
        Answer("giftsWishList", list(0, 15));
        SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, std::string("9"));
        Await([] { return IsThere(Wishes + "Dream"); });
        Run(0.3);
        // Opening the list has asked already, and so has the earlier round. Counting from here
        // tells the request that scrolling causes from those.
        const auto before = Asked("giftsWishList").size();
        if (isOneGiven)
            SendMessage(GameCustomEvent::ON_WISHLIST_FRESH, std::string("wish3"));
        Answer("giftsWishList", list(isOneGiven ? 4 : 15, isOneGiven ? 15 : 5));
        auto rows = At(Wishes + "Sheet/List")->Get<engine::ListView>();
        rows->MoveTo(rows->Count() - 1);
        Await([&] { return Asked("giftsWishList").size() > before; });
        // The added "&" lets the number match when it stands last in the form, and keeps "page=1&"
        // from matching a page 10.
        EXPECT_TRUE((Asked("giftsWishList").back() + "&").contains(page))
            << Asked("giftsWishList").back();
        Await([&] { return rows->Count() >= 9; });
        SendMessage(GameCustomEvent::ON_WISHLIST_CLOSE);
        Run(0.3);
    }
}

// The user takes the wish off on its own page, which lies over the list.
TEST_F(CartTest, WhatOneNoLongerWishesForLeavesOnesOwnList) {
    Json scarf = Thing("scarf", 5, 0).Set("goods_type_id", "1");
    const Json wishes = Json::Array({Thing("lamp", 5, 0), Thing("hat", 5, 0), scarf});
    Answer("giftsWishList", Reply("wish_list", Json::Object({{"total", 3}, {"list", wishes}})));
    SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, OwnId());
    Await([] { return IsThere(Wishes + "Dream"); });
    // A refused change must leave the list as it was, with its three things, and tell both the
    // user and the caller.
    Answer("cancelGiftsWish", R"({"code": "404"})");
    AllowErrors("code:404");
    int refused = 0;
    // Counts the refusals alone, so after the second try, which succeeds, it must still be 1.
    Callback<bool> heard = [&](bool isDone) { refused += !isDone; };
    ShopProxy::SetWish("lamp", false, heard);
    Await([&] { return refused == 1; });
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work");
    EXPECT_EQ(TextAt(Wishes + "Thought/Count"), "3 things");
    Answer("cancelGiftsWish", R"({"code": "0"})");
    ShopProxy::SetWish("lamp", false, heard);
    Await([] { return TextAt(Wishes + "Thought/Count") == "2 things"; });
    EXPECT_EQ(refused, 1);
    // Goes by the model alone, without asking the server, and the count has changed by the very
    // next line.
    ShopModel::Instance()->TakeOwned({engine::FromJson<GoodBase>(scarf.Set("haved", 1))});
    EXPECT_EQ(TextAt(Wishes + "Thought/Count"), "1 thing") << "a friend gave it";
    Answer("giftsWishList",
           Reply("wish_list", Json::Object({{"total", 0}, {"list", Json::Array()}})));
    // Buying a thing oneself makes the list ask again. The server has nothing left by then, so the
    // empty page appears.
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"hat"});
    Await([] { return IsThere(Wishes + "Sheet/Nothing"); });
}

// For instance while there was no link. Of lamps one can have more, so having one says nothing.
TEST_F(CartTest, AWishThatWasFulfilledUnheardLeavesOnesOwnList) {
    Json lamp = Thing("lamp", 5, 0), sofa = Thing("sofa", 5, 0);
    Answer("giftsWishList",
           Reply("wish_list", Json::Object({{"total", 2}, {"list", Json::Array({lamp, sofa})}})));
    SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, OwnId());
    Await([] { return IsThere(Wishes + "Dream"); });
    // The sofa still has its wish mark and the lamp has none. That missing mark takes the lamp off
    // the list, and neither row says anything about being owned.
    Answer("shopGoodsCart", Reply("goods_list", Json::Array({lamp, sofa.Set("wish", 1)})));
    Watcher::Dispatch(ShopModel::PricesChanged);
    Await([] { return TextAt(Wishes + "Thought/Count") == "1 thing"; });
}

// They have another body now, and no longer want what they wished for.
TEST_F(CartTest, AWishForTheOtherBodyHasItsPage) {
    // The fixture doesn't set up this controller, and without it the click below would have no
    // page to open.
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ShopDetailController,
                                                 EnumName(EnumUIController::ShopDetailController));
    const Json kilt = Thing("kilt", 5, 0, "1");
    Answer("giftsWishList",
           Reply("wish_list", Json::Object({{"total", 1}, {"list", Json::Array({kilt})}})));
    Answer("shopGoodsInfo", Reply("goods_info", kilt));
    SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, OwnId());
    Await([] { return IsThere("item(Clone)"); });
    Node::FindInWorld("item(Clone)")->Child(0)->Get<engine::Button>()->Click();
    Await([] { return IsThere("UIShopDetail"); });
}

// Somebody else was faster, or the shop has no more of it.
TEST_F(CartTest, AWishThatCantBeGivenAnyMore) {
    Answer("userInfo", R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Theo"}})");
    auto wishes = [](const Json& rows) {
        return Reply("wish_list", Json::Object({{"total", int(rows.Size())}, {"list", rows}}));
    };
    const auto wish = TheosWish("lamp");
    // In the first round the price arrives and the gift is refused; in the second the thing's own
    // data is refused. Both end with the form closed.
    for (bool isSold : {true, false}) {
        Answer("giftsWishList", wishes(Json::Array({Thing("lamp", 5, 0)})));
        Answer("shopGoodsInfo",
               isSold ? Reply("goods_info", Thing("lamp", 5, 0)) : R"({"code": "404"})");
        Answer("sendGiftsWishGoods", R"({"code": "404"})");
        SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, std::string("9"));
        Await([] { return IsThere(Wishes + "Dream"); });
        ExpectError("404");
        SendMessage(GameCustomEvent::ON_SENDTOOTHER_OPEN, wish);
        if (isSold) {
            Await([] { return At(Giving + "Give")->Get<engine::Button>()->IsInteractable(); });
            // Set after the form is ready but before the tap, so that the list asked for after the
            // refusal comes back empty.
            Answer("giftsWishList", wishes(Json::Array()));
            Tap(Giving + "Give");
            Await([] { return IsThere(Wishes + "Sheet/Nothing"); });
            EXPECT_FALSE(IsThere(Giving + "Give"));
        } else {
            ExpectError("404"); // it is asked for twice
            Await([] { return !IsThere(Giving + "Give"); });
        }
        SendMessage(GameCustomEvent::ON_WISHLIST_CLOSE);
        Run(0.3);
    }
}

// A server in trouble for a moment doesn't take a thing off the shelves.
TEST_F(CartTest, OneNoLeavesAWishForSale) {
    Answer("userInfo", R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Theo"}})");
    Answer("shopGoodsInfo", R"({"code": "7"})");
    ExpectError("code:7");
    const auto wish = TheosWish("lamp");
    SendMessage(GameCustomEvent::ON_SENDTOOTHER_OPEN, wish);
    Await([this] { return !Asked("shopGoodsInfo").empty(); });
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Answer("shopGoodsInfo", Reply("goods_info", Thing("lamp", 5, 0)));
    // Nothing is tapped between the refusal and this, so the form has to ask again by itself. It
    // takes a second refusal to close it.
    Await([] { return At(Giving + "Give")->Get<engine::Button>()->IsInteractable(); });
}

TEST_F(CartTest, WordsForAWishStayUntilItIsGiven) {
    Answer("userInfo", R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Theo"}})");
    Answer("shopGoodsInfo", Reply("goods_info", Thing("lamp", 5, 0)));
    Answer("sendGiftsWishGoods", R"({"code": "7"})");
    AllowErrors("code:7");
    const auto wish = TheosWish("lamp");
    // Opens the form anew each time and returns its field. The field must be fetched again after
    // the form has closed, which is why this is called before each look at the words.
    auto words = [&] {
        SendMessage(GameCustomEvent::ON_SENDTOOTHER_OPEN, wish);
        Await([] { return At(Giving + "Give")->Get<engine::Button>()->IsInteractable(); });
        Run(0.5); // a quick next tap would count as the second one of two
        return At(Giving + "Words")->Get<engine::InputField>();
    };
    words()->SetText("For dark evenings");
    Tap(Giving + "Give");
    Await([] { return !IsThere(Giving + "Give"); });
    // The gift was refused and the form closed, yet the words are there on reopening. After the
    // yes below they must be gone, so that they don't go along with the next gift.
    EXPECT_EQ(words()->Text(), "For dark evenings");
    Answer("sendGiftsWishGoods", R"({"code": "0", "cjb": 5})");
    Tap(Giving + "Give");
    Await([] { return !IsThere(Giving + "Give"); });
    EXPECT_EQ(words()->Text(), "");
}

TEST_F(CartTest, AfterALostAnswerTheListTellsWhetherTheWishIsFulfilled) {
    auto goods = Thing("lamp", 5, 0);
    auto wishes = [](const Json& rows) {
        return Reply("wish_list", Json::Object({{"total", int(rows.Size())}, {"list", rows}}));
    };
    Answer("userInfo", R"({"code": "0", "user_info": {"user_id": "9", "nickname": "Theo"}})");
    Answer("giftsWishList", wishes(Json::Array({goods})));
    Answer("shopGoodsInfo", Reply("goods_info", goods));
    Answer("sendGiftsWishGoods", "-");
    SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, std::string("9"));
    Await([] { return IsThere(Wishes + "Dream"); });
    Run(0.3);
    Tap(Wishes + "Sheet/List/Viewport/Content/item(Clone)/1");
    Await([] { return At(Giving + "Give")->Get<engine::Button>()->IsInteractable(); });
    // The cut-off answer leaves open whether the gift was made. The list is asked and no longer
    // has the lamp, so the form closes as after a success and doesn't send the gift a second time.
    Answer("giftsWishList", wishes(Json::Array()));
    ExpectError("sendGiftsWishGoods");
    Tap(Giving + "Give");
    Await([] { return IsThere(Wishes + "Sheet/Nothing"); });
    EXPECT_FALSE(IsThere(Giving + "Give"));
    EXPECT_EQ(Asked("sendGiftsWishGoods").size(), 1u);
}

// Uses the form by itself, built from its template. The tap and the direct call come without a
// frame between them, and one order may result.
TEST_F(CartTest, APieceOfFurnitureIsBoughtOnce) {
    auto form = engine::BuildTemplate("UI/Editor/BuyItem", At("UGUI/UILayerPop"));
    auto piece = Create<ElementData>();
    piece->element_id = "sofa";
    piece->element_jb = "30";
    form->Get<buyitemview>()->ShowElement(piece);
    int refreshed = 0;
    Callback<> refresh = [&] { ++refreshed; };
    Watcher::On(MoxEventType::RefreshDecorateList, refresh);
    Run(0.3);
    Tap(form->FindDeep("Buy"));
    form->Get<buyitemview>()->OnClickBuyItem(); // tapped with the other thumb, too
    AwaitAnswers();
    EXPECT_FALSE(form->IsActive());
    EXPECT_EQ(Asked("sceneElementBuy").size(), 1u);
    // The first purchase may have refreshed the list too. From here on the count belongs to the
    // second one.
    refreshed = 0;

    Answer("sceneElementBuy", "-"); // it may have been a yes: the list tells
    ExpectError("sceneElementBuy");
    form->Get<buyitemview>()->OpenForm();
    form->Get<buyitemview>()->ShowElement(piece);
    form->Get<buyitemview>()->OnClickBuyItem();
    Await([&] { return refreshed == 1; });
    // The callback refers to a local counter, so it must be taken off before the test returns.
    Watcher::Off(MoxEventType::RefreshDecorateList, refresh);
}

TEST_F(CartTest, TheMoneyAtAPagesTopCounts) {
    auto bar = engine::BuildTemplate("components/money-bar", At("UGUI/UILayerPop"));
    auto text = [&](const char* money) {
        return bar->Find(money)->GetBelow<engine::Label>()->Text();
    };
    Run(0.1);
    EXPECT_EQ(text("Coins"), "50");
    // The amounts are changes and not new totals: 50 + 2450 = 2500 coins, and the 10 diamonds
    // stay. The figure climbs, so it is short of its goal after 0.2 seconds and has reached it
    // half a second later.
    MainAccountData::Instance()->CalculateMoney(2450, 0);
    Run(0.2);
    EXPECT_NE(text("Coins"), "2,500");
    Run(0.5);
    EXPECT_EQ(text("Coins"), "2,500");
    EXPECT_EQ(text("Diamonds"), "10");
}
