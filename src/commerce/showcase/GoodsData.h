// GoodsData: goods that are offered inside a scene.
#pragma once

#include "net/http/WebManager.h"

class GoodsDataList final : public Record {
    DESCRIBED(GoodsDataList)

    class GoodsDataList_element final : public Record { // what one gets
        DESCRIBED(GoodsDataList_element)
        Text model_prefab, model_id;
    };

    Text goods_id, goods_name, goods_icon, goods_desc, goods_source;
    Text goods_jb = "0", goods_zs = "0"; // prices in coins and diamonds; "0": not sold for them
    Text goods_type_id;                  // a GoodBase::Kind
    Text goods_level;                    // as the shop tells it
    Shared<GoodsDataList_element> element;
    int haved = 0;                       // 1: the user's already
    double told = WebManager::AskedAt(); // when the server was asked
    bool isGuideGift = false;            // the newbie guide gives it away, also to who has it
    bool IsOwned() const;                // also when it was bought since the server told of it
};

class GoodsData final : public Record {
    DESCRIBED(GoodsData)
    List<Shared<GoodsDataList>> goods_list;
};
