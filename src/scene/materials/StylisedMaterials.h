// StylisedMaterials: the surfaces that makers gave their models, as the catalogue keeps them: a JSON list of
// SaveMaterialData, one for each material.
#pragma once

namespace engine {
class Material;
}
namespace MoxSaveMaterial {
class SaveMaterialData;
}

class StylisedMaterials {
public:
    static List<Shared<MoxSaveMaterial::SaveMaterialData>> Records(const std::string& shard);
    // Things of one kind share them, so that they are drawn together. Their pictures come later.
    static List<Ref<engine::Material>> Read(const std::string& shard);
};
