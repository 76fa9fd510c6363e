// The feed's page against the local server, with another person there.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/files/Content.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "media/publish/Posting.h"
#include "net/http/SharedCall.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewList.h"
#include "social/feed/Dongtaifollowplane.h"
#include "social/feed/SaidRow.h"
#include "social/posts/DongTaiController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/Api.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/HiddenPages.h"

using brask::uikit::Emvc;
using Feed = DongTaiNewController;

namespace {

// Starts a local server for each test and signs the app in as Ann, so that whatever is tapped or
// sent on the page is hers, while `ben->Ask` goes to the same server past the page. Most helpers
// work on `page` and `list`, so a test calls Open or OpenPost, or sets `page` itself, before it
// uses them.
class FeedPageTest : public UiRoots {
protected:
    FeedPageTest() {
        *PROTOCOLS::URL = server_.Api();
        // The account gets Ann's token and id before the controller is registered below, so
        // nothing that starts with the controller can ask as somebody else.
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = ann->token;
        MainAccountData::Instance()->userBase->user_id = ann->id;
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DongTaiNewController,
                                                     "DongTaiNewController");
    }
    // The view is looked up right after the message, without waiting, so this relies on the
    // message building it at once. After the page was closed, a new call finds the page and list
    // anew, where the old references would be stale.
    void Open(DongTaiType kind) {
        SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, kind);
        page = Node::FindInWorld("UIDongTainew");
        list = page->FindDeep("dongtainewlist")->Get<DongTainewList>();
    }
    // Waits for a minimum, not an exact number, and then gives the rows a few frames to follow the
    // data before a test scrolls or taps.
    void AwaitPosts(std::size_t atLeast) {
        Await([&] { return list->Posts().size() >= atLeast; });
        Run(0.1);
    }
    // Goes to the top first, so that the last row comes into sight anew even if the list already
    // stood at its end; that is what makes it ask for the next page. The list needs at least one
    // row, as the last index is Count() - 1.
    void GoToEnd() {
        auto rows = list->Get<engine::ListView>();
        rows->MoveTo(0);
        Run(0.1);
        rows->MoveTo(rows->Count() - 1);
        Run(0.1);
    }
    // The labels of this name that show, in their order.
    std::vector<std::string> Texts(const char* name) {
        // Walks the tree below the open post depth first, so the texts come in tree order: a
        // comment, then the replies below it, then the next comment. The post must be open, since
        // its node is dereferenced without a check.
        std::vector<std::string> texts;
        // A lambda can't name itself, so it gets itself as an argument in order to recurse.
        auto collect = [&](auto& self, const Node& node) -> void {
            // Returning here leaves out everything below a hidden node too, so rows that are
            // switched off don't add their old texts.
            if (!node.IsActive())
                return;
            if (node.Name() == name)
                if (auto label = node.Get<engine::Label>())
                    texts.push_back(label->Text());
            for (Node* child : node.Children())
                self(self, *child);
        };
        collect(collect, *page->FindDeep("dongtaidetailNode"));
        return texts;
    }
    Ref<engine::InputField> Field() { return page->FindDeep("Field")->Get<engine::InputField>(); }
    // The text goes to whomever the field is turned to at that moment: the post by default, or a
    // comment if the test has dispatched `dongtaipinglunbytype` before.
    void Send(const std::string& text) {
        Field()->SetText(text);
        Run(0.1);
        Tap(page->FindDeep("fasongBtn"));
    }
    // Ann's post and what Ben says about it; gives his comment's id.
    std::string BenSaysHi() {
        return ben
            ->Ask("circle/circlePostComment",
                  {{"post_id", "2"}, {"content", "Hi"}})["comment"]["comment_id"]
            .AsText();
    }
    // Opens post 2 as the server describes it to Ann. The wait ends with the first "content"
    // label, which belongs to a comment and not to the post, so somebody must have commented on
    // the post before this is called.
    void OpenPost() {
        Feed::GetInstance()->OpenSpecial(
            ann->Ask("circle/circlePostSpecial", {{"extend", "2"}})["circle"]);
        page = Node::FindInWorld("UIDongTainew");
        Await([&] { return !Texts("content").empty(); });
    }
    void ShowAllReplies() {
        Run(1); // the page goes to its comments
        Tap(Node::FindInWorld("moreBtn"));
    }
    // Ben has answered that comment of his three times; gives the list of all replies to it.
    Ref<engine::ListView> ShowThreeReplies(const std::string& said) {
        // The replies are made before the post is opened, so the page learns of them with its
        // first load and not by a later message.
        for (const char* text : {"One", "Two", "Three"})
            ben->Ask("circle/circlePostCommentReply",
                     {{"post_id", "2"}, {"comment_id", said}, {"content", text}});
        OpenPost();
        ShowAllReplies();
        auto rows = Node::FindInWorld("dongtaihuifuNode")->GetBelow<engine::ListView>();
        Await([&] { return rows->Count() == 3; });
        Run(0.1);
        return rows;
    }
    // Opened from its author's home page, for instance, which covers the first one. It may be the same post.
    void OpenPostAbove(const char* id) {
        // Only one page is remembered, so each call needs its BackBelow before the next one.
        below_ = page;
        // Both pages have the same name. The first is hidden before the second is opened and
        // looked up by that name.
        covered_.Hide();
        const Json post = ann->Ask("circle/circlePostSpecial", {{"extend", id}})["circle"];
        Feed::GetInstance()->OpenPost(engine::FromJson<CircleData>(post["post_data"]),
                                      DongTaiType::other);
        page = Node::FindInWorld("UIDongTainew");
    }
    // Undoes OpenPostAbove in reverse: the upper page closes while the lower one is still hidden,
    // then that one shows again and the helpers turn back to it.
    void BackBelow() {
        SendMessage(GameCustomEvent::CLOSE_DONGTAI_VIEW);
        covered_.Show();
        page = below_;
    }
    // Publishing takes two requests: the picture is uploaded first, and the album id in its answer
    // goes into the post. The id of the post comes with the second answer.
    std::string Publish(bool isPublic) {
        std::string id;
        auto publish = [&, isPublic](const Json& reply) {
            // A refusal is ignored here, so it would show as an id that never comes in the wait
            // below.
            SharedCall::Ask(
                PROTOCOLS::circlePublish,
                {{"album_id", reply["upload_info"]["album_id"].AsText()},
                 {"content", "Look"},
                 {"source", "2"},
                 {"public", isPublic ? "1" : "0"}},
                Callback<Json>([&](const Json& made) { id = made["post_id"].AsText(); }),
                &SharedCall::Ignore);
        };
        WebManager::GetInstance()->UploadFileImage(
            PROTOCOLS::uploaduploadAlbum, "pic.png",
            engine::Content::Read("pictures/goods/cake.png").value(), Callback<Json>(publish), {},
            "image");
        // The callbacks write to the local `id` through a reference, so the function may not
        // return before they have run.
        Await([&] { return !id.empty(); });
        return id;
    }
    static std::size_t Count(const Json& reply) { return reply["post_list"]["list"].Size(); }

    // Must stay above the guests: members are initialised in the order of their declaration, and
    // both guests ask this one for its address.
    LocalServer server_;
    Ref<Guest> ann = Create<Guest>(server_.Api(), "Ann"), ben = Create<Guest>(server_.Api(), "Ben");
    Ref<Node> page, below_;
    Ref<DongTainewList> list;
    HiddenPages covered_;
};

} // namespace

