// Gifts: each is paid for once, whatever one taps and whatever gets lost; and the banner that tells of them.
#include "commerce/gifts/GiftMessage.h"
#include "commerce/gifts/GiftSendContorller.h"
#include "commerce/gifts/GiftSendWishData.h"
#include "commerce/gifts/UIGiftCtr.h"
#include "commerce/gifts/UIGiftSendCtr.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "proto/records/MasterData.h"
#include "tests/net/Api.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

namespace {

// Drives the gift page, the page for sending money and the banner through their controls, against
// a server whose answers are laid out beforehand. A test opens a page with OpenGifts or OpenMoney,
// which queue the answers and forget earlier questions, then taps and looks at the questions
// asked, the coins left and the texts shown. Answers are used up in order, so their order has to
// follow the requests that the page makes. Reading and writing the gift message and showing the
// banner are tested without any request.
const std::string Gifts = "UGUI/UILayerPop/UIGIftView/GiftView/Card/", Foot = Gifts + "Foot/",
                  Cells = Gifts + "Gifts/Viewport/Content/Cells",
                  Money = "UGUI/UILayerPop/GiftSendDetailView/UIGiftSendDetail/Sheet/Box/Content/",
                  Yes = "UGUI/UILayerPop/hintbillboard/GB/Sure",
                  Banner = "UGUI/UILayerGuide/UIGiftSendView/GiftSendView2/Banner/";

// The user has 50 coins and 10 diamonds.
class GiftsTest : public Api {
protected:
    // The controllers are members, so they exist before this body calls Init on them, and they
    // live as long as the test. The rows differ only in their type: the whale's 4 makes it fill
    // the screen, the rose's 2 does not.
    GiftsTest() {
        for (const auto& controller : controllers_)
            controller->Init();
        for (const char* id : {"rose", "whale"}) {
            auto row = Create<CFG_Vantor_Gifts>();
            row->gifts_id = id;
            row->gifts_type = id == std::string("whale") ? "4" : "2";
            CfgManager::Instance().dic_vantor_gifts[id] = row;
        }
    }
    // The table is shared by the whole program and would otherwise keep these rows for the next
    // test.
    ~GiftsTest() override { CfgManager::Instance().dic_vantor_gifts.clear(); }

    // Two roses are the user's, a cake costs 20 coins, and a crown 30 diamonds.
    static constexpr const char* List = R"({"code": "0", "gifts_list": {"list": [
            {"gifts_id": "cake", "gifts_jb": "20", "gifts_zs": "0"},
            {"gifts_id": "crown", "gifts_jb": "0", "gifts_zs": "30"},
            {"gifts_id": "rose", "gifts_jb": "10", "gifts_zs": "0", "gift_count": 2}]}})";
    // Opens the page for Ada and returns once the gifts and her details are shown. The answers in
    // says are for what is asked after that, in order. Questions are cleared before opening, so
    // Asked("giftsList") is already 1 when this returns.
    void OpenGifts(const std::vector<std::string>& says) {
        // Both answers in one, since the questions come in any order.
        const std::string both = engine::Replace(
            List, "gifts_list", R"(user_info": {"nickname": "Ada", "gender": 1}, "gifts_list)");
        answers = {both, both};
        answers.insert(answers.end(), says.begin(), says.end());
        questions.clear();
        auto ada = Create<MasterData>();
        ada->user_id = "8";
        ada->nickname = "Ada";
        CustomUtils::SendGift(ada, ESendGiftType::OnlyGift, "GiftView");
        Await([] {
            // Three gifts make four children here. Child 2 is the cake and child 3 the crown,
            // which is what Choose counts by.
            return At(Cells)->ChildCount() == 4 && Node::FindInWorld(Gifts + "Head/Whom/Kind");
        });
        Run(0.1);
    }
    static void Choose(int which) { At(Cells)->Child(which)->Get<engine::Toggle>()->SetOn(true); }
    static bool CanUse(const std::string& button) {
        return At(button)->Get<engine::Button>()->IsInteractable();
    }
    // Counts the questions since they were last cleared, by a part of their path.
    int Asked(const std::string& path) const {
        return int(std::ranges::count_if(
            questions, [&](const auto& question) { return question.path.contains(path); }));
    }
    static int Coins() { return MainAccountData::Instance()->userBase->jb; }

    // The first answer is for the question about the receiver, which a test can let fail through
    // whom. Those in says follow it. It returns after that one question has been asked and a
    // moment has passed, whether or not the answer was a good one.
    void OpenMoney(const std::vector<std::string>& says,
                   const char* whom = R"({"code": "0", "user_info": {"nickname": "Ada"}})") {
        answers = {whom};
        answers.insert(answers.end(), says.begin(), says.end());
        questions.clear();
        auto data = Create<GiftSendData>();
        data->userId = "8";
        SendMessage(GameCustomEvent::ON_GIFTSEND_OPEN, data);
        Await([this] { return questions.size() == 1; });
        Run(0.3);
    }

    // Gives the empty string when there is no banner, so a test can tell that it has gone.
    static std::string Shown() {
        auto banner = Node::FindInWorld(Banner + "Many");
        return banner ? TextAt(Banner + "Who") + " " + TextAt(Banner + "Many") : "";
    }

