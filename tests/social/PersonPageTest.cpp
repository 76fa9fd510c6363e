// Pages about people: how they slide, whose answer they show, and the way back from them.
#include "account/panels/UIInterestView.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/world/CommonCoroutine.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/input/Touch.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"
#include "engine/web/WebRequest.h"
#include "hub/team/PlayMateType.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/centre/LocationManager.h"
#include "social/centre/MyCenterView.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/homepage/UIFriendsHomePageView.h"
#include "tests/net/Api.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// Fixture for tests that open pages through the real controllers while the server's side is
// scripted. `answers` holds what the server will say, `questions` records what has been asked, and
// `holds` keeps answers back until a test sets it to false. Many tests rest on the position in
// `answers`: a question gets the answer at its own number, and the last entry serves for those
// that follow.
class PersonPageTest : public Api {
protected:
    PersonPageTest() {
        // GetInstance below is called after this loop, so the page's controller is registered by
        // then. DongTaiNewController isn't among these; the tests that like or list posts register
        // it themselves.
        for (auto id : {EnumUIController::FriendsHomePageController,
                        EnumUIController::UIMyCenterCtr, EnumUIController::ChatController,
                        EnumUIController::UIFanAndFollowCtr, EnumUIController::DongTaiController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        pages = FriendsHomePageController::GetInstance();
        answers = {Person("9", "Nina")};
    }
    // An answer to all that the page asks: nothing but the person.
    static std::string Person(const std::string& id, const std::string& name) {
        // The tests change this text by replacing pieces of it, such as "fans_num", "fans_num": 4,
        // "user_list" and "mould_wear": "{}". A different spelling, even a space after a colon,
        // would leave those replacements without effect and the tests with a plain person.
        return R"({"code": "0", "follow": 1, "goods_list": {"list": []}, "user_list": [], "user_info": {"fans_num": 4, "user_id": ")" +
               id + R"(", "nickname": ")" + name +
               R"(", "mould": {"mould_wear": "{}", "mould_gender": 2, "element_data": []}}})";
    }
    // Waits until the person's data has arrived and then a little longer, so that what depends on
    // it is in place. It suits answers that succeed. Tests of refusals, held answers or pages that
    // close themselves call OpenPageUI directly, since the data they would wait for here may not
    // come.
    void Open(const std::string& id) {
        pages->OpenPageUI(id, [this] { ++cameBack; }, false);
        Await([&] { return pages->Page() && pages->Page()->mUI->mJsonUserInfoData; });
        Run(0.1);
    }

    Ref<FriendsHomePageController> pages;
    // Counts calls rather than noting that one came, so that a callback that runs twice for one
    // visit is found.
    int cameBack = 0;
};

} // namespace

TEST_F(PersonPageTest, ItComesBackOnceWhereverTheWayLedMeanwhile) {
    Open("9");
    pages->ClosePageUI();
    EXPECT_EQ(cameBack, 1);
    EXPECT_FALSE(pages->Page());

    // The user goes into the chat, which lies over the page.
    Open("9");
    // The listener does nothing: what matters is that the page is still there after the tap and
    // that its callback hasn't run.
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
                                          {pages, [](const Any&) {}});
    Tap("Chat");
    EXPECT_TRUE(pages->Page());
    EXPECT_EQ(cameBack, 1);

    // The same for a chat with somebody else, whose page says nothing of the one below.
    pages->OpenFriend("8");
    // Closes the page of 8, which was opened without a callback, so the count stays at 1 and 9 is
    // on top again.
    pages->ClosePageUI();
    EXPECT_EQ(cameBack, 1);
    EXPECT_EQ(pages->Page()->mUI->uid, "9");
    pages->ClosePageUI();
    // One close more than there are pages. The count ends at 2, one for each visit to 9, so the
    // extra call must not run the callback again.
    pages->ClosePageUI();
    EXPECT_EQ(cameBack, 2);
}

