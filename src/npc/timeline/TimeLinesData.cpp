#include "npc/timeline/TimeLinesData.h"

DESCRIBE(TimeLinesData, Record)
