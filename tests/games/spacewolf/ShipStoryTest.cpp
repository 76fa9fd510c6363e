// The story on the ship, and the class that one teaches there, at a game server that says what the test wants.
#include "config/tables/CfgManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ModelOutline.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKDialogCtr.h"
#include "games/spacewolf/tasks/SKGirlModel.h"
#include "games/spacewolf/tasks/SKStudent.h"
#include "games/spacewolf/tasks/SKStudentCtr.h"
#include "games/spacewolf/tasks/SKTaskBase.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "npc/timeline/HiddenByPlots.h"
#include "npc/timeline/Taken.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/spacewolf.pb.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using engine::Touch;
using Network::Opcode;
using M = SKmessages;

namespace {

// The tests call the handlers of story and tasks directly in place of a push, let time pass with
// Run, and then look at two things: what reached the server, through Heard(), and what the
// interface was told, through the fields that the Watcher callbacks fill.
class ShipStoryTest : public NetworkTest {
protected:
    ShipStoryTest() {
        AllowErrors("ai  not   exist"); // nobody else has an avatar
        HoldSideways();
        Connect();
        player = StandOnFloor("Man");
        // This seat counts from 1, while GetPlayerModelByObj counts from 0, so seat 3 is index 2
        // there. The room built for the lost link uses the same 3 as its Sit.
        SKUserCtr::Instance()->SetData(self, 3);

        auto row = Create<CFG_Vantor_Task_Spacewolf>();
        row->task_id = "7";
        row->task_name = "Teach a class";
        row->task_qanda_type = "1";
        // Each entry places one student by x, y, z and the turn about the upright axis. The third
        // entry has no such numbers and has to be skipped, which is why the tests expect two
        // students and not three.
        row->task_extend = "-1.6,0,4,180;1.6,0,4,180;damaged";
        CfgManager::Instance().dic_vantor_task_spacewolf["7"] = row;
        List<Shared<CFG_Vantor_QandA>> questions;
        for (const char* text : {"one", "two", "three"}) {
            auto question = Create<CFG_Vantor_QandA>();
            question->qanda_content = text;
            question->qanda_answer_list = "No;Yes";
            // The right answer is an index from 0 into the answer list, so "1" means "Yes".
            // Judge() relies on "Yes" being right for all three questions.
            question->qanda_answer = "1";
            questions.push_back(question);
        }
        CfgManager::Instance().dic_vantor_qanda["1"] = questions;

        Watcher::On(M::SKothertaskshow, [this](bool on) { othersWatch = on; });
        Watcher::On(M::SKshowmovehandle, [this](bool on) { hasStick = on; });
        // Hiding a text comes as a message too, with on false. Passing over those keeps the last
        // text readable after it has gone, and makes asked.size() the number of questions shown so
        // far.
        Watcher::On(M::SKshowstudentquestion, [this](bool on, const std::string& text) {
            if (on)
                asked.push_back(text);
        });
        Watcher::On(M::SKshowanswercontent, [this](bool on, const std::string& text, Vector3) {
            if (on)
                answer = text;
        });
    }

    // Ten seconds long, unless its first step is another.
    static Ref<TimeLine> AddLine(
        const std::string& name,
        const std::string& first = R"("type": 1, "typeId": 2, "time": 1)") {
        // With the default first node of one second and this second one of nine, a line takes ten
        // seconds, so a run of eleven is past its end. With another first node, such as a branch,
        // node 2 tells whether the line went on.
        const std::string nodes =
            R"([{"id": 1, )" + first + R"(}, {"id": 2, "type": 1, "typeId": 2, "time": 9}])";
        // The dictionary is written as two parallel arrays: key 0, the beginning, leads to node 1,
        // and key 1 leads to node 2. With playOnAwake off, a line waits until the story or the
        // test starts it.
        auto line = Create<TimeLine>(TimeLineData::Read(*Json::Parse(
            R"({"name": ")" + name + R"(", "playOnAwake": false, "nodes": )" + nodes +
            R"(, "nextNodeDict": {"m_base_key": [0, 1], "m_base_TValue": [[1], [2]]}})")));
        auto manager = TimeLineManager::GetInstance();
        // A line made by hand has to be tied to the manager, or its end would go unnoticed there
        // and the tests that wait for an end would wait in vain.
        line->ended = {manager, &TimeLineManager::OnLineEndAction};
        manager->timeLines.push_back(line);
        return line;
    }
    // The trigger id is the name of a line, so AddLine has to have made one of that name before.
    // The handler has run by the time this returns.
    void Tell(unsigned stage, const std::string& line) {
        Protos::SStageStartPush push;
        push.StageId = stage;
        push.TriggerId = line;
        story->SStagePush(push);
    }

