// VIPPopWindowController: explains what VIP time gives, and watches when the user's own begins and ends.
//
//   VIPPopWindowController::Explain(power);
#pragma once

#include "commerce/vip/VipUnitConstant.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class VIPPopWindowBaseView : public brask::uikit::BaseView {
    DESCRIBED(VIPPopWindowBaseView)
    using BaseView::BaseView;

    void OnCreate() override;
    virtual void ConfigData(const VipUnitConstant::Power&) {} // what it says is in the template
};

class VIPUniversalPopView final : public VIPPopWindowBaseView {
    DESCRIBED(VIPUniversalPopView)
    VIPUniversalPopView()
        : VIPPopWindowBaseView({.mPrefabPath = "VIP/VipPop/VipUniversalPopView",
                                .mRootNodeLayer = UILayer::System}) {}
    void ConfigData(const VipUnitConstant::Power& power) override;
};

class VIPExclusiveBadgeView final : public VIPPopWindowBaseView {
    DESCRIBED(VIPExclusiveBadgeView)
    VIPExclusiveBadgeView()
        : VIPPopWindowBaseView({.mPrefabPath = "VIP/VipPop/VIPExclusiveBadgeView",
                                .mRootNodeLayer = UILayer::System}) {}
};

// The user's own name, as it moves at some levels.
class VipChatBubbleView final : public VIPPopWindowBaseView {
    DESCRIBED(VipChatBubbleView)
    VipChatBubbleView()
        : VIPPopWindowBaseView(
              {.mPrefabPath = "VIP/VipPop/VipChatBubbleView", .mRootNodeLayer = UILayer::System}) {}
    void OnCreate() override;
};

class VIPPopWindowController final : public brask::uikit::BaseController {
    DESCRIBED(VIPPopWindowController)

    static Ref<VIPPopWindowController> Instance() { return instance; }

    void Init() override;
    // By its message, with the id of the view that is for its kind.
    static void Explain(const VipUnitConstant::Power& power);

private:
    struct Opening {
        EnumUIView view;
        VipUnitConstant::Power power;
    };
    void WatchTime();
    void Open(const Any& page);
    void Close();

    Ref<VIPPopWindowBaseView> view;
    EnumUIView viewId_{};
    static inline Ref<VIPPopWindowController> instance;
};
