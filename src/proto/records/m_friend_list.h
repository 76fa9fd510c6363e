// m_friend_list: someone in a list of follows or fans.
#pragma once

namespace PersonView_Data {

class m_friend_list : public Record {
    DESCRIBED(m_friend_list)

    Text user_id;
    Text nickname;
    Text cnickname;
    Text avatar; // the address of the head picture
    Text remark;
    int type = 0; // how the signed-in user and this one follow each other
    int is_top = 0;
};

} // namespace PersonView_Data
