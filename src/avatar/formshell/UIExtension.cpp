#include "avatar/formshell/UIExtension.h"

#include "avatar/create/RoleCreateData.h"
#include "avatar/formshell/ImageCardForm.h"
#include "avatar/record/WebRequestUtility.h"
#include "config/language/MultipleLanguageManager.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

namespace VantaClient {

static Ref<Node> Layer() {
    return brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
}

Ref<UGuiForm> UIExtension::GetUIForm(UIFormId id) {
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

void UIExtension::OpenImageCard() {
    WebRequestUtility::UserMouldUser([] {
        if (auto open = GetUIForm(UIFormId::ImageCardForm))
            open.As<ImageCardForm>()->RefreshList();
        else
            OpenUIForm(UIFormId::ImageCardForm);
    });
}

void UIExtension::OpenSelectSystemCard() {
    auto request = Create<RoleCreateData>();
    request->isFirst = false;
    request->OnCreateComplete = [](const Shared<MouldSystemCopyData>&) { OpenImageCard(); };
    SendMessage(GameCustomEvent::Open_RoleCreateView, request);
}

} // namespace VantaClient
