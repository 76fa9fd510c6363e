/*
 * Describes the fields of two records; `file` stays out, as LevelLoader fills it.
 */
#include "components/boards/colouring/LevelData.h"

DESCRIBE(LevelData, Record, FIELDS(id, iconPath, levelPath))
DESCRIBE(LevelSaveData, Record, FIELDS(isCompleted, isUnlocked))
