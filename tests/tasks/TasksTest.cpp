// What there is to do: the lists as servers send them, and what the user has done.
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeTab.h"
#include "net/http/WebManager.h"
#include "proto/records/RewardData.h"
#include "room/Whereabouts.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "tasks/TaskFunController.h"
#include "tasks/TaskRow.h"
#include "tasks/beginner/UIBeginnerTask.h"
#include "tasks/older/TaskDataModel.h"
#include "tasks/older/TaskJumpType.h"
#include "tasks/older/UITask.h"
#include "tasks/older/UITaskList.h"
#include "tasks/older/UITaskList_ChengJiupPop.h"
#include "tests/net/Api.h"
#include "tests/tasks/HomeTaskList.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;
using engine::FromJson;
using Kind = TaskFunModel::TaskFunType;
using Status = TaskMsg::Status;

namespace {

// Has a TaskFunModel of its own, so each test starts with empty lists. Tests that work through
// pages and messages use the one from Emvc instead, and the fixture's own plays no part in them.
class TasksTest : public Api {
protected:
    TasksTest() {
        AllowErrors("Transferred a partial file"); // answers that get lost
        AllowErrors("Http request complete error");
    }
    Ref<TaskFunModel> model = Create<TaskFunModel>();

    // The last argument makes the model ask again even if it has the list; without it, a second
    // Load of the same kind would bring nothing new. The wait ends on a refusal, too. Questions
    // aren't cleared here, so a test that counts them must do so after loading.
    void Load(Kind type, const std::string& reply) {
        answers = {reply};
        bool came = false;
        model->InitTasks(type, [&](bool) { came = true; }, true);
        Await([&] { return came; });
    }
    // The number behind the dot: tasks that are done and not yet taken, as far as the user can see
    // them.
    int Ready() const { return model->GetData(TaskFunModel::Ready).As<int>(); }
    // "a1 b0": each task's count
    std::string Counts(Kind type) const {
        // The mark is for tasks that are done but not taken, so "a2!" can be taken, while "d2" has
        // been counted twice and was taken before.
        std::string all;
        for (const auto& task : model->GetTasks(type))
            all += (all.empty() ? "" : " ") + task->task_id + ToText(task->task_finish_num) +
                   (task->task_status == Status::Done ? "!" : "");
        return all;
    }
};

// Plays the room that the user is in. It notes that it was asked to leave and drops the callback,
// so whatever waits for the leaving doesn't run.
class Room final : public Behaviour, public Whereabouts {
    DESCRIBED(Room)
    void Leave(const Callback<>&) override { isLeft = true; }
    bool isLeft = false;
};
DESCRIBE(Room, Behaviour)
PerWorld<Ref<Room>> room;

} // namespace

// Two reports of type 9 bring a to 2 of 2. Type 66 counts only where type_prop has the same room,
// so "room-2" is for c, and "elsewhere" for nobody. Task d goes on counting past its need of 1 but
// was taken, so only a and c are ready.
TEST_F(TasksTest, AReportCountsOnceHereAndOnceAtTheServer) {
    Load(Kind::Daily, R"({"code": "0", "task_list": [
        {"task_id": "a", "task_type": "9", "task_need_num": 2},
        {"task_id": "b", "task_type": "66", "task_need_num": 1, "type_prop": ["room-1"]},
        {"task_id": "c", "task_type": "66", "task_need_num": 1, "type_prop": ["room-2"]},
        {"task_id": "d", "task_type": "9", "task_need_num": 1, "task_status": 2}]})");
    questions.clear();
    answers = {"-"}; // no answer comes
    const std::pair<const char*, const char*> reports[] = {
        {"9", ""}, {"9", ""}, {"66", "room-2"}, {"66", "elsewhere"}, {"31", ""}};
    for (auto [kind, about] : reports)
        model->UpdateTaskRate(kind, about);
    EXPECT_EQ(Counts(Kind::Daily), "a2! b0 c1! d2");
    EXPECT_EQ(Ready(), 2);
    // All five reports go to the server, also those that fit no task here. As a report without an
    // answer may have been counted there, it must not be sent again in the seconds that follow.
    Await([&] { return questions.size() == std::size(reports); });
    Run(5);
    EXPECT_EQ(questions.size(), std::size(reports)) << "it would count twice";
}

// The other side of the test before: when no connection was made, the server can't have counted
// anything, so the report must be kept and sent again.
TEST_F(TasksTest, WhatIsDoneWithoutANetworkCountsOnceThereIsOne) {
    AllowErrors("connect to server");
    // The address is shared, so it is put back before the first check that could end the test.
    const std::string api = *PROTOCOLS::URL;
    *PROTOCOLS::URL = "http://127.0.0.1:1/";
    model->UpdateTaskRate(TaskFunID::ShareOne, "");
    AwaitAnswers();
    *PROTOCOLS::URL = api;
    Run(15, 0.1);
    AwaitAnswers();
    ASSERT_EQ(questions.size(), 1u);
    EXPECT_TRUE(questions[0].body.contains("task_type=31")) << questions[0].body;
}

