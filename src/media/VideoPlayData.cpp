/*
 * Describes the record for a film without listing its fields.
 */
#include "media/VideoPlayData.h"

#include "engine/gfx/Texture.h"

DESCRIBE(VideoPlayData, Record)
