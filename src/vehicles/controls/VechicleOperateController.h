// VechicleOperateController: opens the driving controls when the user gets into a vehicle, and closes them afterwards.
#pragma once

#include "ui/mvc/BaseController.h"

class VechicleOperateView;

class VechicleOperateController final : public brask::uikit::BaseController {
    DESCRIBED(VechicleOperateController)

    static Ref<VechicleOperateController> GetInstance() { return instance; }

    void Init() override;

private:
    void OnOpenView(const Any& vehicle);
    void OnCloseView();

    static inline Ref<VechicleOperateController> instance;
    Ref<VechicleOperateView> view_;
};