TEST_F(PersonPageTest, ListsComeBackInTheirTurn) {
    auto shows = [](const char* view) { return bool(Node::FindInWorld(view)); };
    auto centre = UIMyCenterCtr::GetInstance();
    // Besides opening the page, this checks that both the list and the user's own centre have made
    // room for it. The later checks that the list shows therefore prove that it came back, not
    // that it had stayed.
    auto meet = [&](const char* id) { // opens somebody's page from a list
        centre->OpenFriend(id);
        Await([&] { return pages->Page() && pages->Page()->mUI->mJsonUserInfoData; });
        Run(0.1);
        EXPECT_FALSE(shows("FanAndFollow"));
        EXPECT_FALSE(centre->ChickIsHave());
    };
    auto leaveList = [] {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_UIFANANDFOLLOW_VIEW);
        Run(0.1);
    };
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    centre->OpenFanAndFollow(true, OwnId());
    // Goes the way twice, because a list that is remembered for one return must be remembered anew
    // when the next page is opened from it.
    for (int i = 0; i < 2; ++i) {
        meet("9");
        pages->ClosePageUI();
        EXPECT_TRUE(shows("FanAndFollow"));
    }

    // One of them knows somebody, who is found by a search, too.
    meet("9");
    // From here the way is: centre, own list, page 9, the list of 9, page 8, page 5. Closing walks
    // it backwards: 5 gives way to 8, 8 to the list of 9, leaving that list shows page 9, closing
    // 9 shows the own list, and leaving that shows the centre.
    pages->OpenFanAndFollow(false, "9");
    meet("8");
    // Opened while page 8 is on top and not from a list, so closing it leads to page 8 and no list
    // may show in between.
    centre->OpenFriend("5");
    pages->ClosePageUI();
    EXPECT_EQ(pages->Page()->mUI->uid, "8");
    pages->ClosePageUI();
    EXPECT_TRUE(shows("FanAndFollow"));
    leaveList();
    EXPECT_TRUE(pages->Page()->IsShow());
    EXPECT_FALSE(shows("FanAndFollow"));
    pages->ClosePageUI();
    EXPECT_TRUE(shows("FanAndFollow"));
    leaveList();
    EXPECT_TRUE(centre->ChickIsHave());

    // The user goes into a room, from which nobody comes back to the list.
    centre->OpenFanAndFollow(true, OwnId());
    meet("9");
    // Going into a room drops the page and also the memory of the list beneath it. Otherwise the
    // list would turn up when the page of 8, opened later from elsewhere, is closed.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_LOAD_VIEW, true);
    EXPECT_FALSE(pages->Page());
    meet("8");
    pages->ClosePageUI();
    EXPECT_FALSE(shows("FanAndFollow"));
}

TEST_F(PersonPageTest, ALateAnswerStaysAwayFromTheNextPage) {
    answers = {Person("9", "Nina"), Person("8", "Otto")};
    holds = true;
    pages->OpenPageUI("9", {}, false);
    // The question for 9 has to be out before 8 is opened, so that both are under way at once and
    // the first answer, Nina's, belongs to the page that has been replaced.
    Await([&] { return questions.size() == 1; });
    pages->OpenPageUI("8", {}, false);
    Await([&] { return questions.size() == 2; });
    holds = false;
    Await([&] { return bool(pages->Page()->mUI->mJsonUserInfoData); });
    // Time for Nina's answer to do harm if it still reached the page. The name is read afterwards.
    Run(0.3);
    EXPECT_EQ(TextAt("NickName"), "Otto");
}

TEST_F(PersonPageTest, AfterARefusalATapAsksAgain) {
    answers = {R"({"code": "500"})", Person("9", "Nina")};
    ExpectError("error code:500");
    pages->OpenPageUI("9", {}, false);
    // Chosen while no answer is there yet. The choice has to outlive both the refusal and the
    // second attempt, which the checks of Posts and About at the end show.
    pages->Page()->ChangeLable(HomePageInfoLableType::Dynamic); // the tab that a link leads to
    Await([&] { return bool(Node::FindInWorld("Failed")); });
    // "Known" holds what can be shown only with an answer, so it and "Failed" exclude each other
    // before and after the tap.
    EXPECT_FALSE(Node::FindInWorld("Known"));
    Tap(At("Failed")->Find("Action"));
    Await([&] { return bool(pages->Page()->mUI->mJsonUserInfoData); });
    EXPECT_FALSE(Node::FindInWorld("Failed"));
    EXPECT_TRUE(Node::FindInWorld("Known"));
    EXPECT_TRUE(At("Labels")->Find("Posts")->Get<engine::Toggle>()->IsOn());
    EXPECT_FALSE(At("Labels")->Find("About")->Get<engine::Toggle>()->IsOn());
}

TEST_F(PersonPageTest, OneComesBackFromSomebodyWithoutALook) {
    answers[0] = engine::Replace(answers[0], R"("mould_wear": "{}")", R"("mould_wear": "")");
    pages->OpenPageUI("9", [this] { ++cameBack; }, false);
    // The test doesn't close the page: it closes itself when it cannot show the person, and the
    // callback tells of it. The extra time after this would reveal a second call.
    Await([&] { return cameBack > 0; });
    Run(0.3);
    EXPECT_EQ(cameBack, 1);
    EXPECT_FALSE(pages->Page());
}