    // A finished class has CompleteNum equal to NeedNum, 3 of 3, and Finish set as well, so the
    // two can't contradict each other.
    static Protos::STask Class(bool isFinished = false) {
        Protos::STask task;
        task.TaskId = 7;
        task.TaskType = std::uint32_t(SKTaskType::Teacher);
        task.NeedNum = 3;
        task.CompleteNum = isFinished ? 3 : 0;
        task.StartPos = {"0,0,0,0,0,0,1.4"};
        task.Finish = isFinished;
        return task;
    }
    // Any code but 0 is a refusal. The short run afterwards gives the class time to react, so
    // callers can check at once.
    void Answer(bool isFinished, int code = 0) {
        Protos::STaskCompleteResponse response;
        response.TaskId = 7;
        response.Finish = isFinished;
        Protos::Result result;
        result.Code = code;
        response.Result = result;
        tasks->STaskCompleteResponse(response);
        Run(0.1);
    }

    // What the server heard since the last look.
    std::string Heard() {
        // The run lets messages just sent arrive. Taking the list with exchange leaves it empty,
        // so each call tells what is new since the one before, in the order of arrival. Tests also
        // call it without using the result, to drop what earlier steps caused.
        Run(0.1);
        std::string heard;
        for (const auto& info : std::exchange(server->received, {}))
            switch (Opcode(info.Opcode)) {
            case Opcode::SStageNotify:
                heard += Format("seen {0};", Protos::SStageNotify::Parse(info.Message)->StageId);
                break;
            case Opcode::STaskFlushRequest: heard += "more;"; break;
            case Opcode::STaskCommitRequest: heard += "handed in;"; break;
            case Opcode::STaskCompleteRequest: heard += "judged;"; break;
            default: break;
            }
        return heard;
    }

    Ref<Player> player;
    Ref<SKDialogCtr> story = SKDialogCtr::Instance();
    Ref<SKTaskCtr> tasks = SKTaskCtr::Instance();
    // Both start as the opposite of what the first check on them expects, so a message that
    // doesn't come fails the test.
    bool othersWatch = false, hasStick = true;
    std::vector<std::string> asked; // in class
    std::string answer;
};

// The user's way through a class, by finger.
class ShipClassTest : public ShipStoryTest {
protected:
    // The panel is built before the class begins, so it is there for what the class shows. The
    // task has to be pushed before Enter(), which acts on it. Afterwards the students are in
    // place, but no question is asked until clickbg is tapped or a test calls StartQuestion or
    // NextQuestion.
    ShipClassTest() {
        panel = engine::BuildTemplate("UI/SceneModule/SpaceKill/SKTaskTeacherPlane",
                                      At("UGUI/UILayerPop"));
        tasks->SKSTaskFlushPush({Class()});
        tasks->GoOnTask();
        Enter();
    }
    // The first run lets the task's place notice the avatar, so that SureTask has something to act
    // on; the second lets the students appear. It is called again to begin a class anew after a
    // meeting.
    void Enter() {
        Run(0.2);
        tasks->SureTask(); // the user stands at the task's door
        Run(0.2);
    }
    void TapInWorld(const Node& who, float aside = 0) {
        // The point lies 0.8 above the node's own position, at the body and not at the feet. The
        // shift follows the camera's right axis, so it is sideways on the screen wherever the
        // camera stands.
        auto camera = CameraController::GetInstance()->GetCamera();
        Vector3 pixel = camera->WorldToScreen(who.Position() + Vector3::Up * 0.8f +
                                              camera->ThisNode().Right() * aside);
        Touch::Down({pixel.x, pixel.y});
        Run(0.06);
        Touch::Up();
        Run(0.06);
    }
    static std::vector<Ref<SKStudent>> Students() { return Node::FindBehaviours<SKStudent>(); }
    // Answers the next question, and says whether that was right.
    void Judge(bool isWell) {
        // The hand needs this time to go up, and a tap before that gets no answer. Clearing the
        // answer first tells a new one from what the last question left.
        Run(1.8);
        answer.clear();
        TapInWorld(Students().front()->ThisNode());
        ASSERT_FALSE(answer.empty()) << "nobody was asked";
        Run(1.2);
        // To judge well is to tap dui for "Yes" and cuo for "No"; to judge badly is the reverse.
        // With "No" and isWell false, the comparison is false == false, so dui is tapped and the
        // wrong answer passes as right.
        Tap(panel->Find((answer == "Yes") == isWell ? "answer/dui" : "answer/cuo"));
        Run(1.2);
    }

