// The user's tasks on the ship, walked to by the user's avatar, at a game server that says what the test wants.
#include "config/tables/CfgManager.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/tasks/SKTaskBase.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/spacewolf/tasks/TaskJianTouModel.h"
#include "games/spacewolf/tasks/TaskTriggerModel.h"
#include "player/PlayerCamera.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"
#include "tests/components/Downloaded.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

using Network::Opcode;
using M = SKmessages;

namespace {

// The avatar is put at a place, SureTask stands for the press of the button, and Asked() shows
// what reached the server. The test then plays the server by calling the response handlers, and
// checks the places that are left, the button and the text lines.
class ShipTasksTest : public NetworkTest {
protected:
    ShipTasksTest() {
        engine::Window::SetSize(2400, 1080);
        AllowErrors("ai  not   exist"); // nobody else has an avatar
        // The models count as downloaded, so the places of a pushed task come without a wait for
        // the network.
        for (const char* thing : {"ship_battery", "rose"})
            HaveDownloaded(thing, Format("models/props/{0}.glb", thing));
        Row("1", "Bring the battery", "ship_battery", "goods/battery.png");
        // The N in the name is replaced by the task's NeedNum, so the line reads "Pick 3 roses".
        // The row's id has to match the TaskId of the task made below.
        Row("3", "Pick N roses", "rose");
        Connect();
        player = StandOnFloor();
        SKUserCtr::Instance()->SetData(self, 1);
        tasks->GoOnTask();
        Watcher::On(M::SKshowusebtn, [this](bool show) { canUse = show; });
        // Lines count from 1, in the order of the tasks. Each message replaces the text kept for
        // its line, so the map holds what the user would read now.
        Watcher::On(M::SKtasknameandpro,
                    [this](int line, const std::string& name, const std::string& progress) {
                        lines[line] = name + " " + progress;
                    });
    }

    // A second row with the same id takes the place of the first, by which a test can change a
    // task before it is pushed.
    static void Row(const char* id, const char* name, const char* model, const char* picture = "") {
        auto row = Create<CFG_Vantor_Task_Spacewolf>();
        row->task_id = id;
        row->task_name = name;
        row->task_model = model;
        row->task_model_image = picture;
        CfgManager::Instance().dic_vantor_task_spacewolf[id] = row;
    }
    // The first three numbers of a place are its position and the last is its reach. At x 5 one is
    // 1 away from the start at x 6, within 1.5. The end lies on the other side, at x -6.
    static Protos::STask Battery() {
        Protos::STask task;
        task.TaskId = 1;
        task.TaskType = std::uint32_t(SKTaskType::Deliver1);
        task.NeedNum = 1;
        task.StartPos = {"6,0,0,0,0,0,1.5"};
        task.EndPos = {"-6,0,0,0,0,0,1.5"};
        return task;
    }
    // Two places lie so near to each other that one can be in both.
    static Protos::STask Roses() {
        // The empty first entry makes no place, so three are left. Those at x 0 and x 3 each reach
        // 2, so at x 1.5 one is in both. The whole text of an entry is also the value sent to the
        // server when that rose is picked.
        Protos::STask task;
        task.TaskId = 3;
        task.TaskType = std::uint32_t(SKTaskType::Collect1);
        task.NeedNum = 3;
        task.EndPos = {"", "0,0,6,0,0,0,2", "3,0,6,0,0,0,2", "0,0,-6,0,0,0,2"};
        return task;
    }

