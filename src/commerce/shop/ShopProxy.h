// ShopProxy: asks for what the shop sells. What a page shows of it is in ShopModel then; goods are bought by GoodsOrder.
// Without a word about it, a refusal changes nothing and nobody hears of it.
// Not in use yet: GetSceneMineData.
#pragma once

#include "commerce/shop/GoodsSaveData.h"
#include "commerce/shop/ShopRecords.h"
#include "core/events/Watcher.h"
#include "net/http/WebManager.h"
#include "ui/mvc/BaseProxy.h"

class CustomScenesData;
class RoomData;
class UntilThere;

class ShopProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(ShopProxy)
    using Goods = List<Shared<GoodBase>>;

    static void GetShopTitle(const Callback<List<Shared<ShopTitle>>>& callback,
                             const Callback<Json>& refused = {});
    // The rows below a title, by its goods_type_id. With those of "0" comes what goes on there: _Activity.
    static void GetShopTab(const std::string& title,
                           const Callback<List<Shared<GoodsType>>>& callback,
                           const Callback<Json>& refused = {});
    static void ShopGoodsTab(const std::string& type_id,
                             const Callback<List<Shared<tab_list>>>& callback,
                             const Callback<Json>& refused = {});
    static void GetShopGoodsTabTypes(const Callback<List<Shared<ShopGoodsTabType>>>& callback);

    // Goods of a kind, or found by a name or by sifting. What isn't set doesn't count.
    struct Wanted {
        std::string type_id = "", sub_type_id = "", third_type_id = "", goods_name = "";
        std::string sift = ""; // the JSON of a GoodsSiftData
        std::string recommend = "0", source = "1";
    };
    static void ShopGoodsList(const Wanted& wanted, int page, int pageSize,
                              const Callback<Shared<GoodsPage>>& callback,
                              const Callback<Json>& refused = {});

    static void ShopGoodsInfo(const std::string& goods_id, // curGoodDetail
                              const Callback<Shared<GoodDetail>>& callback,
                              const Callback<Json>& refused = {});
    static void SayGone(const Json& refusal); // for who hears that those were refused
    // What these lines are about, as the server has it now.
    static void ShopGoodsCart(const List<Shared<GoodsSaveData>>& lines,
                              const Callback<Goods>& callback, const Callback<Json>& refused = {},
                              Asking how = Asking::Busy);
    static void ShopGoodsListByGoodsids(const std::string& goods_ids, // with commas
                                        const Callback<Goods>& callback,
                                        const Callback<Json>& refused = {});
    // The same goods as the shop has them now, quietly: prices change, say. Renew() puts what came in their places.
    static void AskAgain(const std::vector<std::string>& ids, const Callback<Goods>& callback = {});
    // The same for who shows them: after a refusal the old prices would stay there.
    static void AskAgain(UntilThere& prices, const std::vector<std::string>& ids,
                         const Callback<Goods>& callback);
    static void AskAgain(UntilThere& prices, const Goods& goods, const Callback<Goods>& callback);
    template <class Row>
    static void Renew(List<Shared<Row>>& rows, const List<Shared<Row>>& told,
                      Text Row::* id = &Row::goods_id) {
        for (auto& row : rows)
            for (const auto& now : told)
                if ((*now).*id == (*row).*id) {
                    row = now;
                    break;
                }
    }
    // The same for what is offered: what didn't come isn't sold any more and goes, unless it is the user's. Says how
    // many went. An answer without anything takes no more than one: the server has such days.
    static int RenewOffered(Goods& rows, const Goods& asked, const Goods& told);
    // The same for other records that offer goods: what these cost, and whether they are the user's by now.
    template <class Row>
    static void RenewOffers(const List<Shared<Row>>& rows, const Goods& told) {
        for (const auto& row : rows)
            for (const auto& now : told) {
                if (now->goods_id != row->goods_id)
                    continue;
                if constexpr (requires { row->element_jb; }) {
                    row->element_jb = now->goods_jb;
                    row->element_zs = now->goods_zs;
                } else {
                    row->goods_jb = now->goods_jb;
                    row->goods_zs = now->goods_zs;
                }
                if (now->haved == 1)
                    row->haved = 1;
            }
    }
    // From the list by ids, which counts furniture as had also when one can buy more of it. Such is for sale until the
    // shop says that one is all.
    static void TakeListed(const Goods& listed);
    static void ShopGoodsRecommend(const Callback<Goods>& callback, // RecommendShopList
                                   const Callback<Json>& refused = {});
    static void ShopGoodsCondition(const Callback<Shared<FilterCondition>>& callback,
                                   const Callback<Json>& refused = {});
    // Onto the user's list of wishes, or off it. `callback` hears whether that was done.
    static void SetWish(const std::string& goods_id, bool isWished, const Callback<bool>& callback);
    static constexpr Event<std::string, bool> Wished{"ShopProxy.Wished"}; // that was done, wherever
    static void ShopGoodsCollect(
        const std::string& goods_id); // and once more: no longer; see ShopModel
    static void GetRoomData(const std::string& room_id, const Callback<Shared<RoomData>>& callback,
                            const Callback<Json>& refused = {});
    static void GetSceneMineData(const std::string& scene_id, // the scene alone, also a bought one
                                 const Callback<Shared<CustomScenesData>>& callback,
                                 const Callback<Json>& refused = {});
};
