// NotificationController: asks the user to let us send notifications.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class NotificationView final : public brask::uikit::BaseView {
    DESCRIBED(NotificationView)

    void OnCreate() override;

protected:
    void ParseViewCfgData() override;

private:
    void CloseBtnFun();
    void OkBtnFun();
};

class NotificationController final : public brask::uikit::BaseController {
    DESCRIBED(NotificationController)

    static Ref<NotificationController> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView();
    void OnCloseView();

private:
    static inline Ref<NotificationController> instance;
    Ref<NotificationView> mView;
};