private:
    std::vector<Ref<brask::uikit::BaseController>> controllers_ = {
        Create<UIGiftCtr>(), Create<UIGiftSendCtr>(), Create<GiftSendContorller>()};
};

// The name serves as the giver's id too: Message("Ben") is "Ben|Ben||8|Ada||1|rose", with both
// pictures empty.
std::string Message(const std::string& from, const std::string& count = "1") {
    return from + "|" + from + "||8|Ada||" + count + "|rose";
}

} // namespace

TEST_F(GiftsTest, OnesOwnAreFreeAndNoMoreThanOneHas) {
    OpenGifts({R"({"code": "0", "accepter": {"user_id": "8"}})"});
    EXPECT_EQ(TextAt(Gifts + "Head/Whom/Kind"), "♂");
    EXPECT_FALSE(CanUse(Foot + "Less"));
    Tap(Foot + "More");
    EXPECT_FALSE(CanUse(Foot + "More")) << "there are only two";
    Tap(Foot + "Give");
    // Click comes without waiting, while the first request may still be under way. One request
    // with gifts_num=2 must come of both.
    At(Foot + "Give")->Get<engine::Button>()->Click(); // with the other thumb
    Await([] { return !UIGiftCtr::Instance()->uIGIftView; });
    Run(0.1);
    EXPECT_EQ(Asked("giftsSend"), 1);
    EXPECT_TRUE(std::ranges::any_of(
        questions, [](const auto& question) { return question.body.contains("gifts_num=2"); }));
    // The two roses were the user's own, so no coins are taken, although the list has a price of
    // 10 for them.
    EXPECT_EQ(Coins(), 50);
}

TEST_F(GiftsTest, WhoLacksTheMoneyIsAskedToGetSome) {
    // Three cakes cost 60 of 50 coins, and a crown 30 of 10 diamonds. The count starts at 1, so
    // three cakes need two taps on More.
    for (auto [which, times] : {std::pair{2, 3}, {3, 1}}) { // three cakes, or a crown
        OpenGifts({});
        Choose(which);
        for (int i = 1; i < times; ++i)
            Tap(Foot + "More");
        Tap(Foot + "Give");
        EXPECT_FALSE(UIGiftCtr::Instance()->uIGIftView);
        EXPECT_EQ(Asked("giftsSend"), 0);
        Run(0.5);
        Tap("UGUI/UILayerPop/hintbillboard/GB/Cancel");
        Run(0.5);
    }
}

TEST_F(GiftsTest, WhatDoesNotComeIsAskedForAgainFromTheOpenPage) {
    AllowErrors("code:403");
    const char* no = R"({"code": "403"})";
    // Both questions of the opening page are refused, and the list is there for the one after the
    // tap. OpenGifts can't be used, as it waits for cells that don't come at first.
    answers = {no, no, List};
    auto whom = Create<MasterData>();
    whom->user_id = "8";
    whom->nickname = "Ada";
    CustomUtils::SendGift(whom, ESendGiftType::OnlyGift, "GiftView");
    const std::string failed = Gifts + "Failed";
    Await([&] { return bool(Node::FindInWorld(failed)); });
    Tap(failed);
    Await([] { return At(Cells)->ChildCount() == 4; });
    EXPECT_FALSE(Node::FindInWorld(failed));
    EXPECT_TRUE(CanUse(Foot + "Give"));
}

