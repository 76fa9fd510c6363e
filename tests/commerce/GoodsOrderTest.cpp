// What is paid for is paid once, and is the user's, also when the answer is lost.
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "engine/data/Encode.h"
#include "engine/web/WebRequest.h"
#include "net/http/Payments.h"
#include "net/http/WebManager.h"
#include "tests/net/Api.h"
#include "util/GameTool.h"

namespace {

// The first is no JSON, so no result can be read from it. The second is a yes without a new
// balance. The third answers the question about the purse: 20 jb and 10 zs.
constexpr const char *Lost = "-", *Yes = R"({"code": "0", "cjb": 0})",
                     *Less = R"({"code": "0", "user_info": {"jb": 20, "zs": 10}})";

class GoodsOrderTest : public Api {
protected:
    // Starts an order and returns without waiting, so a test has to await one of the two counters.
    // They are set to zero before Send, because Send may refuse before it returns.
    void Buy(const std::vector<std::string>& says,
             const GoodsOrder::Lines& lines = GoodsOrder::Of("hat")) {
        answers = says;
        questions.clear();
        bought = refused = 0;
        GoodsOrder::Send(
            lines, [this](const Shared<GoodsBuy>&) { ++bought; },
            [this](const Json&) { ++refused; });
    }
    // Counts since the last Buy, which empties the list of questions.
    int Asked(const std::string& path) const {
        return int(std::ranges::count_if(
            questions, [&](const auto& question) { return question.path.contains(path); }));
    }
    int bought = 0, refused = 0;
};

} // namespace

// The lost answer may have been a yes. So the purse and the goods are asked about, and the user is asked before the
// same again.
TEST_F(GoodsOrderTest, NothingIsPaidTwiceWithoutAQuestion) {
    AllowErrors("shopGoodsBuy");
    int asked = 0, outdated = 0;
    bool isWanted = false; // whether the user wants it once more
    Watcher::On(WebManager::MayBeSecond, [&](const std::string& what, const Callback<bool>& again) {
        EXPECT_EQ(what, "上次购买");
        ++asked;
        again(isWanted);
    });
    Watcher::On(ShopModel::PricesChanged, [&] { ++outdated; });
    // Gives how many purchases came through and how many orders reached the server. It also waits
    // for the answers that follow the callback, as the purse is asked about after a lost order.
    auto buy = [&](const std::vector<std::string>& says, const char* what = "hat") {
        Buy(says, GoodsOrder::Of(what));
        Await([this] { return bought + refused > 0; });
        AwaitAnswers();
        return std::pair(bought, Asked("shopGoodsBuy"));
    };
    EXPECT_EQ(buy({Lost, Less}), std::pair(0, 1));
    EXPECT_EQ(outdated, 1);
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 20);
    EXPECT_EQ(asked, 0);
    // The doubt left by the hat holds for a lamp too: the user is asked, says no, and no order is
    // sent.
    EXPECT_EQ(buy({Yes}, "lamp"), std::pair(0, 0)) << "it was in the same cart, say";
    EXPECT_EQ(asked, 1);
    // That no has settled the doubt, so this order goes out without a question. Otherwise
    // isWanted, still false, would stop it.
    EXPECT_EQ(buy({Yes}), std::pair(1, 1)) << "another one";

    buy({Lost, Less});
    isWanted = true;
    EXPECT_EQ(buy({Yes}), std::pair(1, 1));
    EXPECT_EQ(asked, 2);
    buy({Lost, Less});
    Run(700, 10);
    EXPECT_EQ(buy({Yes}), std::pair(1, 1)) << "much later it is another one";
    EXPECT_EQ(asked, 2);

    // With this address the order fails before the server of the test sees it, hence zero orders.
    // Such a failure leaves no doubt behind, so asked stays 2 below. The address is shared, so it
    // has to be put back before the next order.
    const std::string url = std::exchange(*PROTOCOLS::URL, "http://127.0.0.1:1/api/");
    EXPECT_EQ(buy({Yes}), std::pair(0, 0));
    *PROTOCOLS::URL = url;
    EXPECT_EQ(buy({Yes}), std::pair(1, 1)) << "the first one never got there";
    EXPECT_EQ(asked, 2);
}

TEST_F(GoodsOrderTest, WhatIsBeingBoughtIsNotBoughtAgain) {
    ShopModel::Instance()->AddShopCartGoods(std::vector<std::string>{"hat", "shoes"});
    Buy({R"({"code": "0", "cjb": 30})"});
    // The hat is still under way, so the whole cart is refused, shoes included. This happens
    // within Send, which is why the count is checked without waiting.
    GoodsOrder::Send(ShopModel::Instance()->ShopCartGoodsList(), {},
                     [this](const Json&) { ++refused; });
    EXPECT_EQ(refused, 1);
    Await([this] { return bought == 1; });
    EXPECT_EQ(Asked("shopGoodsBuy"), 1);
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 20);
    EXPECT_FALSE(ShopModel::Instance()->HasShopCartGoods("hat"));
    EXPECT_TRUE(ShopModel::Instance()->HasShopCartGoods("shoes"));
}

TEST_F(GoodsOrderTest, ThePurseIsAskedAboutWhenItMustBeWrong) {
    AllowErrors("code:888886");
    for (const char* says : {R"({"code": "888886"})", R"({"code": "0"})"}) {
        // Set anew in each round, or the 20 of the first round would end the wait of the second at
        // once.
        MainAccountData::Instance()->userBase->jb = 50;
        Buy({says, Less});
        Await([] { return MainAccountData::Instance()->userBase->jb == 20; });
        EXPECT_EQ(bought + refused, 1);
    }
}

TEST_F(GoodsOrderTest, APieceOfASuitIsNoSuit) {
    auto suit = GoodsOrder::Of("suit");
    // Two lines with the same suit have to leave as one line with goods_num 1. The body is
    // URL-encoded, so the expected text is encoded as well.
    suit.push_back(GoodsOrder::Of("suit").front());
    Buy({R"({"code": "0", "cjb": 30})"}, suit);
    Await([this] { return bought == 1; });
    EXPECT_TRUE(questions[0].body.contains(
        engine::UrlEncode(R"([{"goods_id":"suit","goods_num":1,"isSelect":false}])")));
}

TEST_F(GoodsOrderTest, TheCartOfTheLastTimeHearsOfIt) {
    // The cart is put into storage, and the test doesn't touch ShopModel before the order. A cart
    // read from there after the purchase must not bring the hat back.
    GameTool::SetString("ShopCart", R"([{"goods_id": "hat", "goods_num": 1}])");
    Buy({R"({"code": "0", "cjb": 30})"});
    Await([this] { return bought == 1; });
    EXPECT_FALSE(ShopModel::Instance()->HasShopCartGoods("hat"));
}

TEST_F(GoodsOrderTest, TheNextUserHearsNothingOfIt) {
    holds = true;
    Buy({R"({"code": "0", "cjb": 30})"});
    // The order has to be at the server before everything is destroyed; its answer is held back
    // until the classes are registered again, and then finds nobody to tell.
    Await([this] { return Asked("shopGoodsBuy") == 1; });
    engine::DestroyEverything();
    RegisterClasses();
    holds = false;
    Run(0.2);
    EXPECT_EQ(bought + refused, 0);
    EXPECT_FALSE(Payments::AreUnderWay());
}
