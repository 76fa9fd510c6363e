/*
 * Opens and closes the list of wishes and the sheet for giving, both on events, and carries out
 * the purchase. Give checks the purse, sends the request and ends in OnGiven or OnRefused. Either
 * may run long after the tap, so they work with the wish they were handed and check what is open
 * by then. The list learns of a gift through ON_WISHLIST_FRESH and is loaded anew after a refusal.
 */
#include "commerce/wishlist/WishListController.h"

#include "chat/messages/JsonChatDataList.h"
#include "commerce/dialog/WhenElsewhere.h"
#include "commerce/gifts/GiftSending.h"
#include "commerce/payment/Purse.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/wishlist/Wish2OtherView.h"
#include "commerce/wishlist/WishListView.h"
#include "commerce/wishlist/WishRecords.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "net/http/SharedCall.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunID.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(WishListController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void WishListController::Init() {
    BaseController::Init();
    // Instance() gives an empty reference until this has run.
    instance = this;
    using C = WishListController;
    BindMsg(GameCustomEvent::ON_WISHLIST_OPEN, {this, &C::OnOpen});
    BindMsg(GameCustomEvent::ON_WISHLIST_CLOSE, {this, &C::OnCloseView});
    BindMsg(GameCustomEvent::ON_SENDTOOTHER_OPEN, {this, &C::OnSendViewOpen});
    BindMsg(GameCustomEvent::ON_SENDTOOTHER_CLOSE, {this, &C::OnSendViewClose});
    Watcher::On(ShopModel::PricesChanged, {this, &C::OnPrices});
    WhenElsewhere(this, {this, &C::Leave});
}

// -- Pages ---------------------------------------------------------------------------------------------------------

void WishListController::OnOpen(const Any& userId) {
    // The id is copied out of the event, since opening is handed to upright_ and needn't happen
    // within this call.
    auto open = [this, whose = userId.As<std::string>()] {
        UIManager::Open(view, EnumUIView::WishListView);
        view->OnOpen(whose);
    };
    upright_.Begin({this, open});
}

void WishListController::OnCloseView() {
    // The sheet is closed even if no list is open, as it has an opening event of its own.
    OnSendViewClose();
    if (!view)
        return;
    UIManager::Close(view);
    upright_.End();
}

void WishListController::OnSendViewOpen(const Any& wish) {
    UIManager::Open(sView, EnumUIView::Wish2OtherView);
    sView->OnOpen(wish.As<Shared<Wish2OtherData>>());
}
void WishListController::OnSendViewClose() { UIManager::Close(sView); }
void WishListController::OnPrices() {
    if (sView)
        sView->OnPrices();
}

void WishListController::Leave() {
    upright_.Forget();
    OnCloseView();
}

// -- Fulfilling one ------------------------------------------------------------------------------------------------

void WishListController::Give(const Shared<Wish2OtherData>& wish, const Shared<GoodBase>& goods,
                              const std::string& name, const std::string& message,
                              const Callback<>& given) {
    // The price is in one currency and the other amount becomes 0: a price of 60 gives 60 and 0
    // for coins, 0 and 60 for diamonds.
    const int coins = goods->IsJb() ? goods->Price() : 0, diamonds = goods->Price() - coins;
    // Leaves without calling given, so the draft of the words is kept.
    if (!Purse::CanPay(coins, diamonds))
        return;
    // Tells the caller first, as OnGiven may close the sheet that the call came from.
    auto done = [=, this](const Json&) {
        given();
        OnGiven(wish, name);
    };
    SharedCall::Ask(PROTOCOLS::sendGiftsWishGoods,
                    {{"uid", wish->userId}, {"goods_id", wish->goodsId}, {"message", message}},
                    {this, done}, {this, [=, this](const Json& reply) { OnRefused(wish, reply); }});
}

void WishListController::OnGiven(const Shared<Wish2OtherData>& wish, const std::string& name) {
    Toast(name.empty() ? "赠送成功" : Translated("{0}一定会很开心", {engine::PeersText(name)}));
    // The user may have opened the sheet for another wish meanwhile, and that one has to stay.
    if (sView && sView->IsAbout(*wish))
        OnSendViewClose();
    // Sent as a std::string because WishListView reads it as exactly that type, while goodsId is a
    // Text.
    if (!view || view->Whose() == wish->userId) // unless somebody else's list is open by now
        SendMessage(GameCustomEvent::ON_WISHLIST_FRESH, std::string(wish->goodsId));
    for (const char* task : {TaskFunID::SendGiftTimes, TaskFunID::AchievementSendGift})
        Deeds::Tell(task);
}

// The list is asked for anew: a lost answer may have been a yes, or somebody else was faster.
void WishListController::OnRefused(const Shared<Wish2OtherData>& wish, const Json& reply) {
    GiftSending::SayRefused(reply);
    // No reply at all leaves open whether the gift went through, so the sheet closes rather than
    // invite a second payment. It stays open only if the server gave its reason.
    const bool mayTryAgain = !reply.IsNull() && WebManager::HasSaidWhy(reply); // with more money, say
    if (sView && sView->IsAbout(*wish) && !mayTryAgain)
        OnSendViewClose();
    if (view)
        view->Reload();
}
