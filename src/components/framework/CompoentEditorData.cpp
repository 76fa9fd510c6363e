/*
 * Describes the editor attribute's three fields to the record system by name.
 */
#include "components/framework/CompoentEditorData.h"

namespace ObjComponentConfig {

DESCRIBE(CompoentEditorData, Record, FIELDS(editorid, editortype, editorvalue))

} // namespace ObjComponentConfig
