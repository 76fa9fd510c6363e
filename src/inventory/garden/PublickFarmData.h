// PublickFarmData: a farm that the server deals out: whose it is, and what grows on it. A farm has a bed with several
// plots; each that is sown is a FarmBranchSeed.
#pragma once

#include "proto/records/MasterData.h"

class FarmBranchSeed final : public Record {
    DESCRIBED(FarmBranchSeed)

    Text farm_id;       // the owner's id, "_" and the plot's place in the bed, from 0 on
    Text seed_id;       // "0": nothing
    int st = 0, et = 0; // when it was sown and when it is ripe, in Unix seconds

    int Plot() const; // -1 when the id tells none
};

class PublickFarmData final : public Record {
    DESCRIBED(PublickFarmData)

    Shared<MasterData> master;
    List<Shared<FarmBranchSeed>> farm_list; // unset: nothing is known of it
};
