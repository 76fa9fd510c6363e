#include "games/parkour/ParkourGameMap.h"

#include "engine/data/Cipher.h"
#include "scene/document/CustomScenesData.h"

DESCRIBE(ParkourGameMap, Record, FIELDS(allElementDatas))

void ParkourGameMap::AddSceneData(const std::string& pieceId, const CustomScenesData& piece) {
    if (!piece.scene_data || piece.scene_data->mbuilds.empty())
        return;
    for (const auto& build : piece.scene_data->mbuilds[0])
        if (build && std::string(build->name) == "track") {
            build->guid = engine::NewGuid(); // a piece may stand there more than once
            trackDataDict[pieceId] = build;
        }
    for (const auto& element : piece.element_data)
        allElementDatas.push_back(element);
}

Shared<BuildsData> ParkourGameMap::Track(const std::string& pieceId) const {
    const auto* found = trackDataDict.Get(pieceId);
    return found ? *found : nullptr;
}