TEST_F(PersonPageTest, WhoCannotBeWrittenToShowsNoMoreThanTheyAre) {
    // Id 7 is the user's own. `more` is put into the answer before "fans_num", so it has to end
    // with a comma and a space or be empty.
    struct {
        const char* what;
        std::string id, more;
        bool hasMenu, isKnown;
    } const cases[] = {{"somebody", "9", "", true, true},
                       {"oneself, in a list of somebody's fans", "7", "", false, true},
                       {"who blocked the user", "8", R"("in_black": 1, )", true, false}};
    for (const auto& [what, id, more, hasMenu, isKnown] : cases) {
        answers = {engine::Replace(Person(id, "Nina"), R"("fans_num")", more + R"("fans_num")")};
        Open(id);
        auto menu = Node::FindInWorld("OpenMore");
        // A menu that is absent and one that cannot be tapped count the same, as neither can be
        // used.
        EXPECT_EQ(menu && CanTap(menu), hasMenu) << what;
        EXPECT_EQ(bool(Node::FindInWorld("Known")), isKnown) << what;
        // Chat and like need both flags. Somebody else has true and true, so they show; for
        // oneself hasMenu is false, and for the one who blocked the user isKnown is false, so they
        // don't. The name shows in all three cases.
        EXPECT_EQ(bool(Node::FindInWorld("Chat")), hasMenu && isKnown) << what;
        EXPECT_EQ(bool(Node::FindInWorld("LikeButton")), hasMenu && isKnown) << what;
        EXPECT_EQ(TextAt("NickName"), "Nina") << what;
        pages->ClosePageUI();
    }
}

TEST_F(PersonPageTest, WhoFollowsMeanwhileCanBeFollowedBack) {
    Open("9");
    EXPECT_EQ(TextAt("Follow"), "Follow");
    // No new answer is needed: the event alone turns "Follow" into "Follow back" and raises the
    // number in "Second", for which the answer brought no value, to 1.
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9"));
    EXPECT_EQ(TextAt("Follow"), "Follow back");
    EXPECT_EQ(TextAt("Second"), "1");
}

// The user follows them back by the banner over the page, for instance.
TEST_F(PersonPageTest, WhoIsFollowedWhileTheirPageLoadsIsSoThere) {
    holds = true;
    pages->OpenPageUI("9", {}, false);
    Await([&] { return questions.size() == 1; });
    // The event comes while the answer is held back, and that answer still says "follow": 1, which
    // shows as "Follow" elsewhere. What happened during the wait has to win over it, so the button
    // reads "Unfollow".
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 1);
    holds = false;
    Await([&] { return bool(pages->Page()->mUI->mJsonUserInfoData); });
    EXPECT_EQ(TextAt("Follow"), "Unfollow");
}

// Other people's lists lead to one's own page, too.
TEST_F(PersonPageTest, OnesOwnPageCountsAnewWhenPeopleFollow) {
    const std::string own = Person("7", "Juno");
    answers = {own};
    Open("7");
    auto follow = [] { Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 1); };
    auto isFollowed = [] { Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9")); };
    // The page starts with 4 fans, then expects 5 and then 6. As the numbers differ, an answer
    // left over from the step before cannot pass for the new one.
    for (auto [fans, happens] :
         {std::pair<std::string, Callback<>>{"5", follow}, {"6", isFollowed}}) {
        answers = {engine::Replace(own, R"("fans_num": 4)", R"("fans_num": )" + fans)};
        happens();
        Await([&] { return TextAt("Third") == fans; });
    }
}

// The user may follow all at once whom the feed suggests. An older answer must not come last.
TEST_F(PersonPageTest, OnesOwnPagesAskOneAfterTheOtherForAllWhoAreFollowed) {
    const std::string own = Person("7", "Juno");
    Callback<> openPage = [&] { Open("7"); }, openCentre = [] {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
        Await([] { return bool(UIMyCenterCtr::GetInstance()->_UserInfo); });
    };
    for (const auto& open : {openPage, openCentre}) {
        answers = {own};
        open();
        // Nothing may be under way when the questions are counted, or `before` would be too small
        // and the positions below would shift.
        AwaitAnswers();
        const auto before = questions.size();
        // With n questions asked so far, entries 0 to n say 4 fans and entry n + 1 says 9. The
        // first follow asks question n; the other four, coming while it is under way, are gathered
        // into one more, question n + 1. That makes n + 2 in total instead of n + 5, and the last
        // answer is the newest.
        answers.assign(before + 1, own);
        answers.push_back(engine::Replace(own, R"("fans_num": 4)", R"("fans_num": 9)"));
        for (const char* whom : {"21", "22", "23", "24", "25"})
            Watcher::Dispatch(MessageTypes::friendFollow, std::string(whom), 1);
        Await([] { return TextAt("Third") == "9"; });
        AwaitAnswers();
        EXPECT_EQ(questions.size(), before + 2);
        // The page exists in the first round only. The centre is no page of this controller, so
        // there is nothing to close after the second.
        if (pages->Page())
            pages->ClosePageUI();
    }
}

