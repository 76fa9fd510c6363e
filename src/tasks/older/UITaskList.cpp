/*
 * Loads, sorts and draws the lists of the older page and takes the rewards of their rows.
 * GetJsonData finds the tasks and hands them to Show, which applies claims made meanwhile, sorts
 * and redraws. A tap on a row goes through ItemCallList to the subclass's Claim, and a good answer
 * marks the step and shows the list again. The day's and achievement lists share their step
 * objects with TaskDataModel, so a status set in one place is seen in the other.
 */
#include "tasks/older/UITaskList.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "tasks/TaskFunModel.h"
#include "tasks/TaskRow.h"
#include "tasks/older/TaskController.h"
#include "tasks/older/TaskProxy.h"
#include "tasks/reward/RoomGameRewardCtr.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UITaskListBase, Behaviour, FIELDS(Rows, Failed), METHODS(Again))
DESCRIBE(UITaskList_RiChang, UITaskListBase,
         FIELDS(mBar, mBarText, mRewardText, mRewardDiamonds, mLinQuBtn), METHODS(Btn_LinQuFun))
DESCRIBE(UITaskList_ChengJiu, UITaskListBase)
DESCRIBE(UITaskList_ChengJiuOne, UITaskList_ChengJiu)
DESCRIBE(UITaskList_XinShou, UITaskListBase)

using Status = TaskMsg::Status;
using Chain = UITaskListBase::Chain;
using Step = UITaskListBase::Step;

static Ref<TaskDataModel> Known() { return TaskController::GetInstance()->mDataModel; }

// -- Rows ------------------------------------------------------------------------------------------------------------

void UITaskListBase::Created() {
    // Child 0 is the pattern for the rows. It stays hidden, and Show spares it by destroying from
    // child 1 on.
    Rows->Child(0)->SetActive(false);
    Rows->SetActive(false); // an empty card until the tasks come
    Failed->SetActive(false);
}

void UITaskListBase::onShow(bool show) {
    ThisNode().SetActive(show);
    if (show && !mJsonDataList.IsSet())
        GetJsonData(false);
}

// A list that was never told is left alone, as onShow loads it when its tab is opened.
void UITaskListBase::Renew() {
    if (mJsonDataList.IsSet())
        GetJsonData(true);
}

List<Chain> UITaskListBase::ChainsOf(const List<Step>& tasks) {
    // Empty() gives a list that is set but has no rows. An unset one would mean "not told yet",
    // and onShow would ask again each time for a day without tasks.
    auto chains = List<Chain>::Empty();
    for (const Step& task : tasks)
        chains.push_back(Chain{task});
    return chains;
}

// The failure note appears only when there is nothing else to show. With an earlier list at hand,
// that list stays in view.
void UITaskListBase::OnRefused(const Json&) {
    Failed->SetActive(!mJsonDataList.IsSet());
    if (mJsonDataList.IsSet())
        Show(mJsonDataList);
}

// A type that leads nowhere has no button.
static Shared<TaskJumpData> WayTo(const TaskDailyDataList& task) {
    // Text that is no number counts as 0, which is NONE. A number without a name in TaskJumpType,
    // such as 2 or 9, gives no way either, so a kind this client doesn't know can't send a jump.
    auto type = TaskJumpType(engine::ParseInteger(task.task_type_id).value_or(0));
    if (EnumName(type).empty() || type == TaskJumpType::NONE)
        return {};
    return Create<TaskJumpData>(type, task.task_jump_id);
}

void UITaskListBase::Show(const List<Chain>& chains) {
    Failed->SetActive(false);
    // A claim noted in taken_ outranks the status that came with the list. This has to happen
    // before the sorting below, which reads the status.
    for (const Chain& chain : chains)
        for (const Step& step : chain)
            step->task_status = taken_.Or(step->task_id, step->task_status);
    mJsonDataList = chains;
    auto statusOf = [](const Chain& chain) {
        return TaskAchievementData::Current(chain)->task_status;
    };
    // A chain is sorted by its current step: with Taken, Done, Open the second step counts, so the
    // chain ranks as Done. The server's order is kept in mJsonDataList, so each Show sorts from
    // that and not from an already sorted list.
    rows_ = ReadyFirst(chains, statusOf, Order());
    // The loop ends only because DestroyNow removes the child at once; a delayed removal would
    // leave ChildCount unchanged.
    while (Rows->ChildCount() > 1)
        DestroyNow(Rows->Child(1));
    Rows->SetActive(!rows_.empty());
    ShowRows();
}

