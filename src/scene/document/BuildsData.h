// BuildsData: a placed element of a saved scene, or a part of one.
#pragma once

class LightData;

class BuildsData final : public Record {
    DESCRIBED(BuildsData)

    Text type;
    Text id;             // of its catalogue entry; "" for a part of the model above
    Text pos, erot, sca; // "1.5,0,-3"
    Text bag_id;
    Text material;               // one for each renderer, parted by ","
    Text maincolor;              // red, green, blue and alpha
    List<int> uncoloured;        // surfaces without it: they were covered later. From 0 on
    Text guid;                   // unique in the scene
    Shared<LightData> lightdata; // of a lamp
    List<Text> objcomponents;    // the settings of each component, in JSON
    Text name;
    List<Shared<BuildsData>> buildsDatas; // below it
    Text w;                               // the wall or area of a home
};
