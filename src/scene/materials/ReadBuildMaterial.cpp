/*
 * Brings the stored surfaces into the order of the scene's document as it is now. For each given
 * floor it gathers surfaces by guid, the old ones first and then those of the placed things, which
 * win. Afterwards the texture names are collected anew from all floors.
 */
#include "scene/materials/ReadBuildMaterial.h"

#include "building/BuildObject.h"
#include "scene/document/SceneData.h"
#include "scene/materials/SaveMaterialData.h"

#include <map>

namespace MoxSaveMaterial {

DESCRIBE(ReadBuildMaterial, Record, FIELDS(sceneMatData, mbuildmaterials, maps))

void ReadBuildMaterial::SaveBuilds(const Floors& builddic, const Document& before,
                                   const Document& now) {
    for (const auto& [floor, builds] : builddic) {
        // Floors count from 1 and lists from 0, so floor 1 is kept at 0.
        const std::size_t at = std::size_t(floor) - 1;
        if (floor < 1 || at >= now.size())
            continue;
        while (mbuildmaterials.size() <= at)
            mbuildmaterials.push_back(List<Shared<BuildMaterialData>>::Empty());
        auto& kept = mbuildmaterials[at];
        std::map<std::string, Shared<BuildMaterialData>> known; // by the guids of the things
        // kept[i] belongs to before[at][i]. A thing that moved from place 2 to 0 finds its
        // surfaces by guid, even if it isn't among the placed ones.
        for (std::size_t i = 0; at < before.size() && i < before[at].size() && i < kept.size(); ++i)
            if (before[at][i])
                known[before[at][i]->guid] = kept[i];
        for (const auto& build : builds)
            if (build)
                known[SceneData::GuidOf(*build)] = build->GetMaterialData();
        auto things = List<Shared<BuildMaterialData>>::Empty();
        for (const auto& thing : now[at]) {
            auto surfaces = thing ? known[thing->guid] : nullptr;
            things.push_back(surfaces ? surfaces : Create<BuildMaterialData>());
        }
        kept = things;
    }
    std::vector<std::string> names;
    for (const auto& floor : mbuildmaterials)
        for (const auto& thing : floor)
            for (const auto& material : thing ? thing->materials : List<Shared<SaveMaterialData>>())
                for (const Text& name : material ? material->maps() : List<Text>())
                    if (!name.empty() && std::ranges::find(names, name) == names.end())
                        names.push_back(name);
    maps = engine::Join(names, ",");
}

} // namespace MoxSaveMaterial
