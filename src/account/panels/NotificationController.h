// NotificationController: asks the user to let us send notifications.
#pragma once

#include "ui/mvc/FormPages.h"

// A popup with two buttons and the controller for it. The controller adds no logic: it hands its
// PageController base the view's id and the messages for opening and closing. The view's buttons
// send that same closing message instead of closing the view themselves.
class NotificationView final : public brask::uikit::BaseView {
    DESCRIBED(NotificationView)
    NotificationView()
        : BaseView({.mPrefabPath = "Notification/UINotification",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;

private:
    void CloseBtnFun();
    void OkBtnFun();
};

class NotificationController final : public PageController {
    DESCRIBED(NotificationController)
    NotificationController()
        : PageController({EnumUIView::NotificationView, GameCustomEvent::OPEN_Notification_VIEW,
                          GameCustomEvent::CLOSE_Notification_VIEW}) {}
};
