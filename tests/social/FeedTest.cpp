/*
 * Hands made-up pages of posts to a feed list built from its template, and checks what its rows
 * show and which pages it asks a local server for. That server answers without any posts and just
 * counts the questions and notes their page number, so the tests play its part and pass pages in
 * through ShowList, AddList and ShowRefused. Likes, follows and names that change elsewhere arrive
 * as events of Watcher. A check that something did not happen proves little without a Run before
 * it. The emoji converter is tested apart from all this, by a table of texts.
 */
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "net/http/PROTOCOLS.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/EmojiConverter.h"
#include "tests/Await.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"
#include "tests/web/TestServer.h"

using engine::Touch;

namespace {

class FeedTest : public Screen {
protected:
    // The account, the server's address and the controller are set before the template is built,
    // so the list finds them in place from its first moment.
    FeedTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        *PROTOCOLS::URL = server_.Address("/api/");
        Create<DongTaiNewController>()->Init();
        page = engine::BuildTemplate("Feed/DongTainewList", top);
        list = page->Get<DongTainewList>();
        view = page->Get<engine::ListView>();
    }
    // Posts of two authors in turn.
    static Shared<CircleList> Page(int number, int posts, int total) {
        auto page = Create<CircleList>();
        page->page = number;
        page->total = total;
        for (int i = 0; i < posts; ++i) {
            auto post = Create<CircleData>();
            // Page(1, 4, 6) holds the ids 100 to 103 and Page(2, 2, 6) holds 200 and 201. The same
            // number gives the same ids again, which is how a test repeats a page.
            post->post_id = ToText(number * 100 + i);
            post->star_num = 7;
            post->master = Create<MasterData>();
            post->master->user_id = i % 2 ? "mia" : "zola";
            page->list.push_back(post);
        }
        return page;
    }
    std::string Text(int row, const char* path) {
        return view->Row(row)->ThisNode().Find(path)->Get<engine::Label>()->Text();
    }
    void Tap(int row, const char* path) { Screen::Tap(view->Row(row)->ThisNode().Find(path)); }
    // Waits until so many pages were asked for, and no more.
    void ExpectAsked(int pages, const char* why = "") {
        // Await returns at once if the number is reached already, so a question too many is
        // noticed only if it has arrived by then. A Run before the call gives it the time.
        Await([&] { return asked_ >= pages; });
        EXPECT_EQ(asked_, pages) << why;
    }
    bool Shows(int row, const char* path) {
        return view->Row(row)->ThisNode().Find(path)->IsActive();
    }

    Ref<Node> page;
    Ref<DongTainewList> list;
    Ref<engine::ListView> view;
    std::atomic<int> lastPage_ = 0;

private:
    std::atomic<int> asked_ = 0;
    // Declared last, so it is destroyed before the numbers that its handler writes to.
    TestServer server_{[this](const TestServer::Question& question) {
        // One digit is read after the five characters of "page=", so tests must stay with pages 1
        // to 9. The number is noted before the question is counted; otherwise ExpectAsked could
        // return while lastPage_ was still that of the question before.
        if (auto at = question.body.find("page="); at != std::string::npos)
            lastPage_ = engine::ToInt(question.body.substr(at + 5, 1));
        asked_ +=
            question.path.contains("circleFollow") || question.path.contains("circleRecommend");
        return TestServer::Ok(R"({"code": "0", "post_list": {}})");
    }};
};

TEST_F(FeedTest, LoadsMoreWhenItsEndIsInSight) {
    auto first = Page(1, 4, 6);
    list->ShowList(DongTaiType::GuanZhu, first);
    Run(0.1);
    ExpectAsked(0, "it is far away");
    view->MoveTo(4);
    Run(0.1);
    ExpectAsked(1);
    EXPECT_TRUE(Shows(4, "Content/Loading"));
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, 600}));
    ExpectAsked(1, "it is loading already");

    // Four of six posts are there, so row 4 is the end. After a refusal it must not ask by itself,
    // or a list resting there would ask a failing server without pause.
    list->ShowRefused();
    Run(0.1);
    EXPECT_TRUE(Shows(4, "Content/Failed"));
    Run(1);
    ExpectAsked(1, "nobody wants it again");
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, 600}));
    ExpectAsked(2, "swiped again");
    Run(1); // the list comes to rest
    list->ShowRefused();
    Run(1);
    Tap(4, "Content/Failed");
    ExpectAsked(3, "tapped");

    list->AddList(Page(2, 2, 6));
    Run(1);
    // That is 4 + 2 posts and the row at the end. The new posts must not be appended to the page
    // that ShowList was given.
    EXPECT_EQ(view->Count(), 7);
    EXPECT_EQ(first->list.size(), 4u) << "the page is somebody else's";
    view->MoveTo(6);
    EXPECT_FALSE(Shows(6, "Content"));
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, 600}));
    ExpectAsked(3, "there are no more");
}

