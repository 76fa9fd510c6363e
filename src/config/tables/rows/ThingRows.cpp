/*
 * Describes the records of items, gifts, pets, vehicles, seeds, cooking and pictures, each by its
 * base Record and its members' names. The lists follow the structs in full and in order. They
 * state neither types nor defaults: gift_count looks like its neighbours although it is an int,
 * and the "0" that seed_grow_time_a starts with is set in the struct alone.
 */
#include "config/tables/rows/ThingRows.h"

// Nine names for nine members. Changing a member's type in the struct leaves this list as it is,
// but adding, renaming or removing one has to be repeated here.
DESCRIBE(CFG_Vantor_item, Record,
         FIELDS(id, item_id, item_type, item_name, item_icon, item_desc, item_prefab, item_skeleton,
                item_extend))
DESCRIBE(CFG_Vantor_Gifts, Record,
         FIELDS(id, gifts_id, gifts_type, gifts_name, gifts_icon, gifts_desc, gifts_jb,
                gifts_jb_origin, gifts_zs, gifts_zs_orgin, gifts_fx, gifts_action, gifts_ue,
                gifts_effect, gift_showtime, gift_losstime, gift_extra, gift_count))
DESCRIBE(CFG_Vantor_pets, Record,
         FIELDS(id, pets_id, pets_icon, pets_desc, pets_prefab, pets_extend))
DESCRIBE(CFG_Vantor_vehicle, Record,
         FIELDS(id, vehicle_id, vehicle_name, vehicle_icon, vehicle_desc, vehicle_model,
                vehicle_extend, vehicle_distance))
DESCRIBE(CFG_Vantor_Seed, Record,
         FIELDS(seed_id, seed_type, seed_name, seed_icon, seed_desc, seed_prefab, seed_grow_time,
                seed_protect_time, seed_hav_min, seed_hav_max, seed_jb_value, seed_zs_value,
                seed_status, seed_prefab_a, seed_grow_time_a, seed_prefab_b, seed_grow_time_b,
                seed_prefab_c, seed_grow_time_c, garden_seed_grow_1, garden_seed_grow_2,
                garden_seed_transit_1, garden_seed_transit_2, garden_seed_droop_1,
                garden_seed_droop_2, garden_seed_recovery_1, garden_seed_recovery_2,
                garden_seed_harvest_2, garden_seed_droop_mapping_1, garden_seed_droop_mapping_2))
DESCRIBE(CFG_Vantor_cookbook, Record,
         FIELDS(id, cookbook_id, cookbook_name, cookbook_icon, cookbook_desc, cookbook_cost,
                cookbook_item_id, cookbook_extend, cookbook_item_goods_id))
DESCRIBE(CFG_Vantor_food_ingredients, Record,
         FIELDS(id, food_ingredients_id, food_ingredients_name, food_ingredients_icon,
                food_ingredients_desc, food_ingredients_prefab, food_ingredients_extend,
                food_ingredients_goods_id))
DESCRIBE(CFG_Vantor_Paint, Record, FIELDS(id, picture_name, photo_address, binary_address, guid))
