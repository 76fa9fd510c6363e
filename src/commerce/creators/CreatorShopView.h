// CreatorShopView: the page with what one person made and sells; see UICreatorShop.
#pragma once

#include "ui/mvc/BaseView.h"

class CreatorShopView final : public brask::uikit::BaseView {
    DESCRIBED(CreatorShopView)
    CreatorShopView()
        : BaseView({.mPrefabPath = "CreatorShop/UICreatorShop", .mRootNodeLayer = UILayer::Popup}) {
    }

    void OnShowList(const std::string& userId);
    void OnCreate() override;
};
