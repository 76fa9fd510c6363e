// The end of a stage and of the race, with panels that hear what the server says.
#include "config/tables/CfgManager.h"
#include "config/tables/rows/GameRows.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CharacterController.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugerPlayer.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/results/SugarSettlementPanel.h"
#include "games/race/results/SugarStageSettlementPanel.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/hud/ExitPanel.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sugarman.pb.h"
#include "room/GameProcedure.h"
#include "tests/net/NetworkTest.h"

namespace {

// Plays the ends of stages and of the race against the two panels that show them, built hidden
// from their templates, and against the race's own data. RunStage makes a race of two stages with
// its crossings; EndStage also passes the end to the data and then to the stage's panel. From
// there time leads on: the panel covers the course, and later the next stage loads, the race is
// declared finished, or the panel waits. Tests follow this through `loadingScene`, the count of
// GameFinish events and the player camera.
class RaceResultTest : public NetworkTest {
protected:
    RaceResultTest() {
        AllowErrors("resolve host"); // there is no server for courses
        engine::Window::SetSize(2400, 1080);
        CameraController::GetInstance()->Init();
        Connect();
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "race-clouds";
        room->room_type = int(MSceneType::SugarRun);
        GameProcedure::GetInstance()->Init(MSceneType::SugarRun, room, false);
        Race().RoomInfo = Create<Protos::RoomInfo>();
        stage = Open("UI/Sugar/UISugerjiesuan2")->Get<SugarStageSettlementPanel>();
        result = Open("UI/Sugar/UISugarJiesuan")->Get<SugarSettlementPanel>();
        Watcher::On(SugarGameEvent::GameFinish, finish);
    }
    // The callback holds this fixture, so it has to be taken off before the members go.
    ~RaceResultTest() override { Watcher::Off(SugarGameEvent::GameFinish, finish); }
    static Ref<Node> Open(const char* path) {
        auto panel = engine::BuildTemplate(path, At("UGUI/UILayerPop"));
        panel->SetActive(false);
        return panel;
    }

    // A race of two stages: the first or the last one runs.
    Protos::MStageFinishPush RunStage(unsigned number, const std::vector<std::string>& through) {
        Protos::SugarManInfo info;
        info.Stage.Make();
        info.StageRoom.resize(2);
        for (const char* id : {self, "uid2", "uid3"})
            info.Users.emplace_back().UserId = id;
        Protos::MStageFinishPush push;
        push.StageIndex = info.Round = number;
        push.StageUsers = {self, "uid2", "uid3"};
        Race().GameInfo = Create<SugarGameData>(info);
        Race().GameInfo->CurSceneIndex = int(number) - 1;
        for (const auto& id : through) {
            // Places follow the order of the list and start at 1: for {"uid2", self} uid2 gets 1
            // and the user 2.
            const auto place = std::uint32_t(push.StageCrossUsers.size() + 1);
            push.StageCrossUsers[id] = place;
            Race().GameInfo->UserStageCross(id, number, true, place, 0);
        }
        // Tests call this in loops, so what the case before left behind is reset here.
        Race().loadingScene = false;
        finishes = 0;
        return push;
    }
    void EndStage(unsigned number, const std::vector<std::string>& through) {
        const auto push = RunStage(number, through);
        Race().GameInfo->StageCross(push);
        stage->Show(push);
    }
    static SugarGame& Race() { return *SugarGame::Running(); }
    static bool Shows(const char* part) { return bool(Node::FindInWorld(part)); }
    // The camera's node is off while a panel covers the course, so its state tells what one sees.
    static bool ShowsCourse() {
        return CameraController::GetInstance()->GetPlayerCamera()->ThisNode().IsActive();
    }

    Ref<SugarStageSettlementPanel> stage;
    Ref<SugarSettlementPanel> result;
    int finishes = 0;
    Callback<Shared<SugarGameData>> finish = [this](const auto&) { ++finishes; };
};

} // namespace