    // The avatar jumps there and doesn't touch what lies between. The run gives the places time to
    // notice who came and who left.
    void Walk(Vector3 place) {
        player->ThisNode().SetPosition(place);
        Run(0.2);
    }
    // Ids and values that the server was asked to take as done.
    std::string Asked() {
        // As the list is emptied, each call tells what is new. The value is empty for the battery,
        // which is why its request reads "1 ;", with nothing after the space.
        Run(0.1);
        std::string asked;
        for (const auto& info : std::exchange(server->received, {}))
            if (info.Opcode == int(Opcode::STaskCompleteRequest)) {
                auto request = Protos::STaskCompleteRequest::Parse(info.Message);
                asked += Format("{0} {1};", request->TaskId, request->EndPointValue);
            } else if (info.Opcode == int(Opcode::STaskCommitRequest)) {
                asked += "handed in;";
            } else if (info.Opcode == int(Opcode::STaskFlushRequest)) {
                asked += "more;";
            }
        return asked;
    }
    // The response names a task but no place. When several places of one task were asked for, the
    // client has to match the answers to its requests by their order.
    void Answer(unsigned taskId, bool isFinished, int code = 0) {
        Protos::STaskCompleteResponse response;
        response.TaskId = taskId;
        response.Finish = isFinished;
        response.Result = ResultOf(code);
        tasks->STaskCompleteResponse(response);
        Run(0.1);
    }
    static Protos::Result ResultOf(int code) {
        Protos::Result result;
        result.Code = code;
        return result;
    }
    // This counts places that exist in the world, whether or not the user can use them now.
    static int Places() { return int(Node::FindBehaviours<TaskTriggerModel>().size()); }

    Ref<Player> player;
    Ref<SKTaskCtr> tasks = SKTaskCtr::Instance();
    bool canUse = false;
    std::map<int, std::string> lines;
};

} // namespace

TEST_F(ShipTasksTest, ABatteryIsCarriedToItsPlace) {
    tasks->SKSTaskFlushPush({Battery()});
    Run(0.1);
    EXPECT_EQ(lines[1], "Bring the battery (0/1)");
    EXPECT_FALSE(canUse);
    Walk({5, 0, 0});
    EXPECT_TRUE(canUse);
    // The thing carried becomes a child of the avatar, so one child more than here means that it
    // is held, and the same number that it is put down.
    const int parts = player->ThisNode().ChildCount();
    tasks->SureTask();
    Run(0.1);
    EXPECT_FALSE(canUse);
    EXPECT_EQ(player->ThisNode().ChildCount(), parts + 1) << "it isn't carried";
    // Taking the battery up is the client's own affair; the server hears of it when it is put
    // down.
    EXPECT_EQ(Asked(), "");
    Walk({-5, 0, 0});
    tasks->SureTask();
    Run(0.1);
    EXPECT_EQ(player->ThisNode().ChildCount(), parts);
    EXPECT_EQ(Asked(), "1 ;");
    // A refusal gives the place back, and the next press sends the same request although the
    // avatar's hands are already empty.
    Answer(1, false, 7);
    EXPECT_TRUE(canUse) << "there is no other try";
    tasks->SureTask();
    EXPECT_EQ(Asked(), "1 ;");
    Answer(1, true);
    EXPECT_EQ(Places(), 0);
    EXPECT_TRUE(lines[1].ends_with("(1/1)"));
    EXPECT_TRUE(tasks->FirstTask()->Finish);
}

TEST_F(ShipTasksTest, HandsHoldOneThing) {
    auto other = Battery();
    other.StartPos = {"0,0,6,0,0,0,1.5"};
    tasks->SKSTaskFlushPush({Battery(), other});
    Run(0.1);
    const int parts = player->ThisNode().ChildCount();
    // The second thing has to replace the first: the count is compared with the one taken before
    // either, so two things in hand would give parts + 2.
    for (Vector3 place : {Vector3(5, 0, 0), Vector3(0, 0, 6)}) {
        Walk(place);
        tasks->SureTask();
        Run(0.1);
        EXPECT_EQ(player->ThisNode().ChildCount(), parts + 1);
    }
}