// The server sends tasks side by side or as a list within the list, where one step follows
// another. The model lays both out flat. The older data keep the chain, and Current passes over a,
// which was taken, and gives b.
TEST_F(TasksTest, LongOnesComeFlatOrAsChains) {
    const std::string one = R"({"task_id": "a", "task_type_id": "49", "task_status": 2})",
                      two = R"({"task_id": "b", "task_type_id": "49", "task_need_num": 5})";
    for (const std::string& list : {one + "," + two, "[" + one + "," + two + "]"}) {
        const std::string reply = R"({"code": "0", "task_list": [)" + list + "]}";
        Load(Kind::Grow, reply);
        EXPECT_EQ(Counts(Kind::Grow), "a0 b0") << list;
        auto older = TaskAchievementData::Of(Json::Parse(reply).value());
        EXPECT_EQ(TaskAchievementData::Current(older->task_list.back())->task_id, "b") << list;
    }
    // No data at all must give an empty list.
    EXPECT_TRUE(TaskAchievementData::Of(Json())->task_list.empty());
}

// A refusal isn't kept as a result, so the second call asks again. The third finds the list there
// and tells so before it returns, which is why nothing waits for it and the questions stay at two.
TEST_F(TasksTest, ARefusedListCanBeAskedForAgain) {
    std::string story;
    auto tell = [&](bool came) { story += came ? "came " : "refused "; };
    answers = {R"({"code": "7"})", R"({"code": "0", "task_list": [{"task_id": "a"}]})"};
    model->InitTasks(Kind::NewBe, tell);
    Await([&] { return !story.empty(); });
    model->InitTasks(Kind::NewBe, tell);
    Await([&] { return story == "refused came "; });
    model->InitTasks(Kind::NewBe, tell);
    EXPECT_EQ(story, "refused came came ");
    EXPECT_EQ(questions.size(), 2u);
}

// After a lost answer, a refusal can mean that the claim did count. The list then says "taken", so
// the reward shows and the purse gets the server's 80. If the first answer is a refusal, nothing
// was lost: no reward shows and the purse keeps its 50. Both times the caller hears "yes", because
// the task is taken now.
TEST_F(TasksTest, ARewardComesOnceAlsoWhenItsAnswerIsLost) {
    const std::string list = R"({"code": "0", "user_info": {"jb": 80, "zs": 10},
                                 "task_list": [{"task_id": "a", "task_status": {0},
                                 "task_reward": {"reward_jb": 30}}]})",
                      no = R"({"code": "7"})";
    int rewards = 0;
    Callback<Shared<RewardData>, Callback<>> count = [&](const auto&, const auto&) { ++rewards; };
    Watcher::On(MessageTypes::Open_CommonGet_Reward, count);
    struct {
        std::vector<std::string> answers; // before what the server has now
        int rewards, coins;
        // Refused: the user has taken it on another phone.
    } cases[] = {{{"-", no}, 1, 80}, {{no}, 0, 50}};
    for (const auto& expected : cases) {
        // The first case leaves 80 here, which would hide what the second one does.
        MainAccountData::Instance()->userBase->jb = 50;
        Load(Kind::Daily, engine::Replace(list, "{0}", "1"));
        rewards = 0;
        questions.clear();
        answers = expected.answers;
        answers.push_back(engine::Replace(list, "{0}", "2"));
        std::string story;
        model->TakeTaskReward("a", Kind::Daily, [&](bool taken) { story += taken ? "yes" : "no"; });
        // The caller may hear of it before the last list was asked for, so both are waited for.
        Await([&] { return !story.empty() && questions.size() >= answers.size(); });
        AwaitAnswers();
        // What was taken must be turned down without a further claim. The count of paths below
        // would show one.
        model->TakeTaskReward("a", Kind::Daily, [&](bool taken) { story += taken ? "!" : " no"; });
        Run(1);
        EXPECT_EQ(story, "yes no");
        EXPECT_EQ(rewards, expected.rewards);
        EXPECT_EQ(Ready(), 0) << "the button for tasks keeps its dot";
        EXPECT_EQ(MainAccountData::Instance()->userBase->jb, expected.coins);
        EXPECT_EQ(std::ranges::count_if(
                      questions, [](const auto& one) { return one.path.contains("Receive"); }),
                  int(expected.answers.size()));
    }
}

// Both taps fall before the answer, which is held back. They share one claim and one reward, but
// each callback has to run, or a page would wait forever for its own.
TEST_F(TasksTest, WhoTakesARewardTwiceBeforeTheAnswerHasItOnce) {
    const std::string list = R"({"code": "0", "user_info": {"jb": 80, "zs": 10},
                                 "task_list": [{"task_id": "a", "task_status": {0},
                                 "task_reward": {"reward_jb": 30}}]})";
    Load(Kind::Daily, engine::Replace(list, "{0}", "1"));
    int rewards = 0;
    Callback<Shared<RewardData>, Callback<>> count = [&](const auto&, const auto&) { ++rewards; };
    Watcher::On(MessageTypes::Open_CommonGet_Reward, count);
    questions.clear();
    answers = {engine::Replace(list, "{0}", "2")};
    holds = true;
    std::string story;
    for (int tap = 0; tap < 2; ++tap)
        model->TakeTaskReward("a", Kind::Daily, [&](bool taken) { story += taken ? "yes" : "no"; });
    Run(0.1);
    holds = false;
    // Six letters are "yes" twice. Waiting for a text that isn't empty would stop at the first.
    Await([&] { return story.size() >= 6; });
    EXPECT_EQ(story, "yesyes") << "each page hears of it";
    EXPECT_EQ(rewards, 1);
    EXPECT_EQ(std::ranges::count_if(questions,
                                    [](const auto& one) { return one.path.contains("Receive"); }),
              1);
}