// Scrolls past a refused page and on through several more, then checks that no post stands in the
// list twice and that reopening the page brings all of them back.
TEST_F(FeedPageTest, MorePostsComeAfterARefusalAndNoneTwice) {
    AllowErrors("code:5");
    Open(DongTaiType::Find);
    AwaitPosts(10);
    // Set only now, because the first page comes from the same route and would otherwise use up
    // the single refusal.
    MakeTrouble(PROTOCOLS::circlecircleRecommend, "refuse=5&times=1");
    GoToEnd();
    Await([] { return bool(Node::FindInWorld("Failed")); });
    EXPECT_EQ(list->Posts().size(), 10u);
    // Ten rounds at most, so a feed that stops growing fails at the count below and doesn't loop
    // forever.
    for (int times = 0; times < 10 && list->Posts().size() <= 40; ++times) {
        GoToEnd();
        // The last row says that more is loading.
        Await([] { return !Node::FindInWorld("Loading"); });
    }
    std::set<std::string> ids;
    // `insert` gives false in `second` for an id that is already in the set, which names the post
    // that came twice.
    for (const auto& post : list->Posts())
        EXPECT_TRUE(ids.insert(post->post_id).second) << std::string(post->post_id);
    EXPECT_GT(ids.size(), 40u);

    SendMessage(GameCustomEvent::CLOSE_DONGTAI_VIEW);
    Run(0.1);
    Open(DongTaiType::Find);
    // Read without waiting for an answer, so the posts must come from what was kept and not from a
    // new request.
    EXPECT_EQ(list->Posts().size(), ids.size()) << "it knows them still";
}

// The next page is still under way when a refresh overtakes it and is refused. After both, the
// list may not go on believing that it loads, or scrolling would never ask again.
TEST_F(FeedPageTest, ARefusedRefreshLeavesAWayToTheNextPage) {
    AllowErrors("code:5");
    Open(DongTaiType::Find);
    AwaitPosts(10);
    MakeTrouble(PROTOCOLS::circlecircleRecommend, "delay=1&times=1");
    GoToEnd();
    ASSERT_TRUE(list->IsLoading());
    // `until` is computed once, when the lambda is made, and not at each poll. The 300 ms let the
    // slow answer be claimed by the request for the next page, and end well before its delay of a
    // second does.
    Await([&, until = std::chrono::steady_clock::now() + std::chrono::milliseconds(300)] {
        // The server is at work on the first request.
        return std::chrono::steady_clock::now() > until;
    });
    // This trouble is for the refresh alone; set any earlier, it could hit the request for the
    // next page.
    MakeTrouble(PROTOCOLS::circlecircleRecommend, "refuse=5&times=1");
    Watcher::Dispatch(Feed::doangtaitotopfreshpost);
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    EXPECT_FALSE(list->IsLoading());
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "This didn't load");
}

// The answer is held back while the like is given. It says nothing of `stared`, so the 1 that is
// expected in the end can only come from the like.
TEST_F(Api, AnOlderPageShowsALikeThatWasGivenWhileItLoads) {
    Create<DongTaiNewController>()->Init();
    Create<DongTaiController>()->Init();
    answers = {R"({"code": "0", "post_list": {"total": 1, "list": [)"
               R"({"post_id": "1", "master": {"user_id": "9"}}]}})"};
    holds = true;
    Shared<CircleList> shown;
    auto show = [&](const Shared<CircleList>& posts) { shown = posts; };
    // The request goes out before the like is dispatched; the other way round, the answer would
    // not be the older of the two.
    DongTaiController::GetInstance()->ShowList(DongTaiType::My, "", 1, show, {});
    Watcher::Dispatch(Feed::dongtaidianzan, "1", 1);
    holds = false;
    Await([&] { return bool(shown); });
    EXPECT_EQ(shown->list.at(0)->stared, 1);
}

// On a slow link, the page with a post is on its way once more while the user likes it.
TEST_F(Api, ARefreshDoesntForgetALike) {
    // The answers are used in the order of the questions: two when the page opens, the third for
    // the refresh, the fourth for the like. The first two are the same text, so it doesn't matter
    // which of the two questions comes first.
    Create<DongTaiNewController>()->Init();
    const std::string page = R"({"code": "0", "post_list": {"total": 1, "list": [)"
                             R"({"post_id": "1", "star_num": 5, "master": {"user_id": "9"}}]}})";
    // The number of notices is asked for, too.
    answers = {page, page, page, R"({"code": "0", "stared": 1, "star_num": 6})"};
    SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::GuanZhu);
    auto list =
        Node::FindInWorld("UIDongTainew")->FindDeep("dongtainewlist")->Get<DongTainewList>();
    Await([&] { return questions.size() == 2 && !list->Posts().empty(); });
    // The delay is on just until the refresh has been asked for. The like's answer is then the
    // quicker one, and the page that still says 5 likes arrives after it.
    delay = std::chrono::seconds(1);
    Watcher::Dispatch(Feed::doangtaitotopfreshpost);
    Await([&] { return questions.size() == 3; });
    delay = {};
    // The object from before the refresh is kept, to be liked and to be compared with the one that
    // replaces it.
    auto post = list->Posts()[0];
    Feed::GetInstance()->DianZan(post);
    // Following the author is told in the same gap, so the new post must take over this as well as
    // the like.
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 1);
    AwaitAnswers();
    // Without this the checks below could pass on the old object, which had the like all along,
    // and would prove nothing about the refresh.
    EXPECT_NE(list->Posts()[0], post) << "it didn't come anew";
    EXPECT_EQ(list->Posts()[0]->master->follow, 1);
    EXPECT_EQ(list->Posts()[0]->stared, 1);
    // The page says 5 and the like's answer says 6; the later knowledge has to win over the later
    // arrival.
    EXPECT_EQ(list->Posts()[0]->star_num, 6);
}