TEST_F(ShipTasksTest, EachAnswerTakesAwayWhatItIsAbout) {
    tasks->SKSTaskFlushPush({Roses()});
    EXPECT_EQ(lines[1], "Pick 3 roses (0/3)");
    Walk({0, 0, 6});
    tasks->SureTask();
    // The neighbouring place is 3 away and reaches 2, so this press can't mean another rose. It
    // must not send a second request for the first.
    tasks->SureTask(); // the answer takes a while
    Walk({0, 0, -6});
    tasks->SureTask();
    EXPECT_EQ(Asked(), "3 0,0,6,0,0,0,2;3 0,0,-6,0,0,0,2;");
    // The first answer belongs to the first request, at z 6, though the user now stands at z -6.
    // Three places become two, and the one underfoot stays usable.
    Answer(3, false);
    EXPECT_EQ(Places(), 2);
    EXPECT_TRUE(canUse) << "the second rose went with the first answer";
    // A refused place stays and can be asked for again, so the count is still two. The next
    // accepted answer takes it away and makes the progress 2 of 3.
    Answer(3, false, 7); // the second one is refused
    EXPECT_EQ(Places(), 2);
    tasks->SureTask();
    Answer(3, false);
    EXPECT_EQ(Places(), 1);
    EXPECT_EQ(lines[1], "Pick 3 roses (2/3)");
}

TEST_F(ShipTasksTest, ComeAnewWhenTheServerDoesntAnswer) {
    tasks->SKSTaskFlushPush({Roses()});
    Walk({0, 0, 6});
    tasks->SureTask();
    Walk({0, 0, -6});
    tasks->SureTask();
    Asked();
    Answer(3, false); // to one of two
    // One of the two requests is still open. After a wait the client doesn't repeat it but asks
    // for the whole list, and does so once within these nine seconds.
    Run(9);
    EXPECT_EQ(Asked(), "more;");
    Protos::STaskFlushResponse refused;
    // If the list is refused as well, the old one stays in force and the open place is given back
    // for another try.
    refused.Result = ResultOf(7);
    tasks->STaskFlushResponse(refused);
    tasks->SureTask();
    EXPECT_EQ(Asked(), "3 0,0,-6,0,0,0,2;") << "there is no other try";
    // A new list also settles the request just made, so there is nothing left to wait for and
    // nothing more is sent.
    tasks->SKSTaskFlushPush({Roses()});
    Run(9);
    EXPECT_EQ(Asked(), "");
}

TEST_F(ShipTasksTest, WhatCanBeUsedFollowsFromWhereOneStands) {
    tasks->SKSTaskFlushPush({Roses()});
    // The order matters, as each case starts where the last one ended. At x 3.5 the user has left
    // the first place but is 0.5 from the second, so leaving one must not take the button away.
    // The edge itself counts: z -8 is 2 from z -6, while z -8.1 is just outside.
    struct {
        Vector3 place;
        bool canUse;
    } const cases[] = {
        {{0, 0, 6}, true},    {{1.5f, 0, 6}, true}, // in both
        {{3.5f, 0, 6}, true},                       // left the first
        {{8, 0, 6}, false},   {{0, 0, -8}, true},   {{0, 0, -8.1f}, false},
    };
    for (const auto& [place, can] : cases) {
        Walk(place);
        EXPECT_EQ(canUse, can) << ToText(place);
    }

    Walk({0, 0, 6});
    // The camera would come nearer.
    CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(false);
    auto wall = Create<Node>("wall");
    // The wall is put halfway between the camera and the place, so it stands in the line of sight.
    // A plain collider there doesn't matter; the tag is what makes it count as a wall.
    wall->SetPosition(Vector3::Lerp(
        CameraController::GetInstance()->GetCamera()->ThisNode().Position(), {0, 0, 6}, 0.5f));
    wall->Add<engine::BoxCollider>()->SetSize(Vector3::One * 0.5f);
    Run(0.1);
    EXPECT_TRUE(canUse) << "furniture hides it";
    wall->SetTag("camera_zoom");
    Run(0.1);
    EXPECT_FALSE(canUse) << "through a wall";
    // The wall goes before the meeting starts, so that the meeting alone can be the reason for the
    // missing button.
    DestroyNow(wall);
    Run(0.1);

    tasks->BaoGao();
    Run(0.1);
    EXPECT_FALSE(canUse) << "in a meeting";
    tasks->GoOnTask();
    Run(0.1);
    EXPECT_TRUE(canUse) << "after it";
}