// When the user makes progress, the list is asked for, too.
TEST_F(TasksTest, WhatWasTakenStaysSoWhenAnOlderListComesLate) {
    const std::string list =
        R"({"code": "0", "task_list": [{"task_id": "a", "task_status": {0}}]})";
    Load(Kind::Daily, engine::Replace(list, "{0}", "1"));
    questions.clear();
    // The delay is for the first list only. The claim and the list after it are answered at once,
    // so the oldest answer comes last and says that the task can still be taken.
    delay = std::chrono::seconds(1);
    model->InitTasks(Kind::Daily, {}, true);
    Await([&] { return questions.size() == 1; });
    delay = {};
    // The empty entry takes the place of the question that is already under way. The claim gets
    // the second answer and the new list the third.
    answers = {"", R"({"code": "0"})", engine::Replace(list, "{0}", "2")};
    model->TakeTaskReward("a", Kind::Daily, {});
    AwaitAnswers();
    EXPECT_EQ(questions.size(), 3u);
    EXPECT_EQ(Ready(), 0);
}

// An older answer doesn't undo what was done, nor does the answer that has all lists.
TEST_F(TasksTest, AnOlderAnswerUndoesNothing) {
    const std::string
        list = R"([{"task_id": "a", "task_type": "9", "task_need_num": 1, "task_status": {0}}])",
        one = R"({"code": "0", "task_list": )" + list + "}",
        all = R"({"code": "0", "task": {"user_task": {"newer_reward": 1, "daily": )" + list + "}}}";
    auto like = [&] { model->UpdateTaskRate("9"); };
    auto take = [&] { model->TakeTaskReward("a", Kind::Daily, {}); };
    // Each case has a slow question, what the user does meanwhile, the task's status before and
    // after, and how many are ready then. Counting a like makes one task ready; taking it leaves
    // none.
    struct {
        // Only refers to the text, so the strings above must live as long as the table.
        const std::string& answer;
        Callback<> ask, act;
        const char *before, *after;
        int ready;
    } cases[] = {
        {one, [&] { model->InitTasks(Kind::Daily, {}, true); }, like, "0", "1", 1},
        {all, [&] { model->InitTaskBase({}); }, like, "0", "1", 1},
        {all, [&] { model->InitTaskBase({}); }, take, "1", "2", 0},
    };
    for (const auto& [answer, ask, act, before, after, ready] : cases) {
        Load(Kind::Daily, engine::Replace(one, "{0}", before));
        questions.clear();
        // The slow question is answered with the state from before, the act with a plain yes, and
        // the question that follows with the state after it.
        answers = {engine::Replace(answer, "{0}", before), R"({"code": "0"})",
                   engine::Replace(answer, "{0}", after)};
        delay = std::chrono::seconds(1);
        ask();
        Await([&] { return questions.size() == 1; });
        delay = {};
        act();
        AwaitAnswers();
        EXPECT_EQ(Ready(), ready) << answer << " after " << before;
    }
}

// The page asks for its list again while a claim is under way, and the answer still has the old
// status. Neither the button of a task nor the one for the whole day may come back through that.
TEST_F(TasksTest, TheOlderPagesListThatComesAnewOffersNothingTwice) {
    for (auto id : {EnumUIController::RoomGameRewardCtr, EnumUIController::CommonGetController,
                    EnumUIController::TaskController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    for (const char* status : {"1", "2"}) { // one task, and all of the day
        const std::string day = engine::Replace(
            R"({"code": "0", "task_list": [{"task_id": "a", "task_status": {0}}]})", "{0}", status);
        questions.clear();
        answers = {day};
        auto page = engine::BuildTemplate("UI/Task/UITask", At("UGUI/UILayerPop"));
        AwaitAnswers();
        // Looked up anew for each use, because a new list may bring other rows. Status 1 means a
        // task that can be taken; with status 2 all tasks are taken, and the day's own gift is
        // left.
        auto button = [&] {
            return *status == '1' ? Ref<Node>(&page->GetBelow<TaskRow>()->take->ThisNode())
                                  : page->FindDeep("mLinQuBtn");
        };
        questions.clear();
        answers = {R"({"code": "0"})", day};
        delay = std::chrono::milliseconds(500);
        Tap(button());
        Await([&] { return questions.size() == 1; });
        delay = {};
        // The news are empty, but they make the page ask for its list before the claim is
        // answered.
        Watcher::Dispatch(MessageTypes::UpdateTaskComplete, Json(), Json());
        AwaitAnswers();
        EXPECT_FALSE(button()->IsActive()) << status;
        DestroyNow(page);
        Watcher::Dispatch(MessageTypes::Close_CommonGet); // what it brought
    }
}

// Tasks a and c still wait when the final gift is asked for. They must be claimed before it, in
// this order: two claims, then the completion. Task b was taken already and needs none.
TEST_F(TasksTest, WhoTakesTheNewcomersGiftFirstLosesNothing) {
    Load(Kind::NewBe, R"({"code": "0", "task_list": [{"task_id": "a", "task_status": 1},
        {"task_id": "b", "task_status": 2}, {"task_id": "c", "task_status": 1}]})");
    questions.clear();
    answers = {R"({"code": "0"})"};
    bool isTaken = false;
    model->TakeFinalReward(TaskFunModel::RewardType::NewBeReward,
                           [&](bool taken) { isTaken = taken; });
    Await([&] { return isTaken; });
    ASSERT_GE(questions.size(), 3u);
    EXPECT_TRUE(questions[0].path.contains("taskNewerReceive"));
    EXPECT_TRUE(questions[1].path.contains("taskNewerReceive"));
    EXPECT_TRUE(questions[2].path.contains("taskNewerComplete"));
    EXPECT_EQ(Ready(), 0);
}

