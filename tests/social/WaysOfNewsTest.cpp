// Where news lead from whatever lies over the hub, and what they leave as it was.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/image/Image.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "engine/web/WebRequest.h"
#include "hub/HomeTab.h"
#include "hub/team/PlayMateManager.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/studio/UIPostVideoControl.h"
#include "social/centre/MyCenterView.h"
#include "social/feed/DongTaiMessage.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "social/messages/ChatController.h"
#include "tasks/panel/TaskWays.h"
#include "tests/SignedIn.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/BackKey.h"

using Ways = MyMessNewsFeedController;

namespace {

// Follows news, task links and tapped notifications to the pages they lead to, while something
// else is open, loading or half written. A test first builds that state with Open, GoTo or Tap,
// then calls the way itself, and finds out by node names what is shown and what has gone. Messages
// from others come either from a Guest on the test's server or through Hear, which hands them
// straight to the chat. Since pages open and close over several frames, the helpers run the client
// before they return.
class WaysOfNewsTest : public SignedIn {
protected:
    // An empty Any chooses the form of SendMessage without a value, so pages that take none can
    // share the table with those that do.
    static void Open(GameCustomEvent page, const Any& with = {}) {
        with ? SendMessage(page, with) : SendMessage(page);
        Run(1.5);
    }
    // Tries again until the touch finds its node, so a button may still be on its way when this is
    // called. The default for where is taken at the call, so it stands for the test's line and not
    // for this one.
    static void Tap(const std::string& node, Where where = Where::current()) {
        Await([=] { return engine::Touch::Tap(node).has_value(); }, where);
    }
    static void GoTo(HomeTab tab) {
        SendMessage(GameCustomEvent::Home_Change_Tab, tab);
        Run(1);
    }
    // Hands the message over as text, as a push would come, with the sender's id both inside it
    // and beside it. The event says whether it is from a friend or a stranger.
    static void Hear(const Guest& from, int event, const std::string& words, int time) {
        const Json message = Json::Object({{"sub_type", 1},
                                           {"content", words},
                                           {"create_time", time},
                                           {"master", Json::Object({{"user_id", from.id}})}});
        ChatController::GetInstance()->MsgPushCommad(
            Json::Object({{"event_type", event}, {"data", message}}).Write(), from.id);
        Run(0.1);
    }
};

} // namespace

TEST_F(WaysOfNewsTest, APageThatLiesOverTheHubIsNotInTheirWay) {
    using enum GameCustomEvent;
    GoTo(HomeTab::my);
    // Each page comes with the value its message needs: none, a text or a number. The last one
    // lies in another layer than the rest, so clearing a single layer wouldn't be enough.
    const std::tuple<GameCustomEvent, Any, const char*> pages[] = {
        {SystemSetingView, {}, "UGUI/UILayerPop/SystemSetingView"},
        {OPEN_SHOP_VIEW, {}, "UGUI/UILayerPop/ShopView"},
        {Open_AddFriendView, std::string("1001"), "UGUI/UILayerPop/AddFriendView"},
        {PayMoneyViewPage, 2, "UGUI/UILayerSys/PayMoneyView"}};
    for (const auto& [opens, with, view] : pages) {
        Open(opens, with);
        // Without this a page that never opened would pass the check that it has gone.
        AwaitNode(view);
        Ways::NewsFeed_DongTai(); // somebody wrote below one's post
        Run(1);
        EXPECT_FALSE(Node::FindInWorld(view)) << view;
        EXPECT_TRUE(Node::FindInWorld("dongtainewlist")) << view;
    }
}