// Whoever is through stage 1 goes on to the next one. Whoever isn't through, or is the only one
// through the last stage, gets the result. The second of two in the last stage stays on the panel
// until the server speaks.
TEST_F(RaceResultTest, AStageLeadsOnByItself) {
    enum Next { Stage, Result, ServersWord };
    struct {
        unsigned stage;
        std::vector<std::string> through;
        const char* says;
        Next next;
    } cases[] = {
        {1, {"uid2", self}, "2 made it!", Stage},
        {2, {self}, "1 made it!", Result},
        {1, {"uid2"}, "1 made it!", Result},
        {1, {}, "0 made it!", Result},
        {2, {"uid2", self}, "2 made it!", ServersWord},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(Format("stage {0}, {1}", one.stage, one.says));
        EndStage(one.stage, one.through);
        // The course stays in view for about 3 seconds after the end (between 2.5 and 3.5), and
        // the panel leads on after about 9 (between 8.5 and 9.5).
        Run(2.5);
        EXPECT_TRUE(ShowsCourse());
        Run(1);
        EXPECT_FALSE(ShowsCourse());
        EXPECT_EQ(TextAt("PassText"), one.says);
        Run(5);
        EXPECT_EQ(Shows("fail"), std::ranges::count(one.through, self) == 0);
        EXPECT_FALSE(Race().loadingScene);
        EXPECT_EQ(finishes, 0);
        Run(1);
        EXPECT_EQ(Race().loadingScene, one.next == Stage);
        // The count is compared with a bool, so GameFinish must come exactly once for Result and
        // not at all otherwise.
        EXPECT_EQ(finishes, one.next == Result);
        if (one.next == Stage)
            EXPECT_FALSE(ShowsCourse()) << "while the next one loads";
        if (one.next == ServersWord)
            EXPECT_TRUE(Shows("PassText"));
        stage->Hide();
        EXPECT_TRUE(ShowsCourse());
    }
}

// After 1 second the course still shows, after 5 the panel covers it, and leaving must work from
// both. The 30 seconds that follow go far beyond the 9 or so after which the panel would lead on
// by itself.
TEST_F(RaceResultTest, WhoLeavesOrIsCalledOnMeetsNoOldTimer) {
    Callback<> ways[] = {
        [this] { stage->Hide(); },
        [] { Watcher::Dispatch(SugarGameEvent::StageLoading, Create<SugarLoadData>()); },
        [this] { DestroyNow(&stage->ThisNode()); },
    };
    for (const auto& leave : ways)
        for (double after : {1, 5}) {
            // The last way destroys the panel, which empties this reference. So that way runs only
            // with the first delay, and it has to stay last in the list.
            if (!stage)
                continue;
            EndStage(1, {self, "uid2"});
            Run(after);
            leave();
            EXPECT_TRUE(ShowsCourse());
            Run(30);
            EXPECT_FALSE(Race().loadingScene);
            EXPECT_EQ(finishes, 0);
        }
}

TEST_F(RaceResultTest, NothingThatIsOpenHidesIt) {
    auto question = Open("UI/SceneModule/ExitPanel")->Get<ExitPanel>();
    for (bool isLast : {false, true}) {
        question->Open({}); // whether to leave the room
        Run(0.1);
        ASSERT_TRUE(Shows("btn_Exit"));
        EndStage(1, {"uid2"});
        if (isLast)
            result->Show(Race().GameInfo);
        Run(4);
        EXPECT_FALSE(Shows("btn_Exit")) << isLast;
    }
}

TEST_F(RaceResultTest, WhoIsOutSeesNoLaterStageEnd) {
    // The result is already open when the end of stage 2 arrives, and the user isn't among those
    // who ran it. The 12 seconds below cover the whole time after which a stage's panel would lead
    // on.
    result->Show(Race().GameInfo = Create<SugarGameData>(Protos::SugarManInfo()));
    Protos::MStageFinishPush push;
    push.StageIndex = 2;
    push.StageUsers = {"uid2", "uid3"};
    push.StageCrossUsers["uid2"] = 1;
    stage->Show(push);
    Run(12);
    EXPECT_FALSE(Shows("UISugerjiesuan2"));
    EXPECT_TRUE(Shows("AgainBtn"));
    EXPECT_FALSE(ShowsCourse());
}