TEST_F(ShipTasksTest, WhatIsHandedInLeavesNothingBehind) {
    auto done = Battery();
    done.CompleteNum = 1;
    done.Finish = true;
    tasks->SKSTaskFlushPush({done, Roses()});
    Run(0.1);
    // These are the three roses. A finished battery gets no place to go to.
    EXPECT_EQ(Places(), 3);
    tasks->STaskCommitRequest();
    EXPECT_EQ(Asked(), "handed in;");
    // A refusal has to take the mark back, or the next request would be held for a repeat.
    tasks->STaskCommitResponse(ResultOf(7));
    EXPECT_FALSE(tasks->FirstTask()->iscommit) << "it can't be handed in again";
    tasks->STaskCommitRequest();
    // Once accepted, the whole list goes, with the roses that weren't picked, and new tasks are
    // asked for. Handing in with an empty list then sends nothing.
    tasks->STaskCommitResponse(ResultOf(0));
    EXPECT_EQ(Asked(), "handed in;more;");
    EXPECT_EQ(Places(), 0);
    EXPECT_FALSE(tasks->FirstTask());
    tasks->STaskCommitRequest();
    EXPECT_EQ(Asked(), "");
}

TEST_F(ShipTasksTest, AGirlWithoutAnAnswerIsAskedOnceMore) {
    auto done = Battery();
    done.CompleteNum = 1;
    done.Finish = true;
    tasks->SKSTaskFlushPush({done});
    tasks->STaskCommitRequest();
    // Without an answer the client doesn't hand in again, as the server may have taken it already;
    // it asks for tasks, which shows how things stand.
    Run(9);
    EXPECT_EQ(Asked(), "handed in;more;");
    // The late answer makes it ask at once, and as nobody replies it asks again within the nine
    // seconds. The list that follows stops this.
    tasks->STaskCommitResponse(ResultOf(0)); // a late answer
    Run(9);
    EXPECT_EQ(Asked(), "more;more;");
    tasks->SKSTaskFlushPush({Roses()});
    Run(9);
    EXPECT_EQ(Asked(), "");
}

TEST_F(ShipTasksTest, WhoeverIsRefusedATaskAsksAgain) {
    Protos::STaskFlushResponse refusal;
    refusal.Result = ResultOf(7);
    tasks->STaskFlushResponse(refusal);
    // The first wait after a refusal is 4 seconds, so nothing is sent yet and five seconds are
    // enough to see one request.
    EXPECT_EQ(Asked(), "") << "at once";
    Run(5);
    EXPECT_EQ(Asked(), "more;");
    tasks->STaskFlushResponse(refusal);
    // The second refusal has already set the next request going. Getting a task has to call it
    // off.
    tasks->SKSTaskFlushPush({Battery()});
    Run(5);
    EXPECT_EQ(Asked(), "") << "there is one";
}

TEST_F(ShipTasksTest, AServerWithoutATaskForSomebodyIsAskedLessAndLessAndRestsInMeetings) {
    Protos::STaskFlushResponse refusal;
    refusal.Result = ResultOf(7);
    refusal.Result->Msg = "There is nothing for you to do";
    int asked = 0, told = 0;
    // This plays a server that refuses each request, in steps of one second: 0.1 in Asked() and
    // 0.9 here.
    auto live = [&](int seconds) {
        asked = told = 0;
        bool wasShown = false;
        for (int i = 0; i < seconds; ++i) {
            if (Asked() == "more;") {
                ++asked;
                tasks->STaskFlushResponse(refusal);
            }
            Run(0.9);
            auto toast = Node::FindInWorld("UGUI/UILayerSys/UniversalHnit");
            const bool isShown = toast && toast->Get<engine::CanvasGroup>()->Alpha() > 0;
            // A toast counts when it appears, not for each second it stays, so one that lasts
            // several steps is told once.
            told += isShown && !wasShown;
            wasShown = isShown;
        }
    };
    tasks->SetPlayerTaskStart(); // the story is over
    live(60);
    // Each wait is twice the one before: 4, 8 and 16 seconds. Doubled again, the next would be 32
    // and fall at 60, just after the last step.
    EXPECT_EQ(asked, 4); // asked at once, and after 4, 12 and 28 s
    EXPECT_EQ(told, 1);
    tasks->BaoGao();
    live(120);
    EXPECT_EQ(asked + told, 0) << "in a meeting";
    // After a meeting the asking starts again, but the message isn't repeated. SetPlayerTaskStart
    // is what allows it to be shown once more.
    tasks->GoOnTask();
    live(10);
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(told, 0) << "they know";
    tasks->SetPlayerTaskStart();
    live(2);
    EXPECT_EQ(told, 1) << "who goes to her hears it";
}

