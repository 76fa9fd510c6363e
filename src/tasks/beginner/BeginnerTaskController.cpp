/*
 * Opens and closes the page of the first tasks on messages, and takes the rewards of the guide's
 * tasks while the guide runs. A finished task is heard of in two ways, by a message with its id or
 * by asking for the list, and both end in OnBeginnerTask_RewardID. The server's answer goes to the
 * data model, which decides when to send the message that opens the page here. Init has to run
 * first, as it fetches the model that the handlers use.
 */
#include "tasks/beginner/BeginnerTaskController.h"

#include "core/events/MessageTypes.h"
#include "scene/RefreshSceneController.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/beginner/BeginnerTaskProxy.h"
#include "tasks/beginner/BeginnerTaskView.h"
#include "tasks/beginner/UIBeginnerTask.h"
#include "tasks/older/TaskDailyData.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(BeginnerTaskController, brask::uikit::BaseController)
DESCRIBE(BeginnerTaskShowData, Record, FIELDS(type))
DESCRIBE(BeginnerTaskView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void BeginnerTaskController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::BeginnerTaskDataModel).As<BeginnerTaskDataModel>();
    BindMsg(GameCustomEvent::OPEN_BeginnerTask_VIEW, {this, &BeginnerTaskController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_BeginnerTask_VIEW, {this, &BeginnerTaskController::OnCloseView});
    BindMsg(GameCustomEvent::BeginnerTask_ID, {this, &BeginnerTaskController::OnBeginnerTask_ID});
    BindMsg(GameCustomEvent::BeginnerTask_RewardID,
            {this, &BeginnerTaskController::OnBeginnerTask_RewardID});
    Watcher::On(MessageTypes::UpdateTaskComplete, {this, &BeginnerTaskController::OnProgress});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &BeginnerTaskController::OnCloseView});
}

void BeginnerTaskController::OnOpenView(const Any& data) {
    // A message may come without data: the page then opens, but no list is shown in it.
    auto show = data.As<Shared<BeginnerTaskShowData>>();
    // A page that is already open is used again and just gets the new list.
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::BeginnerTaskView).As<BeginnerTaskView>();
    if (mView && show)
        mView->Frame()->Get<UIBeginnerTask>()->ShowAllList(show->type, show->data);
}

void BeginnerTaskController::OnCloseView() { UIManager::Close(mView); }

void BeginnerTaskController::OnBeginnerTask_ID(const Any& id) {
    mDataModel->SetTaskId(id.As<std::string>());
}

static bool IsGuided() {
    // The guide's controller may not be there yet, which counts as no guide running.
    auto guides = NewbieGuideController::GetInstance();
    return guides && guides->NewGuideIsUse(GuideType::NewbieGuide);
}

// Some of the guide's tasks may have been done while there was no link to tell of it.
void BeginnerTaskController::OnProgress(const Json& daily, const Json& steps) {
    // Two nulls say that something went on but not what, so the list is asked for. Progress with
    // numbers isn't handled here.
    if (daily.IsNull() && steps.IsNull())
        TakeDone();
}

void BeginnerTaskController::TakeDone() {
    if (!IsGuided())
        return;
    auto take = [this](const Json& reply) {
        // Only Done ones are taken: Open ones have nothing to give yet, and Taken ones have given
        // it.
        for (const auto& task : SharedCall::Rows<TaskDailyDataList>(reply["task_list"]))
            if (task->task_status == TaskMsg::Status::Done)
                OnBeginnerTask_RewardID(std::string(task->task_id));
    };
    done_.Ask(PROTOCOLS::task_taskBegin, {}, Callback<Json>(this, take));
}

// One of the guide's tasks is done: what it brings is taken at once, and shown when the guide comes to it.
void BeginnerTaskController::OnBeginnerTask_RewardID(const Any& taskId) {
    const auto id = taskId.As<std::string>();
    Log::Info("初学者任务推送--》》》：" + id);
    // Outside the guide the id is only logged, and nothing is asked of the server.
    if (IsGuided())
        BeginnerTaskProxy::TaskBeginReceive(
            id, {mDataModel, &BeginnerTaskDataModel::SetTaskGuideReceive}, &SharedCall::Ignore,
            Asking::Quiet); // the guide's next step may be there by then
}
