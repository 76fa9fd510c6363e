/*
 * Lists by name the fields of a show's looks, from the whole list down to each look's goods.
 */
#include "avatar/show/TShowList.h"

DESCRIBE(TShowList::GoodItem, Record, FIELDS(goods_id, goods_num, mould_id))
DESCRIBE(TShowList::TShowmouldData, Record,
         FIELDS(mould_id, mould_url, mould_face, mould_body, mould_wear, master, jb, jb_origin, zs,
                zs_origin, mould_name, goods))
DESCRIBE(TShowList, Record, FIELDS(mould_list))