TEST_F(Api, NoticesThatWereReadAreNotCountedByAnOlderAnswer) {
    Create<DongTaiNewController>()->Init();
    // Serves both as an empty feed and as an empty list of notices, so the same text fits every
    // question here but the one for the count.
    const std::string nothing = R"({"code": "0", "post_list": {}, "message_list": {"list": []}})";
    answers = {nothing, nothing, R"({"code": "0", "msg_noread_circle": 3})", nothing};
    SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
    Await([&] { return questions.size() == 2; });
    AwaitAnswers();
    // From here on answers wait. The count of 3 is asked for first, then the bell is tapped and
    // the list is asked for, and only then do both arrive. A badge that trusted the count would
    // light up for notices that were just opened.
    holds = true;
    Watcher::Dispatch(MessageTypes::MessageNoreadUpdate, 0, 0);
    Await([&] { return questions.size() == 3; });
    auto bell = At("messageBtn");
    Tap(bell);
    Await([&] { return questions.size() == 4; });
    holds = false;
    AwaitAnswers();
    AwaitAnswers();
    EXPECT_FALSE(bell->Find("Badge")->IsSwitchedOn());
}

TEST_F(FeedPageTest, APostHasTheSameNumbersInBothTabs) {
    // Ann follows 101 so that a post of theirs can stand in both tabs.
    ann->Ask("circle/friendFollow", {{"user_id_f", "101"}});
    Open(DongTaiType::Find);
    AwaitPosts(10);
    const auto& posts = list->Posts();
    // Dereferenced without a check: somebody with the id 101 must have a post among those loaded.
    // The result is a copy of the shared pointer, so it goes on pointing to the post of the first
    // tab.
    const auto post = *std::ranges::find_if(
        posts, [](const auto& each) { return each->master->user_id == "101"; });
    const int likes = post->star_num;
    // Ben's like goes past the page, so only a new load can tell of it. The other tab brings that
    // load.
    ben->Ask("circle/circlePostStar", {{"post_id", post->post_id}});
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::GuanZhu);
    Await([&] { return list->Kind() == DongTaiType::GuanZhu && !list->Posts().empty(); });
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::Find);
    // The same object must have followed: if it had 3 likes before Ben's, it has 4 now, though the
    // first tab itself needn't load again.
    EXPECT_EQ(post->star_num, likes + 1);
}

// The server turns a like round with each request, and this phone doesn't know of the first one.
TEST_F(FeedPageTest, AHeartMeansALikeAlsoWhereAnotherPhoneGaveOneBefore) {
    Open(DongTaiType::Find);
    AwaitPosts(10);
    const auto post = list->Posts()[0];
    const int likes = post->star_num;
    // The page must believe that there is no like yet, or the tap below would mean taking one
    // back.
    ASSERT_EQ(post->stared, 0);
    // Liked past the page, so the server has the like while `post->stared` stays 0.
    ann->Ask("circle/circlePostStar", {{"post_id", post->post_id}});
    // A single request would turn the server's like off again: from n to n + 1 by the line above,
    // and back to n by this one. The user wanted a heart, so it has to end as liked with n + 1.
    Feed::GetInstance()->DianZan(post);
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    EXPECT_EQ(post->stared, 1);
    EXPECT_EQ(post->star_num, likes + 1);
}

// The followed feed is asked for first but answers last. Its numbers are from before Ben's likes
// and may not replace the newer ones that the other tab has loaded meanwhile.
TEST_F(FeedPageTest, AnOlderAnswerLeavesTheNumbersOfTheOtherTab) {
    ann->Ask("circle/friendFollow", {{"user_id_f", "101"}});
    const Json theirs = ann->Ask("user/userCircle", {{"uid", "101"}})["post_list"]["list"];
    MakeTrouble(PROTOCOLS::circlecircleFollow, "late=2&times=1");
    Open(DongTaiType::GuanZhu);
    // Gives the request time to reach the server before Ben's likes do.
    Run(0.3);
    for (const Json& post : theirs.Items())
        ben->Ask("circle/circlePostStar", {{"post_id", post["post_id"].AsText()}});
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::Find);
    AwaitPosts(10);
    const auto& posts = list->Posts();
    const auto post = *std::ranges::find_if(
        posts, [](const auto& each) { return each->master->user_id == "101"; });
    // Has Ben's like in it already, as this tab was loaded after he gave it. The late answer would
    // take the number back by one.
    const int likes = post->star_num;
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    EXPECT_EQ(post->star_num, likes);
}

// The first tab's answer comes when the second one is already shown. It must neither be mixed into
// that list nor switch the tab back.
TEST_F(FeedPageTest, LatePostsStayOutOfAnotherTab) {
    MakeTrouble(PROTOCOLS::circlecircleRecommend, "delay=1&times=1");
    Open(DongTaiType::Find);
    ann->Ask("circle/friendFollow", {{"user_id_f", "101"}});
    // The server was told past the page, so the page has to hear of the new friend by message.
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("101"), 1);
    Run(0.1);
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::GuanZhu);
    AwaitPosts(1);
    const auto posts = list->Posts().size();
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    // Leaves time for the late posts to turn up in the list, if they were going to.
    Run(0.5);
    EXPECT_EQ(list->Kind(), DongTaiType::GuanZhu);
    EXPECT_EQ(list->Posts().size(), posts);
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::Find);
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::GuanZhu);
    // Counted right after the switch, with no wait, so they have to be there from before.
    EXPECT_EQ(list->Posts().size(), posts) << "they needn't come again";
}

TEST_F(FeedPageTest, WhoIsFollowedWhileThatFeedLoadsIsInIt) {
    ann->Ask("circle/friendFollow", {{"user_id_f", "101"}});
    Open(DongTaiType::GuanZhu);
    AwaitPosts(1);
    MakeTrouble(PROTOCOLS::circlecircleFollow, "late=1&times=1");
    // This refresh is asked for before 102 is followed, so its answer can't be relied on to have
    // their posts. Coming back to the tab must lead to a newer one.
    Watcher::Dispatch(Feed::doangtaitotopfreshpost);
    Run(0.3);
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::Find);
    // Followed from the other tab while the refresh is still out, which is the moment at which the
    // change could get lost.
    Feed::GetInstance()->FollowFriend("102");
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::GuanZhu);
    Await([&] {
        return std::ranges::any_of(list->Posts(),
                                   [](const auto& post) { return post->master->user_id == "102"; });
    });
}

