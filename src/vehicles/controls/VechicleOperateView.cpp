#include "vehicles/controls/VechicleOperateView.h"

#include "vehicles/controls/UIVechicleOperate.h"

DESCRIBE(VechicleOperateView, brask::uikit::BaseView)

void VechicleOperateView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "VechicleOperate/UIVechicleOperate";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void VechicleOperateView::OnCreate() {
    BaseView::OnCreate();
    mUI = mFrameObj->Get<UIVechicleOperate>();
    mUI->OnShow();
}

void VechicleOperateView::ShowOperate(const Vehicle::VechicleOperateClass& vehicle) {
    if (mUI)
        mUI->ShowOperate(vehicle);
}
