#include "commerce/showcase/GoodsData.h"

#include "commerce/shop/ShopModel.h"

DESCRIBE(GoodsDataList::GoodsDataList_element, Record, FIELDS(model_prefab, model_id))
DESCRIBE(GoodsDataList, Record,
         FIELDS(goods_id, goods_name, goods_icon, goods_desc, goods_source, goods_jb, goods_zs,
                element, haved, goods_stackable))
DESCRIBE(GoodsData, Record, FIELDS(goods_list))

bool GoodsDataList::IsOwned() const {
    return !isGuideGift && (haved == 1 || (goods_stackable != "1" &&
                                           ShopModel::Instance()->HasBought(goods_id, told)));
}
