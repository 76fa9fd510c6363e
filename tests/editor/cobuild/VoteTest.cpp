// A vote on three pairs: one for each card, whatever is tapped and whatever the server does.
#include "config/account/MainAccountData.h"
#include "editor/cobuild/vote/CommonPkController.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

namespace {

// Opens the page of the vote on a local server, taps the two photos of a pair, and compares the
// scores the server gives before and after. The page is watched through AwaitPair and the requests
// through AwaitAnswer, while FirstPair asks the server past the page. The constructor returns once
// the first pair shows, so a test can tap at once.
const std::string Page = "UGUI/UGUIRoot/CommonPkView/CommonPk/", Up = Page + "pair/up/Image/Photo",
                  Down = Page + "pair/down/Image/Photo";

class VoteTest : public UiRoots {
protected:
    VoteTest() {
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        *PROTOCOLS::URL = server.Api();
        auto account = MainAccountData::Instance() = Create<MainAccountData>();
        account->token = ann->token;
        // The pictures have to come from the local server as well.
        account->cdn_url = server.Web() + "/content";
        account->userBase->user_id = ann->id;
        constexpr auto id = EnumUIController::CommonPkController;
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        SendMessage(GameCustomEvent::CommonPK_VIEW, "1+true");
        AwaitPair(1);
    }
    static void AwaitPair(int number) {
        Await(
            [&] {
                // A pair counts as there when it is fully faded in and the tip names its number.
                // The brackets around the number make it a whole piece of marked-up text, so 1
                // isn't found in 10.
                auto page = Node::FindInWorld(Page + "pair");
                return page && page->Get<engine::CanvasGroup>()->Alpha() == 1 &&
                       TextAt(Page + "line/tip").contains(">" + ToText(number) + "<");
            },
            5);
    }
    static void AwaitAnswer() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }
    Json FirstPair() { return ann->Ask("room/roomPkDataMould/")["pk_list"][0]; }

    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
};

} // namespace

TEST_F(VoteTest, EachCardHasOneVote) {
    const Json before = FirstPair();
    // Down counts once although it is tapped twice, and Up still counts after it: both scores rise
    // by 0.1, not one of them by 0.2.
    for (const auto& card : {Down, Down, Up}) { // the later ones while the scores show
        Tap(card);
        AwaitAnswer();
    }
    const Json after = FirstPair();
    for (int i : {0, 1})
        EXPECT_NEAR(after[i]["mould_score"].AsDouble(), before[i]["mould_score"].AsDouble() + 0.1,
                    0.01);
    AwaitPair(2);
    // Long enough for a second turn of the page. If each of the two votes turned it, pair 3 would
    // show by now.
    Run(3);
    AwaitPair(2); // two votes turn one page
}

TEST_F(VoteTest, ALostVoteCanBeGivenAgain) {
    server.Make("room/roomPkSelectMould", "refuse=1&times=1");
    AllowErrors("code:1");
    Tap(Up);
    AwaitAnswer();
    // Gives the page time to turn, which it must not do after a single refusal.
    Run(3);
    AwaitPair(1);
    Tap(Up);
    AwaitPair(2);
}

TEST_F(VoteTest, AVoteWhoseAnswerIsLostCountsOnce) {
    const Json before = FirstPair();
    server.Make("room/roomPkSelectMould", "lose=1&times=1");
    AllowErrors("roomPkSelectMould");
    // The server has counted the first tap, though the page never learns of it. The second tap may
    // bring the page on but must not add another 0.1.
    for (int i = 0; i < 2; ++i) {
        Tap(Up);
        AwaitAnswer();
    }
    AwaitPair(2);
    EXPECT_NEAR(FirstPair()[0]["mould_score"].AsDouble(), before[0]["mould_score"].AsDouble() + 0.1,
                0.01);
}

TEST_F(VoteTest, NobodyIsKeptWhereNoVoteCounts) {
    // Without "times" the refusal goes on. One refused vote keeps the pair, as tested above; after
    // the second the next pair comes all the same.
    server.Make("room/roomPkSelectMould", "refuse=1");
    AllowErrors("code:1");
    for (int i = 0; i < 2; ++i) {
        Tap(Up);
        AwaitAnswer();
    }
    AwaitPair(2);
}

TEST_F(VoteTest, AWorkWithoutPictureKeepsNobodyWaiting) {
    // The second pair, changed before the page gets to it.
    CommonPkController::Instance->commonPkDataModel->pkClasses[1][0]->mould_url = "";
    Tap(Up);
    AwaitAnswer();
    double start = Clock::Now();
    Run(2.1);
    AwaitPair(2);
    // The 2.1 of the run are part of this, so the pair has less than 3 seconds left to appear.
    EXPECT_LT(Clock::Now() - start, 5);
}

TEST_F(VoteTest, ItsQuestionGoesWithIt) {
    auto isAsked = [] {
        // The billboard may stay in the world while it is invisible, so finding it isn't enough.
        auto question = Node::FindInWorld("UGUI/UILayerPop/hintbillboard");
        return question && question->Get<engine::CanvasGroup>()->Alpha() > 0;
    };
    // The question comes only after the last pair, so all three need a vote.
    for (int pair = 1; pair <= 3; ++pair) {
        AwaitPair(pair);
        Tap(Up);
        AwaitAnswer();
        Run(2.5);
    }
    Await(isAsked);
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true); // somebody calls the user to a room
    Run(0.5);
    EXPECT_FALSE(isAsked());
}
