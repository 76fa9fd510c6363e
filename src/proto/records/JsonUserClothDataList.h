// JsonUserClothDataList: a piece of clothing that a user made.
#pragma once

// Plain data without logic: all is kept as text but sell_num and sell_out, which start at 0 and so
// are defined in a fresh record.
class JsonUserClothDataList : public Record {
    DESCRIBED(JsonUserClothDataList)

    Text element_id;
    Text element_type_id;
    Text element_sub_type_id;
    Text element_third_type_id;
    Text element_name;
    Text element_level;
    Text element_transshape;
    Text element_desc;
    Text model_id;
    Text model_name;
    Text model_icon;
    Text model_prefab;
    Text model_color_chose;
    Text model_mapping;
    Text model_mapping_part;
    int sell_num = 0;
    int sell_out = 0;
};
