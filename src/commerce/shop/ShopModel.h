// ShopModel: what the shop shows now, the way that led there, and the cart, which only the phone keeps.
//
//   ShopModel::Instance()->AddShopCartGoods(goods->goods_id);
//   Watcher::On(ShopModel::CartChanged, {this, &CartBadge::Refresh});
//
// Not in use yet: CheckShopCartAllSelect.
#pragma once

#include "commerce/shop/GoodsSaveData.h"
#include "commerce/shop/ShopRecords.h"
#include "core/Singleton.h"
#include "core/events/Watcher.h"

#include <optional>

class MasterData;
class RewardData;

enum class ShopViewType { Main = 1, Sub, Detail, Filter, ShopCart, Preview, Search };

class ShopModel final : public CSingletion<ShopModel> {
    DESCRIBED(ShopModel)
    using Lines = List<Shared<GoodsSaveData>>;

    static constexpr Event<> CartChanged{"ShopModel.CartChanged"},
        CollectedChanged{"ShopModel.CollectedChanged"}, OwnsMore{"ShopModel.OwnsMore"},
        PricesChanged{"ShopModel.PricesChanged"}; // VIP has begun, or some is won or sold out

    // -- What was asked for last -----------------------------------------------------------------------------
    List<Shared<ShopTitle>> titles; // the first is the shop's own: what is new today
    Text curTitle = "0";            // goods_type_id of the one that shows
    List<Shared<GoodsType>> TabShopList;
    Shared<GoodsType> curSelectGoodsType; // whose goods were asked for last
    List<Shared<GoodBase>> RecommendShopList;
    List<Shared<Activity>> _Activity;
    Shared<ShopGoodsInfoResponse> curGoodDetail;
    Shared<GoodsSiftData> siftData = Create<GoodsSiftData>();

    // The user has it, also when it was bought since the server told of it; of some things one can have more.
    bool Owns(const GoodBase& goods) const;
    bool HasBought(const std::string& goods_id, double since = 0) const; // seconds of our clock
    bool IsSingle(const std::string& goods_id) const { return single_.contains(goods_id); }
    void TakeOwned(const List<Shared<GoodBase>>& told); // perhaps bought on another phone

    // -- The way back ------------------------------------------------------------------------------------------
    ShopViewType curViewType = ShopViewType::Main;
    void AddHistory(ShopViewType type) { histroy_.push_back(type); }
    ShopViewType PopHistory(); // the first page when there is none
    void ClearHistory() { histroy_.clear(); }

    // -- Favourites, as far as the server has told: it does so for single goods ------------------------------------
    bool IsCollected(const std::string& goods_id) const;
    // `told`: when the server was asked that says so. What is older than the last change is left out.
    void SetCollected(const std::string& goods_id, bool isCollected,
                      std::optional<double> told = {});

    // -- The cart: a line for each of the goods -------------------------------------------------------------------
    const Lines& ShopCartGoodsList() const { return cart_; }
    int CountShown() const; // the lines that users see
    // It isn't sold any more: its line stays unseen until it is again, or is put in anew.
    void SetGone(const std::string& goods_id, bool isGone);
    bool IsGone(const std::string& goods_id) const { return gone_.contains(goods_id); }
    void AddShopCartGoods(const std::string& goods_id); // once
    void AddShopCartGoods(const std::vector<std::string>& goods_ids);
    void AddShopCartGoods(const Lines& lines);
    bool HasShopCartGoods(const std::string& goods_id) const;
    Shared<GoodsSaveData> TryGetShopCartGoods(const std::string& goods_id) const;
    void RemoveShopCartGoods(const std::string& goods_id);
    void AddShopCartGoodsCount(const std::string& goods_id);
    void RemoveShopCartGoodsCount(const std::string& goods_id); // the last one takes the line along
    void ChangeShpCartGoodsSelect(const std::string& goods_id, bool isSelect);
    void ChangeAllShopCartSelect(bool isSelect);
    enum Selected { All = 1, Some, None };
    Selected CheckShopCartAllSelect() const; // Some for an empty cart
    Lines GetShopCartSelectGoods() const;
    void RemoveSelectShopCartGoods();

protected:
    void Constructed() override;

private:
    void OnBought(const std::vector<std::string>& goods_ids);
    void OnStanding(const bool& isOwn, const Shared<MasterData>&);
    void OnReward(const Shared<RewardData>& reward, const Callback<>&);
    void RefreshLocalShopCartSave();

    Lines cart_;
    std::set<std::string> gone_; // of the cart's goods
    std::vector<ShopViewType> histroy_;
    Map<std::string, double> bought_; // when
    std::set<std::string> single_;    // furniture of which the server sells nobody a second one
    struct Star {
        bool isOn = false;
        double told = 0;
    };
    Map<std::string, Star> stars_; // by goods_id
    int vipLevel_ = 0;             // that the server's prices are for
};
