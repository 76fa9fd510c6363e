#include "tasks/scenetasks/NewbieSceneTaskController.h"

#include "commerce/payment/Purse.h"
#include "core/events/MessageTypes.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "scene/RefreshSceneController.h"
#include "tasks/scenetasks/NewbieSceneTaskView.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NewbieSceneTaskController, brask::uikit::BaseController)
DESCRIBE(NewbieSceneTaskProxy, brask::uikit::BaseProxy)

using brask::uikit::UIManager;

void NewbieSceneTaskProxy::TaskGuide(int type, const Answer& success, const Answer& fail) {
    Log::Info("获取指定玩法的新手引导:" + ToText(type));
    SharedCall::Ask(PROTOCOLS::task_taskGuide, {{"type", type}}, success, fail,
                    Asking::Quiet | Asking::Regular);
}
void NewbieSceneTaskProxy::TaskGuideReceive(int type, int target_id, const Answer& success,
                                            const Answer& fail) {
    SharedCall::Ask(PROTOCOLS::task_taskGuideReceive, {{"type", type}, {"target_id", target_id}},
                    success, fail);
}

void NewbieSceneTaskController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::NewbieSceneTaskDataModel).As<NewbieSceneTaskDataModel>();
    BindMsg(GameCustomEvent::OPEN_NewbieSceneTask_VIEW,
            {this, &NewbieSceneTaskController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_NewbieSceneTask_VIEW,
            {this, &NewbieSceneTaskController::OnCloseView});
    BindMsg(GameCustomEvent::Update_NewbieSceneTask_VIEW,
            {this, &NewbieSceneTaskController::InitTaskGuide});
    Watcher::On(RefreshSceneController::Refreshscene_viewloadok,
                {this, &NewbieSceneTaskController::OnRoom});
    auto stands = [this] { // the page is there already when the user comes from another room
        auto rooms = RefreshSceneController::GetInstance();
        if (rooms && rooms->refreshSceneView)
            OnRoom();
    };
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, {this, stands});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &NewbieSceneTaskController::OnCloseView});
    Watcher::On(MessageTypes::UpdateTaskComplete, {this, &NewbieSceneTaskController::OnProgress});
}

void NewbieSceneTaskController::OnRoom() {
    auto hub = HomeController::GetInstance();
    if (!hub || !hub->roomData)
        return;
    const auto& room = hub->roomData;
    if (mDataModel->room_type != room->room_type)
        mDataModel->mTaskData = nullptr; // of another kind of room
    mDataModel->room_type = room->room_type;
    InitTaskGuide();
}

void NewbieSceneTaskController::InitTaskGuide() {
    auto take = [this, asked = ++asked_](const Json& reply) {
        auto tasks = engine::FromJson<NewbieSceneTaskData>(reply["task_list"]);
        if (!tasks || asked != asked_)
            return;
        again_.End();
        auto isNone = [](const auto& row) { return !row; };
        std::erase_if(tasks->task_list, isNone);
        for (const auto& stage : tasks->task_list)
            std::erase_if(stage->task_list, isNone);
        auto receive = [this](const auto& goal) {
            const bool isTaken = goal.guide_status == NewbieSceneTaskData::Status::Claimed;
            if (missed_.Settle(ToText(goal.task_target), isTaken) && goal.reward)
                Purse::Receive({goal.reward->reward_jb, goal.reward->reward_zs});
        };
        receive(*tasks);
        for (const auto& stage : tasks->task_list)
            receive(*stage);
        mDataModel->mTaskData = tasks;
        Show();
    };
    auto failed = [this, asked = asked_](const Json&) {
        missed_.ListRefused();
        if (asked == asked_)
            again_.Later({this, &NewbieSceneTaskController::OnRoom});
    };
    NewbieSceneTaskProxy::TaskGuide(mDataModel->room_type, {this, take}, {this, failed});
}

void NewbieSceneTaskController::Show() {
    if (mView)
        mView->ShowAllList(mDataModel->mTaskData);
    SendMessage(GameCustomEvent::NewbieSceneTask_Update);
}

// The list that says so may be long in coming.
void NewbieSceneTaskController::MarkTaken(int target_id) {
    const auto& tasks = mDataModel->mTaskData;
    if (!tasks)
        return;
    auto mark = [=](auto& goal) {
        if (goal.task_target == target_id)
            goal.guide_status = NewbieSceneTaskData::Status::Claimed;
    };
    mark(*tasks);
    for (const auto& stage : tasks->task_list)
        mark(*stage);
    Show();
}

void NewbieSceneTaskController::TaskGuideReceive(int target_id, const Callback<>& end) {
    auto done = [=, this](const Json& reply) {
        missed_.Forget(ToText(target_id)); // it brings the money itself
        MarkTaken(target_id);
        SendMessage(GameCustomEvent::NewbieSceneTask_Pop, reply);
        InitTaskGuide();
        end();
    };
    auto failed = [=, this](const Json& refusal) {
        missed_.Keep(ToText(target_id), refusal);
        if (!refusal.IsNull())
            Purse::Refresh(); // it may mean that they have it already
        InitTaskGuide();
        end();
    };
    NewbieSceneTaskProxy::TaskGuideReceive(mDataModel->room_type, target_id, {this, done},
                                           {this, failed});
}

void NewbieSceneTaskController::OnOpenView(const Any& room_type) {
    if (!room_type)
        return;
    mDataModel->room_type = room_type.As<int>();
    if (!mView)
        mView =
            UIManager::Inst()->PushView(EnumUIView::NewbieSceneTaskView).As<NewbieSceneTaskView>();
    if (mView && mDataModel->mTaskData)
        mView->ShowAllList(mDataModel->mTaskData);
    InitTaskGuide();
}

void NewbieSceneTaskController::OnCloseView() { UIManager::Close(mView); }
