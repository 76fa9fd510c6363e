/*
 * Carries surfaces between records, which hold most values as text, and materials. DataToMat makes
 * a material for each record and Apply fills it, with EachText finding the texts and Put
 * converting them; ShaderMat goes the other way through ToRecord and the same EachText. This works
 * because the fields in the groups bear the names of the shader's values. SetValue changes a
 * single value with the same Put, then updates the keywords, blending or depth that hang on it and
 * makes a newly switched effect visible.
 */
#include "scene/materials/RTCAdvanceComponent.h"

#include "engine/draw/MeshRenderer.h"
#include "scene/materials/SaveMaterialData.h"
#include "util/ConstantUtils.h"

#include <cmath>

using engine::Material;
using MoxSaveMaterial::SaveMaterialData;

// Values that switch a part of the shader on.
static const std::map<std::string_view, const char*> switches = {
    {"_CelExtraEnabled", "DR_CEL_EXTRA_ON"},
    {"_SpecularEnabled", "DR_SPECULAR_ON"},
    {"_RimEnabled", "DR_RIM_ON"},
    {"_GradientEnabled", "DR_GRADIENT_ON"},
    {"_VertexColorsEnabled", "DR_VERTEX_COLORS_ON"},
    {"_OutlineEnabled", "DR_OUTLINE_ON"},
    {"_OverrideLightmapDir", "DR_ENABLE_LIGHTMAP_DIR"},
    {"_BuiltinShadowOcclusion", "_BUILTINSHADOW_OCCLUSION"}};

// All texts of the record, each with the name of its value in the shader. Groups that are missing are left out.
template <class Visit>
static void EachText(SaveMaterialData& record, const Visit& visit) {
    // Only Text fields are visited, so Apply and ToRecord handle numbers and flags such as
    // _CelNumSteps by name. The visitor gets the field itself, which lets ToRecord write into it.
    for (const engine::Member& group : record.GetType().OwnMembers()) {
        auto values = engine::GetField(record, group.name).AsRecord();
        if (!values)
            continue;
        for (const engine::Member& value : values->GetType().OwnMembers())
            if (value.value == &engine::ValueTypeOf<Text>())
                visit(value.name,
                      *static_cast<Text*>(value.In(values->GetType().Address(*values))));
    }
    // This one stands outside the groups and its name in the record differs from the shader's, so
    // the loop above doesn't reach it.
    visit("_VertexColorsEnabled", record._VertexColorEnable);
}

// -- From records ------------------------------------------------------------------------------------------------------

static void Put(Material& material, std::string_view name, const std::string& text) {
    const engine::ShaderValue* known = material.Find(name); // it tells what kind it is
    if (known && std::get_if<Vector4>(known))
        return material.SetColour(name, ConstantUtils::StringToColor(text));
    auto number = engine::ParseNumber(text);
    // Unknown names, values of other kinds and texts that are no number leave the material as it
    // is. The last check is made on the float, as a number like 1e300 doesn't fit into one.
    if (!known || !std::get_if<float>(known) || !number || !std::isfinite(float(*number)))
        return;
    material.SetFloat(name, float(*number));
    if (auto found = switches.find(name); found != switches.end())
        material.SetKeyword(found->second, *number == 1);
}

// False for a mere tint with its shades, which the model's own shader can show.
static bool NeedsShader(const SaveMaterialData& record) {
    return record.extracellayer || record.specular || record.rim || record.garident ||
           record.outline || record.avancedLighting || record.builtinShadows ||
           record.textureMaps || record.renderingoptions;
}

static void SwitchBands(Material& material) {
    // The number is read back from the material, so Put has to come first. At most one of the
    // keywords is on; 0 turns all three off.
    const int bands = material.GetInt("_CelPrimaryMode");
    material.SetKeyword("_CELPRIMARYMODE_SINGLE", bands == 1);
    material.SetKeyword("_CELPRIMARYMODE_STEPS", bands == 2);
    material.SetKeyword("_CELPRIMARYMODE_CURVE", bands == 3);
}

// A surface with an outline writes depth even if light comes through: the outline's back side would show instead of it.
static void WriteDepth(Material& material) {
    // Goes by the blending and not by _Surface, so LetThrough must set _DstBlend before it calls
    // this.
    const bool isClear = material.GetInt("_DstBlend") != int(engine::BlendFactor::Zero);
    material.SetInt("_ZWrite", !isClear || material.HasKeyword("DR_OUTLINE_ON"));
}

static void LetThrough(Material& material) {
    using engine::BlendFactor;
    // At alpha 0.5 a clear surface shows half of itself and half of what lies behind; an opaque
    // one replaces that entirely. A clear one also loses its shadow pass.
    const bool isClear = material.GetInt("_Surface") != 0;
    material.SetInt("_SrcBlend", int(isClear ? BlendFactor::SourceAlpha : BlendFactor::One));
    material.SetInt("_DstBlend",
                    int(isClear ? BlendFactor::OneMinusSourceAlpha : BlendFactor::Zero));
    WriteDepth(material);
    material.SetPass("ShadowCaster", !isClear);
}

// When an effect is switched on in a colour that nobody would see, it gets a visible one: black light, or a white line
// on the builder's white table.
static bool BeginToShow(Material& material, std::string_view tint, Colour unseen) {
    // Only the exact `unseen` colour is replaced, so one that was already chosen stays. A base
    // colour of (1, 0.5, 0) gives (0.5, 0.25, 0) with alpha 1.
    const bool begins = material.GetColour(tint) == unseen;
    if (begins)
        material.SetColour(
            tint, Colour::Lerp(Colour::Black, material.GetColour("_BaseColor"), 0.5f).WithAlpha(1));
    return begins;
}

