/*
 * Keeps a cart in step with what the avatar wears, and gives the user's own clothes back at the
 * end. Racks announce their pieces through AddCloth(); whatever is worn, offered and not owned
 * then makes up the cart. Events only set isStale_, and LateFrame() answers them together with one
 * Refresh(), which fills gaps, rebuilds the cart, and either closes the panel or redraws totals
 * and rows. own_ holds the clothes to return to and must be remembered before the first trial.
 * While order_ is set, nothing can be taken out of the cart by hand.
 */
#include "components/shopping/ShopBuyUI.h"

#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "components/shopping/ShopBuyItem.h"
#include "components/shopping/ShopOrder.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Badge.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/layout/LayoutSize.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "proto/records/UserClothElementData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

DESCRIBE(ShopBuyUI, Behaviour,
         FIELDS(m_thisTop_Canvas, m_mid_Canvas, m_openAdPlan_Game, m_zsBuy_game, m_jbBuy_game,
                m_hint_game, Fold, Total, m_settleAccounts_button, m_Know_button, m_tittle_Text,
                m_zsBuy_text, m_jbBuy_text, m_watchAd_Text, m_shopBuyScrollView),
         METHODS(ClickOpenMidEvent, CloseMid, SettleAccountsEventHandle, Know, Leave, WatchAd))

using VantaClient::CombineSkinMesh;

// -- Its life --------------------------------------------------------------------------------------------------------

void ShopBuyUI::Created() {
    if (auto before = *instance_)
        before->GiveBack(); // the old panel closes in this frame, too late for Remember()
    *instance_ = this;
    // Comes after the old panel's GiveBack(), so that its unpaid clothes aren't remembered as the
    // user's own.
    own_.Remember();
    Listen(true);
    ShowBought(false);
    ConstantUtils::SetCanvasGroup(m_mid_Canvas, false, 0, 0);
    m_openAdPlan_Game->SetActive(false);
}

// Only the memory changes here. The next Refresh() puts these garments on where nothing tried on
// is in their way.
void ShopBuyUI::Keep(const OwnLook::Clothes& bought) {
    for (const auto& [slot, garment] : bought)
        own_.Take(slot, garment);
    isUnsaved_ = true;
    isStale_ = true;
}

void ShopBuyUI::Destroyed() {
    Listen(false);
    tweenOp.Kill();
    GiveBack();
}

void ShopBuyUI::GiveBack() {
    // A panel that was replaced has already given back in Created(). Doing it again in Destroyed()
    // would strip what its successor is trying on.
    if (*instance_ != this)
        return;
    *instance_ = nullptr;
    own_.PutBack();
    // Saved after PutBack(), so that the look holds bought clothes but none that were merely tried
    // on.
    if (isUnsaved_ && OwnLook::Body())
        Save();
}

void ShopBuyUI::Listen(bool on) {
    // One list serves both to begin and to end listening, so the two can't drift apart.
    Hearing change(this, on);
    change(CombineSkinMesh::ChangeClothEvent, &ShopBuyUI::OnChangeCloth);
    change(MessageTypes::SceneQuit, &ShopBuyUI::Close);
    change("TakeRideReconnect", &ShopBuyUI::OnLinkLost);
    change(GoodsOrder::Bought, &ShopBuyUI::OnGoodsBought);
    change(ShopModel::OwnsMore, &ShopBuyUI::OnOwnsMore);
    change(GameCustomEvent::CalculateMoneyEvent, &ShopBuyUI::OnMoney);
}

// Closes the panel, but not before an order that is under way has ended.
void ShopBuyUI::OnLinkLost() {
    if (order_)
        wantsToLeave_ = true;
    else
        Close();
}

void ShopBuyUI::Leave() {
    // With no garments left, the order still completes, but puts nothing on once the panel is
    // gone. Close() alone would keep them.
    if (order_)
        order_->garments.clear();
    Close();
}

void ShopBuyUI::Close() {
    if (order_)
        order_->panel = nullptr; // the order goes on without the panel
    own_.PutBack();
    SendMessage(GameCustomEvent::SceneShopBuyClothViewClose);
}

// -- The cart --------------------------------------------------------------------------------------------------------

