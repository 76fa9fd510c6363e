// Banners with news: which there are, and where they lead.
#include "core/events/MessageTypes.h"
#include "engine/gfx/Window.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "tests/TemplateText.h"
#include "tests/social/InboxTest.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/stack/UIManager.h"

namespace {

// Hands messages made by `From` to the controller of news banners and checks which banners come,
// how long they stay and what a tap on them asks of the server. The first test only looks at what
// NewsBanner::Of makes of a message; the others register the controller, send messages through
// NewsFeed, let time pass with Run and then look for UIMyMessNewsFeedItem nodes. Most waits follow
// from a banner's life: one second to slide in, three to stay, half a second to leave. Tests that
// call Load do so before the first message, so that the inbox already knows the senders and who of
// them is muted.
class NewsBannerTest : public InboxTest {};

TEST_F(NewsBannerTest, WhatIsWorthABanner) {
    using enum MyMessNewsFeedType;
    constexpr int news = MyMessNewsFeedController::News, friend_ = MyMessNewsFeedController::Friend;
    // An empty `button` differs from nullptr: the banner comes, but has no words on its button.
    // Where `stays` is left out, three seconds are expected; the invitations want ten.
    struct {
        int event, kind;
        const char* button; // nullptr: no banner
        float stays = 3;
    } cases[] = {{friend_, int(ChatType::normal), "立即查看"},
                 {friend_, int(ChatType::yaoQing_Scene), "同意", 10},
                 {int(LaiFang), 0, "立即查看"},
                 {news, int(GuanZhu), "回关"},
                 {news, int(HaoYouYaoQingFangJian), "立即前往", 10},
                 {news, int(UCGFangJianJinRu), "", 5},
                 {news, int(HaoYouShangXian), nullptr},
                 {news, int(ChangJinDianZan), nullptr}, // only told outside of the hub
                 {news, 99, nullptr},
                 {42, 1, nullptr}};
    for (const auto& c : cases) {
        auto message = From("Ada", "hello");
        message->event_type = c.event;
        message->sub_type = c.kind;
        auto banner = NewsBanner::Of(*message);
        SCOPED_TRACE(Format("{0}, {1}", c.event, c.kind));
        // Ends the test if it fails, as the checks below read through `banner`.
        ASSERT_EQ(bool(banner), c.button != nullptr);
        if (banner) {
            EXPECT_STREQ(banner->button, c.button);
            EXPECT_EQ(banner->stays, c.stays);
        }
    }
    // The message has no words of its own, so the room's name can only come from `extend`.
    auto invitation = From("Ada", "");
    invitation->event_type = friend_;
    invitation->sub_type = int(ChatType::yaoQing_Scene);
    invitation->extend = R"({"room_name": "Moon garden"})";
    EXPECT_TRUE(NewsBanner::Of(*invitation)->words.contains("Moon garden")) << "where to?";
    auto sale = From("", "Sold: a tee");
    // Without a `master` there is no nickname to take, and yet the banner needs a name.
    sale->master = nullptr;
    sale->event_type = int(GongNeng);
    EXPECT_NE(NewsBanner::Of(*sale)->name, "") << "it is from nobody, but what is it about?";
}

TEST_F(NewsBannerTest, TheyComeForAWhileAndNotFromThoseWhoAreMuted) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    // Ada is muted by `nodisturb` in her row, and her id there is the one that From gives to her
    // messages.
    Load({Row("Ada").Set("nodisturb", 1), Row("Ben"), Row("Cleo")});
    auto tell = [&](const char* who) {
        auto message = From(who, "hello");
        message->event_type = MyMessNewsFeedController::Friend;
        MyMessNewsFeedController::GetInstance()->NewsFeed(message);
        Run(0.1);
    };
    auto count = [] { return Node::FindBehaviours<UIMyMessNewsFeedItem>().size(); };
    tell("Ada");
    EXPECT_EQ(count(), 0u);
    tell("Ben");
    Run(2);
    // Three messages in a row from one person must share a banner: with Ben's that makes 2, not 4.
    for (int lines = 0; lines < 3; ++lines)
        tell("Cleo");
    EXPECT_EQ(count(), 2u) << "one for each person";
    // Counted from Ben's message, this ends at 0.1 + 2 + 0.3 + 2.5 = 4.9 seconds. His banner is
    // gone after 1 + 3 + 0.5 = 4.5, while Cleo's, 2.1 seconds younger, is still there. Two seconds
    // more are enough for hers.
    Run(2.5f); // each slides in for a second, stays for three, and leaves in half a second
    EXPECT_EQ(count(), 1u);
    Run(2);
    EXPECT_EQ(count(), 0u);

