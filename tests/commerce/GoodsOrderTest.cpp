// What is paid for is paid once, and is the user's, also when the answer is lost.
#include "commerce/shop/GoodsOrder.h"
#include "commerce/payment/PaidMoney.h"
#include "commerce/shop/ShopModel.h"
#include "engine/data/Encode.h"
#include "engine/device/Device.h"
#include "engine/web/WebRequest.h"
#include "net/http/Order.h"
#include "tests/net/Api.h"
#include "util/GameTool.h"

namespace {

constexpr const char *Lost = "-", *No = R"({"code": "404"})",
                     *Hat = R"({"code": "0", "goods_list": [{"goods_id": "hat", "goods_jb": "30",
                                "goods_zs": "0", "haved": 1}]})",
                     *NoHat = R"({"code": "0", "goods_list": [{"goods_id": "hat", "goods_jb": "30",
                                  "goods_zs": "0", "haved": 0}]})",
                     *Offer = R"({"code": "0", "goods_list": [
                         {"goods_id": "hat", "goods_jb": "30", "goods_zs": "0", "haved": 1},
                         {"goods_id": "lamp", "goods_jb": "20", "goods_zs": "0", "haved": 0}]})",
                     *Gone = R"({"code": "0", "goods_list": []})",
                     *Less = R"({"code": "0", "user_info": {"jb": 20, "zs": 10}})",
                     *Same = R"({"code": "0", "user_info": {"jb": 50, "zs": 10}})",
                     *Untold = R"({"code": "0", "user_info": {"user_id": "7"}})";

