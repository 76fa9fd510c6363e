// The shop at the local server: what it shows is what was asked for last, all of it can be reached, and what is tried on
// is what gets bought.
#include "commerce/preview/GoodsLook.h"
#include "commerce/preview/ShopPreview.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopControl.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopGoodItem.h"
#include "commerce/shop/ShopLook.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/shop/ShopTwoControl.h"
#include "commerce/shop/ShopView.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "proto/records/RewardData.h"
#include "proto/records/RoomData.h"
#include "scene/document/CustomScenesData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/HiddenPages.h"

using brask::uikit::Emvc;

namespace {

// Each path is built from the ones before it in this one declaration, so their order matters. A
// part that moves in the page's tree is corrected here once, though Shelves and Goods reach into
// the lists' content and depend on those nodes as well.
const std::string Page = "UGUI/UILayerPop/ShopView/UIShop/", Centre = Page + "Sheet/Centre/",
                  Shelves = Centre + "Main/Shelves/List/Viewport/Content/Rows",
                  Kind = Centre + "UIShopTwo/", Goods = Kind + "Goods/List";

// GoogleTest makes a new fixture for each test, so each one starts with its own server, guest and
// account.
class ShopPageTest : public UiRoots {
protected:
    // The members below are built before this body runs, so the server can already be asked for
    // its addresses here. The account and the controllers have to be in place before a test sends
    // its first message.
    ShopPageTest() {
        // ThePreviewSellsASecondPlantAndFollowsPricesQuietly looks for this node's mask, so it has
        // to exist even where nothing shows it.
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        *PROTOCOLS::URL = server.Api();
        // The account takes over this guest's token and id, so what a test asks through self is
        // done for the same user as what the client asks. That is how tests change things on the
        // server behind the client's back.
        self = Create<Guest>(server.Api(), "Juno");
        auto account = MainAccountData::Instance() = Create<MainAccountData>();
        account->token = self->token;
        account->cdn_url = server.Web() + "/content";
        account->userBase->user_id = self->id;
        account->userMould = Create<MainAccountData::_UserMould>();
        account->userMould->mould_gender = 2;
        // The third controller is there for AnOfferComesUpNowAndThen, the others for the shop's
        // two pages.
        for (auto id : {EnumUIController::ShopController, EnumUIController::ShopTwoControl,
                        EnumUIController::TimeActivityControl})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // The first short run lets what was just tapped or sent start its requests, since otherwise
    // the wait could end before there were any. The last one lets the answers reach the page. A
    // request that starts during that last run isn't waited for, which is why some tests call this
    // twice in a row.
    static void AwaitAnswers() {
        Run(0.1);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }
    static void OpenShop() {
        SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
        AwaitAnswers();
    }
    // Pays on the server first and only then changes the client's own account, so that whatever
    // the client asks for because of the change is already answered with the new prices.
    void BecomeVip() {
        const Json order =
            self->Ask("payment/paymentOrder", {{"charge_id", "vip_30"}, {"charge_num", "1"}});
        self->Ask("payment/paymentPaid",
                  {{"cpOrderId", order["order_data"]["cpOrderId"].AsText()}});
        MainAccountData::Instance()->userBase->UpdataVIPInfo(1, -1, 0);
    }
    static void OpenKind(const std::string& place) {
        SendMessage(GameCustomEvent::Open_ShopTwoView, place);
        AwaitAnswers();
    }
    static std::string FirstShelf() {
        auto row = At(Shelves)->Get<engine::ListView>()->Row(0);
        return row->ThisNode().Find("Head/Title")->Get<engine::Label>()->Text();
    }
    static std::string Chips() { // the first two kinds
        auto chips = At(Kind + "TypeTwoList/Viewport/Content");
        std::string texts;
        for (int i : {1, 2}) // child 0 is the template
            texts += chips->Child(i)->GetBelow<engine::Label>()->Text() + ",";
        return texts;
    }
    // Cells are named by number inside a copied row, and 1 is the first. The path names no
    // particular row, so this is meant for low numbers.
    static Ref<Node> Cell(int number) {
        return At(Goods + "/Viewport/Content/item(Clone)/" + ToText(number));
    }
    static std::string NameIn(int number) {
        return Cell(number)->Find("About/Name")->Get<engine::Label>()->Text();
    }

    // The server takes the lines of an order as text, so the one line is put into a JSON array and
    // written out.
    static std::string Order(const std::string& id) {
        return Json::Array({engine::ToJson(GoodsOrder::Of(id)[0])}).Write();
    }
    // Each buyer is another user with an order of their own, and none of it goes through the
    // client. Its lists stay as they were until something makes it ask again.
    void SellOut(const std::string& id) { // buys all of them: there are five at most
        for (const char* other : {"Ada", "Ben", "Cleo", "Dora", "Ella"})
            Create<Guest>(server.Api(), other)
                ->Ask("shop/shopGoodsBuy", {{"goods_list", Order(id)}});
    }

    // Declared before the guest, so it is there first and goes last.
    LocalServer server;
    Ref<Guest> self;
};

// Makes goods by hand, without asking the server. The slot goes into element_sub_type_id, which
// decides what takes the place of what in a look. Prices are text, as in the records that the
// server sends.
Shared<GoodBase> Garment(const std::string& id, VantaClient::ClothType slot, int coins,
                         int diamonds = 0) {
    auto goods = Create<GoodBase>();
    goods->goods_id = id;
    goods->goods_jb = ToText(coins);
    goods->goods_zs = ToText(diamonds);
    goods->element = Create<ElementData>();
    goods->element->element_type_id = "4";
    goods->element->element_sub_type_id = ToText(int(slot));
    return goods;
}

} // namespace

// The first title's rows are held back while another title is tapped, so the older answer arrives
// last and must not replace the newer rows.
TEST_F(ShopPageTest, WhatComesLateForATitleThatWasLeftIsNotShown) {
    // With times=1 just the first request is slowed down, so the one for title2 overtakes it.
    server.Make("shop/shopTab", "delay=1&times=1");
    SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    Await([] { return bool(Node::FindInWorld("title2")); });
    Tap("title2");
    Await([] { return bool(Node::FindInWorld(Shelves + "/item(Clone)")); });
    // Read while the slow answer is still on its way, to be compared once it has come.
    std::string furniture = FirstShelf();
    AwaitAnswers();
    EXPECT_EQ(FirstShelf(), furniture);
    Tap("title0");
    AwaitAnswers();
    EXPECT_NE(FirstShelf(), furniture);
    // Both are switched on with no frame between them, so two requests are under way at once. The
    // later title has to win, and the earlier one must not stay lit.
    for (const char* title : {"title1", "title2"}) // tapped by two fingers
        At(title)->Get<engine::Toggle>()->SetOn(true);
    AwaitAnswers();
    EXPECT_EQ(FirstShelf(), furniture);
    EXPECT_FALSE(At("title1")->Get<engine::Toggle>()->IsOn());
}

TEST_F(ShopPageTest, AFilterThatComesAfterOneLeftOpensNoMore) {
    OpenShop();
    server.Make("shop/shopGoodsCondition", "delay=1&times=1");
    Tap("filterBtn");
    // The shop closes while the filter's answer is still held back. OpenShop then waits until
    // nothing is under way, so the late answer has come by the time of the check.
    SendMessage(GameCustomEvent::CLOSE_SHOP_VIEW, true);
    OpenShop();
    EXPECT_FALSE(Node::FindInWorld(Page + "Filter"));

    // A refusal must open nothing, but it mustn't leave the button waiting for an answer either:
    // the next tap has to ask again.
    server.Make("shop/shopGoodsCondition", "refuse=7&times=1");
    AllowErrors("Http request complete");
    Tap("filterBtn");
    AwaitAnswers();
    EXPECT_FALSE(Node::FindInWorld(Page + "Filter"));
    Tap("filterBtn");
    AwaitAnswers();
    EXPECT_TRUE(Node::FindInWorld(Page + "Filter"));
}

// Titles and rows fail together, but there is just one place to tap, among the rows. That tap has
// to bring back both.
TEST_F(ShopPageTest, WhoTriesAgainAfterAFailureGetsTheWholePage) {
    server.Make("shop/shopTitle", "refuse=7&times=1");
    server.Make("shop/shopTab", "refuse=7&times=1");
    AllowErrors("Http request complete");
    OpenShop();
    EXPECT_FALSE(Node::FindInWorld("title2"));
    Tap(Shelves + "/more(Clone)/Failed");
    AwaitAnswers();
    EXPECT_TRUE(Node::FindInWorld("title2"));
    EXPECT_FALSE(FirstShelf().empty());
}

// Here the rows arrive, so there is no failed entry to tap, and the page has to ask for its titles
// again without help.
TEST_F(ShopPageTest, RefusedTitlesComeByThemselves) {
    server.Make("shop/shopTitle", "refuse=7&times=1&delay=0.3");
    AllowErrors("Http request complete");
    OpenShop(); // the shop's rows come before its titles
    Await([] { return bool(Node::FindInWorld("title2")); });
}

TEST_F(ShopPageTest, EveryKindHasItsOwnNeighboursAndAllOfItsGoods) {
    OpenShop();
    OpenKind("1_2_0_1");
    std::string clothes = Chips();
    Tap(Page + "Top/Back");
    OpenKind("2_1_0_1");
    EXPECT_NE(Chips(), clothes);
    Tap(Page + "Top/Back");

    OpenKind("0_0_0_1"); // a kind with everything, in more than one page
    auto list = At(Goods)->Get<engine::ListView>();
    // Reaching the last row makes the list ask for its next page. When that is refused, the count
    // has to stay as it is, and a tap on the failed entry asks for the same page again.
    int first = list->Count();
    server.Make("shop/shopGoodsList", "refuse=7&times=1");
    AllowErrors("shopGoodsList");
    AllowErrors("Http request complete");
    list->MoveTo(first - 1);
    AwaitAnswers();
    EXPECT_EQ(list->Count(), first);
    Tap(Goods + "/Viewport/Content/more(Clone)/Failed");
    AwaitAnswers();
    EXPECT_GT(list->Count(), first);
}

TEST_F(ShopPageTest, AKindThatComesWhileThePageIsHiddenIsThereAfterwards) {
    OpenShop();
    server.Make("shop/shopGoodsTab", "delay=0.3");
    // Sent directly, because OpenKind would wait for the answer. After 0.1 of the 0.3 the request
    // is still open, so the answer arrives while the page is hidden.
    SendMessage(GameCustomEvent::Open_ShopTwoView, std::string("1_2_0_1"));
    Run(0.1); // asked for by now
    HiddenPages below;
    below.Hide();
    AwaitAnswers();
    below.Show();
    AwaitAnswers();
    EXPECT_NE(NameIn(1), "");
}

TEST_F(ShopPageTest, WhatWasFoundIsShownAndBackLeadsToTheQuestion) {
    OpenShop();
    Tap("searchBtn");
    auto input = At(Page + "Search/Input")->Get<engine::InputField>();
    // The field is still empty, so this must neither ask for anything nor leave the shelves.
    Tap(Page + "Search/Go");
    EXPECT_TRUE(At(Shelves)) << "there is nothing to look for";
    input->SetText("crown");
    input->submitted(input->Text()); // sent by the keyboard
    AwaitAnswers();
    EXPECT_EQ(NameIn(1), "Golden crown");
    // Back from what was found leads to the search page with its words kept, and it takes a second
    // Back to leave that. Back from a filtered list, further down, leads straight to the shelves.
    Tap(Page + "Top/Back");
    EXPECT_EQ(input->Text(), "crown");
    Run(0.4); // otherwise two quick taps count as one
    Tap(Page + "Search/Back");

    Tap("filterBtn");
    AwaitAnswers();
    Tap("Highest price");
    Tap("Hats");
    Tap("Confirm");
    AwaitAnswers();
    EXPECT_EQ(NameIn(1), "Snowball hat");
    Tap(Page + "Top/Back");
    EXPECT_FALSE(Node::FindInWorld(Page + "Filter"));
    EXPECT_TRUE(At(Shelves));
}

TEST_F(ShopPageTest, WhoeverAsksForAPartOfTheShopGetsIt) {
    using VantaClient::ShopControl;
    ShopControl::ChangeTitle(GoodBase::SceneElement); // no shop is open
    AwaitAnswers();
    EXPECT_EQ(ShopModel::Instance()->curTitle, "2");
    ShopControl::OpenSub(ShopController::Sub::Recommended);
    AwaitAnswers();
    EXPECT_FALSE(NameIn(1).empty());

    Shared<GoodDetail> hat;
    // The first wait lets the change before it be answered, as the details might otherwise still
    // tell the old state. The second one keeps the callback's reference to hat valid until it was
    // called.
    auto ask = [&] {
        AwaitAnswers();
        Callback<Shared<GoodDetail>> known = [&](const auto& goods) { hat = goods; };
        ShopProxy::ShopGoodsInfo("hat002", known);
        AwaitAnswers();
    };
    ShopControl::SwitchCollect("hat002");
    ask();
    EXPECT_EQ(hat->collect, 1);
    ShopControl::SwitchCollect("hat002");
    ask();
    EXPECT_EQ(hat->collect, 0);
    // The preview puts the hat on, and closing the view takes everything off again.
    ShopControl::OpenShopCartPreview(hat);
    EXPECT_TRUE(ShopLook::Instance()->Has("hat002"));
    ShopControl::OnViewClose();
    EXPECT_TRUE(ShopLook::Instance()->Worn().empty());
    // The record in hat was fetched before this purchase, so Owns can't go by that record alone
    // and has to know of the purchase as well.
    ShopControl::BuyGoods(GoodsOrder::Of("hat002"));
    AwaitAnswers();
    EXPECT_TRUE(ShopModel::Instance()->Owns(*hat)) << "it was told of before";
    // These records are made after the purchase and say themselves whether the user has it. Owns
    // follows them, even where that goes against the purchase it remembers.
    for (bool has : {true, false}) { // a hat, or a chair of which one can have more
        auto told = Create<GoodBase>();
        told->goods_id = "hat002";
        told->haved = int(has);
        EXPECT_EQ(ShopModel::Instance()->Owns(*told), has) << "the server knows";
    }
}

TEST_F(ShopPageTest, OnlyWhatOneNeedsOnceIsTheirsOnceBought) {
    OpenShop();
    List<Shared<GoodBase>> told;
    Callback<List<Shared<GoodBase>>> keep = [&](const auto& goods) { told = goods; };
    // These records are kept from before the purchases, so the checks at the end show what Owns
    // has learnt since.
    ShopProxy::AskAgain(std::vector<std::string>{"2", "7"}, keep); // a plant and a tandem
    AwaitAnswers();
    ASSERT_EQ(told.size(), 2);
    for (const char* goods : {"2", "7"}) {
        VantaClient::ShopControl::BuyGoods(GoodsOrder::Of(goods));
        AwaitAnswers();
    }
    AwaitAnswers(); // the shelves ask about them
    ShopProxy::ShopGoodsListByGoodsids("2,7", {});
    AwaitAnswers();
    EXPECT_FALSE(ShopModel::Instance()->Owns(*told[0])) << "there may be two";
    EXPECT_TRUE(ShopModel::Instance()->Owns(*told[1]));
}

TEST_F(ShopPageTest, AStarShowsWhatTheServerHas) {
    OpenShop();
    // The second wait is for what is asked once the first answer is there.
    auto isCollected = [](const char* id) {
        ShopController::SwitchCollect(id);
        AwaitAnswers();
        AwaitAnswers();
        return ShopModel::Instance()->IsCollected(id);
    };
    // The client still takes the hat for not collected, so its switch means to collect it. It has
    // to end up collected, though the server had it already and a plain switch there would take it
    // off.
    self->Ask("shop/shopGoodsCollect", {{"goods_id", "hat002"}}); // done on another phone
    EXPECT_TRUE(isCollected("hat002"));
    EXPECT_FALSE(isCollected("hat002"));
    // The server carries the request out but its answer gets lost, so the client has to find out
    // what became of it.
    server.Make("shop/shopGoodsCollect", "lose=1&times=1");
    AllowErrors("shopGoodsCollect");
    EXPECT_TRUE(isCollected("hat003")) << "it was done all the same";
}

TEST_F(ShopPageTest, TheWayBackLeadsToTheSamePlace) {
    OpenShop();
    auto page = At(Centre + "Main/Shelves/List")->Get<engine::ScrollView>();
    // Looked up anew each time, since scrolling can give the first row another node.
    auto firstRow = [] {
        return At(Shelves)
            ->Get<engine::ListView>()
            ->Row(0)
            ->ThisNode()
            .GetBelow<engine::ScrollView>();
    };
    // Half of the way, and more than 100, so that a row put back to its start can't pass for one
    // that kept its place.
    const float along = firstRow()->Room().x / 2;
    ASSERT_GT(along, 100);
    firstRow()->SetOffset({along, 0});
    // Goes down to the end of the page and back up to its top.
    for (float down : {page->Room().y, 0.f}) { // the row's nodes show other kinds meanwhile
        page->SetOffset({0, down});
        AwaitAnswers();
    }
    EXPECT_EQ(firstRow()->Offset().x, along);

    OpenKind("1_2_0_1");
    Tap(Page + "Top/Back");
    EXPECT_TRUE(At(Shelves));
}

TEST_F(ShopPageTest, WhatSellsOutLeavesTheListAndTheRestStays) {
    OpenShop();
    OpenKind("0_0_0_1");
    auto scroll = At(Goods)->Get<engine::ScrollView>();
    // The text is a number and a word, such as "12 things", and stoi stops after the number.
    auto sum = [] { return std::stoi(TextAt(Kind + "Head/sum")); };
    // Halfway down, so that a list that starts again from the top would be noticed.
    scroll->SetOffset({0, scroll->Room().y / 2});
    AwaitAnswers();
    const Vector2 place = scroll->Offset();
    const int before = sum();
    ASSERT_GT(place.y, 100);
    SellOut("hat002");
    // The client hears nothing of the other buyers. This message makes it ask again, after which
    // the sum has gone down by one and the place is the same.
    Watcher::Dispatch(ShopModel::PricesChanged);
    AwaitAnswers();
    EXPECT_EQ(scroll->Offset(), place);
    EXPECT_EQ(sum(), before - 1);
}

TEST_F(ShopPageTest, WhatIsNoLongerOnSaleLeavesNoGap) {
    OpenShop();
    ShopController::OpenSub("Star cap");
    AwaitAnswers();
    ASSERT_EQ(TextAt(Kind + "Head/sum"), "1 thing");
    SellOut("hat002"); // the server doesn't list it any more, either
    auto goods = Garment("hat002", VantaClient::ClothType::Toushi, 10);
    // The sale ends one second from now, so the goods run out while their cell is on show. Nobody
    // taps anything: the cell's own end has to take them out of the list and out of the sum.
    goods->goods_sell_edate = MainAccountData::Instance()->ServerTime() + 1;
    Cell(1)->Get<ShopGoodItem>()->LoadData(goods);
    Await([] { return At(Goods)->Get<engine::ListView>()->Count() == 0; });
    EXPECT_EQ(TextAt(Kind + "Head/sum"), "0 things");
}

TEST_F(ShopPageTest, AnEmptyAnswerTakesOffNothing) {
    auto look = ShopLook::Instance();
    // This server knows neither of them.
    look->Wear(Garment("cap", VantaClient::ClothType::Toushi, 10));
    look->Wear(Garment("boots", VantaClient::ClothType::Xiezi, 10));
    // This makes the client ask about what is worn. Goods missing from the answer aren't taken for
    // sold out.
    Watcher::Dispatch(ShopModel::PricesChanged);
    AwaitAnswers();
    EXPECT_EQ(look->Worn().size(), 2);
}

TEST_F(ShopPageTest, WhoBecomesVipReadsWhatVipsPay) {
    OpenShop();
    auto price = [] {
        auto row = At(Shelves)->Get<engine::ListView>()->Row(0);
        auto cell = row->ThisNode().GetBelow<ShopGoodItem>();
        return cell->ThisNode().Find("About/Price/Now")->Get<engine::Label>()->Text();
    };
    const auto dress = ShopModel::Instance()->TabShopList[0]->goods_list[0];
    ShopLook::Instance()->Wear(dress);
    // Kept as a number, since the goods themselves may get the new price later.
    const int full = dress->Price();
    server.Make("shop/shopGoodsRecommend", "delay=1&times=1");
    BecomeVip();
    // The new shelf is held back for longer than this, so the old goods and their price have to be
    // still there.
    Run(0.3);
    EXPECT_EQ(price(), ToText(full)) << "the goods stay meanwhile";
    AwaitAnswers();
    // Just the dress is worn, so the look's cost is its new price. The shelf and the look have to
    // agree on it.
    const int less = ShopLook::Instance()->Cost().coins;
    EXPECT_LT(less, full);
    EXPECT_EQ(price(), ToText(less));
}

TEST_F(ShopPageTest, AnOlderAnswerBringsNoOlderPrices) {
    // The answer tells how things were when it was asked for, but comes late. The user becomes a
    // VIP in between, so it carries the older prices.
    server.Make("shop/shopGoodsRecommend", "late=1&times=1");
    SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    const auto& shelves = ShopModel::Instance()->TabShopList;
    // OpenShop would wait for the late answer. This waits just until the shelf has been asked for.
    Await([&] { return !shelves.empty() && shelves[0]->goods == GoodsType::Coming; });
    Run(0.3);
    BecomeVip();
    AwaitAnswers();
    // Asked for now and for the same user, so this is the price that the shelf has to end up with.
    const Json now = self->Ask("shop/shopGoodsRecommend")["goods_list"][0];
    EXPECT_EQ(shelves[0]->goods_list[0]->Price(), engine::FromJson<GoodBase>(now)->Price());

    server.Make("shop/shopGoodsList", "late=1&times=1");
    ShopController::OpenSub("Star cap");
    Run(0.3);
    // The page is left while its list is on its way and the hat sells out after that. The late
    // list must not be kept and shown when the same words are looked up again.
    Tap(Page + "Top/Back");
    SellOut("hat002");
    Watcher::Dispatch(ShopModel::PricesChanged);
    AwaitAnswers();
    ShopController::OpenSub("Star cap");
    AwaitAnswers();
    EXPECT_EQ(TextAt(Kind + "Head/sum"), "0 things")
        << "it was there when the first list was asked for";
}

TEST_F(ShopPageTest, WhatWasSoldOutMeanwhileIsListedNoMore) {
    OpenShop();
    // Two ways for the client to learn that something is gone: an order that is refused, which
    // brings the expected error, and a look into the cart.
    auto buy = [](const std::string& id) { GoodsOrder::Send(GoodsOrder::Of(id), {}, {}); };
    auto lookIntoCart = [](const std::string& id) {
        ShopModel::Instance()->AddShopCartGoods(id);
        ShopController::Instance()->OpenShopCart({}, {}, {});
        AwaitAnswers();
        Tap("UGUI/UILayerPop/ShopCartView/UIShopCart/Top/Back");
    };
    ExpectError("There aren't so many left");
    for (const auto& [name, id, learn] :
         {std::tuple("Melon dress", "fe_dr026", Callback<std::string>(buy)),
          {"Star cap", "hat002", Callback<std::string>(lookIntoCart)}}) {
        auto rows = [] { return At(Goods)->Get<engine::ListView>()->Count(); };
        auto find = [=] {
            ShopController::OpenSub(name);
            AwaitAnswers();
            return rows();
        };
        ASSERT_EQ(find(), 1) << name;
        // The worn record comes from the server and from before the sale, so it has to be the news
        // from learn that takes it off.
        ShopLook::Instance()->Wear(engine::FromJson<GoodBase>(
            self->Ask("shop/shopGoodsCart", {{"goods_list", Order(id)}})["goods_list"][0]));
        SellOut(id);
        learn(id);
        // The open list and the look both have to let go of it, and a new search mustn't bring it
        // back.
        Await([=] { return rows() == 0; });
        Await([] { return ShopLook::Instance()->Worn().empty(); });
        EXPECT_EQ(find(), 0) << name;
    }
}

// The client isn't told of it.
TEST_F(ShopPageTest, WhatOthersBoughtIsListedNoMoreOnceTheShopOpensAgain) {
    // The first round sees the hat and then sells it out, and the second one has to see it gone.
    // The two taps on Back leave the list and then the shop, so each round opens it anew.
    for (const char* sum : {"1 thing", "0 things"}) {
        OpenShop();
        ShopController::OpenSub("Star cap");
        AwaitAnswers();
        EXPECT_EQ(TextAt(Kind + "Head/sum"), sum);
        Tap(Page + "Top/Back");
        Tap(Page + "Top/Back");
        SellOut("hat002");
    }
}

TEST_F(ShopPageTest, WhatOneWinsIsNotForSale) {
    OpenShop();
    // Read from the model each time, because new answers may replace the goods in it.
    auto first = [] { return ShopModel::Instance()->TabShopList[0]->goods_list[0]; };
    ASSERT_FALSE(ShopModel::Instance()->Owns(*first()));
    const auto lines = GoodsOrder::Of(first()->goods_id);
    // The server gives the goods to the user without the client knowing, as it would for a prize.
    // The reward below then makes the client ask again what the user has.
    self->Ask("shop/shopGoodsBuy",
              {{"goods_list", Json::Array({engine::ToJson(lines[0])}).Write()}});
    auto reward = Create<RewardData>();
    // This reward doesn't name its goods.
    reward->reward_element.push_back(Create<RewardElementData>());
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    AwaitAnswers();
    EXPECT_TRUE(ShopModel::Instance()->Owns(*first()));
}

TEST_F(ShopPageTest, ThePreviewSellsASecondPlantAndFollowsPricesQuietly) {
    OpenShop();
    OpenKind("2_0_0_1");
    // The user has one plant by now, and the cart button has to be there all the same, as one can
    // have more of them.
    self->Ask("shop/shopGoodsBuy",
              {{"goods_list", Json::Array({engine::ToJson(GoodsOrder::Of("2")[0])}).Write()}});
    auto plant = Create<GoodBase>();
    plant->goods_id = "2";
    plant->goods_type_id = "2";
    VantaClient::ShopPreview::Open(plant, true);
    AwaitAnswers();
    auto preview = Node::FindBehaviour<VantaClient::ShopPreview>();
    EXPECT_TRUE(preview->ThisNode().Find("Window/About/mShopcartBtn")->IsActive());

    // Without times every request to these two is held back. After 0.8 the new prices are still on
    // their way, and the loading mask must not cover the page meanwhile.
    for (const char* path : {"shop/shopGoodsCart", "shop/shopGoodsListByGoodsids"})
        server.Make(path, "delay=1");
    Watcher::Dispatch(ShopModel::PricesChanged);
    Run(0.8);
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"));
    AwaitAnswers();
    ShopController::OpenSub(ShopController::Sub::Recommended);
    EXPECT_FALSE(VantaClient::ShopPreview::Instance()) << "it lies over another page";
}

TEST_F(ShopPageTest, TheServerTellsWhatItRecommendsAndOfScenesAlone) {
    // No callback is given, so the proxy itself has to put the answer into the model.
    ShopProxy::ShopGoodsRecommend({});
    std::string wanted, got;
    Callback<Shared<CustomScenesData>> scene = [&](const auto& data) { got = data->scene_id; };
    // The scene is asked for from within the room's answer, so there are two requests one after
    // the other and two waits below.
    Callback<Shared<RoomData>> room = [&](const auto& data) {
        wanted = data->scene_id;
        ShopProxy::GetSceneMineData(wanted, scene);
    };
    ShopProxy::GetRoomData("playground", room);
    AwaitAnswers();
    AwaitAnswers();
    EXPECT_FALSE(ShopModel::Instance()->RecommendShopList.empty());
    EXPECT_FALSE(wanted.empty());
    EXPECT_EQ(got, wanted);
}

TEST_F(ShopPageTest, WhatOneWearsIsNotForSale) {
    self->Ask("user/mouldSave",
              {{"mould_gender", "2"},
               {"mould_wear", R"({"clothSave": [{"id": 2, "strValue": "fe_top006"}]})"}});
    // Listed before the user had it.
    auto listed = Garment("fe_top006", VantaClient::ClothType::Shangyi, 480);
    ShopLook::Instance()->Wear(listed);
    // Neither yes nor no, so that an answer that never came can't pass for either.
    int owned = -1;
    Callback<Shared<GoodDetail>> known = [&](const auto& goods) { owned = goods->haved; };
    ShopProxy::ShopGoodsInfo("fe_top006", known);
    AwaitAnswers();
    EXPECT_EQ(owned, 1);
    // The worn record still says 480 and isn't replaced here. What the server told about the same
    // id has to bring its cost down to 0.
    EXPECT_EQ(ShopLook::Instance()->Cost().coins, 0) << "another phone may have bought it";
}

TEST_F(ShopPageTest, AnOfferComesUpNowAndThen) {
    AppSettings::Set("unasked", "TimeActivityView");
    auto comes = [] { return bool(Node::FindInWorld("UITimeActivity")); };
    // Stops at the first opening that brings the offer. The 40 is a limit, so that an offer that
    // never comes fails the test and doesn't keep it running.
    for (int i = 0; i < 40 && !comes(); ++i) // it comes every third time
        OpenShop();
    EXPECT_TRUE(comes());
}

TEST_F(ShopPageTest, WhatDoesntComeIsntWorn) {
    OpenShop();
    auto look = ShopLook::Instance();
    auto face = Garment("lashes", {}, 10); // this one needs no download
    face->face = Create<VantaClient::UserFaceData>();
    face->face->face_type_id = "3";
    // Garment fills in an element, which would make this a piece of clothing.
    face->element = nullptr;
    look->Wear(face);
    // There is no content of this name, so it is put on at first and has to come off when its
    // download fails.
    look->Wear(Garment("nothing_like_it", VantaClient::ClothType::Toushi, 30));
    Await([&] { return !look->Has("nothing_like_it"); });
    EXPECT_TRUE(look->Has("lashes"));
}

TEST_F(ShopPageTest, OneLookIsWornAndPaidFor) {
    using enum VantaClient::ClothType;
    auto look = ShopLook::Instance();
    auto worn = [&] {
        std::string ids;
        for (const auto& goods : look->Worn())
            ids += std::string(goods->goods_id) + " ";
        return ids;
    };
    look->Wear(Garment("tee", Shangyi, 30));
    look->Wear(Garment("skirt", Xiazhuang, 40));
    look->Wear(Garment("boots", Xiezi, 0, 5));
    // Takes the place of the tee, which has the same slot, and goes to the end of the list. That
    // leaves 40 + 50 = 90 coins, and 5 diamonds for the boots.
    look->Wear(Garment("hoodie", Shangyi, 50));
    EXPECT_EQ(worn(), "skirt boots hoodie ");
    EXPECT_EQ(look->Cost().coins, 90);
    EXPECT_EQ(look->Cost().diamonds, 5);
    // A dress takes two slots, so the skirt and the hoodie both go and the boots stay.
    look->Wear(Garment("dress", Lianyiqun, 70));
    EXPECT_EQ(worn(), "boots dress ");
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"dress"});
    EXPECT_EQ(worn(), "boots dress ");
    EXPECT_EQ(look->Cost().coins, 0) << "it is the user's now";

    // Parts of the face replace each other by face_type_id: the fringe takes the place of the
    // hair, and the lashes stay. Each part also has the slot of a top from Garment, which must not
    // count, or the dress would come off.
    for (auto [id, type] : {std::pair("hair", "1"), {"lashes", "3"}, {"fringe", "1"}}) {
        auto part = Garment(id, Shangyi, 10);
        part->face = Create<VantaClient::UserFaceData>();
        part->face->face_id = id;
        part->face->face_type_id = type;
        look->Wear(part);
    }
    EXPECT_EQ(worn(), "boots dress lashes fringe ");
}

