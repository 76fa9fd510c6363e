// CustomScenesData: a room's scene, as the server sends it.
#pragma once

#include "scene/document/ElementData.h"
#include "scene/document/SceneData.h"

ENUM(LightMapSceneType, none, bake, nobake) // whether a scene's bundle brings its light

class CustomScenesData final : public Record {
    DESCRIBED(CustomScenesData)

    Text scene_id, scene_id_origin, scene_type_id;
    Text scene_x, scene_y, scene_prefab, scene_prefab_md5;
    int scene_light = 0;   // a row of the lighting table
    int scene_hp_type = 0; // see LightMapSceneType
    Text scene_hp;         // the scene's bundle; "" when it is made of its elements alone
    List<Shared<ElementData>> element_data; // of everything that is placed in it
    Shared<SceneData> scene_data;
    Text agora_token, agora_appid;
    int scene_hp_size = 0; // bytes of the scene's bundle
    int element_size = 0;  // bytes of the bundles of all its elements
    List<Text> manager;    // user ids
    Text scene_version;
    int my_scene = 0; // 1: the user's own
};
