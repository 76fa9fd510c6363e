/*
 * Names the record's fields to the engine, all six of them.
 */
#include "components/animation/PersonList.h"

namespace AnimatorEditor {

DESCRIBE(PersonList, Record, FIELDS(guid, type, pathUrl, desc, info, isLoop))

} // namespace AnimatorEditor
