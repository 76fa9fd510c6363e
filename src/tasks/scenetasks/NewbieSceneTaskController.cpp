/*
 * Fetches the newcomers' goals for the kind of room the user is in, keeps them in the data model
 * and passes them to the panel. Room events lead to OnRoom, which takes the room type from the hub
 * and asks through InitTaskGuide; the answer replaces mTaskData, and Show hands it to the view, if
 * there is one, and to the listeners of NewbieSceneTask_Update. A claimed reward is marked at
 * once, before the list is asked for again. GetInstance has nothing to give until Init has run.
 */
#include "tasks/scenetasks/NewbieSceneTaskController.h"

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

void NewbieSceneTaskProxy::TaskGuide(UntilThere& guide, int type, const Answer& success) {
    Log::Info("获取指定玩法的新手引导:" + ToText(type));
    guide.Ask(PROTOCOLS::task_taskGuide, {{"type", type}}, success);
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
    // Without a page nothing happens here; Refreshscene_viewloadok covers that case.
    auto stands = [this] { // from another room one comes to a page that is open already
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
    // In a room of the same kind the known goals stay on show until the answer replaces them.
    // Progress on a task comes this way too.
    if (mDataModel->room_type != room->room_type)
        mDataModel->mTaskData = nullptr; // these are for another kind of room
    mDataModel->room_type = room->room_type;
    InitTaskGuide();
}

void NewbieSceneTaskController::InitTaskGuide() {
    auto take = [this](const Json& reply) {
        // What lies under task_list is one object, with the stages in a list of the same name. If
        // it can't be read, the former goals stay.
        auto tasks = engine::FromJson<NewbieSceneTaskData>(reply["task_list"]);
        if (!tasks)
            return;
        auto isNone = [](const auto& row) { return !row; };
        // Empty stages have to go first, since the loop below looks into each stage that is left.
        // The view and MarkTaken rely on this too and don't check for empty rows.
        std::erase_if(tasks->task_list, isNone);
        for (const auto& stage : tasks->task_list)
            std::erase_if(stage->task_list, isNone);
        mDataModel->mTaskData = tasks;
        Show();
    };
    NewbieSceneTaskProxy::TaskGuide(guide_, mDataModel->room_type, {this, take});
}

void NewbieSceneTaskController::Show() {
    // Both callers make sure that there are goals, as the view reads them without a check.
    if (mView)
        mView->ShowAllList(mDataModel->mTaskData);
    SendMessage(GameCustomEvent::NewbieSceneTask_Update);
}

// Marked here, since the new list may take a while.
void NewbieSceneTaskController::MarkTaken(int target_id) {
    const auto& tasks = mDataModel->mTaskData;
    if (!tasks)
        return;
    // Works on the goals as a whole and on a single stage alike, two types that share these field
    // names. With target_id 3, whatever has task_target 3 becomes Claimed and the rest keeps its
    // status.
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
        // Marking comes before end, so the button is already hidden when the caller makes it
        // usable again.
        MarkTaken(target_id);
        SendMessage(GameCustomEvent::NewbieSceneTask_Pop, reply);
        InitTaskGuide();
        end();
    };
    auto failed = [=, this](const Json& refusal) {
        SharedCall::SayRefused(refusal);
        // The refusal may mean that the panel is out of date, so the list is fetched here as well.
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
    // Goals that are known already fill the panel at once; the request below then brings the
    // current ones.
    if (mView && mDataModel->mTaskData)
        mView->ShowAllList(mDataModel->mTaskData);
    InitTaskGuide();
}

void NewbieSceneTaskController::OnCloseView() { UIManager::Close(mView); }
