#include "commerce/gifts/GiftSendContorller.h"

#include "commerce/gifts/GiftSendWishData.h"
#include "commerce/gifts/UIGiftSend.h"
#include "commerce/gifts/UIGiftSendDetail.h"
#include "core/events/MessageTypes.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(GiftSendWishView, brask::uikit::BaseView)
DESCRIBE(GiftSendDetailView, brask::uikit::BaseView)
DESCRIBE(GiftSendContorller, brask::uikit::BaseController)

using brask::uikit::UIManager;

void GiftSendWishView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "Gift/GiftSendNew/UIGiftSend";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}
void GiftSendDetailView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "Gift/GiftSendNew/UIGiftSendDetail";
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}

void GiftSendContorller::Init() {
    BaseController::Init();
    using C = GiftSendContorller;
    BindMsg(GameCustomEvent::ON_SENDGIFT_OPEN, {this, &C::OnOpen});
    BindMsg(GameCustomEvent::ON_SENDGIFT_CLOSE, {this, &C::OnCloseView});
    BindMsg(GameCustomEvent::ON_GIFTSEND_OPEN, {this, &C::OnSendGiftDetailOpen});
    BindMsg(GameCustomEvent::ON_GIFTSEND_CLOSE, {this, &C::OnSendGiftDetailClose});
    Watcher::On(MessageTypes::SceneQuit, {this, &C::OnSendGiftDetailClose});
    Watcher::On(MessageTypes::SceneQuit, {this, &C::OnCloseView});
}

void GiftSendContorller::OnOpen(const Any& data) {
    if (!view)
        view = UIManager::Inst()->PushView(EnumUIView::GiftSendWishView).As<GiftSendWishView>();
    if (view)
        view->Frame()->Get<UIGiftSend>()->OnOpen(*data.As<Shared<GiftSendWishData>>());
}
void GiftSendContorller::OnCloseView() {
    if (view)
        UIManager::Inst()->CloseView(std::exchange(view, nullptr));
}

void GiftSendContorller::OnSendGiftDetailOpen(const Any& data) {
    if (!dView)
        dView =
            UIManager::Inst()->PushView(EnumUIView::GiftSendDetailView).As<GiftSendDetailView>();
    if (dView)
        dView->Frame()->Get<UIGiftSendDetail>()->OnOpen(*data.As<Shared<GiftSendData>>());
}
void GiftSendContorller::OnSendGiftDetailClose() {
    if (dView)
        UIManager::Inst()->CloseView(std::exchange(dView, nullptr));
}
