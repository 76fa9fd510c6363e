/*
 * Ties an editor page's four fields to DESCRIBE; it has no other code.
 */
#include "avatar/editor/CharacterTopFunctionDefine.h"

DESCRIBE(CharacterTopFunctionDefine, Record, FIELDS(type, icon, name, isOn))
