// The feed of films against the local server.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "engine/video/VideoPlayer.h"
#include "media/publish/RelasePhotoForm.h"
#include "social/clips/VideoDyController.h"
#include "social/feed/DongTaiNewController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/Api.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;

namespace {

// Runs the client as the guest Ann against a local server that each test gets anew. Tests open the
// page of films by the message that also opens it in the program, then tap and swipe, and use
// MakeTrouble to have chosen paths refused or delayed.
class FilmFeedTest : public UiRoots {
protected:
    FilmFeedTest() {
        *PROTOCOLS::URL = server_.Api();
        ann = Create<Guest>(server_.Api(), "Ann");
        // Ann's id comes with an answer of the server. The account below copies it, so without
        // this wait the client would go on with an empty one.
        Await([&] { return !ann->id.empty(); });
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = ann->token;
        MainAccountData::Instance()->userBase->user_id = ann->id;
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        auto controllers = Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::DongTaiNewController, "DongTaiNewController");
        controllers->RegistAndInit(EnumUIController::VideoDyController, "VideoDyController");
    }
    void Open() {
        // The page is looked up right after the message, with no Run between, so it must be built
        // while the message is being handled.
        SendMessage(GameCustomEvent::OpenVideoDyView);
        page = Node::FindInWorld("UIVideoDy");
        list = page->Find("contentlist")->Get<engine::ListView>();
    }

