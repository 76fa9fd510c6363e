// TShowList: looks on the catwalk, with what they are made of.
#pragma once

#include "proto/records/MasterData.h"

struct TShowList final : Record {
    DESCRIBED(TShowList)

    struct GoodItem final : Record {
        DESCRIBED(GoodItem)
        Text goods_id;
        int goods_num = 0;
        Text mould_id;
    };
    struct TShowmouldData final : Record {
        DESCRIBED(TShowmouldData)
        Text mould_id, mould_url, mould_face, mould_body, mould_wear;
        Shared<MasterData> master;
        int jb = 0, jb_origin = 0, zs = 0, zs_origin = 0; // prices in coins and diamonds
        Text mould_name;
        List<Shared<GoodItem>> goods;
    };
    List<Shared<TShowmouldData>> mould_list;
};