    Ref<Node> panel;
};

} // namespace

TEST_F(ShipStoryTest, EachStageEndsOnceWhoeverIsThroughFirst) {
    for (const char* room : {"first", "next"}) { // which has a manager of its own
        SCOPED_TRACE(room);
        AddLine("opening");
        AddLine("later");
        Tell(1, "opening");
        EXPECT_EQ(Heard(), "");
        Tell(2, "later"); // cuts the first, which the server hears nothing of
        // This outlasts the second line. The user is through before the others, so the stage is
        // reported, tasks are asked for, and the note about the others stays until the finish
        // push.
        Run(11);
        EXPECT_EQ(Heard(), "seen 2;more;");
        EXPECT_TRUE(othersWatch);
        story->SStageFinishPush();
        EXPECT_EQ(Heard(), "");
        EXPECT_FALSE(othersWatch);

        Tell(3, "opening");
        Run(0.5);
        // The line has played half a second of its ten. The push ends it and tasks are asked for,
        // but stage 3 isn't reported as seen.
        story->SStageFinishPush(); // the others are through, or time is up
        EXPECT_EQ(Heard(), "more;");
        // A request for tasks that gets no answer is sent again after some seconds, which would
        // break the silence checked next. The long run then shows that the line that was cut
        // doesn't end a second time.
        SKTaskCtr::Instance()->SKSTaskFlushPush({}); // the answer
        Run(11);
        EXPECT_EQ(Heard(), "");
        EXPECT_FALSE(othersWatch);

        Protos::SStage open; // as the user comes back
        // The stage gets no trigger id, so there is no line to play and it has to be reported at
        // once.
        open.StageId = 4;
        story->UnFinishDia(open);
        EXPECT_EQ(Heard(), "seen 4;more;") << "the others would wait";
        EXPECT_TRUE(othersWatch);
        story->SStageFinishPush();
        EXPECT_FALSE(othersWatch);
        SKTaskCtr::Instance()->SKSTaskFlushPush({});
        TimeLineManager::GetInstance()->Clear();
        Run(0.1);
    }
}

TEST_F(ShipStoryTest, WhatFollowsALineMayBeginTheNext) {
    AddLine("a");
    AddLine("b");
    std::string ended;
    story->StartLine("a", [&] {
        ended += "a";
        // This starts b while the callback of a is still running. If the story dropped its stored
        // callback after the call and not before, it would drop that of b.
        story->StartLine("b", [&] { ended += "b"; });
    });
    Run(11);
    EXPECT_EQ(ended, "a");
    Run(11);
    EXPECT_EQ(ended, "ab");
    story->StartLine("a", [&] { ended += "!"; });
    story->EndLine();
    Run(11);
    EXPECT_EQ(ended, "ab") << "it was interrupted";
}

