/*
 * Describes the records of the song library by listing their fields, so that they can be handled
 * by name. The names have to be spelled just as the members in the header, and those are the
 * library's own, so renaming one here and there also changes which entry of the library it stands
 * for. A new member needs its place in FIELDS as well, or the description doesn't know it.
 */
#include "chat/voice/SongRecords.h"

// A nested record has a description of its own, written with its outer class in front. The outer
// one lists just the member that holds it, here categories.
DESCRIBE(SingGroupStruct::SingCategoriesStruct, Record, FIELDS(category_id, category_name))
DESCRIBE(SingGroupStruct, Record, FIELDS(group_id, group_name, categories))
DESCRIBE(SingListStruct, Record, FIELDS(playlist_id, playlist_name, pic))
DESCRIBE(SingCopyright, Record, FIELDS(song_lyric, recording, channel))
DESCRIBE(SongDetailsStruct, Record,
         FIELDS(song_id, song_name, singer_id, singer_name, singer_img, album_id, album_name,
                album_img, album_img_mini, album_img_small, album_img_medium, has_accompany,
                copyright))
DESCRIBE(SingSegmentStruct, Record, FIELDS(end, start, tags))
DESCRIBE(SingAccompanyHighTimeStruct, Record, FIELDS(segment_begin, segment_end))
DESCRIBE(SubJoinBPM, Record, FIELDS(bpm, bpm_type))
DESCRIBE(PointSingInfo::SongResourcesData, Record,
         FIELDS(resource_id, song_size, quality, share_token))
DESCRIBE(PointSingInfo, Record,
         FIELDS(is_clip, has_original, is_accompany, song_name, singer_name, song_id, duration,
                token_ttl, resources_size, resources, krc_token, krc_token_ttl, share_token_ttl,
                segment_begin, segment_end, prelude_duration))
DESCRIBE(SongLrcData::LrcLines, Record, FIELDS(begin_time, end_time, content))
DESCRIBE(SongLrcData, Record, FIELDS(lines, lrc_format, al, ar, au, by, offset, lenght, re, ti, ve))
DESCRIBE(SongKrcData::KRCWords, Record, FIELDS(offset, duration, word))
DESCRIBE(SongKrcData::KrcLines, Record, FIELDS(begin_time, duration, content, words))
DESCRIBE(SongKrcData, Record,
         FIELDS(lines, krc_format_offset, krc_format, al, ar, au, by, lenght, re, ti, ve))
DESCRIBE(StandardPitchStruct, Record, FIELDS(begin_time, duration, value))