TEST_F(PersonPageTest, OnesOwnPageThatHasFailedStaysSoWhenPeopleFollow) {
    AllowErrors("code:5");
    // The second answer is a good one on purpose: if the new fan made the failed page ask again,
    // its data would arrive and the last check would fail.
    answers = {R"({"code": "5"})", Person("7", "Juno")};
    pages->OpenPageUI("7", {}, false);
    Await([&] { return bool(Node::FindInWorld("Failed")); });
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9"));
    AwaitAnswers();
    EXPECT_FALSE(pages->Page()->mUI->mJsonUserInfoData) << "beneath what says that it failed";
}

TEST_F(PersonPageTest, TheirVipLevelGoesWithTheirTime) {
    // Ends 5 seconds from now by the server's clock. The page opens well within that time, and the
    // 7 seconds run later go past it, so the pill has to switch off without another answer.
    const int end = MainAccountData::Instance()->ServerTime() + 5;
    answers = {
        engine::Replace(Person("9", "Nina"), R"("fans_num")",
                        R"("vip_level": 3, "vip_etime": )" + ToText(end) + R"(, "fans_num")")};
    Open("9");
    auto pill = Node::FindInWorld("VipPill");
    EXPECT_TRUE(pill->IsSwitchedOn());
    Run(7);
    EXPECT_FALSE(pill->IsSwitchedOn());
}

TEST_F(PersonPageTest, WhoHasLeftARoomIsntSaidToBeThere) {
    const std::string gone = answers[0];
    answers = {engine::Replace(
        gone, R"("fans_num")",
        R"("online": 1, "room": "5", "room_server": "6", "room_name": "小世界", "fans_num")")};
    Open("9");
    EXPECT_EQ(TextAt("PlaceText"), "In Small world") << "as the room is called elsewhere";
    // From now on the server says that she is in no room. Agreeing to follow her there leads to a
    // new question, and the page has to take its answer over instead of keeping the old place.
    answers = {gone};
    Tap("PlaceText");
    Node::FindBehaviour<HintBillboard>()->OnSure();
    Await([] {
        // Stands inside the wait so that it is checked at each look, not just at the end: a sign
        // of loading may not appear even briefly.
        EXPECT_FALSE(Node::FindInWorld("Coming")) << "above what shows already";
        return TextAt("PlaceText") != "In Small world";
    });
}

TEST_F(PersonPageTest, AHomeThatWasClosedMeanwhileIsntSaidToBeOpen) {
    const std::string closed = answers[0];
    answers = {engine::Replace(closed, R"("fans_num")",
                               R"("home_scene_id": "5", "home_room_id": "6", "fans_num")")};
    Open("9");
    AwaitAnswers();
    // With n questions asked so far, entry n, for the visit, is the refusal, and entry n + 1 is
    // the person without a home. The page has to ask for the person again after the refusal, and
    // then lock the button.
    answers.assign(questions.size() + 1, R"({"code": "404"})");
    answers.push_back(closed);
    ExpectError("code:404");
    Tap("Visit");
    Await([] { return !At("Visit")->Get<engine::Button>()->IsInteractable(); });
}

TEST_F(PersonPageTest, ALikeCountsOnceTheServerHasIt) {
    answers[0] = engine::Replace(answers[0], R"("fans_num")",
                                 R"("zan_num_user": 5, "zan_num": 9, "fans_num")");
    Open("9");
    // Looks the button up at each call, so it holds no reference to one that the page may have
    // replaced.
    auto like = [] { return At("LikeButton")->Get<engine::Button>(); };
    const auto asked = questions.size();
    holds = true;
    Tap("LikeButton");
    (void)engine::Touch::Tap(At("LikeButton"));
    Run(0.1);
    // The number stays at 5 while the answer is held back. Only with the answer do the page's
    // likes go to 6 and the sum of likes from 9 to 10.
    EXPECT_EQ(TextAt("LikeButton"), "5");
    holds = false;
    Await([&] { return like()->IsInteractable(); });
    EXPECT_EQ(TextAt("LikeButton"), "6");
    EXPECT_EQ(like()->ThisNode().Find("Icon")->Get<engine::Icon>()->Colour(),
              engine::Theme::Current().colours["danger"]);
    EXPECT_EQ(TextAt("Likes"), "10 likes in all") << "those of posts and of the page";
    EXPECT_EQ(questions.size(), asked + 1);

    // The next tap is refused by the server, so the number has to stay at 6 and the button has to
    // be free again.
    answers = {R"({"code": "500"})"};
    ExpectError("error code:500");
    Tap("LikeButton");
    Await([&] { return like()->IsInteractable(); });
    EXPECT_EQ(TextAt("LikeButton"), "6");
}

