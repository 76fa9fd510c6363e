/*
 * Lists for each shop record the fields that its description covers, and builds the key that names
 * a kind of goods.
 */
#include "commerce/shop/ShopRecords.h"

#include "hub/activities/MainHomeActivitySub.h"
#include "proto/records/RewardData.h"

// `goods`, `prices` and `along` are left out on purpose: they are the page's own state, kept in
// the record while its row shows other kinds. A new field of the server's has to be added both to
// the class and to this list.
DESCRIBE(GoodsType, Record,
         FIELDS(goods_sub_type_id, goods_type_id, goods_sub_type_name, goods_recommend,
                goods_source, goods_list))
DESCRIBE(Activity, Record, FIELDS(activity_type, activity_sdate, activity_edate, activity_extend))
DESCRIBE(ShopTitle, Record, FIELDS(title_id, title_name, title_icon, goods_type_id))
DESCRIBE(ShopGoodsTabType, Record, FIELDS(goods_type_id, goods_type_name))
DESCRIBE(tab_list, Record,
         FIELDS(goods_sub_type_id, goods_type_id, goods_type_name, goods_sub_type_name))
DESCRIBE(GoodsPage, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(GoodsBuy, Record, FIELDS(scene_id, cjb, czs, reward))
DESCRIBE(SortOrder, Record, FIELDS(order_id, order_name))
DESCRIBE(MoneyOrder, Record, FIELDS(money_id, money_name))
DESCRIBE(MoneyRegion, Record, FIELDS(region_id, region_name))
DESCRIBE(GenderType, Record, FIELDS(gender_id, gender_name))
DESCRIBE(GoodsThirdType, Record,
         FIELDS(goods_type_id, goods_sub_type_id, goods_third_type_id, goods_third_type_name,
                goods_third_type_desc))
DESCRIBE(GoodsSubType, Record,
         FIELDS(goods_type_id, goods_sub_type_id, goods_sub_type_name, goods_sub_type_desc,
                childrens))
DESCRIBE(GoodsTopType, Record, FIELDS(goods_type_id, goods_type_name, goods_type_desc, childrens))
DESCRIBE(FilterCondition, Record,
         FIELDS(order_type, money_type, platform, money_region, gender, goods_types))
DESCRIBE(GoodsSiftType, Record, FIELDS(goods_type_id, goods_sub_type_id, goods_third_type_id))
DESCRIBE(GoodsSiftData, Record,
         FIELDS(order_type, money_type, platform, money_region, gender, goods_types))

std::string GoodsType::Place() const {
    // The order of the parts is fixed, since they carry no names. Type "3", sub-type "12",
    // recommend "0" and source "1" give "3_12_0_1"; the row of recommended goods gives "0_0_1_1".
    return engine::Join({goods_type_id, goods_sub_type_id, goods_recommend, goods_source}, "_");
}
