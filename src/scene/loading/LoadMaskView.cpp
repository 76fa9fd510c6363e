#include "scene/loading/LoadMaskView.h"

DESCRIBE(LoadMaskView, brask::uikit::BaseView)

void LoadMaskView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "Load/UILoadMask";
    mViewCfgData.mRootNodeLayer = UILayer::System;
}
