/*
 * Keeps the tasks by id, counts what the user does towards them, and takes their rewards. Lists
 * from the server and pushed progress are merged into the same records, and after each such change
 * the number of rewards that wait is published under Ready. An answer that was on its way while
 * something changed here would undo that change, so changes_ is moved on with every local change
 * and stale lists are asked for again. Records stay known after their list has gone; listOf_ tells
 * which of them still count.
 */
#include "tasks/TaskFunModel.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "tasks/TaskFunController.h"
#include "tasks/TaskModelData.h"
#include "tasks/reward/ShowReward.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

#include <algorithm>

DESCRIBE(TaskFunModel, brask::uikit::BaseModel)

using Kind = TaskFunModel::TaskFunType;
using Status = TaskMsg::Status;

// Its value is 0, which none of the named kinds has: they are 1, 2 and 99.
constexpr Kind Gone{}; // the kind of tasks that are in no list now

static Ref<TaskFunModel> Known() {
    auto models = brask::uikit::Emvc::Inst()->ModelMgr();
    return models->GetModel(EnumGameModel::TaskFunModel).As<TaskFunModel>();
}

// -- What the user did -----------------------------------------------------------------------------------------------

void TaskFunModel::Count(const std::string& kind, const std::string& property) {
    if (auto tasks = Known())
        tasks->UpdateTaskRate(kind, property);
}

// The server counts for itself, and for lists that this model doesn't know.
void TaskFunModel::UpdateTaskRate(const std::string& kind, const std::string& property) {
    // Comes first, so that a list asked for before this deed is found stale and can't set the
    // count back.
    changes_.Next();
    // A scene counts for one task at most, and only if its property is listed; other deeds count
    // for all tasks of their type.
    if (kind == TaskFunID::PlayScene)
        CheckISHaveType(kind, property);
    else
        TaskRateUpOne(kind);
    CountReady();
    if (!OwnId().empty())
        TaskFunController::SyncReferRate(kind, 1, property);
}

void TaskFunModel::TaskRateUpOne(const std::string& kind) {
    // Tasks that are Gone go on counting as well, which doesn't show in Ready, as CountReady
    // leaves them out.
    for (const auto& [id, task] : Id2Data)
        if (task->task_type == kind)
            task->CountOne();
}

// Counts for the first task that asks for this very thing.
void TaskFunModel::CheckISHaveType(const std::string& kind, const std::string& property) {
    for (const auto& [id, task] : Id2Data)
        if (listOf_[id] != Gone && task->task_type == kind &&
            task->type_prop.Contains(Text(property)))
            return task->CountOne();
}

void TaskFunModel::OnProgress(const Json& daily, const Json& steps) {
    auto tasks = Known();
    if (!tasks)
        return;
    tasks->changes_.Next();
    for (const auto& [id, task] : tasks->Id2Data) {
        const Kind type = tasks->listOf_[id];
        // The day's tasks are looked up by their own id, long ones by the id their steps share, so
        // one number moves all steps of a chain. With 7 reported, a step that needs 5 gets 5 and
        // is Done, while one that needs 10 gets 7 and stays Open. Newcomers' tasks get null here
        // and are skipped.
        const Json& count = type == Kind::Daily  ? daily[id]
                            : type == Kind::Grow ? steps[task->task_type_id]
                                                 : Json();
        if (!count.IsNull())
            SetTaskCount(*task, count.AsInt());
    }
    tasks->CountReady();
    if (tasks->isKnown_ && !tasks->IsTakeNew) // newcomers' tasks have to be asked for
        tasks->InitTaskBase({});
}

// -- The lists -------------------------------------------------------------------------------------------------------

