#include "commerce/wishlist/WishRecords.h"

DESCRIBE(WishListItemData, GoodBase, FIELDS(wish_id, create_time))
DESCRIBE(WishListData, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(Wish2OtherData, Record, FIELDS(userId, goodsId, IsGold))
