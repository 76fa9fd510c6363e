#include "commerce/showcase/GoodsData.h"

DESCRIBE(GoodsDataList::GoodsDataList_element, Record, FIELDS(model_prefab, model_id))
DESCRIBE(GoodsDataList, Record,
         FIELDS(goods_id, goods_name, goods_icon, goods_desc, goods_source, goods_jb, goods_zs,
                element, haved))
DESCRIBE(GoodsData, Record, FIELDS(goods_list))
