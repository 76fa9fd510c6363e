// BagList: a thing in the user's bag.
#pragma once

#include "scene/document/ElementData.h"

// What a thing is, as the server counts.
namespace BagKind {
constexpr int Vehicle = 10, ImageCard = 11, Instrument = 12, Tool = 14, Rod = 17, Fish = 18;
constexpr int Pet = 20, Wand = 21, Gun = 22, Firework = 23, Seed = 26, Loudspeaker = 28;
constexpr int Cooking = 16; // recipes and ingredients
} // namespace BagKind

class BagList : public Record {
    DESCRIBED(BagList)

    Text bag_id;
    int bag_type = 0; // a `BagKind`, which says what using it does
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