// Who opens the client by a link sees the page of whoever sent it in place of the hub.
TEST_F(WaysOfNewsTest, WhoCameByALinkFindsTheHubAgain) {
    // News and a task's link have to bring the hub back alike.
    const std::function<void()> ways[] = {&Ways::NewsFeed_DongTai,
                                          [] { TaskWays::Go("enterother|dongtai"); }};
    for (const auto& go : ways) {
        // Puts the hub away in every round, since the way before has just brought it back.
        for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW})
            SendMessage(page, true);
        FriendsHomePageController::GetInstance()->OpenPageUI("1001", {}, false);
        Run(1);
        EXPECT_FALSE(Node::FindInWorld("UIHome11"));
        go();
        Run(1);
        EXPECT_TRUE(Node::FindInWorld("UIHome11"));
        EXPECT_TRUE(Node::FindInWorld("dongtainewlist"));
    }
}

// The user began with somebody else's show, on that person's page.
TEST_F(WaysOfNewsTest, AShowThatWasPostedWithoutAFilmLeadsToOnesOwnPage) {
    GoTo(HomeTab::my);
    FriendsHomePageController::GetInstance()->OpenPageUI("1001", {}, false);
    Run(1);
    // Opens the form for posting with a small picture and no film. OnPosted is then called
    // directly, so the test needs no real upload.
    UIPostVideoControl2::Load({}, {}, {}, "5", *engine::Image(60, 80).ToJpeg(), {});
    brask::uikit::Emvc::Inst()
        ->ControllerMgr()
        ->GetController(EnumUIController::UIPostVideoControl2)
        .As<UIPostVideoControl2>()
        ->OnPosted("7");
    Tap("Cancel");
    Run(1);
    auto pages = brask::uikit::Emvc::Inst()->ViewMgr();
    // The other person's page has to be closed and not merely covered by the user's own.
    EXPECT_FALSE(pages->GetView(EnumUIView::FriendsHomePageView));
    EXPECT_TRUE(pages->GetView(EnumUIView::UIMyCenterView)->IsShow());
    auto page = Node::FindBehaviour<MyCenterView>();
    // The user's page must also open at the posts, where the new show belongs, and not at another
    // tab.
    EXPECT_TRUE(page->ThisNode().FindDeep("Posts")->Get<engine::Toggle>()->IsOn());
}

TEST_F(WaysOfNewsTest, TheWaysToPostFoldOnceOneIsChosenAndByTheBackKey) {
    GoTo(HomeTab::dongtai);
    Tap("daohangBtn");
    Run(0.5);
    // Folds the ways without a choice. That the same button unfolds them again below shows that
    // the back key left it usable.
    BackKey::Button()->Click();
    Run(0.5);
    EXPECT_FALSE(Node::FindInWorld("albumBtn"));
    Tap("daohangBtn");
    Run(0.5);
    Tap("albumBtn");
    Run(0.5);
    EXPECT_FALSE(Node::FindInWorld("albumBtn"));
}

TEST_F(WaysOfNewsTest, TheFeedComesBackAfterItsCamera) {
    GoTo(HomeTab::dongtai);
    Tap("daohangBtn");
    Run(0.5);
    Tap("photoBtn");
    Run(3);
    // The camera has to have replaced the feed first, or finding the feed at the end would prove
    // nothing.
    EXPECT_FALSE(Node::FindInWorld("dongtainewlist"));
    Ways::NewsFeed_DongTai();
    Run(1);
    EXPECT_TRUE(Node::FindInWorld("dongtainewlist"));
}

