/*
 * Names the fields of a song record for its description.
 */
#include "games/singing/GetMusicConfigData.h"

DESCRIBE(GetMusicConfigData, Record,
         FIELDS(music_id, music_name, music_icon, music_url, musice_accompaniment, music_lyric,
                singer_name))
