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

    // A new material for each record. What a record lacks, or what is no number, stays as the shader has it. With
    // `istext` all show a grid. Their pictures are StylisedMaterials' business.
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
