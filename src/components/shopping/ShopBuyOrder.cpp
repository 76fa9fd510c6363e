// Buying what is tried on: one order at a time, and success only once the server has said so.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/UserClothElementData.h"
#include "commerce/payment/PayMoneyController.h"
#include "components/shopping/ShopBuyUI.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "server/calls/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"

void ShopBuyUI::SettleAccountsEventHandle() {
    if (isBuying_)
        return;
    std::vector<RackPiece> wanted = shown_;
    if (wanted.empty())
        return UniversalHnit::Show(2, "无需购买");
    const auto& purse = MainAccountData::Instance()->userBase;
    if (purse->jb < jbcount || purse->zs < zsCount)
        return PayMoneyController::OpenPayDialog();
    isBuying_ = true;
    m_settleAccounts_button->SetBusy(true);
    Json order = Json::Array();
    for (const RackPiece& piece : wanted)
        order.Append(engine::ToJson(piece.purchase));
    // Nobody's callbacks: the money goes off the account also when the panel is gone.
    Ref<ShopBuyUI> self = this;
    SharedCall::Ask(PROTOCOLS::shop_shopGoodsBuy, {{"goods_list", order.Write()}},
                    Callback<Json>([=](const Json&) {
                        for (const RackPiece& piece : wanted)
                            piece.SetOwned(true);
                        if (self)
                            self->OnBought(wanted);
                    }),
                    Callback<Json>([=](const Json& reply) {
                        if (self)
                            self->OnRefused(wanted, reply);
                    }),
                    Asking::Once);
}

void ShopBuyUI::OnBought(const std::vector<RackPiece>& bought) {
    isBuying_ = false;
    UpdateCart();
    for (const RackPiece& piece : std::vector(cart_)) // those for advertisements
        RemoveItemEvent(piece.goods);
    own_.Remember();
    Save();
    if (wantsToLeave_)
        return Leave();
    shown_ = bought;
    ShowBought(true);
    m_mid_Canvas->SetActive(true);
    m_shopBuyScrollView->Refresh();
    RefreshShoppingCar();
}

// A lost answer may have been a yes, and a no mean that it is the user's already.
void ShopBuyUI::OnRefused(const std::vector<RackPiece>& wanted, const Json& reply) {
    std::vector<std::string> ids;
    for (const RackPiece& piece : wanted)
        ids.push_back(piece.cloth->element_id);
    const std::string code = reply["code"].AsText();
    bool isLost = reply.IsNull(), isTold = isLost || code == "888886" || code == "888888";
    auto check = [=, this](const Json& rack) {
        for (const auto& goods : SharedCall::Rows<GoodsList>(rack["goods_list"]))
            for (const RackPiece& piece : wanted)
                if (std::string(piece.goods->goods_id) == std::string(goods->goods_id))
                    piece.SetOwned(goods->haved == 1);
        if (!std::ranges::all_of(wanted, &RackPiece::IsOwned))
            return OnNotBought(isTold);
        if (isLost)
            MainAccountData::Instance()->CalculateMoney(-jbcount, -zsCount);
        OnBought(wanted);
    };
    SharedCall::Ask("room/roomDisplayrack", {{"element_ids", engine::Join(ids, ",")}},
                    {this, check}, {this, [=, this](const Json&) { OnNotBought(isTold); }});
}

void ShopBuyUI::OnNotBought(bool isToldAlready) {
    isBuying_ = false;
    m_settleAccounts_button->SetBusy(false);
    isStale_ = true;
    if (!isToldAlready)
        UniversalHnit::Show(2, "购买失败");
    if (wantsToLeave_)
        Leave();
}

// What is worn now is the user's look, for all to see.
void ShopBuyUI::Save() {
    isUnsaved_ = false;
    CustomManager::Instance()->Save(OwnLook::Body(), {}, Callback<Json>([](const Json&) {
                                        UniversalHnit::Show(3, "保存失败，请再试一次");
                                    }));
}