    Emvc::Inst()->ViewMgr()->PopAllView(true); // somebody went into a room
    Run(0.1);
    tell("Ben");
    EXPECT_EQ(count(), 1u);
    // Points to the banner without keeping it alive, so it turns false if the next message
    // replaces the banner instead of renewing it.
    auto banner = Node::FindBehaviour<UIMyMessNewsFeedItem>();
    tell("Ben");
    EXPECT_TRUE(banner) << "it goes under the finger";
}

TEST_F(NewsBannerTest, WhoIsMutedStaysSoAtTheNextStart) { // known before the inbox was opened
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    // Load isn't called here: the list comes only as the answer to what the controller asks once
    // messages arrive. They have to wait for it, or Ada would get a banner before it is known that
    // she is muted.
    answers = {Answer(1, 2, {Row("Ada").Set("nodisturb", 1), Row("Ben")})};
    auto tell = [&](const char* who) {
        auto message = From(who, "hello");
        message->event_type = MyMessNewsFeedController::Friend;
        MyMessNewsFeedController::GetInstance()->NewsFeed(message);
    };
    for (const char* who : {"Ada", "Ben", "Ada", "a stranger"})
        tell(who);
    auto count = [] { return Node::FindBehaviours<UIMyMessNewsFeedItem>().size(); };
    // Ben's and the stranger's. Somebody who is in no row counts as not muted, and both of Ada's
    // messages are dropped.
    Await([&] { return count() == 2; });
    AwaitAnswers();
    EXPECT_EQ(count(), 2u);
    EXPECT_EQ(questions.size(), 2u) << "one for all who wrote meanwhile";
    ExpectError("code:7");
    questions.clear();
    // The first question fails and the list from before comes after it. The right side is built in
    // full before it is assigned, so reading `answers[0]` here still gives the old entry.
    answers = {R"({"code": "7"})", answers[0]};
    tell("Cleo");
    // Cleo's message must survive the failed question. The count is 3 only as long as the other
    // two banners are up, so hers has to come within their time.
    Await([&] { return count() == 3; });
}

// A finger may be on its way to the banner's button, or to the banner itself if there is none.
TEST_F(NewsBannerTest, ABannerDoesntTurnIntoOneThatLeadsElsewhere) {
    using enum MyMessNewsFeedType;
    constexpr int news = MyMessNewsFeedController::News, friend_ = MyMessNewsFeedController::Friend;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    Load({Row("Ben")});
    auto tell = [&](int event, int kind, const char* extend) {
        auto message = From("Ben", "hello");
        message->event_type = event;
        message->sub_type = kind;
        message->extend = extend;
        MyMessNewsFeedController::GetInstance()->NewsFeed(message);
        Run(0.1);
        return Node::FindBehaviours<UIMyMessNewsFeedItem>().back(); // the banner on top
    };
    constexpr const char *lake = R"({"room_id": "1"})", *hill = R"({"room_id": "2"})";
    // The rows are steps of one story, not cases apart: each message is compared with the banner
    // that the one before it left. `renews` says that the same banner is kept. A photo after a
    // plain message renews, as both lead to the chat with Ben; the last two are of one kind but
    // lead to rooms 1 and 2, so the second needs a banner of its own.
    struct {
        int event, kind;
        const char* extend;
        bool renews;
    } const cases[] = {{friend_, int(ChatType::normal), "", false},
                       {friend_, int(ChatType::photo), "{}", true},
                       {news, int(GuanZhuHaoYouFaBuDongTai), "", false},
                       {news, int(UCGFangJianJinRu), lake, false},
                       {news, int(DongTaiPingLun), "", false},
                       {news, int(HaoYouYaoQingFangJian), lake, false},
                       {news, int(HaoYouYaoQingFangJian), hill, false}};
    Ref<UIMyMessNewsFeedItem> before;
    for (const auto& [event, kind, extend, renews] : cases) {
        auto banner = tell(event, kind, extend);
        // Nothing came before the first message, so it counts as not renewed. The seven steps take
        // 0.1 second each, 0.7 in all, so no banner leaves by its own time in between.
        EXPECT_EQ(before && before == banner, renews) << event << ", " << kind;
        before = banner;
    }
}

TEST_F(NewsBannerTest, TheyWaitForAnAnswerThatTheyWouldHide) {
    engine::Window::SetSize(2400, 1080);
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    Load({Row("Ben")});
    // The question has to be open before the message comes; half a second lets it appear.
    LeaveQuestion::Ask([] {}, [](const auto&) {});
    Run(0.5);
    auto message = From("Ben", "hello");
    message->event_type = MyMessNewsFeedController::Friend;
    MyMessNewsFeedController::GetInstance()->NewsFeed(message);
    // Longer than the 4.5 seconds of a banner's whole life. That it still exists afterwards shows
    // that its time doesn't run while it waits.
    Run(5);
    auto banner = Node::FindBehaviour<UIMyMessNewsFeedItem>();
    ASSERT_TRUE(banner);
    EXPECT_GT(banner->ThisNode().Rectangle().AnchoredPosition().y, 200) << "out of sight";
    LeaveQuestion::Close();
    // Enough for the second in which it slides in, after which it rests at 0.
    Run(1.5);
    EXPECT_EQ(banner->ThisNode().Rectangle().AnchoredPosition().y, 0);
}

