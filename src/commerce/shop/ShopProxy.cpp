#include "commerce/shop/ShopProxy.h"

#include "commerce/shop/ShopModel.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"

DESCRIBE(ShopProxy, brask::uikit::BaseProxy)

using SharedCall::Ask;
using SharedCall::Ignore;
using SharedCall::Read;
using SharedCall::Rows;

void ShopProxy::GetShopTitle(const Callback<List<Shared<ShopTitle>>>& callback) {
    Ask(PROTOCOLS::shopTitle, {}, Read("title_list", callback), &Ignore);
}

void ShopProxy::GetShopTab(const Callback<>& callback) {
    Ask(PROTOCOLS::shopTab, {}, Callback<Json>([callback](const Json& reply) {
            auto model = ShopModel::Instance();
            model->TabShopList = Rows<GoodsType>(reply["tab_list"]);
            model->_Activity = Rows<Activity>(reply["activity"]);
            callback();
        }),
        &Ignore);
}

void ShopProxy::ShopGoodsTab(int type_id, const Callback<List<Shared<tab_list>>>& callback) {
    Ask(PROTOCOLS::shopGoodsTab, {{"type_id", type_id}}, Read("tab_list", callback), &Ignore);
}

void ShopProxy::GetShopGoodsTabTypes(const Callback<List<Shared<ShopGoodsTabType>>>& callback) {
    Ask(PROTOCOLS::shopGoodsTabTypes, {}, Read("tab_type", callback), &Ignore);
}

void ShopProxy::ShopGoodsRecommend(const Callback<>& callback) {
    auto keep = [callback](const Goods& goods) {
        ShopModel::Instance()->RecommendShopList = goods;
        callback();
    };
    Ask(PROTOCOLS::shopGoodsRecommend, {}, Read("goods_list", Callback<Goods>(keep)), &Ignore);
}

void ShopProxy::ShopGoodsList(const Wanted& wanted, int page, int pageSize,
                              const Callback<Shared<GoodsPage>>& callback,
                              const Callback<Json>& refused) {
    Ask(PROTOCOLS::shopGoodsList,
        {{"type_id", wanted.type_id},
         {"sub_type_id", wanted.sub_type_id},
         {"third_type_id", wanted.third_type_id},
         {"goods_name", wanted.goods_name},
         {"sift", wanted.sift},
         {"recommend", wanted.recommend},
         {"source", wanted.source},
         {"page", page},
         {"pageSize", pageSize}},
        Read("goods_list", callback), refused, Asking::Quiet);
}

void ShopProxy::ShopGoodsInfo(const std::string& goods_id,
                              const Callback<Shared<GoodDetail>>& callback,
                              const Callback<Json>& refused) {
    auto keep = [callback](const Shared<ShopGoodsInfoResponse>& reply) {
        ShopModel::Instance()->curGoodDetail = reply;
        if (reply->goods_info)
            callback(reply->goods_info);
    };
    Ask(PROTOCOLS::shopGoodsInfo, {{"goods_id", goods_id}},
        Read("", Callback<Shared<ShopGoodsInfoResponse>>(keep)), refused, Asking::Quiet);
}

void ShopProxy::ShopGoodsCart(const List<Shared<GoodsSaveData>>& lines,
                              const Callback<Goods>& callback, const Callback<Json>& refused) {
    Json list = Json::Array();
    for (const auto& line : lines)
        list.Append(engine::ToJson(line));
    Ask(PROTOCOLS::shopGoodsCart, {{"goods_list", list.Write()}}, Read("goods_list", callback),
        refused);
}

void ShopProxy::ShopGoodsListByGoodsids(const std::string& goods_ids,
                                        const Callback<Goods>& callback,
                                        const Callback<Json>& refused) {
    Ask(PROTOCOLS::shop_shopGoodsListByGoodsids, {{"goods_ids", goods_ids}},
        Read("goods_list", callback), refused);
}

void ShopProxy::ShopGoodsCondition(const Callback<>& callback) {
    auto keep = [callback](const Shared<FilterCondition>& condition) {
        ShopModel::Instance()->curCondition = condition;
        callback();
    };
    Ask(PROTOCOLS::shopGoodsCondition, {},
        Read("condition", Callback<Shared<FilterCondition>>(keep)), &Ignore);
}

void ShopProxy::SetWish(const std::string& goods_id, bool isWished,
                        const Callback<bool>& callback) {
    Ask(isWished ? PROTOCOLS::makeGiftsWish : PROTOCOLS::cancelGiftsWish, {{"goods_id", goods_id}},
        Callback<Json>([callback](const Json&) { callback(true); }),
        Callback<Json>([callback](const Json&) { callback(false); }));
}

void ShopProxy::ShopGoodsCollect(const std::string& goods_id) {
    Ask(PROTOCOLS::shopGoodsCollect, {{"goods_id", goods_id}}, Callback<Json>(&Ignore), &Ignore,
        Asking::Once);
}

void ShopProxy::GetRoomData(const std::string& room_id, const Callback<Shared<RoomData>>& callback,
                            const Callback<Json>& refused) {
    Ask(PROTOCOLS::roomData, {{"room_id", room_id}}, Read("room_data", callback), refused);
}
