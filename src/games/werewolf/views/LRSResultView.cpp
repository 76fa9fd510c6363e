#include "games/werewolf/views/LRSResultView.h"

DESCRIBE(LRSResultView, brask::uikit::BaseView)

void LRSResultView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "SceneModule/LRS/UILRSResult";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}