static RackPiece* FindSame(std::vector<RackPiece>& pieces, const RackPiece& piece) {
    const std::string id = piece.cloth->element_id;
    auto found = std::ranges::find_if(
        pieces, [&](const RackPiece& other) { return other.cloth->element_id == id; });
    return found == pieces.end() ? nullptr : &*found;
}

void ShopBuyUI::AddCloth(const std::vector<RackPiece>& pieces) {
    // Where two racks offer the same element, the later one's goods and price count.
    for (const RackPiece& piece : pieces)
        offered_[piece.cloth->element_id] = piece;
    // The list of what was bought stays when a rack answers late for clothes that are on it.
    if (!std::ranges::all_of(pieces, [&](auto& piece) { return FindSame(shown_, piece); }))
        ShowBought(false);
    isStale_ = true;
}

void ShopBuyUI::LateFrame() {
    // The flag is cleared before Refresh(), so that a change made during it asks for another round
    // in the next frame. A panel that has been replaced no longer refreshes.
    if (std::exchange(isStale_, false) && *instance_ == this)
        Refresh();
}

// Null for a garment that no rack has offered to this panel.
const RackPiece* ShopBuyUI::Find(const OwnLook::Garment& garment) const {
    return offered_.Get(garment.element);
}

std::vector<RackPiece> ShopBuyUI::ForMoney() const {
    std::vector<RackPiece> pieces;
    std::set<std::string> goods; // the pieces of a suit are one of them
    // A shirt and trousers sold as one suit for 50 share a goods id, so just the first is taken
    // and the total is 50, not 100.
    for (const RackPiece& piece : cart_)
        if (!piece.goods->IsForAdvert() && goods.insert(piece.goods->goods_id).second)
            pieces.push_back(piece);
    return pieces;
}

void ShopBuyUI::Refresh() {
    own_.FillGaps(); // such as trousers, when a shirt has replaced a dress
    UpdateCart();
    bool isChanged = false;
    for (const auto& [slot, garment] : OwnLook::Worn())
        isChanged |= !own_.Has(slot, garment);
    // With nothing tried on the panel has no purpose, except while an order runs or the bought
    // clothes are still on show.
    if (!isChanged && !order_ && !m_Know_button->ThisNode().IsActive())
        return Close();
    RefreshShoppingCar();
    UpdataScrollView();
}

void ShopBuyUI::UpdateCart() {
    std::vector<RackPiece> worn;
    for (const auto& [slot, garment] : OwnLook::Worn()) {
        const RackPiece* piece = own_.Has(slot, garment) ? nullptr : Find(garment);
        if (piece && !piece->IsOwned())
            worn.push_back(*piece);
    }
    // Old entries are erased and new ones appended, which keeps the rest of the cart in the order
    // in which it was tried on.
    std::erase_if(cart_, [&](const RackPiece& piece) { return !FindSame(worn, piece); });
    for (const RackPiece& piece : worn) {
        if (RackPiece* known = FindSame(cart_, piece)) {
            *known = piece; // the same piece may hang on another rack
            continue;
        }
        cart_.push_back(piece);
        // A new offer displaces the earlier one and takes its clothes off; those leave the cart at
        // the next refresh.
        if (piece.goods->IsForAdvert())
            WatchAdAcquire(piece.goods);
    }
    auto isOffered = [&](const RackPiece& piece) { return piece.goods == m_goodsList_ad; };
    // The offer ends when its goods are no longer in the cart, be it that they were taken off or
    // that they are owned by now.
    if (m_goodsList_ad && std::ranges::none_of(cart_, isOffered))
        WatchAdFail();
}

void ShopBuyUI::RemoveItemEvent(const Shared<GoodsList>& goods) {
    if (order_)
        return; // it is being bought
    // Compares goods rather than elements, so taking off one piece of a suit takes off all of it.
    for (const auto& [slot, garment] : OwnLook::Worn())
        if (const RackPiece* piece = Find(garment);
            piece && piece->goods->goods_id == goods->goods_id) {
            own_.PutBack(slot);
            isStale_ = true;
        }
}

// -- What it shows ---------------------------------------------------------------------------------------------------

void ShopBuyUI::Show(const Ref<Node>& group, bool show) {
    ConstantUtils::SetCanvasGroup(group, show, float(show), 0.2f);
}

