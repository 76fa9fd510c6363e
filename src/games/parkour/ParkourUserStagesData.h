// ParkourUserStagesData: how far the user has come through the levels of a parkour room.
#pragma once

class ParkourUserStageData final : public Record {
    DESCRIBED(ParkourUserStageData)

    Text stage_id;
    int star = 0;     // the most so far; 0: not passed yet
    int use_time = 0; // of the last pass, in hundredths of a second
};

class ParkourUserStagesData final : public Record {
    DESCRIBED(ParkourUserStagesData)

    Text stage_id;                                 // the highest level that is open
    List<Shared<ParkourUserStageData>> stage_list; // the open ones, from the first on
};
