/*
 * Shows the privacy policy and the terms of service in one shared view, opened by three messages
 * and closed by two. Each opening first has UIManager open mView and then tells the view what to
 * load and whether there is an answer to give. The answer itself goes from the view to the
 * callback, not through this controller.
 */
#include "account/panels/PrivacyPolicyController.h"

#include "account/panels/PrivacyPolicyView.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(PrivacyPolicyController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// Only a stored 1 counts as agreement.
bool PrivacyPolicyController::IsAgree() { return GameTool::GetInt("AgreePrivacyPolicy") == 1; }

void PrivacyPolicyController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PRICACYPOLICY_VIEW, {this, &PrivacyPolicyController::OnOpenView});
    BindMsg(GameCustomEvent::OPEN_TERMSOFSERVICE_VIEW_NOSELECT,
            {this, &PrivacyPolicyController::OnOpenTermsViewNoSelect});
    BindMsg(GameCustomEvent::OPEN_PRICACYPOLICY_VIEW_NOSELECT,
            {this, &PrivacyPolicyController::OnOpenViewNoSelect});
    BindMsg(GameCustomEvent::CLOSE_PRICACYPOLICY_VIEW,
            {this, &PrivacyPolicyController::OnCloseView});
    BindMsg(GameCustomEvent::CLOSE_TERMSOFSERVICE_VIEW,
            {this, &PrivacyPolicyController::OnCloseView});
}

void PrivacyPolicyController::Open() { UIManager::Open(mView, EnumUIView::PrivacyPolicyView); }

void PrivacyPolicyController::OnOpenView(const Any& data) {
    PalluPlatformSDK::GetInstance()->TaEvent("privacy_open");
    Open();
    // Must follow Open, which is where mView gets its view.
    mView->Open(data);
}

void PrivacyPolicyController::OnOpenViewNoSelect() {
    Open();
    mView->OpenNoSelect();
}

void PrivacyPolicyController::OnOpenTermsViewNoSelect() {
    PalluPlatformSDK::GetInstance()->TaEvent("privacy_open");
    Open();
    // Set before OpenNoSelect, which starts to load whatever url holds by then.
    mView->url = "PrivacyPolicy/en/termsofservice.html";
    mView->OpenNoSelect();
}

void PrivacyPolicyController::OnCloseView() { UIManager::Close(mView); }
