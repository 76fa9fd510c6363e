/*
 * Describes a library entry and the offset of its avatar. Actions, effects and movements share one
 * record, so each entry has the fields of all.
 */
#include "proto/records/PersonList.h"

namespace AnimatorEditor {

DESCRIBE(PersonMoveLiberary, Record, FIELDS(Position, Rotate))
DESCRIBE(PersonList, Record,
         FIELDS(guid, type, pathUrl, desc, info, isLoop, allNodesAni, PersonMove, Fx_Position,
                FX_Rotate, Fx_Scale, CurrenControl, Ease, times, delaytime, delaytime2, delaytime3,
                musicBoxExtend))

} // namespace AnimatorEditor