void UITaskListBase::ShowRows() {
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        // Looked up at each drawing, since a chain moves on to its next step once a reward was
        // taken.
        const Step step = TaskAchievementData::Current(rows_[i]);
        auto row = TaskRow::At(Rows, i);
        Callback<> go;
        if (auto way = WayTo(*step))
            go = [way] {
                SendMessage(GameCustomEvent::PayMoneyViewClose); // the page opens from there
                SendMessage(GameCustomEvent::Task_Scene_Jump, way);
            };
        // The claim holds the step that was drawn, not its row number, so a list that comes before
        // the tap can't turn it into another task's claim.
        row->Show({.icon = step->task_type_icon,
                   .name = step->task_name,
                   .content = step->task_content,
                   .coins = step->task_reward_jb,
                   .diamonds = step->task_reward_zs,
                   .done = step->task_finish_num,
                   .need = step->task_need_num,
                   .status = step->task_status},
                  go, {this, [=, this] { ItemCallList(step); }});
    }
}

// -- What they bring -------------------------------------------------------------------------------------------------

void UITaskListBase::ShowTaken(const TaskDailyDataList& step, const Dots& counted) {
    TaskFunModel::NoteTaken(step.task_id);
    // Tells how many fewer rewards wait, as Counted() gave it: 1 and 0 for a task of the day, 0
    // and 1 for an achievement, 0 and 0 for a newcomers' task.
    Watcher::Dispatch(MessageTypes::Task_Update_num_reduce, int(counted.daily),
                      int(counted.achievements));
    RoomGameRewardCtr::GetInstance()->OnOpenView(step.task_reward_jb, step.task_reward_zs);
}

// The answer counts also when this page has gone.
void UITaskListBase::ItemCallList(const Step& step) {
    // Whatever is needed after the page has gone is captured here: the step, and the result of the
    // virtual Counted(), which can't be called later without the object. Only the redrawing needs
    // the page, so the Ref is tested just before that.
    auto done = [page = Ref<UITaskListBase>(this), step, counted = Counted()](const Json&) {
        step->task_status = Status::Taken;
        PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent_Task(step->task_type_id,
                                                                step->task_name);
        ShowTaken(*step, counted);
        if (!page)
            return;
        // Setting the step's status isn't enough: a reply already on its way brings new step
        // objects that don't know of this claim. The note carries it over to them.
        page->taken_.Note(step->task_id, Status::Taken);
        page->Show(page->mJsonDataList);
    };
    // The good answer is passed without this page as its owner, so that it doesn't depend on the
    // page; the refusal is bound to the page, as it only reloads the list.
    Claim(step->task_id, Callback<Json>(done), {this, &UITaskListBase::OnClaimRefused});
}
void UITaskListBase::OnClaimRefused(const Json& reason) {
    SharedCall::SayRefused(reason);
    // True passes over the stored list, whose status offered the reward that was just refused.
    GetJsonData(true);
}

// -- Of the day ------------------------------------------------------------------------------------------------------

static constexpr const char* WholeDay = "whole day"; // beside the ids of its tasks

void UITaskList_RiChang::GetJsonData(bool again) {
    if (auto known = Known()->mTaskDailyData; known && !again)
        return Show(ChainsOf(known->task_list));
    auto take = [this](const Json& reply) {
        auto day = engine::FromJson<TaskDailyData>(reply);
        day->task_list = SharedCall::Rows<TaskDailyDataList>(reply["task_list"]);
        // The same rule as for single tasks: if the whole day's reward was taken while this reply
        // was on its way, the note wins and daily_reward becomes 1, which stands for taken.
        if (taken_.Get(WholeDay))
            day->daily_reward = 1;
        // Stored before Show is called, because ShowWholeDay reads the day from the model and not
        // from the chains.
        Known()->mTaskDailyData = day;
        Show(ChainsOf(day->task_list));
    };
    TaskProxy::TaskRiChange({this, take}, {this, &UITaskList_RiChang::OnRefused});
}
void UITaskList_RiChang::Claim(const std::string& id, const Callback<Json>& done,
                               const Callback<Json>& failed) {
    TaskProxy::TaskReceiveRiChange(id, done, failed);
}

// The base comes first, as it writes noted claims into the steps that ShowWholeDay then counts.
void UITaskList_RiChang::Show(const List<Chain>& chains) {
    UITaskListBase::Show(chains);
    ShowWholeDay();
}

