/*
 * Two messages drive the page with the controls. The opening one carries the vehicle: it pushes
 * the page if there is none yet, and then hands the vehicle to it, so a second message while the
 * page is open changes the vehicle and not the page. The closing one takes the page away and
 * reports that the ride is over.
 */
#include "vehicles/controls/VechicleOperateController.h"

#include "chat/panel/CommonChatSystemController.h"
#include "core/events/MessageTypes.h"
#include "npc/timeline/Taken.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "vehicles/controls/VechicleOperateView.h"

DESCRIBE(VechicleOperateController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void VechicleOperateController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_VechicleOperate_VIEW,
            {this, &VechicleOperateController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_VechicleOperate_VIEW,
            {this, &VechicleOperateController::OnCloseView});
}

void VechicleOperateController::OnOpenView(const Any& data) {
    auto vehicle = data.TryAs<Vehicle::VechicleOperateClass>();
    if (!vehicle)
        return;
    if (!view_) {
        // Passengers have no pedals, and need no room for them.
        if (vehicle->type != Vehicle::VehicleKingType::END)
            CommonChatSystemController::MakeRoomFor(EnumUIView::VechicleOperateView);
        view_ =
            UIManager::Inst()->PushView(EnumUIView::VechicleOperateView).As<VechicleOperateView>();
    }
    // The push may leave view_ empty, and then there is nothing to show the vehicle on.
    if (!view_)
        return;
    view_->ShowOperate(*vehicle);
    Taken::OnWheel(view_->Frame());
}

void VechicleOperateController::OnCloseView() {
    UIManager::Close(view_);
    // This goes out even if no page was open.
    Watcher::Dispatch(MessageTypes::VehicleEnter, -1);
}
