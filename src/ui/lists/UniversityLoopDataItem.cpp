/*
 * Registers the behaviour UniversityLoopDataItem, and the record UniversityLoopData with its field
 * jsondata.
 */
#include "ui/lists/UniversityLoopDataItem.h"

DESCRIBE(UniversityLoopDataItem, Behaviour)
DESCRIBE(UniversityLoopData, Record, FIELDS(jsondata))
