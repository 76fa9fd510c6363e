/*
 * Names the fields by which each record of the home page is described; a member left out of its
 * FIELDS list stays outside that description.
 */
#include "hub/HomePageData.h"

DESCRIBE(HomeTabList, Record, FIELDS(tab_id, tab_name, tab_icon, room_type, room_tab, room_list))
DESCRIBE(HomeTitleData, Record, FIELDS(title_id, title_name, title_icon, title_extend))
DESCRIBE(NewMainButtonData, Record,
         FIELDS(home_button_id, home_button_name, home_button_icon, home_button_desc,
                home_button_extend, home_button_sort))
DESCRIBE(UserRecommendList, Record,
         FIELDS(user_id, nickname, avatar, age, gender, follow_count, type))