class GoodsOrderTest : public Api {
protected:
    void Buy(const std::vector<std::string>& says,
             const GoodsOrder::Lines& lines = GoodsOrder::Of("hat")) {
        answers = says;
        questions.clear();
        bought = refused = 0;
        GoodsOrder::Send(
            lines, [this](const Shared<GoodsBuy>&) { ++bought; },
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
        int lamps = 0; // with the hat
    } cases[] = {{"it had worked", {Lost, Hat, Less}, true, 20},
                 {"one has many of it, and the money is gone", {Lost, NoHat, Less}, true, 20},
                 {"it hadn't", {Lost, NoHat, Same}, false, 50},
                 {"the server says no", {No, NoHat, Same}, false, 50},
                 {"and something else was paid meanwhile", {No, NoHat, Less}, false, 20},
                 {"it was a present meanwhile", {No, Hat, Same}, true, 50},
                 {"together they cost less", {Lost, Offer, Less}, true, 20, 2},
                 {"the hat is from elsewhere", {Lost, Offer, Same}, false, 50, 2},
                 {"one of them isn't sold any more", {Lost, Hat, Same}, false, 50, 1},
                 {"none of them is", {Lost, Gone, Same}, false, 50},
                 {"it was the last one", {Lost, Gone, Less}, true, 20},
                 {"nobody tells the price", {Lost, No, Less}, true, 20},
                 {"the server says no, whatever it is asked", {No, No, Less}, false, 20},
                 {"it had worked, and nobody tells the purse", {Lost, Hat, Untold}, true, 20},
                 {"nor when it was a present", {No, Hat, Untold}, true, 50}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        MainAccountData::Instance()->userBase->jb = 50;
        for (const std::string& says : expected.says)
            if (says == Lost || says == No)
                ExpectError(says == Lost ? "shopGoodsBuy" : "code:404");
        auto lines = GoodsOrder::Of("hat");
        if (expected.lamps > 0)
            lines.push_back(GoodsOrder::Of("lamp", expected.lamps).front());
        Buy(expected.says, lines);
        Await([this] { return bought + refused > 0; });
        EXPECT_EQ(bought, int(expected.isBought));
        EXPECT_EQ(Asked("shopGoodsBuy"), 1);
        EXPECT_EQ(MainAccountData::Instance()->userBase->jb, expected.coins);
    }
}

// Of what leaves no other trace the purse tells it, unless it can't: then the user says whether to do it again.
TEST_F(GoodsOrderTest, OnlyThePurseTellsOfAPresent) {
    AllowErrors("code:404");
    AllowErrors("giftsSend");
    const std::string url = *PROTOCOLS::URL;
    const char* Yes = R"({"code": "0"})";
    enum Told { Given, Refused, Unknown } told;
    int asked = 0;
    bool isWanted = true; // once more
    Watcher::On(Order::MayBeSecond, [&](const Callback<bool>& again) {
        ++asked;
        again(isWanted);
    });
    auto give = [&](const char* whom, int coins, const std::vector<std::string>& says) {
        answers = says;
        questions.clear();
        bool isTold = false;
        Order::Send(
            PROTOCOLS::giftsSend, {}, Purse::Took(whom, coins, 0),
            [&](const Json&) { told = Given, isTold = true; },
            [&](const Json& refusal) {
                told = refusal.IsNull() ? Unknown : Refused, isTold = true;
            });
        Await([&] { return isTold; });
        *PROTOCOLS::URL = url;
        return told;
    };
    EXPECT_EQ(give("Ada", 0, {Lost, Same}), Unknown) << "it was free";
    EXPECT_EQ(give("Ada", 0, {Yes}), Given);
    EXPECT_EQ(Asked("giftsSend"), 1);
    EXPECT_EQ(asked, 1);

    EXPECT_EQ(give("Ada", 20, {Lost, Less}), Unknown) << "thirty are gone";
    isWanted = false;
    EXPECT_EQ(give("Ada", 20, {Yes}), Unknown);
    EXPECT_EQ(Asked("giftsSend"), 0);
    isWanted = true;
    EXPECT_EQ(give("Ada", 20, {Yes}), Given);
    EXPECT_EQ(Asked("giftsSend"), 1);
    EXPECT_EQ(asked, 2);

    MainAccountData::Instance()->userBase->jb = 50;
    *PROTOCOLS::URL = "http://127.0.0.1:1/api/";
    EXPECT_EQ(give("Mia", 30, {Less}), Refused) << "that one never got there";
    EXPECT_EQ(give("Ada", 30, {Lost, No}), Unknown) << "the server doesn't tell";
    EXPECT_EQ(give("Ada", 30, {Less}), Given);
    EXPECT_EQ(Asked("giftsSend"), 0);
    EXPECT_EQ(give("Mia", 30, {Yes}), Given);
    EXPECT_EQ(Asked("giftsSend"), 1);

    // Two at one price, and one of them was paid.
    MainAccountData::Instance()->userBase->jb = 50;
    EXPECT_EQ(give("Ada", 30, {Lost, No}), Unknown);
    EXPECT_EQ(give("Mia", 30, {Less, Lost, Less}), Refused) << "the money went to Ada";
    EXPECT_EQ(give("Ada", 30, {Yes}), Given);
    EXPECT_EQ(Asked("giftsSend"), 0);

    // The server never tells, which holds up nobody else.
    MainAccountData::Instance()->userBase->jb = 50;
    EXPECT_EQ(give("Ada", 30, {Lost, No}), Unknown);
    EXPECT_EQ(give("Mia", 30, {No, Yes}), Given);
    EXPECT_EQ(give("Mia", 30, {No, Lost, Less}), Unknown) << "it may be what Ada got";
    EXPECT_EQ(asked, 2);
    answers = {No};
    Run(1000, 10);
    EXPECT_EQ(give("Ada", 30, {Yes}), Given) << "another one, much later";
    EXPECT_EQ(asked, 2);
}

// They order nothing more, and the server tells the purse only when real money comes in.
TEST_F(GoodsOrderTest, WhatWasInDoubtLeavesThePurseOnce) {
    AllowErrors("shopGoodsBuy");
    AllowErrors("code:404");
    for (bool isTold : {false, true}) {
        MainAccountData::Instance()->userBase->jb = 50;
        Buy({Lost, No});
        Await([this] { return refused == 1; });
        questions.clear();
        answers = {Untold};
        if (isTold)
            PaidMoney::OnMessage(100, 0, 120, 10);
        Run(1);
        AwaitAnswers();
        questions.clear();
        answers = {Hat, Untold};
        Run(20);
        Await([this] { return Asked("userInfo") > 0; });
        AwaitAnswers();
        EXPECT_EQ(MainAccountData::Instance()->userBase->jb, isTold ? 120 : 20);
        Buy({Untold}); // they try again, and hear that it is theirs
        Await([this] { return bought == 1; });
        AwaitAnswers();
        EXPECT_EQ(Asked("shopGoodsBuy"), 0);
        EXPECT_EQ(MainAccountData::Instance()->userBase->jb, isTold ? 120 : 20);
    }
}

// They insist, and nobody can tell of that one, either: now the server is asked about the second one only, once there is a
// network again.
TEST_F(GoodsOrderTest, OneDoubtIsLookedIntoAtATime) {
    AllowErrors("code:404");
    AllowErrors("giftsSend");
    Watcher::On(Order::MayBeSecond, [](const Callback<bool>& again) { again(true); });
    for (const std::vector<std::string>& says :
         std::vector<std::vector<std::string>>{{Lost, No}, {No, Lost, No}}) {
        answers = says;
        questions.clear();
        bool isOver = false;
        Order::Send(PROTOCOLS::giftsSend, {}, Purse::Took("Ada", 30, 0), {},
                    Callback<Json>([&](const Json&) { isOver = true; }));
        Await([&] { return isOver; });
    }
    AwaitAnswers();
    questions.clear();
    engine::Device::Pretend().network = engine::Network::None;
    Run(20);
    AwaitAnswers();
    EXPECT_EQ(Asked("userInfo"), 0);
    engine::Device::Pretend().network = engine::Network::Mobile;
    Run(30);
    AwaitAnswers();
    EXPECT_EQ(Asked("userInfo"), 1);
}

// Real money comes in while a present's answer is lost, and the message tells of it.
TEST_F(GoodsOrderTest, MoneyThatComesInMeanwhileHidesNoPresent) {
    AllowErrors("giftsSend");
    bool isGiven = false;
    answers = {Lost, R"({"code": "0", "user_info": {"jb": 50, "zs": 10}})"};
    Order::Send(PROTOCOLS::giftsSend, {}, Purse::Took("Ada", 30, 0),
                Callback<Json>([&](const Json&) { isGiven = true; }), {});
    Await([this] { return Asked("giftsSend") == 1; });
    PaidMoney::OnMessage(30, 0, 50, 10);
    Await([&] { return isGiven; });
}

// While the next present waits to hear of the first one, that is given again.
TEST_F(GoodsOrderTest, WhatIsTriedAgainIsNotTakenForTheNext) {
    AllowErrors("code:404");
    AllowErrors("giftsSend");
    int given = 0, failed = 0;
    auto give = [&](const char* whom) {
        Order::Send(PROTOCOLS::giftsSend, {}, Purse::Took(whom, 30, 0),
                    Callback<Json>([&](const Json&) { ++given; }),
                    Callback<Json>([&](const Json&) { ++failed; }));
    };
    answers = {Lost, No};
    give("Ada");
    Await([&] { return failed == 1; });
    questions.clear();
    answers = {Same, Lost, Less, R"({"code": "0"})"};
    give("Mia");
    give("Ada");
    Await([&] { return given + failed == 3; });
    EXPECT_EQ(given, 2);
    EXPECT_EQ(Asked("giftsSend"), 2);
}

TEST_F(GoodsOrderTest, WhoInsistsReadsThatItIsUnderWay) {
    int given = 0, told = 0;
    Watcher::On(WebManager::Says, [&](float, const std::string&) { ++told; });
    for (int tap = 0; tap < 2; ++tap)
        Order::Send(PROTOCOLS::giftsSend, {}, Purse::Took("Ada", 30, 0),
                    Callback<Json>([&](const Json&) { ++given; }), {});
    EXPECT_EQ(told, 1);
    Await([&] { return given == 1; });
    EXPECT_EQ(Asked("giftsSend"), 1);
}

// Nobody knows whether it was bought on its own page, and they try it from the cart.
TEST_F(GoodsOrderTest, TheSameFromElsewhereIsNotPaidAgain) {
    AllowErrors("shopGoodsBuy");
    AllowErrors("code:404");
    Buy({Lost, No});
    Await([this] { return refused == 1; });
    auto ticked = GoodsOrder::Of("hat");
    ticked.front()->isSelect = true;
    Buy({NoHat, Less}, ticked);
    Await([this] { return bought + refused > 0; });
    EXPECT_EQ(bought, 1);
    EXPECT_EQ(Asked("shopGoodsBuy"), 0);
}

TEST_F(GoodsOrderTest, WhatWasInDoubtIsNotPaidAgainAmongOthers) {
    AllowErrors("shopGoodsBuy");
    AllowErrors("code:404");
    const char* Prices = R"({"code": "0", "goods_list": [
        {"goods_id": "hat", "goods_jb": "20", "goods_zs": "0", "haved": 0},
        {"goods_id": "lamp", "goods_jb": "10", "goods_zs": "0", "haved": 0}]})";
    auto both = GoodsOrder::Of("hat");
    both.push_back(GoodsOrder::Of("lamp").front());
    struct {
        const char* name;
        GoodsOrder::Lines first, next;
        std::vector<std::string> says;
        std::vector<std::string> asked; // for, in the end
    } cases[] = {
        {"alone, and then with a lamp", GoodsOrder::Of("hat"), both, {NoHat, Less}, {"lamp"}},
        {"with a lamp, and then alone", both, GoodsOrder::Of("hat"), {Prices, Less}, {}},
        {"it wasn't bought", GoodsOrder::Of("hat"), both, {NoHat, Same}, {"hat", "lamp"}}};
    for (const auto& [name, first, next, says, asked] : cases) {
        SCOPED_TRACE(name);
        MainAccountData::Instance()->userBase->jb = 50;
        Buy({Lost, No}, first);
        Await([this] { return refused == 1; });
        auto answers = says;
        answers.push_back(R"({"code": "0", "cjb": 5})");
        Buy(answers, next);
        Await([this] { return bought + refused > 0; });
        AwaitAnswers();
        EXPECT_EQ(bought, 1);
        EXPECT_EQ(Asked("shopGoodsBuy"), int(!asked.empty()));
        for (const char* goods : {"hat", "lamp"})
            EXPECT_EQ(!asked.empty() && questions.back().body.contains(goods),
                      std::ranges::count(asked, goods) == 1)
                << goods;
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

TEST_F(GoodsOrderTest, ThePurseIsAskedAboutWhenItMustBeWrong) {
    AllowErrors("code:888886");
    for (const char* says : {R"({"code": "888886"})", R"({"code": "0"})"}) {
        MainAccountData::Instance()->userBase->jb = 50;
        Buy({says, Less});
        Await([] { return MainAccountData::Instance()->userBase->jb == 20; });
        EXPECT_EQ(bought + refused, 1);
    }
}

TEST_F(GoodsOrderTest, APieceOfASuitIsNoSuit) {
    auto suit = GoodsOrder::Of("suit");
    suit.push_back(GoodsOrder::Of("suit").front());
    Buy({R"({"code": "0", "cjb": 30})"}, suit);
    Await([this] { return bought == 1; });
    EXPECT_TRUE(questions[0].body.contains(
        engine::UrlEncode(R"([{"goods_id":"suit","goods_num":1,"isSelect":false}])")));
}

TEST_F(GoodsOrderTest, TheCartOfTheLastTimeHearsOfIt) {
    GameTool::SetString("ShopCart", R"([{"goods_id": "hat", "goods_num": 1}])");
    Buy({R"({"code": "0", "cjb": 30})"});
    Await([this] { return bought == 1; });
    EXPECT_FALSE(ShopModel::Instance()->HasShopCartGoods("hat"));
}

TEST_F(GoodsOrderTest, TheNextUserHearsNothingOfIt) {
    holds = true;
    Buy({R"({"code": "0", "cjb": 30})"});
    Await([this] { return Asked("shopGoodsBuy") == 1; });
    engine::DestroyEverything();
    RegisterClasses();
    holds = false;
    Run(0.2);
    EXPECT_EQ(bought + refused, 0);
    EXPECT_FALSE(GoodsOrder::IsUnderWay("hat"));
}

// Here the server doesn't tell what there is, so the amounts must do.
TEST_F(GoodsOrderTest, RealMoneyComesOnce) {
    auto expect = [](int coins, int diamonds) {
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
        EXPECT_EQ(MainAccountData::Instance()->userBase->jb, coins);
        EXPECT_EQ(MainAccountData::Instance()->userBase->zs, diamonds);
    };
    PaidMoney::OnMessage(100, 0, 150, 10);
    PaidMoney::OnAnswer(100, 0); // the same order
    expect(150, 10);
    PaidMoney::OnAnswer(100, 0); // the next one, whose message is late
    PaidMoney::OnAnswer(0, 60);
    expect(250, 70);
    PaidMoney::OnMessage(0, 60, 250, 70);
    PaidMoney::OnMessage(100, 0, 250, 70);
    expect(250, 70);
    PaidMoney::OnMessage(200, 0, 250, 70); // paid before the login, which counted it
    expect(250, 70);
    PaidMoney::OnAnswer(100, 0);
    expect(350, 70);
    MainAccountData::Instance()->CalculateMoney(-30, 0); // spent before the message comes
    PaidMoney::OnMessage(100, 0, 350, 70);
    expect(320, 70);
}
