// What the local server sells, grants and hands from one to the other. Money never comes from nowhere.
#include "engine/web/WebRequest.h"
#include "proto/records/RewardData.h"
#include "tasks/reward/RewardUse.h"
#include "tests/localserver/ServerTest.h"

namespace {

// Buys, orders, gives and collects as guests of the local server, and checks after each step what
// the purse holds. A new guest has 5000 coins and 200 diamonds, and the sums in the tests follow
// from there. Money comes in by an order that is placed and then reported as paid, or by presents
// and letters that can be taken once. The purse is read by a new login, so it shows what the
// server has kept and not what an answer claims.
class ServerShopTest : public ServerTest {
protected:
    // "5000 200", as the login tells: coins and diamonds.
    std::string Purse(const Ref<Guest>& guest) {
        Json user = Login(guest)["user"];
        return user["jb"].AsText() + " " + user["zs"].AsText();
    }
    static Json Login(const Ref<Guest>& guest) {
        return guest->Ask("user/login", {{"login_type", "1"}, {"token", guest->token}});
    }
    // No blanks after the commas, as each line is split at its blank. The amount is sent on as
    // text, so numbers too large for an int reach the server unchanged.
    static Json Buy(const Ref<Guest>& guest, const std::string& lines) { // "sofa 2,hat005 1"
        Json list = Json::Array();
        for (const std::string& line : engine::Split(lines, ",")) {
            auto parts = engine::Split(line, " ");
            list.Append(Json::Object({{"goods_id", parts[0]}, {"goods_num", parts.at(1)}}));
        }
        return guest->Ask("shop/shopGoodsBuy", {{"goods_list", list.Write()}});
    }
    static Json About(const Ref<Guest>& guest, const std::string& goods) {
        return guest->Ask("shop/shopGoodsInfo", {{"goods_id", goods}})["goods_info"];
    }
    // Gives an empty string if the order is refused. With to left empty the buyer orders for
    // herself.
    static std::string Order(const Ref<Guest>& guest, const std::string& pack,
                             const std::string& to = "") {
        return guest
            ->Ask(
                "payment/paymentOrder",
                {{"charge_id", pack}, {"charge_num", "1"}, {"uid", to}})["order_data"]["cpOrderId"]
            .AsText();
    }
    // The empty token stands for a caller who isn't logged in, so the order number alone has to
    // tell whose purse is meant.
    static void Pay(const Ref<Guest>& guest,
                    const std::string& order) { // as the publisher tells it
        guest->Ask("payment/paymentPaid", {{"cpOrderId", order}, {"token", ""}});
    }
    // Splitting at the text leaves one piece more than there are matches: two matches give three
    // pieces, and 3 - 1 = 2.
    static int Times(const Ref<Guest>& guest, const std::string& what) {
        return int(engine::Split(guest->heard, what).size()) - 1;
    }
};

} // namespace

TEST_F(ServerShopTest, AnOrderCostsWhatItSaysOrIsRefusedWhole) {
    auto ann = Come("Ann");
    struct Case {
        std::string lines, code, purse;
    };
    // The rows build on each other, so their order counts. Five sofas at 420 take 5000 down to
    // 2900, and one more with the hat leaves 2480 coins and 152 diamonds. Six sofas would then be
    // 2520, which is 40 too many. 4294967297 would turn into 1 if it were cut to 32 bits.
    for (const auto& [lines, code, purse] :
         std::vector<Case>{{"sofa 5", "0", "2900 200"},
                           {"sofa 1,hat005 1", "0", "2480 152"},
                           {"hat005 1", "110144", "2480 152"},     // she has it already
                           {"glasses004 1", "110144", "2480 152"}, // everybody has these
                           {"cat 1", "404", "2480 152"},           // there is no such thing
                           // Only given for watching an advertisement.
                           {"glasses001 1", "404", "2480 152"},
                           {"ma_top020 1", "110145", "2480 152"},       // made for another body
                           {"hat003 2", "110144", "2480 152"},          // nobody can have two
                           {"hat003 1,hat003 1", "110144", "2480 152"}, // nor in two lines
                           {"sofa 0", "400", "2480 152"},
                           {"sofa -3", "400", "2480 152"},
                           {"sofa 90,sofa 90", "400", "2480 152"},
                           {"sofa 2147483647,sofa 2", "400", "2480 152"},
                           {"sofa 4294967297", "400", "2480 152"},
                           {"sofa 6", "888886", "2480 152"}, // too dear
                           {"hat003 1,glasses002 1,hat001 1", "888888", "2480 152"},
                           {"hat003 1,1 2", "0", "1920 152"}}) { // the offer of these days
        EXPECT_EQ(CodeOf(Buy(ann, lines)), code) << lines;
        // After each refusal the purse has to be untouched, also where only one line of several
        // was at fault.
        EXPECT_EQ(Purse(ann), purse) << lines;
    }
    // Five from the first row and one from the second; the refused rows added none.
    EXPECT_EQ(About(ann, "sofa")["goods_num"], 6);
    EXPECT_EQ(About(ann, "hat005")["haved"], 1);
    EXPECT_EQ(About(ann, "hat001")["haved"], 0);
}

