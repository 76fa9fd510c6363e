// What lists of wishes and the page that fulfils one are about.
#pragma once

#include "commerce/shop/GoodBase.h"

class WishListItemData final : public GoodBase {
    DESCRIBED(WishListItemData)

    Text wish_id, create_time; // Unix seconds
};

class WishListData final : public Record {
    DESCRIBED(WishListData)

    int page = 0, pageSize = 0, total = 0; // pages begin with 0
    List<Shared<WishListItemData>> list;
};

// What is sold for both coins and diamonds costs coins as a present; the shop takes diamonds.
void PriceAsPresent(GoodBase& goods);

// One wish of somebody else, which the user may fulfil.
class Wish2OtherData final : public Record {
    DESCRIBED(Wish2OtherData)

    Text userId, goodsId;
    bool IsGold = false; // for coins
};
