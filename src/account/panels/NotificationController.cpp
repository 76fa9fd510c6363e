/*
 * Wires the two buttons of the notification popup. Both close it by the same message, and OkBtnFun
 * then also has the platform SDK ask for the permission to post notifications, so declining here
 * never reaches that request.
 */
#include "account/panels/NotificationController.h"

#include "engine/controls/Button.h"
#include "platform/PalluPlatformSDK.h"

DESCRIBE(NotificationView, brask::uikit::BaseView)
DESCRIBE(NotificationController, PageController)

void NotificationView::OnCreate() {
    BaseView::OnCreate();
    auto button = [this](const char* name) {
        return mFrameObj->FindDeep(name)->Get<engine::Button>();
    };
    button("CloseBtn")->clicked.Add({this, &NotificationView::CloseBtnFun});
    button("OkBtn")->clicked.Add({this, &NotificationView::OkBtnFun});
}

void NotificationView::CloseBtnFun() { SendMessage(GameCustomEvent::CLOSE_Notification_VIEW); }

void NotificationView::OkBtnFun() {
    SendMessage(GameCustomEvent::CLOSE_Notification_VIEW);
    PalluPlatformSDK::GetInstance()->PermissionPOST_NOTIFICATIONS();
}
