/*
 * Describes the garden's records and turns a row of the seed table into the two growing stages
 * used at home, whose columns are then looked up by name and stage.
 */
#include "inventory/garden/GardenData.h"

#include "config/tables/CfgManager.h"

DESCRIBE(field_data, Record, FIELDS(field_id, field_lv, status, field_pos))
DESCRIBE(plant_data, Record,
         FIELDS(seed_id, field_id, stage, stage_end_1, stage_end_2, droop, worm))
DESCRIBE(GardenData, Record, FIELDS(scene_id, area_open, field_arr, plant_arr))
DESCRIBE(garden_seed, Record, FIELDS(datadic))

// The table tells of three steps to a ripe plant; here the last two are one.
Shared<garden_seed> plant_data::mseeddata() const {
    const auto* found = CfgManager::Instance().dic_CFG_Vantor_Seed.Get(ToText(seed_id));
    if (!found)
        return nullptr;
    const CFG_Vantor_Seed& row = **found;
    auto time = [](const Text& text) { return engine::ToInt(std::string(text)); };
    auto seed = Create<garden_seed>();
    // The whole row is kept and the two-stage columns are added to it, so other columns can still
    // be looked up.
    seed->datadic = ToJson(*found);
    seed->datadic.Set("garden_seed_prefab_1", std::string(row.seed_prefab_a))
        .Set("garden_seed_prefab_2", std::string(row.seed_prefab_c))
        .Set("garden_seed_time_1", time(row.seed_grow_time_a))
        .Set("garden_seed_time_2", time(row.seed_grow_time_b) + time(row.seed_grow_time_c));
    return seed;
}

std::string garden_seed::Column(const std::string& what, int stage) const {
    // Stage 3, ripe, reads the columns of stage 2: "prefab" gives garden_seed_prefab_2.
    std::string name = "garden_seed_" + what + "_" + ToText(std::min(stage, 2));
    if (!datadic.Has(name))
        Log::Error(name + " notexist");
    return datadic[name].AsText();
}
int garden_seed::GetSeedTimeKey(int stage) const { return engine::ToInt(Column("time", stage)); }
