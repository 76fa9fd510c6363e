// What is paid for, watched or won comes once, whatever becomes of the answers.
#include "commerce/payment/Purse.h"
#include "commerce/adverts/AdController.h"
#include "commerce/adverts/AdRewardVideo.h"
#include "commerce/adverts/FreePack.h"
#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/GradePrefectNodeUI.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyItem.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/payment/PayMoneyRoundCorona.h"
#include "commerce/payment/PlayGameNodeUI.h"
#include "commerce/payment/RoundCorona.h"
#include "config/AppSettings.h"
#include "core/events/MessageTypes.h"
#include "core/world/CommonCoroutine.h"
#include "core/world/Visit.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/input/Touch.h"
#include "engine/ui/Rectangle.h"
#include "net/http/SharedCall.h"
#include "platform/AdvertService.h"
#include "room/RoomDoors.h"
#include "tests/net/Api.h"
#include "ui/mvc/LandScapeChange.h"

using engine::Device;

namespace {

// Checks that coins, prizes and VIP time reach the account once, although the store, the server's
// message and the server's answers may come in another order, late or not at all. A test fills a
// queue of answers, acts, and counts the questions that were asked. Answers are handed out in the
// order of the questions, so the order in each list matters, and a stray question would take an
// answer meant for another. Device stands for the phone's store and adverts, and Run moves the
// app's time past the pauses and limits under test.
constexpr const char *Ordered = R"({"code": "0", "order_data": {"cpOrderId": "17"}})",
                     *Unpaid = R"({"code": "404"})",
                     *Brought = R"({"code": "0", "order_info": {"ajb": 100, "azs": 0}})",
                     *Reward = R"({"code": "0", "ajb": 100})";

// Builds the server's answer about the user. The 10 for "zs" is the same as in the messages below,
// so that just the coins differ.
std::string Has(int coins) {
    return R"({"code": "0", "user_info": {"zs": 10, "jb": )" + ToText(coins) + "}}";
}

// Keeps what became of the latest order. The phone's store is replaced by one that opens and then
// says nothing by itself, so each test decides through StoreSays whether and when it answers.
class PurseTest : public Api {
protected:
    PurseTest() {
        brask::utils::CommonCoroutine::Init();
        Device::OnCall("requestPay", [this](const auto&) {
            isAtStore = true;
            return Json();
        });
    }
    // Places an order and returns once the store is up. By then the first of the given answers is
    // used, so the rest belong to the questions about whether the order was paid and what the user
    // has.
    void Order(const std::vector<std::string>& says) {
        Run(1); // by now the store of the last order is up
        // An answer on its way would take one of the new ones.
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        answers = says;
        questions.clear();
        isAtStore = false;
        outcome.reset();
        // Another pack each time, since one that nobody has confirmed isn't paid again.
        ChargeOrder::Send({.chargeId = "coins" + ToText(++packs)},
                          [this](auto what) { outcome = what; });
        Await([this] { return isAtStore; });
    }
    // The id has to be the one in Ordered, since the store's word is about that order.
    static void StoreSays(const char* message) {
        Device::Tell("PalluPlatformSDK", message, R"({"cpOrderId": "17"})");
        Run(0.1);
    }
    // The server's message, with what the user has by then.
    static void Bring(int coins, int now) {
        // The first pair is what was gained and the second what the user has in all. AskNow then
        // makes open orders ask the server at once instead of waiting for their next turn.
        Purse::Receive({coins, 0}, Purse::Money{now, 10});
        ChargeOrder::AskNow();
    }
    // This is the client's own count, which the answers and messages are meant to bring in line
    // with the server's.
    static int Coins() { return MainAccountData::Instance()->userBase->jb; }
    // Compares by a part of the path, so "paymentOrder" counts "paymentOrderInfo" as well. Whoever
    // wants the orders alone has to subtract the latter.
    int Asked(const std::string& path) const {
        return int(std::ranges::count_if(
            questions, [&](const auto& question) { return question.path.contains(path); }));
    }

    int packs = 0;
    bool isAtStore = false;
    // Stays empty until the order calls back, so a test can tell an order that is still open from
    // a finished one.
    std::optional<ChargeOrder::Outcome> outcome;
};

} // namespace