// The like was given on their page, which the user has left and opened again.
TEST_F(PersonPageTest, ALikeWhoseAnswerComesWhileTheirPageLoadsCounts) {
    answers[0] = engine::Replace(answers[0], R"("fans_num")",
                                 R"("zan_num_user": 5, "zan_num": 9, "fans_num")");
    holds = true;
    pages->OpenPageUI("9", {}, false);
    Await([&] { return questions.size() == 1; });
    // The held answer still says 5, as it was made without this like. The page has to add the like
    // to it and show 6.
    Watcher::Dispatch(FriendsHomePageProxy::Starred, std::string("9"), true);
    holds = false;
    Await([&] { return bool(pages->Page()->mUI->mJsonUserInfoData); });
    EXPECT_EQ(TextAt("LikeButton"), "6");
}

TEST_F(PersonPageTest, LikesOfTheirPostsCountAtOnce) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DongTaiNewController,
                                                 "DongTaiNewController");
    answers[0] = engine::Replace(answers[0], R"("fans_num")", R"("zan_num": 9, "fans_num")");
    Open("9");
    auto post = Create<CircleData>();
    post->post_id = "1";
    post->master = Create<MasterData>();
    post->master->user_id = "9";
    // The same call gives the like and takes it back: 9 becomes 10 and then 9 again. Nothing is
    // awaited in between, so the sum has to change within the call. It concerns this page because
    // the post's master is 9.
    for (const char* likes : {"10 likes in all", "9 likes in all"}) {
        DongTaiNewController::GetInstance()->DianZan(post);
        EXPECT_EQ(TextAt("Likes"), likes);
    }
}

TEST_F(PersonPageTest, WhatTheyLikeIsAllThereAfterATap) {
    // Filled before the page opens, since the person's answer carries ids and the names come from
    // this table.
    auto& tags = CfgManager::Instance().dic_vantor_tag;
    for (int id = 1; id <= 6; ++id) {
        tags[ToText(id)] = Create<CFG_Vantor_Tag>();
        tags[ToText(id)]->tag_id = ToText(id);
        tags[ToText(id)]->tag_name = "Something long " + ToText(id);
    }
    answers[0] =
        engine::Replace(answers[0], R"("fans_num")", R"("tags": "6,2,1,4,77,3", "fans_num")");
    Open("9");
    // The answer names 6 first, yet tag 1 leads, so the page doesn't keep the answer's order.
    EXPECT_EQ(At("Tags")->Child(0)->GetBelow<engine::Label>()->Text(), "Something long 1");
    // Six ids come with the answer, and 77 isn't in the table, which leaves five. Three show at
    // first, hence "+2", and after the tap all five do.
    EXPECT_EQ(TextAt("MoreTags"), "+2");
    Tap("MoreTags");
    Run(0.5);
    auto rows = At("TagRows");
    int shown = 0;
    for (const Node* row : rows->Children())
        for (const Node* tag : row->Children()) {
            // Counts active nodes only, as a row may hold some that are switched off.
            shown += tag->IsActive();
            EXPECT_LE(tag->Rectangle().AreaIn(*rows).Right(), rows->Rectangle().Area().Right() + 1);
            EXPECT_LT(tag->Rectangle().Width(), rows->Rectangle().Width() / 2) << "as its words";
        }
    EXPECT_EQ(shown, 5);
}

TEST_F(PersonPageTest, TheTabsStickBelowTheNameAndTheStageIsForTurning) {
    Open("9");
    auto page = pages->Page()->mUI;
    auto list = page->List;
    // A drag on the stage is for turning the figure, so the list beneath must not move with it.
    engine::Touch::Drag(At("Stage"), Vector2{0, 300});
    Run(1);
    EXPECT_EQ(list->Offset().y, 0);

    // How far the node's top lies below the top of the visible area: 0 is flush with it, and a
    // larger value is further down.
    auto top = [&](const char* node) {
        return list->viewport->Rectangle().Area().Top() -
               At(node)->Rectangle().AreaIn(*list->viewport).Top();
    };
    auto left = [&] { return At("Back")->Rectangle().AreaIn(*list->viewport).x; };
    const float margin = left();
    // Pulls the list beyond its beginning. It springs back by itself, so the stage is measured
    // after a very short time, and the full second later lets it come to rest before the next
    // measurements.
    list->SetOffset({0, -300});
    Run(0.02);
    EXPECT_GT(At("Stage")->LocalScale().x, 1.1f);
    EXPECT_NEAR(left(), margin, 0.1f) << "or it slides over the edge as the stage grows";
    Run(1);

    float before = top("Tabs");
    list->SetOffset({0, 300});
    Run(0.1);
    EXPECT_EQ(top("Stage"), 0);
    EXPECT_EQ(top("Tabs"), before - 300);
    const float bar = At("TopBar")->Rectangle().Height();
    for (auto [under, alpha] : {std::pair{-1, 0}, {1, 1}}) { // hidden or whole, never between
        // Scrolls until the page's edge lies `under` past the lower edge of the bar. With an
        // offset of 300, the edge at 500, a bar of 80 and under = -1, the offset becomes 719 and
        // the edge stands at 81, just below the bar, which is still hidden. With 1 it would be at
        // 79, and the bar shows.
        list->SetOffset({0, list->Offset().y + top("Page") - bar + float(under)});
        Run(0.2);
        EXPECT_EQ(At("TopBar")->Get<engine::CanvasGroup>()->Alpha(), float(alpha));
    }
    // At the very end of the list the tabs rest directly beneath the bar instead of leaving with
    // the content.
    list->SetOffset({0, list->Room().y});
    Run(0.1);
    EXPECT_EQ(top("TopBar"), 0);
    EXPECT_EQ(top("Tabs"), bar);
}

