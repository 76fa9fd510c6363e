// RTCAdvanceComponent: surfaces that users make, from their records to materials that can be drawn and back; and the panel of
// the model builder that changes them.
#pragma once

#include "ui/widgets/AddGroupBase.h"

class DECAttrCreater;
namespace engine {
class Material;
}
namespace MoxSaveMaterial {
class SaveMaterialData;
}

class RTCAdvanceComponent final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(RTCAdvanceComponent)
    using SaveMaterialData = MoxSaveMaterial::SaveMaterialData;

    // What the record lacks, or what is no number, stays as it is. Its pictures are StylisedMaterials' business.
    static void Apply(const Shared<SaveMaterialData>& record, engine::Material& material);
    // A new material for each record.
    static List<Ref<engine::Material>> DataToMat(const List<Shared<SaveMaterialData>>& matShader);

    // One value, by its name in the record, and what of the shader it switches.
    static void SetValue(engine::Material& material, std::string_view name,
                         const std::string& text);

    // The records to be stored, in the materials' order; ShaderInfo writes those of a thing's renderer as JSON.
    static List<Shared<SaveMaterialData>> ShaderMat(
        const std::vector<Ref<engine::Material>>& mattts);
    static std::string ShaderInfo(const Node& games);

    // 1: its colours are multiplied by alpha already.
    static int GetSurfaceType(const engine::Material& mat);

    // -- The panel: see editor/modelbuilder/SurfacePanel.cpp ------------------------------------------------------------
    void Group_Show() override; // for the chosen model
    void Group_Hide() override;

private:
    class Rows;
    void SetValue(const char* name, const std::string& text); // on the chosen model

    Ref<DECAttrCreater> creater;
};
