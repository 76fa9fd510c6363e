// VechicleOpenController: a small panel with all that one can do with vehicles, wherever their own buttons lack.
//
//   SendMessage(GameCustomEvent::OPEN_VechicleOpen_VIEW, 0);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIVechicleOpen final : public Behaviour {
    DESCRIBED(UIVechicleOpen)

    void Enter(); // the seat beside which the user stands
    void GetOff();
    void Clear(); // the user's own
    void Close();
};

class VechicleOpenView final : public brask::uikit::BaseView {
    DESCRIBED(VechicleOpenView)
    VechicleOpenView()
        : BaseView({.mPrefabPath = "VechicleOpen/UIVechicleOpen",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

class VechicleOpenController final : public brask::uikit::BaseController {
    DESCRIBED(VechicleOpenController)

    void Init() override;

private:
    void OpenView(const Any& payload);
    void CloseView();

    Ref<VechicleOpenView> view_;
};
