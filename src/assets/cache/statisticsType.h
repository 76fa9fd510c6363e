// statisticsType: the kinds of files that the traffic statistics tell apart.
#pragma once

ENUM(statisticsType, All, Texture, Music, Video, AB, obj, Null)
