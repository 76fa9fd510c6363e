/*
 * Holds the shop's shared state: the cart, what the user owns, favourites and the way back. The
 * cart is read from the phone once, and its changes end in RefreshLocalShopCartSave, which stores
 * it and dispatches CartChanged. Ownership and favourites are kept with times, so that an old
 * answer from the server can't undo something newer. Purchases, rewards and a new VIP level come
 * in as events and go out as this class's own.
 */
#include "commerce/shop/ShopModel.h"

#include "commerce/shop/GoodsOrder.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "proto/records/RewardData.h"
#include "util/GameTool.h"

DESCRIBE(ShopModel, Object)

constexpr const char* ShopCart = "ShopCart"; // on the phone

void ShopModel::Constructed() {
    auto today = Create<ShopTitle>();
    today->goods_type_id = "0";
    today->title_name = "今日推荐";
    titles = {today};
    // A store that is missing or can't be parsed gives an empty cart. Lines without an id or a
    // count are dropped.
    const Json stored = Json::Parse(GameTool::GetString(ShopCart)).value_or(Json());
    for (const auto& line : SharedCall::Rows<GoodsSaveData>(stored))
        if (!line->goods_id.empty() && line->goods_num > 0)
            cart_.push_back(line);
    // Whether goods are gone is kept in gone_, not in the line, so it is read in a second pass.
    for (const Json& line : stored.Items())
        if (line["isGone"].AsInt() == 1)
            gone_.insert(line["goods_id"].AsText());
    Watcher::On(GoodsOrder::Bought, {this, &ShopModel::OnBought});
    // Noted before the first message, so that only a real change of level asks for prices again.
    vipLevel_ = MainAccountData::Instance()->userBase->vip_level;
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &ShopModel::OnStanding});
    Watcher::On(MessageTypes::Open_CommonGet_Reward, {this, &ShopModel::OnReward});
}

// A reward doesn't say which goods it brings, so all are asked for anew.
void ShopModel::OnReward(const Shared<RewardData>& reward, const Callback<>&) {
    if (reward && !reward->reward_element.empty())
        Watcher::Dispatch(PricesChanged);
}

void ShopModel::OnStanding(const bool& isOwn, const Shared<MasterData>&) {
    const int level = MainAccountData::Instance()->userBase->vip_level;
    // isOwn is tested first, so news of other users leaves the stored level alone.
    if (isOwn && std::exchange(vipLevel_, level) != level)
        Watcher::Dispatch(PricesChanged);
}

// What was bought anywhere leaves the cart.
void ShopModel::OnBought(const std::vector<std::string>& goods_ids) {
    for (const std::string& id : goods_ids) {
        // The time is noted before the cart changes, so whoever hears CartChanged already finds
        // the goods owned.
        bought_[id] = Clock::SinceStart();
        // Takes off one piece for each time the id is listed: a line of 3 becomes 2, or 1 if the
        // id comes twice.
        RemoveShopCartGoodsCount(id);
    }
}

bool ShopModel::Owns(const GoodBase& goods) const {
    // Goods that one can have several of count as owned only if the server says so. For the others
    // a purchase counts if it isn't older than the record: bought at 50, a record of 40 is
    // overruled, one of 60 is believed.
    const bool isOne = goods.IsOneEnough() || IsSingle(goods.goods_id);
    return goods.haved == 1 || (isOne && HasBought(goods.goods_id, goods.told));
}
bool ShopModel::HasBought(const std::string& goods_id, double since) const {
    const double* when = bought_.Get(goods_id);
    return when && *when >= since;
}

void ShopModel::TakeOwned(const List<Shared<GoodBase>>& told) {
    bool isNews = false;
    for (const auto& goods : told) {
        if (goods->haved != 1)
            continue;
        // The server says it is owned though one wouldn't be enough by its kind, so its id is
        // remembered as single. Worked out on a line of its own, as the || below could skip the
        // insertion.
        const bool isNewSingle =
            !goods->IsOneEnough() && single_.insert(std::string(goods->goods_id)).second;
        // Has to come before bought_ is touched, since the entry made there would make HasBought
        // true.
        isNews = isNews || isNewSingle || !HasBought(goods->goods_id);
        double& when = bought_[goods->goods_id];
        // Keeps the later time, so that an older record doesn't move a purchase back.
        when = std::max(when, goods->told);
    }
    if (isNews)
        Watcher::Dispatch(OwnsMore);
}

ShopViewType ShopModel::PopHistory() {
    // After pushing Main and Sub it gives Sub, then Main, and from then on Main.
    if (histroy_.empty())
        return ShopViewType::Main;
    ShopViewType last = histroy_.back();
    histroy_.pop_back();
    return last;
}

// -- Favourites ----------------------------------------------------------------------------------------------------

bool ShopModel::IsCollected(const std::string& goods_id) const {
    const Star* star = stars_.Get(goods_id);
    return star && star->isOn;
}

