// PrivacyPolicyController: shows the privacy policy and the terms of service, to read or to agree to:
//
//   SendMessage(GameCustomEvent::OPEN_PRICACYPOLICY_VIEW, Callback<bool>{this, &MyView::OnAnswer});
//
// Not in use yet: IsAgree.
#pragma once

#include "ui/mvc/BaseController.h"

class PrivacyPolicyView;

class PrivacyPolicyController final : public brask::uikit::BaseController {
    DESCRIBED(PrivacyPolicyController)

    static bool IsAgree(); // as character creation asked

    void Init() override;
    void OnOpenView(const Any& data); // perhaps a Callback<bool>, which hears the answer
    void OnOpenViewNoSelect();
    void OnOpenTermsViewNoSelect();
    void OnCloseView();

private:
    void Open();
    Ref<PrivacyPolicyView> mView;
};
