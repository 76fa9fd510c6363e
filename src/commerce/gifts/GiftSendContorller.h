// GiftSendContorller: what one can give somebody from their card or their page: coins, diamonds, or a wish of theirs.
// Messages open it: ON_SENDGIFT_OPEN with a GiftSendWishData, ON_GIFTSEND_OPEN with a GiftSendData.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class GiftSendWishView final : public brask::uikit::BaseView {
    DESCRIBED(GiftSendWishView)
protected:
    void ParseViewCfgData() override;
};

class GiftSendDetailView final : public brask::uikit::BaseView {
    DESCRIBED(GiftSendDetailView)
protected:
    void ParseViewCfgData() override;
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
