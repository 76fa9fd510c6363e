/*
 * Opens, hides and closes two views of the tasks on messages, and sends the questions about tasks
 * to the server. The message handlers work on the two kept views, while the questions are static
 * and keep no state, so TaskFunModel can ask them without an instance. Lists come back through one
 * callback in which null stands for a refusal; taking a reward has a callback for each outcome.
 * Init has to run before the messages are heard and before GetInstance gives this controller.
 */
#include "tasks/TaskFunController.h"

#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"
#include "scene/RefreshSceneController.h"
#include "tasks/panel/TaskFunEenterView.h"
#include "tasks/panel/TaskFunView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(TaskFunController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using Kind = TaskFunModel::TaskFunType;
using RewardType = TaskFunModel::RewardType;

void TaskFunController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::ON_OPEN_TASK, {this, &TaskFunController::OnOpenTaskView});
    BindMsg(GameCustomEvent::ON_SHOW_TASK_ENTER, {this, &TaskFunController::OnOpenTaskEnterView});
    BindMsg(GameCustomEvent::ON_HIDE_TASK, {this, &TaskFunController::OnCloseTaskView});
    BindMsg(GameCustomEvent::ON_HIDE_TASK_ENTER, {this, &TaskFunController::OnCloseTaskEnterView});
    // A change of scene closes both views for good, whatever was only hidden before.
    Watcher::On(RefreshSceneController::Refreshscene_scenechange, {this, [this] {
                                                                       UIManager::Close(mView);
                                                                       UIManager::Close(eView);
                                                                   }});
}

// -- The pages -------------------------------------------------------------------------------------------------------

template <class V>
static void Close(Ref<V>& view, const Any& destroy) {
    // A message to close may come when nothing was opened, and then there is nothing to do.
    if (!view)
        return;
    // True takes the view off the stack; otherwise it is only hidden, and OnOpenTaskEnterView can
    // show the same one again.
    if (destroy.As<bool>())
        UIManager::Close(view);
    else
        view->Hide();
}

void TaskFunController::OnOpenTaskView() { UIManager::Open(mView, EnumUIView::TaskFunView); }
void TaskFunController::OnOpenTaskEnterView() {
    if (eView)
        eView->Show(); // a button of the page below, which mustn't come over others
    else
        UIManager::Open(eView, EnumUIView::TaskFunEenterView);
}
void TaskFunController::OnCloseTaskView(const Any& destroy) { Close(mView, destroy); }
void TaskFunController::OnCloseTaskEnterView(const Any& destroy) { Close(eView, destroy); }

// -- Questions -------------------------------------------------------------------------------------------------------

static void Ask(const std::string& path, const Callback<Json>& act) {
    // A refusal is turned into a null answer, so whoever asks has one callback to write and tests
    // it with IsNull.
    SharedCall::Ask(path, {}, act, [act](const Json&) { act(Json()); }, Asking::Quiet);
}

void TaskFunController::SyncGetAllBaseTask(const Answer& act) { Ask(PROTOCOLS::taskUser, act); }

void TaskFunController::SyncGetTasks(Kind type, const Answer& act) {
    // Whatever is neither NewBe nor Daily is asked for as achievements, so a new kind needs its
    // own branch here and in SyncTaskFinish.
    Ask(type == Kind::NewBe   ? PROTOCOLS::taskNewer
        : type == Kind::Daily ? PROTOCOLS::task_taskDaily
                              : PROTOCOLS::task_achievementList,
        act);
}

void TaskFunController::SyncTaskFinish(const std::string& taskId, Kind type,
                                       const Callback<Json>& taken, const Callback<Json>& refused) {
    // The path has to fit the list that the task came from, since the id goes alone and the kind
    // isn't sent with it.
    SharedCall::Ask(type == Kind::NewBe   ? PROTOCOLS::taskNewerReceive
                    : type == Kind::Daily ? PROTOCOLS::task_taskDailyReceive
                                          : PROTOCOLS::task_achievementReceive,
                    {{"task_id", taskId}}, taken, refused, Asking::Quiet);
}

void TaskFunController::SyncTakeFinalReward(RewardType type, const Callback<Json>& taken,
                                            const Callback<Json>& refused) {
    SharedCall::Ask(type == RewardType::NewBeReward ? PROTOCOLS::taskNewerComplete
                                                    : PROTOCOLS::task_taskDailyComplete,
                    {}, taken, refused, Asking::Quiet);
}

void TaskFunController::SyncReferRate(const std::string& task_type, int task_finish_num,
                                      const std::string& task_extend) {
    CustomUtils::ExtraDot(engine::ToInt(task_type), task_finish_num, task_extend);
}
