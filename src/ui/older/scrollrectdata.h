// scrollrectdata: an entry of a ScrollRectMain, whatever kind of record it stands for. One of the
// records is set.
#pragma once

class BaseElementItem;
class JsonUserClothDataList;
class gooddata;
class photobgdata;
namespace Mox_SceneHome {
class family_scene;
}
namespace PersonView_Data {
class action_list_data;
}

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