TEST_F(PurseTest, AnOrderBringsItsMoneyOnce) {
    using Outcome = ChargeOrder::Outcome;
    AllowErrors("code:404");
    struct {
        const char* name;
        double message; // seconds after the store's answer; the server is asked by itself after 5
        int coins;      // the coins that the message tells of
        std::vector<std::string> says;
        Outcome outcome;
    } cases[] = {
        {"the message comes first", -1, 100, {Ordered, Brought}, Outcome::Paid},
        {"it comes soon", 1, 100, {Ordered, Brought}, Outcome::Paid},
        {"it comes late", 8, 100, {Ordered, Brought}, Outcome::Paid},
        {"the server knows it late", 8, 100, {Ordered, Unpaid}, Outcome::Late},
        {"it is about something else", 1, 0, {Ordered, Unpaid, Unpaid, Brought}, Outcome::Paid}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        const int before = Coins();
        auto bring = [&] { Bring(expected.coins, before + expected.coins); };
        Order(expected.says);
        if (expected.message < 0)
            bring();
        StoreSays("onPaySuccess");
        if (expected.message == 1) {
            Run(1);
            bring();
            // Both questions that the message causes must be out before time goes on. In the last
            // case they use up the two Unpaid answers, which leaves Brought for the check after
            // five seconds.
            Await([this] { return Asked("paymentOrderInfo") == 1 && Asked("userInfo") > 0; });
            AwaitAnswers(); // each question takes its own answer
        }
        // Goes just past the five seconds after which an order asks by itself.
        Run(5.1);
        Await([this] { return outcome.has_value(); });
        // The late message comes when the outcome is already known. After a paid order it must add
        // nothing more, and after a late one it is what brings the coins.
        if (expected.message > 5)
            bring();
        EXPECT_EQ(outcome, expected.outcome);
        // The message and the answer tell of the same 100 coins, so the count must rise by 100 and
        // not by 200.
        Await([=] { return Coins() == before + 100; });
        EXPECT_EQ(Asked("paymentOrder") - Asked("paymentOrderInfo"), 1);
        // A paid order leads to two questions for the user's total, one for the answer and one for
        // the message. In the late case the answer brought nothing, so there is one.
        const int told = expected.outcome == Outcome::Late ? 1 : 2;
        Await([&] { return Asked("userInfo") == told; }); // to be sure, each time
    }
}

TEST_F(PurseTest, WhatTheStoreNeverAnswersComesAllTheSame) {
    AllowErrors("code:404");
    // An answer made for the question about the user can reach the question about an order, as
    // with the third order below.
    AllowErrors("no such \"order_info\"");
    Order({Ordered, Brought});
    // The store is silent here, so the message alone must finish the order. The coins then go from
    // 50 to 150, to 250 with the second order and to 350 with the third.
    Bring(100, 150);
    Await([this] { return outcome.has_value(); });
    EXPECT_EQ(outcome, ChargeOrder::Outcome::Paid);
    Await([] { return Coins() == 150; });

    Order({Ordered, Brought}); // the same pack, and this time the message is lost
    StoreSays("onPaySuccess");
    Run(5.1);
    Await([this] { return outcome.has_value(); });
    Await([] { return Coins() == 250; });

    Order({Ordered, Has(350)}); // nobody answers for this order
    Bring(100, 350);
    Await([] { return Coins() == 350; }); // though that answer was about the order before
}

TEST_F(PurseTest, WhatTheServerCantSayYetIsAskedAgain) {
    AllowErrors("code:404");
    AllowErrors("no such \"user_info\"");
    const char* nothing = R"({"code": "0", "order_info": {"ajb": 0, "azs": 0}})";
    // There are two ways of not knowing yet: an error, and a proper answer that tells of zero
    // coins. Neither may end the order.
    for (const char* says : {Unpaid, nothing}) {
        SCOPED_TRACE(says);
        // After the order, the three answers go to the first check, to the question about the user
        // and to the check after five seconds. Brought is left for the one ten seconds later.
        Order({Ordered, says, says, says, Brought}); // the store never answers
        Bring(0, Coins());
        Await([this] { return Asked("paymentOrderInfo") == 1 && Asked("userInfo") > 0; });
        // The pause between checks grows from 5 to 10 seconds, and before each the order must
        // still be open.
        for (double pause : {5.1, 10.1}) {
            AwaitAnswers();
            EXPECT_EQ(outcome, std::nullopt);
            Run(pause);
        }
        Await([this] { return outcome.has_value(); });
        EXPECT_EQ(outcome, ChargeOrder::Outcome::Paid);
    }
}

