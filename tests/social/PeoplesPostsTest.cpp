// Posts as people's pages show them, and the sheet of comments, against the local server with another person there.
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/device/Device.h"
#include "engine/video/VideoPlayer.h"
#include "engine/voice/MusicPlayer.h"
#include "net/http/PROTOCOLS.h"
#include "social/feed/DongTaiNewController.h"
#include "social/posts/DongTaiController.h"
#include "social/posts/DongTaiItem.h"
#include "social/posts/PinLunSp.h"
#include "social/posts/UIPinLunCtr.h"
#include "social/voicecard/VoiceCard.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/TemplateText.h"
#include "tests/net/Api.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/UILoading.h"
#include "util/ShownCount.h"

using brask::uikit::Emvc;

namespace {

// Runs the pages against a local server with two guests. Ann is the user of the app, as her id and
// token go into the account data, while Ben talks to the server directly: he prepares posts and
// comments and checks what the server has stored. Tests tap through the pages, wait until no
// request is under way, and compare the rows with the expected texts or with Ben's view.
// MakeTrouble makes chosen requests slow or refuses them.
class PeoplesPostsTest : public UiRoots {
protected:
    PeoplesPostsTest() {
        *PROTOCOLS::URL = server_.Api();
        // The members are initialized before this body runs, so Ann already has her token and id
        // here.
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = ann->token;
        MainAccountData::Instance()->userBase->user_id = ann->id;
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        // These controllers open the pages and sheets that the tests share. Tests that need
        // another one register it themselves.
        for (auto [id, name] :
             {std::pair(EnumUIController::DongTaiNewController, "DongTaiNewController"),
              {EnumUIController::DongTaiController, "DongTaiController"},
              {EnumUIController::UIPinLunCtr, "UIPinLunCtr"},
              {EnumUIController::UIPinLunCtr2, "UIPinLunCtr2"}})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
    }
    // The first wait lets a request start that a tap has only just caused, as otherwise none might
    // be under way yet. The last one gives the page time to take the answer in.
    void AwaitAnswers() {
        Run(0.1);
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }
    // Gives null as long as the list has no such row, so a test can wait for it to appear.
    Ref<Node> Row(const char* list, int index) {
        auto row = At(list)->Get<engine::ListView>()->Row(index);
        return row ? Ref<Node>(&row->ThisNode()) : nullptr;
    }
    // A film that is third in a ranking.
    Ref<Node> FilmPost() {
        // Has to be set before the row gets its data, as the film is then loaded from the local
        // server.
        MainAccountData::Instance()->cdn_url = server_.Web() + "/content";
        auto row = engine::BuildTemplate("Posts/DongTaiItem", At("UGUI/UGUIRoot"));
        // Looks for the post by a word in its text among up to 50. The loop doesn't stop at a
        // match, so if several fit, the row shows the last one.
        for (const Json& post :
             ben->Ask("circle/circleNear", {{"pageSize", "50"}})["post_list"]["list"].Items())
            if (post["content"].AsText().contains("Kevin")) {
                auto film = engine::FromJson<CircleData>(post);
                // This gives the picture its rank, which a test taps to get to the ranking.
                film->rank = 3;
                row->Get<DongTaiItem>()->InitData(film, DongTaiType::other, 0);
            }
        Run(0.1);
        return row;
    }
    static std::string Text(const Ref<Node>& node) { return node->Get<engine::Label>()->Text(); }
    // Writes into the sheet's field and sends it. It doesn't check whether the server took the
    // comment, so tests can use it for refused ones too.
    void Say(const std::string& sheet, const char* text) {
        At(sheet + "/Say/Bar/Words/Field")->Get<engine::InputField>()->SetText(text);
        Run(0.1);
        Tap(sheet + "/Say/Bar/Send");
        AwaitAnswers();
    }

    // Has to stand before the guests: members are initialized in the order of their declaration,
    // and both guests need the server's address.
    LocalServer server_;
    Ref<Guest> ann = Create<Guest>(server_.Api(), "Ann"), ben = Create<Guest>(server_.Api(), "Ben");
    // Posts and games have their comments in two separate sheets with the same inner paths, so
    // helpers take the sheet as a prefix.
    const std::string ofPost = "UGUI/UILayerPop/UIPinLunView/PinLun",
                      ofGame = "UGUI/UILayerPop/UIPinLunView2/PinLun2";
};

} // namespace