// They post from the studio, for instance, which leads elsewhere afterwards.
TEST_F(FeedPageTest, WhatTheUserPostsIsInThatFeedToo) {
    ann->Ask("circle/friendFollow", {{"user_id_f", "101"}});
    Open(DongTaiType::GuanZhu);
    AwaitPosts(1);
    // The followed feed is loaded but not in front while the post is made, so it has to notice on
    // coming back that it is out of date.
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::Find);
    bool isPosted = false;
    auto publish = [&](const std::string& picture) {
        Posting::Publish(picture, {{"content", "Ta-da!"}, {"public", 1}},
                         Callback<Json>([&](const Json&) { isPosted = true; }), {});
    };
    // The upload hands the name of the picture to `publish`, which makes the post. Both callbacks
    // use locals of this test, so the wait below must follow.
    Posting::Upload(engine::WebForm().Add("type", "1").AddFile("image", "a picture", "me.png"),
                    Callback<std::string>(publish), {});
    Await([&] { return isPosted; });
    SendMessage(GameCustomEvent::DongTai_Change_Tab, DongTaiType::GuanZhu);
    Await([&] {
        return std::ranges::any_of(list->Posts(),
                                   [](const auto& post) { return post->content == "Ta-da!"; });
    });
}

namespace {

// Of people whom one follows, page after page, on a slow link.
class FollowedPostsTest : public Api {
protected:
    static constexpr int size = 40; // the end of a page is out of sight

    static std::string Posts(int page) {
        Json list = Json::Array();
        // Ids don't overlap between pages: page 1 has 40 to 79, page 2 has 80 to 119 and page 3
        // has 120 to 159. The total of 120 covers all three.
        for (int id = page * size; id < (page + 1) * size; ++id)
            list.Append(
                Json::Object({{"post_id", id}, {"master", Json::Object({{"user_id", "9"}})}}));
        Json posts = Json::Object({{"total", 3 * size}, {"page", page}, {"list", list}});
        return Json::Object({{"code", "0"}, {"post_list", posts}}).Write();
    }
    // `pages` come after what the page and its first tab ask for.
    void Open(const std::vector<std::string>& pages) {
        Create<DongTaiNewController>()->Init();
        const std::string nothing = R"({"code": "0", "post_list": {}})";
        // Two empty answers for the two questions on opening; the first of `pages` is then taken
        // by the tap on the followed tab, as question 3.
        answers = {nothing, nothing};
        answers.insert(answers.end(), pages.begin(), pages.end());
        SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
        page = Node::FindInWorld("UIDongTainew");
        list = page->FindDeep("dongtainewlist")->Get<DongTainewList>();
        AwaitQuestions(2); // the number of notices is asked for, too
        AwaitAnswers();
        Tap(page->FindDeep("guanzhuBtn"));
        AwaitQuestions(3);
        AwaitAnswers();
    }
    // Waits for exactly this many, so a question too many fails as well as one too few.
    void AwaitQuestions(std::size_t count) {
        Await([&] { return questions.size() == count; });
    }
    void GoToEnd() {
        auto rows = list->Get<engine::ListView>();
        rows->MoveTo(0);
        Run(0.1);
        rows->MoveTo(rows->Count() - 1);
        Run(0.1);
    }

    Ref<Node> page;
    Ref<DongTainewList> list;
};

} // namespace

// The user looks at the other tab meanwhile, so the same page is asked for twice.
TEST_F(FollowedPostsTest, APageThatComesTwiceIsNotTheEnd) {
    // Question 3 gets page 1, questions 4 and 5 both get page 2, and question 6 gets page 3.
    Open({Posts(1), Posts(2), Posts(2), Posts(3)});
    // Held back, so that the second request for page 2 goes out while the first has no answer.
    holds = true;
    GoToEnd();
    AwaitQuestions(4);
    Tap(page->FindDeep("findBtn"));
    Run(0.1);
    Tap(page->FindDeep("guanzhuBtn"));
    Run(0.1);
    GoToEnd();
    AwaitQuestions(5);
    holds = false;
    AwaitAnswers();
    // Page 2 counts once: 80 posts, not 120. The second copy brings nothing new, which may not be
    // taken for the end of the feed, so the next scroll must still reach 120.
    EXPECT_EQ(list->Posts().size(), 2u * size);
    GoToEnd();
    Await([&] { return list->Posts().size() == 3u * size; });
}

TEST_F(FollowedPostsTest, WhoRefreshesAndScrollsOnMissesNoPage) {
    // By question: 3 and 4 load pages 1 and 2, 5 is the refresh with page 1, 6 is the scroll with
    // page 3, and 7 and 8 ask for pages 2 and 3 again.
    Open({Posts(1), Posts(2), Posts(1), Posts(3), Posts(2), Posts(3)});
    GoToEnd();
    AwaitQuestions(4);
    AwaitAnswers();
    holds = true;
    Watcher::Dispatch(Feed::doangtaitotopfreshpost);
    AwaitQuestions(5);
    // Scrolled on while the refresh is out, so this asks for page 3 of the list as it was. Were it
    // added behind the fresh page 1, page 2 would be left out for good.
    GoToEnd();
    AwaitQuestions(6);
    holds = false;
    AwaitAnswers();
    // After the refresh the list goes on from page 1: the first round must give 80 posts and the
    // second 120.
    for (std::size_t pages : {2, 3}) {
        GoToEnd();
        Await([&] { return list->Posts().size() == pages * size; });
    }
}

TEST_F(FeedPageTest, ARefusedCommentIsStillThereToBeSent) {
    AllowErrors("code:5");
    Open(DongTaiType::Find);
    AwaitPosts(1);
    auto post = list->Posts()[0];
    Watcher::Dispatch(Feed::dongtaibgclicktodetail, post, DongTaiType::Find);
    Run(0.5);
    MakeTrouble(PROTOCOLS::circlecirclePostComment, "refuse=5&times=1");
    Send("Frogs!");
    Await([&] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.2);
    EXPECT_EQ(Field()->Text(), "Frogs!");
    EXPECT_EQ(post->comment_num, 0);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");

    // Tapped without writing again, so what is sent is what the field has kept.
    Tap(page->FindDeep("fasongBtn"));
    Await([&] { return post->comment_num == 1; });
    Run(0.2);
    EXPECT_EQ(Field()->Text(), "");
    EXPECT_EQ(Texts("Title").at(0), "1 comment");
    // Asked of the server by Ben: one comment in all, so the refused attempt left nothing behind
    // and the second wasn't sent twice.
    Json comments =
        ben->Ask("circle/circlePostCommentList", {{"post_id", post->post_id}})["comment"];
    EXPECT_EQ(comments["total"], 1);
    EXPECT_EQ(comments["list"][0]["content"], "Frogs!");
}

