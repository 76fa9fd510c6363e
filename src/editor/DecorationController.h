// DecorationController: opens the page of the scene editor, whose work DecorationManager does.
// Not in use yet: OpenUserId.
#pragma once

#include "ui/mvc/BaseController.h"

class DecorationView;

class DecorationController final : public brask::uikit::BaseController {
    DESCRIBED(DecorationController)

    static Ref<DecorationController> GetInstance() { return instance; }

    void Init() override;
    void SetOpenUserId(const std::string& userid) {
        mUserId = userid;
    } // whose scene is edited next
    const std::string& OpenUserId() const { return mUserId; }

private:
    void OnOpenDecoration();
    void OnCLOSE_Decoration_VIEW();

    static inline Ref<DecorationController> instance;
    std::string mUserId;
    Ref<DecorationView> mview;
};