TEST_F(PeoplesPostsTest, ARefusedCommentIsKeptAndCountsOnceItIsThere) {
    AllowErrors("code:5");
    std::string mia =
        ben->Ask("circle/circleNear")["post_list"]["list"][0]["master"]["user_id"].AsText();
    DongTaiController::GetInstance()->ShowOtherDongTai(mia);
    const char* posts = "UGUI/UGUIRoot/DongTaiView/UIDongTai/Posts/List";
    Await([&] { return Row(posts, 0) && Row(posts, 0)->Find("Actions/Comment/Count"); });
    Run(0.1);
    // The node is kept, because its count is read again after the comment has been sent from the
    // sheet above it.
    auto comment = Row(posts, 0)->Find("Actions/Comment");
    Tap(comment);
    AwaitAnswers();
    EXPECT_TRUE(At(ofPost + "/Box/Nothing")->IsActive());

    // Only the next attempt is refused. The one after it goes through, so the same text can be
    // sent twice with different results.
    MakeTrouble(PROTOCOLS::circlecirclePostComment, "refuse=5&times=1");
    Say(ofPost, "Frogs!");
    EXPECT_EQ(At(ofPost + "/Say/Bar/Words/Field")->Get<engine::InputField>()->Text(), "Frogs!");
    // Sends again without typing, which works only because the refused text is still in the field.
    Tap(ofPost + "/Say/Bar/Send");
    AwaitAnswers();
    EXPECT_EQ(At(ofPost + "/Say/Bar/Words/Field")->Get<engine::InputField>()->Text(), "");
    // Two attempts but one comment: the refused one must not count, neither here nor in the row
    // below the sheet.
    EXPECT_EQ(Text(At(ofPost + "/Box/Head/Title")), "1 comment");
    EXPECT_EQ(Text(comment->Find("Count")), "1");

    Tap(ofPost + "/Box/Head/Close");
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld(ofPost)) << "it would lie over the page unseen";
}

// Each request turns the like round as it arrives.
TEST_F(Api, TheServerHearsOneTapOnAHeartAfterTheOther) {
    AllowErrors("code:1");
    Create<DongTaiNewController>()->Init();
    auto post = Create<CircleData>();
    post->post_id = "5";
    post->star_num = 7;
    // Counts the requests for likes alone, since other requests may be among the questions.
    auto heard = [&] {
        return std::ranges::count_if(questions, [](const TestServer::Question& question) {
            return question.path.ends_with(PROTOCOLS::circlecirclePostStar);
        });
    };
    // The post isn't reset, so each case starts from the result of the one before. From 0, two
    // taps end at 0, but the first request has set the like, so a second has to take it back.
    // Three taps end at 1, which the first request has already brought about. From 1, a refused
    // tap falls back to 1. Two taps from 1 end at 1, and as the refusal changed nothing, one
    // request is enough.
    struct {
        const char* answer;
        int taps, heard, stared;
    } const cases[] = {{R"({"code": "0"})", 2, 2, 0},
                       {R"({"code": "0"})", 3, 1, 1},
                       {R"({"code": "1"})", 1, 1, 1}, // as it was before the refusal
                       {R"({"code": "1"})", 2, 1, 1}};
    for (const auto& c : cases) {
        questions.clear();
        answers = {c.answer};
        holds = true;
        for (int i = 0; i < c.taps; ++i)
            DongTaiNewController::GetInstance()->DianZan(post);
        // However many taps there were, one request is under way while its reply is held back.
        Await([&] { return heard() == 1; });
        holds = false;
        // A second request starts only after the first has been answered, so a single wait could
        // end between the two.
        for (int i = 0; i < 3; ++i)
            AwaitAnswers();
        EXPECT_EQ(heard(), c.heard) << c.answer << c.taps;
        EXPECT_EQ(post->stared, c.stared) << c.answer << c.taps;
        // The number has to move together with the like: 7 without it, 8 with it.
        EXPECT_EQ(post->star_num, 7 + c.stared) << c.answer << c.taps;
    }
}

