/*
 * Registers the fields of the wish records and settles on one price where goods have two.
 */
#include "commerce/wishlist/WishRecords.h"

DESCRIBE(WishListItemData, GoodBase, FIELDS(wish_id, create_time))
DESCRIBE(WishListData, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(Wish2OtherData, Record, FIELDS(userId, goodsId, IsGold))

void PriceAsPresent(GoodBase& goods) {
    // Goods priced in diamonds alone keep their price.
    if (engine::ToInt(goods.goods_jb) != 0)
        goods.goods_zs = "0";
}