TEST_F(PurseTest, TheSecondTapBeforeTheStoreIsUpOrdersNothing) {
    int opened = 0, cancelled = 0;
    auto tap = [&] {
        ChargeOrder::Send({.chargeId = "coins"}, [&](auto) { ++cancelled; }, [&] { ++opened; });
    };
    // One answer is enough, since the second and third tap must not reach the server.
    answers = {Ordered};
    tap();
    tap();
    Await([this] { return isAtStore; });
    Run(0.3);
    tap();
    EXPECT_EQ(Asked("paymentOrder"), 1);
    EXPECT_EQ(cancelled, 2);
    // A refused tap calls both callbacks at once, so this counts taps that are over and not stores
    // that are up. The call for the first tap follows within the next second and makes it 3.
    EXPECT_EQ(opened, 2);
    Run(1);
    EXPECT_EQ(opened, 3);
}

TEST_F(PurseTest, WhoeverClosesThePurseAfterPayingReadsWhenItComes) {
    AllowErrors("code:404");
    MainAccountData::Instance()->first_pay = true;
    answers = {Ordered, Unpaid};
    auto purse = engine::BuildTemplate("UI/PayMoney/PayMoney", At("UGUI/UGUIRoot"));
    auto pack = Create<PaymentStruct::MoneyTable>();
    pack->charge_id = "coins";
    pack->charge_jb = "100";
    auto item = purse->GetBelow<PayMoneyItem>(engine::Inactive::Include);
    item->SetItemData(pack);
    item->Tap();
    Await([this] { return isAtStore; });
    // The page goes while the store is open, so the outcome can't be shown there and has to come
    // as a toast over whatever is open.
    DestroyNow(purse);
    StoreSays("onPaySuccess");
    Run(5.1);
    const std::string toast = "UGUI/UILayerSys/UniversalHnit";
    Await([&] { return bool(Node::FindInWorld(toast)); });
    EXPECT_EQ(TextAt(toast), "Paid! It arrives in a moment");
}

TEST_F(PurseTest, WordOfAPaymentStopsNobodyWhoPlays) {
    // The server keeps its answer back, so the question stays under way for the whole check. The
    // user must not be blocked meanwhile.
    holds = true;
    PayMoneyController::RefreshList();
    Await([this] { return questions.size() == 1; });
    EXPECT_FALSE(IsBusy());
}

TEST_F(PurseTest, ThePurseShowsWhatTheServerHas) {
    // An answer tells what was gained, while a message also tells the total at the time it was
    // written. That total may be out of date when it arrives.
    auto answer = [] { Purse::Receive({100, 0}); };
    auto message = [](int now) { Purse::Receive({100, 0}, Purse::Money{now, 10}); };
    auto spend = [](int coins) { MainAccountData::Instance()->CalculateMoney(-coins, 0); };
    struct {
        const char* name;
        std::function<void()> happens;
        int has;
    } cases[] = {{"two packs at one price, their messages swapped",
                  [&] {
                      answer();
                      message(250);
                      answer();
                      message(150);
                  },
                  250},
                 {"all of it is spent before the message comes",
                  [&] {
                      answer();
                      spend(100);
                      message(150);
                  },
                  50},
                 {"some of it is spent after a login, and then the message comes",
                  [&] {
                      spend(-100); // the login's
                      spend(20);
                      message(150);
                  },
                  130}};
    // Each case starts with 50 coins. In the first, two packs make 250, though the message that
    // comes last still says 150. In the second, 50 + 100 - 100 leaves 50. In the third, 50 + 100 -
    // 20 leaves 130, and the message's 150 is from before the 20 were spent.
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        MainAccountData::Instance()->userBase->jb = 50;
        answers = {Has(expected.has)};
        expected.happens();
        Await([&] { return Coins() == expected.has; });
        // The right number may be there for a moment and then be overwritten, so it is checked
        // again when all answers are in.
        Run(1);
        AwaitAnswers();
        EXPECT_EQ(Coins(), expected.has);
    }
}

