/*
 * Packs one thing and its number into JSON text, as a list with that single entry.
 */
#include "inventory/BagItemData.h"

DESCRIBE(BagItemData, Record, FIELDS(bag_type_id, id, num, enough))

std::string BagItemData::Write(int bagTypeId, const std::string& id, int num) {
    auto item = Create<BagItemData>();
    item->bag_type_id = bagTypeId;
    item->id = id;
    item->num = num;
    return Json::Array({engine::ToJson(item)}).Write();
}