// On a slow link somebody writes before the others' comments are there.
TEST_F(Api, AnOldListOfCommentsDoesntForgetANewOne) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DongTaiNewController,
                                                 "DongTaiNewController");
    auto comment = [](const char* id) {
        return std::string(R"({"comment_id": ")") + id + R"(", "master": {"user_id": "7"}})";
    };
    auto page = [](const std::string& comments, int total) {
        return R"({"code": "0", "comment": {"total": )" + ToText(total) + R"(, "list": [)" +
               comments + "]}}";
    };
    const std::string old = page(comment("a"), 1); // also for who asks for the number of notices
    // The first two questions get the old page, the third is the new comment and gets b, and a
    // later one gets the page with both.
    answers = {old, old, R"({"code": "0", "comment": )" + comment("b") + "}",
               page(comment("b") + "," + comment("a"), 2)};
    delay = std::chrono::seconds(1);
    auto post = Create<CircleData>();
    post->post_id = "1";
    post->comment_num = 1;
    post->master = Create<MasterData>();
    DongTaiNewController::GetInstance()->OpenPost(post, DongTaiType::Find);
    // Both early questions have to be sent while the delay holds, so that their old replies are
    // still to come when the comment is written.
    Await([&] { return questions.size() == 2; });
    // From here on replies come at once, so the one to the new comment can overtake the old list.
    delay = {};
    At("Field")->Get<engine::InputField>()->SetText("Hello");
    Run(0.1);
    Tap("fasongBtn");
    Await([&] { return post->comment_num == 2; });
    AwaitAnswers();
    // Checked again after the slow replies: the old list has a total of 1, which must not replace
    // the 2.
    EXPECT_EQ(post->comment_num, 2);
}

TEST_F(PeoplesPostsTest, WhatIsRecommendedAgainHasItsLikes) {
    Shared<CircleData> first;
    // Leaves the top post of the recommendations in first. It waits for the reply itself, so first
    // is filled when it returns.
    auto recommend = [&] {
        auto take = [&](const Shared<CircleList>& posts) { first = posts->list.at(0); };
        DongTaiController::GetInstance()->ShowList(DongTaiType::Find, "", 1,
                                                   Callback<Shared<CircleList>>(take), {});
        AwaitAnswers();
    };
    recommend();
    // A second record with the same post_id, as another page would have. The like is given on this
    // one, and first doesn't hear of it directly.
    auto elsewhere = Create<CircleData>();
    elsewhere->post_id = first->post_id;
    elsewhere->star_num = first->star_num;
    DongTaiNewController::GetInstance()->DianZan(elsewhere);
    AwaitAnswers();
    recommend();
    // The second round brings a new record, which has to carry the like and the same raised number
    // as the one that was tapped.
    EXPECT_EQ(first->stared, 1);
    EXPECT_EQ(first->star_num, elsewhere->star_num);
}

TEST_F(PeoplesPostsTest, AFilmThatWasStoppedWhileItLoadedStaysQuiet) {
    auto row = FilmPost();
    auto item = row->Get<DongTaiItem>();
    // The film takes half a second to come, so the stop below falls into the time of loading.
    MakeTrouble("content/album/aquarium.mp4", "delay=0.5");
    auto player = row->Find("Picture")->Get<engine::VideoPlayer>();
    item->StartAutoPlay();
    item->StopAutoPlay();
    AwaitAnswers();
    // An address here would mean that the film was set after the stop and could begin to play by
    // itself.
    EXPECT_TRUE(player->Address().empty());
    // The stop must not last: a later start has to load and play the film after all.
    item->StartAutoPlay();
    Await([&] { return !player->Address().empty(); });
    AwaitWrites();
}

TEST_F(PeoplesPostsTest, AFilmIsHeardBehindTheCommentsButNotBelowAnotherPage) {
    // The tap on the rank leads to this controller's page.
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::CommonRankListController,
                                                 "CommonRankListController");
    auto row = FilmPost();
    auto player = row->Find("Picture")->Get<engine::VideoPlayer>();
    row->Get<DongTaiItem>()->StartAutoPlay();
    Await([&] { return player->IsPlaying(); });
    Tap(row->Find("Actions/Comment"));
    AwaitAnswers();
    // Leaves time for the film to be stopped by mistake, as a check right after the tap could come
    // too early.
    Run(1);
    EXPECT_TRUE(player->IsPlaying());
    // The sheet has to go first, because it lies over the row whose rank is tapped next.
    Tap(ofPost + "/Box/Head/Close");
    Run(0.1);
    Tap(row->Find("Picture/Rank"));
    Awaited list; // the ranking's list is slow to come
    list.Set(true);
    AwaitAnswers();
    Run(1);
    EXPECT_FALSE(player->IsPlaying());
    AwaitWrites();
}

