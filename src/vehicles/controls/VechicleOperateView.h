// VechicleOperateView: the page with the driving controls, over a room.
#pragma once

#include "ui/mvc/BaseView.h"
#include "vehicles/VechicleOperateClass.h"

class UIVechicleOperate;

// The constructor just names the prefab and its layers. The controls are a component of that
// prefab, so they can't be reached before OnCreate.
class VechicleOperateView final : public brask::uikit::BaseView {
    DESCRIBED(VechicleOperateView)
    VechicleOperateView()
        : BaseView({.mPrefabPath = "VechicleOperate/UIVechicleOperate",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;
    void ShowOperate(const Vehicle::VechicleOperateClass& vehicle);

private:
    // Empty until OnCreate has found it; ShowOperate does nothing until then.
    Ref<UIVechicleOperate> mUI;
};
