// WishListView: the page with what somebody wishes for; see UIWishList.
#pragma once

#include "ui/mvc/BaseView.h"

class WishListView final : public brask::uikit::BaseView {
    DESCRIBED(WishListView)
    WishListView()
        : BaseView({.mPrefabPath = "Shop/UIShopWishList", .mRootNodeLayer = UILayer::Popup}) {}

    void OnOpen(const std::string& userId);
    const std::string& Whose() const { return pageOwnerID; }
    void Reload();
    void OnCreate() override;

private:
    std::string pageOwnerID;
};
