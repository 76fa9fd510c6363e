/*
 * Shows the tasks to do at home and lets the user claim rewards or go to where a task is done.
 * Messages reach the controller, which opens or closes the view; the list asks the server through
 * the proxy. A claimed reward's reply goes on to the receive panel of the same page, and a chosen
 * way leaves through HomeTasks::way and TaskWays.
 */
#include "tasks/hometasks/UserHomeTaskController.h"

#include "building/HomeTasks.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "tasks/panel/TaskWays.h"
#include "tasks/reward/RewardSteps.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UserHomeTaskDataModel, brask::uikit::BaseModel)
DESCRIBE(UserHomeTaskProxy, brask::uikit::BaseProxy)
DESCRIBE(UserHomeTaskView, brask::uikit::BaseView)
DESCRIBE(UserHomeTaskController, brask::uikit::BaseController)
DESCRIBE(UIUserHomeTask_TaskList, UIBeginnerTask_TaskList)
DESCRIBE(UIUserHomeTask_TaskReceive, UIBeginnerTask_Base, FIELDS(Steps))

using brask::uikit::UIManager;

// -- Questions -------------------------------------------------------------------------------------------------------

void UserHomeTaskProxy::TaskHome(const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskHome, {}, success, fail);
}
void UserHomeTaskProxy::TaskHomeReceive(int task_id, const Answer& success, const Answer& fail) {
    // The id travels as "target_id", here and in TaskHomeComplete.
    SharedCall::Ask(PROTOCOLS::task_taskHomeReceive, {{"target_id", task_id}}, success, fail);
}
void UserHomeTaskProxy::TaskHomeComplete(int task_id, const Answer& success, const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskHomeComplete, {{"target_id", task_id}}, success, fail);
}

// -- The page --------------------------------------------------------------------------------------------------------

void UserHomeTaskController::Init() {
    BaseController::Init();
    mDataModel = GetModel(EnumGameModel::UserHomeTaskDataModel).As<UserHomeTaskDataModel>();
    BindMsg(GameCustomEvent::OPEN_UserHomeTask_VIEW, {this, &UserHomeTaskController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_UserHomeTask_VIEW, {this, &UserHomeTaskController::OnCloseView});
    BindMsg(GameCustomEvent::UserHomeTask_ID, {this, &UserHomeTaskController::OnUserHomeTask_ID});
    // Leaving the scene closes the page too, without anyone sending the close message.
    Watcher::On(MessageTypes::SceneQuit, {this, &UserHomeTaskController::OnCloseView});
}

void UserHomeTaskController::OnOpenView(const Any& type) {
    UIManager::Open(mView, EnumUIView::UserHomeTaskView);
    // `type` has to hold an int, which picks the panel that the page shows first.
    if (mView)
        mView->Frame()->Get<UIBeginnerTask>()->ShowAllList(BeginnerTaskType(type.As<int>()));
}

void UserHomeTaskController::OnCloseView() { UIManager::Close(mView); }

void UserHomeTaskController::OnUserHomeTask_ID(const Any& id) {
    // The sender may give a number or text; both are kept as text, so 12 and "12" end up the same.
    auto number = id.TryAs<int>();
    mDataModel->MTaskId = number ? ToText(*number) : id.As<std::string>();
}

// -- Its list --------------------------------------------------------------------------------------------------------

void UIUserHomeTask_TaskList::Btn_CloseBtnFun() {
    // Goes through the controller, as that holds the view.
    SendMessage(GameCustomEvent::CLOSE_UserHomeTask_VIEW);
}
void UIUserHomeTask_TaskList::Ask(const Callback<Json>& came, const Callback<Json>& failed) {
    UserHomeTaskProxy::TaskHome(came, failed);
}
void UIUserHomeTask_TaskList::Claim(const Task& task, const Callback<Json>& done,
                                    const Callback<Json>& failed) {
    // The record keeps its id as text, while the proxy takes a number.
    UserHomeTaskProxy::TaskHomeReceive(engine::ToInt(task->task_id), done, failed);
}
Callback<> UIUserHomeTask_TaskList::WayTo(int, const Task& task) {
    // Only builds the way; nothing happens until the callback runs. The task is captured by value,
    // so it is still there if the list has been filled anew by then.
    return {this, [=, this] {
                Btn_CloseBtnFun();
                // The type is text in the record, so the enum's number is turned into text to
                // compare. Unlocking an area leads to HomeTasks::Growth, other tasks to their own
                // task_jump_id.
                const bool isGrowth = task->task_type_id == ToText(int(HomeTaskType::UnLockArea));
                *HomeTasks::way = isGrowth ? HomeTasks::Growth : std::string(task->task_jump_id);
                // Comes after the way is written, so that it is already in place when the home is
                // entered.
                TaskWays::Go("enterhome");
            }};
}
void UIUserHomeTask_TaskList::OnTaken(const Task&, const Json& reply) {
    // The reply itself is handed over, and OnShow of the receive panel reads the rewards from it.
    Page()->Open(BeginnerTaskType::TaskReceive, reply);
}

void UIUserHomeTask_TaskReceive::OnShow(const Any& reply) {
    // Anything but Json counts as an empty reply. The callback hides this panel, not the whole
    // page.
    Steps->Show(RewardSteps::Of(reply.TryAs<Json>().value_or(Json())),
                {this, [this] { ThisNode().SetActive(false); }});
}
