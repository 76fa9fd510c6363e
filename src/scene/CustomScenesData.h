// CustomScenesData: a room's scene, as the server sends it.
#pragma once

#include "scene/ElementData.h"

class CustomScenesData final : public Record {
    DESCRIBED(CustomScenesData)

    Text scene_id;
    List<Shared<ElementData>> element_data; // of everything that is placed in it
    int scene_hp_size = 0;                  // bytes of the scene's bundle
    int element_size = 0;                   // bytes of the bundles of all its elements
};
