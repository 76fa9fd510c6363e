// VideoBinderSaveData: the settings of a screen that somebody placed in a room.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/screens/ScreenVideoSelect.h"

namespace ObjComponentConfig {

class VideoBinderSaveData final : public ComponentData {
    DESCRIBED(VideoBinderSaveData)

    static constexpr int LightShow = 3, Singing = 4; // of playType; others are ordinary screens

    int playType = 0;
    int Adaptiv = 0; // not 0: upright
    Text materialLibrary;
    int playFunc = 0; // 1: the remote control shows shuffling
    // Who may use the remote control: 0 all, 1 the owner, others all but plain members.
    int ControlLimit = 0;
    float Volume = 1;
    int VolumeSourceType = 0; // not 0: heard from where it stands, between these distances
    float minVolume = 1, maxVolume = 20;
    List<Shared<AnimatorEditor::ScreenVideoSelect>> screenVideos;
    bool isworld = false;
    Vector3 localIconPosition;
};

} // namespace ObjComponentConfig
