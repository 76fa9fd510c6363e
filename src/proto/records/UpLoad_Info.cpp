/*
 * Lists the four text fields of UpLoad_Info for its Record description.
 */
#include "proto/records/UpLoad_Info.h"

DESCRIBE(UpLoad_Info, Record, FIELDS(image, video, mapping, album_id))
