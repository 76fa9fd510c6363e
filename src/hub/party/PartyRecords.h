// PartyRecords: what the lists of party rooms are made of.
#pragma once

#include "proto/records/MasterData.h"

// A scene that a new party room can have.
class PartySceneList : public Record {
    DESCRIBED(PartySceneList)

    Text scene_id, scene_name, scene_icon;
    Text scene_jb, scene_jb_origin, scene_zs, scene_zs_origin; // prices in coins and diamonds
    Text free;                                                 // "1" whatever the prices say

    int Coins() const { return free == "1" ? 0 : engine::ToInt(scene_jb); }
    int Diamonds() const { return free == "1" ? 0 : engine::ToInt(scene_zs); }
};

// A tab of the hall, with the filters of its list.
class PartyTab_List_Data : public Record {
    DESCRIBED(PartyTab_List_Data)

    Text tab_id, tab_name, tab_icon;
    Text room_type, room_topic, room_tab, room_collect;
};

// Before a soul match.
class Party_Rand : public Record {
    DESCRIBED(Party_Rand)

    int free_use = 0, free_max = 0, need_jb = 0, need_zs = 0;
    List<Shared<MasterData>> user_list;
};
