// LightRenderDataList: the light of a scene as it is saved with it; see SceneVolume::RenderSplit(). What is
// missing stays as it is.
#pragma once

#include "scene/light/DropData.h"
#include "scene/light/VolumeDataSave.h"

namespace AnimatorEditor {

// The sun, or a lamp for people. Some settings are only kept.
class LightDirect final : public Record {
    DESCRIBED(LightDirect)
    bool LightActive = false;
    int LightType = 0;
    Vector3 rotation;
    Colour color = Colour::Clear;
    int mode = 0;
    float Intensity = 0, IndirectMut = 0;
    int ShadowType = 0; // 0 none, 1 hard, 2 soft
    float Strength = 0, NearPlane = 0;
    int RenderMode = 0;
    Shared<DropData> dropData; // how the editor's picker of layers looked
    Text cullMask;             // layers, with commas; "" for all
};

class EnvirDataSave final : public Record {
    DESCRIBED(EnvirDataSave)
    Text skyMatUrl; // a material's bundle; "" or "None" for no sky
    int LightID = 0;
    Colour ShadowsColor = Colour::Clear;
    int EnvirLightSource = 0; // 0 the sky, 1 three colours, else one
    float InstensityMultipl = 0;
    Colour skyColor = Colour::Clear, equatorColor = Colour::Clear, groundColor = Colour::Clear;
    Colour Ambient = Colour::Clear;
    int EnviorReflectSource = 0; // 0 the sky, 1 a picture
    int ResolutionDrop = 0;      // 1 to 7: 32 to 2048 pixels
    Text cubMap;
    int CompressDrop = 0;
    float ReflectIntensityMul = 0;
    int Bounces = 0;
    bool FogToggle = false;
    Colour FogColor = Colour::Clear;
    int FogMode = 0; // 1 exponential, else linear
    bool IsFogLinear() const { return FogMode != 1; }
    float FogStart = 0, FogEnd = 0, FogDensity = 0;
    float HaloStrength = 0, FlareFadeSpeed = 0, FlareStrength = 0;
    Text SpotCookie;
};

class LightPersonDataSet final : public Record {
    DESCRIBED(LightPersonDataSet)
    List<Shared<LightDirect>> presonData = {{}, {}, {}};
};

class LightRenderDataList final : public Record {
    DESCRIBED(LightRenderDataList)
    Shared<LightDirect> lightDirect;
    Shared<EnvirDataSave> envirDataSave;
    Shared<VolumeDataSave> volumeData;
    Shared<LightPersonDataSet> lightPersonDataSet;
    // Somebody set it there. Scenes in bundles were saved with the light of the place before, too.
    bool isOfPlace = false;
};

// What the scene that is shown was saved with, or is edited to.
class LightingRenderSet {
public:
    static inline PerWorld<Shared<LightRenderDataList>> lightRenderDataList; // none without such
};

} // namespace AnimatorEditor