TEST_F(PurseTest, WhatIsUnderWayIsNotCountedTwice) {
    // The first 30 may or may not include the purchase that is under way. Applying its 20 on top
    // would miss the server's number by 20, so there is another total to ask for afterwards.
    answers = {Has(30), R"({"code": "0", "cjb": 20})", Has(30)};
    holds = true;
    bool isTold = false;
    Purse::Refresh([&](bool) { isTold = true; });
    // Waiting for each question before the next fixes the order, so the refresh is surely older
    // than the purchase.
    Await([this] { return questions.size() == 1; });
    SharedCall::Ask("shop/shopGoodsBuy", {}, &SharedCall::Ignore, &SharedCall::Ignore);
    Await([this] { return questions.size() == 2; });
    holds = false;
    Await([&] { return isTold; });
    EXPECT_EQ(Coins(), 30);
}

TEST_F(PurseTest, AFilmThatUploadsKeepsNobodyWaiting) {
    delay = std::chrono::seconds(3);
    SharedCall::Ask("upload/uploadAlbum", {}, &SharedCall::Ignore, &SharedCall::Ignore);
    Await([this] { return questions.size() == 1; });
    // The upload has been asked for and keeps its three seconds, while questions from here on are
    // answered at once.
    delay = {};
    answers = {Has(30)};
    bool isTold = false;
    Purse::Refresh([&](bool) { isTold = true; });
    Await([&] { return isTold; });
    // The upload is still running when the refresh is told, which shows that the refresh didn't
    // wait for it. A purchase under way is another matter, since it changes the coins.
    EXPECT_TRUE(engine::WebRequest::IsAnyUnderWay());
}

TEST_F(PurseTest, OnlyAWatchedClipPays) {
    AdController::GetInstance()->mAdDic[MediationAdType::RewardVideo] = [] {
        auto video = Create<AdRewardVideo>();
        video->InitAd("clip");
        return video;
    }();
    for (const char* end : {"Missing", "ClosedEarly", "Watched"}) {
        SCOPED_TRACE(end);
        AppSettings::Set("advert", end);
        answers = {Reward};
        questions.clear();
        const int before = Coins();
        int done = 0;
        // Both taps have to be told that it is over, but together they may claim one reward at
        // most.
        for (int tap = 0; tap < 2; ++tap)
            FreePack::Watch("free", [&] { ++done; });
        Await([&] { return done == 2; });
        const bool isWatched = std::string(end) == "Watched";
        EXPECT_EQ(Asked("paymentFromAdvert"), int(isWatched));
        EXPECT_EQ(Coins(), before + (isWatched ? 100 : 0));
    }
}

TEST_F(PurseTest, AClipThatNeverLoadsEndsTheWait) {
    Device::OnCall("loadAdvert", [](const auto&) { return Json(); });
    Device::OnCall("hasAdvert", [](const auto&) { return Json(false); });
    auto video = Create<AdRewardVideo>();
    video->InitAd("clip");
    int dropped = 0, missing = 0;
    // The second request takes the place of the first, whose third callback tells it so at once.
    // When the time is up, just the second hears that there is no clip, so missing is 1 and not 2.
    video->ShowAd("", {}, [&] { ++dropped; }, {}, [&] { ++missing; });
    video->ShowAd("", {}, {}, {}, [&] { ++missing; });
    EXPECT_EQ(dropped, 1) << "somebody else asked meanwhile";
    Run(16);
    EXPECT_EQ(missing, 1);
}

