/*
 * Lists the fields of each record by name, so that code can walk them without knowing the types.
 * SaveMaterialData is made of groups, one for each part of the shader, and BuildMaterialData holds
 * the materials of one thing. RTCAdvanceComponent takes the names of the text fields inside the
 * groups for the names of shader values, so a field renamed here would no longer reach its value.
 */
#include "scene/materials/SaveMaterialData.h"

namespace MoxSaveMaterial {

DESCRIBE(BaseColor, Record, FIELDS(_BaseColor))
DESCRIBE(CelShading, Record,
         FIELDS(_CelPrimaryMode, _ColorDim, _ColorDimSteps, _ColorDimCurve, _SelfShadingSize,
                _ShadowEdgeSize, _Flatness, _CelNumSteps))
DESCRIBE(ExtraCelLayer, Record,
         FIELDS(_CelExtraEnabled, _SelfShadingSizeExtra, _ShadowEdgeSizeExtra, _FlatnessExtra,
                _ColorDimExtra))
DESCRIBE(Specular, Record,
         FIELDS(_SpecularEnabled, _FlatSpecularSize, _FlatSpecularEdgeSmoothness,
                _FlatSpecularColor))
DESCRIBE(Rim, Record,
         FIELDS(_RimEnabled, _FlatRimColor, _FlatRimLightAlign, _FlatRimSize,
                _FlatRimEdgeSmoothness))
DESCRIBE(HeightGarident, Record,
         FIELDS(_GradientEnabled, _GradientCenterX, _GradientCenterY, _GradientSize, _GradientAngle,
                _ColorGradient))
DESCRIBE(Outline, Record,
         FIELDS(_OutlineEnabled, _OutlineWidth, _OutlineScale, _OutlineDepthOffset,
                _CameraDistanceImpact, _OutlineColor))
DESCRIBE(AvancedLighting, Record,
         FIELDS(_LightContribution, _LightFalloffSize, _OverrideLightmapDir,
                _LightmapDirectionPitch, _LightmapDirectionYaw))
DESCRIBE(EngineBuiltinShadows, Record,
         FIELDS(_BuiltinShadowMode, _BuiltinShadowPower, _BuiltinShadowSharpness,
                _BuiltinShadowOcclusion, _BuiltinShadowColor))
DESCRIBE(TextureMaps, Record,
         FIELDS(_BaseMap, basemapdatas, _TextureBlendingMode, _TextureImpact, _BumpMap,
                bumpmapdatas, _EmissionMap, emissiondatas, _EmissionColor, _EmissionON))
DESCRIBE(Renderingoptions, Record, FIELDS(_Surface, _AlphaClip, _Blend, _Threshold, _SurfaceType))
DESCRIBE(SaveMaterialData, Record,
         FIELDS(basecolor, celshading, extracellayer, specular, rim, garident, outline,
                avancedLighting, builtinShadows, textureMaps, renderingoptions, _VertexColorEnable))
DESCRIBE(BuildMaterialData, Record, FIELDS(materials, materialindex))

List<Text> SaveMaterialData::maps() const {
    // A record may come without this group, and ReadBuildMaterial asks each material of a scene,
    // so such a record simply names no files.
    if (!textureMaps)
        return List<Text>::Empty();
    // Always three entries, of which some may be empty; ReadBuildMaterial skips those.
    return {textureMaps->_BaseMap, textureMaps->_BumpMap, textureMaps->_EmissionMap};
}
List<Text> SaveMaterialData::mapdatas() const {
    // In the order of maps(), so that an index means the same texture in both lists.
    return {textureMaps->basemapdatas, textureMaps->bumpmapdatas, textureMaps->emissiondatas};
}

} // namespace MoxSaveMaterial