TEST_F(ShipStoryTest, BranchesFollowTheUsersTask) {
    const struct {
        const char* task;
        std::vector<Protos::STask> list;
        bool isHandedIn;
        // The index is the branch's state. A task that is handed in counts as none and as done
        // alike, since it stays in the list until the server answers, so states 0 and 2 both go
        // on.
        std::array<bool, 3> goesOn; // none, one to do, one done
    } cases[] = {
        {"none", {}, false, {true, false, false}},
        {"to do", {Class()}, false, {false, true, false}},
        {"done", {Class(true)}, false, {false, false, true}},
        {"handed in", {Class(true)}, true, {true, false, true}},
    };
    for (const auto& [task, list, isHandedIn, goesOn] : cases)
        for (int state = 0; state < 3; ++state) {
            SCOPED_TRACE(Format("{0}, {1}", task, state));
            tasks->SKSTaskFlushPush(list);
            if (isHandedIn)
                tasks->FirstTask()->Commit();
            auto line = AddLine("branch", Format(R"("type": 0, "typeId": 9, "state": {0})", state));
            line->Start();
            Run(0.1);
            // A branch whose state doesn't fit ends the whole line and doesn't leave it waiting,
            // so node 2 and the line itself show the same value.
            EXPECT_EQ(line->GetNodeById(2)->isStart, goesOn[std::size_t(state)]);
            EXPECT_EQ(line->isStarted, goesOn[std::size_t(state)]);
            line->End();
        }
    Heard();
    // Kind 13 asks for tasks and kind 14 hands in. Either sends its request once, and node 2
    // begins without waiting for the server.
    for (const auto& [kind, heard] : {std::pair(13, "more;"), {14, "handed in;"}}) {
        auto line = AddLine("action", Format(R"("type": 1, "typeId": {0})", kind));
        line->Start();
        EXPECT_EQ(Heard(), heard);
        EXPECT_TRUE(line->GetNodeById(2)->isStart) << "it waits for the answer";
    }
}

TEST_F(ShipStoryTest, TheGirlTakesWhatIsDoneAndHasMore) {
    auto girl = Create<Node>("girl");
    girl->SetPosition({10, 0, 0});
    girl->Add<SKGirlModel>();
    const struct {
        std::vector<Protos::STask> list;
        const char* heard;
    } cases[] = {{{}, "more;"}, {{Class()}, ""}, {{Class(true)}, "handed in;"}};
    for (const auto& [list, heard] : cases) {
        tasks->SKSTaskFlushPush(list);
        Heard();
        player->ThisNode().SetPosition({10, 0, 0});
        EXPECT_EQ(Heard(), heard);
        // Five away is out of her reach. Stepping back says nothing to the server, and it makes
        // the next case a new approach.
        player->ThisNode().SetPosition({5, 0, 0});
        EXPECT_EQ(Heard(), "");
    }
}

TEST_F(ShipStoryTest, TheGirlIsThereAfterALostLink) {
    SKElementMag::GetInstance()->npcroles = Create<Node>("girl");
    tasks->CreateNpcGirl();
    tasks->Reset({SKReset::NextGame});
    tasks->CreateNpcGirl(); // by the same message
    // The check comes after a run, so that a removal put off by Reset would have happened and
    // would have to have spared the second girl.
    Run(0.1);
    EXPECT_TRUE(tasks->GetNpcGirl());
}