// While newer_reward is 0, the user sees the newcomers' list only, so a daily task that is ready
// doesn't count.
TEST_F(TasksTest, NewcomersHaveNoDotForTasksThatTheyDontSeeYet) {
    answers = {R"({"code": "0", "task": {"user_task": {"newer_reward": 0, "newer": []}}})"};
    model->InitTaskBase({});
    AwaitAnswers();
    Load(Kind::Daily, R"({"code": "0", "task_list": [{"task_id": "a", "task_status": 1}]})");
    EXPECT_EQ(Ready(), 0);
    // This answer has no daily tasks. The 1 comes from the list that was loaded before: it was
    // kept all the time and counts from now on.
    answers = {R"({"code": "0", "task": {"user_task": {"newer_reward": 1}}})"};
    model->InitTaskBase({});
    AwaitAnswers();
    EXPECT_EQ(Ready(), 1);
}

// The server counts entering a room, for instance.
TEST_F(TasksTest, NewcomersHaveADotForWhatTheServerCounts) {
    const std::string list = R"({"code": "0", "task": {"user_task": {"newer": [
        {"task_id": "a", "task_need_num": 1, "task_status": {0}}]}}})";
    answers = {engine::Replace(list, "{0}", "0"), engine::Replace(list, "{0}", "1")};
    model = Emvc::Inst()->ModelMgr()->GetModel(EnumGameModel::TaskFunModel).As<TaskFunModel>();
    model->InitTaskBase({});
    AwaitAnswers();
    EXPECT_EQ(Ready(), 0);
    // The news name no task, so the dot can only come from asking for the lists again, where task
    // a is now done.
    Watcher::Dispatch(MessageTypes::UpdateTaskComplete, Json::Object(), Json::Object());
    Await([&] { return Ready() == 1; });
}

// Another phone of the user has taken it, or the day is over.
TEST_F(TasksTest, NobodyHasADotForATaskThatIsGone) {
    const std::string base = R"({"code": "0", "task": {"user_task": )";
    // Each list takes the place of the one before, and so does its count: a waits, b doesn't, b
    // does, and then c is there instead of b, which must take its dot along.
    const std::pair<const char*, int> lists[] = {
        {R"({"newer": [{"task_id": "a", "task_status": 1}]})", 1},
        {R"({"newer_reward": 1, "daily": [{"task_id": "b"}]})", 0},
        {R"({"newer_reward": 1, "daily": [{"task_id": "b", "task_status": 1}]})", 1},
        {R"({"newer_reward": 1, "daily": [{"task_id": "c"}]})", 0}};
    for (const auto& [list, ready] : lists) {
        answers = {base + list + "}}"};
        model->InitTaskBase({});
        AwaitAnswers();
        EXPECT_EQ(Ready(), ready) << list;
    }
    // The same for a list that is asked for alone: d waits, and then e has replaced it.
    Load(Kind::Daily, R"({"code": "0", "task_list": [{"task_id": "d", "task_status": 1}]})");
    EXPECT_EQ(Ready(), 1);
    Load(Kind::Daily, R"({"code": "0", "task_list": [{"task_id": "e"}]})");
    EXPECT_EQ(Ready(), 0);
}

TEST_F(TasksTest, WhatABannerBringsIsCountedAlsoWhenItsAnswerIsLost) {
    for (auto id : {EnumUIController::HomeController, EnumUIController::MyMessNewsFeedController,
                    EnumUIController::RoomGameRewardCtr, EnumUIController::CommonGetController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // After a lost answer and a refusal, the banner's claim looks at the account, which has the
    // money. So nothing needs to be said.
    answers = {"-", R"({"code": "7"})", R"({"code": "0", "user_info": {"jb": 80, "zs": 10}})"};
    MyMessNewsFeedController::NewsFeed_TaskReceive(MyMessNewsFeedController::Daily, "a");
    Await([&] { return MainAccountData::Instance()->userBase->jb == 80; });

    bool isSaid = false;
    Watcher::On(WebManager::Says, [&](float, const std::string&) { isSaid = true; });
    // This time the first answer is a refusal. No earlier claim could have counted, so the user
    // must be told.
    answers = {R"({"code": "7"})"};
    MyMessNewsFeedController::NewsFeed_TaskReceive(MyMessNewsFeedController::Daily, "a");
    Await([&] { return isSaid; });
}

// The server tells what changes, but not what waited already when the user signed in.
TEST_F(TasksTest, TheOlderPageHasDotsForWhatCanBeTaken) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::TaskController,
                                                 "TaskController");
    Emvc::Inst()->ModelMgr()->GetModel(EnumGameModel::TaskFunModel);
    const std::string list =
        R"({"code": "0", "task_list": [{"task_id": "a", "task_status": {0}}]})";
    // In the first round a task waits and both tabs need a dot. The second shows that the dots
    // aren't simply left on.
    for (const char* status : {"1", "0"}) {
        answers = {engine::Replace(list, "{0}", status)};
        auto page = engine::BuildTemplate("UI/Task/UITask", At("UGUI/UILayerPop"));
        AwaitAnswers();
        for (const char* tab : {"Top/Tabs/Days/Dot", "Top/Tabs/Long/Dot"})
            EXPECT_EQ(page->Find(tab)->IsActive(), *status == '1') << tab;
        DestroyNow(page);
    }
}