TEST_F(FeedPageTest, WhatIsWrittenToOnePersonDoesntWaitForAnother) {
    Open(DongTaiType::Find);
    AwaitPosts(1);
    auto post = list->Posts()[0];
    std::string said =
        ben->Ask("circle/circlePostComment",
                 {{"post_id", post->post_id}, {"content", "Hi"}})["comment"]["comment_id"]
            .AsText();
    Watcher::Dispatch(Feed::dongtaibgclicktodetail, post, DongTaiType::Find);
    Run(0.5);
    // Turns the field to the given comment, or to the post itself if the id is empty.
    auto answer = [&](const std::string& comment) {
        Watcher::Dispatch(Feed::dongtaipinglunbytype,
                          comment.empty() ? DONGTAICMMENTYPE::COMMENT : DONGTAICMMENTYPE::REPLY1,
                          comment, "");
    };
    // Goes through activating and leaving the field as a user does, instead of only setting its
    // text.
    auto write = [&](const char* text) {
        Field()->Activate();
        Field()->SetText(text);
        Field()->Deactivate();
        Run(0.1);
    };
    write("To all");
    answer(said);
    // Each addressee has a draft of their own. Turning to Ben hides "To all" and shows an empty
    // field; turning back and forth below brings each text to the one it was written for.
    EXPECT_EQ(Field()->Text(), "");
    write("To Ben");
    answer("");
    EXPECT_EQ(Field()->Text(), "To all");
    answer(said);
    EXPECT_EQ(Field()->Text(), "To Ben");
}

TEST_F(FeedPageTest, APictureThatComesLateDoesntCoverThePostThatIsOpenByThen) {
    MainAccountData::Instance()->cdn_url = server_.Web() + "/content";
    Open(DongTaiType::Find);
    AwaitPosts(1);
    auto large = page->FindDeep("videotextureBtn");
    // The first picture is overtaken by a post and must stay hidden. The second has the same delay
    // but nothing in its way and must show, which proves that the first was not merely failing to
    // load.
    for (const std::string picture : {"rooms/moon-garden.webp", "rooms/lantern-lake.webp"}) {
        const bool opensPost = picture.contains("moon");
        MakeTrouble("content/album/" + picture, "delay=0.5");
        Watcher::Dispatch(Feed::dongtaiclickimg, picture);
        if (opensPost) {
            Watcher::Dispatch(Feed::dongtaibgclicktodetail, list->Posts()[0], DongTaiType::Find);
            // Waits a full second against a delay of half a second, so the picture has had its
            // chance to appear. `end` is fixed when the lambda is made.
            Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
            Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
            EXPECT_FALSE(large->IsSwitchedOn());
        } else {
            Await([&] { return large->IsSwitchedOn(); });
        }
    }
}

TEST_F(FeedPageTest, ANoticeLeadsToThatReply) {
    auto say = [](const Ref<Guest>& who, const char* text) {
        return who
            ->Ask("circle/circlePostComment",
                  {{"post_id", "2"}, {"content", text}})["comment"]["comment_id"]
            .AsText();
    };
    // There are 1 + 19 + 1 + 20 = 41 comments, newest first and 20 to a page. Ann's has 20 newer
    // ones above it and so is the 21st; the very first is the 41st.
    say(ben, "The first"); // it ends up alone on the third page
    for (int i = 0; i < 19; ++i)
        say(ben, "Another");
    std::string mine = say(ann, "Mine");
    for (int i = 0; i < 20; ++i) // hers ends up on the second page
        say(ben, "Another");
    for (const char* text : {"One", "Two", "Three"})
        ben->Ask("circle/circlePostCommentReply",
                 {{"post_id", "2"}, {"comment_id", mine}, {"content", text}});
    Json notice = ann->Ask("message/messageCircleList")["message_list"]["list"][0];
    ASSERT_EQ(notice["content"], "Three");

    Feed::GetInstance()->ClickMessage(notice["type"].AsInt(), notice["extend"].AsText());
    Await([] { return bool(Node::FindInWorld("dongtaidetailNode")); });
    page = Node::FindInWorld("UIDongTainew");
    Await([&] { return Texts("content").size() > 3; });
    auto texts = Texts("content");
    // The comment that the notice is about stands on top although it belongs to the second page,
    // with the reply in question directly below it.
    EXPECT_EQ(texts.at(0), "Mine");
    EXPECT_EQ(texts.at(1), "Three");
    // The reply is put in front, so it may not appear again among the others.
    EXPECT_EQ(std::ranges::count(texts, "Three"), 1);
    auto scroll = Node::FindInWorld("content")->GetAbove<engine::ScrollView>();
    // Scrolls at every poll, because each page that arrives moves the end further down. The oldest
    // comment must turn up once, however the pages fit around the one on top.
    Await([&] {
        scroll->SetOffset(scroll->Room());
        return std::ranges::count(Texts("content"), "The first") == 1;
    });
}

TEST_F(FeedPageTest, NoticesThatComeWhileTheirListIsOpenStandFirstAndAreRead) {
    // Ann's own post, so that Ben's comments on it become notices for her.
    const std::string post = Publish(true);
    auto say = [&](const char* text) {
        ben->Ask("circle/circlePostComment", {{"post_id", post}, {"content", text}});
        Watcher::Dispatch(MessageTypes::MessageNoreadUpdate, 0, 1); // the game server tells of it
    };
    Open(DongTaiType::Find);
    AwaitPosts(1);
    say("One");
    auto unread = page->FindDeep("messageBtn")->Find("Badge");
    Await([&] { return unread->IsActive(); });
    Tap(page->FindDeep("messageBtn"));
    auto notices = page->FindDeep("Dongtainewmessageplane");
    auto rows = notices->GetBelow<engine::ListView>();
    // Gives an empty text for a row that is still loading, so the waits below simply poll again.
    auto words = [&](int row) {
        auto deed = rows->Row(row)->ThisNode().FindDeep("Deed"); // none while it loads
        return deed ? deed->Get<engine::Label>()->Text() : "";
    };
    Await([&] { return rows->Count() > 0 && words(0).contains("One"); });
    // Taken as the base for the counts below, so the test doesn't depend on how many notices there
    // were before.
    const int before = rows->Count();

    say("Two");
    Await([&] { return words(0).contains("Two"); });
    EXPECT_EQ(rows->Count(), before + 1);
    EXPECT_TRUE(words(1).contains("One"));
    // The list is open, so the new notice counts as read and the badge has to go without another
    // tap.
    Await([&] { return !unread->IsSwitchedOn(); });

    // Whoever reads further down goes on reading.
    for (int i = 3; i <= 15; ++i) { // more than the screen holds
        say(ToText(i).c_str());
        // Each one must be on top before the next is sent, which keeps their order certain for the
        // rows checked below.
        Await([&] { return words(0).ends_with(ToText(i)); });
    }
    rows->MoveTo(2);
    Run(0.1);
    // After 15 the newest are 15, 14, 13, so row 2 has 13.
    ASSERT_TRUE(words(2).ends_with("13"));
    const float place = rows->Row(2)->ThisNode().Position().y;
    say("16");
    // "Two", 3 to 15 and 16 make 1 + 13 + 1 = 15 more than before.
    Await([&] { return rows->Count() == before + 15; });
    Run(0.1);
    EXPECT_TRUE(words(3).ends_with("13"));
    // The notice with 13 has moved from row 2 to row 3 but must stay at the same height on the
    // screen, so that the reader doesn't lose the place.
    EXPECT_NEAR(rows->Row(3)->ThisNode().Position().y, place, 0.1f);
}