// People's pages have both a greeting and films.
TEST_F(PeoplesPostsTest, OfAGreetingAndAFilmTheLastOneIsHeard) {
    auto row = FilmPost();
    auto film = row->Find("Picture")->Get<engine::VideoPlayer>();
    auto greeting = Create<engine::MusicPlayer>();
    constexpr int Rate = 8000;
    // Thirty seconds of silence: 30 times 8000 samples on one channel. That is long enough for the
    // greeting not to end by itself before the last check.
    greeting->Set({Create<engine::SoundClip>("greeting", std::vector<float>(30 * Rate), 1, Rate)});
    row->Get<DongTaiItem>()->StartAutoPlay();
    Await([&] { return film->IsPlaying(); });
    VoiceCard::Play(greeting);
    Run(0.1);
    EXPECT_FALSE(film->IsPlaying());
    EXPECT_TRUE(greeting->IsPlaying());
    // The other way round: now the film starts last and has to silence the greeting.
    row->Get<DongTaiItem>()->StartAutoPlay();
    Await([&] { return film->IsPlaying(); });
    EXPECT_FALSE(greeting->IsPlaying());
    AwaitWrites();
}

TEST_F(PeoplesPostsTest, AFilmThatIsTappedPlaysLargeUntilAPageLiesOverIt) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::PhotoVideoShowController,
                                                 "PhotoVideoShowController");
    Tap(FilmPost()->Find("Picture"));
    // Looks for the viewer at each call and gives false as long as there is none, so it can be
    // waited for right after the tap.
    auto plays = [] {
        auto viewer = Node::FindInWorld("UIPhotoVideoShow");
        return viewer && viewer->Find("Photo")->Get<engine::VideoPlayer>()->IsPlaying();
    };
    Await(plays);
    // Playing once isn't enough, the film has to be still playing a second later.
    Run(1);
    EXPECT_TRUE(plays());
    auto post = engine::FromJson<CircleData>(ben->Ask("circle/circleNear")["post_list"]["list"][0]);
    DongTaiNewController::GetInstance()->OpenPost(post, DongTaiType::Find); // as a banner does
    AwaitAnswers();
    Run(1);
    EXPECT_FALSE(plays());
    AwaitWrites();
}

TEST_F(PeoplesPostsTest, WhatTheUserSaysOnAPageOverTheCommentsStandsThereToo) {
    auto post = engine::FromJson<CircleData>(ben->Ask("circle/circleNear")["post_list"]["list"][0]);
    // Ben writes the comment directly on the server. Its id is kept for the vote below.
    const std::string said =
        ben->Ask("circle/circlePostComment",
                 {{"post_id", post->post_id}, {"content", "Hi"}})["comment"]["comment_id"]
            .AsText();
    SendMessage(GameCustomEvent::OPen_PinLun_View, std::string(post->post_id));
    AwaitAnswers();
    // Gives the title, then the text and the number of likes of each row from the top, so a single
    // comparison covers order, number and votes.
    auto shown = [&] {
        std::vector<std::string> texts{Text(At(ofPost + "/Box/Head/Title"))};
        auto rows = At(ofPost + "/Box/List")->Get<engine::ListView>();
        for (int i = 0; i < rows->Count(); ++i)
            for (const char* part : {"content", "Top/Like/diannumText"})
                texts.push_back(Text(rows->Row(i)->ThisNode().Find("Texts")->Find(part)));
        return texts;
    };
    // No likes are shown as an empty text, not as 0. The test stops here if the sheet doesn't
    // start out right.
    ASSERT_EQ(shown(), (std::vector<std::string>{"1 comment", "Hi", ""}));

    post->comment_num = 1; // another page has its own record of the post
    // Goes past the sheet and uses the controller as a page above it would, so the sheet has to
    // learn of the new comment by itself.
    DongTaiNewController::GetInstance()->DongTaiPingLun(post, "Toads", {}, {});
    // Announces a like for Ben's comment without a request, so the 1 in his row can come only from
    // this message.
    Watcher::Dispatch(DongTaiNewController::CommentVoted, std::string(post->post_id), said,
                      int(SaidData::Like));
    AwaitAnswers();
    // The new comment stands on top and raises the title to 2, while "Hi" keeps its row and gets
    // its like.
    EXPECT_EQ(shown(), (std::vector<std::string>{"2 comments", "Toads", "", "Hi", "1"}));
}

