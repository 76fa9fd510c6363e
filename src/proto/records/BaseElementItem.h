// BaseElementItem: an element as the lists of the editors and the home show it.
#pragma once

#include "proto/records/ItemData.h"
#include "proto/records/buildelementdata.h"

class BaseElementItem : public ItemData {
    DESCRIBED(BaseElementItem)

    Text element_name;
    Text element_icon;
    Text element_desc;
    Text element_type;
    bool isnullscene = false;
    Json scenedata;
    Map<int, Shared<buildelementdata>> elementdatas;            // by their models
    Map<std::string, Shared<buildelementdata>> elementkeydatas; // by their ids

    virtual void GetElementData(const Json&) {} // takes them from the catalogue's answer
};
