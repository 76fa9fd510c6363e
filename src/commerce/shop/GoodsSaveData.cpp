#include "commerce/shop/GoodsSaveData.h"

DESCRIBE(GoodsSaveData, Record, FIELDS(goods_id, goods_num, isSelect))