TEST_F(ServerShopTest, WhatIsForRoomsLiesInTheBag) {
    auto ann = Come("Ann");
    // A thing that isn't in the bag counts as 0, and only the first 50 of a kind are looked at.
    auto count = [&](const char* type, const char* id) {
        const Json reply = ann->Ask("bag/bagList", {{"bag_type", type}, {"pageSize", "50"}});
        for (const Json& thing : reply["bag_list"]["list"].Items())
            if (thing["item_id"] == id)
                return int(thing["item_count"].AsInt());
        return 0;
    };
    // She may have seeds from the start, so the later number is compared with this one.
    const int seeds = count("26", "2601");
    EXPECT_EQ(count("10", "9015291"), 0);
    // Goods and things in the bag have different ids: the three pieces of goods 16 show up as item
    // 2601.
    EXPECT_EQ(CodeOf(Buy(ann, "12 1,6 1,16 3")), "0");
    EXPECT_EQ(count("10", "9015291"), 1);
    EXPECT_EQ(count("10", "9989"), 1) << "one car is enough";
    EXPECT_EQ(count("26", "2601"), seeds + 3);
}

TEST_F(ServerShopTest, ANewCarCanBeDrivenAtOnce) {
    auto ann = Come("Ann");
    for (const auto& [goods, canBeDriven] : {std::pair{"6 1", true}, {"sofa 1", false}}) {
        // The reply is read into the same type that the reward code takes, so this also checks
        // that the two fit together.
        auto reward = engine::FromJson<RewardData>(Buy(ann, goods)["reward"]);
        ASSERT_TRUE(reward);
        EXPECT_EQ(RewardUse::Of(*reward).has_value(), canBeDriven) << goods;
    }
}

TEST_F(ServerShopTest, WhatRunsOutIsGoneForAll) {
    int sold = 0;
    for (int i = 0; i < 5; ++i)
        sold += CodeOf(Buy(Come("Friend " + ToText(i)), "fe_dr026 1")) == "0";
    // Each friend is a new guest who wants one, so the fifth fails because the stock of four is
    // gone and not because of her own things.
    EXPECT_EQ(sold, 4);
    // Sold out goods are no longer found at all. In a fresh shop the same search finds one.
    Json found = Come("Ann")->Ask("shop/shopGoodsList", {{"goods_name", "melon"}});
    EXPECT_EQ(found["goods_list"]["total"], 0);
}

