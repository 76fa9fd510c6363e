/*
 * Shows on a bar how far the creation of a character has come. The controller opens and closes the
 * page on two messages. The view hears of each step by a third, turns it into a share of six with
 * Filled and lets a tween move the bar there.
 */
#include "home/views/SceneRoleScheduleController.h"

#include "engine/controls/Progress.h"
#include "engine/scene/Tween.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SceneRoleScheduleController, brask::uikit::BaseController)
DESCRIBE(SceneRoleScheduleView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void SceneRoleScheduleController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_SceneRoleSchedule_VIEW,
            {this, &SceneRoleScheduleController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_SceneRoleSchedule_VIEW,
            {this, &SceneRoleScheduleController::OnCloseView});
}

void SceneRoleScheduleController::OnOpenView() {
    UIManager::Open(mView, EnumUIView::SceneRoleScheduleView);
}

void SceneRoleScheduleController::OnCloseView() { UIManager::Close(mView); }

void SceneRoleScheduleView::OnCreate() {
    BaseView::OnCreate();
    mschedule = mFrameObj->FindDeep("schedule")->Get<engine::Progress>();
    mschedule->SetValue(0);
    BindMsg(GameCustomEvent::BackBtn_RoleCreate,
            {this, &SceneRoleScheduleView::BackBtn_RoleCreateFun});
}

// Some steps are on the way to others, and change nothing.
static float Filled(SceneRoleSelectType step) {
    using enum SceneRoleSelectType;
    switch (step) {
    case InitPoint:
    case SelectGender: return 1;
    case InitData: return 2;
    case SelectRole: return 3;
    case RoleTShow: return 4;
    case SelectFace: return 5;
    case ShowBody: return 6;
    default: return 0;
    }
}

void SceneRoleScheduleView::BackBtn_RoleCreateFun(const Any& step) {
    auto now = step.TryAs<SceneRoleSelectType>();
    // RoleTShow gives 4 of 6, about 0.67. A message without a step gives 0, just as a step that
    // changes nothing does, and the bar then stays where it is.
    float filled = now ? Filled(*now) / 6 : 0;
    if (filled == 0)
        return;
    // An older tween would go on setting its own values beside the new one. The new one starts
    // from where the bar stands now.
    engine::KillTweens(mschedule);
    engine::StartTween(mschedule, 1, [bar = mschedule, from = mschedule->Value(), filled](float t) {
        // From 0.5 to 0.67, a t of 0.5 sets about 0.58. An earlier step moves the bar back in the
        // same way.
        bar->SetValue(from + (filled - from) * t);
    });
}