    // Its first film plays, and other pages may lie over it.
    Ref<engine::VideoPlayer> OpenWithPages() {
        // Set before the page opens, so that the films' own files are also asked of the local
        // server.
        MainAccountData::Instance()->cdn_url = server_.Web() + "/content";
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
        for (auto id : {EnumUIController::PromptController, EnumUIController::RelasePhotoController,
                        EnumUIController::MyMessNewsFeedController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        Open();
        Await([&] { return list->Count() > 2 && list->Row(0); });
        auto film = list->Row(0)->ThisNode().Find("Film")->Get<engine::VideoPlayer>();
        // A film counts as running only once it is both playing and prepared; a test that began
        // earlier could take one still loading for one that was stopped.
        Await([&] { return film->IsPlaying() && film->IsPrepared(); });
        return film;
    }

    LocalServer server_;
    Ref<Guest> ann;
    Ref<Node> page;
    Ref<engine::ListView> list;
};

// Films("1 2", 6) writes a page with the posts 1 and 2 by author1 and author2, and a total of 6.
// The total is passed apart from the ids, as a page may be one of several.
std::string Films(const std::string& ids, int total) {
    Json list = Json::Array();
    for (const std::string& id : engine::Split(ids, " "))
        list.Append(Json::Object(
            {{"post_id", id}, {"master", Json::Object({{"user_id", "author" + id}})}}));
    const Json page = Json::Object({{"total", total}, {"list", list}});
    return Json::Object({{"code", "0"}, {"post_list", page}}).Write();
}

} // namespace

TEST_F(FilmFeedTest, AsksAgainForARefusedPage) {
    ExpectError("error code:500");
    // The trouble begins before the page opens, since opening it asks for the first films. It ends
    // only once the button to try again shows, which proves that the refusal has arrived.
    MakeTrouble("circle/circleRecommend", "refuse=500");
    Open();
    auto again = page->Find("Failed/Again");
    Await([&] { return again->IsActive(); });
    MakeTrouble("circle/circleRecommend", "");
    Run(0.1);
    Tap(again);
    Await([&] { return list->Count() > 2; });
    EXPECT_FALSE(again->IsActive());
}

TEST_F(FilmFeedTest, ALikeOnItsWayStaysAsTheTabsChange) {
    Open();
    // The row is looked up at each call, because changing tabs fills the list anew and a node kept
    // from before could belong to a row that is gone.
    auto side = [this] { return list->Row(0)->ThisNode().Find("Side"); };
    Await([&] { return list->Count() > 2 && list->Row(0); });
    Run(0.1);
    // The delay keeps the like unanswered while the tabs change to and fro. The films that come
    // back then may not know of it yet, and the heart must be full all the same.
    MakeTrouble("circle/circlePostStar", "delay=1");
    Tap(side()->Find("Like/Button"));
    for (const char* tab : {"followBtn", "recommendBtn"})
        Tap(page->Find("Tabs")->Find(tab));
    Await([&] { return list->Count() > 2 && list->Row(0); });
    EXPECT_TRUE(side()->Find("Like/Button/FullHeart")->IsActive());
}

TEST_F(FilmFeedTest, FilmsAreNoHigherThanALowScreen) {
    engine::Window::SetSize(1080, 1800);
    Open();
    Await([&] { return list->Count() > 2 && list->Row(0); });
    Run(0.1);
    auto like = list->Row(0)->ThisNode().Find("Side/Like/Button");
    // A tap lands only on a button that can be reached, so this wait would fail if the film were
    // higher than the window and pushed its buttons out of it.
    Await([&] { return bool(engine::Touch::Tap(like)); }); // the list may still be moving
    EXPECT_TRUE(like->Find("FullHeart")->IsActive());
}

TEST_F(FilmFeedTest, OneThatWasTakenSidewaysShowsWholeWhileItLoads) {
    MainAccountData::Instance()->cdn_url = server_.Web() + "/content";
    // The film itself is held back, so the texture awaited below is what stands in for it while it
    // loads, and the fit is checked on that.
    MakeTrouble("content/album/lanterns.mp4", "delay=2");
    Open();
    Await([&] { return list->Count() > 3; });
    list->MoveTo(3);
    auto film = [this] { return list->Row(3)->ThisNode().Find("Film")->Get<engine::Picture>(); };
    Await([&] { return list->Row(3) && film()->Texture(); });
    EXPECT_EQ(film()->Fit(), engine::PictureFit::Inside);
}

TEST_F(FilmFeedTest, ARefusedCommentStaysInItsField) {
    Open();
    Await([&] { return list->Count() > 2 && list->Row(0); });
    Run(0.1);
    Tap(list->Row(0)->ThisNode().Find("Side/Comments/Button"));
    auto say = page->Find("pinlunPlane/Say");
    auto field = say->Find("Bar/Words/Field")->Get<engine::InputField>();
    ExpectError("error code:500");
    MakeTrouble("circle/circlePostComment", "refuse=500");
    field->SetText("Encore!");
    Run(0.1);
    Tap(say->Find("Bar/Send"));
    // The hint is the sign that the refusal has arrived. Looking at the field earlier would prove
    // nothing, as the words might still be cleared by it.
    Await([] { return bool(Node::FindInWorld("UniversalHnit")); });
    EXPECT_EQ(field->Text(), "Encore!");
    MakeTrouble("circle/circlePostComment", "");
    Run(0.1);
    // The words are sent again without being typed again; only now, as they are accepted, may the
    // field be emptied and the count beside the film go up to 1.
    Tap(say->Find("Bar/Send"));
    auto said = page->Find("pinlunPlane/Box/List")->Get<engine::ListView>();
    Await([&] { // before, the only row said that there is nothing yet
        auto row = said->Row(0);
        return row && row->ThisNode().Find("Texts/content");
    });
    EXPECT_EQ(field->Text(), "");
    EXPECT_EQ(said->Row(0)->ThisNode().Find("Texts/content")->Get<engine::Label>()->Text(),
              "Encore!");
    EXPECT_EQ(list->Row(0)->ThisNode().Find("Side/Comments/Count")->Get<engine::Label>()->Text(),
              "1");
}

TEST_F(FilmFeedTest, WhoSaysSomethingReadsWhatOthersSaidMeanwhile) {
    std::string film;
    // Listening starts before the page opens. Opening the comments announces their number together
    // with the film's id, which Ben needs to write below the same film.
    Watcher::On(DongTaiNewController::dongtaipinglunnum,
                [&](const std::string& id, const int&) { film = id; });
    Open();
    Await([&] { return list->Count() > 2 && list->Row(0); });
    Run(0.1);
    Tap(list->Row(0)->ThisNode().Find("Side/Comments/Button"));
    auto comments = page->Find("pinlunPlane");
    Await([&] { return !film.empty(); });
    auto ben = Create<Guest>(server_.Api(), "Ben");
    // Ben writes past the client, straight to the server, after the sheet has opened. Ann's list
    // can reach 2 only if sending her own words also fetches the others'.
    ben->Ask("circle/circlePostComment", {{"post_id", film}, {"content", "Encore!"}});
    comments->Find("Say/Bar/Words/Field")->Get<engine::InputField>()->SetText("Bravo!");
    Run(0.1);
    Tap(comments->Find("Say/Bar/Send"));
    auto said = comments->Find("Box/List")->Get<engine::ListView>();
    Await([&] { return said->Count() == 2; });
    EXPECT_EQ(comments->Find("Box/Head/Title")->Get<engine::Label>()->Text(), "2 comments");
}

TEST_F(FilmFeedTest, EmojiDontHideWhatWasSaid) {
    Open();
    Await([&] { return list->Count() > 2 && list->Row(0); });
    Run(0.1);
    Tap(list->Row(0)->ThisNode().Find("Side/Comments/Button"));
    auto comments = page->Find("pinlunPlane");
    // The lower edge of the sheet less the upper edge of the bar: above 0 there is a gap, below 0
    // they overlap. It is measured again with the emoji open, when the bar has to make room for
    // them.
    auto gap = [&] { // between the sheet and the bar below it
        return comments->Find("Box")->Rectangle().AreaIn(*comments).y -
               comments->Find("Say")->Rectangle().AreaIn(*comments).Top();
    };
    Run(0.1);
    EXPECT_NEAR(gap(), 0, 1);
    Tap(comments->Find("Say/Bar/Words/Smile"));
    Run(0.1);
    EXPECT_TRUE(comments->Find("Say/Emoji")->IsActive());
    EXPECT_NEAR(gap(), 0, 1);
}

TEST_F(FilmFeedTest, APausedFilmStaysSoBelowAnotherPage) {
    auto film = OpenWithPages();
    auto lookElsewhere = [] {
        SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW); // any page
        Run(0.5);
        RelasePhotoForm::Instance()->CloseRelase();
        Run(0.5);
    };
    // The first look elsewhere shows that a running film goes on after another page closes. Only
    // then does the second, after a tap has paused it, prove that the user's pause is remembered.
    lookElsewhere();
    EXPECT_TRUE(film->IsPlaying());
    Tap(list->Row(0)->ThisNode().Find("Film"));
    lookElsewhere();
    EXPECT_FALSE(film->IsPlaying()) << "it goes on by itself";
    Tap(list->Row(0)->ThisNode().Find("Play"));
    Run(0.1);
    EXPECT_TRUE(film->IsPlaying());
}

