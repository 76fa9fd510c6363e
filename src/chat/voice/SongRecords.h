// SongRecords: what the library of songs tells, under its own names. Times are in milliseconds.
#pragma once

// Holds what the song library answers: groups and lists to browse, details of a song, what is
// needed to play it, and its words and notes. The classes carry data and no behaviour. Numbers
// start at 0, so a field that was never filled looks the same as a real 0. Larger records hold
// smaller ones through Shared, in lists or alone.
ENUM(SongQuality, Normal, hq, sq)
ENUM(TopSongEnum, HotSong, WebSong, InnerDJ, NewTop)

class SingGroupStruct : public Record {
    DESCRIBED(SingGroupStruct)
    struct SingCategoriesStruct : Record {
        DESCRIBED(SingCategoriesStruct)
        Text category_id, category_name;
    };
    Text group_id, group_name;
    List<Shared<SingCategoriesStruct>> categories;
};

class SingListStruct : public Record { // a list of songs
    DESCRIBED(SingListStruct)
    Text playlist_id, playlist_name, pic;
};

class SingCopyright : public Record {
    DESCRIBED(SingCopyright)
    int song_lyric = 0, recording = 0, channel = 0;
};

class SongDetailsStruct : public Record {
    DESCRIBED(SongDetailsStruct)
    Text song_id, song_name, singer_id, singer_name, singer_img;
    Text album_id, album_name, album_img, album_img_mini, album_img_small, album_img_medium;
    int has_accompany = 0;
    // Empty until it is filled, so check it before reading the three numbers in it.
    Shared<SingCopyright> copyright;
};

class SingSegmentStruct : public Record { // a part of the words
    // The end is declared before the start, so go by the names and not by the order.
    DESCRIBED(SingSegmentStruct)
    int end = 0, start = 0;
    List<Text> tags;
};

class SingAccompanyHighTimeStruct : public Record { // the best part
    DESCRIBED(SingAccompanyHighTimeStruct)
    int segment_begin = 0, segment_end = 0;
};

class SubJoinBPM : public Record {
    DESCRIBED(SubJoinBPM)
    int bpm = 0;
    Text bpm_type;
};

class PointSingInfo : public Record { // a song to play, or its accompaniment, or a part of that
    DESCRIBED(PointSingInfo)
    struct SongResourcesData : Record {
        DESCRIBED(SongResourcesData)
        Text resource_id;
        int song_size = 0;
        Text quality, share_token;
    };
    int is_clip = 0, has_original = 0, is_accompany = 0;
    Text song_name, singer_name, song_id;
    int duration = 0, token_ttl = 0, resources_size = 0;
    // Each resource has its own quality, size and share_token, while share_token_ttl stands once
    // in the outer record.
    List<Shared<SongResourcesData>> resources;
    Text krc_token; // for the words
    int krc_token_ttl = 0, share_token_ttl = 0;
    int segment_begin = 0, segment_end = 0, prelude_duration = 0;
};

class SongLrcData : public Record { // words line by line
    DESCRIBED(SongLrcData)
    struct LrcLines : Record {
        // A line here has its end as a time, unlike KrcLines, which has a duration.
        DESCRIBED(LrcLines)
        int begin_time = 0, end_time = 0;
        Text content;
    };
    List<Shared<LrcLines>> lines;
    Text lrc_format, al, ar, au, by;
    int offset = 0, lenght = 0;
    Text re, ti, ve;
};

class SongKrcData : public Record { // word by word
    DESCRIBED(SongKrcData)
    struct KRCWords : Record {
        DESCRIBED(KRCWords)
        int offset = 0, duration = 0;
        Text word;
    };
    struct KrcLines : Record {
        // The end has to be reckoned: a line with begin_time 12000 and duration 3000 ends at
        // 15000.
        DESCRIBED(KrcLines)
        int begin_time = 0, duration = 0;
        Text content;
        List<Shared<KRCWords>> words;
    };
    List<Shared<KrcLines>> lines;
    int krc_format_offset = 0;
    Text krc_format, al, ar, au, by;
    int lenght = 0;
    Text re, ti, ve;
};

// The value counts semitones as MIDI does, so 72 is an octave above the middle C and 69 is the A
// of 440 Hz.
class StandardPitchStruct : public Record { // a note; 60 is the middle C
    DESCRIBED(StandardPitchStruct)
    int begin_time = 0, duration = 0, value = 0;
};
