/*
 * Registers the pet's record with its fields; a member that is missing from FIELDS stays unknown
 * to whatever works from that list.
 */
#include "inventory/pets/PetProxyData.h"

DESCRIBE(PetProxyData, Record,
         FIELDS(pets_id, pets_name, intimacy, intimacy_minute, intimacy_by_follow,
                intimacy_by_stroke, full, full_minute, full_by_follow, full_by_stroke, vigour,
                vigour_minute, vigour_by_follow, vigour_by_stroke, mood, mood_minute,
                mood_by_follow, mood_by_stroke, clean, clean_minute, clean_by_follow,
                clean_by_stroke, scene_id, follow, follow_space, update_time, element_data))
