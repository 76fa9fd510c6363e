/*
 * Names the fields of a bag thing, of a page of such things and of a bag tab for Record.
 */
#include "inventory/BagList.h"

DESCRIBE(BagList, Record,
         FIELDS(bag_id, bag_type, item_id, item_name, item_icon, item_desc, item_count_type,
                item_count, item_pos, is_new, elementData))
DESCRIBE(JsonBagListData, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(BagTab, Record,
         FIELDS(bag_tab_id, bag_tab_name, bag_tab_icon, bag_tab_icon_select, bag_type))
