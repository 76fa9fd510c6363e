// How a run's end shows: this run's points at once, and whatever the server says of it later.
#include "engine/templates/Template.h"
#include "games/runner/GM_EventName.h"
#include "games/runner/RunBallGameList.h"
#include "social/posts/PinLunSp.h"
#include "tests/ui/UiRoots.h"

namespace {

// Builds the runner's page from its template, sends it the same events that a run and its answers
// cause, and reads labels and active flags back from its views. Land brings points and End shows a
// view, both before any record is dispatched, so the tests can tell what the page knows by itself
// from what a record adds. The events go through the shared Watcher, which makes their order the
// order in which the page learns of things.
class SongResult : public UiRoots {
protected:
    SongResult() {
        engine::Window::SetSize(2400, 1080);
        page = engine::BuildTemplate("UI/MusicGame/RunBall", At("UGUI/UGUIRoot"));
        Run(0.1);
    }
    Ref<Node> In(const char* view, const char* name) { return page->Find(view)->FindDeep(name); }
    std::string Says(const char* view, const char* name) {
        return In(view, name)->Get<engine::Label>()->Text();
    }
    // One view is shown and the other two are hidden; a name that fits none, such as the empty
    // one, hides all three. The comparison needs the std::string, as two char pointers would be
    // compared by address.
    void End(const char* view) {
        for (const char* cover : {"waitView", "gameNextView", "failView"})
            page->Find(cover)->SetActive(std::string(cover) == view);
    }
    static void Land(int points) {
        Watcher::Dispatch(GM_EventName::SetScore, points, EScoreType::Good);
    }
    Ref<Node> page;
};

} // namespace

TEST_F(SongResult, EachRunHasItsOwn) {
    Land(70);
    page->FindDeep("star1")->SetActive(true);
    End("gameNextView");
    EXPECT_EQ(Says("gameNextView", "scoretxt"), "70");
    EXPECT_TRUE(In("gameNextView", "won1")->IsActive());
    EXPECT_FALSE(In("gameNextView", "won2")->IsActive());
    EXPECT_FALSE(In("gameNextView", "playNewBtn")->IsActive()); // nothing is suggested yet

    auto record = Create<MusicGameWinData>();
    record->pass_score = 70;
    // The page itself had only star1 lit, so won1 was on and won2 off; the five stars of the
    // record now light won3 as well.
    record->pass_star = 5;
    record->pass_score_new = 1;
    record->game_new = Create<MusicGameNew>();
    record->game_new->game_id = "2";
    record->game_new->game_name = "Seashell";
    Watcher::Dispatch(GM_EventName::RunBallWinSetData, record);
    EXPECT_TRUE(In("gameNextView", "won3")->IsActive());
    EXPECT_TRUE(In("gameNextView", "tran_newProgress")->IsActive());
    EXPECT_EQ(Says("gameNextView", "nextName"), "Seashell");

    // The next one shows nothing of that, also without an answer.
    End("");
    // The test lit star1 by hand and has to put it out by hand, or won1 could rightly show again
    // for the second run.
    page->FindDeep("star1")->SetActive(false);
    Watcher::Dispatch(GM_EventName::InitScore);
    Land(55);
    End("gameNextView");
    EXPECT_EQ(Says("gameNextView", "scoretxt"), "55");
    for (const char* gone : {"won1", "tran_newProgress", "playNewBtn", "facts"})
        EXPECT_FALSE(In("gameNextView", gone)->IsActive()) << gone;

    // Without a song that is suggested, the user may choose.
    record->game_new = nullptr;
    Watcher::Dispatch(GM_EventName::RunBallWinSetData, record);
    EXPECT_FALSE(In("gameNextView", "playNewBtn")->IsActive());
    EXPECT_TRUE(In("gameNextView", "chooseBtn")->IsActive());
}

TEST_F(SongResult, AFallHearsOnlyOfItself) {
    Land(40);
    End("failView");
    auto record = Create<MusicGameWinData>();
    // The 99 differs from the 40 points on purpose: if the failed view listened to the event of a
    // win, its text would change.
    record->pass_score = 99;
    Watcher::Dispatch(GM_EventName::RunBallWinSetData, record);
    EXPECT_EQ(Says("failView", "scoretxt"), "40");
    record->pass_score = 40;
    record->comment_num = 3;
    Watcher::Dispatch(GM_EventName::RunBallFailSetData, record);
    EXPECT_EQ(Says("failView", "pinLunText"), "3");
    Watcher::Dispatch(PinLunSp2::RunBallCommentNum, 12); // the list has come
    EXPECT_EQ(Says("failView", "pinLunText"), "12");
}
