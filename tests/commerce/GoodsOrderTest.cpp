// What is paid for is paid once, and is the user's, also when the answer is lost.
#include "commerce/shop/GoodsOrder.h"
#include "commerce/payment/PaidMoney.h"
#include "commerce/shop/ShopModel.h"
#include "tests/net/Api.h"

namespace {

constexpr const char *Lost = "-", *No = R"({"code": "404"})",
                     *Hat = R"({"code": "0", "goods_list": [{"goods_id": "hat", "goods_jb": "30",
                                "goods_zs": "0", "haved": 1}]})",
                     *NoHat = R"({"code": "0", "goods_list": [{"goods_id": "hat", "goods_jb": "30",
                                  "goods_zs": "0", "haved": 0}]})",
                     *Less = R"({"code": "0", "user_info": {"jb": 20, "zs": 10}})",
                     *Same = R"({"code": "0", "user_info": {"jb": 50, "zs": 10}})";

class GoodsOrderTest : public Api {
protected:
    void Buy(const std::vector<std::string>& says) {
        answers = says;
        questions.clear();
        bought = refused = 0;
        GoodsOrder::Send(
            GoodsOrder::Of("hat"), [this](const Shared<GoodsBuy>&) { ++bought; },
            [this](const Json&) { ++refused; });
    }
    int Asked(const std::string& path) const {
        return int(std::ranges::count_if(
            questions, [&](const auto& question) { return question.path.contains(path); }));
    }
    int bought = 0, refused = 0;
};

} // namespace

TEST_F(GoodsOrderTest, ALostAnswerIsLookedInto) {
    struct {
        const char* name;
        std::vector<std::string> says;
        bool isBought;
        int coins;
    } cases[] = {{"it had worked", {Lost, Hat, Less}, true, 20},
                 {"one has many of it, and the money is gone", {Lost, NoHat, Less}, true, 20},
                 {"it hadn't", {Lost, NoHat, Same}, false, 50},
                 {"the server says no", {No, NoHat, Same}, false, 50},
                 {"it was a present meanwhile", {No, Hat, Same}, true, 50}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        MainAccountData::Instance()->userBase->jb = 50;
        ExpectError(expected.says[0] == Lost ? "shopGoodsBuy" : "code:404");
        Buy(expected.says);
        Await([this] { return bought + refused > 0; });
        EXPECT_EQ(bought, int(expected.isBought));
        EXPECT_EQ(Asked("shopGoodsBuy"), 1);
        EXPECT_EQ(MainAccountData::Instance()->userBase->jb, expected.coins);
    }
}

TEST_F(GoodsOrderTest, WhatIsBeingBoughtIsNotBoughtAgain) {
    ShopModel::Instance()->AddShopCartGoods(std::vector<std::string>{"hat", "shoes"});
    Buy({R"({"code": "0", "cjb": 30})"});
    GoodsOrder::Send(ShopModel::Instance()->ShopCartGoodsList(), {},
                     [this](const Json&) { ++refused; });
    EXPECT_EQ(refused, 1);
    Await([this] { return bought == 1; });
    EXPECT_EQ(Asked("shopGoodsBuy"), 1);
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 20);
    EXPECT_FALSE(ShopModel::Instance()->HasShopCartGoods("hat"));
    EXPECT_TRUE(ShopModel::Instance()->HasShopCartGoods("shoes"));
}

TEST_F(GoodsOrderTest, RealMoneyComesOnce) {
    auto& purse = *MainAccountData::Instance()->userBase; // 50 coins, 10 diamonds
    PaidMoney::OnMessage(100, 0, 150, 10);
    PaidMoney::OnAnswer(100, 0); // the same order
    EXPECT_EQ(purse.jb, 150);
    PaidMoney::OnAnswer(100, 0); // the next one, whose message is late
    PaidMoney::OnAnswer(0, 60);
    EXPECT_EQ(purse.jb, 250);
    PaidMoney::OnMessage(0, 60, 250, 70);
    PaidMoney::OnMessage(100, 0, 250, 70);
    EXPECT_EQ(purse.jb, 250);
    EXPECT_EQ(purse.zs, 70);
    PaidMoney::OnMessage(200, 0, 250, 70); // paid before the login, which counted it
    EXPECT_EQ(purse.jb, 250);
}
