/*
 * Opens and closes two popups, one for gifts and one for coins or diamonds, as messages ask for
 * it. Init binds the messages. An open message first opens the view and then hands its data to the
 * page inside, and leaving the scene closes both.
 */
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
    UIManager::Open(view, EnumUIView::GiftSendWishView);
    // Whoever sends ON_SENDGIFT_OPEN has to put a Shared<GiftSendWishData> into it, as the page
    // gets what As finds. Without a view the data is dropped.
    if (view)
        view->Frame()->Get<UIGiftSend>()->OnOpen(*data.As<Shared<GiftSendWishData>>());
}
void GiftSendContorller::OnCloseView() { UIManager::Close(view); }

void GiftSendContorller::OnSendGiftDetailOpen(const Any& data) {
    UIManager::Open(dView, EnumUIView::GiftSendDetailView);
    // Here the message has to carry a Shared<GiftSendData> instead.
    if (dView)
        dView->Frame()->Get<UIGiftSendDetail>()->OnOpen(*data.As<Shared<GiftSendData>>());
}
void GiftSendContorller::OnSendGiftDetailClose() { UIManager::Close(dView); }
