/*
 * Names the fields by which both drop-down records are described.
 */
#include "scene/light/DropData.h"

namespace AnimatorEditor {

DESCRIBE(DropItemData, Record, FIELDS(opention, status))
DESCRIBE(DropData, Record, FIELDS(currentText, itemDatas))

} // namespace AnimatorEditor
