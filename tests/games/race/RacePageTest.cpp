// The page of the obstacle race, as the race tells it what happens.
#include "games/race/SugarGameEvent.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/pages/CountDown.h"
#include "proto/records/RoomData.h"
#include "proto/sugarman.pb.h"
#include "room/GameProcedure.h"
#include "tests/net/NetworkTest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Plays the race's part towards its page: the fixture registers the page's controller, sets up a
// race of three users in round 1 and broadcasts the event that opens the view. Tests then dispatch
// what the race would say, let time run, and read the texts and parts that show. Helpers such as
// Cross and EndStage record a change in the race's data before they announce it. `begun` counts
// how often the page lets the runners set out.
class RacePageTest : public NetworkTest {
protected:
    RacePageTest() {
        AllowErrors("missing URL"); // nobody has a head, nor a course its picture
        AllowErrors("resolve host");
        HoldSideways();
        auto emvc = brask::uikit::Emvc::Inst();
        emvc->ControllerMgr()->RegistAndInit(EnumUIController::UISugarController,
                                             "UISugarController");
        Connect();
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "race-clouds";
        room->room_type = int(MSceneType::SugarRun);
        // Race() dereferences the running race unchecked, so this has to come before its first use
        // below.
        GameProcedure::GetInstance()->Init(MSceneType::SugarRun, room, false);
        Protos::SugarManInfo info;
        info.Stage.Make();
        for (const char* id : {self, "uid2", "uid3"})
            info.Users.emplace_back().UserId = id;
        Race().GameInfo = Create<SugarGameData>(info);
        Race().GameInfo->Round = 1;
        emvc->EventBus()->Broadcast(GameCustomEvent::OPEN_SUGAR_VIEW);
        Run(0.1);
    }

    void Begin() {
        Watcher::Dispatch(SugarGameEvent::ShowReady, false);
        // The page calls this back when its count of three seconds ends, so `begun` tells whether
        // and how often the course was opened.
        Watcher::Dispatch(SugarGameEvent::StageStart,
                          Callback<>(Ref<SugarGame>(&Race()), [this] { ++begun; }));
        Watcher::Dispatch(SugarGameEvent::RankUpdate, 0, 3);
    }
    static void Cross(const std::string& userId, int place) {
        Race().GameInfo->UserStageCross(userId, 1, true, unsigned(place), 0);
        Watcher::Dispatch(SugarGameEvent::StagePush, place, userId);
    }
    void EndStage() {
        Protos::MStageFinishPush push;
        push.StageIndex = 1;
        // StageCrossUsers stays empty, so here only the Cross calls made before tell who is
        // through.
        push.StageUsers = {self, "uid2", "uid3"};
        Race().GameInfo->StageCross(push);
        Watcher::Dispatch(SugarGameEvent::StageEnd, push);
        Run(0.4);
    }
    static SugarGame& Race() { return *SugarGame::Running(); }
    static bool Shows(const char* part) { return bool(Node::FindInWorld(part)); }

    static bool SaysNotThrough() {
        return Shows("SuccessOrFail") && At("SuccessOrFail")->Find("fail")->IsActive();
    }

    int begun = 0;
};

} // namespace

TEST_F(RacePageTest, TheCourseOpensAtGoAndTheFirstThroughHurriesTheOthers) {
    Watcher::Dispatch(SugarGameEvent::ShowReady, true);
    Watcher::Dispatch(SugarGameEvent::ReadyPush, 3, 10);
    EXPECT_EQ(TextAt("ReadyText"), "3/10");
    Begin();
    EXPECT_FALSE(Shows("ReadyPerson"));
    Run(2.5);
    // After 2.5 of the 3 seconds half a second is left, which reads as 1.
    EXPECT_EQ(TextAt("Med"), "1");
    EXPECT_EQ(begun, 0);
    Run(0.7);
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(TextAt("jishi"), "05:00");
    Run(2);
    EXPECT_FALSE(Shows("readyScene"));

    Cross("uid2", 1);
    Run(1.1);
    // The first one through cuts the clock to 30 seconds; after 1.1 of them 28.9 are left, rounded
    // up to 29.
    EXPECT_EQ(TextAt("jishi"), "00:29");
    Run(10);
    Cross("uid3", 2);
    Run(1);
    // The second one through doesn't start the 30 seconds again: 1.1 + 10 + 1 have passed, and
    // 17.9 reads as 18.
    EXPECT_EQ(TextAt("jishi"), "00:18");
    Run(17.5);
    // This is 29.6 seconds after the first finish, so the time isn't up yet; 2 more make it 31.6.
    EXPECT_FALSE(Shows("SuccessOrFail"));
    Run(2);
    EXPECT_TRUE(SaysNotThrough());
    Run(3);
    EXPECT_FALSE(Shows("SuccessOrFail"));
    EXPECT_EQ(begun, 1);
}

