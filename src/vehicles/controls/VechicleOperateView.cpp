/*
 * Finds the controls on the page's frame when it is created, and from then on passes each vehicle
 * to them.
 */
#include "vehicles/controls/VechicleOperateView.h"

#include "vehicles/controls/UIVechicleOperate.h"

DESCRIBE(VechicleOperateView, brask::uikit::BaseView)

void VechicleOperateView::OnCreate() {
    BaseView::OnCreate();
    mUI = mFrameObj->Get<UIVechicleOperate>();
    mUI->OnShow();
}

void VechicleOperateView::ShowOperate(const Vehicle::VechicleOperateClass& vehicle) {
    if (mUI)
        mUI->ShowOperate(vehicle);
}
