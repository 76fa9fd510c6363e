// ShopBuyUI: what the user tries on in a room: a cart of all that isn't theirs yet, its price, and the way back to
// their own clothes. Those come back whatever ends it; only what was bought stays on.
#pragma once

#include "components/shopping/GoodsList.h"
#include "components/shopping/OwnLook.h"
#include "engine/scene/Tween.h"

namespace engine {
class Button;
class Label;
class ListRow;
class ListView;
} // namespace engine

class ShopOrder;

class ShopBuyUI final : public Behaviour {
    DESCRIBED(ShopBuyUI)

    static Ref<ShopBuyUI> Instance() { return *instance_; } // none while nothing is tried on

    // What a rack puts on the user, before it does.
    void AddCloth(const std::vector<RackPiece>& pieces);
    void RefreshSoon() { isStale_ = true; } // the cart follows what is worn
    void RemoveItemEvent(const Shared<GoodsList>& goods);

    // For a while the user can get that one by watching an advertisement.
    void WatchAdAcquire(const Shared<GoodsList>& goods);
    void WatchAdFail();
    void WatchAd();

    void ClickOpenMidEvent();
    void CloseMid();
    void SettleAccountsEventHandle();          // buys all of it
    void Know();                               // takes in that it was bought
    void Leave();                              // in one's own clothes
    void Keep(const OwnLook::Clothes& bought); // before: they are the user's now

    // What became of the order.
    void OnBought();
    void OnNotBought();

    // In their order.
    const std::vector<RackPiece>& Cart() const { return cart_; }
    int jbcount = 0, zsCount = 0; // what it costs

protected:
    void Created() override;
    void Destroyed() override;
    void LateFrame() override;

private:
    void GiveBack(); // what was worn before
    void Listen(bool on);
    void OnChangeCloth(OwnLook::ClothType, const std::string&, const std::string&) {
        isStale_ = true;
    }
    void OnMoney(const Any&) { isStale_ = true; }
    void OnLinkLost();
    void Close();
    void Refresh();
    const RackPiece* Find(const OwnLook::Garment& garment) const;
    std::vector<RackPiece> ForMoney() const; // of the cart; the others are for advertisements
    void UpdateCart();
    void RefreshShoppingCar();
    void UpdataScrollView();
    void ShowTotal(const Ref<Node>& group, const Ref<engine::Label>& label, int& shown, int total,
                   int purse) const;
    static void Show(const Ref<Node>& group, bool show);
    void ShowBought(bool isBought);
    Shared<ShopOrder> MakeOrder();
    void OnGoodsBought(const std::vector<std::string>& ids); // here or in the shop
    void OnOwnsMore();
    void Save();
    Ref<engine::ListRow> OnGetItem(const Ref<engine::ListView>& list, int index);

    static inline PerWorld<Ref<ShopBuyUI>> instance_;
    OwnLook own_;
    Map<std::string, RackPiece> offered_; // by element id: all that the racks put on
    // The cart; the rows of its list, which show what was bought in the end.
    std::vector<RackPiece> cart_, shown_;
    Shared<ShopOrder> order_; // the one under way
    bool isStale_ = false, wantsToLeave_ = false;
    bool isUnsaved_ = false; // something new is the user's
    Shared<GoodsList> m_goodsList_ad;
    engine::Tween tweenOp;

    // From the template.
    Ref<Node> m_thisTop_Canvas, m_mid_Canvas, m_openAdPlan_Game, m_zsBuy_game, m_jbBuy_game;
    Ref<Node> m_hint_game, Fold, Total;
    Ref<engine::Button> m_settleAccounts_button, m_Know_button;
    Ref<engine::Label> m_tittle_Text, m_zsBuy_text, m_jbBuy_text, m_watchAd_Text;
    Ref<engine::ListView> m_shopBuyScrollView;
};
