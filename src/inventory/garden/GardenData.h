// GardenData: the garden at somebody's home, as the server keeps it: its beds, and what grows on them.
#pragma once

class garden_seed;

class field_data final : public Record {
    DESCRIBED(field_data)

    int field_id = 0; // a LandObject's curlandid
    int field_lv = 0, status = 0;
    Text field_pos;
};

class plant_data final : public Record {
    DESCRIBED(plant_data)

    int seed_id = 0, field_id = 0;
    int stage = 1;                        // 1 and 2 while it grows, 3: it is ripe
    int stage_end_1 = 0, stage_end_2 = 0; // in Unix seconds
    int droop = 0, worm = 0;              // 1: it needs water; insects are on it

    static constexpr int Ripe = 3;
    bool NeedsHelp() const { return droop == 1 || worm == 1; }
    Shared<garden_seed> mseeddata() const; // none for a seed that this client doesn't know
};

class GardenData final : public Record {
    DESCRIBED(GardenData)

    Text scene_id;
    List<int> area_open;
    List<Shared<field_data>> field_arr;
    List<Shared<plant_data>> plant_arr; // one on a bed at most
};

// How a seed grows, by stages. A ripe plant keeps the look of the second one.
class garden_seed final : public Record {
    DESCRIBED(garden_seed)

    std::string GetSeedPrefabKey(int stage) const { return Column("prefab", stage); }
    int GetSeedTimeKey(int stage) const; // in seconds
    // The clip for "grow", "transit", "droop", "recovery" or "harvest"; "" when it moves as all do.
    std::string GetSeedAnimationKey(const std::string& move, int stage) const {
        return Column(move, stage);
    }
    std::string GetSeedDroopTextureKey(int stage) const { return Column("droop_mapping", stage); }
    Json datadic; // its row

private:
    std::string Column(const std::string& what, int stage) const;
};