TEST_F(WaysOfNewsTest, WhatIsWrittenToAPhotoIsNotThrownAway) {
    Open(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    // Looks the field up at each call, so no pointer is kept while pages close and open.
    auto words = [] { return Node::FindInWorld("photodesc")->Get<engine::InputField>(); };
    words()->SetText("Look at that moon");
    auto follow = [] {
        PlayMateManager::GetInstance()->NewsFeed_RoomJump("playground", "playground", 0, "");
    };
    // The order matters: Cancel keeps the form for the next round, while Sure closes it and so has
    // to come last.
    const std::pair<void (*)(), const char*> ways[] = {
        {follow, "Cancel"}, {&Ways::NewsFeed_DongTai, "Cancel"}, {&Ways::NewsFeed_DongTai, "Sure"}};
    for (const auto& [go, answer] : ways) {
        // An assertion that ends the test, because the lines below use the form's field without
        // asking whether it is there.
        ASSERT_TRUE(RelasePhotoForm::Instance());
        go();
        AwaitNode("UGUI/UILayerPop/hintbillboard");
        Run(0.5);
        // The question alone must not touch the text, whichever answer follows.
        EXPECT_EQ(words()->Text(), "Look at that moon");
        Tap(std::string("UGUI/UILayerPop/hintbillboard/GB/") + answer);
        Run(1);
    }
    EXPECT_FALSE(RelasePhotoForm::Instance());
    EXPECT_TRUE(Node::FindInWorld("dongtainewlist"));
}

// The page with the user's looks replaces their own page once it has them.
TEST_F(WaysOfNewsTest, OnesOwnPageStaysWhenTheLooksDontCome) {
    AllowErrors(""); // the looks are refused
    GoTo(HomeTab::my);
    // Has to be set before the tap, which is what asks for the looks.
    server->Make("user/mouldUser", "refuse=7");
    Tap("UGUI/UGUIRoot/UIMyCenterView/MyCenter/List/Viewport/Content/Stage/Over/Side/Scene");
    Run(2);
    EXPECT_TRUE(Node::FindInWorld("MyCenter"));
}

// Also when the same chat or another one was open: the page that closes takes nothing along.
TEST_F(WaysOfNewsTest, TheChatThatTheyOpenIsWhole) {
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    auto page = [] { return Node::FindInWorld("UIMyMessHaoYou"); };
    // The second visit opens the same chat while it is still shown, so one page closes as its
    // successor opens.
    for (int visits = 0; visits < 2; ++visits) {
        Ways::NewsFeed_Chat(Ways::Friend, theo->id, "Theo");
        Run(1);
        // The number keeps the two texts apart, so the count below sees only the message of this
        // visit.
        const std::string said = "Are you coming? " + ToText(visits);
        Hear(*theo, Ways::Friend, said, 5000 + visits);
        const auto labels = page()->GetAllBelow<engine::Label>();
        // Exactly one: none would mean that the new page doesn't hear messages, two that one was
        // added twice.
        EXPECT_EQ(std::ranges::count(labels, said, [](const auto& l) { return l->Text(); }), 1);
        auto field = page()->FindDeep("Field")->Get<engine::InputField>();
        // Empty on the first visit; on the second it holds what was typed and never sent.
        EXPECT_EQ(field->Text(), visits ? "Half a sentence" : "");
        field->SetText("Half a sentence");
    }
}

TEST_F(WaysOfNewsTest, WhoCantSeeTheInboxForAPageIsToldOfLetters) {
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    // Counts the banners on show, so each letter can be checked for a notice of its own.
    auto banners = [] { return Node::FindBehaviours<UIMyMessNewsFeedItem>().size(); };
    GoTo(HomeTab::xiaoxi);
    AwaitNode("UIMyMessage"); // it opens with its messages
    Hear(*theo, Ways::Stranger, "Hello", 5000);
    EXPECT_EQ(banners(), 0u) << "it stands in the list";
    // The inbox stays the chosen tab but is covered now, so the same kind of letter has to raise a
    // banner this time.
    Open(GameCustomEvent::Open_AddFriendView, std::string("1001"));
    AwaitNode("UGUI/UILayerPop/AddFriendView");
    Hear(*theo, Ways::Stranger, "Are you there?", 5001);
    EXPECT_EQ(banners(), 1u);
}

// The banner lies before the busy sign, so it can be tapped while something loads.
TEST_F(WaysOfNewsTest, WhatWasTappedBeforeDoesntOpenOverThem) {
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    // Each row holds the request to slow down, the tap that sends it, and the page that would open
    // on its reply.
    const std::tuple<const char*, std::function<void()>, const char*> taps[] = {
        {"circle/circlePostSpecial",
         [] { DongTaiNewController::GetInstance()->ClickMessage(DongTaiMessage::Like, "1"); },
         "dongtaidetailNode"},
        {"user/mouldUser", [] { SendMessage(GameCustomEvent::SystemSetingView); },
         "UGUI/UILayerPop/SystemSetingView"}};
    for (const auto& [path, tap, page] : taps) {
        GoTo(HomeTab::dongtai);
        // Set before the tap, so that its reply is still missing when the chat opens.
        server->Make(path, "delay=0.5&times=1");
        tap();
        Ways::NewsFeed_Chat(Ways::Friend, theo->id, "Theo");
        // The busy sign has to go with the abandoned tap, although its request is still under way,
        // as the next check shows.
        Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
        EXPECT_TRUE(engine::WebRequest::IsAnyUnderWay()) << "they had to wait for it all the same";
        ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
        // The wait above takes a second by the clock, twice the delay, so the late reply has had
        // time to come.
        EXPECT_TRUE(Node::FindInWorld("UIMyMessHaoYou"));
        // Closes the chat first, so that a page opened beneath it would be found as well.
        Open(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
        EXPECT_FALSE(Node::FindInWorld(page)) << page;
    }
    server->Make("room/roomData", "delay=0.5&times=1");
    // A jump to a room is not dropped like the pages above: the chat opens meanwhile, and the user
    // still has to arrive.
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("playground", "playground", 0, "");
    Ways::NewsFeed_Chat(Ways::Friend, theo->id, "Theo");
    AwaitRoom("playground"); // their team is there
}

TEST_F(WaysOfNewsTest, GuestsInTheUsersHomeAreFoundThere) {
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    const std::string home = "home-" + OwnId();
    theo->Enter(home);
    // The banner comes once the server tells of the guest; Tap waits for it.
    Tap("UGUI/UILayerGuide/MyMessNewsFeedView/UIMyMessNewsFeed/Item(Clone)/Card/Action");
    AwaitRoom(home);
    // Leaves the home again, so that the next way has to lead back from elsewhere.
    Enter("playground");
    // The two ids differ on purpose: the user has to arrive in the room that the second one names.
    Ways::NewsFeed_UserHome("home-run", home); // some servers run it under another id
    AwaitRoom(home);
}

// A client that waited for the hub's next visit to its server would pull the user away later, from whatever they do by
// then.
TEST_F(WaysOfNewsTest, ANotificationThatIsTappedWhileTheClientRunsLeadsThereAtOnce) {
    // Static, so the callback can reach it without a capture and it stays valid if the callback
    // outlives the test. It is reset below because a static keeps its value when the test is
    // repeated.
    static bool isHubThere;
    isHubThere = false;
    Watcher::On(MessageTypes::MianRequestCom, Callback<>([] { isHubThere = true; }));
    // Once the hub has made its request, a tapped notification can't count on another one soon and
    // has to act by itself.
    Await([] { return isHubThere; });
    auto tap = [](MyMessNewsFeedType type) {
        const Json mia = Json::Object({{"user_id", "1003"}});
        // The news is written to text and put as a string into a second object, so the client has
        // to parse twice, the wrapper first and then its data.
        const Json push =
            Json::Object({{"event_type", Ways::News},
                          {"data", Json::Object({{"sub_type", int(type)}, {"master", mia}})}});
        engine::Device::Tell("PalluPlatformSDK", "onLocalNotificationClickSuccess",
                             Json::Object({{"data", push.Write()}}).Write());
    };
    tap(MyMessNewsFeedType::DongTaiPingLun);
    AwaitNode("dongtainewlist");
    // The second tap comes from inside a room, away from the hub, and has to open the chat from
    // there.
    Enter("playground");
    tap(MyMessNewsFeedType::SiXin);
    AwaitNode("UIMyMessHaoYou");
}