TEST_F(GiftsTest, WhoeverGetsTheMoneyIsAskedForAgain) {
    AllowErrors("code:403");
    OpenMoney({}, R"({"code": "403"})");
    // Only the next answer is a good one. Nothing is tapped after this, so the page has to ask
    // again by itself for the name to appear.
    answers = {R"({"code": "0", "user_info": {"nickname": "Ada"}})"};
    EXPECT_EQ(TextAt(Money + "Whom/Who/Name"), "");
    Await([] { return TextAt(Money + "Whom/Who/Name") == "Ada"; }, 8);
}

// A notification leads to Ben's page, which lies over the one for Ada.
TEST_F(GiftsTest, WordsForSomebodyAreForNobodyElse) {
    // Unsent words are kept for each receiver: Ben's page starts empty, and Ada's words are back
    // when her page is opened again.
    OpenMoney({});
    auto words = At(Money + "Words")->Get<engine::InputField>();
    words->SetText("Happy birthday, Ada");
    auto ben = Create<GiftSendData>();
    ben->userId = "9";
    SendMessage(GameCustomEvent::ON_GIFTSEND_OPEN, ben);
    EXPECT_EQ(words->Text(), "");
    SendMessage(GameCustomEvent::ON_GIFTSEND_CLOSE); // a game begins
    // OpenMoney clears the questions and waits for exactly one, so what is still under way for Ben
    // has to be over first.
    AwaitAnswers();
    OpenMoney({});
    EXPECT_EQ(At(Money + "Words")->Get<engine::InputField>()->Text(), "Happy birthday, Ada");
}

TEST_F(GiftsTest, AfterARefusalTheSameGiftIsChosen) {
    ExpectError("code:403");
    // The answers are for the refused gift, for the list that is then loaded again, and for the
    // second try. Two cakes cost 40 of the 50 coins, so money doesn't stand in the way.
    OpenGifts({R"({"code": "403"})", List, R"({"code": "0"})"});
    Choose(2);
    Tap(Foot + "More");
    Tap(Foot + "Give");
    Await([&] { return Asked("giftsList") == 2; });
    Run(0.3);
    // The new list must not put the choice back to another gift or the count back to 1, or the
    // second tap would give something else.
    EXPECT_EQ(TextAt(Foot + "Count"), "2");
    Tap(Foot + "Give");
    Await([&] { return Asked("giftsSend") == 2; });
    EXPECT_TRUE(questions.back().body.contains("gifts_id=cake&gifts_num=2"))
        << questions.back().body;
}