TEST_F(FeedPageTest, APrivatePostIsForItsAuthorAlone) {
    std::string open = Publish(true), closed = Publish(false);
    EXPECT_EQ(Count(ann->Ask("circle/circleMine")), 2u);
    EXPECT_EQ(Count(ben->Ask("user/userCircle", {{"uid", ann->id}})), 1u);
    Json found = ben->Ask("circle/circleRecommend", {{"exposure", "{}"}})["post_list"]["list"];
    // The private post is the newer one and would stand before the public one if Ben could see it.
    EXPECT_EQ(found[0]["post_id"], open);
    EXPECT_NE(found[1]["post_id"], closed);
    for (const char* path : {"circle/circlePostStar", "circle/circlePostComment"})
        EXPECT_EQ(ben->Ask(path, {{"post_id", closed}, {"content", "Hi"}})["code"], "404") << path;
    // The same request on the public post goes through, so the refusals above are due to the post
    // being private.
    EXPECT_EQ(ben->Ask("circle/circlePostStar", {{"post_id", open}})["star_num"], 1);
}

TEST_F(FeedPageTest, APictureIsShownInItsOwnShape) {
    Open(DongTaiType::Find);
    AwaitPosts(1);
    struct Case {
        int screen, height;
    };
    for (auto [screen, height] : {Case{1080, 500}, {1080, 1250}, {1350, 500}}) { // also on a tablet
        engine::Window::SetSize(screen, 1800);
        Run(0.1);
        // A copy, so that the feed's own post keeps its size.
        auto post = Clone(list->Posts().front());
        // Gives each case an id of its own: 1080 + 500 = 1580, 1080 + 1250 = 2330 and 1350 + 500 =
        // 1850.
        post->post_id = ToText(screen + height);
        post->width = 1000;
        post->height = height;
        Feed::GetInstance()->OpenPost(post, DongTaiType::Find);
        Run(0.1);
        const Vector2 shown =
            page->FindDeep("dongtaidetailNode")->FindDeep("Picture")->Rectangle().Size();
        // Height over width must stay as in the picture: 0.5, 1.25 and again 0.5 on the wider
        // screen.
        EXPECT_NEAR(shown.y / shown.x, float(height) / 1000, 0.01f) << screen;
    }
}

TEST_F(FeedPageTest, APostOpensOverThePageThatHidesTheFeed) {
    Open(DongTaiType::Find);
    AwaitPosts(1);
    auto post = list->Posts()[0];
    page->SetActive(false); // as for somebody's home page
    Feed::GetInstance()->OpenPost(post, DongTaiType::other);
    Run(0.2);
    ASSERT_TRUE(Node::FindInWorld("dongtaidetailNode"));
    // The title is the name of the author, so it is this post that opened.
    EXPECT_EQ(At("dongtaidetailNode")->Find("Top")->FindDeep("Title")->Get<engine::Label>()->Text(),
              post->master->nickname);
}

TEST_F(FeedPageTest, RepliesThatNobodyWroteAreLeftOut) {
    auto said = [](const char* id, const char* text) {
        return Json::Object({{"comment_id", id},
                             {"content", text},
                             {"master", Json::Object({{"user_id", "101"}, {"nickname", "Mia"}})}});
    };
    // Of the three replies the first is null and the second has an id but neither author nor text.
    // Only "Yours" may become a row.
    Json comment =
        said("c1", "Mine")
            .Set("replys",
                 Json::Array({Json(), Json::Object({{"comment_id", "r1"}}), said("r2", "Yours")}));
    Json post = ben->Ask("circle/circleNear")["post_list"]["list"][0];
    Feed::GetInstance()->OpenSpecial(Json::Object({{"post_data", post}, {"comment", comment}}));
    page = Node::FindInWorld("UIDongTainew");
    Await([&] { return Texts("content").size() > 1; });
    Run(0.1);
    EXPECT_EQ(Texts("content"), (std::vector<std::string>{"Mine", "Yours"}));
}

TEST_F(FeedPageTest, OnesOwnReplyIsInSightBesideAllThatCameMeanwhile) {
    const std::string said =
        ann->Ask("circle/circlePostComment",
                 {{"post_id", "2"}, {"content", "Hi"}})["comment"]["comment_id"]
            .AsText();
    auto reply = [&](int times) {
        for (int i = 0; i < times; ++i)
            ben->Ask("circle/circlePostCommentReply",
                     {{"post_id", "2"}, {"comment_id", said}, {"content", "Frogs"}});
    };
    // The page is opened with 3 replies known. The 9 below come behind its back, so the list of
    // all must learn of 12 from the server.
    reply(3);
    Feed::GetInstance()->OpenSpecial(
        ben->Ask("circle/circlePostSpecial", {{"extend", "2"}})["circle"]);
    page = Node::FindInWorld("UIDongTainew");
    Await([&] { return !Texts("content").empty(); });
    reply(9);
    Run(0.1);
    ShowAllReplies();
    auto panel = Node::FindInWorld("dongtaihuifuNode");
    auto title = panel->FindDeep("Title")->Get<engine::Label>();
    Await([&] { return title->Text() == "12 replies"; });

    auto rows = panel->GetBelow<engine::ListView>();
    // Scrolling to row 9 brings the rest, and takes the first row out of sight.
    rows->MoveTo(9);
    Await([&] { return rows->Count() == 12; }); // the second page is there
    // The check for the own reply further down would prove nothing if the first row were in sight
    // all along.
    ASSERT_FALSE(rows->IsInSight(0));
    Send("Toads");
    Await([&] { return title->Text() == "13 replies"; });
    EXPECT_TRUE(rows->IsInSight(0));
    EXPECT_EQ(rows->Row(0)->ThisNode().FindDeep("content")->Get<engine::Label>()->Text(), "Toads");

    // An answer that comes after a page that has the reply.
    Json last = ben->Ask("circle/circlePostCommentReplyList",
                         {{"post_id", "2"}, {"comment_id", said}})["comment"]["list"][0];
    // This reply is already among the 13, so hearing of it once more may not make the title say
    // 14.
    Watcher::Dispatch(Feed::CommentAnswered, "2", said, engine::FromJson<ReplyData>(last));
    EXPECT_EQ(title->Text(), "13 replies");
}

