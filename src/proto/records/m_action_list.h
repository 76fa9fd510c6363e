// m_action_list: the server's answer with the movements that an avatar knows.
#pragma once

#include "proto/records/ItemData.h"

namespace PersonView_Data {

class action_list_data : public ItemData {
    DESCRIBED(action_list_data)

    Text action_id;
    Text action_name;
    Text action_desc;
    Text action_icon;
    Text action_file;
    Text action_trans;
    Text action_camera;
};

class m_action_list : public Record {
    DESCRIBED(m_action_list)
    using action_list_data = PersonView_Data::action_list_data;

    int code = 0;
    Text message;
    int t = 0;
    List<Shared<action_list_data>> action_list;
};

} // namespace PersonView_Data