// Whatever the server has heard, and though she noticed them before.
TEST_F(ShipStoryTest, WhoseLinkBreaksWithTheGirlGetsTheNextTask) {
    AllowErrors("sceneid"); // the room is nowhere
    AllowErrors("resolve host");
    for (auto id : {EnumUIController::LoadController, EnumUIController::SKController})
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto girl = Create<Node>("girl");
    SKElementMag::GetInstance()->npcroles = girl;
    tasks->CreateNpcGirl();
    Protos::RoomInfo room;
    auto& game = room.SpaceWolf.Make();
    game.Status = 2;
    game.Events.emplace_back().Topic = unsigned(eSKEvent::EventRoundStart);
    // The reference stays good through the loop because no other user is added to the list after
    // it.
    auto& own = game.Users.emplace_back();
    own.UserId = self;
    own.Sit = 3;
    const Vector3 beside = girl->Position(), away = beside + Vector3{5, 0, 0};
    const struct {
        std::vector<Protos::STask> list;
        Vector3 place;
        const char* heard;
    } cases[] = {{{}, away, "more;"},
                 {{Class(true)}, beside, "handed in;"},
                 {{Class(true)}, away, ""},
                 {{Class()}, beside, ""}};
    for (const auto& [list, place, heard] : cases) {
        player->ThisNode().SetPosition(place);
        // Moving next to her can itself send a request. Dropping that here leaves what ComeIn
        // causes, which is what each case is about.
        Heard();
        own.Task = list;
        SKSync::Instance()->ComeIn(Create<Protos::RoomInfo>(room));
        EXPECT_EQ(Heard(), heard);
    }
}

TEST_F(ShipStoryTest, WhoWantsToLeaveIsStillAskedAfterALostLink) {
    AllowErrors("sceneid"); // the room is nowhere
    AllowErrors("resolve host");
    for (auto id : {EnumUIController::LoadController, EnumUIController::SKController})
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto room = Create<Protos::RoomInfo>();
    auto& game = room->SpaceWolf.Make();
    game.Status = 2;
    auto& round = game.Events.emplace_back();
    round.Topic = unsigned(eSKEvent::EventRoundStart);
    // The question is asked anew in each case, so if it is gone, ComeIn closed it. The first start
    // time, 5, is new and closes it; the same 5 again is the same round and keeps it; 9 is another
    // round and closes it.
    for (auto [begun, isAsked] : {std::pair(5, false), {5, true}, {9, false}}) {
        LeaveQuestion::AskInGame({});
        round.CreateTime = begun;
        SKSync::Instance()->ComeIn(room);
        Run(0.1);
        EXPECT_EQ(bool(Node::FindInWorld("LeaveGame")), isAsked) << begun;
    }
}

TEST_F(ShipStoryTest, WhatPlayersUseIsHiddenWhileAPlotHasTheScreen) {
    auto part = Create<Node>("part", At("UGUI/UILayerPop"));
    part->Add<HiddenByPlots>();
    Taken plot;
    // The first pass gives back what was never taken, which has to change nothing. When the screen
    // is taken, the part must also let pointers through, or it would catch taps unseen.
    for (bool isOn : {true, false, true}) {
        isOn ? plot.GiveBack() : plot.Take(Taken::Screen);
        Run(0.1);
        auto group = engine::CanvasGroup::At(*part);
        EXPECT_EQ(group.alpha, isOn ? 1 : 0);
        EXPECT_EQ(group.blocksPointers, isOn);
    }
}

TEST_F(ShipStoryTest, PlotsShowTheUserInTheirOwnSeatOnly) {
    for (int seat = 0; seat < 9; ++seat)
        EXPECT_EQ(SKDialogCtr::GetPlayerModelByObj(seat),
                  seat == 2 ? Ref<Node>(&player->ThisNode()) : nullptr);
    // The avatar still stands there, but without the user's data no seat is theirs.
    SKUserCtr::Instance()->ClearData(self);
    EXPECT_FALSE(SKDialogCtr::GetPlayerModelByObj(2));
}

