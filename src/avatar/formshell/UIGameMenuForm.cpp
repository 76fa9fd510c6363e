/*
 * Leads from the older editor's menu to other places. Three of the ways hand their move to
 * AvatarForm::AskAndThen as a callback; OpenShopView stays within the forms and opens the next one
 * directly.
 */
#include "avatar/formshell/UIGameMenuForm.h"

#include "avatar/formshell/AvatarForm.h"
#include "avatar/formshell/GameMainMenuForm.h"
#include "avatar/formshell/ProcedureCustomRole.h"
#include "avatar/formshell/UIExtension.h"

namespace VantaClient {

DESCRIBE(UIGameMenuForm, UGuiForm,
         METHODS(OpenBehaviorView, OpenShopView, OpenAnimationCreate, GoToVanta))

void UIGameMenuForm::OpenBehaviorView() {
    Close();
    AvatarForm::AskAndThen([] { GameMainMenuController::SwitchView("me"); });
}

void UIGameMenuForm::OpenShopView() {
    Close();
    UIExtension::OpenUIForm(UIFormId::CustomRole);
}

void UIGameMenuForm::OpenAnimationCreate() {
    AvatarForm::AskAndThen([] { ProcedureCustomRole::GoToAni(); });
}
void UIGameMenuForm::GoToVanta() { AvatarForm::AskAndThen(&ProcedureCustomRole::GoToVanta); }

} // namespace VantaClient
