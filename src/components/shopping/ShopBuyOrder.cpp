// Buying what is tried on: one order at a time, and success only once the server has said so.
#include "commerce/payment/PayMoneyController.h"
#include "commerce/shop/ShopModel.h"
#include "components/shopping/ShopBuyUI.h"
#include "components/shopping/ShopOrder.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "ui/dialogs/UniversalHnit.h"

void ShopBuyUI::SettleAccountsEventHandle() {
    if (order_)
        return;
    if (std::exchange(isStale_, false))
        Refresh(); // the cart may have changed in this very frame
    if (ForMoney().empty())
        return Toast("无需购买");
    const auto& purse = MainAccountData::Instance()->userBase;
    if (purse->jb < jbcount || purse->zs < zsCount)
        return PayMoneyController::OpenPayDialog();
    order_ = MakeOrder();
    m_settleAccounts_button->SetBusy(true);
    ShopOrder::Send(order_);
}

Shared<ShopOrder> ShopBuyUI::MakeOrder() {
    auto order = Create<ShopOrder>();
    order->pieces = ForMoney();
    order->panel = this;
    for (const auto& [slot, garment] : OwnLook::Worn()) {
        const RackPiece* piece = own_.Has(slot, garment) ? nullptr : Find(garment);
        if (piece && !piece->goods->IsForAdvert())
            order->garments[slot] = garment;
    }
    return order;
}

// Bought clothes stay on. What else is tried on isn't the user's, so the look is saved once that is off.
void ShopBuyUI::OnGoodsBought(const std::vector<std::string>& ids) {
    auto isBought = [&](const RackPiece& piece) {
        return std::ranges::find(ids, std::string(piece.goods->goods_id)) != ids.end();
    };
    for (const auto& [id, piece] : offered_)
        if (isBought(piece))
            piece.SetOwned();
    for (const auto& [slot, garment] : OwnLook::Worn())
        if (const RackPiece* piece = Find(garment); piece && isBought(*piece)) {
            own_.Take(slot, garment);
            isUnsaved_ = true;
        }
    isStale_ = true;
}

// Clothes may also come as a friend's present.
void ShopBuyUI::OnOwnsMore() {
    std::vector<std::string> ids;
    for (const auto& [id, piece] : offered_)
        if (ShopModel::Instance()->HasBought(piece.goods->goods_id))
            ids.push_back(piece.goods->goods_id);
    OnGoodsBought(ids);
}

void ShopBuyUI::OnBought() {
    auto bought = std::exchange(order_, nullptr)->pieces;
    UpdateCart();
    // What is left costs no money, but an advertisement.
    for (const RackPiece& piece : std::vector(cart_))
        RemoveItemEvent(piece.goods);
    own_.Remember();
    Save();
    if (wantsToLeave_)
        return Close();
    shown_ = bought;
    ShowBought(true);
    Show(m_mid_Canvas, true);
    m_shopBuyScrollView->Refresh();
    RefreshShoppingCar();
}

void ShopBuyUI::OnNotBought() {
    order_ = nullptr;
    m_settleAccounts_button->SetBusy(false);
    isStale_ = true;
    if (wantsToLeave_)
        Close();
}

void ShopBuyUI::Save() {
    isUnsaved_ = false;
    OwnLook::Save({this, [this] { isUnsaved_ = true; }}); // tries again when the panel closes
}
