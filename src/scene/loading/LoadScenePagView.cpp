#include "scene/loading/LoadScenePagView.h"

#include "engine/controls/Button.h"

DESCRIBE(LoadScenePagView, brask::uikit::BaseView)

void LoadScenePagView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "LoadScenePag/UILoadScenePag";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void LoadScenePagView::OnCreate() {
    BaseView::OnCreate();
    Frame()->Find("Image/Button")->Get<engine::Button>()->clicked.Add({this, [this] {
                                                                           mCallBtn();
                                                                       }});
}