TEST_F(GiftsTest, WhoeverWantsNoGiftsHasItSaid) {
    ExpectError("code:403");
    OpenGifts({R"({"code": "403", "message": "They don't want any"})", List});
    Choose(2);
    Tap(Foot + "Give");
    AwaitAnswers();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "They don't want any");
}

// Without an answer the page can't know whether the gift was paid for. It doesn't send again,
// which could cost twice, but loads the list, whose purse of 30 shows that the 20 for the cake are
// gone.
TEST_F(GiftsTest, AfterALostAnswerThePurseAndTheListTell) {
    ExpectError("giftsSend");
    OpenGifts({"-", engine::Replace(List, "gifts_list",
                                    R"(user_info": {"zs": 10, "jb": 30}, "gifts_list)")});
    Choose(2);
    Tap(Foot + "Give");
    Await([] { return Coins() == 30; });
    AwaitAnswers();
    EXPECT_EQ(Asked("giftsSend"), 1);
    EXPECT_EQ(Asked("giftsList"), 2);
    EXPECT_TRUE(UIGiftCtr::Instance()->uIGIftView);
}

// The purse shown held 50, enough for the cake at 20, so the request goes out. After the refusal
// the coins become the 5 that the new list tells of.
TEST_F(GiftsTest, ThePurseIsAskedWhenTheServerFindsLessInIt) {
    ExpectError("code:888886");
    OpenGifts(
        {R"({"code": "888886"})",
         engine::Replace(List, "gifts_list", R"(user_info": {"zs": 10, "jb": 5}, "gifts_list)")});
    Choose(2);
    Tap(Foot + "Give");
    Await([] { return Coins() == 5; });
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Not enough money");
}

TEST_F(GiftsTest, MoneyIsSentOnceItIsKnownHowMuch) {
    OpenMoney({R"({"code": "0", "cjb": 20})"});
    auto number = At(Money + "Number")->Get<engine::InputField>();
    struct {
        const char* typed;
        bool canSend;
    } cases[] = {{"", false}, {"0", false}, {"51", false}, {"99999999", false}, {"50.7", true}};
    for (const auto& [typed, canSend] : cases) {
        number->SetText(typed);
        EXPECT_EQ(CanUse(Money + "Send"), canSend) << typed;
    }
    // The second tap on the same amount must not switch it off or empty the number.
    for (int i = 0; i < 2; ++i) {
        Tap(Money + "Amounts/1"); // 20
        EXPECT_TRUE(At(Money + "Amounts/1")->Get<engine::Toggle>()->IsOn());
        EXPECT_EQ(number->Text(), "20");
    }
    // Two clicks before the question is confirmed still lead to a single request, and 50 coins
    // less 20 leave 30.
    for (int i = 0; i < 2; ++i)
        At(Money + "Send")->Get<engine::Button>()->Click();
    Run(0.5);
    Tap(Yes);
    Await([] { return Coins() == 30; });
    EXPECT_EQ(Asked("sendGiftsWishMoney"), 1);
    EXPECT_TRUE(questions.back().body.contains("count=20"));
    EXPECT_TRUE(questions.back().body.contains("type=1"));
}

TEST_F(GiftsTest, MessagesOfOthersMayBeSenseless) {
    // A message has eight parts, or nine with UE before the gift. Counts are kept within 1 and
    // 9999: -5 becomes 1, and 99999999999, too big for 32 bits, becomes 9999. Seven parts or an
    // empty gift give no message.
    struct {
        const char* text;
        std::string read;
    } cases[] = {{"7|Ben|b.png|8|Ada|a.png|3|rose", "Ben 3 rose"},
                 {"7|Ben|b.png|8|Ada|a.png|1|UE|whale", "Ben 1 whale on the screen"},
                 {"7|Ben|b.png|8|Ada|a.png|-5|rose", "Ben 1 rose"},
                 {"7|Ben|b.png|8|Ada|a.png|99999999999|rose", "Ben 9999 rose"},
                 {"7|Ben|b.png|8|Ada|a.png|3", ""},
                 {"|||||||", ""},
                 {"", ""}};
    for (const auto& [text, read] : cases) {
        auto gift = GiftMessage::Read(text);
        EXPECT_EQ(gift ? Format("{0} {1} {2}", gift->from.name, gift->count, gift->gift) +
                             (gift->FillsScreen() ? " on the screen" : "")
                       : "",
                  read)
            << text;
    }
    GiftMessage gift;
    // A bar inside a name would shift the parts after it, so Write leaves bars out and "B|en|"
    // becomes "Ben". The count was never set and is written as 1.
    gift.from = {"7", "B|en|", ""};
    gift.to = {"8", "Ada", "a.png"};
    gift.gift = "whale";
    EXPECT_EQ(gift.Write(), "7|Ben||8|Ada|a.png|1|UE|whale");
}

TEST_F(GiftsTest, TheBannerTellsOfTheLastGift) {
    auto tell = [](const std::string& message) {
        SendMessage(GameCustomEvent::OPEN_GIFT_SEND_VIEW, message);
        Run(0.1);
    };
    tell(Message("Ben"));
    EXPECT_EQ(Shown(), "Ben x1");
    Run(2);
    // Ben's banner has been up for about 2 seconds by now. Cleo's must get its full time from
    // here: it is still there after 2.1 seconds and gone after 3.1, so the end of Ben's time must
    // not close it.
    tell(Message("Cleo", "4"));
    EXPECT_EQ(Shown(), "Cleo x4");
    Run(2);
    EXPECT_EQ(Shown(), "Cleo x4");
    Run(1);
    EXPECT_EQ(Shown(), "");
}
