// ThingRows: things that users own, give and grow.
#pragma once

// Keeps the config of items, gifts, pets, vehicles, seeds, recipes, ingredients and pictures as
// plain records. Nearly all columns are Text, prices and durations too, so arithmetic needs a
// conversion first.
struct CFG_Vantor_item final : Record {
    DESCRIBED(CFG_Vantor_item)
    Text id, item_id, item_type, item_name, item_icon, item_desc, item_prefab, item_skeleton,
        item_extend;
};

// Each of the two prices has a second column for its origin: gifts_jb with gifts_jb_origin,
// gifts_zs with gifts_zs_orgin.
struct CFG_Vantor_Gifts final : Record {
    DESCRIBED(CFG_Vantor_Gifts)
    Text id, gifts_id, gifts_type, gifts_name, gifts_icon, gifts_desc, gifts_jb, gifts_jb_origin,
        gifts_zs, gifts_zs_orgin, gifts_fx, gifts_action, gifts_ue, gifts_effect, gift_showtime,
        gift_losstime, gift_extra;
    // The only int among these records; it can be counted with directly and starts at 0.
    int gift_count = 0;
};

struct CFG_Vantor_pets final : Record {
    DESCRIBED(CFG_Vantor_pets)
    Text id, pets_id, pets_icon, pets_desc, pets_prefab, pets_extend;
};

struct CFG_Vantor_vehicle final : Record {
    DESCRIBED(CFG_Vantor_vehicle)
    Text id, vehicle_id, vehicle_name, vehicle_icon, vehicle_desc, vehicle_model, vehicle_extend,
        vehicle_distance;
};

// Has seed_id in place of a plain id. The times of a, b and c start as the text "0", so a stage
// that is never filled in still converts to zero and adds nothing to a sum; seed_grow_time has no
// such default.
struct CFG_Vantor_Seed final : Record {
    DESCRIBED(CFG_Vantor_Seed)
    Text seed_id, seed_type, seed_name, seed_icon, seed_desc, seed_prefab, seed_grow_time,
        seed_protect_time, seed_hav_min, seed_hav_max, seed_jb_value, seed_zs_value, seed_status,
        seed_prefab_a, seed_grow_time_a = "0", seed_prefab_b, seed_grow_time_b = "0", seed_prefab_c,
                       seed_grow_time_c = "0";
    // In a bed at home, by stages: clips, and the material of a withered plant. Without one it does as all do.
    Text garden_seed_grow_1, garden_seed_grow_2, garden_seed_transit_1, garden_seed_transit_2,
        garden_seed_droop_1, garden_seed_droop_2, garden_seed_recovery_1, garden_seed_recovery_2,
        garden_seed_harvest_2, garden_seed_droop_mapping_1, garden_seed_droop_mapping_2;
};

// cookbook_item_id and cookbook_item_goods_id are separate columns; one can't stand in for the
// other.
struct CFG_Vantor_cookbook final : Record {
    DESCRIBED(CFG_Vantor_cookbook)
    Text id, cookbook_id, cookbook_name, cookbook_icon, cookbook_desc, cookbook_cost,
        cookbook_item_id, cookbook_extend, cookbook_item_goods_id;
};

struct CFG_Vantor_food_ingredients final : Record {
    DESCRIBED(CFG_Vantor_food_ingredients)
    Text id, food_ingredients_id, food_ingredients_name, food_ingredients_icon,
        food_ingredients_desc, food_ingredients_prefab, food_ingredients_extend,
        food_ingredients_goods_id;
};

struct CFG_Vantor_Paint final : Record {
    DESCRIBED(CFG_Vantor_Paint)
    Text id, picture_name, photo_address, binary_address, guid;
};
