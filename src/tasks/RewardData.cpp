/*
 * Names the fields of each reward record for its description, which engine::FromJson<RewardData>
 * relies on when a guide's reply brings a reward; a field added to the header has to be listed
 * here too.
 */
#include "tasks/RewardData.h"

DESCRIBE(RewardElementData, Record,
         FIELDS(element_id, element_type_id, element_sub_type_id, element_third_type_id,
                element_name, element_desc, element_icon, element_count, model_id, model_prefab))
DESCRIBE(RewardItemData, Record,
         FIELDS(item_id, item_type, item_name, item_icon, item_desc, item_count))
DESCRIBE(RewardGiftData, Record, FIELDS(gifts_id, gifts_name, gifts_icon, gifts_desc, gifts_count))
DESCRIBE(RewardPetData, Record, FIELDS(pets_id, pets_name, pets_icon, pets_desc, pets_count))
DESCRIBE(RewardData, Record,
         FIELDS(reward_jb, reward_zs, reward_element, reward_item, reward_gifts, reward_pets))