TEST_F(ServerShopTest, GoodsAreFoundByKindNameAndSifting) {
    auto ann = Come("Ann");
    // Writes a page as the total and its ids, "6: a b c" for three of six. The form is taken by
    // value because the page size is added to it.
    auto find = [&](Form form) {
        form["pageSize"] = "3";
        Json page = ann->Ask("shop/shopGoodsList", form)["goods_list"];
        std::string names = page["total"].AsText() + ":";
        for (const Json& goods : page["list"].Items())
            names += " " + goods["goods_id"].AsText();
        return names;
    };
    EXPECT_EQ(find({{"type_id", "4"}, {"sub_type_id", "1"}}),
              "6: fe_toufa28 fe_toufa29 fe_toufa30");
    EXPECT_EQ(find({{"type_id", "4"}, {"sub_type_id", "1"}, {"page", "2"}}),
              "6: fe_toufa31 fe_toufa32 fe_toufa33");
    // Six goods fill two pages of three, so the third is empty but still tells the total.
    EXPECT_EQ(find({{"type_id", "4"}, {"sub_type_id", "1"}, {"page", "3"}}), "6:");
    // The blanks around the word must not matter.
    EXPECT_EQ(find({{"goods_name", " melon "}}), "1: fe_dr026");
    EXPECT_EQ(find({{"goods_name", "星空"}}), "1: fe_dr025");
    // The sifting is JSON sent as text in one field, and a null in it must not spoil the search.
    EXPECT_EQ(find({{"sift", R"({"order_type": {"order_id": 3}, "money_type": {"money_id": 2},
                                 "platform": 0, "money_region": null, "gender": {"gender_id": 2},
                                 "goods_types": {"goods_type_id": 1}})"}}),
              "7: hat001 hat005 wings002");
}

TEST_F(ServerShopTest, APaidOrderCountsOnceHoweverOftenItIsTold) {
    auto ann = Come("Ann"), ben = Come("Ben");
    const std::string order = Order(ann, "coins_1");
    auto ask = [&](const Ref<Guest>& who) {
        return who->Ask("payment/paymentOrderInfo", {{"cpOrderId", order}});
    };
    EXPECT_EQ(CodeOf(ask(ann)), "110196") << "not paid yet";
    // The server has no order of this number, so nothing is added.
    Pay(ann, "order-1");
    EXPECT_EQ(Purse(ann), "5000 200");
    // Told three times, the order adds 1000 coins once.
    for (int i = 0; i < 3; ++i)
        Pay(ann, order);
    EXPECT_EQ(ask(ann)["order_info"]["ajb"], 1000);
    EXPECT_EQ(CodeOf(ask(ben)), "404") << "somebody else's";
    EXPECT_EQ(Purse(ann), "6000 200");
    // The news comes by a link of its own and may arrive after the answer, so it is waited for.
    Await([&] { return ann->heard.contains("\"add_jb\":1000"); });
    EXPECT_TRUE(ann->heard.contains("\"jb\":6000")) << ann->heard;

    // Loses one push, the one for the diamonds that are paid next.
    Server().Make("payment/push", "lose=1&times=1");
    Pay(ann, Order(ann, "diamonds_1"));
    Pay(ann, Order(ann, "coins_2"));
    // The later push has to be here before the missing one can be looked for.
    Await([&] { return ann->heard.contains("\"add_jb\":3300"); });
    EXPECT_FALSE(ann->heard.contains("\"add_zs\":60"));
    // One for the first 1000 coins and one for the 3300, however often the first order was told.
    EXPECT_EQ(Times(ann, "\"charge_result\""), 2);
    // 6000 + 3300 coins and 200 + 60 diamonds: a lost push costs no money.
    EXPECT_EQ(Purse(ann), "9300 260");
}

TEST_F(ServerShopTest, TheFirstTimeComesOnce) {
    auto ann = Come("Ann");
    // Both orders are placed before either is paid, as a later one is refused.
    const std::string one = Order(ann, "first"), other = Order(ann, "first");
    EXPECT_EQ(Login(ann)["first_pay"], "0");
    Pay(ann, one);
    EXPECT_EQ(Login(ann)["first_pay"], "1");
    EXPECT_EQ(About(ann, "hat005")["haved"], 1);
    Pay(ann, other); // what was paid once isn't paid again, but for the presents
    // The second payment must not bring the presents again.
    EXPECT_EQ(About(ann, "1")["goods_num"], 1);
    EXPECT_EQ(Order(ann, "first"), "");
    EXPECT_EQ(CodeOf(ann->Ask("payment/paymentFirst")), "404");
}

TEST_F(ServerShopTest, VipTimeGoesToWhomItIsFor) {
    auto ann = Come("Ann"), ben = Come("Ben");
    Pay(ann, Order(ann, "vip_90", ben->id));
    // The time goes to the one named in the order, not to the one who pays.
    EXPECT_EQ(Login(ann)["user"]["vip_level"], 0);
    Json first = Login(ben)["user"];
    EXPECT_EQ(first["vip_level"], 2);
    Json seen = ann->Ask("user/userInfo", {{"uid", ben->id}})["user_info"];
    EXPECT_EQ(seen["vip_level"], 2) << "whoever gave it sees it";
    EXPECT_EQ(seen["vip_etime"], first["vip_etime"]);
    Pay(ben, Order(ben, "vip_30"));
    // The new time is added to the end of the old: 30 * 86400 = 2592000 seconds more, whatever the
    // hour is now.
    EXPECT_EQ(Login(ben)["user"]["vip_etime"].AsInt() - first["vip_etime"].AsInt(), 30 * 86400);
    // A quarter less for her: 980 * 3 / 4 = 735. Ann still sees the full price.
    EXPECT_EQ(About(ben, "fe_dr025")["goods_jb"], "735");
    EXPECT_EQ(About(ann, "fe_dr025")["goods_jb"], "980");
    EXPECT_EQ(Order(ann, "coins_1", ben->id), "") << "money goes in a letter";
    EXPECT_EQ(CodeOf(ben->Ask("user/vipSign")), "0");
    // The second sign of the day and that of someone without VIP time are refused with different
    // codes.
    EXPECT_EQ(CodeOf(ben->Ask("user/vipSign")), "110192");
    EXPECT_EQ(CodeOf(ann->Ask("user/vipSign")), "110191");
}

TEST_F(ServerShopTest, WishesComeTrueOnceAndMoneyIsTakenOnce) {
    auto ann = Come("Ann"), ben = Come("Ben");
    for (const char* goods : {"hat006", "glasses003"})
        ben->Ask("gifts/makeGiftsWish", {{"goods_id", goods}});
    auto wishes = [&] {
        return ann->Ask("gifts/giftsWishList", {{"uid", ben->id}, {"page", "0"}})["wish_list"];
    };
    EXPECT_EQ(wishes()["list"][0]["goods_id"], "glasses003") << "the newest";
    Form gift = {{"uid", ben->id}, {"goods_id", "hat006"}, {"message", "For you"}};
    EXPECT_EQ(CodeOf(ann->Ask("gifts/sendGiftsWishGoods", gift)), "0");
    // The wish is gone with the first gift, so the same form finds nothing to fulfil and no money
    // is taken.
    EXPECT_EQ(CodeOf(ann->Ask("gifts/sendGiftsWishGoods", gift)), "404");
    EXPECT_EQ(wishes()["total"], 1);
    // The hat cost 280 coins.
    EXPECT_EQ(Purse(ann), "4720 200");
    EXPECT_EQ(About(ben, "hat006")["haved"], 1);

    // Only 300 may pass. 4721 is one coin more than she has left, and 5000000000 is more than 32
    // bits hold.
    for (const char* count : {"0", "-50", "5000000000", "4721", "300"})
        EXPECT_EQ(CodeOf(ann->Ask("gifts/sendGiftsWishMoney",
                                  {{"uid", ben->id}, {"type", "1"}, {"count", count}})) == "0",
                  count == std::string("300"))
            << count;
    EXPECT_EQ(Purse(ann), "4420 200");
    Json chat = ben->Ask("message/messagePrivateList", {{"uid", ann->id}})["message_list"]["list"];
    // One letter for the hat and one for the 300 coins; the refused amounts left none.
    ASSERT_EQ(chat.Size(), 2u);
    EXPECT_EQ(chat[0]["sub_type"], 6);
    EXPECT_EQ(chat[1]["sub_type"], 10);
    // The first round takes what is in both letters, and the second finds nothing more to take.
    for (const char* code : {"0", "404"})
        for (const Json& message : chat.Items())
            EXPECT_EQ(CodeOf(ben->Ask("message/messagePrivateObtain",
                                      {{"message_id", message["message_id"].AsText()}})),
                      code);
    // 5000 + 300, though the letter was asked for twice.
    EXPECT_EQ(Purse(ben), "5300 200");
    // The hat was hers before she opened the letter, and opening it doesn't add another.
    EXPECT_EQ(About(ben, "hat006")["goods_num"], 1);
}

TEST_F(ServerShopTest, RosesCostMoneyOnceOnesOwnAreGone) {
    auto ann = Come("Ann"), ben = Come("Ben");
    auto give = [&](const std::string& to, const std::string& number) {
        return CodeOf(
            ann->Ask("gifts/giftsSend", {{"uid", to}, {"gifts_id", "1"}, {"gifts_num", number}}));
    };
    auto away = Create<Guest>(Server().Api(), "Cleo"); // who doesn't see it come
    EXPECT_EQ(give(away->id, "2"), "0");
    EXPECT_EQ(away->Ask("message/messageSystemList",
                        {{"type", "8"}})["message_list"]["list"][0]["content"],
              "Ann gave you: Rose x2");
    // The two roses came from those Ann had, so they cost nothing.
    EXPECT_EQ(Purse(ann), "5000 200");
    EXPECT_EQ(give(ben->id, "300000000"), "400");
    EXPECT_EQ(give(ben->id, "-1"), "400");
    // To herself and to nobody is refused as not found, while bad numbers are refused as a bad
    // request.
    EXPECT_EQ(give(ann->id, "1"), "404");
    EXPECT_EQ(give("nobody", "1"), "404");
    EXPECT_EQ(give(ben->id, "9999"), "888886");
    EXPECT_EQ(give(ben->id, "3"), "0");
    // Three roses cost 20 coins in all, as her own are used up before money is taken.
    EXPECT_EQ(Purse(ann), "4980 200");
}

TEST_F(ServerShopTest, PresentsOfTheDayAreTakenOnce) {
    auto ann = Come("Ann");
    EXPECT_EQ(Login(ann)["user"]["is_today_sign"], 0);
    Json pictures = ann->Ask("circle/randCircleJbPost")["list"];
    ASSERT_EQ(pictures.Size(), 10u);
    // One picture of each pair gets a comment, so five comments settle all ten. The present is
    // asked for before each of them and has to be refused five times.
    for (int i = 0; i < 10; i += 2) {
        EXPECT_NE(CodeOf(ann->Ask("circle/commentCircleJb")), "0") << "not all pairs yet";
        ann->Ask("circle/circlePostComment",
                 {{"post_id", pictures[i]["post_id"].AsText()}, {"content", ""}, {"source", "1"}});
    }
    for (const char* path : {"user/userSign", "game/turntableLottery", "circle/commentCircleJb"}) {
        EXPECT_EQ(CodeOf(ann->Ask(path)), "0") << path;
        // Read after the first success, so the test needn't know how much each present brings,
        // only that the second try adds nothing.
        const std::string purse = Purse(ann);
        EXPECT_NE(CodeOf(ann->Ask(path)), "0") << path;
        EXPECT_EQ(Purse(ann), purse) << path;
    }
    EXPECT_EQ(Login(ann)["user"]["is_today_sign"], 1);
    EXPECT_EQ(Login(ann)["user"]["sign_day_num"], 1);
    int watched = 0;
    // The limit of 10 ends the loop even if the server never refuses.
    while (CodeOf(ann->Ask("payment/paymentFromAdvert", {{"charge_id", "free_coins"}})) == "0" &&
           watched < 10)
        ++watched;
    EXPECT_EQ(watched, 5);
    EXPECT_EQ(ann->Ask("payment/paymentList")["payment_advert"]["charge_num_left"], 0);
}

TEST_F(ServerShopTest, AMealTakesMoneyOrWhatItIsMadeOf) {
    auto ann = Come("Ann");
    auto buy = [&](const char* meal) {
        const Json line = Json::Object({{"goods_id", meal}, {"goods_num", 1}});
        return ann->Ask("shop/shopGoodsBuySpecial", {{"goods_list", Json::Array({line}).Write()}});
    };
    auto cook = [&] { return ann->Ask("bag/cooking", {{"cookbook_id", "1"}}); };
    EXPECT_EQ(CodeOf(buy("20")), "888888") << "it takes more diamonds than she has";
    // The sofa is sold in the shop, but this way of buying takes meals only.
    EXPECT_EQ(CodeOf(buy("sofa")), "400");
    const Json rice = buy("21");
    EXPECT_EQ(rice["item_id"].AsText(), "1413");
    // The meal cost 30 coins.
    EXPECT_EQ(Purse(ann), "4970 200");
    // The bag id comes from the answer to the purchase, so it means this very meal.
    const Form bite{{"bag_id", rice["bag_id"].AsText()}, {"use_num", "1"}};
    EXPECT_EQ(CodeOf(ann->Ask("bag/bagUse", bite)), "0");
    EXPECT_EQ(CodeOf(ann->Ask("bag/bagUse", bite)), "110143") << "it is eaten";

    // Without the ingredients cooking fails with the same code as a meal that is eaten up.
    EXPECT_EQ(CodeOf(cook()), "110143");
    Buy(ann, "22 3");
    EXPECT_EQ(cook()["item_id"].AsText(), "1411");
    // Of three strawberries one dish takes two.
    EXPECT_EQ(CodeOf(cook()), "110143") << "one strawberry isn't enough";
}
