/*
 * Loads a form with an input field onto the popup layer and hands the trimmed name to the callback
 * that Open was given. Confirm closes the form before the callback runs; Close alone destroys it
 * without calling anybody.
 */
#include "avatar/editor/CustomRoleDialogForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/InputField.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

namespace VantaClient {

DESCRIBE(CustomRoleDialogForm, Behaviour, FIELDS(Input), METHODS(Confirm, Close))

void CustomRoleDialogForm::Open(const Callback<std::string>& confirmAction) {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    auto form = ConstantUtils::LoadResouces<Node>("UI/CustomRole/CustomRoleDialogForm", layer);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(form);
    form->Get<CustomRoleDialogForm>()->confirmAction = confirmAction;
}

void CustomRoleDialogForm::Confirm() {
    // A name of nothing but spaces counts as empty, so the form stays open.
    const std::string name(engine::Trim(Input->Text()));
    if (name.empty())
        return;
    Close();
    std::exchange(confirmAction, {})(name); // once, however fast somebody taps
}

void CustomRoleDialogForm::Close() { Destroy(&ThisNode()); }

} // namespace VantaClient
