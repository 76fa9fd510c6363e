// RTCAdvanceComponent: surfaces that users make, from their records to materials that can be drawn and back.
#pragma once

namespace engine {
class Material;
}
namespace MoxSaveMaterial {
class SaveMaterialData;
}

class RTCAdvanceComponent {
public:
    using SaveMaterialData = MoxSaveMaterial::SaveMaterialData;

    // What the record lacks, or what is no number, stays as it is. Its pictures are StylisedMaterials' business.
    static void Apply(const Shared<SaveMaterialData>& record, engine::Material& material);
    // A new material for each record. With `istext` all show a grid.
    static List<Ref<engine::Material>> DataToMat(const List<Shared<SaveMaterialData>>& matShader,
                                                 bool istext);

    // The records to be stored, in the materials' order; ShaderInfo writes those of a thing's renderer as JSON.
    static List<Shared<SaveMaterialData>>
    ShaderMat(const std::vector<Ref<engine::Material>>& mattts);
    static std::string ShaderInfo(const Node& games);
    // The record that the editor's panels work on: there switches are "true" and "false".
    static Shared<SaveMaterialData> EditorData(const engine::Material& material);

    static int
    GetSurfaceType(const engine::Material& mat); // 1: its colours are multiplied by alpha already
};
