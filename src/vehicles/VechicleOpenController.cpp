/*
 * Links a small vehicle panel to the message system. The controller opens and closes the view when
 * messages arrive, while the panel's own methods hand the user's choice to VehicleManager. Its
 * Close only sends a message, so the controller alone touches the view.
 */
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
    // Any type but 0 makes PlayerExitVehicle clear the user's own vehicle, even one that they
    // aren't sitting in.
    constexpr int asked = 2;
    VehicleManager::GetInstance()->PlayerExitVehicle(asked);
}
void UIVechicleOpen::Clear() { VehicleManager::GetInstance()->PlayerClearVehicle(0); }
void UIVechicleOpen::Close() { SendMessage(GameCustomEvent::CLOSE_VechicleOpen_VIEW); }

void VechicleOpenController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_VechicleOpen_VIEW, {this, &VechicleOpenController::OpenView});
    BindMsg(GameCustomEvent::CLOSE_VechicleOpen_VIEW, {this, &VechicleOpenController::CloseView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &VechicleOpenController::CloseView});
}

void VechicleOpenController::OpenView(const Any& payload) {
    // Without a payload nothing opens, so senders pass one although its content isn't read.
    if (payload)
        UIManager::Open(view_, EnumUIView::VechicleOpenView);
}

void VechicleOpenController::CloseView() { UIManager::Close(view_); }