void TaskFunModel::InitTaskBase(const Callback<bool>& came) {
    // The mark is taken when the question goes out. If a deed is counted before the answer comes,
    // the answer is dropped and the question put again with a new mark. A refusal isn't tried
    // again: `came` hears false and what is known stays.
    auto take = [=, this, isNewest = changes_.StillWanted()](const Json& reply) {
        if (!reply.IsNull() && !isNewest())
            return InitTaskBase(came);
        if (!reply.IsNull())
            TaskBaseSet(reply["task"]["user_task"]);
        came(!reply.IsNull());
    };
    TaskFunController::SyncGetAllBaseTask({this, take});
}

void TaskFunModel::TaskBaseSet(const Json& tasks) {
    isKnown_ = true;
    IsTakeNew = tasks["newer_reward"].AsInt() == 1;
    // Exactly one side is taken over. With newer_reward 1 the newcomers' list is skipped and the
    // other two are added; with any other value only the newcomers' list is.
    for (auto [list, type] :
         {std::pair("newer", Kind::NewBe), {"daily", Kind::Daily}, {"achievement", Kind::Grow}})
        if ((type == Kind::NewBe) != IsTakeNew && tasks[list].IsArray())
            AddList(type, tasks[list]);
    // A null list brings no tasks, but AddList still marks the newcomers' old ones as Gone, so
    // they stop counting.
    if (IsTakeNew) // newcomers' gift is taken, maybe on another phone
        AddList(Kind::NewBe, Json());
    CountReady();
}

// Newcomers see their own list only, also when banners have told of others.
void TaskFunModel::CountReady() {
    // Until the first base answer is there nobody is held to be a newcomer, and tasks of every
    // list count.
    const bool isNew = isKnown_ && !IsTakeNew;
    UpdateData(Ready, int(std::ranges::count_if(Id2Data, [&](const auto& task) {
                   const Kind list = listOf_[task.first];
                   return task.second->task_status == Status::Done &&
                          (isNew ? list == Kind::NewBe : list != Gone);
               })));
}

// Yesterday's tasks, say, can't be taken any more.
TaskFunModel::Tasks TaskFunModel::AddList(Kind type, const Json& list) {
    // All tasks of this kind are dropped first and those in the new list are put back below; the
    // other way round the new ones would be Gone too. Their records stay in Id2Data, so GetTask
    // still finds a task whose reward is being taken.
    for (const auto& [id, task] : Id2Data)
        if (listOf_[id] == type)
            listOf_[id] = Gone;
    auto tasks = SharedCall::Rows<TaskMsg>(list);
    for (const auto& task : tasks)
        AddTaskData(task, type);
    return tasks;
}

// What a report has to be about is told once.
void TaskFunModel::AddTaskData(const Shared<TaskMsg>& task, Kind type) {
    listOf_[task->task_id] = type;
    // The new record replaces the old one, so a pointer held from before no longer shows the
    // current state. Code that waits for an answer has to look the task up again by its id.
    auto& kept = Id2Data[task->task_id];
    if (kept)
        task->type_prop = kept->type_prop;
    kept = task;
}

// Long ones may come as chains of steps.
static Json Flat(const Json& tasks) {
    // Makes one flat list in the same order: from a, [b, c], d come a, b, c, d. Only one level of
    // nesting is opened.
    Json all = Json::Array();
    for (const Json& task : tasks.Items())
        if (task.IsArray())
            for (const Json& step : task.Items())
                all.Append(step);
        else
            all.Append(task);
    return all;
}

void TaskFunModel::InitTasks(Kind type, const Callback<bool>& came, bool again) {
    auto take = [=, this, isNewest = changes_.StillWanted()](const Json& reply) {
        if (reply.IsNull())
            return came(false);
        if (!isNewest()) // a task changed since: the answer is older
            return InitTasks(type, came, true);
        // Set even when no task follows, so that an empty list counts as known and isn't asked for
        // again each time.
        lists_[int(type)] = List<Text>::Empty();
        for (const auto& task : AddList(type, Flat(reply["task_list"])))
            lists_[int(type)].push_back(task->task_id);
        if (type == Kind::Daily)
            IsTakeDaily = reply["daily_reward"].AsInt() == 1;
        // TotalReward is filled by the list's kind but read by RewardType; this works because both
        // enums use 1 for newcomers and 2 for the day. An answer without a reward leaves the
        // earlier one in place.
        if (type != Kind::Grow)
            if (auto reward = engine::FromJson<RewardData>(reply["final_reward"]))
                TotalReward[int(type)] = reward;
        CountReady();
        came(true);
    };
    // A known list is answered at once, before this method returns; callers have to be ready for
    // that.
    if (!again && lists_.contains(int(type)))
        return came(true);
    TaskFunController::SyncGetTasks(type, {this, take});
}