TEST_F(ShipTasksTest, WhatHasBegunGoesOnAfterALostLink) {
    // All three kinds get the same start at x 6 and the same end at x -6, so one set of checks
    // serves for them all.
    auto gifts = Roses(), lost = Battery();
    gifts.TaskType = std::uint32_t(SKTaskType::Collect);
    gifts.StartPos = lost.StartPos;
    gifts.EndPos = lost.EndPos;
    lost.TaskType = std::uint32_t(SKTaskType::Find1);
    for (const auto& task : {Battery(), gifts, lost}) {
        SCOPED_TRACE(EnumName(SKTaskType(std::uint32_t(task.TaskType))));
        SKUserCtr::Instance()->selfUser->Task = {Create<Protos::STask>(task)};
        // Either side is tried, since the button works at the start or at the end, depending on
        // whether the task has begun. The user is left standing at the start, where the SureTask
        // below takes the thing up.
        auto expectAfter = [&](SKReset::Why why, bool atStart) {
            tasks->Reset({why});
            tasks->SKTaskReconnect(0);
            tasks->GoOnTask();
            Walk({-5, 0, 0});
            EXPECT_EQ(canUse, !atStart);
            Walk({5, 0, 0});
            EXPECT_EQ(canUse, atStart);
        };
        // This also clears what the kind before left behind. A lost link keeps what was begun, and
        // the second one in a row shows that restoring it doesn't use it up; a new game forgets
        // it.
        expectAfter(SKReset::NextGame, true);
        tasks->SureTask();
        expectAfter(SKReset::LostLink, false);
        expectAfter(SKReset::LostLink, false);
        expectAfter(SKReset::NextGame, true);
    }
}

TEST_F(ShipTasksTest, WhoComesBackAsleepOnlyReadsTheirTasks) {
    auto user = SKUserCtr::Instance()->selfUser;
    auto roses = Roses();
    // Places come from the list of end positions and not from this number, so three are expected
    // although two are done.
    roses.CompleteNum = 2;
    user->Task = {Create<Protos::STask>(roses)};
    tasks->SKTaskReconnect(5);
    Run(0.1);
    EXPECT_EQ(SKTaskCtr::FinisNum(), 5);
    EXPECT_EQ(Places(), 3);
    user->Status = 1;
    tasks->Dead();
    Run(0.1);
    EXPECT_EQ(Places(), 0);
    // Emptying the texts proves that the second reconnect writes them again. No places come with
    // them, as the status is still that of somebody who is out.
    lines.clear();
    tasks->SKTaskReconnect(5);
    Run(0.1);
    EXPECT_EQ(Places(), 0);
    EXPECT_EQ(lines[1], "Pick 3 roses (2/3)");
}

