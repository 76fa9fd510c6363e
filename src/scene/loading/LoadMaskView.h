// LoadMaskView: lies over everything while the screen turns.
#pragma once

#include "ui/mvc/BaseView.h"

class LoadMaskView final : public brask::uikit::BaseView {
    DESCRIBED(LoadMaskView)
    LoadMaskView()
        : BaseView({.mPrefabPath = "Load/UILoadMask", .mRootNodeLayer = UILayer::System}) {}
};