void TaskFunModel::CountRewards() {
    auto tasks = Known();
    if (!tasks)
        return;
    auto waiting = [tasks](Kind type) {
        auto isDone = [](const auto& task) { return task->task_status == Status::Done; };
        return int(std::ranges::count_if(tasks->GetTasks(type), isDone));
    };
    // Whether the lists came is ignored: after a refusal the numbers are those of the list known
    // before, or 0 if there was none.
    auto tell = [waiting](bool) {
        *TaskModelData::UITaskItem_RiChang = waiting(Kind::Daily);
        *TaskModelData::UITaskItem_ChengJiu = waiting(Kind::Grow);
        Watcher::Dispatch(MessageTypes::Task_Update_num, int(*TaskModelData::UITaskItem_RiChang),
                          int(*TaskModelData::UITaskItem_ChengJiu));
    };
    // The long list is asked for only after the day's has been answered, so the numbers are told
    // once, with both lists in.
    auto askOn = [=](bool) { tasks->InitTasks(Kind::Grow, {tasks, tell}, true); };
    tasks->InitTasks(Kind::Daily, {tasks, askOn}, true);
}

// Drops only the order of the lists. The tasks and their counts stay, so Ready doesn't fall while
// the lists are fetched again.
void TaskFunModel::ForgetLists() { lists_.clear(); }

TaskFunModel::Tasks TaskFunModel::GetTasks(Kind type) const {
    auto tasks = Tasks::Empty();
    // Looks the list up without adding it, since a mere entry in lists_ would make InitTasks take
    // it for known.
    if (auto list = lists_.find(int(type)); list != lists_.end())
        for (const auto& id : list->second)
            tasks.push_back(GetTask(id));
    return tasks;
}

Shared<TaskMsg> TaskFunModel::GetTask(const std::string& taskId) const {
    auto found = Id2Data.find(taskId);
    return found == Id2Data.end() ? nullptr : found->second;
}

// -- What they bring -------------------------------------------------------------------------------------------------

Kind TaskFunModel::ListOf(RewardType type) { return Kind(int(type)); }

Shared<RewardData> TaskFunModel::GetFinalReward(RewardType type) const {
    auto found = TotalReward.find(int(type));
    return found == TotalReward.end() ? nullptr : found->second;
}

bool TaskFunModel::IsFinalTaken(RewardType type) const {
    // Anything but DailyReward, None included, is answered from the newcomers' flag.
    return type == RewardType::DailyReward ? IsTakeDaily : IsTakeNew;
}

float TaskFunModel::GetFinalRewardRate(RewardType type) const {
    auto tasks = GetTasks(ListOf(type));
    // Done and Taken both count as finished. Of four tasks with one Open, two Done and one Taken
    // the rate is 3 / 4 = 0.75; an empty list gives 0 instead of dividing by zero.
    auto done = std::ranges::count_if(
        tasks, [](const auto& task) { return task->task_status != Status::Open; });
    return tasks.empty() ? 0 : float(done) / float(tasks.size());
}