TEST_F(ShipTasksTest, ThePanelListsThemAndHasAButtonWhereTheyAreDone) {
    // The panel is there before any task, so it has to start hidden and fill itself when the list
    // comes.
    auto panel = engine::BuildTemplate("UI/SceneModule/SpaceKill/SKTaskPlane", At("UGUI/UGUIRoot"));
    auto shows = [&](const std::string& path) { return panel->Find(path)->IsActive(); };
    Run(0.1);
    EXPECT_FALSE(shows("tasknode") || shows("taskjiantouobj"));
    tasks->SKSTaskFlushPush({Battery(), Roses()});
    Run(0.1);
    const std::string first = "tasknode/lines/text1node/", second = "tasknode/lines/text2node/";
    EXPECT_EQ(panel->Find(first + "Name")->Get<engine::Label>()->Text(), "Bring the battery");
    EXPECT_EQ(panel->Find(second + "Done")->Get<engine::Label>()->Text(), "(0/3)");
    EXPECT_FALSE(shows("tasknode/lines/text3node") || shows("taskjiantouobj"));
    Walk({5, 0, 0});
    EXPECT_TRUE(shows("taskjiantouobj"));
    // A tap on the button does what SureTask does elsewhere: the battery is taken up, and its line
    // shows the Thing sign until it is delivered.
    Tap(panel->Find("taskjiantouobj"));
    Run(0.1);
    EXPECT_FALSE(shows("taskjiantouobj"));
    EXPECT_TRUE(shows(first + "Dot/Thing"));
    Walk({-5, 0, 0});
    tasks->SureTask();
    Answer(1, true);
    EXPECT_FALSE(shows(first + "Dot/Thing") || shows(first + "Dot/Tip"));
    EXPECT_TRUE(shows(second + "Dot/Tip"));
    Walk({0, 0, 6});
    EXPECT_TRUE(shows("taskjiantouobj"));
    tasks->BaoGao();
    tasks->ShowTaskPlane(false);
    // The answer changes the progress, which would normally update the panel, but it must not
    // bring back a panel that was put away.
    Answer(3, false); // the alarm was quicker than the answer
    EXPECT_FALSE(shows("tasknode")) << "over the seats of the meeting";
    tasks->GoOnTask();
    tasks->Dead();
    Run(0.1);
    EXPECT_FALSE(shows("taskjiantouobj") || shows("tasknode/lines/text1node"));
}

// Both stairs lead from the hall's floor to the gallery.
TEST(ShipArrow, LeadsByTheNearerStairs) {
    constexpr Vector3 upstairs{22, 4.95f, 5}, downstairs{-21, 0.8f, 4};
    // On the target's own floor the way leads straight to it. Otherwise it goes by foot, landing
    // and top of one of the stairs, in the order of the walk: from x 5 the foot at x 9.8 comes
    // first, on the way up from there the landing at height 3.39, then the top at 4.9.
    struct {
        Vector3 from, target, next;
    } const cases[] = {
        {{0, 0.8f, 0}, downstairs, downstairs},
        {{20, 4.95f, 9}, upstairs, upstairs},
        {{5, 0.8f, 0}, upstairs, {9.8f, 0.89f, 0.46f}},
        {{-9, 0.8f, 15}, upstairs, {-9.619f, 0.89f, 17.83f}},
        {{11, 2, 0}, upstairs, {14.2f, 3.39f, -1.678f}},
        {{14.2f, 4, 0}, upstairs, {14.3f, 4.9f, 1.19f}},
        {{20, 4.95f, 9}, downstairs, {14.3f, 4.9f, 1.19f}},
        {{14.2f, 4, 0}, downstairs, {14.2f, 3.39f, -1.678f}},
        {{11, 2, 0}, downstairs, {9.8f, 0.89f, 0.46f}},
        {{14.1f, 3.36f, -1.6f}, upstairs, {14.3f, 4.9f, 1.19f}}, // a place on the landing
        {{14.1f, 3.42f, -1.6f}, downstairs, {9.8f, 0.89f, 0.46f}},
        {{-13.45f, 3.435f, 19.94f}, downstairs, {-9.619f, 0.89f, 17.83f}}, // a place just past it
    };
    // Near the landing, height alone can't decide. From 3.36, slightly below 3.39, the way up must
    // lead to the top, and from 3.42 the way down to the foot. Otherwise the arrow would point at
    // the spot where one already stands.
    for (const auto& [from, target, next] : cases)
        EXPECT_EQ(TaskJianTouModel::NextOnWay(from, target), next)
            << ToText(from) << " to " << ToText(target);
}

TEST_F(ShipTasksTest, ATaskWhoseModelDoesntComeCanBeDone) {
    AllowErrors(""); // its model is nowhere
    // This takes the place of the fixture's row and has to come before the push that uses it.
    Row("1", "Bring the battery", "no_such_thing");
    tasks->SKSTaskFlushPush({Battery()});
    // How long the failed load takes isn't fixed, so this waits for the place itself and not for a
    // set time.
    Await([] { return Places() > 0; });
    Walk({5, 0, 0});
    EXPECT_TRUE(canUse);
}
