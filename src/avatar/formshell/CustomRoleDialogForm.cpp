/*
 * Keeps the callback it was opened with until Confirm hands it a usable name.
 */
#include "avatar/formshell/CustomRoleDialogForm.h"

#include "avatar/ScreenShootManager.h"
#include "engine/controls/InputField.h"
#include "ui/dialogs/UniversalHnit.h"

namespace VantaClient {

DESCRIBE(CustomRoleDialogForm, UGuiForm, FIELDS(Input), METHODS(Confirm))

void CustomRoleDialogForm::OnOpen(const Any& confirmAction) {
    UGuiForm::OnOpen(confirmAction);
    confirmAction_ = confirmAction.As<Callback<std::string>>();
    Input->SetText(ScreenShootManager::GetInstance()->RefusedName());
}

void CustomRoleDialogForm::Confirm() {
    // Trimming comes first, so a name of nothing but spaces counts as empty and brings the hint
    // instead of an answer.
    const std::string name(engine::Trim(Input->Text()));
    if (name.empty())
        return Toast("名字不能为空");
    Close();
    std::exchange(confirmAction_, {})(name); // once, however fast somebody taps
}

} // namespace VantaClient
