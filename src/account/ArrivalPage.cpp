/*
 * Puts up a stand-by page under the default canvas when a message has no listener, takes it down
 * again, and signs the user out from it.
 */
#include "account/ArrivalPage.h"

#include "account/channel/UIChangeAccountControl.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "scene/LoadController.h"
#include "ui/mvc/Emvc.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(ArrivalPage, Behaviour, METHODS(OnSignOut))

void ArrivalPage::OpenInsteadOf(EnumId message) {
    // Listeners must be registered before this call, or the page opens as well.
    if (brask::uikit::Emvc::Inst()->EventBus()->HasEventType(message))
        return;
    // Removes an earlier page, so that repeated calls don't pile them up.
    Close();
    auto page = ConstantUtils::LoadResouces<ArrivalPage>(
        "UI/Login/UIArrival",
        brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Default));
    if (page)
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
            &page->ThisNode());
    // Done even if the page could not be loaded, so the loading view doesn't stay.
    LoadController::GetInstance()->CloseView();
}

void ArrivalPage::Close() {
    if (auto page = Node::FindBehaviour<ArrivalPage>())
        Destroy(&page->ThisNode());
}

void ArrivalPage::OnSignOut() { UIChangeAccountControl::Inst()->Logout(); }
