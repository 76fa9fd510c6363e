/*
 * Reads the plot from a farm's id: "12_3" gives 3, "12" gives -1.
 */
#include "inventory/garden/PublickFarmData.h"

DESCRIBE(FarmBranchSeed, Record, FIELDS(farm_id, seed_id, st, et))
DESCRIBE(PublickFarmData, Record, FIELDS(master, farm_list))

int FarmBranchSeed::Plot() const {
    auto parts = engine::Split(std::string(farm_id), "_");
    return parts.size() == 2 ? engine::ToInt(parts[1], -1) : -1;
}
