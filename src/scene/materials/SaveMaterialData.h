// SaveMaterialData: the look of one surface that users made, with its values in groups. The fields are called as the
// values of the shader "stylised". Most are texts, so that an unset one stays unset: a number, a colour such as
// "1,0.5,0,1", or "1" for on and "0" for off.
// Not in use yet: mapdatas.
#pragma once

namespace MoxSaveMaterial {

class BaseColor final : public Record {
    DESCRIBED(BaseColor)
    Text _BaseColor;
};

class CelShading final : public Record {
    DESCRIBED(CelShading)
    Text _CelPrimaryMode; // 1: one band of shade, 2: several, 3: a soft curve; 0: none of them
    Text _ColorDim, _ColorDimSteps, _ColorDimCurve; // the shade of each
    Text _SelfShadingSize, _ShadowEdgeSize, _Flatness;
    int _CelNumSteps = 0;
};

class ExtraCelLayer final : public Record {
    DESCRIBED(ExtraCelLayer)
    Text _CelExtraEnabled, _SelfShadingSizeExtra, _ShadowEdgeSizeExtra, _FlatnessExtra,
        _ColorDimExtra;
};

class Specular final : public Record {
    DESCRIBED(Specular)
    Text _SpecularEnabled, _FlatSpecularSize, _FlatSpecularEdgeSmoothness, _FlatSpecularColor;
};

class Rim final : public Record {
    DESCRIBED(Rim)
    Text _RimEnabled, _FlatRimColor, _FlatRimLightAlign, _FlatRimSize, _FlatRimEdgeSmoothness;
};

class HeightGarident final : public Record {
    DESCRIBED(HeightGarident)
    Text _GradientEnabled, _GradientCenterX, _GradientCenterY, _GradientSize, _GradientAngle,
        _ColorGradient;
};

class Outline final : public Record {
    DESCRIBED(Outline)
    Text _OutlineEnabled, _OutlineWidth, _OutlineScale, _OutlineDepthOffset, _CameraDistanceImpact,
        _OutlineColor;
};

class AvancedLighting final : public Record {
    DESCRIBED(AvancedLighting)
    Text _LightContribution, _LightFalloffSize;
    Text _OverrideLightmapDir, _LightmapDirectionPitch, _LightmapDirectionYaw;
};

class EngineBuiltinShadows final : public Record {
    DESCRIBED(EngineBuiltinShadows)
    Text _BuiltinShadowMode; // 1: as dark as the power says, 2: in the colour, 0: none
    Text _BuiltinShadowPower, _BuiltinShadowSharpness, _BuiltinShadowOcclusion, _BuiltinShadowColor;
};

class TextureMaps final : public Record {
    DESCRIBED(TextureMaps)
    Text _BaseMap;     // this and the next two maps: files below the content server's "mapping"
    Text basemapdatas; // this and the next two: for later use, never set
    Text _TextureBlendingMode, _TextureImpact;
    Text _BumpMap, bumpmapdatas;
    Text _EmissionMap, emissiondatas;
    Text _EmissionColor;
    bool _EmissionON = false;
};

class Renderingoptions final : public Record {
    DESCRIBED(Renderingoptions)
    Text _Surface; // 0: opaque, 1: light comes through
    Text _AlphaClip, _Blend;
    float _Threshold = 0; // of alpha, for clipping
    int _SurfaceType = 0; // 1: its colours are multiplied by alpha already
};

class SaveMaterialData final : public Record {
    DESCRIBED(SaveMaterialData)
    List<Text> maps() const; // its three texture files, unset ones too; none without `textureMaps`
    List<Text> mapdatas() const;

    Shared<BaseColor> basecolor;
    Shared<CelShading> celshading;
    Shared<ExtraCelLayer> extracellayer;
    Shared<Specular> specular;
    Shared<Rim> rim;
    Shared<HeightGarident> garident;
    Shared<Outline> outline;
    Shared<AvancedLighting> avancedLighting;
    Shared<EngineBuiltinShadows> builtinShadows;
    Shared<TextureMaps> textureMaps;
    Shared<Renderingoptions> renderingoptions;
    Text _VertexColorEnable; // the colours of its points multiply its own
};

// The surfaces of one placed thing: `materials[i]` belongs to the slot `materialindex[i]`.
class BuildMaterialData final : public Record {
    DESCRIBED(BuildMaterialData)
    List<Shared<SaveMaterialData>> materials;
    List<int> materialindex;
};

} // namespace MoxSaveMaterial