TEST_F(RaceResultTest, ALostLinkAfterTheRaceCostsNobodyTheResult) {
    EndStage(2, {"uid2", self});
    stage->Hide();
    result->Show(Race().GameInfo);
    auto room = Create<Protos::RoomInfo>(); // this one already waits for the next race
    room->SugarMan.Make().Stage.Make();
    // The room holds a new race without users, but the finished one has to keep running and the
    // place on show has to stay.
    Race().RestoreGame(room);
    EXPECT_EQ(TextAt("place"), "Second place!");
    EXPECT_TRUE(SugarGame::Running());
}

// The server has ended the race meanwhile, and tells nobody again.
TEST_F(RaceResultTest, WhoseLinkWasLostAtTheEndSeesHowFarTheyCame) {
    // Second through stage 1 gives no place here, though the same list gives "Second place!" in
    // TheRaceEndsWithThePlaceInTheLastStageRun, where the end of that stage was heard.
    struct {
        unsigned stage;
        std::vector<std::string> through;
        const char* place;
    } cases[] = {
        {1, {"uid2"}, "Not this time"},
        {1, {"uid2", self}, "Not this time"}, // but the next one began without them
        {2, {"uid2", self}, "Second place!"},
    };
    // Whoever is out may still be listed, here with Status 1, or be missing from the users; both
    // have to lead to the same result.
    for (bool hasSeat : {true, false})
        for (const auto& one : cases) {
            SCOPED_TRACE(Format("stage {0}, {1} through", one.stage, one.through.size()));
            // RunStage and not EndStage: the crossings are known, but the end of the stage was
            // never heard.
            RunStage(one.stage, one.through);
            auto room = Create<Protos::RoomInfo>();
            room->SugarMan.Make().Stage.Make();
            if (hasSeat) {
                auto& out = room->SugarMan->Users.emplace_back();
                out.UserId = self;
                out.Status = 1;
            }
            // RestoreGame itself has to announce the finish, once, and keep the race, since the
            // result is read from its data afterwards.
            Race().RestoreGame(room);
            ASSERT_TRUE(SugarGame::Running());
            EXPECT_EQ(finishes, 1);
            result->Show(Race().GameInfo);
            EXPECT_EQ(TextAt("place"), one.place);
            result->Hide();
        }
}

// The app may have slept while the result showed.
TEST_F(RaceResultTest, TheNextStageBeginsOnItsOwnCourse) {
    AllowErrors("没有animator"); // the racer has no body
    auto node = Create<Node>("Player");
    node->Add<engine::CharacterController>();
    PlayerController::GetInstance()->SetRole(node->Add<SugerPlayer>());
    int begun = 0;
    Callback<Callback<>> begins = [&](const auto&) { ++begun; };
    Watcher::On(SugarGameEvent::StageStart, begins);
    const struct {
        bool isOut, isEndLost;
    } cases[] = {{false, false}, {true, false}, {false, true}};
    for (const auto& [isOut, isEndLost] : cases) {
        EndStage(1, {isOut ? "uid3" : self, "uid2"});
        // A lost end leaves the race on the first course, index 0. Otherwise 4 seconds pass, too
        // few for the panel to load the next course, so the loading checked below comes from
        // StageStart.
        if (isEndLost)
            Race().GameInfo->CurSceneIndex = 0;
        else
            Run(4);
        Protos::MStageStartPush push;
        push.StageIndex = 2;
        Race().StageStart(push);
        EXPECT_EQ(Race().loadingScene, !isOut);
        // Neither the one who still loads nor the one who is out may hear StageStart yet.
        EXPECT_EQ(begun, 0);
    }
    // `begins` refers to locals of this test, so it has to be taken off before they go.
    Watcher::Off(SugarGameEvent::StageStart, begins);
}

