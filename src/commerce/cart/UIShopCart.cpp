/*
 * Joins the lines of ShopModel's cart with the goods that the server returns, and shows them with
 * their sums and the dressed figure. ShopModel owns the lines and goods_ keeps the last answer;
 * Refresh builds lines_ from both, and the list, the sums and the figure work from that. A changed
 * cart leads to Refresh, changed prices or possessions to a quiet request. An answer or failure
 * ends in EndLoading, which refreshes again, and Refresh itself loads if a line's goods are
 * unknown.
 */
#include "commerce/cart/UIShopCart.h"

#include "commerce/cart/ShopCartLine.h"
#include "commerce/dialog/GoodsCell.h"
#include "commerce/payment/Purse.h"
#include "commerce/preview/GoodsStage.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(UIShopCart, Behaviour,
         FIELDS(Lines, Title, Gone, Together, All, Word, SumCoins, SumDiamonds, Buy, Stage, Nothing,
                Failed),
         METHODS(Load, TickAll))

using brask::uikit::Emvc;
using engine::ListRow, engine::ListView;

static Ref<ShopModel> Cart() { return ShopModel::Instance(); }

void UIShopCart::Created() {
    Lines->Start(0, this, &UIShopCart::RowOf);
    Word->clicked.Add({this, [this] { All->SetOn(!All->IsOn()); }});
    Watcher::On(ShopModel::CartChanged, {this, &UIShopCart::Refresh});
    for (const auto& changed : {ShopModel::PricesChanged, ShopModel::OwnsMore})
        Watcher::On(changed, {this, &UIShopCart::AskAgain});
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CalculateMoneyEvent,
                                          {this, &UIShopCart::OnMoney});
}

// -- What the server has of it -------------------------------------------------------------------------------------

void UIShopCart::Ask(Asking how) {
    const bool isUnderWay = loading_ == Loading::UnderWay || loading_ == Loading::Outdated;
    if (isUnderWay || Cart()->ShopCartGoodsList().empty())
        return;
    loading_ = Loading::UnderWay;
    Failed->SetActive(false);
    // The cart may change before the answer comes. OnGoods needs the ids as they were, to tell
    // goods that the server doesn't have from goods it wasn't asked for.
    std::vector<std::string> asked;
    for (const auto& line : Cart()->ShopCartGoodsList())
        asked.push_back(line->goods_id);
    auto failed = [this](const Json&) { EndLoading(Loading::Failed); };
    ShopProxy::ShopGoodsCart(Cart()->ShopCartGoodsList(),
                             {this, [=, this](const auto& goods) { OnGoods(asked, goods); }},
                             {this, failed}, how);
}

// What the user owns leaves the cart. Goods that the server doesn't know stay in it unseen, since they may come back.
void UIShopCart::OnGoods(const std::vector<std::string>& asked,
                         const List<Shared<GoodBase>>& goods) {
    goods_.clear();
    // Asked for A and B and given B, goods_ holds null for A. A line C added meanwhile has no
    // entry at all, so Refresh takes the cart as unknown and loads again.
    for (const std::string& id : asked)
        goods_[id] = nullptr;
    for (const auto& one : goods)
        goods_[one->goods_id] = one;
    const std::string ownedBefore = owned_;
    bool isSoldOut = false;
    for (const std::string& id : asked) {
        const Shared<GoodBase> one = *goods_.Get(id);
        // May have left the cart during the request; it then counts neither as gone nor as owned.
        if (!Cart()->HasShopCartGoods(id))
            continue;
        if (one) {
            gone_.erase(id);
        } else if (!Cart()->IsGone(id)) { // the user reads it only once
            gone_.insert(id);
            isSoldOut = true;
        }
        // Must follow the IsGone test above, which needs the earlier mark to find what is newly
        // gone.
        Cart()->SetGone(id, !one);
        if (one && Cart()->Owns(*one)) {
            owned_ += (owned_.empty() ? "" : ", ") + GoodsCell::NameOf(*one);
            // The loop runs over `asked`, so removal from the cart doesn't disturb it. Should this
            // bring on a Refresh, its Load does nothing, as loading_ still says that a request is
            // under way.
            Cart()->RemoveShopCartGoods(id);
        }
    }
    if (owned_ != ownedBefore)
        Purse::Refresh(); // bought on another phone of the user
    SayGone();
    if (isSoldOut) { // the shop's lists show it, too
        // Kept because AskAgain would turn UnderWay into Outdated here, and EndLoading would ask
        // for the same goods again. An Outdated from an earlier change survives this way.
        const Loading before = loading_;
        Watcher::Dispatch(ShopModel::PricesChanged);
        loading_ = before; // this page hears PricesChanged itself, and needn't ask
    }
    EndLoading(Loading::Idle);
}

void UIShopCart::EndLoading(Loading end) {
    // The new state has to be set before AskAgain, since Ask returns at once while loading_ is
    // UnderWay or Outdated.
    if (std::exchange(loading_, end) == Loading::Outdated)
        AskAgain();
    Refresh();
}

void UIShopCart::AskAgain() {
    // During a request this only leaves a mark, and EndLoading asks afterwards. Three changes
    // during one request thus lead to one more request, not three.
    if (loading_ == Loading::UnderWay)
        loading_ = Loading::Outdated;
    Ask(Asking::Quiet);
}