TEST_F(FeedPageTest, TheNewestCommentsShowWhereTheBestDid) {
    for (int i = 0; i < 20; ++i)
        BenSaysHi();
    OpenPost();
    const Node& comments = *page->FindDeep("Comments");
    auto order = comments.FindDeep("Order");
    // Compares the top edge of the comments, measured in the viewport, with that of the viewport
    // itself. Less than one unit apart counts as equal, since scrolling ends on fractions.
    auto isAtTop = [&] {
        auto view = comments.GetAbove<engine::ScrollView>()->viewport;
        const float top = comments.Rectangle().AreaIn(*view).Top();
        return std::abs(view->Rectangle().Area().Top() - top) < 1;
    };
    Await([&] { return Texts("content").size() > 3; });
    Run(1);
    ASSERT_TRUE(isAtTop());
    // Switches to the other order and back again. Each time the rows are replaced, and the page
    // may not jump away from the start of the comments.
    for (const char* other : {"New", "Best"}) {
        Tap(order->Find(other));
        Await([&] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(2);
        EXPECT_TRUE(isAtTop()) << other;
    }
}

TEST_F(FeedPageTest, AllRepliesToALongCommentCanBeClosed) {
    auto comment = Create<CommentData>();
    comment->comment_id = BenSaysHi();
    comment->master = Create<MasterData>();
    // 300 times 17 characters make 5100, far more than the screen holds, so the comment could push
    // the button for closing out of reach.
    for (int i = 0; i < 300; ++i)
        comment->content += "Frogs and toads. ";
    OpenPost();
    Watcher::Dispatch(Feed::dongtaipinglunclicklookmorehuifu, comment);
    Run(0.5);
    EXPECT_TRUE(CanTap(At("dongtaihuifuNode")->FindDeep("Close")));
}

TEST_F(FeedPageTest, AReplyThatIsLikedAmongAllIsLikedBelowItsCommentToo) {
    auto rows = ShowThreeReplies(BenSaysHi());
    Tap(rows->Row(0)->ThisNode().FindDeep("Like"));
    Tap(Node::FindInWorld("dongtaihuifuNode")->FindDeep("Close"));
    Run(0.1);
    // The page shows only the first two of the three replies below their comment. No likes give an
    // empty label, so "1" in the second place is the like of "One".
    EXPECT_EQ(Texts("content"), (std::vector<std::string>{"Hi", "One", "Two"}));
    EXPECT_EQ(Texts("diannumText"), (std::vector<std::string>{"", "1", ""}));
}

TEST_F(FeedPageTest, AReplyIsAnsweredWhereAllAre) {
    const std::string said = BenSaysHi();
    auto rows = ShowThreeReplies(said);
    // Tapping a reply turns the field to it, so what is sent next answers "One" and not just the
    // comment.
    Tap(Ref<Node>(&rows->Row(0)->ThisNode().GetBelow<SaidRow>()->ThisNode()));
    Send("Frogs");
    Await([&] { return rows->Count() == 4; });
    // The fourth of four replies is the new one; `poster` names the person it answers.
    const Json answer = ben->Ask("circle/circlePostCommentReplyList",
                                 {{"post_id", "2"}, {"comment_id", said}})["comment"]["list"][3];
    EXPECT_EQ(answer["content"], "Frogs");
    EXPECT_EQ(answer["poster"]["nickname"], "Ben");
}

TEST_F(FeedPageTest, WhomTheUserLeavesOutStaysSoWhenFollowingTheOthersIsRefused) {
    AllowErrors("code:5");
    Create<DongTaiController>()->Init(); // it suggests people
    Open(DongTaiType::GuanZhu);
    auto sheet = page->FindDeep("dongtaifollowplane");
    auto people = [&] { return sheet->GetAllBelow<Dongtaifollowuseritem>(); };
    Await([&] { return people().size() > 1; });
    const std::size_t all = people().size();
    // The first person is tapped off, so `all` - 1 people are to be followed.
    Tap(Ref<Node>(&people()[0]->ThisNode()));
    MakeTrouble(PROTOCOLS::friendFollowMulti, "refuse=5&times=1");
    auto list = sheet->GetBelow<engine::ScrollView>();
    // Scrolled to the end on purpose: when the sheet comes back it must start at the top again,
    // which could not be seen if it had never moved.
    list->SetOffset(list->Room());
    Tap(sheet->FindDeep("Finish"));
    // The sheet closes at once, before the server has answered, and the refusal has to bring it
    // back with everybody in it.
    ASSERT_FALSE(sheet->IsActive());
    Await([&] { return people().size() == all; });
    Run(0.1);
    EXPECT_EQ(list->Offset().y, 0) << "the first ones are out of sight";

    // Nobody is tapped again, so the total below is `all` - 1 only if the sheet has remembered who
    // was left out.
    Tap(sheet->FindDeep("Finish"));
    AwaitPosts(1);
    EXPECT_EQ(ann->Ask("circle/friendFollowList")["friend"]["total"], int(all) - 1);
}

TEST_F(FeedPageTest, WhatIsSaidOnAPageOverAPostStandsBelowItToo) {
    const std::string said = BenSaysHi();
    OpenPost();
    OpenPostAbove("2");
    Await([&] { return !Texts("content").empty(); });
    Send("Toads");
    Await([&] { return Texts("content").size() == 2; });
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY1, said, "");
    Send("Frogs");
    Await([&] { return Texts("content").size() == 3; });
    // The id of "Toads" is known only to the server so far. In this order the newest comment comes
    // first, so it is the first in the list.
    const Json known = ann->Ask("circle/circlePostCommentList", {{"post_id", "2"}, {"type", "2"}});
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY1,
                      known["comment"]["list"][0]["comment_id"].AsText(), "");
    Send("Newts");
    // The newer comment with its reply, then the older one with its own.
    const std::vector<std::string> all{"Toads", "Newts", "Hi", "Frogs"};
    Await([&] { return Texts("content") == all; });
    auto comments = page->FindDeep("Comments")->GetBelow<engine::ListView>();
    Tap(comments->Row(0)->ThisNode().FindDeep("Like"));
    const std::vector<std::string> likes = Texts("diannumText");

    BackBelow();
    Run(0.1);
    // All of it was said and liked on the upper page; the lower one must have kept up while it was
    // hidden.
    EXPECT_EQ(Texts("content"), all);
    EXPECT_EQ(Texts("diannumText"), likes);
    EXPECT_EQ(likes.at(0), "1");
}

