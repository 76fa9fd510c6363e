// StylisedMaterials: the surfaces that makers gave their models, as the catalogue keeps them: a JSON list of
// SaveMaterialData, one for each material.
#pragma once

namespace engine {
class Renderer;
}
namespace MoxSaveMaterial {
class SaveMaterialData;
}

class StylisedMaterials {
public:
    static List<Shared<MoxSaveMaterial::SaveMaterialData>> Records(const std::string& shard);
    // Changes the surfaces of a thing accordingly, a record for each renderer. Things of one kind share what comes out, so
    // that they are drawn together. Pictures come later.
    static void Show(const std::string& shard, const std::vector<Ref<engine::Renderer>>& renderers);
    // A thing that shows them ends; the last one takes them along.
    static void LetGo(const std::string& shard);
    static void Clear(); // when a room is left
};
