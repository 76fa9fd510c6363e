// BagList: a thing in the user's bag.
#pragma once

#include "scene/document/ElementData.h"

class BagList : public Record {
    DESCRIBED(BagList)

    Text bag_id;
    int bag_type = 0; // what it is, and so what using it does
    Text item_id;     // its row in the designers' table of that type
    Text item_name, item_icon, item_desc;
    int item_count_type = 1;
    int item_count = 0, item_pos = 0, is_new = 0;
    Shared<ElementData> elementData; // of things that can be placed
};

// A page of a list of them.
class JsonBagListData : public Record {
    DESCRIBED(JsonBagListData)

    int page = 0, pageSize = 0;
    int total = 0; // of all pages
    List<Shared<BagList>> list;
};

class BagTab : public Record {
    DESCRIBED(BagTab)

    Text bag_tab_id, bag_tab_name, bag_tab_icon, bag_tab_icon_select, bag_type;
};
