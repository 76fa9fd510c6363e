// LightMapDeserial: gives the things of a room the places that they have in the light maps of its scene. The
// scene brings them on its node "scenenode", in the order in which the things are placed.
#pragma once

class LightmapingObjData final : public Record {
    DESCRIBED(LightmapingObjData)
    int lightmapindex = -1;
    float tilingX = 1, tilingY = 1, OffsetX = 0, OffsetY = 0;
};

class BakeLightmapingObjData final : public Record {
    DESCRIBED(BakeLightmapingObjData)
    List<Shared<LightmapingObjData>>
        objlightmapindex; // of each renderer, or of each group of detail levels
};

class SceneLightingMapData final : public Behaviour {
    DESCRIBED(SceneLightingMapData)
    Shared<BakeLightmapingObjData> bakeLightmapingObjData;
};

class LightMapDeserial final : public Behaviour {
    DESCRIBED(LightMapDeserial)
    void SetObjLightmapIndex(const Ref<Node>& nodetran) const;
};
