#include "account/panels/NotificationController.h"

#include "engine/controls/Button.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NotificationView, brask::uikit::BaseView)
DESCRIBE(NotificationController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void NotificationController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_Notification_VIEW, {this, &NotificationController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_Notification_VIEW, {this, &NotificationController::OnCloseView});
}

void NotificationController::OnOpenView() {
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::NotificationView).As<NotificationView>();
}

void NotificationController::OnCloseView() {
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}

void NotificationView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "Notification/UINotification";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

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
