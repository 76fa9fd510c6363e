#include "games/spacewolf/panels/SKResultView.h"

DESCRIBE(SKResultView, brask::uikit::BaseView)

void SKResultView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "SceneModule/SpaceKill/UISKResult";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}