TEST_F(ShopPageTest, ACellTellsWhatItCostsAndForHowLong) {
    auto cell = engine::BuildTemplate("UI/Shop/goods", At("UGUI/UGUIRoot"));
    // A hidden node counts as empty, whatever text it still holds.
    auto text = [&](const char* path) {
        auto node = cell->Find(path);
        return node->IsActive() ? node->GetBelow<engine::Label>()->Text() : "";
    };
    // Fixed, so that the times of sale below can be reckoned from it.
    MainAccountData::Instance()->servertime = 1'800'000'000;
    int now = MainAccountData::Instance()->ServerTime();
    struct {
        int discount, left, end;
        std::string full, price, stock, ends;
        bool isThere = true;
    } cases[] = {{0, 0, 0, "48", "", "", ""},
                 {20, 4, 0, "60", "48", "4 left", ""},
                 {100, 4, now + 90061, "48", "", "", "25:01:01"},
                 {0, 0, now - 5, "", "", "", "", false},
                 {0, 0, 0, "48", "", "", ""}};
    for (const auto& expected : cases) {
        auto goods = Garment("boots", VantaClient::ClothType::Xiezi, 0, 48);
        goods->goods_zs_origin = "60";
        goods->goods_discount_vip = expected.discount;
        goods->left_num = expected.left;
        goods->goods_sell_edate = expected.end;
        goods->goods_level = "9"; // there is no such level
        cell->Get<ShopGoodItem>()->LoadData(goods);
        EXPECT_EQ(cell->IsActive(), expected.isThere);
        EXPECT_EQ(text("About/Price/Full"), expected.full);
        EXPECT_EQ(text("About/Price/Now"), expected.price);
        EXPECT_EQ(text("Cell/Tags/Left"), expected.stock);
        EXPECT_EQ(text("Cell/Tags/Ends"), expected.ends);
    }
    auto goods = Garment("cap", VantaClient::ClothType::Xiezi, 10);
    goods->left_num = 4;
    goods->goods_discount_vip = 20;
    cell->Get<ShopGoodItem>()->LoadData(goods);
    EXPECT_NE(text("Cell/Tags/Vip"), "");
    // The cell isn't loaded again. It has to hear of the purchase by itself, drop the VIP tag and
    // count one less.
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"cap"});
    EXPECT_EQ(text("Cell/Tags/Vip"), "") << "it costs nothing any more";
    EXPECT_EQ(text("Cell/Tags/Left"), "3 left") << "the user has the fourth";
}
