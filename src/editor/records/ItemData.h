// ItemData: an element that is placed in a scene or can be.
#pragma once

#include "editor/records/HGobjData.h"

class ItemData : public HGobjData {
    DESCRIBED(ItemData)

    Text icon;
    Text bag_id;
    Text scene_id;
};
