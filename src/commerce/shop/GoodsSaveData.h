// GoodsSaveData: a line of a shopping list, as it is stored and as the server reads it.
#pragma once

class GoodsSaveData : public Record {
    DESCRIBED(GoodsSaveData)

    // From what messages carry: a list of lines, or of ids.
    static List<Shared<GoodsSaveData>> LinesOf(const Any& goods);

    Text goods_id;
    int goods_num = 0;
    bool isSelect = false;
};