TEST_F(NewsBannerTest, TheyComeDownOverOpenPages) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    Load({Row("Ben")});
    // A page with a canvas of its own, sorted at 60, and a backdrop that takes touches. Were the
    // banner sorted below it, the second check would find the backdrop instead.
    BuildText("Canvas: {overridesSorting: true, sortingOrder: 60}\n/Behind: {Backdrop: }",
              brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Default));
    auto message = From("Ben", "hello");
    message->event_type = MyMessNewsFeedController::Friend;
    MyMessNewsFeedController::GetInstance()->NewsFeed(message);
    // In the middle of the slide, which takes a second.
    Run(0.3);
    const Node& banner = Node::FindBehaviour<UIMyMessNewsFeedItem>()->ThisNode();
    // The place is worked out anew at each call because the banner moves. What lies on top there
    // must be the banner or something under its node; if nothing is touched, the answer is false.
    auto isTouched = [&] {
        auto touched = engine::Pointers::At(
            engine::Canvas::ToPixel(banner, banner.Rectangle().Area().Centre()));
        return touched && touched->IsUnder(banner);
    };
    EXPECT_FALSE(isTouched()) << "the tap was meant for what lay there";
    // 1.1 seconds since the message: the banner has arrived and may be tapped.
    Run(0.8);
    EXPECT_TRUE(isTouched());
}

TEST_F(NewsBannerTest, ABannerLeadsThereOnce) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    answers = {R"({"code": "0", "follow": 3})"};
    questions.clear();
    auto follower = From("Ada", "follows you");
    follower->event_type = MyMessNewsFeedController::News;
    follower->sub_type = int(MyMessNewsFeedType::GuanZhu);
    MyMessNewsFeedController::GetInstance()->NewsFeed(follower);
    Run(1.1);
    auto banner = Node::FindBehaviour<UIMyMessNewsFeedItem>();
    // Both clicks come in the same moment, with no time for the banner to leave in between, so it
    // has to remember by itself that it was used.
    for (int fingers = 0; fingers < 2; ++fingers)
        banner->Btn_ClickFun();
    Await([&] { return !questions.empty() && !IsBusy(); });
    Run(0.1);
    EXPECT_FALSE(banner);
    // Counts by path, since the banner may ask other things of the server as well.
    EXPECT_EQ(std::ranges::count_if(questions,
                                    [](const auto& question) {
                                        return question.path.ends_with("circle/friendFollow");
                                    }),
              1);
}

TEST_F(NewsBannerTest, ATapCountsThatBeginsAsTheBannersTimeEnds) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    answers = {R"({"code": "0", "follow": 3})"};
    auto follower = From("Ada", "follows you");
    follower->event_type = MyMessNewsFeedController::News;
    follower->sub_type = int(MyMessNewsFeedType::GuanZhu);
    MyMessNewsFeedController::GetInstance()->NewsFeed(follower);
    // 0.05 second before the banner's time ends at 1 + 3 = 4. The finger goes down now and up at
    // 4.05, so the banner must not leave under it.
    Run(3.95f); // it came in a second, and stays three
    const auto button = Node::FindBehaviour<UIMyMessNewsFeedItem>()->ThisNode().FindDeep("Action");
    engine::Touch::Down(engine::Canvas::ToPixel(*button, button->Rectangle().Area().Centre()));
    Run(0.1);
    // Emptied while the finger is down, so the one question found below was sent by letting go.
    questions.clear();
    engine::Touch::Up();
    Run(0.1);
    Await([&] { return !IsBusy(); });
    ASSERT_EQ(questions.size(), 1u);
    EXPECT_TRUE(questions[0].path.ends_with("circle/friendFollow"));
}

