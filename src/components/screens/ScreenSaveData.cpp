/*
 * Lists boxTriggerExtend, the one field of ScreenSaveData, for DESCRIBE.
 */
#include "components/screens/ScreenSaveData.h"

namespace AnimatorEditor {

DESCRIBE(ScreenSaveData, Record, FIELDS(boxTriggerExtend))

} // namespace AnimatorEditor
