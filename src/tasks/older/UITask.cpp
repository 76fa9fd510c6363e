/*
 * Runs the three tabs of the older tasks' page. On creation it empties the stored lists,
 * subscribes to reward counts and progress, and opens the day's tab. Each tab hands its switch to
 * its list's onShow, while the counts only turn the two dots on or off. The newcomers' list has no
 * dot and takes no part in progress updates.
 */
#include "tasks/older/UITask.h"

#include "core/events/MessageTypes.h"
#include "tasks/TaskFunModel.h"
#include "tasks/TaskModelData.h"
#include "tasks/older/TaskController.h"
#include "tasks/older/TaskView.h"
#include "tasks/older/UITaskList.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(TaskView, brask::uikit::BaseView)
DESCRIBE(UITask, Behaviour,
         FIELDS(mRiChangList, mChengJiuList, mXinShouList, mRiChang_tishi, mChengJiu_tishi),
         METHODS(Btn_BackFun, ShowRiChang, ShowChengJiu, ShowXinShou))

void UITask::Created() {
    // Has to run before ShowRiChang, whose list would otherwise be filled from the stored data
    // without asking the server.
    TaskController::GetInstance()->mDataModel->Forget(); // rewards are taken elsewhere, too
    Watcher::On(MessageTypes::Task_Update_num, {this, &UITask::Task_Update_numFun});
    Watcher::On(MessageTypes::UpdateTaskComplete, {this, &UITask::OnProgress});
    Task_Update_numFun(*TaskModelData::UITaskItem_RiChang, *TaskModelData::UITaskItem_ChengJiu);
    ShowRiChang(true);
    TaskFunModel::CountRewards(); // the server tells of changes only, not of what waits already
}

void UITask::Task_Update_numFun(const int& daily, const int& achievements) {
    mRiChang_tishi->SetActive(daily > 0);
    mChengJiu_tishi->SetActive(achievements > 0);
}

// Shows what the server has told. Without numbers the lists are asked for anew.
void UITask::OnProgress(const Json& daily, const Json& steps) {
    // One of the two being present is enough to redraw only. ShowRows then draws the steps the
    // lists already hold, without a request or a new order.
    if (daily.IsNull() && steps.IsNull()) {
        mRiChangList->Renew();
        return mChengJiuList->Renew();
    }
    mRiChangList->ShowRows();
    mChengJiuList->ShowRows();
}

void UITask::Btn_BackFun() { SendMessage(GameCustomEvent::CLOSE_Task_VIEW); }
void UITask::ShowRiChang(const bool& on) { mRiChangList->onShow(on); }
void UITask::ShowChengJiu(const bool& on) { mChengJiuList->onShow(on); }
void UITask::ShowXinShou(const bool& on) { mXinShouList->onShow(on); }
