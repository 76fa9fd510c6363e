// MyQRCodeController: the user's code alone, for pages that don't show the whole card.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

// Pairs a popup that wires its buttons and fills itself on creation with a controller that opens
// and closes it. The controller holds the view and gives itself out through Instance(), which is
// empty until Init has run.
class MyQRCodeView final : public brask::uikit::BaseView {
    DESCRIBED(MyQRCodeView)
    MyQRCodeView()
        : BaseView({.mPrefabPath = "MYQRCODE/MyQRCODE", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;

private:
    void Refresh();
    void Save();
};

class MyQRCodeController final : public brask::uikit::BaseController {
    DESCRIBED(MyQRCodeController)

    static Ref<MyQRCodeController> Instance() { return instance; }

    void Init() override;
    void Open();
    void Close();

private:
    Ref<MyQRCodeView> myQRCodeView;
    static inline Ref<MyQRCodeController> instance;
};