TEST_F(NewsBannerTest, TheSecondOfTwoQuickTapsDoesntReachTheBannerBelow) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    answers = {R"({"code": "0", "follow": 3})"};
    for (const char* who : {"Ada", "Ben"}) {
        auto follower = From(who, "follows you");
        follower->event_type = MyMessNewsFeedController::News;
        follower->sub_type = int(MyMessNewsFeedType::GuanZhu);
        MyMessNewsFeedController::GetInstance()->NewsFeed(follower);
    }
    Run(1.1);
    questions.clear();
    // Both banners lie in the same place, with Ben's, the later one, on top and last in the list.
    const auto button =
        Node::FindBehaviours<UIMyMessNewsFeedItem>().back()->ThisNode().FindDeep("Action");
    // Worked out once, before the first tap. The second tap goes to the same spot 0.1 second
    // later, when Ben's banner has been used and Ada's lies beneath.
    const Vector2 place = engine::Canvas::ToPixel(*button, button->Rectangle().Area().Centre());
    for (int taps = 0; taps < 2; ++taps) {
        engine::Touch::Down(place);
        Run(0.05);
        engine::Touch::Up();
        Run(0.05);
    }
    auto follows = [this](const char* who) {
        return std::ranges::count_if(questions, [&](const auto& question) {
            // The id in the body tells whom a question follows, so a follow sent for Ada by the
            // second tap would show up.
            return question.body.contains(std::string("user_id_f=") + who);
        });
    };
    Await([&] { return !questions.empty() && !IsBusy(); });
    EXPECT_EQ(follows("Ben"), 1);
    EXPECT_EQ(follows("Ada"), 0);
}

TEST_F(NewsBannerTest, WhomTheUserFollowsAlreadyIsntOffered) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    auto follower = From("Ada", "follows you");
    follower->event_type = MyMessNewsFeedController::News;
    follower->sub_type = int(MyMessNewsFeedType::GuanZhu);
    // The same message is sent twice; only the server's word on Ada differs. 2 says that the user
    // doesn't follow her, and the button is there; with 3 it is switched off.
    for (bool isFollowed : {false, true}) {
        answers = {R"({"code": "0", "follow_status": [{"user_id": "Ada", "follow": )" +
                   ToText(isFollowed ? 3 : 2) + "}]}"};
        questions.clear();
        MyMessNewsFeedController::GetInstance()->NewsFeed(follower);
        // The question about Ada goes out only after the message has come, so an empty list means
        // that it is too early to look.
        Await([&] { return !questions.empty() && !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
        auto banner = Node::FindBehaviour<UIMyMessNewsFeedItem>();
        EXPECT_EQ(banner->ThisNode().FindDeep("Action")->IsSwitchedOn(), !isFollowed);
    }
}

TEST_F(NewsBannerTest, WhoWasFollowedBackInAListIsOfferedNoMore) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    for (const char* who : {"Ada", "Ben"}) {
        auto follower = From(who, "follows you");
        follower->event_type = MyMessNewsFeedController::News;
        follower->sub_type = int(MyMessNewsFeedType::GuanZhu);
        MyMessNewsFeedController::GetInstance()->NewsFeed(follower);
    }
    Run(1.1);
    EXPECT_EQ(Node::FindBehaviours<UIMyMessNewsFeedItem>().size(), 2u);
    constexpr int both = 3;
    // The same event that following somebody elsewhere sends, so no banner is tapped here.
    Watcher::Dispatch(MessageTypes::friendFollow, "Ada", both);
    // 1.8 seconds since the messages, well before a banner's own time is over, so Ada's has left
    // because of the event. Ben's must stay.
    Run(0.7);
    EXPECT_EQ(Node::FindBehaviours<UIMyMessNewsFeedItem>().size(), 1u);
}

TEST_F(NewsBannerTest, ANotificationOfThePhoneLeadsToItsRoomAndABrokenOneNowhere) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessNewsFeedController,
                                                 "MyMessNewsFeedController");
    auto ways = MyMessNewsFeedController::GetInstance();
    // The levels are packed as text within text: `data` is written out as a string, and so is
    // `extend` inside of it. Each has to be parsed by itself before the room's id can be read.
    auto text = [](int event) {
        Json news = Json::Object({{"sub_type", 8}, {"extend", R"({"room_id": "r5"})"}});
        return Json::Object(
                   {{"data", Json::Object({{"event_type", event}, {"data", news}}).Write()}})
            .Write();
    };
    answers = {R"({"code": "7"})"};
    questions.clear();
    // In turn: no text, one that is cut off, a list instead of an object, `data` that isn't JSON,
    // and a well-formed one with an event that leads nowhere.
    for (const std::string& nothing : {std::string(), std::string("{"), std::string("[1]"),
                                       std::string(R"({"data": "?"})"), text(1)})
        ways->FirebaseNotifyDataFun(nothing);
    ExpectError("Http request complete error");
    ways->FirebaseNotifyDataFun(text(MyMessNewsFeedController::News));
    Await([&] { return !questions.empty() && !IsBusy(); });
    Run(0.1);
    // `questions` was emptied before the broken ones, so this also shows that none of those five
    // asked for anything.
    ASSERT_EQ(questions.size(), 1u);
    EXPECT_TRUE(questions[0].body.contains("room_id=r5"));
    // The server refuses with code 7, and the user has to be told so instead of being left without
    // a word.
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "There is no such room");
}

} // namespace
