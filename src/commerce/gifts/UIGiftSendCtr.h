// UIGiftSendCtr: the banner that tells a room who gives whom a gift. Whoever shows it sends OPEN_GIFT_SEND_VIEW with a
// GiftMessage as text.
#pragma once

#include "commerce/gifts/GiftMessage.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class GiftSendView;

class UIGiftSendView final : public brask::uikit::BaseView {
    DESCRIBED(UIGiftSendView)
    UIGiftSendView()
        : BaseView({.mPrefabPath = "Gift/GiftSendView2", .mRootNodeLayer = UILayer::Guide}) {}
};

class UIGiftSendCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIGiftSendCtr)

    void Init() override;
    void OnCloseView();

private:
    void OnOpenView(const Any& message);

    Ref<UIGiftSendView> uIGiftSendView;
};

// It shows for three seconds, or until the next gift.
class GiftSendView final : public Behaviour {
    DESCRIBED(GiftSendView)

    void SetData(const GiftMessage& gift);

private:
    Routine IEShow();

    Ref<engine::Label> txt_sendName, txt_getName, txt_giftNum;
    Ref<engine::Picture> rawImage_send_Icon, rawImage_getName_Icon, rawImage_gift_Icon;
};
