// SceneHomeExtendItemData: a structure that the guide puts into an area, such as other walls or a roof.
#pragma once

#include "scene/document/BuildsData.h"
#include "scene/document/ElementData.h"

class SceneHomeExtendItemData final : public Record {
    DESCRIBED(SceneHomeExtendItemData)
    using Builds = List<Shared<BuildsData>>;

    Text id, area_id, pos_node, preset_name, preset_icon;
    Text preset_element;                                 // JSON
    Text wall_front, wall_behind, wall_left, wall_right; // JSON
    Text preset_ad, preset_zs, preset_jb, status;
    Text wall_belong; // what `w` says of its builds
    List<Shared<ElementData>> element_data;

    enum Price { Free, Film, Coins, Diamonds };
    Price consume() const;
    std::string Cost() const; // "" of a free one, or of one that a film pays
    // "": of the structure itself, else of one of the four walls: "wall_left".
    Builds build_elements(const std::string& wall = "") const;
};
