// ItemData: an element that is placed in a scene or can be.
#pragma once

#include "proto/records/HGobjData.h"

class BuildsData;
class ElementData;

class ItemData : public HGobjData {
    DESCRIBED(ItemData)

    Text icon;
    Text bag_id;
    Text scene_id;
    Shared<ElementData> elementData;     // its entry in the catalogue
    Shared<BuildsData> elementbuilddata; // as it was saved last; none for a new one
};