// News have a count for each task id. They may come before the lists, name unknown tasks or be an
// array, and none of that may do harm. A count of 9 stops at the need of 3 and makes a ready, but
// b, which was taken, isn't made ready again.
TEST_F(TasksTest, NewsOfTheOlderListsNeverGiveBackWhatWasTaken) {
    auto older = Create<TaskDataModel>();
    older->UpdateDaily(Json::Object({{"a", 1}})); // before the lists came
    older->mTaskDailyData = FromJson<TaskDailyData>(Json::Parse(R"({"task_list": [
        {"task_id": "a", "task_need_num": 3}, {"task_id": "b", "task_need_num": 1, "task_status": 2}]})")
                                                        .value());
    older->UpdateDaily(Json::Object({{"a", 9}, {"b", 1}, {"c", 1}}));
    older->UpdateDaily(Json::Array());
    EXPECT_EQ(older->mTaskDailyData->task_list[0]->task_finish_num, 3);
    EXPECT_EQ(older->mTaskDailyData->task_list[0]->task_status, Status::Done);
    EXPECT_EQ(older->mTaskDailyData->task_list[1]->task_status, Status::Taken);
}

// Somebody follows the user, for instance.
TEST_F(TasksTest, WhatOthersDoShowsOnBothPagesWhileTheyAreOpen) {
    for (auto id : {EnumUIController::TaskFunController, EnumUIController::TaskController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // Type 49 is in both lists, but the news sent below are about the long ones. There c has it,
    // with 3 of 5, while b has type 20 and must stay at 0.
    const std::string days = R"({"code": "0", "task_list": [
        {"task_id": "a", "task_type_id": "49", "task_need_num": 3}]})",
                      steps = R"({"code": "0", "task_list": [
        [{"task_id": "b", "task_type_id": "20", "task_need_num": 5}],
        [{"task_id": "c", "task_type_id": "49", "task_need_num": 5, "task_finish_num": 3}]]})";
    auto textOf = [](const Ref<Node>& row) {
        auto take = row->Get<TaskRow>()->take;
        return row->FindDeep("Progress")->Get<engine::Label>()->Text() +
               (take->ThisNode().IsActive() ? "!" : "");
    };
    // The number is the new count itself, not something to add. The second round goes from 5 back
    // to 4 and has to show "4/5".
    auto tell = [](int count) {
        Watcher::Dispatch(MessageTypes::UpdateTaskComplete, Json::Array(),
                          Json::Object({{"49", count}}));
    };
    answers = {R"({"code": "0", "task": {"user_task": {"newer_reward": 1}}})", days, steps};
    SendMessage(GameCustomEvent::ON_OPEN_TASK);
    AwaitAnswers();
    Tap("btn_grow");
    AwaitAnswers();
    answers = {days, steps};
    auto older = engine::BuildTemplate("UI/Task/UITask", At("UGUI/UILayerPop"));
    AwaitAnswers();
    older->Get<UITask>()->ShowChengJiu(true);
    AwaitAnswers();
    for (const auto& rows :
         {Node::FindInWorld("node_items"), older->FindDeep("Long")->FindDeep("Rows")}) {
        // Keeps hold of b's row, since the check below fails if the row was destroyed and built
        // anew. Child 0 is the template, 1 is b and 2 is c.
        const auto other = rows->Child(1);
        tell(4);
        EXPECT_EQ(textOf(rows->Child(2)), "4/5");
        EXPECT_TRUE(other) << "a finger on its button is lost";
        tell(5);
        // A list that is laid out anew has ready tasks on top. News that come while it shows must
        // leave c in its place.
        EXPECT_EQ(textOf(rows->Child(2)), "5/5!") << "it stays under the finger";
        EXPECT_EQ(textOf(rows->Child(1)), "0/5");
    }
}

// Task a shows with its button when another page makes the model ask again. The page has to follow
// and show b and c.
TEST_F(TasksTest, ANewListTakesThePlaceOfTheOneThatShows) {
    auto id = EnumUIController::TaskFunController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {R"({"code": "0", "task": {"user_task": {"newer_reward": 1}}})",
               R"({"code": "0", "task_list": [{"task_id": "a", "task_status": 1}]})"};
    SendMessage(GameCustomEvent::ON_OPEN_TASK);
    AwaitAnswers();
    questions.clear();
    answers = {R"({"code": "0", "task_list": [{"task_id": "b", "task_need_num": 3},
                                              {"task_id": "c", "task_need_num": 3}]})",
               R"({"code": "0", "task_list": []})"};
    TaskFunModel::CountRewards(); // another page asks
    AwaitAnswers();
    const auto rows = Node::FindInWorld("node_items");
    ASSERT_EQ(rows->ChildCount(), 3); // the first is the template of the others
    // In this place was a, which could be taken. Its button must not be left over for b.
    EXPECT_FALSE(rows->Child(1)->Get<TaskRow>()->take->ThisNode().IsActive());
}

