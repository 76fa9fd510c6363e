/*
 * Keeps a label at the number of people in the scene, and has HandleForm let its stick go when the
 * view ends.
 */
#include "player/hud/HandleFormView.h"

#include "engine/ui/Label.h"
#include "player/hud/HandleForm.h"
#include "player/others/AiController.h"

DESCRIBE(HandleFormView, brask::uikit::BaseView)

void HandleFormView::OnCreate() {
    BaseView::OnCreate();
    handleForm = mFrameObj->Get<HandleForm>();
    BindMsg(GameCustomEvent::ChangeRoomRoleCount, {this, &HandleFormView::ShowRoleCount});
    ShowRoleCount(int(AiController::GetInstance()->All().size()));
}

void HandleFormView::ShowRoleCount(const Any& others) {
    // The number given leaves the user out, so no others shows as 1.
    mFrameObj->Find("roleCount/c1")->Get<engine::Label>()->SetText(ToText(others.As<int>() + 1));
}

void HandleFormView::OnDestroy() {
    BaseView::OnDestroy();
    if (handleForm)
        handleForm->HideUI();
}