void UITaskList_RiChang::ShowWholeDay() {
    const auto& day = *Known()->mTaskDailyData;
    auto count = [&](Status status) {
        return int(std::ranges::count_if(
            day.task_list, [=](const Step& task) { return task->task_status == status; }));
    };
    const int taken = count(Status::Taken);
    // The bar measures rewards taken, not tasks finished. With 3 taken, 1 done and 1 open, all is
    // 5, the bar stands at 0.6, the text ends in 3/5 and the button is hidden. At 5/5 the button
    // shows unless daily_reward is 1. Without tasks all is 0, and the test below avoids dividing
    // by it.
    const int all = count(Status::Open) + count(Status::Done) + taken; // others don't show
    mBar->ThisNode().Parent()->SetActive(all > 0);
    mBar->SetValue(all ? float(taken) / float(all) : 0);
    mBarText->SetText(Translated("完成今日所有任务") + ": " + ToText(taken) + "/" + ToText(all));
    mRewardText->ThisNode().Parent()->SetActive(day.daily_award_jb != 0);
    mRewardText->SetText(MainAccountData::MoneyNumShow(day.daily_award_jb));
    mRewardDiamonds->ThisNode().Parent()->SetActive(day.daily_award_zs != 0);
    mRewardDiamonds->SetText(MainAccountData::MoneyNumShow(day.daily_award_zs));
    mLinQuBtn->ThisNode().SetActive(all > 0 && taken == all && day.daily_reward != 1);
}

void UITaskList_RiChang::Btn_LinQuFun() {
    // Holding the day from the moment of the tap keeps the amounts shown those of the day that was
    // claimed, even if the model gets another one before the answer.
    auto done = [page = Ref<UITaskList_RiChang>(this), day = Known()->mTaskDailyData](const Json&) {
        day->daily_reward = 1;
        RoomGameRewardCtr::GetInstance()->OnOpenView(day->daily_award_jb, day->daily_award_zs);
        if (!page)
            return;
        page->taken_.Note(WholeDay, Status::Taken);
        Known()->mTaskDailyData->daily_reward = 1; // the list may have come anew meanwhile
        page->ShowWholeDay();
    };
    TaskProxy::TaskCompleteRiChange(Callback<Json>(done),
                                    {this, &UITaskList_RiChang::OnClaimRefused});
}

// -- Long ones -------------------------------------------------------------------------------------------------------

void UITaskList_ChengJiu::GetJsonData(bool again) {
    // Achievements are already grouped into chains when stored, so they go to Show without
    // ChainsOf.
    if (auto known = Known()->mTaskAchievementData; known && !again)
        return Show(known->task_list);
    auto take = [this](const Json& reply) {
        Log::Info("成就：" + reply.Write());
        Known()->mTaskAchievementData = TaskAchievementData::Of(reply);
        Show(Known()->mTaskAchievementData->task_list);
    };
    TaskProxy::TaskChengJiu({this, take}, {this, &UITaskList_ChengJiu::OnRefused});
}
void UITaskList_ChengJiu::Claim(const std::string& id, const Callback<Json>& done,
                                const Callback<Json>& failed) {
    TaskProxy::TaskReceiveChengJiu(id, done, failed);
}

void UITaskList_ChengJiuOne::GetJsonData(bool) {
    // The reply goes straight to Show and the model stays untouched, so the parameter makes no
    // difference here. Claim and Counted are inherited, so a reward taken here still lowers the
    // achievements' count.
    auto take = [this](const Json& reply) { Show(TaskAchievementData::Of(reply)->task_list); };
    TaskProxy::TaskChengJiu({this, take}, {this, &UITaskList_ChengJiuOne::OnRefused});
}

// -- Of newcomers ----------------------------------------------------------------------------------------------------

void UITaskList_XinShou::GetJsonData(bool) {
    auto take = [this](const Json& reply) {
        auto tasks = SharedCall::Rows<TaskDailyDataList>(reply["task_list"]);
        // Changed before Show, because ShowRows asks WayTo for the row's button and WayTo reads
        // this field. Newcomers' tasks aren't stored in the model, so each load asks the server.
        for (const auto& task : tasks)
            task->task_type_id = ""; // the guide leads there
        Show(ChainsOf(tasks));
    };
    TaskProxy::TaskBegin({this, take}, {this, &UITaskList_XinShou::OnRefused});
}
void UITaskList_XinShou::Claim(const std::string& id, const Callback<Json>& done,
                               const Callback<Json>& failed) {
    TaskProxy::TaskBeginReceive(id, done, failed);
}
