// UIJumpToShopController: sends users of an outdated client to the store. Nothing else starts then.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIJumpToShop final : public brask::uikit::BaseView {
    DESCRIBED(UIJumpToShop)

    void OnCreate() override;
    void JumpToAppShop();

protected:
    void ParseViewCfgData() override;
};

class UIJumpToShopController final : public brask::uikit::BaseController {
    DESCRIBED(UIJumpToShopController)

    void Init() override;
    void OnOpenView();
    void OnCloseView();

private:
    Ref<UIJumpToShop> mView;
};
