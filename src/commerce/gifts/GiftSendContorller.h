// GiftSendContorller: what one can give somebody from their card or their page: a gift, coins, diamonds, or
// a wish of theirs. Messages open it: ON_SENDGIFT_OPEN with a GiftSendWishData, ON_GIFTSEND_OPEN with a GiftSendData.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class GiftSendWishView final : public brask::uikit::BaseView {
    DESCRIBED(GiftSendWishView)
    GiftSendWishView()
        : BaseView(
              {.mPrefabPath = "Gift/GiftSendNew/UIGiftSend", .mRootNodeLayer = UILayer::Popup}) {}
};

class GiftSendDetailView final : public brask::uikit::BaseView {
    DESCRIBED(GiftSendDetailView)
    GiftSendDetailView()
        : BaseView({.mPrefabPath = "Gift/GiftSendNew/UIGiftSendDetail",
                    .mRootNodeLayer = UILayer::Popup}) {}
};

class GiftSendContorller final : public brask::uikit::BaseController {
    DESCRIBED(GiftSendContorller)

    void Init() override;

private:
    void OnOpen(const Any& data);
    void OnCloseView();
    void OnSendGiftDetailOpen(const Any& data);
    void OnSendGiftDetailClose();

    Ref<GiftSendWishView> view;
    Ref<GiftSendDetailView> dView;
};
