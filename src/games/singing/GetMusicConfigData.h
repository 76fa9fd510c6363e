// GetMusicConfigData: a song to sing along.
#pragma once

class GetMusicConfigData : public Record {
    DESCRIBED(GetMusicConfigData)

    Text music_id, music_name, music_icon, music_url;
    Text musice_accompaniment, music_lyric, singer_name;
};
