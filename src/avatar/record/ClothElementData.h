// ClothElementData: one of a user's own clothes.
#pragma once

class ClothElementData : public Record {
    DESCRIBED(ClothElementData)

    Text element_id, element_type_id, element_sub_type_id, element_third_type_id;
    Text element_name, element_level, element_transshape, element_desc;
    Text model_id, model_name, model_icon, model_prefab;
    // element_sort is text, like element_level above: to order by number it has to be parsed, as
    // "10" comes before "9" in text.
    Text element_sort, model_mask, model_mesh;
    int element_status = 0;
    Text element_status_name;
    int visit_num = 0;
};
