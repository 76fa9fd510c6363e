// GoodsSaveData: a line of a shopping list, as it is stored and as the server reads it.
#pragma once

class GoodsSaveData : public Record {
    DESCRIBED(GoodsSaveData)

    Text goods_id;
    int goods_num = 0;
    bool isSelect = false;
};
