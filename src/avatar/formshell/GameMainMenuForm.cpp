/*
 * Turns a tap on a tab into a change of page. Each tab reports to SelectTopType, which waits for
 * AvatarForm::AskAndThen before SwitchView closes and opens forms, so an unsaved look can hold the
 * change back.
 */
#include "avatar/formshell/GameMainMenuForm.h"

#include "avatar/formshell/AvatarForm.h"
#include "avatar/formshell/ProcedureCustomRole.h"
#include "avatar/formshell/UIExtension.h"
#include "engine/controls/Toggle.h"
#include "ui/mvc/GameCustomEvent.h"

namespace VantaClient {

DESCRIBE(GameMainMenuForm, UGuiForm, FIELDS(toggleParent))

void GameMainMenuForm::Created() {
    UGuiForm::Created();
    for (const auto& tab : toggleParent->GetAllBelow<engine::Toggle>(Inactive::Include))
        tab->changed.Add({this, [=, this](bool isOn) {
                              if (isOn)
                                  SelectTopType(tab);
                          }});
}

void GameMainMenuForm::OnOpen(const Any& userData) {
    UGuiForm::OnOpen(userData);
    // This isn't the silent setter, so switching the tab on also runs SelectTopType and opens its
    // page.
    toggleParent->FindDeep("me")->Get<engine::Toggle>()->SetOn(true);
}

void GameMainMenuForm::SelectTopType(const Ref<engine::Toggle>& tab) {
    if (chosen_)
        chosen_->SetOnSilently(true); // the old tab stays marked until the other page opens
    AvatarForm::AskAndThen({this, [=, this] {
                                GameMainMenuController::SwitchView(tab->ThisNode().Name());
                                chosen_ = tab;
                                // The answer may come long after the tap, when the old tab has
                                // been marked again. Marking this one silently avoids a second run
                                // of SelectTopType.
                                tab->SetOnSilently(true);
                            }});
}

void GameMainMenuController::SwitchView(const std::string& name) {
    // Returns before CloseAllView, so this branch closes no form itself.
    if (name == "talk")
        return ProcedureCustomRole::GoToAni();
    CloseAllView();
    if (name == "me")
        UIExtension::OpenUIForm(UIFormId::NewCustomRoleForm);
    if (name == "shop") { // which is a page of the hub
        ProcedureCustomRole::Leave();
        SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    }
}

void GameMainMenuController::CloseAllView() {
    UIExtension::CloseGameForm(UIFormId::NewCustomRoleForm);
}

} // namespace VantaClient
