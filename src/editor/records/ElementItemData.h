// ElementItemData: an element that the catalogue of the editors offers.
#pragma once

#include "proto/records/BaseElementItem.h"

class ElementItemData final : public BaseElementItem {
    DESCRIBED(ElementItemData)
    ElementItemData() {
        element_icon = "";
        // The base class starts with false; BuildElementItemData sets this, too.
        isnullscene = true;
    }

    Text model_id, model_name, model_icon, model_prefab, model_point;
    Text element_level, element_transshape, element_price, element_price_origin, element_free;
    Text element_status, element_url;
    // The "1" belongs to type_third_id alone; the two before it start without a value.
    Text type_id, type_sub_id, type_third_id = "1";
    Text action_change;
};