TEST_F(FeedPageTest, AnAnswerToAReplyDoesntTurnTheFieldOfThePostInFront) {
    const std::string said = BenSaysHi();
    auto comments = [&](const char* id) {
        return ann
            ->Ask("circle/circlePostCommentList",
                  {{"post_id", id}, {"type", "2"}})["comment"]["list"]
            .Size();
    };
    // Post 1 may have comments already, so only the difference counts.
    const auto before = comments("1");
    OpenPost();
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY1, said, "");
    // The answer to "Frogs" comes when post 1 is in front. It clears what belongs to post 2 and
    // may not turn the field of post 1, or "Toads" would go to the wrong place.
    MakeTrouble(PROTOCOLS::circlecirclePostCommentReply, "delay=0.5&times=1");
    Send("Frogs");
    OpenPostAbove("1");
    Await([&] { return !engine::WebRequest::IsAnyUnderWay(); });
    Send("Toads");
    Await([&] { return comments("1") == before + 1; });
    // Only "Hi": "Frogs" is a reply and isn't counted among the comments.
    EXPECT_EQ(comments("2"), 1u);
}

TEST_F(FeedPageTest, ALikeThatIsRefusedOnceItsPageIsClosedGoesFromThePageBelowToo) {
    AllowErrors("code:5");
    BenSaysHi();
    OpenPost();
    OpenPostAbove("2");
    Await([&] { return !Texts("content").empty(); });
    // The delay lets the page close before the refusal arrives, so nobody on the upper page is
    // left to take the like back.
    MakeTrouble(PROTOCOLS::circlecirclePostCommentStar, "refuse=5&delay=0.5&times=1");
    Tap(page->FindDeep("Comments")
            ->GetBelow<engine::ListView>()
            ->Row(0)
            ->ThisNode()
            .FindDeep("Like"));
    BackBelow();
    Run(0.1);
    // The like shows below before the server has answered, and the wait after it sees it vanish
    // with the refusal.
    EXPECT_EQ(Texts("diannumText"), std::vector<std::string>{"1"});
    Await([&] { return Texts("diannumText") == std::vector<std::string>{""}; });
    Run(0.1);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");
}

TEST_F(FeedPageTest, ALikeThatIsStillOnItsWayShowsWhenItsPageOpensAgainAndCanBeTakenBack) {
    BenSaysHi();
    auto tapLike = [&] {
        Tap(page->FindDeep("Comments")
                ->GetBelow<engine::ListView>()
                ->Row(0)
                ->ThisNode()
                .FindDeep("Like"));
    };
    OpenPost();
    MakeTrouble(PROTOCOLS::circlecirclePostCommentStar, "delay=1&times=1");
    tapLike();
    SendMessage(GameCustomEvent::CLOSE_DONGTAI_VIEW);
    Run(0.1);
    OpenPost();
    Run(0.3); // a quick tap would be the second of two
    // The server has not answered yet, so this 1 comes from the like that is still on its way and
    // not from the page's new load.
    EXPECT_EQ(Texts("diannumText"), std::vector<std::string>{"1"});
    tapLike();
    // Between the two votes there can be a moment without any request. The short run lets the
    // second one start, so that the next round waits for it as well.
    for (int votes = 0; votes < 2; ++votes) { // the second vote waits for the first
        Await([&] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.2);
    }
    const Json said = ben->Ask("circle/circlePostCommentList", {{"post_id", "2"}})["comment"];
    // Liked and taken back in this order gives 0; had the second vote been lost or overtaken, the
    // server would say 1.
    EXPECT_EQ(said["list"][0]["zan_num"], 0);
}

TEST_F(FeedPageTest, AReplyWhosePageIsClosedBeforeTheAnswerStandsOnThePageBelow) {
    const std::string said = BenSaysHi();
    OpenPost();
    OpenPostAbove("2");
    Await([&] { return !Texts("content").empty(); });
    // The answer comes only after the upper page is closed, so the lower one has to take the reply
    // in by itself.
    MakeTrouble(PROTOCOLS::circlecirclePostCommentReply, "delay=0.5&times=1");
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY1, said, "");
    Send("Frogs");
    BackBelow();
    Await([&] { return Texts("content") == std::vector<std::string>{"Hi", "Frogs"}; });
}

TEST_F(FeedPageTest, AllRepliesToACommentHearBelowAnotherPageWhatIsSaidAndLikedThere) {
    const std::string said = BenSaysHi();
    auto rows = ShowThreeReplies(said);
    // Kept from before the second page opens, as that page could have a node of the same name.
    auto panel = Node::FindInWorld("dongtaihuifuNode");
    OpenPostAbove("2");
    Await([&] { return !Texts("content").empty(); });
    Run(1);
    for (const auto& row : page->GetAllBelow<SaidRow>()) // the comment and two replies
        if (row->ThisNode().IsActive())
            Tap(row->ThisNode().FindDeep("Like"));
    Watcher::Dispatch(Feed::dongtaipinglunbytype, DONGTAICMMENTYPE::REPLY1, said, "");
    Send("Frogs");
    Await([&] { return rows->Count() == 4; });

    BackBelow();
    Run(0.1);
    std::vector<std::string> likes;
    for (const auto& row : panel->GetAllBelow<SaidRow>())
        if (row->ThisNode().IsActive())
            likes.push_back(row->ThisNode().FindDeep("content")->Get<engine::Label>()->Text() +
                            row->ThisNode().FindDeep("diannumText")->Get<engine::Label>()->Text());
    // Sorted, because only the set of rows and their likes matters here, not where they stand.
    std::ranges::sort(likes);
    EXPECT_EQ(likes, (std::vector<std::string>{"Frogs", "Hi1", "One1", "Three", "Two1"}));
}

TEST_F(FeedPageTest, TheLikeOfACommentIsTakenBack) {
    ben->Ask("circle/circlePostComment", {{"post_id", "2"}, {"content", "Hi"}});
    Json post = ben->Ask("circle/circlePostSpecial", {{"extend", "2"}})["circle"];
    Feed::GetInstance()->OpenSpecial(post);
    page = Node::FindInWorld("UIDongTainew");
    Await([&] { return !Texts("content").empty(); });
    auto row = Node::FindInWorld("content")->GetAbove<DongtainewDetailpinlunitem>();
    // The first tap gives the like and the second takes it back. The number is read from the
    // server each time, so it is not only the label that changes.
    for (int likes : {1, 0}) {
        Tap(row->ThisNode().FindDeep("Like"));
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Json said = ben->Ask("circle/circlePostCommentList", {{"post_id", "2"}})["comment"]["list"];
        EXPECT_EQ(said[0]["zan_num"], likes);
    }
}
