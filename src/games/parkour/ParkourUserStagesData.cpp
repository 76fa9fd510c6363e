/*
 * Makes the fields of both records known by their names.
 */
#include "games/parkour/ParkourUserStagesData.h"

DESCRIBE(ParkourUserStageData, Record, FIELDS(stage_id, star, use_time))
DESCRIBE(ParkourUserStagesData, Record, FIELDS(stage_id, stage_list))
