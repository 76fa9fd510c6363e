#include "tasks/TaskFunController.h"

#include "commerce/payment/Purse.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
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
    Watcher::On(RefreshSceneController::Refreshscene_scenechange, {this, [this] {
                                                                       UIManager::Close(mView);
                                                                       UIManager::Close(eView);
                                                                   }});
}

// -- The pages -------------------------------------------------------------------------------------------------------

template <class V>
static void Close(Ref<V>& view, const Any& destroy) {
    if (!view)
        return;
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
    SharedCall::Ask(path, {}, act, [act](const Json&) { act(Json()); }, Asking::Quiet);
}

void TaskFunController::SyncGetAllBaseTask(const Answer& act) { Ask(PROTOCOLS::taskUser, act); }

void TaskFunController::SyncGetTasks(Kind type, const Answer& act) {
    Ask(type == Kind::NewBe   ? PROTOCOLS::taskNewer
        : type == Kind::Daily ? PROTOCOLS::task_taskDaily
                              : PROTOCOLS::task_achievementList,
        act);
}

using Outcome = TaskFunController::Outcome;
static void Take(const std::string& path, const SharedCall::Form& form,
                 const TaskFunController::Taking& act) {
    auto show = [act](const Json& reply) {
        auto reward = engine::FromJson<RewardData>(reply["reward"]);
        if (reward && reward->IsNotEmpty())
            Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
        act(Outcome::Taken, Json());
    };
    auto failed = [act](const Json& refusal) {
        if (!refusal.IsNull())
            Purse::Refresh(); // it may mean that they have it already
        act(refusal.IsNull() ? Outcome::Lost : Outcome::Refused, refusal);
    };
    SharedCall::Ask(path, form, Callback<Json>(show), Callback<Json>(failed), Asking::Quiet);
}

void TaskFunController::SyncTaskFinish(const std::string& taskId, Kind type, const Taking& act) {
    Take(type == Kind::NewBe   ? PROTOCOLS::taskNewerReceive
         : type == Kind::Daily ? PROTOCOLS::task_taskDailyReceive
                               : PROTOCOLS::task_achievementReceive,
         {{"task_id", taskId}}, act);
}

void TaskFunController::SyncTakeFinalReward(RewardType type, const Taking& act) {
    Take(type == RewardType::NewBeReward ? PROTOCOLS::taskNewerComplete
                                         : PROTOCOLS::task_taskDailyComplete,
         {}, act);
}

void TaskFunController::SyncReferRate(const std::string& task_type, int task_finish_num,
                                      const std::string& task_extend) {
    CustomUtils::ExtraDot(engine::ToInt(task_type), task_finish_num, task_extend);
}
