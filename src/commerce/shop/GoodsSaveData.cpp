/*
 * Describes a line of a shopping list and turns the payload of a message, lines or plain ids, into
 * such lines.
 */
#include "commerce/shop/GoodsSaveData.h"

DESCRIBE(GoodsSaveData, Record, FIELDS(goods_id, goods_num, isSelect))

List<Shared<GoodsSaveData>> GoodsSaveData::LinesOf(const Any& goods) {
    // Lines pass through with their own numbers and selection.
    if (auto lines = goods.TryAs<List<Shared<GoodsSaveData>>>())
        return *lines;
    auto ids = goods.TryAs<std::vector<std::string>>();
    if (auto list = goods.TryAs<List<std::string>>())
        ids = *list;
    // Stays empty, not null, for other payloads.
    auto lines = List<Shared<GoodsSaveData>>::Empty();
    for (const std::string& id : ids.value_or(std::vector<std::string>())) {
        lines.push_back(Create<GoodsSaveData>());
        lines.back()->goods_id = id;
        lines.back()->goods_num = 1;
    }
    return lines;
}
