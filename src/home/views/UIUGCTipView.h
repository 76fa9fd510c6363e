// UIUGCTipView: tells those who made clothes that these are on their way. It goes by itself.
#pragma once

#include "ui/mvc/BaseView.h"

class UIUGCTipView final : public brask::uikit::BaseView {
    DESCRIBED(UIUGCTipView)
    UIUGCTipView()
        : BaseView({.mPrefabPath = "Create/UGCClothTipView", .mRootNodeLayer = UILayer::Popup}) {}

    void OnActive() override;
};
