/*
 * Fills its parts from a DialogParams, hiding those without a text, and sends every answer through
 * Answer.
 */
#include "avatar/formshell/DialogForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"

namespace VantaClient {

DESCRIBE(DialogForm, UGuiForm, METHODS(Confirm, Cancel, Other))

void DialogForm::OnOpen(const Any& params) {
    UGuiForm::OnOpen(params);
    params_ = params.As<DialogParams>();
    auto show = [this](const char* name, const std::string& text) {
        auto node = ThisNode().FindDeep(name);
        node->SetActive(!text.empty());
        ShowTranslated(node->GetBelow<engine::Label>(Inactive::Include), text);
    };
    show("Title", params_.Title);
    show("More", params_.Message);
    show("Confirm", params_.ConfirmText);
    show("Other", params_.OtherText);
    show("Cancel", params_.CancelText);
}

void DialogForm::Answer(const Callback<>& action) {
    // A second tap while the form closes is ignored, so one question runs at most one action.
    if (IsClosing())
        return;
    Close();
    action();
}

} // namespace VantaClient
