// UICreatePartyCtr: the sheet where one opens a party of one's own.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

// Names the prefab and the layer of the sheet; UICreatePartyCtr opens and closes it.
class UICreatePartyView final : public brask::uikit::BaseView {
    DESCRIBED(UICreatePartyView)
    UICreatePartyView()
        : BaseView({.mPrefabPath = "Party/CreatePartyView", .mRootNodeLayer = UILayer::Popup}) {}
};

class UICreatePartyCtr final : public brask::uikit::BaseController {
    DESCRIBED(UICreatePartyCtr)

    static Ref<UICreatePartyCtr> GetInstance() { return instance; }

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    // Set by Init, so GetInstance gives nothing before that.
    static inline Ref<UICreatePartyCtr> instance;
    // Opening and closing share this reference, so the sheet that was opened is the one closed.
    Ref<UICreatePartyView> uICreatePartyView;
};
