// DownType: the kinds of files that the content server keeps, each in a folder of its own. The names
// are also those of the cache folders.
#pragma once

ENUM(DownType, SceneDef, Editor, Action, Texture, Album, Fx, Material, Music, video, Lut, Timeline,
     BakeScene, Tree, Mask, IRC, Mapping, voice, Json, binary)
