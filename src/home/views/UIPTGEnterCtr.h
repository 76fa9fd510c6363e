// UIPTGEnterCtr: opens the way into the studio where shows are made.
#pragma once

#include "ui/mvc/BaseController.h"

class UIPTGEnterCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIPTGEnterCtr)

    void Init() override;

private:
    void OnOpenView();
    void CloseFun();

    Ref<brask::uikit::IView> uiPKGEnterView;
};
