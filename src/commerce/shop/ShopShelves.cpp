/*
 * Fills the shop's first page in two steps: ShopShelves asks for the kinds below the current
 * title, and each ShopShelf then loads the goods of the kind it is given. The kinds live in
 * ShopModel::TabShopList, and each GoodsType carries its own goods, loading state and scroll
 * offset, because a row can be handed another kind at any time. Answers are therefore written into
 * the GoodsType and announced by GoodsCame, and the shelf that shows that kind then redraws
 * itself.
 */
#include "commerce/shop/ShopShelves.h"

#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopGoodItem.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"

DESCRIBE(ShopShelves, GrowingList)
DESCRIBE(ShopShelf, Behaviour, FIELDS(title, scroll, cells, LoadImg, Failed, Nothing),
         METHODS(Load, ShowAll))

using Types = List<Shared<GoodsType>>;

// -- All of them -----------------------------------------------------------------------------------------------------

void ShopShelves::ShowTitle(const std::string& title) {
    // The title has to be set before Restart(), because Ask() reads it from the model. The old
    // rows and isComplete_ are reset first too, or the list would still count as finished.
    ShopModel::Instance()->curTitle = title;
    ShopModel::Instance()->TabShopList = Types::Empty();
    isComplete_ = false;
    Restart();
    // To what is above the rows.
    ThisNode().GetBelow<engine::ScrollView>(Inactive::Include)->SetOffset({});
}

void ShopShelves::Created() {
    GrowingList::Created();
    Watcher::On(ShopModel::PricesChanged, {this, &ShopShelves::OnPrices});
    Watcher::On(GoodsOrder::Bought, {this, &ShopShelves::OnBought});
}

void ShopShelves::OnPrices() {
    for (const auto& type : ShopModel::Instance()->TabShopList) {
        // Only marks the goods as not asked for, so the next SetData() of a row loads them.
        // goods_list stays, and the old goods can show meanwhile.
        type->goods = GoodsType::NotAsked;
        ++type->prices;
    }
    Refresh();
}

// Asks for the bought goods anew: only the server knows of which furniture one can have more.
void ShopShelves::OnBought(const std::vector<std::string>& ids) {
    // The set drops duplicates: "5", "5", "7" asks for "5" and "7". No callback is needed, since
    // the answer goes into ShopModel by itself.
    const std::set<std::string> kinds(ids.begin(), ids.end());
    ShopProxy::AskAgain({kinds.begin(), kinds.end()});
}

int ShopShelves::Count() const { return int(ShopModel::Instance()->TabShopList.size()); }

// A row of its own, which has goods of all kinds.
static Shared<GoodsType> Recommended() {
    auto type = Create<GoodsType>();
    // The type "0" is what makes ShopShelf::Load() ask for the recommended goods instead of a page
    // of one kind.
    type->goods_type_id = type->goods_sub_type_id = "0";
    type->goods_recommend = type->goods_source = "1";
    type->goods_sub_type_name = "推荐商品";
    return type;
}

void ShopShelves::Ask(const Callback<bool>& done) {
    auto came = [=, this](const Types& types) {
        // A reference into the model, so the extra row inserted below ends up in TabShopList
        // itself.
        auto& shown = ShopModel::Instance()->TabShopList = types;
        if (ShopModel::Instance()->curTitle == "0")
            shown.insert(shown.begin(), Recommended());
        // All kinds come in one answer, so the list is finished now. It is set before done(true),
        // so that whatever that leads to already finds IsComplete() true. After a refusal it stays
        // false.
        isComplete_ = true;
        done(true);
        Watcher::Dispatch(Came);
    };
    ShopProxy::GetShopTab(ShopModel::Instance()->curTitle, IfWanted(came),
                          {this, [done](const Json&) { done(false); }});
}

void ShopShelves::ShowRow(const Ref<engine::ListRow>& row, int index) {
    row->Get<ShopShelf>()->SetData(ShopModel::Instance()->TabShopList[std::size_t(index)]);
}