// What the user thinks of a comment, as the page shows it and as the server has it.
TEST_F(PeoplesPostsTest, VotesFollowTheServer) {
    AllowErrors("code:5");
    ben->Ask("game/musicGameComment", {{"game_id", "g1"}, {"content", "Too fast"}});
    SendMessage(GameCustomEvent::OPen_PinLun2_View, std::string("g1"));
    AwaitAnswers();
    auto top = Row((ofGame + "/Box/List").c_str(), 0)->Find("Texts/Top");
    // The counts are those after the case, and votes carry over from one case to the next.
    struct Case {
        std::vector<const char*> taps; // one right after the other
        const char* trouble;
        int likes, dislikes;
    };
    // A dislike replaces a like, and a second tap takes it back, which leads from 1, 0 to 0, 1 and
    // then to 0, 0. A refused like falls back to what was there before: 0, 0 in the fourth case,
    // but 0, 1 in the last. Of a slow like and a dislike right after it, the dislike has to stay.
    for (const Case& one :
         std::initializer_list<Case>{{{"Like"}, "", 1, 0},
                                     {{"Dislike"}, "", 0, 1},
                                     {{"Dislike"}, "", 0, 0},
                                     {{"Like"}, "refuse=5&times=1", 0, 0},
                                     {{"Like", "Like"}, "refuse=5&times=2", 0, 0},
                                     {{"Like", "Dislike"}, "delay=0.3&times=1", 0, 1},
                                     {{"Like"}, "refuse=5&times=1", 0, 1}}) {
        MakeTrouble(PROTOCOLS::musicGameCommentStar, one.trouble);
        // No wait between the taps, so the second falls into the time when the first is still
        // being answered.
        for (const char* tap : one.taps)
            Tap(top->Find(tap));
        AwaitAnswers();
        const std::string what = std::string(one.taps[0]) + " " + one.trouble;
        // Asked as Ben, so this is what the server has stored and not what Ann's page believes.
        Json said =
            ben->Ask("game/musicGameCommentList", {{"game_id", "g1"}})["comment"]["list"][0];
        EXPECT_EQ(said["zan_num"], one.likes) << what;
        EXPECT_EQ(said["cai_num"], one.dislikes) << what;
        EXPECT_EQ(Text(top->Find("Like/diannumText")), ShownCount(one.likes)) << what;
        EXPECT_EQ(Text(top->Find("Dislike/Count")), ShownCount(one.dislikes)) << what;
    }
}

TEST_F(PeoplesPostsTest, GamesHaveCommentsOfTheirOwn) {
    // More than one page of comments: 20 come at first, and the others have to be fetched by
    // scrolling.
    for (int i = 0; i < 25; ++i)
        ben->Ask("game/musicGameComment", {{"game_id", "g1"}, {"content", "Again"}});
    // Writes down both messages in the order they come. The total is followed by a space, the
    // number of shown rows has a plus before it.
    std::string heard;
    Watcher::On(PinLunSp::RunBallCommentNum,
                Callback<int>([&](int all) { heard += ToText(all) + " "; }));
    Watcher::On(PinLunSp::DDTPingLunRefresh,
                Callback<int>([&](int shown) { heard += "+" + ToText(shown); }));
    SendMessage(GameCustomEvent::OPen_PinLun2_View, std::string("g1"));
    AwaitAnswers();
    Say(ofGame, "At last!");
    Await([&] { return heard.contains("+"); });
    Run(0.1);
    // Opening the sheet tells 25, sending raises it to 26 at once, and the list that is loaded
    // again confirms 26 and shows its first 20 rows.
    EXPECT_EQ(heard, "25 26 26 +20") << "at once, and with the list";
    EXPECT_EQ(Text(Row((ofGame + "/Box/List").c_str(), 0)->Find("Texts/content")), "At last!");
    // Going to the end of the first 20 rows brings the rest, so 26 rows are there afterwards.
    At(ofGame + "/Box/List")->Get<engine::ListView>()->MoveTo(20);
    AwaitAnswers();
    EXPECT_EQ(At(ofGame + "/Box/List")->Get<engine::ListView>()->Count(), 26);
    // Another game in the same sheet: nothing of the 26 comments may be left.
    SendMessage(GameCustomEvent::OPen_PinLun2_View, std::string("g2"));
    AwaitAnswers();
    EXPECT_TRUE(At(ofGame + "/Box/Nothing")->IsActive());
}