TEST_F(PersonPageTest, WhatStandsStillTakesTapsWhileTheRestGlides) {
    Open("9");
    auto list = pages->Page()->mUI->List;
    // Makes the content long enough to scroll; without it the list might have no room to glide.
    Create<Node>("Posts below", At("Below"))->Add<engine::LayoutSize>()->SetLeast({-1, 3000});
    Run(0.1);
    list->SetOffset({0, list->Room().y - 100});
    Run(0.3);
    auto tapGliding = [&](const char* node) {
        // The speed is set anew before each tap, because a tap may end the glide. The tap has to
        // work on the node itself and not merely stop the list.
        list->SetSpeed({0, -1000});
        EXPECT_TRUE(list->IsGliding());
        Tap(node);
    };
    tapGliding("Fans");
    EXPECT_TRUE(At("Labels")->Find("Fans")->Get<engine::Toggle>()->IsOn());
    tapGliding("BarBack");
    EXPECT_EQ(cameBack, 1);
}

TEST_F(PersonPageTest, WhoTapsHowManyPostsThereAreSeesThem) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DongTaiNewController,
                                                 "DongTaiNewController");
    answers[0] = engine::Replace(answers[0], R"("fans_num")", R"("circle_num": 2, "fans_num")");
    answers[0] =
        engine::Replace(answers[0], R"("user_list")", R"("post_list": {"list": []}, "user_list")");
    Open("9");
    Tap("First");
    Run(0.5);
    EXPECT_TRUE(At("Labels")->Find("Posts")->Get<engine::Toggle>()->IsOn());
    const auto list = pages->Page()->mUI->List;
    const Rect view = list->viewport->Rectangle().Area(),
               tabs = At("Tabs")->Rectangle().AreaIn(*list->viewport);
    // The tap has chosen the tab and also scrolled until the tabs touch the lower edge of the bar.
    EXPECT_EQ(view.Top() - tabs.Top(), At("TopBar")->Rectangle().Height());

    const float up = list->Offset().y;
    list->SetOffset({});
    Run(0.1);
    Tap("First");
    Run(0.1);
    // Starts 0.1 seconds after the tap, while the list is still on its way. The time that follows
    // was enough for the whole way before, so ending more than 200 short of it shows that the drag
    // ended the automatic scrolling.
    ASSERT_TRUE(engine::Touch::Drag(&list->ThisNode(), Vector2{0, -200}));
    Run(0.5);
    EXPECT_LT(list->Offset().y, up - 200) << "a finger that pulls it back is stronger";
}

TEST_F(PersonPageTest, WhatIsNotKnownOfOneselfIsNoZero) {
    answers = {R"({"code": "0", "goods_list": {"list": []}, "user_list": []})"};
    ExpectError("user_info");
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    EXPECT_TRUE(Node::FindInWorld("Known")) << "its doors wait for the answer";
    AwaitAnswers();
    // Without "user_info" the number of fans is unknown, which is shown as a dash, since a zero
    // would be a statement.
    EXPECT_EQ(At("Third")->Find("Count")->Get<engine::Label>()->Text(), "–");
    answers = {Person("7", "Juno")};
    // Nothing in the test prompts a new question here: the centre has to try again by itself until
    // the person arrives.
    Await([] { return At("Third")->Find("Count")->Get<engine::Label>()->Text() == "4"; });
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    Await([] { return bool(UIMyCenterCtr::GetInstance()->_UserInfo); });
    EXPECT_EQ(At("Third")->Find("Count")->Get<engine::Label>()->Text(), "4");
}

