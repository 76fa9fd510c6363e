/*
 * Names the fields that are read from the server's reply, and decides from them and from ShopModel
 * whether the user has the goods.
 */
#include "commerce/showcase/GoodsData.h"

#include "commerce/shop/GoodBase.h"
#include "commerce/shop/ShopModel.h"

DESCRIBE(GoodsDataList::GoodsDataList_element, Record, FIELDS(model_prefab, model_id))
DESCRIBE(GoodsDataList, Record,
         FIELDS(goods_id, goods_name, goods_icon, goods_desc, goods_source, goods_jb, goods_zs,
                element, haved, goods_type_id, goods_level))
DESCRIBE(GoodsData, Record, FIELDS(goods_list))

bool GoodsDataList::IsOwned() const {
    const auto& shop = ShopModel::Instance();
    // Furniture counts as owned only if the shop says that it is single; other furniture can be
    // bought again and again.
    const bool isFurniture = engine::ToInt(goods_type_id) == GoodBase::SceneElement;
    return !isGuideGift && (!isFurniture || shop->IsSingle(goods_id)) &&
           (haved == 1 || shop->HasBought(goods_id, told));
}
