/*
 * Asks for a name, starting from the one it is given, and hands the trimmed result to
 * confirmAction.
 */
#include "avatar/editor/SuiitDialogView.h"

#include "engine/controls/InputField.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(CustomRoleDialogData, Record)
DESCRIBE(SuiitDialogView, Behaviour, FIELDS(Input), METHODS(ClickConfirmBtn, Close))

void SuiitDialogView::Open(const Shared<CustomRoleDialogData>& userData) {
    m_DialogData = userData;
    ThisNode().SetActive(true);
    Input->SetText(userData->name);
}

void SuiitDialogView::ClickConfirmBtn() {
    const std::string name(engine::Trim(Input->Text()));
    if (name.empty())
        return Toast("名字不能为空");
    // Closed before confirmAction runs; otherwise a dialog that it opens anew would be shut again
    // at once.
    Close();
    if (auto asked = std::exchange(m_DialogData, nullptr)) // once, however fast somebody taps
        asked->confirmAction(name);
}

void SuiitDialogView::Close() { ThisNode().SetActive(false); }