TEST_F(PersonPageTest, WhoHasGivenUpIsNotAskedAgainWhetherToTryAgain) {
    AllowErrors("partial file");
    int questionsToUser = 0;
    Watcher::On(WebManager::NoAnswer, [&] { ++questionsToUser; });
    answers = {"-"};
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    // Runs 15 rounds of 2 seconds and gives up in each, as a user would who declines to try again.
    // It returns how often the user was asked and sets the counter to 0, so the second call counts
    // just its own 30 seconds.
    auto wait = [&] {
        for (int i = 0; i < 15; ++i) {
            Run(2);
            AwaitAnswers();
            WebManager::GetInstance()->GiveUp();
        }
        return std::exchange(questionsToUser, 0);
    };
    wait();
    // Questions in the first stretch are allowed; after the user has given up there may be none.
    EXPECT_EQ(wait(), 0);
}

TEST_F(PersonPageTest, ChangesToOnesProfileShowAtOnceAndBehindOthersItStaysAsItWas) {
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    auto centre = UIMyCenterCtr::GetInstance();
    Await([&] { return bool(centre->_UserInfo); });
    MainAccountData::Instance()->userBase->nickname = "Juno the Great";
    Watcher::Dispatch(MessageTypes::UpdateUserInfoByRoleAvatar, true, nullptr);
    EXPECT_EQ(TextAt("NickName"), "Juno the Great");
    // The tag has to be in the table before the event, which carries just its id.
    auto tag = CfgManager::Instance().dic_vantor_tag["5"] = Create<CFG_Vantor_Tag>();
    tag->tag_id = "5";
    tag->tag_name = "Music";
    Watcher::Dispatch(UIInterestView::Confirmed, std::string("5"));
    EXPECT_EQ(At("Tags")->Child(0)->GetBelow<engine::Label>()->Text(), "Music");

    Open("9");
    EXPECT_FALSE(centre->ChickIsHave());
    EXPECT_EQ(TextAt("NickName"), "Nina");
    pages->ClosePageUI();
    Run(0.1);
    // No event opens the centre again: closing the other's page has to bring it back, with the
    // changed name and not the one shown in between.
    EXPECT_TRUE(centre->ChickIsHave());
    EXPECT_EQ(TextAt("NickName"), "Juno the Great");
}

