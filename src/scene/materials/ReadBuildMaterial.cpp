#include "scene/materials/ReadBuildMaterial.h"

#include "home/manager/BuildObject.h"
#include "scene/materials/SaveMaterialData.h"

namespace MoxSaveMaterial {

DESCRIBE(ReadBuildMaterial, Record, FIELDS(sceneMatData, mbuildmaterials, maps))

void ReadBuildMaterial::SaveBuilds(const Floors& builddic) {
    std::vector<std::string> names;
    for (int floor = 0; floor < builddic.Count(); ++floor) {
        auto things = List<Shared<BuildMaterialData>>::Empty();
        for (const auto& build : builddic.getDataByIndex(floor)) {
            things.push_back(build->GetMaterialData());
            for (const auto& material : things.back()->materials)
                for (const Text& name : material->maps())
                    if (!name.empty() && std::ranges::find(names, name) == names.end())
                        names.push_back(name);
        }
        if (floor < int(mbuildmaterials.size()))
            mbuildmaterials[floor] = things;
        else
            mbuildmaterials.push_back(things);
    }
    maps = engine::Join(names, ",");
}

} // namespace MoxSaveMaterial