// As there are fewer posts, those that follow have moved up to pages that came already.
TEST_F(FeedTest, NoPostIsSkippedOnceItsAuthorsNeighbourIsntFollowedAnyMore) {
    // The authors are zola, mia, zola, mia, zola, mia, so without zola the total falls from 8 to
    // 5, and the asking starts over at page 1.
    list->ShowList(DongTaiType::GuanZhu, Page(1, 4, 8));
    list->AddList(Page(2, 2, 8));
    Watcher::Dispatch(MessageTypes::friendFollow, "zola", 0); // three of the posts are hers
    view->MoveTo(6);
    ExpectAsked(1);
    EXPECT_EQ(lastPage_, 1);
    list->AddList(Page(1, 4, 5)); // nothing new: the next page is asked for
    ExpectAsked(2);
    EXPECT_EQ(lastPage_, 2);
    Watcher::Dispatch(MessageTypes::friendFollow, "mia", 0);
    list->AddList(Page(2, 1, 5)); // asked for before that, so it doesn't count
    ExpectAsked(3);
    EXPECT_EQ(lastPage_, 1);
}

TEST_F(FeedTest, AnEmptyFeedFillsOnceItsReaderFollowsPeople) {
    list->ShowList(DongTaiType::GuanZhu, Page(1, 0, 0));
    Run(0.1);
    ExpectAsked(0);
    for (const char* who : {"mia", "zola"})
        Watcher::Dispatch(MessageTypes::friendFollow, who, 1);
    Run(0.1);
    ExpectAsked(1);
    EXPECT_EQ(lastPage_, 1);
}

TEST_F(FeedTest, AnEndThatWasRefusedAtOnceWaitsForTheUser) {
    list->ShowList(DongTaiType::GuanZhu, Page(1, 4, 6));
    view->MoveTo(4);
    Await([&] { return list->IsLoading(); });
    list->ShowRefused();
    Run(0.5);
    EXPECT_TRUE(Shows(4, "Content/Failed"));
    EXPECT_TRUE(view->IsInSight(4));
}

TEST_F(FeedTest, PostsShowWhatBecomesOfThem) {
    auto posts = Page(1, 3, 3);
    // The user likes this post already though its count says 0. Taking the like back must leave
    // the count blank rather than show -1.
    posts->list[1]->stared = 1;
    posts->list[1]->star_num = 0;
    list->ShowList(DongTaiType::Find, posts);
    Run(0.1);
    Tap(0, "Actions/Like");
    EXPECT_EQ(Text(0, "Actions/Like/Count"), "8");
    EXPECT_TRUE(Shows(0, "Actions/Like/FullHeart"));
    Tap(0, "Actions/Like");
    EXPECT_EQ(posts->list[0]->star_num, 7);
    Watcher::Dispatch(DongTaiNewController::dongtaidianzannum, "100", 31);
    EXPECT_EQ(Text(0, "Actions/Like/Count"), "31");

    view->MoveTo(1);
    Run(0.1);
    Tap(1, "Actions/Like");
    EXPECT_EQ(Text(1, "Actions/Like/Count"), "") << "never fewer than none";

    Watcher::Dispatch(MessageTypes::friendFollow, "zola", 1);
    EXPECT_EQ(posts->list[2]->master->follow, 1);
    EXPECT_EQ(posts->list[1]->master->follow, 0);
    view->MoveTo(0);
    EXPECT_TRUE(Shows(0, "Author/Following"));
    EXPECT_FALSE(Shows(1, "Author/Following"));
    // The sign shows for 1 and 3 but not for 2 and 0, so testing for anything but 0 would be
    // wrong.
    for (auto [follow, isFollowed] : {std::pair(2, false), {3, true}, {0, false}}) {
        Watcher::Dispatch(MessageTypes::friendFollow, "zola", follow);
        EXPECT_EQ(Shows(0, "Author/Following"), isFollowed) << follow;
    }
}

TEST_F(FeedTest, PostsGrowOlderWhileTheirPageShowsAndWhileItIsHidden) {
    auto account = MainAccountData::Instance();
    account->servertime = 1'800'000'000;
    auto posts = Page(1, 2, 2);
    posts->list[0]->create_time = ToText(account->ServerTime());
    posts->list[1]->create_time = ""; // the server hasn't told
    list->ShowList(DongTaiType::Find, posts);
    Run(0.1);
    EXPECT_EQ(Text(0, "Author/Texts/Time"), "Just now");
    EXPECT_EQ(Text(1, "Author/Texts/Time"), "");
    Run(130);
    EXPECT_EQ(Text(0, "Author/Texts/Time"), "2 min ago");
    // With the 600 seconds added, 730 have passed since the post, which is 12 whole minutes. The
    // text is read without a Run, so showing the page must renew it at once.
    page->SetActive(false);
    account->servertime += 600;
    page->SetActive(true);
    EXPECT_EQ(Text(0, "Author/Texts/Time"), "12 min ago");
}