// Some servers send one way for both pages, others the number of a tab.
TEST_F(TasksTest, TheOlderPagesButtonsLeadToTheSamePlaces) {
    for (auto id : {EnumUIController::TaskFunController, EnumUIController::TaskController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    int opened = -1;
    // Listens in place of a home page and notes which tab it would open; -1 means that none was
    // asked for.
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::OPEN_HOME_VIEW,
        brask::uikit::DataListener([&](const Any& tab) { opened = tab.As<int>(); }));
    const std::tuple<TaskJumpType, const char*, int> ways[] = {
        {TaskJumpType::UGC_FaBuChangJing, "enterother|ugc", int(HomeTab::buildcenter)},
        {TaskJumpType::UGC_FaBuChangJing, "2", int(HomeTab::buildcenter)},
        {TaskJumpType::UGC_FaBuChangJing, "", -1},
        {TaskJumpType::DoangTai_HuoDeDianZan, "enterother|dongtai", int(HomeTab::dongtai)},
        {TaskJumpType::LangRenSha, "enterother|zhuye", int(HomeTab::home)}};
    for (auto [type, way, tab] : ways) {
        SendMessage(GameCustomEvent::ON_OPEN_TASK); // the user came from the page with the tasks
        SendMessage(GameCustomEvent::Task_Scene_Jump, Create<TaskJumpData>(type, way));
        // Reading also sets it back to -1, so a way that leads nowhere can't pass with the tab of
        // the one before.
        EXPECT_EQ(std::exchange(opened, -1), tab) << EnumName(type) << way;
        Run(0.1);
        EXPECT_FALSE(Node::FindInWorld("ComplexTaskView")) << "it lies over it";
    }
}

TEST_F(TasksTest, TheOlderPagesButtonsLeadOutOfARoomFirst) {
    for (auto id : {EnumUIController::HomeController, EnumUIController::TaskController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    Whereabouts::Register([]() -> Ref<Whereabouts> { return *room; });
    *room = Create<Node>("Room")->Add<Room>();
    // The way that stays in the room must come first, as nothing sets isLeft back. Going home has
    // to leave the room.
    for (auto [type, leaves] : {std::pair(TaskJumpType::ChongZhi_ChongZhi, false),
                                {TaskJumpType::UserHome_HuiJia, true}}) {
        SendMessage(GameCustomEvent::Task_Scene_Jump, Create<TaskJumpData>(type, "enterhome"));
        EXPECT_EQ((*room)->isLeft, leaves) << EnumName(type);
    }
}

// Ready tasks (1) come first, then open ones (0), then those that were taken (2). With
// LatestFirst, the ready and the taken ones are turned round, so b, d becomes d, b and c, f
// becomes f, c. The open ones keep their order: a, e.
TEST_F(TasksTest, WhatCanBeTakenComesFirst) {
    const List<std::string> rows = {"a0", "b1", "c2", "d1", "e0", "f2"};
    auto sort = [&](DoneRows done) {
        std::string all;
        // The second letter is the status as a digit.
        auto statusOf = [](const std::string& row) { return Status(row[1] - '0'); };
        for (const std::string& row : ReadyFirst(rows, statusOf, done))
            all += row[0];
        return all;
    };
    EXPECT_EQ(sort(DoneRows::InOrder), "bdaecf");
    EXPECT_EQ(sort(DoneRows::LatestFirst), "dbaefc");
}

TEST_F(TasksTest, AClaimGoesWhereItsTaskIsFrom) {
    auto claim = engine::BuildTemplate("Tasks/Claim", At("UGUI/UILayerPop"));
    const auto button = claim->FindDeep("Take");
    int taken = 0;
    auto show = [&](int type) {
        claim->Get<UITaskList_ChengJiupPop>()->OnShow(type, "t", 0, 30, [&] { ++taken; });
        Run(0.1);
    };
    // No list belongs to type 4, so the tap may ask nothing. If it did, the first round below
    // wouldn't find the questions empty and would skip its refusal.
    show(4);
    Tap(button);
    answers = {R"({"code": "7"})", R"({"code": "0"})"};
    for (const char* path : {"taskDailyReceive", "achievementReceive", "taskBeginReceive"}) {
        const int before = taken;
        // The count of claims so far also gives the next type: 1, 2 and 3, in the order of the
        // paths.
        show(before + 1);
        const bool isRefused = questions.empty();
        // Two taps with no time in between must count as one claim, or the count would run ahead
        // of the types.
        engine::Touch::Tap(button);
        engine::Touch::Tap(button);
        if (isRefused) {
            Await([&] { return !questions.empty() && !IsBusy(); });
            EXPECT_TRUE(claim->IsActive()) << "one can try again";
            Tap(button);
        }
        Await([&] { return taken == before + 1; });
        EXPECT_TRUE(std::ranges::any_of(questions, [&](const auto& question) {
            return question.path.contains(path);
        })) << path;
        EXPECT_FALSE(claim->IsActive());
    }
}

// Showing the page asks once, and a refusal shows its own notice instead of the rows. Again asks
// each time, even when the list is there, and must not add its rows to the old ones. Hiding and
// showing the page later asks nothing.
TEST_F(TasksTest, OtherPagesAskEachTime) {
    answers = {R"({"code": "7"})", R"({"code": "0", "task_list": [{"task_id": "a"}]})"};
    auto page = engine::BuildTemplate("Tasks/Achievements", At("UGUI/UILayerPop"));
    auto list = page->Get<UITaskList_ChengJiuOne>();
    list->onShow(true);
    Await([&] { return page->FindDeep("Failed")->IsActive(); });
    EXPECT_FALSE(page->FindDeep("Rows")->IsActive()) << "an empty card";
    for (std::size_t asked : {2, 3}) {
        list->Again();
        Await([&] { return questions.size() == asked && !IsBusy(); });
        EXPECT_EQ(page->FindDeep("Rows")->ChildCount(), 2) << "the template and a task";
        EXPECT_TRUE(page->FindDeep("Rows")->IsActive());
    }
    list->onShow(false);
    list->onShow(true);
    EXPECT_EQ(questions.size(), 3u);
}

TEST_F(TasksTest, TheOlderPagesGiftShowsAlsoWhenItsAnswerIsLost) {
    for (auto id : {EnumUIController::RoomGameRewardCtr, EnumUIController::CommonGetController,
                    EnumUIController::TaskController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // Task a was taken, and the other one has status 3. It must not keep the day's gift from being
    // offered.
    answers = {R"({"code": "0", "daily_award_jb": 30,
                   "task_list": [{"task_id": "a", "task_status": 2},
                                 {"task_id": "unseen", "task_status": 3}]})"};
    auto page = engine::BuildTemplate("UI/Task/UITask", At("UGUI/UILayerPop"));
    AwaitAnswers();
    questions.clear();
    // The claim is lost, its repetition refused, and then the account has 80: the old 50 and the
    // gift of 30. No answer to the claim brought the gift, yet its page must open.
    answers = {"-", R"({"code": "7"})", R"({"code": "0", "user_info": {"jb": 80, "zs": 10}})"};
    Tap(page->FindDeep("mLinQuBtn"));
    Await([] { return MainAccountData::Instance()->userBase->jb == 80; });
    EXPECT_TRUE(Node::FindInWorld("UICommonGet"));
}

// Another tab's list still shows until its own has come.
TEST_F(TasksTest, ARewardIsAskedForWhereItsTaskIsFrom) {
    auto id = EnumUIController::TaskFunController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {R"({"code": "0", "task": {"user_task": {"newer_reward": 1}}})",
               R"({"code": "0", "task_list": [{"task_id": "a", "task_status": 1}]})"};
    SendMessage(GameCustomEvent::ON_OPEN_TASK);
    AwaitAnswers();
    // From here on no answer arrives, so the new tab is chosen while task a of the daily list
    // still shows. Its claim has to go to the daily address, not to that of the tab.
    holds = true;
    Tap("btn_grow");
    Tap(&Node::FindInWorld("node_items")->Child(1)->Get<TaskRow>()->take->ThisNode());
    // Two questions came from opening the page, one from the tab and one from the claim.
    Await([&] { return questions.size() == 4; }); // the last two come in any order
    EXPECT_TRUE(std::ranges::any_of(questions, [](const auto& question) {
        return question.path.contains(PROTOCOLS::task_taskDailyReceive);
    }));
    // The answers are let through before the test ends, so that none is still under way.
    holds = false;
    AwaitAnswers();
}

TEST_F(TasksTest, TheGiftsCardStaysOnThePageHoweverManyTasksThereAre) {
    auto id = EnumUIController::TaskFunController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    // The card with the gift must stay as wide as the one with the rows, even when these are far
    // more than fit. The page is closed after each round, so each number is laid out from the
    // start.
    for (int count : {11, 12, 40}) {
        Json tasks = Json::Array();
        for (int i = 0; i < count; ++i)
            tasks.Append(Json::Object({{"task_id", ToText(i)}}));
        answers = {Json::Object({{"code", "0"},
                                 {"final_reward", Json::Object({{"reward_jb", 30}})},
                                 {"task_list", tasks}})
                       .Write()};
        SendMessage(GameCustomEvent::ON_OPEN_TASK);
        AwaitAnswers();
        auto widthOf = [](const char* card) {
            return Node::FindInWorld(card)->Rectangle().Area().width;
        };
        EXPECT_EQ(widthOf("node_rewardplane"), widthOf("node_items")) << count;
        SendMessage(GameCustomEvent::ON_HIDE_TASK, true);
        Run(0.1);
    }
}

TEST_F(TasksTest, WhatIsTakenMeanwhileLeavesNoEmptyPage) {
    auto id = EnumUIController::TaskFunController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {R"({"code": "0", "task": {"user_task": {"newer_reward": 1}}})",
               R"({"code": "0", "task_list": [{"task_id": "a", "task_status": 1}]})"};
    SendMessage(GameCustomEvent::ON_OPEN_TASK);
    AwaitAnswers();
    const auto rows = Node::FindInWorld("node_items");
    questions.clear();
    const std::string next = R"({"code": "0", "task_list": [{"task_id": "b"}]})";
    // In the order of the questions: the other tab's list, which is slow, then the claim, and then
    // the list that is asked for after it.
    answers = {next, R"({"code": "0"})", next};
    delay = std::chrono::seconds(1);
    Tap("btn_grow");
    Await([&] { return questions.size() == 1; });
    delay = {};
    auto tasks = Emvc::Inst()->ModelMgr()->GetModel(EnumGameModel::TaskFunModel).As<TaskFunModel>();
    Tap(&rows->Child(1)->Get<TaskRow>()->take->ThisNode());
    // The moment that matters: a is taken, and the list of the chosen tab may still be on its way.
    // The page must go on showing its rows instead of nothing.
    Await([&] { return tasks->GetTask("a")->task_status == Status::Taken; });
    EXPECT_TRUE(rows->IsActive());
    AwaitAnswers();
    EXPECT_TRUE(rows->IsActive());
    // This row now belongs to b. If it was used before for a, it must not go on waiting for that
    // claim.
    EXPECT_FALSE(rows->Child(1)->Get<TaskRow>()->take->IsBusy());
}

TEST_F(TasksTest, ARewardComesAlsoWhenItsPageHasClosed) {
    for (auto id : {EnumUIController::RoomGameRewardCtr, EnumUIController::CommonGetController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {R"({"code": "0", "task_list": [{"task_id": "a", "task_status": 1,
                                               "task_reward_jb": 30}]})"};
    auto page = engine::BuildTemplate("Tasks/Achievements", At("UGUI/UILayerPop"));
    page->Get<UITaskList_ChengJiuOne>()->onShow(true);
    AwaitAnswers();
    int fewer = 0;
    auto count = [&](const int&, const int& achievements) { fewer += achievements; };
    // Kept under a name, because the same callback is needed again to take it off. It refers to a
    // local count and must be gone before that is.
    const Callback<int, int> counts = count;
    Watcher::On(MessageTypes::Task_Update_num_reduce, counts);
    answers = {R"({"code": "0"})"};
    // The page is destroyed between the tap and the answer. What follows the answer, the lower
    // count and the page with the reward, must not depend on it.
    holds = true;
    Tap(&page->FindDeep("Rows")->Child(1)->Get<TaskRow>()->take->ThisNode());
    Destroy(page);
    Run(0.1);
    holds = false;
    AwaitAnswers();
    Watcher::Off(MessageTypes::Task_Update_num_reduce, counts);
    EXPECT_EQ(fewer, 1) << "a red dot for nothing";
    EXPECT_TRUE(Node::FindInWorld("UICommonGet"));
}

TEST_F(TasksTest, ARefusedRewardIsSaid) {
    int said = 0;
    Watcher::On(WebManager::Says, [&](float, const std::string&) { ++said; });
    // Has the overview and a list in one answer, because three pages ask and the same text has to
    // serve whichever question comes first.
    const std::string waits = R"({"code": "0", "task": {"user_task": {"newer_reward": 1}},
                                  "task_list": [{"task_id": "a", "task_status": 1}]})";
    auto id = EnumUIController::TaskFunController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {waits};
    SendMessage(GameCustomEvent::ON_OPEN_TASK);
    auto older = engine::BuildTemplate("Tasks/Achievements", At("UGUI/UILayerPop"));
    older->Get<UITaskList_ChengJiuOne>()->onShow(true);
    auto home = engine::BuildTemplate("UI/UserHomeTask/UIUserHomeTask", At("UGUI/UILayerPop"));
    home->Get<UIBeginnerTask>()->ShowAllList(BeginnerTaskType::TaskList);
    AwaitAnswers();
    for (const auto& rows :
         {Node::FindInWorld("node_items"), older->FindDeep("Rows"), home->FindDeep("Rows")}) {
        // Counted for each page by itself: 0 would mean that a page keeps silent, and 2 that the
        // refusal is told twice.
        said = 0;
        questions.clear();
        answers = {R"({"code": "7"})", waits};
        // Clicks the button itself rather than its place on the screen, since three pages are open
        // in the same round and one may cover another.
        rows->Child(1)->Get<TaskRow>()->take->Click();
        AwaitAnswers();
        EXPECT_EQ(said, 1) << rows->Name();
    }
}

// The user's pet doesn't come along to where they furnish.
TEST_F(TasksTest, AtHomeThePetCountsThatTheUserHasInRooms) {
    auto tasks = HomeTaskList(At("UGUI/UILayerSys"));
    answers = {R"({"code": "0", "task_list": [
        {"task_id": "1", "task_type_id": "151", "task_need_num": 1}]})"};
    // Set before the form opens, because opening it is what leads to the report. The first
    // question is for the list, and the second must report type 151, though no pet was placed in
    // the home.
    MainAccountData::Instance()->userBase->pets_id = "dog";
    tasks->OpenForm();
    Await([&] { return questions.size() > 1; });
    EXPECT_TRUE(questions[1].body.contains("task_type=151")) << questions[1].body;
    AwaitAnswers();
}