TEST_F(FilmFeedTest, PagesEndItsSoundAndBannersDont) {
    auto film = OpenWithPages();
    // This message brings a banner, which covers too little to stop the film; the page opened next
    // does stop it.
    SendMessage(GameCustomEvent::OPEN_MyMessNewsFeed_VIEW);
    Run(0.2);
    EXPECT_TRUE(film->IsPlaying());
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    Run(0.5);
    EXPECT_FALSE(film->IsPlaying());
}

// The server only says of what it recommends whether there is more.
TEST_F(Api, FilmsGoOnAsLongAsThereAreNewOnes) {
    AllowErrors(""); // there is nothing to play
    // The total of 1 is less than the three films of a page, so it can't serve as a count. Asking
    // ends when a page brings nothing new: 3 films, then 6, then the first three again, and no
    // fourth question.
    answers = {Films("1 2 3", 1), Films("4 5 6", 1), Films("1 2 3", 1)};
    auto controllers = Emvc::Inst()->ControllerMgr();
    Create<DongTaiNewController>()->Init();
    controllers->RegistAndInit(EnumUIController::VideoDyController, "VideoDyController");
    SendMessage(GameCustomEvent::OpenVideoDyView);
    auto page = Node::FindInWorld("UIVideoDy");
    auto list = page->Find("contentlist")->Get<engine::ListView>();
    Await([&] { return list->Count() == 3; });
    for (int i = 0; i < 8; ++i) {
        ASSERT_TRUE(engine::Touch::Drag(page->Find("contentlist"), Vector2{0, 600}));
        Run(1);
    }
    EXPECT_EQ(list->Count(), 6);
    EXPECT_EQ(questions.size(), 3) << "the last page had nothing new";
}

// The server's films have moved up to pages that came already, also while the next one is on its way.
TEST_F(Api, NoFilmIsSkippedOnceSomebodyIsntFollowedAnyMore) {
    AllowErrors(""); // there is nothing to play
    // The 9 is for the tab that opens first. Then come the followed authors' films: 1 2 3, and 4 5
    // 6, which is out of date when it arrives and must be dropped. Page 1 is asked for again and
    // adds only the 4, which makes four films with the 1 that stays; 5 and 6 make it six.
    answers = {Films("9", 1), Films("1 2 3", 6), Films("4 5 6", 6), Films("2 3 4", 5),
               Films("5 6", 5)};
    auto controllers = Emvc::Inst()->ControllerMgr();
    Create<DongTaiNewController>()->Init();
    controllers->RegistAndInit(EnumUIController::VideoDyController, "VideoDyController");
    SendMessage(GameCustomEvent::OpenVideoDyView);
    auto page = Node::FindInWorld("UIVideoDy");
    auto list = page->Find("contentlist")->Get<engine::ListView>();
    Await([&] { return list->Count() == 1; });
    Tap(page->Find("Tabs/followBtn"));
    Await([&] { return list->Count() == 3; });
    auto swipe = [&] {
        ASSERT_TRUE(engine::Touch::Drag(page->Find("contentlist"), Vector2{0, 600}));
        Run(1);
    };
    holds = true;
    swipe();
    // The third question must have left before the author is dropped, or its answer would not be
    // the outdated one that this test is about.
    Await([&] { return questions.size() == 3; });
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("author1"), 0);
    holds = false;
    Await([&] { return list->Count() == 4; });
    swipe();
    swipe();
    Await([&] { return list->Count() == 6; });
}
