// HomePageData: what the hub's home page is made of, as the server lists it.
#pragma once

#include "scene/RefreshListData.h"

// A block of rooms.
class HomeTabList : public Record {
    DESCRIBED(HomeTabList)

    Text tab_id, tab_name, tab_icon;
    Text room_type, room_tab;          // which rooms these are
    Shared<RefreshListData> room_list; // those that have come so far, and where the server goes on
};

// An entry of the row below the banners.
class HomeTitleData : public Record {
    DESCRIBED(HomeTitleData)

    Text title_id, title_name, title_icon;
    Text title_extend; // what it does: "enterOther|paidui"
};

// A large button.
class NewMainButtonData : public Record {
    DESCRIBED(NewMainButtonData)

    Text home_button_id, home_button_name, home_button_icon, home_button_desc;
    Text home_button_extend; // as title_extend
    Text home_button_sort;
};

// Somebody whom the server would have the user follow.
class UserRecommendList : public Record {
    DESCRIBED(UserRecommendList)

    Text user_id, nickname, avatar;
    int age = 0, gender = 0, follow_count = 0;
    int type = 0; // as in FollowData
};
