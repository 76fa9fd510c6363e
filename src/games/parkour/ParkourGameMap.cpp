/*
 * Turns a list of piece ids into one map of tracks and elements. Load looks each id up in a config
 * table and has its json downloaded, Read parses the text, and AddSceneData keeps what the courses
 * need. All answers write into the same map, which goes to the caller when the last one is in, so
 * some pieces may be missing from it.
 */
#include "games/parkour/ParkourGameMap.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/tables/CfgManager.h"
#include "engine/data/Cipher.h"
#include "scene/document/CustomScenesData.h"

#include <algorithm>

DESCRIBE(ParkourGameMap, Record, FIELDS(allElementDatas))

void ParkourGameMap::Load(const std::vector<std::string>& pieceIds,
                          const Callback<Shared<ParkourGameMap>>& done) {
    auto map = Create<ParkourGameMap>();
    // Shared by all the callbacks, and full before the first request, so an answer that comes at
    // once can't end the loading early. Three ids count 3, 2, 1, 0, and `done` runs once.
    auto loading = std::make_shared<std::size_t>(pieceIds.size());
    // Without ids no answer would ever come to call `done`.
    if (pieceIds.empty())
        return done(map);
    for (const auto& id : pieceIds) {
        const auto* row = CfgManager::Instance().dic_vantor_scene_piece.Get(id);
        const std::string file = row ? std::string((*row)->piece_json) : "";
        auto came = [=](bool isThere) {
            if (isThere)
                map->Read(id, file);
            if (!map->Track(id))
                Log::Warning("the piece " + id + " of a course can't be loaded");
            if (--*loading == 0)
                done(map);
        };
        // An unknown id or an empty file name counts as an answer too, or the count would never
        // reach 0.
        file.empty() ? came(false) : DownLoadController::GetInstance()->DownJsonFile(file, came);
    }
}

void ParkourGameMap::Read(const std::string& pieceId, const std::string& file) {
    auto json = Json::Parse(std::string(ResourceManager::GetInstance()->GetJsonFileText(file)));
    if (auto piece = json ? engine::FromJson<CustomScenesData>(*json) : nullptr)
        AddSceneData(pieceId, *piece);
}

void ParkourGameMap::AddSceneData(const std::string& pieceId, const CustomScenesData& piece) {
    if (!piece.scene_data || piece.scene_data->mbuilds.empty())
        return;
    // Only the first list of builds is searched. If several are called "track", the last one
    // stays.
    for (const auto& build : piece.scene_data->mbuilds[0])
        if (build && build->name == "track") {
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

bool ParkourGameMap::HasAll(const std::vector<std::string>& pieceIds) const {
    return std::ranges::all_of(pieceIds, [&](const auto& id) { return bool(Track(id)); });
}
