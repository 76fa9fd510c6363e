/*
 * Shows the button that opens the tasks, with a mark while rewards wait. On creation it wires the
 * button, follows the model's Ready count and has the model load its base data if that isn't known
 * yet. During the newbie guide the whole frame is hidden, until the guide's end message switches
 * it on.
 */
#include "tasks/panel/TaskFunEenterView.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "room/Whereabouts.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/EnumGameModel.h"

DESCRIBE(TaskFunEenterView, brask::uikit::BaseView)

void TaskFunEenterView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath =
        Whereabouts::Current() ? "Task/UITaskEnterRoom" : "Task/UITaskEnter";
}

void TaskFunEenterView::OnCreate() {
    BaseView::OnCreate();
    auto enter = Frame()->FindDeep("btn_enter");
    enter->Get<engine::Button>()->clicked.Add(
        {this, [] { ::SendMessage(GameCustomEvent::ON_OPEN_TASK); }});
    Watcher::On(MessageTypes::NewbieGuide_GuideEnd, {this, &TaskFunEenterView::OnGuideEnd});
    model = GetModel(EnumGameModel::TaskFunModel).As<TaskFunModel>();
    model->BindData(TaskFunModel::Ready, {this, &TaskFunEenterView::ShowReady});
    // Draws the count the model already has, without waiting for its next change.
    ShowReady(model->GetData(TaskFunModel::Ready));
    if (!model->IsKnown())
        model->InitTaskBase({});
    if (auto guides = NewbieGuideController::GetInstance()) // also before its first step
        Frame()->SetActive(!guides->mDataModel->CheckIsGuide(GuideType::NewbieGuide));
}

void TaskFunEenterView::ShowReady(const Any& count) {
    // Data that holds no int counts as 0, so the mark stays off.
    Frame()->FindDeep("Ready")->SetActive(count.TryAs<int>().value_or(0) > 0);
}
