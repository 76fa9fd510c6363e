// BaseElementItem: an element as the lists of the editors and the home show it.
#pragma once

#include "editor/records/ItemData.h"

class BaseElementItem : public ItemData {
    DESCRIBED(BaseElementItem)

    Text element_name;
    Text element_icon;
    Text element_desc;
    Text element_type;
    bool isnullscene = false;
    Json scenedata;
};
