/*
 * Describes the cell base, which lists no fields, and the record, which lists `jsondata`.
 */
#include "ui/older/UniversityLoopDataItem.h"

DESCRIBE(UniversityLoopDataItem, Behaviour)
DESCRIBE(UniversityLoopData, Record, FIELDS(jsondata))
