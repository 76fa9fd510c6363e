// What the shop is told beside its goods, which are in GoodBase.h: its titles and rows, what goes on there, and by what
// one can sift.
#pragma once

#include "commerce/shop/GoodBase.h"

class MainHomeActivitySubExtend;
class RewardData;

// A row of the first page: a kind of goods. Its four parts with "_" between them open the page of that kind.
class GoodsType : public Record {
    DESCRIBED(GoodsType)

    Text goods_sub_type_id, goods_type_id, goods_sub_type_name;
    Text goods_recommend, goods_source;
    List<Shared<GoodBase>> goods_list;
    std::string Place() const;
    enum { NotAsked, Coming, Here, Refused } goods = NotAsked; // its first ones
    int prices = 0;  // how often they have changed, so that an older answer is known
    float along = 0; // how far its row was pulled aside
};

// Something that goes on in the shop for a while.
class Activity : public Record {
    DESCRIBED(Activity)

    Text activity_type, activity_sdate, activity_edate; // Unix time
    Shared<MainHomeActivitySubExtend> activity_extend;
};

class ShopTitle : public Record {
    DESCRIBED(ShopTitle)

    Text title_id, title_name, title_icon, goods_type_id;
};

class ShopGoodsTabType : public Record {
    DESCRIBED(ShopGoodsTabType)

    Text goods_type_id, goods_type_name;
};

// A second-level kind, as the page of a kind shows it.
class tab_list : public Record {
    DESCRIBED(tab_list)

    Text goods_sub_type_id, goods_type_id, goods_type_name, goods_sub_type_name;
};

class GoodsPage : public Record {
    DESCRIBED(GoodsPage)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<GoodBase>> list;
};

// What a purchase has cost; for a scene, the user's copy of it. After a lost answer nothing of it is known.
class GoodsBuy : public Record {
    DESCRIBED(GoodsBuy)

    Text scene_id;
    int cjb = 0, czs = 0;
    Shared<RewardData> reward; // what the user has got, where the server tells
};

// -- By what one can sift --------------------------------------------------------------------------------------
class SortOrder : public Record {
    DESCRIBED(SortOrder)
    int order_id = 0;
    Text order_name;
};
class MoneyOrder : public Record {
    DESCRIBED(MoneyOrder)
    int money_id = 0;
    Text money_name;
};
class MoneyRegion : public Record {
    DESCRIBED(MoneyRegion)
    int region_id = 0;
    Text region_name;
};
class GenderType : public Record {
    DESCRIBED(GenderType)
    int gender_id = 0;
    Text gender_name;
};
class GoodsThirdType : public Record {
    DESCRIBED(GoodsThirdType)
    Text goods_type_id, goods_sub_type_id, goods_third_type_id;
    Text goods_third_type_name, goods_third_type_desc;
};
class GoodsSubType : public Record {
    DESCRIBED(GoodsSubType)
    Text goods_type_id, goods_sub_type_id, goods_sub_type_name, goods_sub_type_desc;
    List<Shared<GoodsThirdType>> childrens;
};
class GoodsTopType : public Record {
    DESCRIBED(GoodsTopType)
    Text goods_type_id, goods_type_name, goods_type_desc;
    List<Shared<GoodsSubType>> childrens;
};
class FilterCondition : public Record {
    DESCRIBED(FilterCondition)
    List<Shared<SortOrder>> order_type;
    List<Shared<MoneyOrder>> money_type;
    int platform = 0;
    List<Shared<MoneyRegion>> money_region;
    List<Shared<GenderType>> gender;
    List<Shared<GoodsTopType>> goods_types;
};

// What the user has chosen of it, as the server reads it: null for what they haven't.
class GoodsSiftType : public Record {
    DESCRIBED(GoodsSiftType)
    int goods_type_id = 0, goods_sub_type_id = 0, goods_third_type_id = 0;
};
class GoodsSiftData : public Record {
    DESCRIBED(GoodsSiftData)
    Shared<SortOrder> order_type;
    Shared<MoneyOrder> money_type;
    int platform = 0;
    Shared<MoneyRegion> money_region;
    Shared<GenderType> gender;
    Shared<GoodsSiftType> goods_types;
};