// The Know button also serves as the state: while it is active, Refresh() doesn't close the panel
// and UpdataScrollView() leaves the list alone.
void ShopBuyUI::ShowBought(bool isBought) {
    ConstantUtils::SetMultipleLanguageText(m_tittle_Text, isBought ? "恭喜获得" : "确认购买");
    m_Know_button->ThisNode().SetActive(isBought);
    m_settleAccounts_button->ThisNode().SetActive(!isBought);
    m_settleAccounts_button->SetBusy(false);
    Fold->SetActive(!isBought);
    Total->SetActive(!isBought);
    Show(m_thisTop_Canvas, !isBought);
}

void ShopBuyUI::ShowTotal(const Ref<Node>& group, const Ref<engine::Label>& label, int& shown,
                          int total, int purse) const {
    group->SetActive(total != 0);
    // Set before the early return, since the purse can change while the total stays the same.
    label->SetColour(engine::Theme::Current().colours[total > purse ? "danger_text" : "ink"]);
    if (total == shown)
        return;
    engine::KillTweens(label); // two counts would mix their numbers
    // Counts from the old total to the new one: from 100 to 300 the label reads 150 at a quarter
    // of the way.
    engine::StartTween(label, 1, [=, from = double(shown)](float t) {
        label->SetText(MainAccountData::MoneyNumShow(int(std::lround(from + (total - from) * t))));
    });
    // This is jbcount or zsCount, passed by reference. It takes the final total at once, so that
    // paying compares the purse with the real price and not with a number still counting.
    shown = total;
}

void ShopBuyUI::RefreshShoppingCar() {
    const auto pieces = ForMoney();
    int coins = 0, diamonds = 0;
    for (const RackPiece& piece : pieces) {
        coins += piece.goods->Coins();
        diamonds += piece.goods->Diamonds();
    }
    const auto& purse = MainAccountData::Instance()->userBase;
    ShowTotal(m_jbBuy_game, m_jbBuy_text, jbcount, coins, purse->jb);
    ShowTotal(m_zsBuy_game, m_zsBuy_text, zsCount, diamonds, purse->zs);
    m_hint_game->Get<engine::Badge>()->SetCount(int(pieces.size()));
    if (pieces.empty() && !m_Know_button->ThisNode().IsActive())
        CloseMid();
}

void ShopBuyUI::UpdataScrollView() {
    if (m_Know_button->ThisNode().IsActive())
        return; // the list shows what was bought
    shown_ = ForMoney();
    constexpr float row = 104, gap = 16, most = 3;
    // The list grows with its rows up to three and scrolls beyond: two rows take 2 * 120 - 16 =
    // 224, five take the 344 of three.
    float height = (row + gap) * std::min(float(shown_.size()), most) - gap;
    auto size = m_shopBuyScrollView->ThisNode().GetOrAdd<engine::LayoutSize>();
    size->SetLeast({-1, height});
    size->SetPreferred({-1, height});
    // Started once, with the first rows; afterwards just the count changes.
    if (!m_shopBuyScrollView->IsStarted())
        m_shopBuyScrollView->Start(int(shown_.size()), this, &ShopBuyUI::OnGetItem);
    m_shopBuyScrollView->SetCount(int(shown_.size()));
    m_shopBuyScrollView->Refresh();
}

Ref<engine::ListRow> ShopBuyUI::OnGetItem(const Ref<engine::ListView>& list, int index) {
    // The list may ask for a row that shown_ no longer has.
    if (index < 0 || index >= int(shown_.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<ShopBuyItem>()->SetItemData(shown_[std::size_t(index)].goods);
    return row;
}

void ShopBuyUI::ClickOpenMidEvent() {
    if (shown_.empty())
        return Toast("快去购买衣服吧");
    Show(m_mid_Canvas, !m_mid_Canvas->Get<engine::CanvasGroup>()->BlocksPointers());
}
void ShopBuyUI::CloseMid() { Show(m_mid_Canvas, false); }

void ShopBuyUI::Know() {
    // Hiding the Know button first lets the next Refresh() replace the bought rows, or close the
    // panel if nothing else is tried on.
    ShowBought(false);
    CloseMid();
    isStale_ = true;
}
