/*
 * Fills the list of tasks from the server and claims what they bring. OnShow asks through
 * TaskBegin, and the reply or the failure ends in ShowList, which builds the rows anew from
 * mJsonDataList. A claim that succeeds changes the task in that same list and draws it again
 * without asking; a refused one fetches the list anew. The virtual methods let a derived list ask,
 * claim and close in its own way while the drawing stays the same.
 */
#include "tasks/beginner/UIBeginnerTask_TaskList.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Progress.h"
#include "net/http/SharedCall.h"
#include "tasks/TaskRow.h"
#include "tasks/beginner/BeginnerTaskProxy.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(TaskRewardElement, Record, FIELDS(model_icon))
DESCRIBE(TaskRewardItem, Record, FIELDS(item_icon))
DESCRIBE(TaskBeginDataList, Record,
         FIELDS(task_id, task_type_id, task_type_icon, task_name, task_content, task_need_num,
                task_finish_num, task_status, task_reward_jb, task_reward_zs, task_jump,
                task_jump_id, task_reward_element, task_reward_item))
DESCRIBE(UIBeginnerTask_TaskList, UIBeginnerTask_Base, FIELDS(mBar, Rows, Failed),
         METHODS(TaskBegin, Btn_CloseBtnFun))

using Status = TaskMsg::Status;

// The first element goes before the first item, and further ones don't count. For "" ShowList
// takes the icon of the task's type.
std::string TaskBeginDataList::IconOfReward() const {
    if (!task_reward_element.empty())
        return task_reward_element[0]->model_icon;
    return task_reward_item.empty() ? "" : std::string(task_reward_item[0]->item_icon);
}

void UIBeginnerTask_TaskList::Created() {
    // Child 0 is the template that ShowList copies; it must stay first and hidden.
    Rows->Child(0)->SetActive(false);
    Failed->SetActive(false);
}

void UIBeginnerTask_TaskList::OnShow(const Any&) {
    // Each opening of the panel has one repeat to spend; TaskBegin itself must not reset this, or
    // empty replies would be asked for without end.
    askedAgain_ = false;
    TaskBegin();
}

void UIBeginnerTask_TaskList::Btn_CloseBtnFun() {
    SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
}

// -- The list --------------------------------------------------------------------------------------------------------

void UIBeginnerTask_TaskList::Ask(const Callback<Json>& came, const Callback<Json>& failed) {
    BeginnerTaskProxy::TaskBegin(came, failed);
}

void UIBeginnerTask_TaskList::TaskBegin() {
    Failed->SetActive(false);
    Ask({this, &UIBeginnerTask_TaskList::OnCame}, {this, &UIBeginnerTask_TaskList::OnFailed});
}

// For a newcomer the server may still be making it.
void UIBeginnerTask_TaskList::OnCame(const Json& reply) {
    mJsonDataList = SharedCall::Rows<TaskBeginDataList>(reply["task_list"]);
    // The exchange runs only for an empty list. The first empty reply finds false, sets true and
    // asks again; the second finds true and is shown as an empty list.
    if (mJsonDataList.empty() && !std::exchange(askedAgain_, true))
        return TaskBegin();
    ShowList();
    if (IsGuided())
        InitUserGuideConfig();
}

void UIBeginnerTask_TaskList::OnFailed(const Json&) {
    // The notice is for a list that never came. After a later failure the old rows are still there
    // and are drawn again.
    Failed->SetActive(!mJsonDataList.IsSet());
    ShowList();
}

void UIBeginnerTask_TaskList::ShowList() {
    // Everything after the template goes. DestroyNow matters, as the loop ends only when the count
    // of children falls at once.
    while (Rows->ChildCount() > 1)
        DestroyNow(Rows->Child(1));
    // Whatever is no longer open counts, taken or not: 2 of 5 such tasks set the bar to 0.4. An
    // empty list gets 0, as 0 / 0 would be no number.
    auto done = std::ranges::count_if(
        mJsonDataList, [](const Task& task) { return task->task_status != Status::Open; });
    mBar->SetValue(mJsonDataList.empty() ? 0 : float(done) / float(mJsonDataList.size()));
    std::vector<Task> sorted;
    // Two passes put the open tasks first and keep the server's order within both groups: open A,
    // taken B, open C become A, C, B.
    for (bool open : {true, false})
        for (const Task& task : mJsonDataList)
            if ((task->task_status == Status::Open) == open)
                sorted.push_back(task);
    int index = 0;
    for (const Task& task : sorted) {
        auto row = Rows->Child(0)->Copy(Rows)->Get<TaskRow>();
        row->ThisNode().SetActive(true);
        // The plain name belongs to row 0 alone, so the guide finds a single button; the next ones
        // are "xiangdao1", "xiangdao2" and so on.
        row->go->ThisNode().SetName(index == 0 ? "xiangdao" : "xiangdao" + ToText(index));
        const std::string icon = task->IconOfReward();
        row->Show({.icon = icon.empty() ? std::string(task->task_type_icon) : icon,
                   .name = task->task_name,
                   .content = task->task_content,
                   .coins = task->task_reward_jb,
                   .diamonds = task->task_reward_zs,
                   .done = task->task_finish_num,
                   .need = task->task_need_num,
                   .status = task->task_status},
                  WayTo(index, task), {this, [=, this] { OpenTaskBeginReceive(task); }});
        ++index;
    }
}

// The guide leads to the first one.
Callback<> UIBeginnerTask_TaskList::WayTo(int index, const Task&) {
    // An empty callback tells the row that it leads nowhere.
    if (index > 0)
        return {};
    // Btn_CloseBtnFun is virtual, so a derived list closes its own page here.
    return {this, [this] {
                Watcher::Dispatch(MessageTypes::InitNewbieGuideConfig);
                Btn_CloseBtnFun();
            }};
}

// -- What they bring -------------------------------------------------------------------------------------------------

void UIBeginnerTask_TaskList::Claim(const Task& task, const Callback<Json>& done,
                                    const Callback<Json>& failed) {
    BeginnerTaskProxy::TaskBeginReceive(task->task_id, done, failed);
}

void UIBeginnerTask_TaskList::OpenTaskBeginReceive(const Task& task) {
    // The task is held by value: the rows, and even mJsonDataList, may have been replaced by the
    // time the reply comes. OnTaken follows ShowList and so finds the list already drawn with the
    // new status.
    auto take = [=, this](const Json& reply) {
        task->task_status = Status::Taken;
        ShowList();
        OnTaken(task, reply);
    };
    // A refusal may mean that the list shown is out of date, hence the new request.
    auto failed = [this](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        TaskBegin();
    };
    Claim(task, {this, take}, {this, failed});
}
