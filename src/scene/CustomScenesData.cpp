/*
 * Describes two records: a catalogue entry, and the scene listing such entries.
 */
#include "scene/CustomScenesData.h"

DESCRIBE(ElementData, Record, FIELDS(model_prefab, model_size))
DESCRIBE(CustomScenesData, Record, FIELDS(scene_id, element_data, scene_hp_size, element_size))