// -- One of them -----------------------------------------------------------------------------------------------------

void ShopShelf::Created() { Watcher::On(GoodsCame, {this, &ShopShelf::OnGoods}); }

// Keeps how far the row was pulled, since it may show another kind next.
void ShopShelf::Disabled() {
    if (type_)
        type_->along = scroll->Offset().x;
}

void ShopShelf::SetData(const Shared<GoodsType>& type) {
    // Moves the row only when the kind has changed; showing the same one again leaves it where the
    // user has pulled it.
    if (std::exchange(type_, type) != type)
        scroll->SetOffset({type->along, scroll->Offset().y});
    title->SetText(engine::PeersText(Translated(type->goods_sub_type_name)));
    // A kind that was refused isn't asked for again just because its row comes back into view;
    // that takes Load() or a change of prices.
    if (type->goods == GoodsType::NotAsked)
        Load();
    else
        Refresh();
}

// The answer goes into the kind's record, since this row may show another kind by then.
void ShopShelf::Load() {
    auto type = type_;
    // `prices` is copied when asking and compared when the answer comes. If it was 2 and
    // OnPrices() has made it 3 since, the answer has old prices and is dropped, without touching
    // the state of the newer request.
    auto tell = [type, prices = type->prices](auto state, const ShopProxy::Goods& goods) {
        if (prices != type->prices)
            return;
        type->goods_list = goods;
        type->goods = state;
        Watcher::Dispatch(GoodsCame, type);
    };
    type->goods = GoodsType::Coming;
    Refresh();
    auto came = [=](const ShopProxy::Goods& goods) { tell(GoodsType::Here, goods); };
    // Hands the present goods_list back, so a refusal changes the state but keeps the goods that
    // were there.
    auto refused = [=](const Json&) { tell(GoodsType::Refused, type->goods_list); };
    if (type->goods_type_id == "0")
        return ShopProxy::ShopGoodsRecommend(Callback<ShopProxy::Goods>(came),
                                             Callback<Json>(refused));
    constexpr int FirstPage = 1, Places = 8;
    ShopProxy::ShopGoodsList(
        {.type_id = type->goods_type_id,
         .sub_type_id = type->goods_sub_type_id,
         .third_type_id = "0",
         .recommend = type->goods_recommend,
         .source = type->goods_source},
        FirstPage, Places, Callback<Shared<GoodsPage>>([=](const auto& page) { came(page->list); }),
        Callback<Json>(refused));
}

void ShopShelf::OnGoods(const Shared<GoodsType>& type) {
    if (type == type_)
        Refresh();
}

// The old goods show until new prices are there.
void ShopShelf::Refresh() {
    auto& goods = type_->goods_list;
    // Must come before the lines below: a list of nothing but nulls has to count as empty. It
    // changes the kind's own list, not a copy.
    std::erase(goods, nullptr);
    // At most one of these three shows, and none while there are goods, whatever the state.
    LoadImg->SetActive(type_->goods == GoodsType::Coming && goods.empty());
    Failed->SetActive(type_->goods == GoodsType::Refused && goods.empty());
    Nothing->SetActive(type_->goods == GoodsType::Here && goods.empty());
    // The cells are fixed and get reused. With 3 goods and 8 cells, the first 3 are filled and the
    // other 5 hidden.
    for (int i = 0; i < cells->ChildCount(); ++i) {
        bool isThere = std::size_t(i) < goods.size();
        cells->Child(i)->SetActive(isThere);
        if (isThere)
            cells->Child(i)->Get<ShopGoodItem>()->LoadData(goods[std::size_t(i)]);
    }
}

void ShopShelf::ShowAll() {
    ShopModel::Instance()->curSelectGoodsType = type_;
    ShopController::OpenSub(ShopController::Sub::OfKind);
}