TEST_F(FeedTest, OwnPostsBearTheNameAndLevelOfNow) {
    MainAccountData::Instance()->userBase->user_id = "7";
    auto posts = Page(1, 2, 2);
    posts->list[1]->master->user_id = OwnId();
    list->ShowList(DongTaiType::Find, posts);
    Run(0.1);
    const std::string other = Text(0, "Author/Texts/Name");
    MainAccountData::Instance()->userBase->nickname = "Juno the Second";
    Watcher::Dispatch(MessageTypes::UpdateUserNickName, OwnId(), "Juno the Second");
    EXPECT_EQ(Text(0, "Author/Texts/Name"), other);
    view->MoveTo(1);
    Run(0.1);
    EXPECT_EQ(Text(1, "Author/Texts/Name"), "Juno the Second");
    // The test sends no event here; the new level has to reach the user's own post by itself and
    // leave the other at 0.
    MainAccountData::Instance()->userBase->UpdataVIPInfo(2, -1, 0);
    EXPECT_EQ(posts->list[1]->master->vip_level, 2);
    EXPECT_EQ(posts->list[0]->master->vip_level, 0);
}

TEST_F(FeedTest, APostWithoutAnAuthorStopsNoOther) {
    Watcher::Dispatch(MessageTypes::friendFollow, "zola", 1);
    Watcher::Dispatch(MessageTypes::UpdateUserNickName, OwnId(), "Juno");
    auto posts = Page(1, 1, 1)->list;
    // This post has no master. CatchUp must get past it to the next one, which is owed a follow
    // that was dispatched before the post existed.
    posts.insert(posts.begin(), Create<CircleData>());
    DongTaiNewController::GetInstance()->CatchUp(posts);
    EXPECT_EQ(posts[1]->master->follow, 1);
}

TEST_F(FeedTest, NobodyReportsTheirOwnPosts) {
    MainAccountData::Instance()->userBase->user_id = "zola";
    list->ShowList(DongTaiType::Find, Page(1, 2, 2));
    for (int row : {0, 1}) {
        view->MoveTo(row);
        Run(0.1);
        EXPECT_EQ(Shows(row, "Actions/Report"), row == 1);
    }
}

TEST_F(FeedTest, PulledDownItAsksForNewPosts) {
    std::string heard;
    Callback<> fresh([&] { heard += "fresh "; });
    Callback<bool> buttons([&](bool isToTop) { heard += isToTop ? "up " : "down "; });
    Watcher::On(DongTaiNewController::doangtaitotopfreshpost, fresh);
    Watcher::On(DongTaiNewController::doangtaishowtoprefreshormessage, buttons);
    // The total of 1 is less than the 5 posts, and still the end asks for more, as this kind of
    // feed doesn't stop at its total.
    list->ShowList(DongTaiType::Find, Page(1, 5, 1));
    Run(0.1);
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, -250}));
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, -900}));
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, 300}));
    EXPECT_EQ(heard, "up fresh up down ");
    view->MoveTo(5);
    ASSERT_TRUE(Touch::Drag(page, Vector2{0, 600}));
    ExpectAsked(1, "there is always more to find");
}

TEST(EmojiConverterTest, WritesEmojiInOtherWays) {
    struct Case {
        std::string (*convert)(const std::string&);
        const char *from, *to;
    };
    using E = EmojiConverter;
    for (auto [convert, from, to] : std::initializer_list<Case>{
             {&E::ConvertToUnicode, "a\U0001F600b\u2764", "a\\uD83D\\uDE00b\u2764"},
             {&E::UnicodeToEmoji, "x\\U0001F600y", "x\U0001F600y"},
             {&E::UnicodeToEmoji, "\\u0041 \\U00000041 \\U00110000", "  "},
             {&E::UnicodeToEmoji, "\\u1F600 \\U0001F60", "0 \\U0001F60"},
             {&E::UnicodeToEmoji, "\\uD83D\\uDE00 \\u00", " \\u00"},
             {&E::FilterEmoji, "hi\U0001F600\uE000\u2764", "hi???\u2764"},
             {&E::FilterEmoji, "", ""}})
        EXPECT_EQ(convert(from), to) << from;
}

} // namespace