TEST_F(PersonPageTest, OnesOwnPageIsAsItWasAfterWhereItLed) {
    for (auto id : {EnumUIController::UIOptionCtr, EnumUIController::UIOptionUserCtr,
                    EnumUIController::UIOptionUserPicCtr})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto bus = Emvc::Inst()->EventBus();
    bus->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    Await([] { return bool(UIMyCenterCtr::GetInstance()->_UserInfo); });
    auto page = Node::FindBehaviour<MyCenterView>();
    // Fans is chosen because it isn't the tab that a fresh opening shows, so a page that was reset
    // on the way would be noticed.
    page->ChangeLable(HomePageInfoLableType::Fans);
    auto isChosen = [&](const char* tab) {
        return page->ThisNode().FindDeep("Labels")->Find(tab)->Get<engine::Toggle>()->IsOn();
    };
    // The three ways out of the page, each with the name of the view it leads to. They are called
    // as methods, so the test doesn't depend on where their buttons lie.
    const std::pair<void (MyCenterView::*)(), const char*> ways[] = {
        {&MyCenterView::EditHead, "OptionUserPicView"},
        {&MyCenterView::EditProfile, "OptionUserView"},
        {&MyCenterView::OpenSettings, "OptionView"}};
    for (const auto& [go, there] : ways) {
        (page.Get()->*go)();
        Run(1); // a quick tap would be a second one at the same place
        EXPECT_FALSE(UIMyCenterCtr::GetInstance()->ChickIsHave()) << there;
        Tap(At(there)->Find("Top")->FindDeep("Back"));
        Run(0.1);
        EXPECT_TRUE(UIMyCenterCtr::GetInstance()->ChickIsHave()) << there;
        EXPECT_TRUE(isChosen("Fans")) << there;
    }

    // Closed for another tab of the hub.
    bus->Broadcast(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    bus->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    // In contrast to the ways above, closing by the event resets the choice to About. `page` was
    // looked up before the closing, so this relies on the same view being used again.
    EXPECT_TRUE(isChosen("About"));
}

TEST_F(PersonPageTest, HowFarOthersAre) {
    struct {
        // A place is written as longitude, then latitude. The user is at 13.25 and 52.5, so one
        // degree of latitude gives 111.32 km, 0.00898 of a degree gives 999.65 m, still in metres,
        // and the opposite point of the globe gives half its girth.
        const char *gps, *far;
    } const cases[] = {{"13.25|52.5", "0.00 m"},
                       {"13.25|52.50898", "999.65 m"},
                       {"13.25|51.5", "111.32 km"},
                       {"-166.75|-52.5", "20037.51 km"},
                       {"", ""},
                       {"|52.5", ""},
                       {"13.25", ""},
                       {"13.25|52.5|1", ""},
                       {"here|there", ""},
                       {"nan|52.5", ""},
                       {"0|0", ""}}; // from a phone that didn't know its place yet
    // Before the user's own place is known there is no distance, even for a well-formed one of
    // somebody else.
    EXPECT_EQ(LocationManager::GetDistance(cases[0].gps), "");
    engine::Device::Pretend().location = {.latitude = 52.5, .longitude = 13.25};
    for (const auto& [gps, far] : cases)
        EXPECT_EQ(LocationManager::GetDistance(gps), far) << gps;
    EXPECT_EQ(LocationManager::GetGPSmsg(), "13.25|52.5");
    EXPECT_EQ(LocationManager::LastSeen(true, 0, "13.25|51.5"), "Online, 111.32 km away");
    EXPECT_EQ(LocationManager::LastSeen(false, 1, ""), "Last seen: A month ago");
    // Somebody offline with a time of 0 gets no text at all, though their place is known.
    EXPECT_EQ(LocationManager::LastSeen(false, 0, "13.25|51.5"), "");
}

// Phones tell zeros until they have found out where they are, which takes seconds.
TEST_F(PersonPageTest, NobodyIsPutOnTheEquator) {
    constexpr const char* permission = "android.permission.ACCESS_FINE_LOCATION";
    auto& phone = engine::Device::Pretend();
    brask::utils::CommonCoroutine::Init();
    phone.location = engine::Location{};
    phone.permissions[permission] = false;
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    Run(0.5);
    Node::FindBehaviour<MyCenterView>()->FindFriends();
    phone.permissions[permission] = true; // the user agrees
    // The permission is there, but the phone still tells zeros. Nothing may be sent in these
    // seconds, and the search has to go on until a real place comes.
    Run(3);
    phone.location = engine::Location{48.2, 16.4};
    Run(3);
    std::string told;
    // Gathers the place from each question that has one. The expected text holds a single entry,
    // so it shows both that no zeros were sent and that the place was told once, longitude first;
    // %7C is the separator as written in a web form.
    for (const auto& question : questions)
        if (auto at = question.body.find("gps="); at != std::string::npos)
            told += question.body.substr(at, question.body.find('&', at) - at) + " ";
    EXPECT_EQ(told, "gps=16.4%7C48.2 ");
    // `phone` refers to the shared pretended device, so this resets that device and not a copy.
    phone = {};
}

TEST_F(PersonPageTest, OnesOwnFirstButtonsShowAboveTheHubsTabsOnATablet) {
    engine::Window::SetSize(1536, 2048);
    answers = {Person("7", "Juno")};
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    Await([] { return bool(Node::FindInWorld("Dress")); });
    Run(0.3);
    const Node& page = Node::FindBehaviour<MyCenterView>()->ThisNode();
    const float tabs = engine::Theme::Current().lengths["tab_bar"];
    // Heights grow upwards, so the button's lower edge has to lie above the page's lower edge by
    // more than the height of the tabs.
    EXPECT_GT(At("Dress")->Rectangle().AreaIn(page).y, page.Rectangle().Area().y + tabs);
}

// Opened for the second time, one's own page shows what was known, and then what has changed.
TEST_F(PersonPageTest, BothNumbersOfLikesAreThoseOfNow) {
    auto open = [this](int likes) {
        answers = {engine::Replace(Person("7", "Juno"), R"("fans_num")",
                                   R"("zan_num_user": 7, "zan_num": )" + ToText(likes) +
                                       R"(, "fans_num")")};
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.5);
    };
    auto says = [](const std::string& text) {
        // Compares whole texts, so "15" isn't found in "15 likes in all" and both places have to
        // be right on their own.
        return std::ranges::any_of(Node::FindBehaviours<engine::Label>(),
                                   [&](const auto& label) { return label->Text() == text; });
    };
    open(12);
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    open(15);
    EXPECT_TRUE(says("15"));
    EXPECT_TRUE(says("15 likes in all"));
    // The likes of the page itself come from "zan_num_user" and stay at 7 while the sum changes.
    EXPECT_EQ(TextAt("PageLikes"), "7");
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    open(1500);
    EXPECT_TRUE(says("1.5K"));
}

TEST_F(PersonPageTest, WhoFollowsWhileTheLinkIsLostCounts) {
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK); // the first one, as the user signs in
    answers = {Person("7", "Juno")};
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MYCENTER_VIEW);
    AwaitAnswers();
    EXPECT_EQ(TextAt("Third"), "4");
    answers = {engine::Replace(answers[0], R"("fans_num": 4)", R"("fans_num": 5)")};
    // No event tells of the new fan, as it would have been lost with the link. The restored link
    // alone has to make the centre ask again.
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    AwaitAnswers();
    EXPECT_EQ(TextAt("Third"), "5");
}
