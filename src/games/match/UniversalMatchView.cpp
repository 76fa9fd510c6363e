#include "games/match/UniversalMatchView.h"

#include "games/match/UniversalMatchMono.h"

DESCRIBE(UniversalMatchView, brask::uikit::BaseView)

void UniversalMatchView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "UniversalMatchUI/UniversalMatchUI";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}

void UniversalMatchView::OnCreate() {
    BaseView::OnCreate();
    universalMatchMono = mFrameObj->Get<UniversalMatchMono>();
}