TEST_F(PurseTest, AClipThatNobodyWaitsForAnyMoreDoesntOpenInTheNextPlace) {
    int shown = 0, dropped = 0;
    Device::OnCall("loadAdvert", [](const auto&) { return Json(); });
    Device::OnCall("hasAdvert", [](const auto&) { return Json(false); });
    Device::OnCall("showAdvert", [&](const auto&) {
        ++shown;
        return Json();
    });
    auto video = Create<AdRewardVideo>();
    video->InitAd("clip");
    AdController::GetInstance()->mAdDic[MediationAdType::RewardVideo] = video;
    // The plus sign turns the lambda into a plain function pointer, so both ways of leaving have
    // one type and fit into the list.
    for (auto leave : {+[] { Visit::End(); }, &RoomDoors::TurnPage}) {
        dropped = 0;
        video->ShowAd("", {}, [&] { ++dropped; }, {}, {});
        EXPECT_TRUE(IsBusy()) << "or the user would begin something else";
        leave();
        EXPECT_FALSE(IsBusy());
        // The clip arrives after the user has left. Nobody waits for it any more, so it must not
        // be shown, and the request must not be dropped a second time.
        AdvertService::GetInstance()->news(AdvertNews::Loaded, "clip");
        EXPECT_EQ(shown, 0);
        EXPECT_EQ(dropped, 1);
    }
}

TEST_F(PurseTest, AClipThatNeverEndsBlocksNoOther) {
    Device::OnCall("hasAdvert", [](const auto&) { return Json(true); });
    Device::OnCall("showAdvert", [](const auto&) { return Json(); });
    auto video = Create<AdRewardVideo>();
    video->InitAd("clip");
    struct {
        std::vector<const char*> news; // what the advert tells, and then no more
        float seconds;
        const char* end;
    } cases[] = {
        {{}, 16, "failed"}, {{"Shown"}, 181, "failed"}, {{"Shown", "Rewarded"}, 181, "earned"}};
    for (const auto& expected : cases) {
        std::string end;
        video->ShowAd(
            "", {}, [&] { end += "failed"; },
            [&](bool isEarned) { end += isEarned ? "earned" : "closed"; }, {});
        for (const char* news : expected.news)
            AdvertService::GetInstance()->news(ParseEnum<AdvertNews>(news).value(), "clip");
        // Stops two seconds before the limit, when nothing may have ended: at 14 seconds for a
        // clip that never showed and at 179 for one that did. The next two seconds must bring the
        // end.
        Run(expected.seconds - 2, 0.2);
        EXPECT_EQ(end, "");
        Run(2, 0.2);
        EXPECT_EQ(end, expected.end);
    }
}

TEST_F(PurseTest, TheWheelStopsWhereItShouldAtAnySpeed) {
    auto wheel = Create<Node>("Wheel", At("UGUI/UGUIRoot"));
    Create<Node>("Pointer", wheel);
    auto disc = wheel->Add<RoundCorona>();
    for (double frame : {0.01, 0.1, 0.3})
        for (int part : {0, 3, 7, 7}) {
            bool isDone = false;
            disc->Turn(part, [&] { isDone = true; });
            // Each turn has to last more than four seconds and end by the sixth, whether the
            // frames are short or as long as 0.3 seconds.
            Run(4, frame);
            EXPECT_FALSE(isDone);
            Run(2, frame);
            EXPECT_TRUE(isDone);
            EXPECT_EQ(disc->PartAtTop(), part);
        }
}

TEST_F(PurseTest, TheWheelShowsEachPrize) {
    auto wheel =
        engine::BuildTemplate("UI/PayMoney/Wheel", At("UGUI/UGUIRoot"))->Get<PayMoneyRoundCorona>();
    int prizes = 0;
    Watcher::On(MessageTypes::Open_CommonGet_Reward, [&](const auto&, const auto&) { ++prizes; });
    struct {
        const char* part;
        bool turns;
    } cases[] = {{R"("reward_id": 3, )", true},
                 {"", false},
                 {R"("reward_id": 0, )", false},
                 {R"("reward_id": 9, )", false}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.part);
        answers = {std::string(R"({"code": "0", "ajb": 20, )") + expected.part +
                   R"("reward_detail": {"reward_jb": 20}})"};
        const int before = Coins();
        prizes = 0;
        wheel->OnClickDrawFun();
        // The coins count as soon as the answer is there and don't wait for the wheel to stop.
        Await([=] { return Coins() == before + 20; });
        // With a part to stop at, the prize page waits for the end of the turn. If the part is
        // missing, 0 or 9, there is nothing to turn to and it comes at once.
        EXPECT_EQ(prizes, int(!expected.turns));
        Run(6);
        EXPECT_EQ(prizes, 1);
    }
    answers = {R"({"code": "0", "ajb": 20, "reward_id": 3, "reward_detail": {"reward_jb": 20}})"};
    const int before = Coins();
    wheel->OnClickDrawFun();
    Await([=] { return Coins() == before + 20; });
    // The wheel goes while it is still turning. The count was 1 after the last case, so 2 means
    // that this prize was shown without the end of the turn.
    DestroyNow(&wheel->ThisNode());
    EXPECT_EQ(prizes, 2) << "whoever is called away reads of it, too";
}

