/*
 * Describes gooddata as a Record, including goods_banner, a list of texts.
 */
#include "proto/records/gooddata.h"

DESCRIBE(gooddata, Record,
         FIELDS(goods_id, goods_name, goods_icon, goods_banner, scene_id, zan_num, buy_num,
                goods_jb, goods_zs, goods_jb_origin, goods_zs_origin))
