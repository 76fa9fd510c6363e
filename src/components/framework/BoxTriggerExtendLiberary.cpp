/*
 * Names the fields of the record that BoxTriggerExtend fills.
 */
#include "components/framework/BoxTriggerExtendLiberary.h"

namespace AnimatorEditor {

DESCRIBE(BoxTriggerExtendLiberary, Record,
         FIELDS(Position, Scale, LocalPosition, LocalScale, IconPosition))

} // namespace AnimatorEditor
