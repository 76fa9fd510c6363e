// MusicList: a song that shows can have.
#pragma once

class MusicList : public Record {
    DESCRIBED(MusicList)

    Text music_id, music_name, music_icon, music_volume;
};