TEST_F(RacePageTest, WhoSleepsOverTheStartHasTheTimeThatTheOthersHave) {
    Begin();
    Run(1);
    engine::RunFrame(20); // since the others set out, 18 seconds have passed
    Run(0.1);
    EXPECT_EQ(begun, 1);
    // Of 21.1 seconds the count took 3, so 281.9 of the 300 are left, which reads as 04:42.
    EXPECT_EQ(TextAt("jishi"), "04:42");
}

// `missed`: the seconds since the server's word. All clocks run from "Go".
TEST_F(RacePageTest, WhoseCourseComesLateHasTheTimeThatTheOthersHave) {
    // With 2 seconds missed, 1 of the 3 is still counted down; with 8 the count is over and 5 are
    // gone from the 300, hence 04:55.
    for (auto [missed, counts, shown] : {std::tuple(2, 1.f, "05:00"), {8, 0.f, "04:55"}}) {
        Race().GameInfo->Missed = missed;
        Begin();
        Run(counts + 0.2f);
        EXPECT_EQ(TextAt("jishi"), shown) << missed;
    }
}

TEST_F(RacePageTest, WhoIsThroughHearsNothingElseAtTheEnd) {
    Begin();
    Run(5);
    Cross(self, 1);
    EndStage();
    EXPECT_FALSE(Shows("surplus"));
    Run(5);
    EXPECT_FALSE(Shows("SuccessOrFail"));
}

TEST_F(RacePageTest, WhoIsNotThroughHearsSoAtTheEnd) {
    Begin();
    Run(5);
    Cross("uid2", 1);
    EndStage();
    EXPECT_TRUE(SaysNotThrough());
    Watcher::Dispatch(SugarGameEvent::GameFinish, Race().GameInfo);
    Run(0.6);
    EXPECT_TRUE(Shows("UISugarJiesuan"));
    EXPECT_FALSE(Shows("SuccessOrFail")) << "it reads twice";
}

TEST_F(RacePageTest, WhoIsOutKeepsTheResultWhileTheOthersRunOn) {
    Watcher::Dispatch(SugarGameEvent::GameFinish, Race().GameInfo);
    EXPECT_TRUE(Shows("UISugarJiesuan"));
    EndStage();
    Run(5);
    EXPECT_FALSE(Shows("UISugerjiesuan2"));
    EXPECT_FALSE(Shows("SuccessOrFail"));
}

TEST_F(RacePageTest, LoadingWaitsForTheCourseAndNeverHidesAStart) {
    auto course = Create<SugarLoadData>();
    course->roomName = "2041";
    course->isComplete = false;
    Watcher::Dispatch(SugarGameEvent::StageLoading, course);
    Run(20);
    EXPECT_EQ(TextAt("jiazaitiao"), "79%");
    // The same object is changed and sent again; this second event lets the loading page finish
    // and go.
    course->isComplete = true;
    Watcher::Dispatch(SugarGameEvent::StageLoading, course);
    Run(2);
    EXPECT_FALSE(Shows("UISugarLoad"));

    course->isComplete = false;
    Watcher::Dispatch(SugarGameEvent::StageLoading, course);
    Run(0.5);
    EXPECT_TRUE(Shows("UISugarLoad"));
    // `isComplete` is still false here: the start of the stage takes the loading page away all the
    // same.
    Begin();
    EXPECT_FALSE(Shows("UISugarLoad"));
    EXPECT_TRUE(Shows("Med"));
}

TEST(CountDownTest, WritesMinutesAndSeconds) {
    // Negative times read as zero, and minutes may need three digits: 6000 / 60 = 100.
    const std::pair<int, const char*> times[] = {{-5, "00:00"},  {9, "00:09"},   {300, "05:00"},
                                                 {599, "09:59"}, {600, "10:00"}, {6000, "100:00"}};
    for (const auto& [seconds, text] : times)
        EXPECT_EQ(CountDown::ToMinSecond(seconds), text);
}