void TaskFunModel::TakeTaskReward(const std::string& taskId, Kind type, const Callback<bool>& act) {
    auto task = GetTask(taskId);
    // Answered without asking the server, so a second tap on a taken task ends here.
    if (!task || task->task_status != Status::Done)
        return act(false);
    auto taken = [=, this](const Json& reply) {
        changes_.Next();
        ShowReward(reply, task->task_reward);
        // Looked up anew, since a list that came in the meantime may have put another record in
        // place of `task`.
        GetTask(taskId)->task_status = Status::Taken;
        if (reply["code"].AsText() != "0") // taken before, or refused: the list tells
            InitTasks(type, {}, true);
        Watcher::Dispatch(MessageTypes::Task_Update_num_reduce, int(type == Kind::Daily),
                          int(type == Kind::Grow)); // the older page's dots
        CountReady();
        act(true);
    };
    auto refused = [=, this](const Json& refusal) {
        changes_.Next();
        SharedCall::SayRefused(refusal);
        // The list is fetched first and then decides: if it says Taken, `act` hears true in spite
        // of the refusal.
        auto tell = [=, this](bool) { act(GetTask(taskId)->task_status == Status::Taken); };
        InitTasks(type, {this, tell}, true);
    };
    TaskFunController::SyncTaskFinish(taskId, type, {this, taken}, {this, refused});
}

void TaskFunModel::NoteTaken(const std::string& taskId) {
    auto tasks = Known();
    auto task = tasks ? tasks->GetTask(taskId) : nullptr;
    if (!task)
        return;
    // Nothing is sent from here; lists on their way are made stale, as they may still call this
    // task Done.
    tasks->changes_.Next();
    task->task_status = Status::Taken;
    tasks->CountReady();
}

// Newcomers' list goes with its gift: what it still brings comes first.
void TaskFunModel::TakeRest(RewardType type, const Callback<bool>& then) {
    // Starts at 1 for this method itself. With two Done tasks it goes up to 3, and the last line
    // and the two answers bring it to 0. Without that 1, a task answered at once would bring it to
    // 0 while others were still to be asked, and `then` would run too early.
    auto left = std::make_shared<int>(1);
    auto isAll = std::make_shared<bool>(true);
    auto answered = [=](bool taken) {
        *isAll &= taken;
        if (--*left == 0)
            then(*isAll);
    };
    if (type == RewardType::NewBeReward)
        for (const auto& task : GetTasks(Kind::NewBe))
            if (task->task_status == Status::Done) {
                // Raised before the call, because TakeTaskReward may answer before it returns.
                ++*left;
                TakeTaskReward(task->task_id, Kind::NewBe, answered);
            }
    // Gives back the 1 from the start; with nothing left to take, `then` is called right here with
    // true.
    answered(true);
}

void TaskFunModel::TakeFinalReward(RewardType type, const Callback<bool>& act) {
    if (IsFinalTaken(type))
        return act(false);
    const bool isNewBe = type == RewardType::NewBeReward;
    auto taken = [=, this](const Json& reply) {
        changes_.Next();
        // Shown before the lists are asked for again, since a new day's list can bring another
        // final reward.
        ShowReward(reply, GetFinalReward(type));
        (isNewBe ? IsTakeNew : IsTakeDaily) = true;
        if (isNewBe)
            InitTaskBase({}); // newcomers' tasks are over: asks for the day's
        else if (reply["code"].AsText() != "0")
            InitTasks(ListOf(type), {}, true);
        CountReady();
        act(true);
    };
    auto refused = [=, this](const Json& refusal) {
        changes_.Next();
        SharedCall::SayRefused(refusal);
        // Both ways renew the flag that IsFinalTaken reads, so `act` hears what the server holds
        // after the refusal.
        const Callback<bool> lookAgain{this, [=, this](bool) { act(IsFinalTaken(type)); }};
        isNewBe ? InitTaskBase(lookAgain) : InitTasks(ListOf(type), lookAgain, true);
    };
    auto takeGift = [=, this](bool isAll) {
        // One task's reward that couldn't be had stops the gift, and it isn't asked for; the tasks
        // taken by then stay taken.
        isAll ? TaskFunController::SyncTakeFinalReward(type, {this, taken}, {this, refused})
              : act(false);
    };
    TakeRest(type, {this, takeGift});
}