TEST_F(PurseTest, WhatCameOnAnotherPhoneIsNotLacking) {
    answers = {R"({"code": "0", "user_info": {"jb": 500, "zs": 10}})"};
    // The client's own count is too low, so this says no and opens a hint. It also asks the
    // server, whose 500 coins then have to close the hint without a tap.
    EXPECT_FALSE(Purse::CanPay(100, 0));
    const std::string yes = "UGUI/UILayerPop/hintbillboard/GB/Sure";
    EXPECT_TRUE(Node::FindInWorld(yes));
    Await([] { return Coins() == 500; });
    Run(0.5);
    EXPECT_FALSE(engine::Touch::CanReach(At(yes)));
    EXPECT_TRUE(Purse::CanPay(100, 0));
}

TEST_F(PurseTest, VipTimeThatAFriendGaveShowsWithTheNextAnswer) {
    // This is the present moment for VIP times: an end at 5 lies in the past, while -1 stands for
    // no end.
    MainAccountData::Instance()->servertime = 1000;
    const auto& user = *MainAccountData::Instance()->userBase;
    // The text is put into the server's answer as it stands, so it has to begin with a comma or be
    // empty.
    auto refresh = [&](const std::string& vip) {
        answers = {R"({"code": "0", "user_info": {"jb": 500, "zs": 10)" + vip + "}}"};
        bool isThere = false;
        Purse::Refresh(Callback<bool>([&](bool) { isThere = true; }));
        Await([&] { return isThere; });
        return user.vip_level;
    };
    EXPECT_EQ(refresh(""), 0);
    EXPECT_EQ(refresh(R"(, "vip_level": 2, "vip_etime": -1)"), 2);
    EXPECT_EQ(refresh(""), 2) << "some servers don't tell of it there";
    EXPECT_EQ(refresh(R"(, "vip_level": 3, "vip_etime": 5)"), 2) << "that has ended";

    // The message below is heard by the controller, so that has to be there first.
    Create<PayMoneyController>()->Init();
    answers = {R"({"code": "0", "user_info": {"vip_level": 4, "vip_etime": -1}})"};
    SendMessage(GameCustomEvent::Home_XiaoXi_TiShi); // the friend's letter comes
    Await([&] { return user.vip_level == 4; });
}

TEST_F(PurseTest, ALateAnswerTakesNoVipTimeBack) {
    MainAccountData::Instance()->servertime = 1000;
    auto& user = *MainAccountData::Instance()->userBase;
    user.UpdataVIPInfo(1, 2000, 0);
    answers = {R"({"code": "0", "user_info": {"jb": 500, "zs": 10,
                   "vip_level": 1, "vip_etime": 2000}})"};
    holds = true;
    bool isThere = false;
    Purse::Refresh(Callback<bool>([&](bool) { isThere = true; }));
    Await([this] { return questions.size() == 1; });
    // The answer on its way still tells of level 1 until 2000. The newer purchase must win over
    // it, but the coins from the same answer are still to be taken.
    user.UpdataVIPInfo(2, 9000, 5); // bought while the answer is on its way
    holds = false;
    Await([&] { return isThere; });
    EXPECT_EQ(user.vip_level, 2);
    EXPECT_EQ(user.vip_etime, 9000);
    EXPECT_EQ(Coins(), 500);
}

