/*
 * Describes the song record's four text fields to the record system.
 */
#include "animaker/MusicList.h"

DESCRIBE(MusicList, Record, FIELDS(music_id, music_name, music_icon, music_volume))