TEST_F(PeoplesPostsTest, WhatOneWritesInStandsOnTheKeyboard) {
    for (int i = 0; i < 25; ++i)
        ben->Ask("game/musicGameComment", {{"game_id", "g1"}, {"content", "Again"}});
    SendMessage(GameCustomEvent::OPen_PinLun2_View, std::string("g1"));
    AwaitAnswers();
    auto screen = At("UGUI/UILayerPop");
    const auto whole = screen->Rectangle().Area();
    // Measures a part of the sheet in the coordinates of the screen, so positions can be compared
    // with the height of the keyboard.
    auto area = [&](const char* part) { return At(ofGame + part)->Rectangle().AreaIn(*screen); };
    // Measured before the keyboard appears, as this is the place the bar has to come back to.
    const auto rests = area("/Say/Bar");
    const float keyboard = whole.height * 0.4f;
    engine::Device::Pretend().keyboardHeight = keyboard;
    auto field = At(ofGame + "/Say/Bar/Words/Field")->Get<engine::InputField>();
    field->Activate();
    // Long enough for two lines, so the bar has to grow as well as rise.
    field->SetText("Whoever sang this has a voice like a warm bun");
    Run(0.2);
    // The lower edge rises by exactly the height of the keyboard, and the second line makes the
    // bar grow upwards from there.
    EXPECT_FLOAT_EQ(area("/Say/Bar").y, rests.y + keyboard);
    EXPECT_GT(area("/Say/Bar").height, rests.height) << "it shows both lines";
    EXPECT_LE(area("/Box/Head/Close").Top(), whole.Top()) << "nobody can close it";
    field->Deactivate();
    Run(0.1);
    EXPECT_FLOAT_EQ(area("/Say/Bar").y, rests.y);
}

TEST_F(PeoplesPostsTest, OnceThePhoneHasClosedTheKeyboardATapReachesTheComments) {
    SendMessage(GameCustomEvent::OPen_PinLun2_View, std::string("g1"));
    AwaitAnswers();
    auto field = At(ofGame + "/Say/Bar/Words/Field")->Get<engine::InputField>();
    auto cover = At(ofGame + "/Say")->Find("inpumaskObj");
    field->Activate();
    Run(0.1);
    EXPECT_TRUE(cover->IsActive()) << "a tap beside the field only ends the writing";
    // Stands for the phone closing its keyboard: the field loses its focus without a tap on the
    // cover.
    field->Deactivate();
    Run(0.1);
    EXPECT_FALSE(cover->IsActive());
    // Opens the emoji without the field being active, and the cover has to come back for them too.
    Tap(ofGame + "/Say/Bar/Words/Smile");
    Run(0.1);
    EXPECT_TRUE(cover->IsActive()) << "the emoji are still there";
}

TEST_F(PeoplesPostsTest, ScenesHaveThemInPanelsOfPages) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::SceneDetailsController,
                                                 "SceneDetailsController");
    // Builds a panel as a scene's page would contain it: the shared layout of the comments, with
    // the parts and taps tied to PinLunSp3.
    BuildText(R"(
use: Posts/Comments
PinLunSp3: {list: Box/List, nothing: Box/Nothing, pinLunNum: Box/Head/Title, inputField: Say}
close: CloseClick
again: Load
in Box/List/Viewport/Content: {/item: {use: Posts/Comment}}
)",
              At("UGUI/UGUIRoot"));
    const std::string sheet = "UGUI/UGUIRoot/test";
    // Tells the panel which scene's comments to load. The panel has to exist before this is sent.
    Watcher::Dispatch(UIPinLunCtr::PinLunId, "lantern-lake");
    AwaitAnswers();
    Say(sheet, "Quiet here.");
    Await([&] { return Text(At(sheet + "/Box/Head/Title")) == "1 comment"; });
    // Ben finds the comment in the list of the scene, so it was sent for the scene and not for a
    // post or a game.
    Json said = ben->Ask("scene/sceneCommentList", {{"scene_id", "lantern-lake"}})["comment"];
    EXPECT_EQ(said["list"][0]["content"], "Quiet here.");
}
