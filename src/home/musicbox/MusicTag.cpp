/*
 * Names the two fields of the record for its description.
 */
#include "home/musicbox/MusicTag.h"

namespace Mox_HL {
DESCRIBE(MusicTag, Record, FIELDS(music_type_id, music_type_name))
}
