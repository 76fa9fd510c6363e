/*
 * Names the settings of a screen that are described as its fields, on top of ComponentData.
 */
#include "components/screens/VideoBinderSaveData.h"

namespace ObjComponentConfig {

DESCRIBE(VideoBinderSaveData, ComponentData,
         FIELDS(playType, Adaptiv, materialLibrary, playFunc, ControlLimit, Volume,
                VolumeSourceType, minVolume, maxVolume, screenVideos, isworld, localIconPosition))

} // namespace ObjComponentConfig