void UIShopCart::SayGone() {
    std::string text = owned_.empty() ? "" : Translated("你已经拥有：{0}", {owned_});
    if (!gone_.empty())
        text += (text.empty() ? "" : "\n") + Translated("不再出售：{0}", {ToText(gone_.size())});
    Gone->SetActive(!text.empty());
    Gone->GetBelow<engine::Label>(engine::Inactive::Include)->SetText(text);
}

// -- What shows ----------------------------------------------------------------------------------------------------

void UIShopCart::Refresh() {
    lines_.clear();
    bool isKnown = true;
    for (const auto& line : Cart()->ShopCartGoodsList()) {
        const auto* goods = goods_.Get(line->goods_id);
        // Known means that the server returned the goods or the model has them marked as gone. One
        // unknown line is enough to keep the page from calling the cart empty.
        isKnown = isKnown && goods && (*goods || Cart()->IsGone(line->goods_id));
        if (goods && *goods)
            lines_.push_back({line, *goods});
    }
    const int count = int(lines_.size()), all = Cart()->CountShown();
    Title->SetText(Translated("{0}件商品", {ToText(all)}));
    const bool isEmpty = count == 0 && isKnown;
    Nothing->SetActive(isEmpty);
    Title->ThisNode().Parent()->SetActive(!isEmpty);
    // Lines from an earlier answer stay when a later request fails; the failure shows only where
    // there are none.
    Failed->SetActive(loading_ == Loading::Failed && count == 0 && !isEmpty);
    Lines->SetCount(count);
    Lines->Refresh();
    ShowSum();
    Dress();
    // After a failure it doesn't load by itself: EndLoading calls Refresh, so the two would
    // otherwise ask without end.
    if (!isKnown && loading_ != Loading::Failed)
        Load();
}

void UIShopCart::ShowSum() {
    const int count = int(Ticked().size()), coins = Coins(), diamonds = Diamonds();
    auto canBe = [](const Line& line) { return line.goods->IsForUser(); };
    // Lines that aren't for this user can't be ticked and don't hold it back: of 5 lines with one
    // such, 4 ticked ones set All. Without count > 0, a cart with none to tick would set it too.
    All->SetOnSilently(count > 0 && count == std::ranges::count_if(lines_, canBe));
    Together->SetText(count == 0 ? Translated("还没有选中商品")
                                 : Translated("共选中{0}件", {ToText(count)}));
    PriceTag::ShowSum(SumCoins, coins, SumDiamonds, diamonds);
    // Each currency is checked with 0 for the other, so that only the sum that falls short is
    // marked.
    SumCoins->SetLacks(!Purse::Has(coins, 0));
    SumDiamonds->SetLacks(!Purse::Has(0, diamonds));
    Buy->SetInteractable(count > 0);
    Buy->ThisNode()
        .GetBelow<engine::Label>(engine::Inactive::Include)
        ->SetText(count < 2 ? Translated("购买") : Translated("购买这{0}件", {ToText(count)}));
}
// Money changes which sum is lacking, but neither the lines nor the figure.
void UIShopCart::OnMoney(const Any&) { ShowSum(); }

// Only garments and faces are put on.
void UIShopCart::Dress() {
    List<Shared<GoodBase>> worn;
    for (const Line& line : lines_)
        if (line.IsTicked() && (line.goods->Is(GoodBase::Cloth) || line.goods->Is(GoodBase::Face)))
            worn.push_back(line.goods);
    auto id = [](const auto& goods) { return std::string(goods->goods_id); };
    // Compares ids in their order, so a new price or number doesn't dress the figure again. worn_
    // has no value at first, so even an empty list reaches the stage once.
    if (worn_ && std::ranges::equal(worn, *worn_, {}, id, id))
        return;
    worn_ = worn;
    Stage->Show(worn);
}

Ref<ListRow> UIShopCart::RowOf(const Ref<ListView>& list, int index) {
    if (index < 0 || index >= int(lines_.size()))
        return {};
    auto row = list->NewRow("item");
    row->SetThing(lines_[std::size_t(index)].line->goods_id); // lines move up when one is removed
    row->Get<ShopCartLine>()->Show(lines_[std::size_t(index)]);
    return row;
}

// -- What is ticked ------------------------------------------------------------------------------------------------

List<Shared<GoodsSaveData>> UIShopCart::Ticked() const {
    // Goods that the server doesn't have aren't in lines_, so they are neither bought nor paid
    // for, even if their line is still selected.
    auto ticked = List<Shared<GoodsSaveData>>::Empty();
    for (const Line& line : lines_)
        if (line.IsTicked())
            ticked.push_back(line.line);
    return ticked;
}

static int Sum(const std::vector<UIShopCart::Line>& lines, PriceTag::Money money) {
    int sum = 0;
    // Price times number, in one currency: two pieces at 30 coins and one at 50 make 110, and a
    // ticked line in diamonds adds nothing to that.
    for (const auto& line : lines)
        if (line.IsTicked() && line.goods->IsJb() == (money == PriceTag::Coins))
            sum += line.goods->Price() * line.line->goods_num;
    return sum;
}
int UIShopCart::Coins() const { return Sum(lines_, PriceTag::Coins); }
int UIShopCart::Diamonds() const { return Sum(lines_, PriceTag::Diamonds); }

void UIShopCart::TickAll(bool isOn) { Cart()->ChangeAllShopCartSelect(isOn); }
