// HomeJumpController: shows new users what there is to do, one card after the other, as the server lists them.
#pragma once

#include "ui/mvc/BaseController.h"

class HomeJumpView;

class HomeJumpController final : public brask::uikit::BaseController {
    DESCRIBED(HomeJumpController)

    void Init() override;
    void Close();

private:
    void OnOpenView(const Any& cards);
    void OnCloseView() { Close(); }

    Ref<HomeJumpView> mView;
};