TEST_F(PurseTest, AnOlderListTakesNoVipTimeBack) {
    auto& user = *MainAccountData::Instance()->userBase;
    auto ask = [] { PayMoneyProxy::GetPaymentList({}, Asking::Quiet); };
    auto learn = [&] { user.UpdataVIPInfo(2, -1, 0); };
    // The newer level comes from a second list in one round and straight from the account in the
    // other. Both times the older list, which knows of no VIP time, arrives last.
    for (const Callback<>& change : {Callback<>(ask), Callback<>(learn)}) {
        user.UpdataVIPInfo(0, 0, 0);
        questions.clear();
        answers = {R"({"code": "0", "payment_vip": {}})",
                   R"({"code": "0", "payment_vip": {"vip_level": 2, "vip_etime": -1}})"};
        delay = std::chrono::seconds(1);
        ask();
        Await([this] { return questions.size() == 1; });
        // The first question keeps its delay of a second, so a list that is asked for now
        // overtakes it.
        delay = {};
        change();
        AwaitAnswers();
        EXPECT_EQ(user.vip_level, 2);
        EXPECT_EQ((*PayMoneyProxy::paymentStruct)->payment_vip->vip_level, 2);
    }
}

// As strips, the pictures would show two foreheads to choose between.
TEST_F(PurseTest, PicturesToCompareAreNoStripsOnAPhoneHeldSideways) {
    for (bool isWide : {false, true}) {
        *LandScapeChange::isLandscape = isWide;
        auto page = engine::BuildTemplate("UI/PayMoney/Rate", At("UGUI/UGUIRoot"));
        page->AddRectangle().SetSize(isWide ? Vector2(2400, 1080) : Vector2(1080, 2400));
        page->Get<GradePrefectNodeUI>()->Open(Json::Parse(R"({"list": [{}, {}]})").value());
        Run(0.1);
        // Both areas are measured in the page's own coordinates, since rectangles relative to
        // different parents couldn't be compared.
        const engine::Rect upper = page->Find("Pair/Upper")->Rectangle().AreaIn(*page),
                           lower = page->Find("Pair/Lower")->Rectangle().AreaIn(*page);
        EXPECT_FALSE(upper.Overlaps(lower));
        // On a page of 2400 by 1080, pictures above each other would be about 2400 by 540, more
        // than four times as wide as high. Beside each other they stay below the limit of 1.5.
        EXPECT_LT(upper.width, 1.5f * upper.height);
        EXPECT_LT(lower.width, 1.5f * lower.height);
        DestroyNow(page);
    }
}

TEST_F(PurseTest, AGameThatWasPlayedPaysOnce) {
    auto page = engine::BuildTemplate("UI/PayMoney/Games", At("UGUI/UGUIRoot"));
    int prizes = 0;
    Watcher::On(MessageTypes::Open_CommonGet_Reward, [&](const auto&, const auto&) { ++prizes; });
    const std::string games =
        R"({"code": "0", "list": [{"game_id": "1", "reward_jb": "30", "game_time": 60,
                                   "user_game_time": 60, "task_status": 1},
                                  {"name": "Golf"}]})";
    // The answers alternate: the list, a claim that brings nothing, the list again, and a claim
    // that brings 30 coins.
    answers = {games, R"({"code": "0"})", games, R"({"code": "0", "ajb": 30, "reward_jb": 30})"};
    page->Get<PlayGameNodeUI>()->Open({});
    Await([&] { return bool(page->FindDeep("item(Clone)")); });
    // The button is looked up for each use, because the rows may be new or in another order after
    // the list was asked for again.
    auto take = [&] {
        return page->FindDeep("item(Clone)")->Find("Line/Go")->Get<engine::Button>();
    };
    // The first claim leaves the 50 coins as they were and shows no prize, but it must not use up
    // the game either: the second one makes 50 + 30 = 80.
    for (int coins : {50, 80}) { // at first the answer brings none, and the list is asked for
        take()->Click();
        AwaitAnswers();
        EXPECT_EQ(Coins(), coins);
    }
    EXPECT_EQ(prizes, 1);
    // The lookup gives the first row, which by now is the other game, and that has nothing to
    // collect.
    EXPECT_FALSE(take()->ThisNode().IsActive());
    EXPECT_EQ(TextAt("item(Clone)"), "Golf") << "what is done goes to the end";
}
