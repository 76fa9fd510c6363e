// FetchSong: gets a song and its words from the library of the room's voices, as soon as they are there.
#pragma once

#include "chat/voice/SongRecords.h"
#include "core/util/Latest.h"

enum class SongPart { Whole, Clip };

// `got` hears the song, the id of its resource and its words; none of what can't be had. It hears nothing once `asked` is
// about something else.
void FetchSong(const Latest& asked, const std::string& songId, SongPart part,
               const Callback<Shared<PointSingInfo>, std::string, Shared<SongKrcData>>& got);
