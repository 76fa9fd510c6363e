// CreatorShopView: the page with what one person made and sells; see UICreatorShop.
#pragma once

#include "ui/mvc/BaseView.h"

class CreatorShopView final : public brask::uikit::BaseView {
    DESCRIBED(CreatorShopView)

    void OnShowList(const std::string& userId);
    void OnCreate() override;

private:
    void ParseViewCfgData() override;
};
