// What the API says of looks, of what they are made of, and of moves.
#pragma once

#include "avatar/record/UserFaceData.h"
#include "avatar/record/UserMouldCustomData.h"

namespace VantaClient {

class UserMouldImageData : public Record {
    DESCRIBED(UserMouldImageData)

    Text mould_id, mould_name, mould_gender, mould_icon, mould_status;
};

// A look that the client brings along.
class UserMouldSystem : public Record {
    DESCRIBED(UserMouldSystem)

    Text mould_id, mould_icon;
    Shared<UserMouldCustomData> mould_data;
    Text mould_action;
};

class UserElementThirdTypeData : public Record {
    DESCRIBED(UserElementThirdTypeData)

    Text element_third_type_id, element_third_type_name, element_third_type_icon;
    int new_num = 0;
};

class UserElementSubTypeData : public Record {
    DESCRIBED(UserElementSubTypeData)

    Text element_type_id, element_sub_type_id, element_sub_type_icon, element_sub_type_name;
    int new_num = 0; // pieces that the user hasn't seen
    List<Shared<UserElementThirdTypeData>> childrens;
};

class UserPageElementData : public Record {
    DESCRIBED(UserPageElementData)

    int page = 0, pageSize = 0, total = 0;
    List<Shared<UserClothElementData>> element_list;
};

class m_action_list : public Record {
    DESCRIBED(m_action_list)

    class action_list_data : public Record {
        DESCRIBED(action_list_data)
        Text action_id, action_name, action_desc, action_icon, action_file, action_trans,
            action_camera;
    };
    List<Shared<action_list_data>> action_list;
};

} // namespace VantaClient