TEST_F(ShipClassTest, WhatIsJudgedWellCountsUntilTheServerHasEnough) {
    EXPECT_EQ(Students().size(), 2u);
    EXPECT_FALSE(hasStick);
    EXPECT_TRUE(asked.empty());
    Tap(panel->Find("clickbg"));
    EXPECT_EQ(asked.size(), 1u);
    TapInWorld(Students().front()->ThisNode());
    EXPECT_EQ(answer, "") << "the hand is still down";

    // A wrong judgement isn't sent to the server, and the next question comes without an answer
    // from there. A right one waits for the answer before the class goes on.
    Judge(false);
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(asked.size(), 2u);
    Judge(true);
    EXPECT_EQ(Heard(), "judged;");
    EXPECT_EQ(asked.size(), 2u) << "the server hasn't counted it yet";
    Answer(false);
    EXPECT_EQ(asked.size(), 3u);
    Judge(true);
    Answer(false, 5); // refused
    EXPECT_EQ(asked.size(), 4u) << "there is no other try";
    Judge(true);
    // The server's word ends the class, not a count kept here: of the three right judgements one
    // was refused, so two were accepted where NeedNum is 3.
    Answer(true);
    EXPECT_EQ(Students().size(), 0u);
    EXPECT_TRUE(hasStick);
    EXPECT_TRUE(tasks->FirstTask()->Finish);
    Run(3);
    EXPECT_EQ(asked.size(), 4u);
}

TEST_F(ShipClassTest, WhoSitsBehindAnotherCanBeAskedAndIsJudgedOnce) {
    auto students = Students();
    // Both are on the same line, at z 4 and z 6, so a tap meant for the second can meet the first
    // on its way.
    students[0]->Init({0, 0, 4}, {0, 180, 0});
    students[1]->Init({0, 0, 6}, {0, 180, 0});
    SKStudentCtr::Instance()->StartQuestion();
    Run(1.8);
    students[0]->HandOver();
    TapInWorld(students[1]->ThisNode());
    ASSERT_FALSE(answer.empty()) << "the one in front hides the other";
    Run(1.2);
    // The first call has to be the one that counts. For "Yes" it is right and one request goes
    // out; for "No" it is wrong, and the second call, which would be right, must not send
    // anything.
    for (bool isTrue : {true, false}) // by two thumbs
        SKStudentCtr::Instance()->JudgeAnswer(isTrue);
    Run(1.2);
    EXPECT_EQ(Heard(), answer == "Yes" ? "judged;" : "");
}

TEST_F(ShipClassTest, AFingerAtTheEdgeOfAFaceCounts) {
    SKStudentCtr::Instance()->StartQuestion();
    Run(1.8);
    // The touch is 0.4 to the side of the middle, so what takes it has to reach at least that far.
    TapInWorld(Students().front()->ThisNode(), 0.4f);
    EXPECT_FALSE(answer.empty());
}

TEST_F(ShipClassTest, EveryQuestionComesBeforeOneComesAgain) {
    for (int i = 0; i < 9; ++i)
        SKStudentCtr::Instance()->NextQuestion();
    ASSERT_EQ(asked.size(), 9u);
    // Nine questions make three rounds of three, and each round holds three different ones. The
    // same question may still end one round and begin the next, as that pair isn't in one set.
    for (auto round = asked.begin(); round != asked.end(); round += 3)
        EXPECT_EQ(std::set(round, round + 3).size(), 3u);
}

TEST_F(ShipClassTest, WhateverEndsAClassLeavesNobodyLockedIn) {
    Tap(panel->Find("clickbg"));
    Run(1);
    tasks->BaoGao(); // a meeting, which has the user now
    // This is long enough for a step the class had put off to show itself, such as a next
    // question.
    Run(3);
    EXPECT_EQ(Students().size(), 0u);
    EXPECT_FALSE(hasStick);
    EXPECT_FALSE(panel->Find("question")->IsActive());

    tasks->GoOnTask();
    EXPECT_EQ(tasks->FirstTask()->triggermodel.size(), 1u);
    Enter();
    EXPECT_EQ(Students().size(), 2u);
    // A new list ends the running class too, but here no meeting has the user, so the stick comes
    // back.
    tasks->SKSTaskFlushPush({Class()}); // other tasks
    Run(0.1);
    EXPECT_EQ(Students().size(), 0u);
    EXPECT_TRUE(hasStick);

    // Going on without a meeting before it must not put a second trigger beside the one that is
    // there.
    tasks->GoOnTask(); // nothing was interrupted
    EXPECT_EQ(tasks->FirstTask()->triggermodel.size(), 1u);
}