void ShopModel::SetCollected(const std::string& goods_id, bool isCollected,
                             std::optional<double> told) {
    Star& star = stars_[goods_id];
    // An answer asked for at 10 is dropped if the user changed the star at 12. Equal times keep
    // what is there.
    if (told && *told <= star.told)
        return;
    // Without `told` it is the user's own change and gets the present time, which beats answers to
    // earlier questions.
    star.told = told.value_or(Clock::SinceStart());
    if (std::exchange(star.isOn, isCollected) != isCollected)
        Watcher::Dispatch(CollectedChanged);
}

// -- The cart ------------------------------------------------------------------------------------------------------

void ShopModel::RefreshLocalShopCartSave() {
    Json lines = Json::Array();
    // The mark is added to the stored line here, for the constructor to find again.
    for (const auto& line : cart_)
        lines.Append(engine::ToJson(line).Set("isGone", int(IsGone(line->goods_id))));
    GameTool::SetString(ShopCart, lines.Write());
    Watcher::Dispatch(CartChanged);
}

Shared<GoodsSaveData> ShopModel::TryGetShopCartGoods(const std::string& goods_id) const {
    auto isIt = [&](const auto& line) { return line->goods_id == goods_id; };
    auto found = std::ranges::find_if(cart_, isIt);
    // This is the cart's own line, not a copy: who changes it also has to store the cart. Null
    // when there is none.
    return found == cart_.end() ? nullptr : *found;
}
bool ShopModel::HasShopCartGoods(const std::string& goods_id) const {
    return bool(TryGetShopCartGoods(goods_id));
}

void ShopModel::AddShopCartGoods(const std::string& goods_id) {
    AddShopCartGoods(std::vector{goods_id});
}
void ShopModel::AddShopCartGoods(const std::vector<std::string>& goods_ids) {
    Lines lines;
    for (const std::string& id : goods_ids) {
        lines.push_back(Create<GoodsSaveData>());
        lines.back()->goods_id = id;
        lines.back()->goods_num = 1;
        lines.back()->isSelect = true;
    }
    AddShopCartGoods(lines);
}
void ShopModel::AddShopCartGoods(const Lines& lines) {
    for (const auto& line : lines) {
        // Putting goods in anew makes them visible again, even if their line was still there. Such
        // a line keeps its count and selection.
        gone_.erase(line->goods_id);
        if (!line->goods_id.empty() && !HasShopCartGoods(line->goods_id))
            cart_.push_back(line);
    }
    // Once for the whole batch, so listeners don't hear of each line.
    RefreshLocalShopCartSave();
}

int ShopModel::CountShown() const {
    // Counts lines, not pieces: one line of 5 adds 1.
    return int(
        std::ranges::count_if(cart_, [this](const auto& line) { return !IsGone(line->goods_id); }));
}
void ShopModel::SetGone(const std::string& goods_id, bool isGone) {
    // Without a change nothing is stored and no event goes out.
    if (IsGone(goods_id) == isGone)
        return;
    isGone ? void(gone_.insert(goods_id)) : void(gone_.erase(goods_id));
    RefreshLocalShopCartSave();
}

void ShopModel::RemoveShopCartGoods(const std::string& goods_id) {
    // An unknown id gives null, which the cart never holds, so nothing is removed or stored.
    if (cart_.Remove(TryGetShopCartGoods(goods_id)))
        RefreshLocalShopCartSave();
}

void ShopModel::AddShopCartGoodsCount(const std::string& goods_id) {
    if (auto line = TryGetShopCartGoods(goods_id)) {
        ++line->goods_num;
        RefreshLocalShopCartSave();
    }
}
void ShopModel::RemoveShopCartGoodsCount(const std::string& goods_id) {
    auto line = TryGetShopCartGoods(goods_id);
    if (!line)
        return;
    // The last piece takes the line along, and RemoveShopCartGoods does the storing itself.
    if (line->goods_num < 2)
        return RemoveShopCartGoods(goods_id);
    --line->goods_num;
    RefreshLocalShopCartSave();
}

void ShopModel::ChangeShpCartGoodsSelect(const std::string& goods_id, bool isSelect) {
    if (auto line = TryGetShopCartGoods(goods_id)) {
        line->isSelect = isSelect;
        RefreshLocalShopCartSave();
    }
}
void ShopModel::ChangeAllShopCartSelect(bool isSelect) {
    for (const auto& line : cart_)
        line->isSelect = isSelect;
    if (!cart_.empty())
        RefreshLocalShopCartSave();
}

ShopModel::Selected ShopModel::CheckShopCartAllSelect() const {
    auto selected = GetShopCartSelectGoods().size();
    // Asked before the comparison, where 0 of 0 would pass for All. Of 3 lines, 3 selected give
    // All, 1 gives Some and 0 gives None.
    if (cart_.empty())
        return Some;
    return selected == cart_.size() ? All : selected == 0 ? None : Some;
}

ShopModel::Lines ShopModel::GetShopCartSelectGoods() const {
    Lines selected;
    for (const auto& line : cart_)
        if (line->isSelect)
            selected.push_back(line);
    return selected;
}

void ShopModel::RemoveSelectShopCartGoods() {
    std::erase_if(cart_, [](const auto& line) { return line->isSelect; });
    RefreshLocalShopCartSave();
}