void RTCAdvanceComponent::SetValue(Material& material, std::string_view name,
                                   const std::string& text) {
    const bool isOn = text == "1";
    // This name stands for a keyword and not for a value, so Put is left out.
    if (name == "_EMISSION") {
        material.SetKeyword("_EMISSION", isOn);
        if (isOn)
            BeginToShow(material, "_EmissionColor", Colour::Black);
        return;
    }
    Put(material, name, text);
    if (name == "_CelPrimaryMode")
        SwitchBands(material);
    if (name == "_Surface") {
        const Colour own = material.GetColour("_BaseColor");
        if (isOn && own.a == 1) // fully opaque, it would look the same as before
            material.SetColour("_BaseColor", own.WithAlpha(0.5f));
        LetThrough(material);
    }
    if (name == "_OutlineEnabled") {
        constexpr float Hairline = 1, Seen = 3;
        if (isOn && material.GetFloat("_OutlineWidth") == Hairline &&
            BeginToShow(material, "_OutlineColor", Colour::White))
            material.SetFloat("_OutlineWidth", Seen); // later a white outline is the user's choice
        WriteDepth(material);
    }
}

void RTCAdvanceComponent::Apply(const Shared<SaveMaterialData>& record, Material& material) {
    // Done before the values are put, because Put skips names that the material doesn't know.
    if (NeedsShader(*record))
        material.SetShader(engine::Shader::Find("stylised"));
    EachText(*record, [&](std::string_view name, const Text& text) { Put(material, name, text); });
    SwitchBands(material);
    if (record->celshading)
        material.SetInt("_CelNumSteps", record->celshading->_CelNumSteps);
    if (record->builtinShadows)
        material.SetFloat(
            "_BuiltinShadowSharpness",
            ConstantUtils::StringToFloat(record->builtinShadows->_BuiltinShadowSharpness));
    if (record->textureMaps)
        material.SetKeyword("_EMISSION", record->textureMaps->_EmissionON);
    const auto& drawn = record->renderingoptions;
    if (!drawn)
        return;
    // EachText has already put the switch's 1 into _AlphaClip; a _Threshold of 0.3 replaces it
    // below, while 0 or 1 leaves it.
    bool isClipped = drawn->_AlphaClip == "1";
    material.SetKeyword("_ALPHATEST_ON", isClipped);
    // One value is the switch and, between its ends, how much alpha is enough.
    if (isClipped && drawn->_Threshold > 0 && drawn->_Threshold < 1)
        material.SetFloat("_AlphaClip", drawn->_Threshold);
    // Comes after EachText, as WriteDepth asks for the outline keyword that is set there. Without
    // a _Surface the blending stays.
    if (!drawn->_Surface.empty())
        LetThrough(material);
}

List<Ref<Material>> RTCAdvanceComponent::DataToMat(
    const List<Shared<SaveMaterialData>>& matShader) {
    auto materials = List<Ref<Material>>::Empty();
    for (const auto& record : matShader) {
        // A null record still gets its material, so that the places in both lists match.
        materials.push_back(Create<Material>("stylised"));
        if (record)
            Apply(record, *materials.back());
    }
    return materials;
}

// -- To records --------------------------------------------------------------------------------------------------------

static Shared<SaveMaterialData> ToRecord(const Material& material) {
    auto record = Create<SaveMaterialData>();
    // Reading an empty object makes each group; EachText would skip a missing one, and the lines
    // below need them. NeedsShader is therefore true for a record made here.
    for (const engine::Member& group : record->GetType().OwnMembers())
        group.value->Read(group.In(record.Get()), Json::Object({}));
    EachText(*record, [&](std::string_view name, Text& text) {
        const engine::ShaderValue* value = material.Find(name);
        if (value && std::get_if<Vector4>(value))
            text = ConstantUtils::ColorToString(material.GetColour(name));
        else if (value && std::get_if<float>(value))
            text = ToText(material.GetFloat(name));
    });
    record->celshading->_CelNumSteps = material.GetInt("_CelNumSteps");
    record->textureMaps->_EmissionON = material.HasKeyword("_EMISSION");
    // EachText has written the shader's number here, say 0.3, which Apply wouldn't take for "1".
    // So the text gets the switch back and the number goes to _Threshold.
    record->renderingoptions->_AlphaClip = material.HasKeyword("_ALPHATEST_ON") ? "1" : "0";
    record->renderingoptions->_Threshold = material.GetFloat("_AlphaClip");
    record->renderingoptions->_SurfaceType = RTCAdvanceComponent::GetSurfaceType(material);
    return record;
}

List<Shared<SaveMaterialData>> RTCAdvanceComponent::ShaderMat(
    const std::vector<Ref<Material>>& mattts) {
    auto records = List<Shared<SaveMaterialData>>::Empty();
    // A missing material gets a record without groups, so the others keep their places.
    for (const auto& material : mattts)
        records.push_back(material ? ToRecord(*material) : Create<SaveMaterialData>());
    return records;
}

std::string RTCAdvanceComponent::ShaderInfo(const Node& games) {
    auto renderer = games.Get<engine::MeshRenderer>();
    Json records = Json::Array({});
    if (renderer)
        for (const auto& record : ShaderMat(renderer->Materials()))
            records.Append(engine::ToJson(record));
    return records.Write();
}

int RTCAdvanceComponent::GetSurfaceType(const Material& mat) {
    return mat.HasKeyword("_ALPHAPREMULTIPLY_ON");
}
