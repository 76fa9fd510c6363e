// buildelementdata: an entry of the catalogue, as the editors ask for it.
#pragma once

class buildelementdata final : public Record {
    DESCRIBED(buildelementdata)

    Text element_id, model_id, model_name, model_icon;
    Text model_prefab, model_point;
    Text element_type_id, element_sub_type_id, element_third_type_id;
    Text model_operate;
};
