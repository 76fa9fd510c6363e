/*
 * Creates forms on the popup layer and finds them again by name: OpenUIForm names the top node
 * after the id, and GetUIForm compares with that. No separate list of open forms is kept. The two
 * card forms ask WebRequestUtility for their data first and open in its callback.
 */
#include "avatar/formshell/UIExtension.h"

#include "avatar/formshell/DialogForm.h"
#include "avatar/formshell/ImageCardForm.h"
#include "avatar/formshell/LoadingForm.h"
#include "avatar/formshell/SelectSystemCardForm.h"
#include "avatar/record/WebRequestUtility.h"
#include "config/language/MultipleLanguageManager.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

namespace VantaClient {

static Ref<Node> Layer() {
    return brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
}

Ref<UGuiForm> UIExtension::GetUIForm(UIFormId id) {
    // A form that is fading out no longer counts, so the same form can be opened anew meanwhile.
    for (const auto& form : Layer()->GetAllBelow<UGuiForm>())
        if (form->ThisNode().Name() == EnumName(id) && !form->IsClosing())
            return form;
    return {};
}

Ref<UGuiForm> UIExtension::OpenUIForm(UIFormId id, const Any& userData) {
    if (GetUIForm(id))
        return {};
    const std::string name(EnumName(id));
    auto form = ConstantUtils::LoadResouces<UGuiForm>("UI/UIForms/" + name, Layer());
    if (!form) {
        Log::Warning(Format("Can not load UI form '{0}' from data table.", name));
        return {};
    }
    // Without this name GetUIForm would miss the form, and a second one could be opened over it.
    form->ThisNode().SetName(name);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        &form->ThisNode());
    form->OnOpen(userData);
    return form;
}

void UIExtension::CloseGameForm(UIFormId id) {
    if (auto form = GetUIForm(id))
        form->CloseNow();
}

void UIExtension::CloseAllForms() {
    for (const auto& form : Layer()->GetAllBelow<UGuiForm>())
        form->CloseNow();
}

void UIExtension::OpenDialog(const DialogParams& question) {
    // CloseNow marks the old dialog as closing, so OpenUIForm doesn't mistake it for an open one
    // even if its node is still there.
    CloseGameForm(UIFormId::DialogForm); // the last question counts
    OpenUIForm(UIFormId::DialogForm, question);
}

void UIExtension::OpenLoading(LoadingStyle style) { OpenUIForm(UIFormId::LoadingForm, style); }

void UIExtension::OpenImageCard() {
    WebRequestUtility::UserMouldUser([] {
        // OpenUIForm does nothing for a form that is already open, so that one is refreshed
        // instead.
        if (auto open = GetUIForm(UIFormId::ImageCardForm))
            open.As<ImageCardForm>()->RefreshList();
        else
            OpenUIForm(UIFormId::ImageCardForm);
    });
}

void UIExtension::OpenSelectSystemCard(bool canclose) {
    WebRequestUtility::UserMouldSystem(SelectSystemCardForm::OfferedGender(), [=] {
        OpenUIForm(UIFormId::SelectSystemCardForm, canclose);
    });
}

} // namespace VantaClient
