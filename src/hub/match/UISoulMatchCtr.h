// UISoulMatchCtr: the page that looks for a stranger to meet, and leads both into a room of their own.
//
//   SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UISoulMatchView final : public brask::uikit::BaseView {
    DESCRIBED(UISoulMatchView)
    UISoulMatchView()
        : BaseView({.mPrefabPath = "PartyView/SoulMatch", .mRootNodeLayer = UILayer::Popup}) {}
};

class UISoulMatchCtr final : public brask::uikit::BaseController {
    DESCRIBED(UISoulMatchCtr)

    static Ref<UISoulMatchCtr> GetInstance() { return instance; }

    void Init() override;
    void CloseView();

private:
    void OnOpenView();

    static inline Ref<UISoulMatchCtr> instance;
    Ref<UISoulMatchView> uISoulMatchView;
};
