/*
 * Names the saved fields of the light editor's controls. Each record has an Active flag beside
 * what it holds, so a control that is switched off still keeps its value.
 */
#include "scene/light/LightWidgets.h"

namespace AnimatorEditor {

DESCRIBE(SliderScatter, Record, FIELDS(Active, Value))
DESCRIBE(InputThreshold, Record, FIELDS(Active, InputValue))
DESCRIBE(ColorTint, Record, FIELDS(Active, colorValue))
DESCRIBE(ToggleHQF, Record, FIELDS(Active, ToggleStatus))
DESCRIBE(PathDirt, Record, FIELDS(Active, pathUrl))
DESCRIBE(V3ToInput, Record, FIELDS(Active, v3))
DESCRIBE(DropToLayerMask, Record, FIELDS(Active, Inttger))
DESCRIBE(DropOptions, Record, FIELDS(index, Active))
DESCRIBE(SliderAndColorScatter, Record, FIELDS(Active, colorValue, Value))

} // namespace AnimatorEditor
