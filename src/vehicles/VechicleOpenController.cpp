#include "vehicles/VechicleOpenController.h"

#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "vehicles/VehicleManager.h"

DESCRIBE(UIVechicleOpen, Behaviour, METHODS(Enter, GetOff, Clear, Close))
DESCRIBE(VechicleOpenView, brask::uikit::BaseView)
DESCRIBE(VechicleOpenController, brask::uikit::BaseController)

using brask::uikit::UIManager, Vehicle::VehicleManager;

void UIVechicleOpen::Enter() { VehicleManager::GetInstance()->PlayerEnterVehicle(); }
void UIVechicleOpen::GetOff() {
    constexpr int asked = 2;
    VehicleManager::GetInstance()->PlayerExitVehicle(asked);
}
void UIVechicleOpen::Clear() { VehicleManager::GetInstance()->PlayerClearVehicle(0); }
void UIVechicleOpen::Close() { SendMessage(GameCustomEvent::CLOSE_VechicleOpen_VIEW); }

void VechicleOpenView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "VechicleOpen/UIVechicleOpen";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
    ViewCfgData().mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void VechicleOpenController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_VechicleOpen_VIEW, {this, &VechicleOpenController::OpenView});
    BindMsg(GameCustomEvent::CLOSE_VechicleOpen_VIEW, {this, &VechicleOpenController::CloseView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &VechicleOpenController::CloseView});
}

void VechicleOpenController::OpenView(const Any& payload) {
    if (!payload || view_)
        return;
    view_ = UIManager::Inst()->PushView(EnumUIView::VechicleOpenView).As<VechicleOpenView>();
    if (view_)
        view_->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                 {this, &VechicleOpenController::OnViewDestroyHandler});
}

void VechicleOpenController::CloseView() {
    if (auto view = std::exchange(view_, nullptr))
        UIManager::Inst()->CloseView(view);
}
