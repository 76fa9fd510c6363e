// RecordMusicData: a song that one may lay under a film.
#pragma once

namespace Mox_HL {

class RecordMusicData final : public Record {
    DESCRIBED(RecordMusicData)

    Text music_type, music_id, music_name, music_icon, music_desc, music_url;
    Text music_player; // who sings
    Text music_volume;
    Text is_collect;  // "1": the user likes it
    int duration = 0; // seconds
};

} // namespace Mox_HL
