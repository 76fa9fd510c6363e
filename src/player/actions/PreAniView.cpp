#include "player/actions/PreAniView.h"

DESCRIBE(PreAniDataModel, brask::uikit::BaseModel)
DESCRIBE(PreAniProxy, brask::uikit::BaseProxy)
DESCRIBE(PreAniView, brask::uikit::BaseView)
DESCRIBE(PreAniLandScapeView, brask::uikit::BaseView)

void PreAniView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "SceneModule/UIPreAni";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}
void PreAniLandScapeView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "SceneModule/UIPreAniLandScape";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}
