// VechicleOperateView: the page with the driving controls, over a room.
#pragma once

#include "ui/mvc/BaseView.h"
#include "vehicles/VechicleOperateClass.h"

class UIVechicleOperate;

class VechicleOperateView final : public brask::uikit::BaseView {
    DESCRIBED(VechicleOperateView)

    void OnCreate() override;
    void ShowOperate(const Vehicle::VechicleOperateClass& vehicle);

protected:
    void ParseViewCfgData() override;

private:
    Ref<UIVechicleOperate> mUI;
};
