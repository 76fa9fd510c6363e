// PetProxyData: the user's pet, as the server has it. Each of its five needs comes with what changes
// it: a minute, a walk together, a stroke.
#pragma once

#include "scene/document/ElementData.h"

class PetProxyData : public Record {
    DESCRIBED(PetProxyData)

    Text pets_id, pets_name;
    int intimacy = 0, intimacy_minute = 0, intimacy_by_follow = 0, intimacy_by_stroke = 0;
    int full = 0, full_minute = 0, full_by_follow = 0, full_by_stroke = 0;
    int vigour = 0, vigour_minute = 0, vigour_by_follow = 0, vigour_by_stroke = 0;
    int mood = 0, mood_minute = 0, mood_by_follow = 0, mood_by_stroke = 0;
    int clean = 0, clean_minute = 0, clean_by_follow = 0, clean_by_stroke = 0;
    Text scene_id;
    int follow = 0, follow_space = 0, update_time = 0;
    Shared<ElementData> element_data; // of the catalogue
};