TEST_F(RaceResultTest, AStageThatIsOverBeforeItsCourseStandsDoesntBegin) {
    AllowErrors("没有animator"); // the racer has no body
    auto node = Create<Node>("Player");
    node->Add<engine::CharacterController>();
    PlayerController::GetInstance()->SetRole(node->Add<SugerPlayer>());
    EndStage(1, {self, "uid2"});
    Protos::MStageStartPush start;
    start.StageIndex = 2;
    Race().StageStart(start);
    EXPECT_TRUE(Race().loadingScene);
    Protos::MStageFinishPush end;
    end.StageIndex = 2;
    end.StageUsers = {self, "uid2"};
    end.StageCrossUsers["uid2"] = 1;
    // The end of stage 2 comes while its course still loads; it has to stop the loading, although
    // the user never ran there.
    Race().StageEndPush(end);
    EXPECT_FALSE(Race().loadingScene);
}

TEST_F(RaceResultTest, TheRaceEndsWithThePlaceInTheLastStageRun) {
    for (const auto& [rank, coins] : {std::pair("1", "100"), {"2", "60"}, {"3", "40"}}) {
        auto row = Create<CFG_Vantor_game_reward>();
        row->game_type = "200";
        row->game_rank = rank;
        row->reward_jb = coins;
        CfgManager::Instance().dic_vantor_game_reward[rank] = row;
    }
    // Rewards exist for ranks 1 to 3, so fourth place shows none. uid4 isn't among the users that
    // RunStage makes, but it takes place 3 in the list, which leaves 4 for the user.
    struct {
        unsigned stage;
        std::vector<std::string> through;
        const char *place, *coins; // "": there is none
    } cases[] = {
        {2, {self, "uid2"}, "First place!", "+100"},
        {1, {"uid2", self}, "Second place!", "+60"},
        {2, {"uid2", "uid3", "uid4", self}, "Place 4", ""},
        {1, {"uid2"}, "Not this time", ""},
        {1, {}, "Not this time", ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.place);
        EndStage(one.stage, one.through);
        stage->Hide();
        result->Show(Race().GameInfo);
        // The winner first gets a page with NextBtn and sees the place after tapping it; the
        // others see their place directly.
        const bool hasWon = !one.through.empty() && one.through[0] == self;
        EXPECT_EQ(Shows("NextBtn"), hasWon);
        if (hasWon)
            Tap("NextBtn");
        result->Show(Race().GameInfo); // the server's word comes later
        EXPECT_EQ(TextAt("place"), one.place);
        EXPECT_EQ(Shows("reward"), *one.coins != 0);
        if (*one.coins)
            EXPECT_EQ(TextAt("reward"), one.coins);
        EXPECT_FALSE(ShowsCourse());
        result->Hide();
        EXPECT_TRUE(ShowsCourse());
    }
}

// The number that servers send beside those who are through may mean anything.
TEST(SugarGameDataTest, APlaceThatNobodyHeardOfIsTheOneLeft) {
    Protos::SugarManInfo info;
    info.Stage.Make();
    info.Round = 1;
    Protos::MStageFinishPush push;
    for (const char* id : {"first", "second", "third", "out"})
        info.Users.emplace_back().UserId = id;
    for (const char* id : {"first", "second", "third"})
        push.StageCrossUsers[id] = 0;
    for (bool areTwoLost : {false, true}) {
        SugarGameData race(info);
        race.UserStageCross("first", 1, true, 1, 0);
        if (!areTwoLost)
            race.UserStageCross("third", 1, true, 3, 0);
        race.StageCross(push);
        auto lost = race.GetUser("second")->GetState(1);
        EXPECT_TRUE(lost->IsCross);
        EXPECT_EQ(lost->CrossIndex, areTwoLost ? 0u : 2u);
        EXPECT_EQ(race.GetUser("third")->GetState(1)->CrossIndex, areTwoLost ? 0u : 3u);
        EXPECT_FALSE(race.GetUser("out")->HasCrossed(1));
    }
}
