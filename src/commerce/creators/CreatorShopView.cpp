/*
 * Passes the person's id on to UICreatorShop and turns a tap on Back into a message, leaving the
 * closing itself to whoever handles that.
 */
#include "commerce/creators/CreatorShopView.h"

#include "commerce/creators/UICreatorShop.h"
#include "engine/controls/Button.h"

DESCRIBE(CreatorShopView, brask::uikit::BaseView)

void CreatorShopView::OnCreate() {
    BaseView::OnCreate();
    auto close = [this] { SendMessage(GameCustomEvent::CLOSE_CreatorShop_VIEW); };
    mFrameObj->Find("Top/Back")->Get<engine::Button>()->clicked.Add({this, close});
}

void CreatorShopView::OnShowList(const std::string& userId) {
    mFrameObj->Get<UICreatorShop>()->OnShow(userId);
}
