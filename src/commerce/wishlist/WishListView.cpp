/*
 * Frames the list of wishes: passes the owner on to UIWishList, turns the back button into a
 * closing event and forwards news to the list.
 */
#include "commerce/wishlist/WishListView.h"

#include "commerce/wishlist/UIWishList.h"
#include "engine/controls/Button.h"

DESCRIBE(WishListView, brask::uikit::BaseView)

void WishListView::OnCreate() {
    BaseView::OnCreate();
    auto close = [this] { SendMessage(GameCustomEvent::ON_WISHLIST_CLOSE); };
    mFrameObj->Find("Top/Back")->Get<engine::Button>()->clicked.Add({this, close});
    auto fulfilled = [this](const Any& goodsId) {
        // Calls the removal directly, because OnWished would ignore a wish on somebody else's
        // list.
        mFrameObj->Get<UIWishList>()->OnItemRemove(goodsId.As<std::string>());
    };
    BindMsg(GameCustomEvent::ON_WISHLIST_FRESH, {this, fulfilled});
    BindMsg(GameCustomEvent::Home_XiaoXi_TiShi,
            {mFrameObj->Get<UIWishList>(), &UIWishList::OnLetter});
}

void WishListView::OnOpen(const std::string& userId) {
    pageOwnerID = userId;
    mFrameObj->Get<UIWishList>()->ShowOf(userId);
}
void WishListView::Reload() { mFrameObj->Get<UIWishList>()->Reload(); }
