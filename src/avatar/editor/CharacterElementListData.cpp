/*
 * Ties the record's four fields to DESCRIBE; it has no other code.
 */
#include "avatar/editor/CharacterElementListData.h"

#include "avatar/body/Slots.h"

DESCRIBE(CharacterElementListData, Record, FIELDS(listData, page, isZidingyi, type))
