// PrivacyPolicyView: a page of rules with a button to agree, and perhaps one to decline.
#pragma once

#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
}
class HtmlPage;

class PrivacyPolicyView final : public brask::uikit::BaseView {
    DESCRIBED(PrivacyPolicyView)
    PrivacyPolicyView()
        : BaseView({.mPrefabPath = "Common/UIPrivacyPolicy", .mRootNodeLayer = UILayer::Popup}) {}

    // Among the files that the client brings along.
    std::string url = "PrivacyPolicy/en/privacy.html";

    void Open(const Any& data); // perhaps a Callback<bool> for the answer
    void OpenNoSelect();        // only to read

    void OnCreate() override;
    void OnDestroy() override { SetBusy(false); }

private:
    void SetBusy(bool isBusy);
    void Answer(bool agrees);

    Ref<HtmlPage> webView;
    Ref<engine::Button> agree, cancel;
    Callback<bool> answer_;
    bool isBusy_ = false;
};
