/*
 * Describes the material record, with maps as its listed field.
 */
#include "scene/ReadBuildMaterial.h"

namespace MoxSaveMaterial {

DESCRIBE(ReadBuildMaterial, Record, FIELDS(maps))

} // namespace MoxSaveMaterial
