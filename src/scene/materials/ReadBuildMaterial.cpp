#include "scene/materials/ReadBuildMaterial.h"

#include "home/manager/BuildObject.h"
#include "scene/materials/SaveMaterialData.h"

namespace MoxSaveMaterial {

DESCRIBE(ReadBuildMaterial, Record, FIELDS(sceneMatData, mbuildmaterials, maps))

void ReadBuildMaterial::SaveBuilds(const Floors& builddic) {
    for (const auto& [floor, builds] : builddic) {
        if (floor < 1)
            continue;
        while (mbuildmaterials.size() < std::size_t(floor))
            mbuildmaterials.push_back(List<Shared<BuildMaterialData>>::Empty());
        auto things = List<Shared<BuildMaterialData>>::Empty();
        for (const auto& build : builds)
            things.push_back(build ? build->GetMaterialData() : Create<BuildMaterialData>());
        mbuildmaterials[std::size_t(floor) - 1] = things;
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
