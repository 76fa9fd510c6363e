#include "tasks/panel/TaskFunEenterView.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "tasks/NewbieGuideController.h"

DESCRIBE(TaskFunEenterView, brask::uikit::BaseView)

void TaskFunEenterView::OnCreate() {
    BaseView::OnCreate();
    Frame()
        ->FindDeep("btn_enter")
        ->Get<engine::Button>()
        ->clicked.Add({this, [] { ::SendMessage(GameCustomEvent::ON_OPEN_TASK); }});
    Watcher::On(MessageTypes::NewbieGuide_GuideEnd, {this, &TaskFunEenterView::OnGuideEnd});
    if (auto guides = NewbieGuideController::GetInstance()) // also before its first step
        Frame()->SetActive(!guides->mDataModel->CheckIsGuide(GuideType::NewbieGuide));
}

void TaskFunEenterView::OnDestroy() {
    Watcher::Off(MessageTypes::NewbieGuide_GuideEnd, {this, &TaskFunEenterView::OnGuideEnd});
    BaseView::OnDestroy();
}
