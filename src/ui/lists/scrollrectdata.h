// scrollrectdata: an entry of a ScrollRectMain, whatever kind of record it stands for. One of the
// records is set.
#pragma once

#include "editor/records/BaseElementItem.h"
#include "home/record/family_scene.h"
#include "media/photobgdata.h"
#include "social/centre/m_action_list.h"
#include "social/homepage/JsonUserClothDataList.h"
#include "ugc/gooddata.h"

class scrollrectdata : public Record {
    DESCRIBED(scrollrectdata)

    Text dataname;
    Text dataicon; // its name in the texture cache and for the download
    Json mdata;
    Shared<BaseElementItem> elementitem;
    Shared<photobgdata> photodata;
    Shared<JsonUserClothDataList> jsonUserCloth;
    Shared<PersonView_Data::action_list_data> actiondata;
    Shared<Mox_SceneHome::family_scene> areascenedata;
    Shared<gooddata> mgooddata;
    bool initjs = false; // the cell gets `mdata` with `args`, and not this entry
    Any args;
};
